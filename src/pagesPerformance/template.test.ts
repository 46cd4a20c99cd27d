import { expect, test } from 'vitest'
import type { Template } from '@/api/performance'
import { merge } from '@/common/merge'
import { type IndicatorDraft, newDimension, newIndicator, newTemplate, templateDraft, unscoredOf } from './template'
import { faultOf, templatePayload } from './templatePayload'
import { CYCLES } from './templateTexts'

const saved = (given: Partial<Template['process']> = {}, ...indicators: object[]): Template => ({
  id: 'template',
  name: '季度绩效表',
  cycleType: 5,
  basic: { employees: [{ id: 'one', trueName: '张伟' }, { name: '没有编号' }] },
  dimensions: [{ id: 'a', name: '', score: 0, indicators }],
  process: { stepList: [], gradeSettings: [], ...given },
})

test('weights are edited in percent, and 1 % goes out as a fraction', () => {
  const indicators = [0.3, 30, 1, 0.01].map((weight) => ({ sourceType: 'library', indicatorId: 'x', weight, sort: 9 }))
  const stepList = [
    { type: 'self', enabled: true, scoreWeight: 0.3 },
    { type: 'supervisor', scoreWeight: null },
  ]
  const draft = templateDraft(saved({ stepList }, ...indicators))
  expect(draft.dimensions[0]!.indicators.map(({ weight }) => weight)).toEqual([30, 30, 100, 1])
  const { dimensions, process } = templatePayload('template', draft)
  expect(dimensions[0]!.indicators.map(({ weight, sort }) => [weight, sort])).toEqual([
    [30, 1],
    [30, 2],
    [100, 3],
    [0.01, 4],
  ])
  expect(process.stepList.map(({ scoreWeight }) => scoreWeight)).toEqual([30, 0, 50, null, null])
})

test('what a saved template lacks reads as usual; a step that is required loads on', () => {
  const stepList = [
    { type: 'supervisor', enabled: false, executorType: 'hr', deadlineDays: 3 },
    { type: 'unknown', enabled: true },
  ]
  const draft = templateDraft(saved({ stepList, appealDays: 45 }))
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

test('two who change different grades keep both, in whatever order they stand', () => {
  const grades = [
    { name: '优秀', score: 90 },
    { name: '良好', score: 80 },
  ]
  const read = templateDraft(saved({ gradeSettings: grades }))
  const typed = structuredClone(read)
  typed.grades[0]!.score = 95
  const now = templateDraft(saved({ gradeSettings: [{ name: '良好', score: 75 }, grades[0]!] }))
  const { merged, clashes } = merge({ read }, typed, now)
  expect(clashes).toEqual([])
  expect(merged.grades.map(({ name, score }) => [name, score])).toEqual([
    ['良好', 75],
    ['优秀', 95],
  ])
})

test('a year is stored under two codes, and edited as one', () => {
  const cycles = [3, 4].map((cycleType) => templateDraft({ ...saved(), cycleType }).cycleType)
  expect(cycles.map((code) => CYCLES[code])).toEqual(['年度', '年度'])
  expect(new Set(cycles).size).toBe(1)
})

test('only an indicator that was written for the template takes its words along', () => {
  const draft = newTemplate()
  const words = { name: '交付', type: '定性指标', standard: '按期', remark: '重点' }
  draft.dimensions[0]!.indicators = [
    newIndicator({ ...words, indicatorId: 'library-1' }),
    newIndicator({ ...words, isCustom: true, indicatorId: 'local_1' }),
  ]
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

test('of an indicator that stands in two dimensions the earlier one is not scored', () => {
  const [first, again, other, own] = [{ indicatorId: 'a' }, { indicatorId: 'a' }, { indicatorId: 'b' }, {}].map(
    newIndicator,
  )
  const dimension = (...indicators: IndicatorDraft[]) => ({ ...newDimension(''), indicators })
  const unscored = unscoredOf([dimension(first!, other!, own!, newIndicator({})), dimension(again!)])
  expect(unscored).toEqual([first])
})
