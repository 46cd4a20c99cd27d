// Who gets or loses contribution points for what: a setting as it is filled in.
import type { ScoreSetting } from '@/api/equipmentInspection'
import type { Option } from '@/common/form'

/**
 * Values follow the order of the labels, starting at 1: numbered('加', '减') gives 加 the value 1 and
 * 减 the value 2. A label put in between would renumber those behind it.
 */
const numbered = (...labels: string[]): Option[] => labels.map((label, at) => ({ label, value: at + 1 }))
export const ROLES = numbered('巡检人', '责任人', '悬赏巡检人')
export const TYPES = numbered('巡检次数', '查出问题次数', '巡检超时', '巡检结果')
export const CYCLES = numbered('每次', '每天', '每周', '每月', '每年')
export const COMPARISONS = numbered('大于', '大于等于', '等于', '小于', '小于等于')
export const METHODS = numbered('加', '减')

/** For what each of them can get points; the first is the usual one. */
const TYPES_OF: Record<number, number[]> = { 1: [1, 2, 3], 2: [4], 3: [1, 2] }
export const typesFor = (role: number) => TYPES.filter(({ value }) => TYPES_OF[role]?.includes(Number(value)))
/**
 * Keeps a type the role may have and otherwise takes the role's first: fittingType(3, 2) stays 2,
 * fittingType(2, 1) becomes 4. An unknown role keeps its type.
 */
export const fittingType = (role: number, type: number) =>
  TYPES_OF[role]?.includes(type) ? type : (TYPES_OF[role]?.[0] ?? type)
export const asksLevels = (type: number) => type === 2 || type === 4

export type ScoreDraft = Omit<ScoreSetting, 'levelList' | 'times'> & { levelIds: number[]; times: number | '' }
/**
 * What the setting holds is spread after the defaults and so wins over them. Missing times become
 * '', the empty field.
 */
export const scoreDraft = (setting?: ScoreSetting): ScoreDraft => {
  const { levelList = [], times = '', ...given } = setting ?? {}
  return {
    role: 1,
    type: 1,
    cycle: 1,
    timesType: 0,
    method: 1,
    score: 0,
    mustApprove: false,
    includeReward: false,
    ...given,
    times,
    levelIds: levelList.map(({ id }) => id),
  }
}
/**
 * Empty times are left out altogether. An id that is not among the given levels is dropped.
 */
export const settingOf = (
  { levelIds, times, ...given }: ScoreDraft,
  levels: ScoreSetting['levelList'],
): ScoreSetting => ({
  ...given,
  ...(times !== '' && { times }),
  levelList: levels.filter(({ id }) => levelIds.includes(id)).map(({ id, name }) => ({ id, name })),
})
