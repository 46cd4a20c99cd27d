// What people give at the steps of a review.
import type { ScoreRole, StepType } from '../../src/api/performance'
import { type Call, ok, refuse, stop } from '../answer'
import { note } from '../changes'
import { passOn, tell } from './pass'
import { isScoring, type Review, type Sheet } from './record'
import { dueStep, involved, isRunning, known, openSheet, waitingFor, waitsFor } from './reviews'
import { indicatorsOf } from './scores'
import { ADJUSTMENTS, FULL } from './sums'

/**
 * One row for an indicator, its texts under keys that begin with the role, such as selfScore and
 * selfComment.
 */
type Marks = Record<string, string> & { indicatorId: string }
export interface Given {
  assessmentId: string
  nodeType: string
  scores?: Marks[]
  summary?: string
}

/** The sheet that this person may write on now, or the call ends. */
function mine({ assessmentId, nodeType }: Omit<Given, 'scores'>, call: Call) {
  const review = known(assessmentId, call)
  // The sender's page may be behind: the step it names must still be the due one, and this person
  // must still be awaited there.
  const type = dueStep(review)?.type
  if (type !== nodeType || !waitsFor(review, call.me)) return stop('当前考核状态已变更，请刷新后重试')
  return { review, type, sheet: openSheet(review, call.me, type) }
}
/**
 * Blank text is excluded first because Number('') is 0 and would pass as a score. Text that is no
 * number gives NaN, which fails both comparisons. 0 and FULL themselves are allowed.
 */
const isScore = (text: string) => text.trim() !== '' && Number(text) >= 0 && Number(text) <= FULL

/** Takes over what was sent: a score, a comment, or both. */
function write({ template }: Review, sheet: Sheet, role: ScoreRole, scores: Marks[]) {
  const all = new Set(indicatorsOf(template).map(({ indicatorId }) => indicatorId))
  // A first pass checks every row, so that one wrong row ends the call before any mark is written.
  for (const { indicatorId, [`${role}Score`]: score } of scores) {
    if (!all.has(indicatorId)) stop('指标不存在')
    if (score !== undefined && !isScore(score)) stop(`评分必须在0-${FULL}分之间`)
  }
  for (const { indicatorId, [`${role}Score`]: score, [`${role}Comment`]: comment } of scores) {
    // A field that wasn't sent keeps its value: a mark with score 80 and a row holding only a
    // comment give score 80 with the new comment.
    const before = sheet.marks[indicatorId] ?? { score: null, comment: '' }
    sheet.marks[indicatorId] = {
      score: score === undefined ? before.score : Number(score),
      comment: comment ?? before.comment,
    }
  }
}

/**
 * It leaves submittedAt and the review's position alone, so the sheet stays a draft. At the result
 * step only the summary is taken.
 */
export function saveDraft(given: Given, call: Call) {
  const { review, type, sheet } = mine(given, call)
  if (given.scores && isScoring(type)) write(review, sheet, type, given.scores)
  if (given.summary !== undefined) sheet.summary = given.summary
  return ok(null, '保存成功')
}

function finish(call: Call, review: Review, sheet: Sheet, type: StepType) {
  // The time is set before waitingFor is asked, since it turns the draft into a submitted sheet.
  // The review moves on only when nobody else is awaited at this step.
  sheet.submittedAt = Date.now()
  note(call, review.id, { action: '提交', title: isScoring(type) ? '提交了评价' : '确认了结果' })
  if (!waitingFor(review).length) {
    review.at += 1
    passOn(call.world, review, call.me)
  }
  return ok(null, '提交成功')
}

/**
 * Used at the calibration step and when an appeal changes the result. An adjustment that wasn't
 * sent keeps its present value.
 */
export function adjust(review: Review, given?: Record<string, string>) {
  const entries = Object.values(ADJUSTMENTS).map((key) => [key, Number(given?.[key] ?? review.adjustments[key])])
  // The comparison is negated so that NaN is stopped too. It runs before anything is assigned, so
  // a refused call leaves the old adjustments and note.
  if (entries.some(([, value]) => !(Math.abs(Number(value)) <= FULL))) stop(`校准调整须在-${FULL}到${FULL}分之间`)
  review.adjustments = Object.fromEntries(entries)
  review.note = given?.calibrationComment ?? review.note
}

/**
 * Peer evaluations are turned away here because their rows have other field names, which
 * submitPeer translates.
 */
export function submit({ signaturePhoto = '', ...given }: Given & { signaturePhoto?: string }, call: Call) {
  const { review, type, sheet } = mine(given, call)
  if (type === 'peer') return refuse('请提交同级评价')
  const isSigned = type === 'result' && review.template.process.resultConfirmType === 'signature'
  if (isSigned && !signaturePhoto) return refuse('请先完成签名确认')
  // Calibration changes the review's own adjustments, taken from the first row, and writes no
  // marks on the sheet.
  if (type === 'calibration') adjust(review, given.scores?.[0])
  else if (isScoring(type)) write(review, sheet, type, given.scores ?? [])
  if (given.summary !== undefined) sheet.summary = given.summary
  if (isSigned) review.signature = signaturePhoto
  return finish(call, review, sheet, type)
}

interface PeerGiven {
  assessmentId: string
  scores?: { indicatorId: string; score: string; comment: string }[]
}
/** It replaces the colleague's draft. */
export function submitPeer({ assessmentId, scores = [] }: PeerGiven, call: Call) {
  const { review, sheet } = mine({ assessmentId, nodeType: 'peer' }, call)
  // The summary isn't part of this call: one saved earlier with the draft is enough to submit
  // without scores.
  if (!scores.length && !sheet.summary.trim()) return refuse('请至少填写一项评分、说明或总结')
  const before = sheet.marks
  // Emptied first, because write would otherwise merge the rows into the draft and keep marks for
  // indicators that are no longer sent.
  sheet.marks = {}
  try {
    write(
      review,
      sheet,
      'peer',
      scores.map(({ indicatorId, score, comment }) => ({ indicatorId, peerScore: score, peerComment: comment })),
    )
  } catch (refusal) {
    // A refusal from write is thrown after the marks were emptied, so the draft is put back before
    // it goes on to the caller.
    sheet.marks = before
    throw refusal
  }
  return finish(call, review, sheet, 'peer')
}

export function cancel({ id }: { id: string }, call: Call) {
  const { world, me } = call
  const review = known(id, call)
  if (review.examinerId !== me.id) return refuse('只有考核官可以取消考核')
  if (!isRunning(review)) return refuse('该考核已结束')
  // The position stays where it was, and nodesOf shows the steps before it and takes changedAt as
  // the time of the cancellation.
  Object.assign(review, { isCancelled: true, changedAt: Date.now() })
  note(call, id, { action: '取消', title: '取消了考核' })
  tell(world, review, involved(review), '已取消', me)
  return ok(null, '考核已取消')
}
