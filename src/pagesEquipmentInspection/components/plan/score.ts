// Who gets or loses contribution points for what: a setting as it is filled in.
import type { ScoreSetting } from '@/api/equipmentInspection'
import type { Option } from '@/common/form'

/** What is counted. */
export enum Type {
  inspections = 1,
  problems = 2,
  overdue = 3,
  result = 4,
}
export enum Method {
  give = 1,
  take = 2,
}

/**
 * Values are positions counted from 1, so the order of the labels is part of the data: the third
 * of `TYPES` must stay the one for `Type.overdue`. A label put in between would shift all that
 * follow.
 */
const numbered = (...labels: string[]): Option[] => labels.map((label, at) => ({ label, value: at + 1 }))
export const ROLES = numbered('巡检人', '责任人', '悬赏巡检人')
export const TYPES = numbered('巡检次数', '查出问题次数', '巡检超时', '巡检结果')
export const CYCLES = numbered('每次', '每天', '每周', '每月', '每年')
export const COMPARISONS = numbered('大于', '大于等于', '等于', '小于', '小于等于')
export const METHODS = numbered('加', '减')

/** For what each of the roles can get points; the first is the usual one. */
const TYPES_OF: Record<number, Type[]> = {
  1: [Type.inspections, Type.problems, Type.overdue],
  2: [Type.result],
  3: [Type.inspections, Type.problems],
}
/**
 * A role that `TYPES_OF` doesn't know gets an empty list.
 */
export const typesFor = (role: number) => TYPES.filter(({ value }) => TYPES_OF[role]?.includes(Number(value)))
/**
 * Keeps a type that the role allows, else falls back to the role's first. Changing from role 1
 * with type 1 to role 2 gives type 4; an unknown role leaves the type as it is.
 */
export const fittingType = (role: number, type: number) =>
  TYPES_OF[role]?.includes(type) ? type : (TYPES_OF[role]?.[0] ?? type)
export const asksLevels = (type: number) => type === Type.problems || type === Type.result

export type ScoreDraft = Omit<ScoreSetting, 'levelList' | 'times' | 'score'> & {
  levelIds: number[]
  times: number | ''
  score: number | ''
}
/**
 * Stored values are spread over the defaults, so an id comes along, too. An absent `times` becomes
 * '', the empty field.
 */
export const scoreDraft = (setting?: ScoreSetting): ScoreDraft => {
  const { levelList = [], times = '', ...given } = setting ?? {}
  return {
    role: 1,
    type: Type.inspections,
    cycle: 1,
    timesType: 0,
    method: Method.give,
    score: 0,
    mustApprove: false,
    includeReward: false,
    ...given,
    times,
    levelIds: levelList.map(({ id }) => id),
  }
}
/**
 * Turns the draft back: '' as score becomes 0, while '' as times leaves the key out. Levels are
 * picked from `levels` in its order, so a chosen id that isn't in that list is dropped.
 */
export const settingOf = (
  { levelIds, times, score, ...given }: ScoreDraft,
  levels: ScoreSetting['levelList'],
): ScoreSetting => ({
  ...given,
  score: Number(score),
  ...(times !== '' && { times }),
  levelList: levels.filter(({ id }) => levelIds.includes(id)).map(({ id, name }) => ({ id, name })),
})
