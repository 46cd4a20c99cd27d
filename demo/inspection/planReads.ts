// What people send of a plan: read, or refused where something is missing.
import type { PlanCheckItem, ScoreSetting } from '../../src/api/equipmentInspection'
import { type Call, stop } from '../answer'
import { chosenPerson } from '../people'
import { levelOf } from './levels'
import { conditionOf } from './planViews'
import type { Plan } from './record'

/**
 * Takes both `true` and the text 'true'; anything else, `undefined` and 1 included, is no.
 */
export const isYes = (value: unknown) => String(value) === 'true'
export function readTitle(title = '') {
  if (!title.trim()) stop('请输入自动化名称')
  return title.trim()
}
/** Those that are known keep their ids: results and past inspections refer to them. */
export function readItems(items: Partial<PlanCheckItem>[] = [], known: Plan['checkItems'] = []): Plan['checkItems'] {
  // A missing list counts as an empty one and is refused too.
  if (!items.length) stop('请至少添加一个检查项！')
  return items.map(({ id, name = '', mustSubmitContent }) => {
    if (!name.trim()) stop('检查项内容不能为空！')
    if (name.length > 200) stop('检查项内容不能超过200字')
    // An id that the plan doesn't know is replaced by a new one. For a new plan nothing is known,
    // so all ids are new.
    const isKnown = known.some((one) => one.id === id)
    return { id: isKnown ? id! : crypto.randomUUID(), name: name.trim(), mustSubmitContent: isYes(mustSubmitContent) }
  })
}
export const personAtWork = ({ world }: Call, id: string, role: string) => chosenPerson(world, id, `请选择${role}！`).id

/** What a setting lacks, or repeats. */
export function readScore(given: ScoreSetting, plan: Plan): Plan['scores'][number] {
  // Numbers may come as text. What is missing becomes `NaN` and fails the checks below where one
  // looks at it. Levels that don't exist drop out, and names come from `LEVELS`, not from the
  // sender.
  const score: Plan['scores'][number] = {
    id: given.id || crypto.randomUUID(),
    role: Number(given.role),
    type: Number(given.type),
    cycle: Number(given.cycle),
    times: Number(given.times) || undefined,
    timesType: Number(given.timesType) || 0,
    method: Number(given.method),
    score: Number(given.score),
    mustApprove: isYes(given.mustApprove),
    includeReward: isYes(given.includeReward),
    levelList: (given.levelList ?? [])
      .flatMap(({ id }) => levelOf(Number(id)) ?? [])
      .map(({ id, name }) => ({ id, name })),
  }
  // The types that each role may have: role 2 takes type 4 alone.
  const TYPES: Record<number, number[]> = { 1: [1, 2, 3], 2: [4], 3: [1, 2] }
  if (!TYPES[score.role]?.includes(score.type)) stop('请选择奖罚类型')
  // Put as a negation so that `NaN` is refused as well.
  if (!(score.cycle >= 1 && score.cycle <= 5)) stop('请选择周期')
  if ([2, 4].includes(score.type) && !score.levelList.length) stop('请选择问题等级')
  // Cycle 1 is each single time, so only longer cycles need a count and a comparison.
  if (score.cycle > 1 && !score.times) stop('请输入次数')
  if (score.cycle > 1 && !score.timesType) stop('请选择次数比较方式')
  if (!(score.score > 0)) stop('请输入贡献点')
  // Two settings are the same if role, wording of the condition and method agree, whatever their
  // points: one with 2 and one with 5 points collide. The setting's own id is left out, so it can
  // be saved again.
  const meaning = (one: typeof score) => [one.role, conditionOf(one), one.method].join()
  if (plan.scores.some((one) => one.id !== score.id && meaning(one) === meaning(score)))
    stop('相同条件的奖罚只能设置一个')
  return score
}
