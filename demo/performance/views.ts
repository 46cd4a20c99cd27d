// Reviews as the app shows them: to each person what is for him.
import type { Assessment, ScoreRole } from '../../src/api/performance'
import { entriesOf } from '../changes'
import type { Person } from '../company'
import { cents } from '../numbers'
import { nameOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { nodesOf } from './nodes'
import { type Review, SCORING } from './record'
import {
  dueStep,
  isDone,
  isRunning,
  judges,
  learns,
  mayAppeal,
  openAppeal,
  sheetOf,
  typesOf,
  waitsFor,
} from './reviews'
import { configOf, roleTextOf } from './roles'
import { isEnded, statusOf } from './rows'
import { evaluationsOf, givenBy, indicatorsOf } from './scores'
import { FULL, resultOf, submitted } from './sums'

/** From the last step on, who is to confirm the result has to know it. */
const hasResult = ({ at, steps, isCancelled }: Review) => at >= steps.length - 1 && !isCancelled

/**
 * Looked up by the type of the due step, both for the submit button and for currentActionText, so
 * each type a review can wait at needs an entry.
 */
const ACTIONS = {
  self: '提交自评',
  peer: '提交评价',
  supervisor: '提交评价',
  calibration: '提交校准',
  result: '确认结果',
}

/**
 * Takes the buttons from the state of the review and from who asks. An examiner whose turn it is
 * can get submit and cancel together.
 */
function buttonsOf(review: Review, me: Person) {
  const due = dueStep(review)
  const isExaminer = me.id === review.examinerId
  // Each value is a title or something falsy, and the order of the keys is the order of the
  // buttons. The check of due has to come before its type is read.
  const buttons = {
    submit: due && waitsFor(review, me) && ACTIONS[due.type],
    appeal: mayAppeal(review, me) && '发起申诉',
    appealResolve: isExaminer && openAppeal(review) && '处理申诉',
    cancel: isExaminer && isRunning(review) && '取消考核',
  }
  // Whatever is falsy drops out here, so nobody gets a button without a title.
  return Object.entries(buttons).flatMap(([name, title]) => (title ? [{ name, title }] : []))
}

/**
 * Two questions decide most of what is told: mayLearn opens the outcome, such as result, signature
 * and appeal, and isMyTurn opens the fields for editing. What is withheld goes out as null, an
 * empty string, an empty list or undefined, so a new field about the outcome needs the same check.
 */
export function detailOf(world: World, review: Review, me: Person): Assessment {
  const { id, name, template, steps, completedAt, examinerId, creatorId, employeeId, signature } = review
  const mayLearn = learns(review, me)
  const isMyTurn = waitsFor(review, me)
  const type = dueStep(review)?.type
  // True for one role at most, that of the due step, and only while the review waits for this
  // person.
  const scores = (role: ScoreRole) => isMyTurn && type === role
  /** A colleague's own card bears his name only. */
  const actorsOf = (role: ScoreRole) => {
    // The steps aren't asked for self, since the employee alone fills that role.
    if (role === 'self') return [employeeId]
    // A review without such a step gives an empty list.
    const ids = steps.find((step) => step.type === role)?.peopleIds ?? []
    // With peers a, b and c, b gets [b], while somebody who isn't among them gets all three ids.
    return role === 'peer' && ids.includes(me.id) ? [me.id] : ids
  }
  // Gathered once per role and used twice below: for the totals and for the marks of each
  // indicator.
  const given = new Map(SCORING.map((role) => [role, givenBy(review, role, me)]))
  // Adjustments show once calibration is done, or before that to the person who is calibrating,
  // who has to see what he has entered so far.
  const isCalibrated = mayLearn && (isDone(review, 'calibration') || scores('calibration'))
  // With five steps there is a result from at 4 on, unless the review is cancelled. Undefined here
  // becomes a finalScore of null.
  const result = hasResult(review) && mayLearn ? resultOf(review) : undefined
  const appeal = mayLearn ? openAppeal(review) : undefined
  // Empty until the whole peer step is done, so that even a judge doesn't see the sheets come in
  // one by one.
  const peers = isDone(review, 'peer') && judges(review, me) ? submitted(review, 'peer') : []
  // One's own sheet doesn't wait for the step to end, unlike those in peers.
  const own = sheetOf(review, me, 'peer')
  return {
    ...Object.fromEntries(
      [...given].flatMap(([role, one]) => {
        // Whoever has handed in a summary alone counts as 0; an examiner needn't score.
        const counts = one && (Object.keys(one.marks).length > 0 || (one.submittedAt > 0 && role !== 'calibration'))
        // Gives pairs such as selfScore and selfSubmitTime. A sheet with marks that isn't handed
        // in yet has its total but an empty time; one that doesn't count has null, which differs
        // from a score of 0.
        return [
          [`${role}Score`, counts ? cents(one.total) : null],
          [`${role}SubmitTime`, counts && one.submittedAt ? textOf(one.submittedAt) : ''],
        ]
      }),
    ),
    ...(isCalibrated && { ...review.adjustments, calibrationComment: review.note }),
    id,
    name,
    statusStr: statusOf(review),
    userRoleText: roleTextOf(review, me),
    templateId: template.id,
    templateName: template.title,
    planStartTime: review.planStartTime,
    planEndTime: review.planEndTime,
    createUserName: nameOf(world, creatorId),
    examinerName: nameOf(world, examinerId),
    completedTime: isEnded(review) && mayLearn ? textOf(completedAt) : '',
    finalScore: result?.score ?? null,
    finalGradeName: result?.grade,
    signaturePhoto: mayLearn ? signature : '',
    btnList: buttonsOf(review, me),
    process: { stepList: template.process.stepList.filter((one) => steps.some((step) => step.type === one.type)) },
    processNodes: nodesOf(world, review, me),
    currentNodeType: type ?? '',
    currentActionText: type && ACTIONS[type],
    currentNodeSummary: sheetOf(review, me, type)?.summary ?? '',
    currentUserNodeTypes: typesOf(review, me),
    operateRecords: entriesOf(world, id)
      .map(({ title, byId, time }) => ({ text: title, operateUserName: nameOf(world, byId), time: textOf(time) }))
      .reverse(),
    canSubmit: isMyTurn,
    canEditSelfScore: scores('self'),
    canEditPeerScore: scores('peer'),
    canEditSupervisorScore: scores('supervisor'),
    canEditCalibrationAdjust: scores('calibration'),
    requiresSignature: type === 'result' && template.process.resultConfirmType === 'signature',
    canViewPeerDetails: judges(review, me),
    scores: indicatorsOf(template).map(({ indicatorId, indicatorName, standard, remark, sort, weight }) => {
      // Two columns for each role, such as peerScore and peerComment. A role without a sheet, or a
      // sheet without a mark for this indicator, falls back to null and an empty comment, so the
      // columns are there in every row.
      const marks = [...given].flatMap(([role, one]) => {
        const { score = null, comment = '' } = one?.marks[indicatorId] ?? {}
        return [
          [`${role}Score`, score],
          [`${role}Comment`, comment],
        ]
      })
      return {
        ...Object.fromEntries(marks),
        indicatorId,
        indicatorName,
        standard,
        remark,
        sort,
        weight,
        fullScore: FULL,
      }
    }),
    roleDisplayConfigs: Object.fromEntries(SCORING.map((role) => [role, configOf(world, role, actorsOf(role))])),
    peerEvaluations: evaluationsOf(world, review, peers),
    myPeerEvaluations: evaluationsOf(world, review, own ? [own] : []),
    appeal: appeal && { id: appeal.id, appellantName: nameOf(world, employeeId), appealReason: appeal.reason },
  }
}
