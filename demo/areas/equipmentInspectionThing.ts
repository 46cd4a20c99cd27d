// The devices that are inspected, and the places where: two lists of the same kind.
import { area, type Call, find, ok, type PageAsked, page, refuse, remove } from '../answer'
import type { Plan } from '../inspection/record'
import { deletedThings, equipment, needKeeper, places, plans, type Things } from '../inspection/store'

interface Given {
  id: string
  name?: string
  remark?: string
  displayOrder?: string
}
/**
 * Gives the fields to store, or a text that says what is wrong. Callers tell the two apart by
 * `typeof`, so a good result must never be a string.
 */
function read({ name = '', remark = '', displayOrder }: Given, kind: string) {
  // A missing or empty order counts as 0. '1.5', '-1' and 'abc' are refused below; the last
  // becomes NaN, which is no integer.
  const order = Number(displayOrder ?? 0)
  if (!name.trim()) return `请输入${kind}名称`
  if (!(Number.isInteger(order) && order >= 0)) return '显示顺序须为不小于0的整数'
  return { name: name.trim(), remark, displayOrder: order }
}

/**
 * Makes the same six paths for either kind. `things` gives the kind's stored list in a world, and
 * `isUsed` tells how a plan refers to one of its entries.
 */
const keeping = (path: string, kind: string, things: Things, isUsed: (plan: Plan, id: string) => boolean) => {
  // Sorts a copy, since `sort` works in place and would otherwise reorder the stored list whenever
  // someone reads it.
  const sorted = ({ world }: Call) => [...things(world)].sort((one, other) => one.displayOrder - other.displayOrder)
  const gone = `该${kind}不存在或已被删除`
  return {
    [`${path}/list`]: (asked: PageAsked, call: Call) => page(sorted(call), asked),
    [`${path}/selectList`]: (_: unknown, call: Call) =>
      ok(sorted(call).map(({ id, name }) => ({ value: id, text: name }))),
    [`${path}/detail`]: ({ id }: Given, { world }: Call) => ok(find(things(world), id, gone)),
    [`${path}/add`]: (given: Given, call: Call) => {
      needKeeper(call)
      const thing = read(given, kind)
      if (typeof thing === 'string') return refuse(thing)
      things(call.world).push({ ...thing, id: crypto.randomUUID() })
      return ok(null, '保存成功')
    },
    [`${path}/edit`]: (given: Given, call: Call) => {
      needKeeper(call)
      const known = find(things(call.world), given.id, gone)
      const thing = read(given, kind)
      if (typeof thing === 'string') return refuse(thing)
      // `read` gives no id, so the entry keeps its own and the plans that refer to it still find
      // it.
      Object.assign(known, thing)
      return ok(null, '保存成功')
    },
    [`${path}/delete`]: ({ id }: Given, call: Call) => {
      needKeeper(call)
      // The plans refer by id, so an entry stays as long as one of them names it, whether that
      // plan is running or stopped.
      const user = plans(call.world).find((plan) => isUsed(plan, id))
      if (user) return refuse(`巡检计划「${user.title}」正在使用该${kind}，不能删除`)
      const thing = find(things(call.world), id, gone)
      remove(things(call.world), thing)
      // Kept aside instead of lost. Devices and places go into the same list.
      deletedThings(call.world).push(thing)
      return ok(null, '删除成功')
    },
  }
}

/**
 * A plan has one device but may have several places, hence the two different tests for being in
 * use.
 */
export default area({
  ...keeping('/equipmentInspection/equipment', '设备', equipment, ({ equipmentId }, id) => equipmentId === id),
  ...keeping('/equipmentInspection/place', '地点', places, ({ placeIds }, id) => placeIds.includes(id)),
})
