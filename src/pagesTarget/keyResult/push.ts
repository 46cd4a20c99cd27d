// Which key results of other targets move one key result on by themselves, and by how much.
import type { PushGroup, PushItem, PushSetting } from '@/api/keyResult'

/** In percent of this key result; without a target value there is nothing to have a share of. */
export const shareOf = ({ completeValue, pushValue }: PushItem, targetNum?: number | null) =>
  Number(completeValue) > 0 && targetNum ? (100 * Number(pushValue)) / targetNum : 0

export function summaryOf(groups: PushGroup[], targetNum?: number | null) {
  const chosen = groups.map(({ keyResultList }) => keyResultList.filter(({ selected }) => selected))
  const items = chosen.flat()
  const share = items.reduce((sum, one) => sum + shareOf(one, targetNum), 0)
  return { share: share.toFixed(2), targets: chosen.filter(({ length }) => length).length, keyResults: items.length }
}

/** A target is ticked while all of its key results are. */
export function tick(group: PushGroup, item?: PushItem) {
  if (item) item.selected = !item.selected
  else for (const one of group.keyResultList) one.selected = !group.selected
  group.selected = group.keyResultList.length > 0 && group.keyResultList.every(({ selected }) => selected)
}

/** Why what is chosen can't be sent. */
export function faultOf(groups: PushGroup[]) {
  const items = groups.flatMap(({ keyResultList }) => keyResultList.filter(({ selected }) => selected))
  const wrong = items.find(({ pushValue, completeValue }) => !(Number(pushValue) > 0 && Number(completeValue) > 0))
  if (wrong) return `${wrong.name}的${Number(wrong.pushValue) > 0 ? '完成' : '推进'}值应大于0！`
  return !items.length && '请选择要推进的关键结果！'
}

export const settingsOf = (groups: PushGroup[]): PushSetting[] =>
  groups
    .map(({ id, keyResultList }) => ({
      id,
      keyResultList: keyResultList
        .filter(({ selected }) => selected)
        .map((one) => ({ id: one.id, pushValue: one.pushValue, completeValue: one.completeValue })),
    }))
    .filter(({ keyResultList }) => keyResultList.length)
