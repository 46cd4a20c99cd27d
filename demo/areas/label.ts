/*
 * Puts labels on records and lets people manage their own. Selecting and cancelling first pass
 * mustBeAllowed and then store a new list of label ids for the record. Adding, editing and
 * deleting change the array from labelsOfPerson in place, after the name or the label has been
 * checked.
 */
import type { Label } from '../../src/api/label'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { COLOURS, groups, idsOn, known, labelled, labelsOfPerson } from '../labels'
import { allowedOn, notes, sharedOf } from '../notes/store'

/** The company's labels say something to everybody: they take the right to change the record. One's own are open to all. */
function mustBeAllowed({ world, me }: Call, labelId: string, recordId: string) {
  // The restriction concerns notes alone: an id that matches no note passes the test below.
  const note = notes(world).find(({ id }) => id === recordId)
  const isOwn = labelsOfPerson(world, me.id).some(({ id }) => id === labelId)
  if (note && !isOwn && !allowedOn(world, sharedOf(note), me.id)?.isPermitEdit) stop('您只能在该便签上使用个人标签')
}

/**
 * Gives the text of the refusal, or undefined when the name will do. A missing name counts as
 * blank.
 */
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
    // The Set keeps a label from being listed twice: selecting a again on a record with a and b
    // leaves a and b.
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
    // The colour follows from how many labels the person already has, and the remainder starts
    // again at the first colour once all have been used.
    own.push({ id: crypto.randomUUID(), name, color: COLOURS[own.length % COLOURS.length]! })
    return ok(null, '新增成功')
  },
  '/settings/label/edit': ({ id, name }: Sent, { world, me }) => {
    const own = labelsOfPerson(world, me.id)
    const label = find(own, id, '标签不存在')
    // The label itself is left out of the comparison, or saving it under its unchanged name would
    // be refused as a duplicate.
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
