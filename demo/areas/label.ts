import type { Label, LabelGroup } from '../../src/api/label'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import type { Person } from '../company'
import { allowedOn, notes, sharedOf } from '../notes/store'
import { kept, type World } from '../world'

const GROUPS = {
  '客户 #e74c3c': '重点客户 续约风险 首次合作',
  '进度 #e67e22': '等待客户确认 需要跨部门协调 可延期',
  '类型 #16a085': '会议 文档 采购 现场支持',
}
const COLOURS = ['#4892e1', '#8e44ad', '#d35400', '#27ae60', '#2c3e50']

const groups = Object.entries(GROUPS).map(([group, names], index): LabelGroup => {
  const [name = '', color = ''] = group.split(' ')
  const labelList = names.split(' ').map((name, at) => ({ id: `label-${index + 1}-${at + 1}`, name, color }))
  return { id: `label-group-${index + 1}`, name, color, labelList }
})

const personal = kept('personalLabels', () => new Map<string, Label[]>())
function labelsOfPerson(world: World, userId: string) {
  const all = personal(world)
  if (!all.has(userId)) {
    const names = ['本周必做', '等回复', '季度复盘时要用到的资料']
    const before = world.people.findIndex(({ id }) => id === userId) * names.length
    const own = names.map((name, at) => ({ id: `label-own-${before + at + 1}`, name, color: COLOURS[at]! }))
    all.set(userId, own)
  }
  return all.get(userId)!
}

const known = (world: World, userId: string) => [
  ...groups.flatMap((group) => group.labelList),
  ...labelsOfPerson(world, userId),
]

/** The ids of the labels on each record. */
const labelled = kept('labelled', () => new Map<string, string[]>())
const idsOn = (world: World, recordId: string) => labelled(world).get(recordId) ?? []
/** What this person sees of them: personal ones are their owner's alone. */
export const labelsOf = (world: World, recordId: string, me: Person) => {
  const ids = idsOn(world, recordId)
  return ids.length ? known(world, me.id).filter(({ id }) => ids.includes(id)) : []
}
/** A new record starts with these. */
export const selectLabels = (world: World, recordId: string, ids: string[]) => labelled(world).set(recordId, ids)

/** The company's labels say something to everybody: they take the right to change the record. One's own are open to all. */
function mustBeAllowed({ world, me }: Call, labelId: string, recordId: string) {
  const note = notes(world).find(({ id }) => id === recordId)
  const isOwn = labelsOfPerson(world, me.id).some(({ id }) => id === labelId)
  if (note && !isOwn && !allowedOn(world, sharedOf(note), me.id)?.isPermitEdit) stop('您只能在该便签上使用个人标签')
}

const problem = (name: string, others: Label[]) => {
  if (!name?.trim()) return '标签内容不能为空'
  if (others.some((one) => one.name === name)) return '标签已存在'
}

interface Sent {
  id: string
  name: string
  businessId: string
}

export default area({
  '/settings/label/GetLabelList': (_, { world, me }) =>
    ok({ groupList: groups, labelList: labelsOfPerson(world, me.id) }),
  '/settings/label/select': ({ id, businessId }: Sent, call) => {
    const { world, me } = call
    const label = find(known(world, me.id), id, '标签不存在')
    mustBeAllowed(call, label.id, businessId)
    labelled(world).set(businessId, [...new Set([...idsOn(world, businessId), label.id])])
    return ok(null, '标签已添加')
  },
  '/settings/label/cancel': ({ id, businessId }: Sent, call) => {
    const { world } = call
    mustBeAllowed(call, id, businessId)
    const others = idsOn(world, businessId).filter((one) => one !== id)
    labelled(world).set(businessId, others)
    return ok(null, '标签已取消')
  },
  '/settings/label/add': ({ name }: Sent, { world, me }) => {
    const own = labelsOfPerson(world, me.id)
    const wrong = problem(name, own)
    if (wrong) return refuse(wrong)
    own.push({ id: crypto.randomUUID(), name, color: COLOURS[own.length % COLOURS.length]! })
    return ok(null, '新增成功')
  },
  '/settings/label/edit': ({ id, name }: Sent, { world, me }) => {
    const own = labelsOfPerson(world, me.id)
    const label = find(own, id, '标签不存在')
    const wrong = problem(
      name,
      own.filter((one) => one !== label),
    )
    if (wrong) return refuse(wrong)
    label.name = name
    return ok(null, '修改成功')
  },
  '/settings/label/delete': ({ id }: Sent, { world, me }) => {
    const own = labelsOfPerson(world, me.id)
    remove(own, find(own, id, '标签不存在'))
    return ok(null, '删除成功')
  },
})
