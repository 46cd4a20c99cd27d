// Reads a template as the app's form sends it: all values as texts, and no empty lists.
import type { TemplatePayload } from '../../src/api/performance'
import { stop } from '../answer'
import type { World } from '../world'
import type { StoredStep, StoredTemplate } from './record'
import { fromLibrary } from './templates'

/**
 * Follows the payload's shape all the way down: lists may be missing, objects keep their keys, and
 * numbers, booleans and null all become string.
 */
type Sent<T> = T extends (infer One)[]
  ? Sent<One>[] | undefined
  : T extends object
    ? { [Key in keyof T]: Sent<T[Key]> }
    : string
export type SentTemplate = Sent<TemplatePayload>

/**
 * Number('') is 0, so without this check a weight or deadline left blank would turn into a real 0.
 */
const numberOrNone = (text: string) => (text === '' ? null : Number(text))
const unique = () => crypto.randomUUID()

/**
 * Gives the first fault found, or undefined. Missing lists count as empty ones here.
 */
function faultOf({ basic, dimensions = [] }: SentTemplate) {
  if (!basic.title.trim()) return '请输入绩效表标题'
  if (!basic.employees?.length) return '请至少添加一名考核人员'
  if (!dimensions.length || dimensions.some(({ indicators }) => !indicators?.length))
    return '考核维度下至少需要一个指标'
}

export function readTemplate(world: World, sent: SentTemplate): Omit<StoredTemplate, 'id'> {
  const fault = faultOf(sent)
  if (fault) stop(fault)
  const { basic, dimensions = [], process } = sent
  // The status is 0 whenever a template is read, so it has to be enabled before reviews can start
  // from it. Ids that begin with local_ are replaced by new ones, and a required step is enabled
  // whatever was sent.
  return {
    status: 0,
    updatedAt: Date.now(),
    title: basic.title.trim(),
    cycleType: Number(basic.cycleType),
    departmentId: basic.department.id,
    employeeIds: (basic.employees ?? []).map(({ id }) => id),
    dimensions: dimensions.map(({ id, name, score, indicators = [] }) => ({
      id: id.startsWith('local_') ? unique() : id,
      name,
      score: Number(score),
      indicators: indicators.map((one) => {
        // Weights are kept as sent, whether 0.3 or 30; they are brought to percent only when
        // scores are reckoned. A custom indicator gets a new id each time it is read.
        const [weight, sort] = [Number(one.weight), Number(one.sort)]
        if (one.sourceType !== 'custom') return fromLibrary(world, one.indicatorId, sort, weight)
        return { ...one, indicatorId: unique(), weight, sort }
      }),
    })),
    process: {
      stepList: (process.stepList ?? []).map(
        ({ type, name, required, enabled, executorType, deadlineDays, reminders = [], scoreWeight }) => ({
          type: type as StoredStep['type'],
          name,
          required: required === 'true',
          enabled: enabled === 'true' || required === 'true',
          executorType,
          deadlineDays: numberOrNone(deadlineDays),
          reminders,
          scoreWeight: numberOrNone(scoreWeight),
        }),
      ),
      calibrationRules: process.calibrationRules ?? [],
      resultConfirmType: process.resultConfirmType,
      appealDays: Number(process.appealDays),
      gradeSettings: (process.gradeSettings ?? []).map(({ name, score, sort }) => ({
        name,
        score: Number(score),
        sort: Number(sort),
      })),
    },
  }
}
