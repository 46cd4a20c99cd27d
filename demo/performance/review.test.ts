/*
 * Drives performance reviews through the demo company's requests and checks what each person sees,
 * what waits for whom and how the final score comes out. One helper saves a template and starts a
 * review; a second builds on it and takes that review up to a confirmed result. Steps must be
 * handed in in the template's order: self, peer, supervisor, calibration, result. The helpers and
 * their closures share one world, so each request in a test builds on the ones before it. Expected
 * totals depend on the weights in the template constant and on the marks handed in along the way.
 */
import { expect, test } from 'vitest'
import type { Assessment, Template } from '../../src/api/performance'
import { idOf } from '../company'
import { company as playedCompany } from '../played'
import { shared, tick } from '../shares'

/** A company of its own, in which people ask the service. */
function company() {
  const { world, told, ...played } = playedCompany()
  const person = (name: string) => world.people.find((one) => one.name === name)!
  const ask = <T = null>(name: string, path: string, data: object = {}) =>
    played.ask<T>(name, `/performance/${path}`, data)
  // Asks each registered source of pending work what it holds for this person and keeps only work
  // of type 12. The operateId is what the tests compare with a review's id.
  const waits = (name: string) =>
    shared('pending')
      .flatMap((pending) => pending(world, person(name)))
      .filter(({ work }) => work.type === 12)
      .map(({ work }) => work.operateId)
  // Leaving goes through a real request, made by 王建国, and the tick after it lets the company react
  // before the test looks again.
  const dismiss = (name: string) => {
    played.ask('王建国', '/user/userManage/dimission', { ids: [person(name).id], remark: '合同到期' })
    tick(world.host)
  }
  // Freezing writes the status straight onto the person, so no request is involved. The counter
  // goes back to 0 before the tick.
  const freeze = (name: string) => {
    person(name).status = 2
    world.host.ticked = 0
    tick(world.host)
  }
  return { ask, waits, dismiss, freeze, told }
}

/**
 * For anything that isn't 'custom', readTemplate passes on just the id, sort and weight, so the
 * texts can stay blank here.
 */
const LIBRARY = { sourceType: 'library', indicatorName: '', indicatorType: '', standard: '', remark: '' }
const step = (type: string, executorType: string, scoreWeight: number | null) => {
  return {
    type,
    name: type,
    required: false,
    enabled: true,
    executorType,
    deadlineDays: null,
    reminders: [],
    scoreWeight,
  }
}
/**
 * The weights mix both notations on purpose of percentOf: 0.3 and 70 become 30 and 70, and the
 * steps' 20, 0.2 and 60 become 20, 20 and 60. The only indicator of the second dimension weighs 0,
 * and since weights that are all 0 count alike, it still carries that dimension's full 25.
 * Changing any of these numbers changes every score expected below.
 */
const TEMPLATE = {
  id: '',
  status: 0,
  basic: {
    title: '总经办绩效表',
    cycleType: 2,
    department: { id: '', name: '' },
    employees: [{ id: idOf('林晓雯'), name: '林晓雯' }],
  },
  dimensions: [
    {
      id: 'local_1',
      name: '业绩',
      score: 75,
      indicators: [
        { ...LIBRARY, indicatorId: 'indicator-1', weight: 0.3, sort: 1 },
        { ...LIBRARY, indicatorId: 'indicator-2', weight: 70, sort: 2 },
      ],
    },
    {
      id: 'local_2',
      name: '协作',
      score: 25,
      indicators: [{ ...LIBRARY, indicatorId: 'indicator-5', weight: 0, sort: 1 }],
    },
  ],
  process: {
    stepList: [
      step('self', 'employee', 20),
      step('peer', 'peer', 0.2),
      step('supervisor', 'directSupervisor', 60),
      step('calibration', 'examiner', null),
      step('result', 'employee', null),
    ],
    calibrationRules: [],
    resultConfirmType: 'signature',
    appealDays: 3,
    gradeSettings: [
      { name: '合格', score: 60, sort: 1 },
      { name: '优秀', score: 90, sort: 2 },
    ],
  },
}

/** 林晓雯 is reviewed: her colleague is 周启明, her superior 陈志远, and 潘悦 has started it. */
function begun(resultConfirmType = 'signature') {
  const { ask, waits, dismiss, freeze, told } = company()
  const template = { ...TEMPLATE, process: { ...TEMPLATE.process, resultConfirmType } }
  expect(ask('潘悦', 'template/save', template).statusCode).toBe(100)
  // The keyword finds the saved template again, because its id is needed for everything that
  // follows.
  const templateId = ask('潘悦', 'template/list', { keyword: '总经办绩效表' }).rows[0]!.id
  const form = {
    name: '',
    templateId,
    employeeIds: [idOf('林晓雯')],
    planStartTime: '2026-05-04 09:00:00',
    planEndTime: '2026-05-30 18:00:00',
  }
  // A saved template has status 0, and start refuses such a template. Only after setStatus does
  // the same form go through.
  expect(ask('潘悦', 'assessment/create', form).msg).toBe('该绩效表已停用')
  ask('潘悦', 'template/setStatus', { id: templateId, status: 1 })
  expect(ask('潘悦', 'assessment/create', form).statusCode).toBe(100)
  const [review] = ask('林晓雯', 'assessment/list', { status: 1, offset: 0, limit: 20 }).rows
  // The form's name is blank, so the review is called after the template's title.
  expect(review).toMatchObject({ name: '总经办绩效表-绩效考核' })
  const id = review!.id
  const see = (name: string) => ask<Assessment>(name, 'assessment/detail', { id }).data
  // Scores go to the three indicators by position. Those left out are undefined: marks('self',
  // 101) scores indicator-1 alone.
  const marks = (role: string, ...scores: number[]) =>
    ['indicator-1', 'indicator-2', 'indicator-5'].map((indicatorId, at) => ({
      indicatorId,
      [`${role}Score`]: scores[at],
      [`${role}Comment`]: '',
    }))
  // The fields in more come last and replace the blank defaults. The answer is returned but not
  // checked here, so a refused step shows up only in what a test expects later.
  const submit = (name: string, nodeType: string, more: object = {}) =>
    ask(name, 'assessment/submit', { assessmentId: id, nodeType, summary: '', signaturePhoto: '', scores: [], ...more })
  return { ask, waits, dismiss, freeze, told, id, templateId, see, marks, submit }
}

/** The same, until the result is confirmed. */
function finished(resultConfirmType?: string) {
  const review = begun(resultConfirmType)
  const { ask, id, marks, submit } = review
  // The steps follow the template's order, since each can be handed in only once it is due. These
  // marks lead to the 76.95 that is worked out in the first test.
  submit('林晓雯', 'self', { scores: marks('self', 100, 90, 80) })
  const scores = [{ indicatorId: 'indicator-1', score: 80, comment: '很可靠' }]
  ask('周启明', 'peerEvaluation/submit', { assessmentId: id, scores })
  submit('陈志远', 'supervisor', { scores: marks('supervisor', 90, 90, 90) })
  const adjusted = {
    selfTotalCalibrationAdjust: -5,
    peerTotalCalibrationAdjust: 0,
    supervisorTotalCalibrationAdjust: 4,
  }
  submit('潘悦', 'calibration', {
    scores: [{ indicatorId: 'indicator-1', ...adjusted, calibrationComment: '横向对比' }],
  })
  submit('林晓雯', 'result', { signaturePhoto: '/api/comm/res/show?id=signature' })
  return review
}

test('a review goes its whole way, and each one learns only what is for him', () => {
  const { ask, waits, id, templateId, see, marks, submit } = begun()
  // Compares the whole list of those it waits for, so a second person waiting fails the test just
  // as nobody waiting does.
  const waitsOnlyFor = (name: string) => {
    const all = ['林晓雯', '周启明', '陈志远', '潘悦'].filter((one) => waits(one).includes(id))
    expect(all).toEqual([name])
    expect(see(name).btnList!.map((button) => button.name)).toContain('submit')
  }

  waitsOnlyFor('林晓雯')
  const draft = { assessmentId: id, nodeType: 'self', scores: marks('self', 100, 90, 80) }
  // The self step is due, but it isn't his, so he can't write a draft for it.
  expect(ask('陈志远', 'assessment/draftSave', draft).msg).toContain('状态已变更')
  expect(ask('林晓雯', 'assessment/draftSave', { ...draft, scores: marks('self', 101) }).msg).toContain('0-100')
  expect(ask('林晓雯', 'assessment/draftSave', draft).statusCode).toBe(100)
  expect(see('林晓雯').scores[0]!.selfScore).toBe(100)
  // A draft is known to its writer alone; even the superior sees nothing until it is handed in.
  expect(see('陈志远').scores[0]!.selfScore).toBeNull()
  submit('林晓雯', 'self', { scores: marks('self', 100, 90, 80), summary: '目标达成' })

  waitsOnlyFor('周启明')
  // The self step is done by now, but a colleague doesn't learn what others give.
  expect(see('周启明').selfScore).toBeNull()
  const scores = [{ indicatorId: 'indicator-1', score: 80, comment: '很可靠' }]
  expect(ask('周启明', 'peerEvaluation/submit', { assessmentId: id, scores }).statusCode).toBe(100)

  waitsOnlyFor('陈志远')
  // He scored one indicator of three, yet three entries come back, the others with 0. The total is
  // 80 * 30% = 24 within the first dimension, then 24 * 75% = 18.
  expect(see('陈志远').peerEvaluations).toMatchObject([
    { evaluatorName: '周启明', score: 80, comment: '很可靠', weightedTotal: 18 },
    { score: 0 },
    { score: 0 },
  ])
  // The employee learns the peers' total, but not who gave what.
  expect(see('林晓雯')).toMatchObject({ peerEvaluations: [], canViewPeerDetails: false, peerScore: 18 })
  // Whatever becomes of the template, this review keeps its own.
  ask('潘悦', 'template/delete', { id: templateId })
  submit('陈志远', 'supervisor', { scores: marks('supervisor', 90, 90, 90) })

  waitsOnlyFor('潘悦')
  // These are added to the total of a whole role in resultOf, although they are sent within the
  // entry of a single indicator.
  const adjusted = {
    selfTotalCalibrationAdjust: -5,
    peerTotalCalibrationAdjust: 0,
    supervisorTotalCalibrationAdjust: 4,
  }
  submit('潘悦', 'calibration', { scores: [{ indicatorId: 'indicator-1', ...adjusted, calibrationComment: '' }] })

  waitsOnlyFor('林晓雯')
  // The template asks for a signature, and submit sends a blank one unless told otherwise.
  expect(submit('林晓雯', 'result').msg).toContain('签名')
  submit('林晓雯', 'result', { signaturePhoto: '/api/comm/res/show?id=signature' })

  // Self (0.75 * 93 + 0.25 * 80 - 5) * 0.2, peers 0.75 * 24 * 0.2, superior (90 + 4) * 0.6.
  expect(see('林晓雯')).toMatchObject({ statusStr: '已完成', finalScore: 76.95, finalGradeName: '合格' })
  // Even when all is done, a colleague gets neither the result nor the superior's score.
  expect(see('周启明')).toMatchObject({ finalScore: null, supervisorScore: null, signaturePhoto: '' })
  // The template was deleted halfway, and its details can still be read through the review, with
  // both dimensions.
  const { data: template } = ask<Template>('周启明', 'template/detail', { id: see('周启明').templateId! })
  expect(template.dimensions).toHaveLength(2)
  // He has no part in this review, so he may not open it at all.
  expect(ask('高翔', 'assessment/detail', { id }).statusCode).toBe(101)
})

const ADJUSTED = { selfTotalCalibrationAdjust: 0, peerTotalCalibrationAdjust: 0, supervisorTotalCalibrationAdjust: 10 }
/**
 * A rejection closes the appeal and keeps the score, while an interview leaves it open and waiting
 * for the examiner. A modification replaces the earlier adjustments instead of adding to them:
 * 89.75 * 0.2 + 18 * 0.2 + (90 + 10) * 0.6 = 81.55. It also drops the old signature, so the
 * employee has to confirm again.
 */
const ANSWERS: [action: string, after: object, mayGoOn: boolean][] = [
  ['reject', { statusStr: '已完成', finalScore: 76.95, appeal: null }, false],
  ['interview', { statusStr: '已完成', finalScore: 76.95, appeal: { appealReason: '请重新核对' } }, true],
  ['modify', { statusStr: '执行中', finalScore: 81.55, signaturePhoto: '', requiresSignature: true }, false],
]
test.each(ANSWERS)('an appeal is answered by %s', (action, after, mayGoOn) => {
  const { ask, id, see, waits, submit } = finished()
  const appeal = () => ask('林晓雯', 'assessment/appeal', { assessmentId: id, appealReason: ' 请重新核对 ' }).statusCode
  expect(appeal()).toBe(100)
  // One appeal for each result: the second is refused while the result stays the same.
  expect(appeal()).toBe(101)
  expect(waits('潘悦')).toContain(id)
  const scores = action === 'modify' ? [{ indicatorId: '', ...ADJUSTED, calibrationComment: '' }] : []
  const answer = { appealId: see('潘悦').appeal!.id, action, resolveComment: '已核对', scores }
  // The employee can't answer his own appeal; the same answer from the examiner is taken.
  expect(ask('林晓雯', 'appeal/resolve', answer).statusCode).toBe(101)
  expect(ask('潘悦', 'appeal/resolve', answer).statusCode).toBe(100)
  const seen = see('林晓雯')
  // An absent appeal is turned into null, because toMatchObject would not match undefined with the
  // null in the table.
  expect({ ...seen, appeal: seen.appeal ?? null }).toMatchObject(after)
  expect(waits('潘悦').includes(id)).toBe(mayGoOn)
  if (action !== 'modify') return
  // Confirming again gives the review a new completion time. The first appeal lies before it and
  // no longer counts in mayAppeal.
  submit('林晓雯', 'result', { signaturePhoto: 'new' })
  expect(appeal()).toBe(100) // a new result
})

test('after an appeal nobody is asked to confirm a result that confirms itself', () => {
  const { ask, id, see, waits, told } = finished('auto')
  ask('林晓雯', 'assessment/appeal', { assessmentId: id, appealReason: '请重新核对' })
  const scores = [{ indicatorId: '', ...ADJUSTED, calibrationComment: '' }]
  const answer = { appealId: see('潘悦').appeal!.id, action: 'modify', resolveComment: '已核对', scores }
  expect(ask('潘悦', 'appeal/resolve', answer).statusCode).toBe(100)
  // The changed score is the same 81.55 as in the table above, but here the review is done at once
  // and needs no second confirmation.
  expect(see('林晓雯')).toMatchObject({ statusStr: '已完成', finalScore: 81.55 })
  expect(waits('林晓雯')).not.toContain(id)
  expect(told('林晓雯').filter((text) => text.includes('确认'))).toEqual([])
})

test('an appeal of somebody who has left waits for nobody', () => {
  const { ask, id, waits, dismiss } = finished()
  ask('林晓雯', 'assessment/appeal', { assessmentId: id, appealReason: '请重新核对' })
  dismiss('林晓雯')
  expect(waits('潘悦')).not.toContain(id)
})

test('a cancelled review waits for nobody any more', () => {
  const { ask, id, waits, see } = begun()
  // The employee may not cancel his own review; the examiner who started it may.
  expect(ask('林晓雯', 'assessment/cancel', { id }).statusCode).toBe(101)
  expect(ask('潘悦', 'assessment/cancel', { id }).statusCode).toBe(100)
  expect(waits('林晓雯')).not.toContain(id)
  expect(see('周启明')).toMatchObject({ statusStr: '已取消', btnList: [] })
})

test('a review goes on without those who have left the company', () => {
  const { ask, id, waits, see, marks, submit, dismiss } = begun()
  submit('林晓雯', 'self', { scores: marks('self', 90, 90, 90) })
  dismiss('周启明') // the only colleague
  // With nobody left to do the peer step, the review moves on to the superior by itself.
  expect(waits('陈志远')).toContain(id)
  dismiss('潘悦')
  // The examiner's part passes to somebody else, and with it goes her right to cancel.
  expect(see('陈志远').examinerName).not.toBe('潘悦')
  expect(ask('潘悦', 'assessment/cancel', { id }).statusCode).toBe(101)
})

test('what an examiner has scored himself counts in place of what the roles gave', () => {
  const { ask, id, marks, submit, see } = begun()
  submit('林晓雯', 'self', { scores: marks('self', 100, 90, 80) })
  const summary = { assessmentId: id, nodeType: 'peer', summary: '很可靠' }
  // Neither a score nor a summary has been written yet, so there is nothing to hand in.
  expect(ask('周启明', 'peerEvaluation/submit', { assessmentId: id }).statusCode).toBe(101)
  ask('周启明', 'assessment/draftSave', summary)
  expect(ask('周启明', 'peerEvaluation/submit', { assessmentId: id }).statusCode).toBe(100) // a summary will do
  // A summary alone gives no marks, so each indicator counts as 0 and the peers' total is 0.
  expect(see('陈志远')).toMatchObject({
    peerScore: 0,
    peerEvaluations: [{ evaluatorName: '周启明', score: 0 }, {}, {}],
  })
  submit('陈志远', 'supervisor', { scores: marks('supervisor', 90, 90, 90) })
  // Only indicator-5 gets a score of the examiner's own. It takes the place of 80 from the
  // employee, of nothing from the colleague and of 90 from the superior. The submission after it
  // sends no scores, so the draft's 40 has to survive it.
  const scores = [{ indicatorId: 'indicator-5', calibrationScore: 40 }]
  ask('潘悦', 'assessment/draftSave', { assessmentId: id, nodeType: 'calibration', scores })
  submit('潘悦', 'calibration')
  // Self (0.75 * 93 + 0.25 * 40) * 0.2, peers 0.25 * 40 * 0.2, superior (0.75 * 90 + 0.25 * 40) * 0.6.
  expect(see('林晓雯')).toMatchObject({ finalScore: 64.45, selfScore: 79.75, peerScore: 10, supervisorScore: 77.5 })
})

test('nobody examines himself', () => {
  const { ask } = company()
  const templateId = ask('潘悦', 'template/list').rows[0]!.id
  const days = { planStartTime: '2026-05-04 09:00:00', planEndTime: '2026-05-30 18:00:00' }
  // Each starts a review of himself, so the examiner has to be his superior rather than himself.
  for (const [name, examinerName] of [
    ['王建国', '陈志远'],
    ['陈志远', '潘悦'],
  ] as const) {
    ask(name, 'assessment/create', { ...days, name: '自评', templateId, employeeIds: [idOf(name)] })
    const { id } = ask(name, 'assessment/list', { status: 1, keyword: '自评' }).rows[0]!
    const { data } = ask<Assessment>(name, 'assessment/detail', { id })
    // Arrays must match in length here, so submit is the only button he gets, although he created
    // the review.
    expect(data).toMatchObject({ createUserName: name, examinerName, btnList: [{ name: 'submit' }] })
  }
})

test('a review waits for nobody who is frozen', () => {
  const { waits, freeze, id, marks, submit, see } = begun()
  submit('林晓雯', 'self', { scores: marks('self', 90, 90, 90) })
  freeze('周启明')
  freeze('陈志远')
  // The peer step has nobody left and is passed over, and the superior's step falls to the
  // examiner, who hands it in next.
  expect(waits('潘悦')).toContain(id)
  submit('潘悦', 'supervisor', { scores: marks('supervisor', 90, 90, 90) })
  submit('潘悦', 'calibration')
  freeze('林晓雯') // only her confirmation is missing
  // Self and superior count 20 and 60, so (90 * 20 + 90 * 60) / 80 = 90. If the peer step still
  // counted, with no sheets, it would add 0 at weight 20 and the score would be 72.
  expect(see('潘悦')).toMatchObject({ statusStr: '已完成', finalScore: 90 })
})

test.each([
  ['self', '已取消'],
  ['result', '已完成'],
] as const)('the review of a leaver who was to do %s is %s', (step, status) => {
  const { dismiss, see, submit, marks, ask, id } = begun()
  // Only the second case needs the earlier steps done; in the first, the self step is still due
  // when he leaves.
  if (step === 'result') {
    submit('林晓雯', 'self', { scores: marks('self', 90, 90, 90) })
    ask('周启明', 'peerEvaluation/submit', { assessmentId: id, scores: [{ indicatorId: 'indicator-1', score: 80 }] })
    submit('陈志远', 'supervisor', { scores: marks('supervisor', 90, 90, 90) })
    submit('潘悦', 'calibration')
  }
  dismiss('林晓雯')
  expect(see('潘悦').statusStr).toBe(status)
})
