// The cards of a review's page: what somebody has written in each role.
import type { Assessment, PeerEvaluation, ScoreRole, Template } from '@/api/performance'
import { figureOf, scoreText, signed } from './numbers'
import { commentsOf, configOf, hasEvaluation, mayScore, nodeOf, ownSummary, textOf, visibleRoles } from './roles'
import { ADJUSTMENTS } from './totals'

export interface EvaluationCard {
  id: string
  role: ScoreRole
  name: string
  tag: string
  /** None on the card of the calibration. */
  score?: { label: string; text: string }
  title: string
  text: string
  /** The colleagues have a page of their own. */
  hasPeers?: boolean
  canEdit: boolean
}

/** Each colleague once, by name. */
const evaluatorsOf = (rows: PeerEvaluation[]) => [
  ...new Map(rows.map((row) => [row.evaluatorUserId, row.evaluatorName || '-'])).values(),
]
/**
 * Empty comments are dropped before they are counted. Of seven with text the first five are joined
 * and '…共7条评价' follows; five or fewer stand without such an ending.
 */
function peerCommentsOf(rows: PeerEvaluation[]) {
  const all = rows.map(({ comment }) => textOf(comment)).filter(Boolean)
  return [...all.slice(0, 5), ...(all.length > 5 ? [`…共${all.length}条评价`] : [])].join('；')
}
const lines = (...texts: string[]) => texts.filter(Boolean).join('\n')

/** A step's summary is read by others only once it is submitted. */
function summaryOf(review: Assessment, role: ScoreRole) {
  const node = nodeOf(review, role)
  return node?.submittedTime ? textOf(node.summary) : ownSummary(review, role)
}

/**
 * Here the score is required, though a card may lack it, so that peerCards can replace its text
 * and keep its label.
 */
type Base = Pick<EvaluationCard, 'id' | 'role' | 'tag' | 'title' | 'canEdit'> & {
  score: { label: string; text: string }
}

/**
 * There are three outcomes. Whoever may see the details gets one card for all colleagues, once
 * there are evaluations. Anybody else who has no peer step in this review gets none. A peer gets
 * his own card, and a second one for the group when more than one colleague has evaluated.
 */
function peerCards(review: Assessment, base: Base): EvaluationCard[] {
  const { peerEvaluations: all, myPeerEvaluations: own } = review
  const names = evaluatorsOf(all)
  const summary = summaryOf(review, 'peer')
  if (review.canViewPeerDetails && all.length) {
    // Up to three names are written out. Of five evaluators the first three stand, followed by
    // '、等5人', where the number counts them all.
    const name = names.length > 3 ? `${names.slice(0, 3).join('、')}、等${names.length}人` : names.join('、')
    return [{ ...base, name, hasPeers: names.length > 1, text: lines(summary, peerCommentsOf(all)) || '暂无说明' }]
  }
  if (!review.currentUserNodeTypes.includes('peer')) return []
  const written = lines(
    summary,
    own
      .map(({ comment }) => textOf(comment))
      .filter(Boolean)
      .join('；'),
  )
  // The total is read from the first of the user's own rows and shows as 0 while there is none.
  // '待评价' means that nothing has been given yet, '暂无说明' that there are evaluations without any
  // text.
  const mine: EvaluationCard = {
    ...base,
    name: own.length ? own[0]?.evaluatorName || '-' : (configOf(review, 'peer').executorName ?? ''),
    score: { ...base.score, text: scoreText(figureOf(own[0]?.weightedTotal) ?? 0) },
    text: written || (own.length ? '暂无说明' : '待评价'),
  }
  // The id must differ from that of the user's own card, which is 'peer'. The score stays the one
  // of base, the review's figure for the role, and not the user's own total.
  const others = { ...base, id: 'peers', name: '同级聚合', tag: '聚合', canEdit: false }
  return names.length > 1 ? [mine, { ...others, text: peerCommentsOf(all) || '暂无说明' }] : [mine]
}

function calibrationCard(review: Assessment): EvaluationCard[] {
  const canEdit = mayScore(review, 'calibration')
  // An adjustment of 0 or without a figure is left out, so that only real changes are listed.
  const adjusted = ADJUSTMENTS.flatMap(({ key, name }) => {
    const value = figureOf(review[key])
    return value ? [`${name}：${signed(value)}`] : []
  })
  const text = lines(adjusted.join('；'), textOf(review.calibrationComment), summaryOf(review, 'calibration'))
  // An empty calibration is shown only to somebody who can fill it in.
  if (!text && !canEdit) return []
  return [
    {
      id: 'calibration',
      role: 'calibration',
      name: '绩效校准',
      tag: '校准',
      title: '校准详情',
      text: text || '暂无说明',
      canEdit,
    },
  ]
}

/**
 * The cards follow the order of visibleRoles, except that the calibration is skipped in the loop
 * and put last by a function of its own.
 */
export function evaluationCards(review: Assessment, template?: Template): EvaluationCard[] {
  const cards = visibleRoles(review, template).flatMap((role): EvaluationCard[] => {
    const canEdit = mayScore(review, role)
    // A role without any evaluation still gets a card if the user may score it, as that card is
    // the way to start.
    if (role === 'calibration' || !(canEdit || hasEvaluation(review, role))) return []
    const { scoreKey, scoreLabel, summaryTitle, tagText, executorName } = configOf(review, role)
    const base = {
      id: role,
      role,
      tag: tagText ?? '',
      title: summaryTitle ?? '',
      score: { label: scoreLabel ?? '', text: scoreText(review[scoreKey]) },
      canEdit,
    }
    if (role === 'peer') return peerCards(review, base)
    const comments = commentsOf(review, configOf(review, role).commentKey).join('\n')
    // The comments on single indicators stand in only where the role has no summary.
    return [{ ...base, name: executorName || '-', text: summaryOf(review, role) || comments || '暂无总结' }]
  })
  return [...cards, ...calibrationCard(review)]
}
