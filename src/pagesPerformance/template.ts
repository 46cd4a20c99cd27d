// A template while it is edited: how it begins, and how a saved one fills it.
import type { ReviewStep, Template, TemplateIndicator } from '@/api/performance'
import { figureOf, percentOf } from './numbers'
import { type Named, peopleIn } from './people'

/**
 * The key marks the row in the editor and never goes into the payload. For a custom indicator,
 * name, type, standard and remark are the user's own and are sent; for one of the library they are
 * sent empty.
 */
export interface IndicatorDraft {
  key: string
  isCustom: boolean
  /** In the library; empty until one is chosen. */
  indicatorId: string
  /** Of a library's indicator, as the template had it. */
  name: string
  type: string
  standard: string
  remark: string
  /**
   * In percent, and possibly a text while it is typed; templatePayload turns it into a number.
   */
  weight: number | string
}
export interface DimensionDraft {
  id: string
  name: string
  /**
   * Empty while the field is cleared. faultOf lets that pass, and the payload then says 100.
   */
  score: number | ''
  indicators: IndicatorDraft[]
}
export interface StepDraft {
  type: string
  name: string
  required: boolean
  enabled: boolean
  executorType: string
  /**
   * An empty text means no deadline and goes out as null.
   */
  deadlineDays: number | string
  reminders: string[]
  scoreWeight: number | string
}
/** Only these have a weight. */
export const isScored = ({ type }: Pick<StepDraft, 'type'>) => ['self', 'peer', 'supervisor'].includes(type)

/** Until the service has given it one of its own. */
const localId = () => `local_${Date.now()}_${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`

/**
 * What is given is spread last and replaces the defaults, the key included. Without one, each call
 * makes a new key, so two indicators with equal words remain two rows.
 */
export const newIndicator = (given: Partial<IndicatorDraft>): IndicatorDraft => ({
  key: localId(),
  isCustom: false,
  indicatorId: '',
  name: '',
  type: '定量指标',
  standard: '',
  remark: '',
  weight: 100,
  ...given,
})
export const newDimension = (name: string): DimensionDraft => ({ id: localId(), name, score: 100, indicators: [] })

type Step = [type: string, name: string, required: boolean, enabled: boolean, executor: string, weight: number | '']
/**
 * The order here is the order of the steps in each draft. A saved template fills these rows by
 * type and can't add to them. The usual weights of self, peer and supervisor add up to 100; the
 * last two steps have none.
 */
const STEPS: Step[] = [
  ['self', '员工自评', false, true, 'employee', 50],
  ['peer', '同级评价', false, false, 'peer', 0],
  ['supervisor', '上级评价', true, true, 'directSupervisor', 50],
  ['calibration', '绩效校准', false, true, 'examiner', ''],
  ['result', '结果确认', true, true, 'employee', ''],
]
/**
 * New objects and a new list of reminders at each call, so that editing one draft leaves the next
 * one untouched.
 */
const newSteps = () =>
  STEPS.map(([type, name, required, enabled, executorType, scoreWeight]): StepDraft => {
    return { type, name, required, enabled, executorType, scoreWeight, deadlineDays: '', reminders: [] }
  })

const GRADES: [name: string, score: number][] = [
  ['优秀', 90],
  ['良好', 80],
  ['合格', 70],
  ['待提升', 60],
  ['不合格', 0],
]
/**
 * The wider type lets a score be emptied while it is edited.
 */
export const newGrades = () => GRADES.map(([name, score]) => ({ name, score: score as number | '' }))

/**
 * Also the source of defaults for templateDraft, so a change here alters how saved templates with
 * gaps are read.
 */
export const newTemplate = () => ({
  title: '',
  cycleType: 1,
  departments: [] as Named[],
  employees: [] as Named[],
  dimensions: [newDimension('维度名称')],
  steps: newSteps(),
  calibrationRules: ['scoreRange', 'distribution'],
  resultConfirmType: 'manual',
  appealDays: 3 as number | string,
  hasGrades: false,
  grades: [] as ReturnType<typeof newGrades>,
})
export type TemplateDraft = ReturnType<typeof newTemplate>

/**
 * Takes away the noise of binary fractions: 0.07 * 100 gives 7.000000000000001, which becomes 7.
 * Both directions of the weights use it.
 */
export const tidy = (value: number) => Number(value.toFixed(6))
/** A weight of at most 1 is a fraction, and edited in percent. */
const percentIn = (weight: unknown) => tidy(percentOf(figureOf(weight) ?? 0))

/**
 * Lays a saved step over the usual one. Name and the required mark stay as usual, and a required
 * step is enabled whatever was saved. Of a deadline just null or undefined reads as none, so 0
 * days stays 0. A weight that is no figure keeps the usual one, but a saved 0 counts.
 */
function stepOf(usual: StepDraft, saved?: ReviewStep): StepDraft {
  if (!saved) return usual
  const { executorType, deadlineDays, reminders, scoreWeight } = saved
  return {
    ...usual,
    enabled: usual.required || !!saved.enabled,
    executorType: executorType === 'hr' ? 'examiner' : executorType || usual.executorType,
    deadlineDays: deadlineDays ?? '',
    reminders: reminders ?? [],
    scoreWeight: figureOf(scoreWeight) === undefined ? usual.scoreWeight : percentIn(scoreWeight),
  }
}

/**
 * Goes through newIndicator for its key, which the service doesn't keep. The words of a library's
 * indicator are taken over too, though they are not sent back.
 */
const indicatorOf = (saved: TemplateIndicator) =>
  newIndicator({
    isCustom: saved.sourceType === 'custom',
    indicatorId: saved.indicatorId ?? '',
    name: saved.indicatorName ?? '',
    type: saved.indicatorType || '定量指标',
    standard: saved.standard ?? '',
    remark: saved.remark ?? '',
    weight: percentIn(saved.weight),
  })
/** The two codes of a year are edited as one. */
function cycleOf(saved: unknown) {
  // A code that is missing, zero or no number reads as 1. A 4 becomes 3, so a template stored
  // under 4 goes out under 3 when it is next saved.
  const code = Number(saved) || 1
  return code === 4 ? 3 : code
}

export function templateDraft(saved: Template): TemplateDraft {
  const { name, basic, process } = saved
  // Made anew for each template, as its dimensions, steps and rules may become part of the
  // returned draft.
  const usual = newTemplate()
  // The service keeps one department, the draft a list: none without an id, otherwise a list of
  // one.
  const { department } = basic
  return {
    title: basic.title || name || '',
    cycleType: cycleOf(basic.cycleType || saved.cycleType),
    departments: department?.id ? [{ id: String(department.id), name: department.name ?? '' }] : [],
    employees: peopleIn(saved),
    dimensions: saved.dimensions.length
      ? saved.dimensions.map(({ id, name, score, indicators }) => ({
          id: id || localId(),
          name: name || '维度名称',
          score: Number(score) || 100,
          indicators: indicators.map(indicatorOf),
        }))
      : usual.dimensions,
    steps: usual.steps.map((step) =>
      stepOf(
        step,
        process.stepList.find(({ type }) => type === step.type),
      ),
    ),
    calibrationRules: process.calibrationRules ?? usual.calibrationRules,
    resultConfirmType: process.resultConfirmType || 'manual',
    appealDays: Number(process.appealDays) || 0,
    hasGrades: process.gradeSettings.length > 0,
    grades: process.gradeSettings.map(({ name, score }) => ({ name: name ?? '', score: Number(score) || 0 })),
  }
}
