// Labels: the company's, those that everybody has made for himself, and where they are.
import type { Label, LabelGroup } from '../src/api/label'
import type { Person } from './company'
import { kept, type World } from './world'

const GROUPS = {
  '客户 #e74c3c': '重点客户 续约风险 首次合作',
  '进度 #e67e22': '等待客户确认 需要跨部门协调 可延期',
  '类型 #16a085': '会议 文档 采购 现场支持',
}
export const COLOURS = ['#4892e1', '#8e44ad', '#d35400', '#27ae60', '#2c3e50']

export const groups = Object.entries(GROUPS).map(([group, names], index): LabelGroup => {
  const [name = '', color = ''] = group.split(' ')
  const labelList = names.split(' ').map((name, at) => ({ id: `label-${index + 1}-${at + 1}`, name, color }))
  return { id: `label-group-${index + 1}`, name, color, labelList }
})

const personal = kept('personalLabels', () => new Map<string, Label[]>())
export function labelsOfPerson(world: World, userId: string) {
  const all = personal(world)
  if (!all.has(userId)) {
    const names = ['本周必做', '等回复', '季度复盘时要用到的资料']
    const before = world.people.findIndex(({ id }) => id === userId) * names.length
    const own = names.map((name, at) => ({ id: `label-own-${before + at + 1}`, name, color: COLOURS[at]! }))
    all.set(userId, own)
  }
  return all.get(userId)!
}

export const known = (world: World, userId: string) => [
  ...groups.flatMap((group) => group.labelList),
  ...labelsOfPerson(world, userId),
]

/** The ids of the labels on each record. */
export const labelled = kept('labelled', () => new Map<string, string[]>())
export const idsOn = (world: World, recordId: string) => labelled(world).get(recordId) ?? []
/** What this person sees of them: personal ones are their owner's alone. */
export const labelsOf = (world: World, recordId: string, me: Person) => {
  const ids = idsOn(world, recordId)
  return ids.length ? known(world, me.id).filter(({ id }) => ids.includes(id)) : []
}
/** A new record starts with these. */
export const selectLabels = (world: World, recordId: string, ids: string[]) => labelled(world).set(recordId, ids)
