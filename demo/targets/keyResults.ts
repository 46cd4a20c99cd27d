// Key results as people are told of them, and as people fill them in.
import type { KeyResultForm, KeyResultRecord } from '../../src/api/keyResult'
import { type Call, stop } from '../answer'
import type { World } from '../world'
import { findKeyResult, progressOf, pushedOf } from './progress'
import { mustHave } from './rights'
import type { KeyResult, Target } from './target'
import { momentText } from './views'

export const showKeyResult = (world: World, one: KeyResult): KeyResultRecord => ({
  id: one.id,
  name: one.name,
  weight: one.weight,
  unit: one.unit,
  targetNum: one.targetNum,
  startingValue: one.startingValue,
  completeNum: one.completeNum,
  intelligentCompleteNum: pushedOf(world, one),
  progress: progressOf(world, one),
  confidence: one.confidence,
  explain: one.explain,
  lastUpdateTime: momentText(one.updatedAt),
})

/** The key result with its target; the call ends when it is gone or, where a right is named, may not be changed. */
export function known(call: Call, id: string, isToChange = false) {
  const found = findKeyResult(call.world, id) ?? stop('该关键结果已被删除')
  if (isToChange) mustHave(call, found.target, 'keyResult')
  return found
}

/** Reads what people have filled in, or ends the call with what is wrong. Nothing that wasn't sent is changed. */
/** As form values arrive. */
export type Sent = Partial<Record<keyof KeyResultForm, string>>
export function read(sent: Sent, { keyResults }: Target, own?: KeyResult) {
  const number = (text: string | undefined, name: string) => {
    if (text === undefined) return undefined
    return text.trim() && Number.isFinite(Number(text)) ? Number(text) : stop(`请输入${name}`)
  }
  const { name, unit, explain } = sent
  const percent = number(sent.weight, '权重')
  const others = keyResults.filter((one) => one !== own).reduce((sum, { weight }) => sum + weight, 0)
  if (name !== undefined && !name.trim()) stop('请输入结果名称')
  if (unit !== undefined && !unit.trim()) stop('请选择或输入单位')
  if (percent !== undefined && (percent < 0 || percent > 100)) stop('权重应在0到100之间')
  if (percent && others + percent / 100 > 1.00001) stop(`该目标的权重总和不能大于100%，还可分配${left(others)}%`)
  const given = {
    name: name?.trim(),
    unit: unit?.trim(),
    explain,
    weight: percent === undefined ? undefined : percent / 100,
    targetNum: number(sent.targetNum, '目标值'),
    startingValue: sent.startingValue === '' ? 0 : number(sent.startingValue, '起始值'),
  }
  return Object.fromEntries(Object.entries(given).filter(([, value]) => value !== undefined)) as Partial<KeyResult>
}
const left = (others: number) => Number((100 * Math.max(0, 1 - others)).toFixed(2))
