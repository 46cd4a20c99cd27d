/*
 * Checks the rules behind the review pages without a browser or a service. Small builders make
 * nodes, rows, steps and whole reviews, in which a test names just the fields that matter to it.
 * The reviews then go through the functions that decide on visibility, cards, totals, steps and
 * what is sent, and the plain results are compared. No state is shared between tests beyond the
 * constants and builders at the top of the file.
 */
import { expect, test } from 'vitest'
import type { Assessment, PeerEvaluation, ProcessNode, ScoreRow, Template } from '@/api/performance'
import { markOf } from './drafts'
import { evaluationCards } from './evaluations'
import { mayDo } from './home'
import { dimensionsOf } from './indicators'
import { shareText, weightText } from './numbers'
import { visibleRoles } from './roles'
import { stepItems } from './steps'
import { calibrationOf, givenScores, hasInput, peerMarks, peerScores, stepScores } from './submission'
import { selfProgress, supervisorProgress } from './texts'
import { totalsOf } from './totals'

/**
 * A completed node gets a submission time, because `visibleRoles` goes by that time and not by the
 * state. `more` is spread last and can replace any of these values.
 */
const node = (type: string, state: string, more: Partial<ProcessNode> = {}): ProcessNode => {
  return { type, state, executorUsers: [], submittedTime: state === 'completed' ? '2026-05-04 09:00' : '', ...more }
}
const row = (indicatorId: string, given: Partial<ScoreRow> = {}): ScoreRow => ({ indicatorId, ...given })
/**
 * The empty lists are needed: the rules search `processNodes` and `scores` without asking whether
 * they exist. A review without a `process` counts as having the roles self and supervisor.
 */
const review = (given: Partial<Assessment> = {}): Assessment => ({
  id: 'review',
  processNodes: [],
  currentUserNodeTypes: [],
  operateRecords: [],
  scores: [],
  roleDisplayConfigs: {},
  peerEvaluations: [],
  myPeerEvaluations: [],
  ...given,
})
/**
 * The steps are enabled because `stepsOf` drops the others. A weight may be left out, as in
 * `steps(['peer'])`.
 */
const steps = (...types: [type: string, weight?: number][]) => {
  return { stepList: types.map(([type, scoreWeight]) => ({ type, scoreWeight, enabled: true })) }
}

/**
 * In turn: a self-evaluation that is switched off says so even at its own step; the step's name
 * counts whatever its capitals, and a score of 0 is a score; at the colleagues' step both wait; at
 * the result, a missing self score reads as finished, and '90' given as text still reads 90.00分.
 */
const PROGRESS: [row: object, self: string, supervisor: string][] = [
  [{ enableSelfEvaluation: false, currentNodeType: 'self' }, '未启用', '待开始'],
  [{ currentNodeType: 'Supervisor', selfScore: 0 }, '0.00分', '进行中'],
  [{ currentNodeType: 'peer' }, '待开始', '待开始'],
  [{ currentNodeType: 'result', supervisorScore: '90' }, '已完成', '90.00分'],
]
test.each(PROGRESS)('the progress of %o', (given, self, supervisor) => {
  expect([selfProgress({ id: '', ...given }), supervisorProgress({ id: '', ...given })]).toEqual([self, supervisor])
})

// 1 is still a fraction and reads 100.00, while 1.5 is already a percentage and reads 1.50. For a
// step, 0 gives '0%' but a missing weight gives no text at all, so the two stay apart.
test('a weight of at most 1 is a fraction', () => {
  expect([1, 0.25, 1.5, undefined].map(weightText)).toEqual(['100.00', '25.00', '1.50', '0.00'])
  expect([0.5, 30, 0, null].map(shareText)).toEqual(['50%', '30%', '0%', ''])
})

// What counts is whether the small-letter key is there, not its value: null under it beats true
// under the capital one, which is consulted when the small one is absent.
test('a right that is given under its small letter holds, whatever it says', () => {
  expect(mayDo({ canManagePerformance: null, CanManagePerformance: true }, 'canManagePerformance')).toBe(false)
  expect(mayDo({ CanManagePerformance: true }, 'canManagePerformance')).toBe(true)
  expect(mayDo(null, 'canScore')).toBe(false)
})

test('a score is seen once its step is over, and by whoever gives it', () => {
  const scored = {
    processNodes: [node('self', 'completed'), node('supervisor', 'current')],
    scores: [row('one', { selfScore: 0, supervisorScore: 90 })],
  }
  // The self score of 0 is seen because 0 counts as given and its node has a submission time. The
  // supervisor's 90 stays hidden while that step runs, except from whoever acts in it, as the next
  // line shows.
  expect(visibleRoles(review(scored))).toEqual(['self'])
  expect(visibleRoles(review({ ...scored, currentUserNodeTypes: ['supervisor'] }))).toEqual(['self', 'supervisor'])
  // Two rights are given, but `editableRole` takes the first in the order self, peer, supervisor,
  // calibration. So peer is due, and supervisor, with nothing given yet, stays out.
  const due = { canSubmit: true, canEditPeerScore: true, canEditSupervisorScore: true }
  expect(visibleRoles(review({ ...due, process: steps(['peer'], ['supervisor']) }))).toEqual(['peer'])
  // Once a review is cancelled, the unfinished supervisor step is hidden even from its own user.
  // The submitted self step remains, as its time is checked before the cancellation.
  expect(visibleRoles(review({ ...scored, statusStr: '已取消', currentUserNodeTypes: ['supervisor'] }))).toEqual([
    'self',
  ])
})

test('totals hold the calibration and their share of the result', () => {
  // 80 with -5 gives 75.00, and the text names the adjustment. 3 with -3 comes to 0 and reads '-'.
  // The weights 0.4 and 60 are both understood, as a fraction and as a percentage.
  const given = review({
    process: steps(['self', 0.4], ['supervisor', 60]),
    processNodes: [node('self', 'completed'), node('supervisor', 'completed')],
    selfSubmitTime: '2026-05-04',
    supervisorSubmitTime: '2026-05-05',
    selfScore: 80,
    selfTotalCalibrationAdjust: -5,
    supervisorScore: 3,
    supervisorTotalCalibrationAdjust: -3,
  })
  expect(totalsOf(given).map(({ value, weight }) => [value, weight])).toEqual([
    ['75.00分（含校准-5）', '40%'],
    ['-', '60%'],
  ])
})

/**
 * The name serves as the id, too, so a repeated name stands for the same colleague.
 */
const evaluation = (name: string, comment = ''): PeerEvaluation => ({
  evaluatorUserId: name,
  evaluatorName: name,
  comment,
})
test('the evaluations of many colleagues are told in short; a colleague sees his own', () => {
  const names = ['张伟', '刘洋', '黄子轩', '吴佳怡']
  const process = steps(['peer'])
  const done = { process, processNodes: [node('peer', 'completed')], peerSubmitTime: '2026-05-04', peerScore: 88 }
  // Six comments from four people, two of whom wrote twice. Names are counted by person, three of
  // them written out before 等4人, while the texts are counted by comment, five written out before
  // 共6条.
  const peerEvaluations = [...names, '张伟', '刘洋'].map((name, at) => evaluation(name, `评${at + 1}`))
  expect(evaluationCards(review({ ...done, canViewPeerDetails: true, peerEvaluations }))).toMatchObject([
    { name: '张伟、刘洋、黄子轩、等4人', text: '评1；评2；评3；评4；评5；…共6条评价', hasPeers: true },
  ])
  // A colleague whose turn it is gets a card that he can edit before he has written anything; his
  // own summary then takes the place of 待评价.
  const due = { process, canSubmit: true, canEditPeerScore: true, currentUserNodeTypes: ['peer'] }
  expect(evaluationCards(review(due))).toMatchObject([{ text: '待评价', score: { text: '0.00' }, canEdit: true }])
  const summary = { currentNodeType: 'peer', currentNodeSummary: '很可靠' }
  expect(evaluationCards(review({ ...due, ...summary }))).toMatchObject([{ text: '很可靠' }])
  // Without `canViewPeerDetails`, and for a user who isn't among the colleagues, finished
  // evaluations give no card at all.
  expect(evaluationCards(review({ ...done, currentUserNodeTypes: [] }))).toEqual([])
})

test('the calibration has a card as soon as it says something', () => {
  const cards = (given: object) => evaluationCards(review(given)).map(({ text }) => text)
  // An adjustment of 0 says nothing and is left out of the text, and a comment of blanks alone
  // doesn't bring up a card.
  expect(cards({ selfTotalCalibrationAdjust: 2, peerTotalCalibrationAdjust: 0 })).toEqual(['自评：+2'])
  expect(cards({ calibrationComment: ' ' })).toEqual([])
})

test('a summary is read by others once its step is submitted', () => {
  // The same summary is tried on three readers: an outsider while the step runs, the one who is
  // calibrating, and an outsider after it was submitted. `given` is spread last, so the final case
  // replaces the running node by a completed one.
  const calibrating = { processNodes: [node('calibration', 'current', { summary: '先别外传' })] }
  const texts = (given: object) => evaluationCards(review({ ...calibrating, ...given })).map(({ text }) => text)
  expect(texts({})).toEqual([])
  expect(texts({ canSubmit: true, canEditCalibrationAdjust: true })).toEqual(['先别外传'])
  expect(texts({ processNodes: [node('calibration', 'completed', { summary: '横向对比' })] })).toEqual(['横向对比'])
})

test('the template groups the indicators; what it doesn’t hold comes last', () => {
  const dimension = (id: string, name: string, ...indicators: object[]) => ({ id, name, score: 50, indicators })
  const template = {
    dimensions: [
      dimension('a', '业绩', { indicatorId: 'one', sort: 2 }, { indicatorId: 'two', sort: 1, weight: null }),
      dimension('b', '态度', { indicatorId: 'one', indicatorName: '新名称' }),
    ],
  } as Template
  // 'one' stands in both dimensions and ends up in the later one, with the template's name in
  // place of its own. 'two' has no weight in the template and keeps its 30. 'other' is in neither
  // dimension, so it falls into a group of its own with a score of 0. The lengths of the lists are
  // compared as well, so a second appearance of 'one' would fail.
  const scores = [row('other', { weight: 10 }), row('one', { indicatorName: '旧名称' }), row('two', { weight: 30 })]
  expect(dimensionsOf(review({ scores }), template)).toMatchObject([
    { name: '业绩', rows: [{ indicatorId: 'two', weight: 30 }] },
    { name: '态度', rows: [{ indicatorId: 'one', indicatorName: '新名称' }] },
    { name: '指标明细', score: 0, rows: [{ indicatorId: 'other', weight: 10 }] },
  ])
})

test('the steps say who has acted and who is next', () => {
  // Without process nodes the steps follow from the times in the review: the start and the
  // self-evaluation are done, so the superior is next. Steps that aren't over show their position
  // as the icon.
  const usual = stepItems(review({ examinerName: '潘悦', planStartTime: '2026-05-04', selfSubmitTime: '2026-05-05' }))
  expect(usual.map(({ name, icon, state }) => [name, icon, state])).toEqual([
    ['考核发起', '✓', 'completed'],
    ['员工自评', '✓', 'completed'],
    ['上级评价', '3', 'current'],
    ['结果确认', '4', 'waiting'],
  ])
  const executorUsers = [{ name: '张伟' }, { name: '刘洋' }]
  // The start is put in front of the nodes given. A node of type peer without a title reads 流程节点,
  // and where no persons are named, the type of the executor says who has to act.
  const nodes = [node('peer', 'current', { executorUsers }), node('supervisor', 'waiting'), node('result', 'waiting')]
  nodes[1]!.executorType = 'directSupervisor'
  expect(stepItems(review({ processNodes: nodes })).map(({ name, text }) => [name, text])).toEqual([
    ['考核发起', ''],
    ['流程节点', '张伟、刘洋'],
    ['上级评价', '待操作：直属上级'],
    ['结果确认', ''],
  ])
})

test('whoever hands a step in reads the scores of the roles that he may see', () => {
  const scored = row('one', { selfScore: 80, supervisorScore: 90 })
  const given = {
    process: steps(['self'], ['supervisor'], ['calibration']),
    processNodes: [node('self', 'completed'), node('supervisor', 'current')],
    roleDisplayConfigs: { self: {}, supervisor: {} },
    scores: [scored],
  }
  // The supervisor's step is still running, so its score is left out for an onlooker. It is listed
  // once the user may submit that step himself.
  const roles = (more: object) => givenScores(review({ ...given, ...more }), scored).map(({ role }) => role)
  expect(roles({})).toEqual(['self'])
  expect(roles({ canSubmit: true, canEditSupervisorScore: true })).toEqual(['self', 'supervisor'])
})

test('a colleague goes on with his own marks, whatever all of them have given', () => {
  // `peerScore` and `peerComment` hold what the colleagues gave together, so they must not fill
  // the form of one of them. His own marks come from `myPeerEvaluations`: blank for 'one', and for
  // 'two' a real 0, which must not turn into a blank.
  const scores = ['one', 'two'].map((id) => row(id, { peerScore: 85, peerComment: '大家的话' }))
  const myPeerEvaluations = [{ evaluatorUserId: 'me', indicatorId: 'two', score: 0, comment: '我的话' }]
  expect(peerMarks(review({ scores, myPeerEvaluations }))).toEqual([
    { score: '', note: '' },
    { score: 0, note: '我的话' },
  ])
  expect(scores.map((one) => markOf(review({ scores, myPeerEvaluations }), 'peer', one).note)).toEqual(['', '我的话'])
})

test('only scores and notes of a colleague go out, and what counts as 0 is known before', () => {
  const given = review({
    currentNodeType: 'peer',
    canEditPeerScore: true,
    scores: ['one', 'two', 'three'].map((id) => row(id)),
  })
  // Marks belong to the rows of `scores` by position, so they have to be given in the same order:
  // one, two, three.
  const handed = (...marks: [score: number | '', note: string][]) => ({
    ...calibrationOf(given),
    signature: '',
    marks: marks.map(([score, note]) => ({ score, note })),
  })
  // A note of blanks is no input. A summary already stored for the step is, even when the form
  // itself is empty.
  const none = handed(['', ''], ['', ''], ['', ' '])
  expect(hasInput(given, none)).toBe(false)
  expect(hasInput({ ...given, currentNodeSummary: '合作愉快' }, none)).toBe(true)
  const some = handed([80, ''], ['', '可靠'], [0, ''])
  expect(hasInput(given, some)).toBe(true)
  // A note without a score goes out with 0, as for 'two'. A bare 0 without a note, as for 'three',
  // isn't sent.
  const sent = [
    { indicatorId: 'one', score: 80, comment: '' },
    { indicatorId: 'two', score: 0, comment: '可靠' },
  ]
  expect(peerScores(given, some)).toEqual(sent)
  // Now 'three' has an earlier score of 70. Leaving it out would keep the 70, so the 0 is sent to
  // replace it.
  const myPeerEvaluations = [{ evaluatorUserId: 'me', indicatorId: 'three', score: 70 }]
  const takenBack = { indicatorId: 'three', score: 0, comment: '' }
  expect(peerScores({ ...given, myPeerEvaluations }, some)).toEqual([...sent, takenBack])
})

test('a calibration goes out with each indicator; a step without a role names them only', () => {
  const given = review({ canEditCalibrationAdjust: true, scores: [row('one')] })
  // A blank adjustment is an emptied field: it is no input by itself, but goes out as 0 beside one
  // that is given.
  const handed = { ...calibrationOf(given), peerTotalCalibrationAdjust: '' as const, signature: '', marks: [] }
  expect(hasInput(given, handed)).toBe(false)
  expect(stepScores(given, { ...handed, selfTotalCalibrationAdjust: -2.5 })).toEqual([
    {
      indicatorId: 'one',
      selfTotalCalibrationAdjust: -2.5,
      peerTotalCalibrationAdjust: 0,
      supervisorTotalCalibrationAdjust: 0,
      calibrationComment: '',
    },
  ])
  // This review gives no right to calibrate, so the adjustments in `handed` are left out and the
  // bare indicator remains.
  expect(stepScores(review({ scores: [row('one')] }), handed)).toEqual([{ indicatorId: 'one' }])
})

test('a note on the calibration that is there stays until another one is written', () => {
  const given = review({ canEditCalibrationAdjust: true, calibrationComment: '原说明', scores: [row('one')] })
  // An empty note sends the stored one back, so a calibration that changes nothing but points
  // doesn't wipe out the explanation. A new text replaces it.
  const notes = ['', '新说明'].map((calibrationComment) => {
    const handed = { ...calibrationOf(given), calibrationComment, signature: '', marks: [] }
    return stepScores(given, handed)[0]?.calibrationComment
  })
  expect(notes).toEqual(['原说明', '新说明'])
})
