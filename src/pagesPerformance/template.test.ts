/*
 * Checks how a template travels between the service's form and the edited draft. Most cases build
 * a saved template or a new draft, pass it through templateDraft or templatePayload, and compare
 * the outcome. The later cases need a whole round trip: stored plays the service by turning a
 * draft's payload back into a saved template, and opened reads one such template as a draft. On
 * these, upToDate merges what was typed with a newer state, once after a lost answer and once
 * after a colleague's change.
 */
import { expect, test } from 'vitest'
import type { Template } from '@/api/performance'
import { upToDate } from '@/common/draft'
import { newDimension, newGrades, newIndicator, newTemplate, type TemplateDraft, templateDraft } from './template'
import { faultOf, templatePayload } from './templatePayload'
import { CYCLES } from './templateTexts'

/**
 * The least that templateDraft can read, with one dimension whose empty name and zero score make
 * the defaults show. What is given for the process is spread last and so replaces the empty lists.
 */
const saved = (given: Partial<Template['process']> = {}, ...indicators: object[]): Template => ({
  id: 'template',
  name: '季度绩效表',
  cycleType: 5,
  basic: { employees: [{ id: 'one', trueName: '张伟' }, { name: '没有编号' }] },
  dimensions: [{ id: 'a', name: '', score: 0, indicators }],
  process: { stepList: [], gradeSettings: [], ...given },
})

test('weights are edited in percent, and 1 % goes out as a fraction', () => {
  // Two fractions, a percentage and the border case 1, which is read as all of it. The sort of 9
  // must not survive, as positions are counted anew.
  const indicators = [0.3, 30, 1, 0.01].map((weight) => ({ sourceType: 'library', indicatorId: 'x', weight, sort: 9 }))
  const stepList = [
    { type: 'self', enabled: true, scoreWeight: 0.3 },
    { type: 'supervisor', scoreWeight: null },
  ]
  // Self brings 0.3 and is edited as 30, while the supervisor's null falls back to the usual 50.
  // Peer is not saved at all and keeps its 0.
  const draft = templateDraft(saved({ stepList }, ...indicators))
  expect(draft.dimensions[0]!.indicators.map(({ weight }) => weight)).toEqual([30, 30, 100, 1])
  const { dimensions, process } = templatePayload('template', draft)
  // The typed 1 is the one that changes: left as 1, it would be read as 100 % the next time.
  expect(dimensions[0]!.indicators.map(({ weight, sort }) => [weight, sort])).toEqual([
    [30, 1],
    [30, 2],
    [100, 3],
    [0.01, 4],
  ])
  // Calibration and result carry no weight, so they go out as null rather than 0.
  expect(process.stepList.map(({ scoreWeight }) => scoreWeight)).toEqual([30, 0, 50, null, null])
})

test('what a saved template lacks reads as usual; a step that is required loads on', () => {
  // The supervisor step is required, so its saved false is overruled, and hr is read as examiner.
  // A type that the usual steps lack is left out of the draft.
  const stepList = [
    { type: 'supervisor', enabled: false, executorType: 'hr', deadlineDays: 3 },
    { type: 'unknown', enabled: true },
  ]
  const draft = templateDraft(saved({ stepList, appealDays: 45 }))
  // The employee without an id is missing here, and the dimension has its default name and score
  // in place of the empty ones.
  expect(draft).toMatchObject({
    title: '季度绩效表',
    cycleType: 5,
    departments: [],
    employees: [{ id: 'one', name: '张伟' }],
    dimensions: [{ name: '维度名称', score: 100 }],
    resultConfirmType: 'manual',
    appealDays: 45,
    hasGrades: false,
  })
  // All five usual steps come back in their fixed order, whatever the saved list holds.
  expect(
    draft.steps.map(({ type, enabled, executorType, deadlineDays }) => [type, enabled, executorType, deadlineDays]),
  ).toEqual([
    ['self', true, 'employee', ''],
    ['peer', false, 'peer', ''],
    ['supervisor', true, 'examiner', 3],
    ['calibration', true, 'examiner', ''],
    ['result', true, 'employee', ''],
  ])
})

test('a year is stored under two codes, and edited as one', () => {
  // Both 3 and 4 become 3, hence the single code in the set below.
  const cycles = [3, 4].map((cycleType) => templateDraft({ ...saved(), cycleType }).cycleType)
  expect(cycles.map((code) => CYCLES[code])).toEqual(['年度', '年度'])
  expect(new Set(cycles).size).toBe(1)
})

test('only an indicator that was written for the template takes its words along', () => {
  const draft = newTemplate()
  const words = { name: '交付', type: '定性指标', standard: '按期', remark: '重点' }
  // The same words go into both, so a difference in the payload can come from isCustom alone.
  draft.dimensions[0]!.indicators = [
    newIndicator({ ...words, indicatorId: 'library-1' }),
    newIndicator({ ...words, isCustom: true, indicatorId: 'local_1' }),
  ]
  // Days are whole and not negative: 7.9 is cut to 7, and -1 counts as no deadline, like an empty
  // field.
  draft.steps[0]!.deadlineDays = '7.9'
  draft.steps[1]!.deadlineDays = '-1'
  const { basic, dimensions, process } = templatePayload('', draft)
  expect(basic.department).toEqual({ id: '', name: '' })
  expect(dimensions[0]!.indicators).toMatchObject([
    { sourceType: 'library', indicatorId: 'library-1', indicatorName: '', standard: '' },
    { sourceType: 'custom', indicatorId: '', indicatorName: '交付', indicatorType: '定性指标', remark: '重点' },
  ])
  expect(process.stepList.map(({ deadlineDays }) => deadlineDays)).toEqual([7, null, null, null, null])
  expect(process.selfEvaluationDeadlineDays).toBe(7)
})

test('the first thing that is missing is told', () => {
  const draft = newTemplate()
  const told = [faultOf(draft)]
  // Each change repairs the fault told before it, on the same draft, so their order matters. The
  // last one breaks a template that had become faultless.
  const steps: (() => unknown)[] = [
    () => (draft.title = '季度'),
    () => (draft.employees = [{ id: 'one', name: '张伟' }]),
    () => draft.dimensions[0]!.indicators.push(newIndicator({})),
    () => (draft.dimensions[0]!.indicators = [newIndicator({ isCustom: true })]),
    () => (draft.dimensions[0]!.indicators[0]!.name = '交付'),
    () => (draft.dimensions[0]!.score = 150),
  ]
  for (const step of steps) {
    step()
    told.push(faultOf(draft))
  }
  expect(told).toEqual([
    '请输入绩效表标题',
    '请至少添加一名考核人员',
    '维度"维度名称"下至少需要一个指标',
    '请选择指标',
    '请填写自定义指标名称',
    '',
    '维度"维度名称"的分值须在1到100之间',
  ])
})

/** As the service gives it back: with ids of its own, and with the library's words. */
function stored(draft: TemplateDraft): Template {
  // Counting starts again with each call, and custom indicators go out without an id, so they get
  // a new one at every save. Dimensions keep theirs once it is no longer a local one.
  let ids = 0
  const { dimensions, ...rest } = templatePayload('template', draft)
  const indicatorOf = (one: (typeof dimensions)[0]['indicators'][0]) =>
    one.sourceType === 'custom'
      ? { ...one, indicatorId: `own-${++ids}` }
      : { ...one, indicatorName: `指标${one.indicatorId}`, indicatorType: '价值观指标', standard: '按期' }
  return {
    ...rest,
    dimensions: dimensions.map(({ id, indicators, ...one }) => ({
      ...one,
      id: id.startsWith('local_') ? `dimension-${++ids}` : id,
      indicators: indicators.map(indicatorOf),
    })),
  }
}
const fromLibrary = (indicatorId: string) => ({ indicatorId, name: `指标${indicatorId}` })
function opened() {
  const indicators = [newIndicator(fromLibrary('a')), newIndicator({ isCustom: true, name: '交付' })]
  // Both dimensions hold the same indicator objects here. The round trip below makes separate
  // ones, without which a change in the first dimension would show in the second too.
  const dimensions = ['业绩', '态度'].map((name) => ({ ...newDimension(name), indicators }))
  return templateDraft(stored({ ...newTemplate(), dimensions, hasGrades: true, grades: newGrades() }))
}

test.each<[string, (draft: TemplateDraft) => unknown]>([
  ['an indicator was added', ({ dimensions }) => dimensions[0]!.indicators.push(newIndicator(fromLibrary('b')))],
  ['another one was chosen', ({ dimensions }) => Object.assign(dimensions[0]!.indicators[0]!, fromLibrary('b'))],
  ['one was renamed', ({ dimensions }) => Object.assign(dimensions[0]!.indicators[1]!, { name: '创新' })],
  ['a dimension was added without a score', (draft) => draft.dimensions.push({ ...newDimension('创新'), score: '' })],
  ['a grade was renamed', ({ grades }) => Object.assign(grades[0]!, { name: '卓越' })],
  ['half days were typed', ({ steps }) => Object.assign(steps[0]!, { deadlineDays: '7.5' })],
])('after a lost answer, in which %s, each row of a template stands there once', (_, change) => {
  // A clone keeps the keys and ids of what was read, so the change is the sole difference between
  // the two.
  const read = opened()
  const typed = structuredClone(read)
  change(typed)
  // After a lost answer the service may hold either state, so both are handed over as earlier
  // ones, and the newest is what it stored from the typed draft.
  const sent = upToDate(typed, [read, typed], templateDraft(stored(typed))) as TemplateDraft
  // Payloads are compared instead of drafts, because indicator keys and the ids of custom
  // indicators differ after a save and are not in the payload.
  expect(templatePayload('', sent)).toEqual(templatePayload('', typed))
})

test('a template keeps what a colleague has changed in another dimension', () => {
  const read = opened()
  const [typed, theirs] = [structuredClone(read), structuredClone(read)]
  // Each side changes a weight of 100 in a dimension of its own; both changes must be in the
  // merged draft.
  typed.dimensions[0]!.indicators[0]!.weight = 40
  theirs.dimensions[1]!.indicators[0]!.weight = 60
  const { dimensions } = upToDate(typed, [read], templateDraft(stored(theirs))) as TemplateDraft
  expect(dimensions.map(({ indicators }) => indicators.map(({ weight }) => weight))).toEqual([
    [40, 100],
    [60, 100],
  ])
})
