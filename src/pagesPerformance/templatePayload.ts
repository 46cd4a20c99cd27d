// An edited template on its way to the service.
import type { TemplatePayload } from '@/api/performance'
import { figureOf } from './numbers'
import { type IndicatorDraft, isScored, type TemplateDraft, tidy } from './template'

/** The first thing that keeps a template from being saved. */
export function faultOf({ title, employees, dimensions, steps }: TemplateDraft) {
  // Checks run from top to bottom and stop at the first fault; an empty text means that the
  // template may be saved.
  if (!title.trim()) return '请输入绩效表标题'
  if (!employees.length) return '请至少添加一名考核人员'
  if (!dimensions.length) return '请至少添加一个考核维度'
  for (const { name, score, indicators } of dimensions) {
    if (!name.trim()) return '请填写维度名称'
    // An empty score is let through, because the payload replaces it by 100.
    if (score !== '' && (score < 1 || score > 100)) return `维度"${name}"的分值须在1到100之间`
    if (!indicators.length) return `维度"${name}"下至少需要一个指标`
    for (const { isCustom, indicatorId, name: own } of indicators) {
      // Which field is needed depends on the kind: a library's indicator must have been chosen, a
      // custom one must have a name.
      if (!isCustom && !indicatorId) return '请选择指标'
      if (isCustom && !own.trim()) return '请填写自定义指标名称'
    }
  }
  return steps.some(({ enabled }) => enabled) ? '' : '请至少启用一个流程节点'
}

/** What is typed as 1 % goes out as 0.01: a 1 is all of it. */
const weightIn = (percent: unknown) => {
  const value = figureOf(percent) ?? 0
  // Anything up to 1 is divided, so 0.5 goes out as 0.005 and 1 as 0.01, while 30 stays 30. This
  // must mirror percentIn, which reads a stored 1 as 100 %.
  return value <= 1 ? tidy(value / 100) : value
}

/**
 * The position in the list gives the sort, from 1. The key ends up in the rest and is not passed
 * on.
 */
const indicatorPayload = ({ isCustom, weight, ...one }: IndicatorDraft, at: number) => ({
  sourceType: isCustom ? 'custom' : 'library',
  indicatorId: isCustom ? '' : one.indicatorId,
  indicatorName: isCustom ? one.name : '',
  indicatorType: isCustom ? one.type : '',
  standard: isCustom ? one.standard : '',
  remark: isCustom ? one.remark : '',
  weight: weightIn(weight),
  sort: at + 1,
})

function daysOf(typed: number | string) {
  const days = figureOf(typed)
  // 7.9 gives 7 and 0 stays 0; what is no figure or is negative means no deadline.
  return days === undefined || days < 0 ? null : Math.floor(days)
}

export function templatePayload(id: string, draft: TemplateDraft): TemplatePayload {
  // The first department is the one that is sent; with none chosen, an empty one takes its place.
  const [department = { id: '', name: '' }] = draft.departments
  // The weight is null where a step isn't scored, which keeps it apart from a scored step that
  // weighs 0.
  const stepList = draft.steps.map(({ deadlineDays, scoreWeight, ...step }) => ({
    ...step,
    executorUser: null,
    deadlineDays: daysOf(deadlineDays),
    visibleScopes: [] as [],
    anonymousEnabled: false as const,
    scoreWeight: isScored(step) ? weightIn(scoreWeight) : null,
  }))
  // The self evaluation's deadline is read from the converted steps, so both places tell the same
  // days. Grades are sent as an empty list while they are switched off, even if the draft still
  // holds some.
  return {
    id,
    status: 0,
    basic: {
      title: draft.title,
      cycleType: draft.cycleType,
      department: { id: department.id, name: department.name },
      employees: draft.employees.map((one) => ({ id: one.id, name: one.name, img: '', headImg: '' })),
    },
    dimensions: draft.dimensions.map(({ score, indicators, ...dimension }) => ({
      ...dimension,
      score: Math.round(Number(score)) || 100,
      indicators: indicators.map(indicatorPayload),
    })),
    process: {
      enableSelfEvaluation: true,
      selfEvaluationDeadlineDays: stepList.find(({ type }) => type === 'self')?.deadlineDays ?? null,
      stepList,
      calibrationRules: draft.calibrationRules,
      resultConfirmType: draft.resultConfirmType,
      appealDays: Math.floor(Number(draft.appealDays)),
      gradeSettings: draft.hasGrades
        ? draft.grades.map(({ name, score }, at) => ({ name, score: Number(score), sort: at + 1 }))
        : [],
    },
  }
}
