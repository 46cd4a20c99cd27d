// The library of indicators that templates are made of.
import type { Indicator, IndicatorCategory } from '../../src/api/performance'
import { area, type Call, find, ok, type PageAsked, page, refuse, remove } from '../answer'
import { need } from '../people'
import { categories, indicators, type LibraryIndicator, NONE } from '../performance/library'
import { MANAGE } from '../performance/pass'
import { STATUSES } from '../performance/templateViews'
import { textOf } from '../time'
import type { World } from '../world'

type Named = { id: string }
type Asked = PageAsked & { status?: string; keyword?: string; categoryId?: string }
/**
 * Every field arrives as text, so save turns weight and status into numbers itself.
 */
type Sent = Named &
  Record<'categoryId' | 'indicatorType' | 'name' | 'weight' | 'standard' | 'remark' | 'status', string>

/**
 * The right is checked before the lookup, so somebody without it is not told whether the indicator
 * exists. Callers that use kept need no check of their own.
 */
const kept = ({ id }: Named, call: Call) => {
  need(call, MANAGE)
  return find(indicators(call.world), id, '指标不存在或已被删除')
}
const categoryOf = (world: World, id: string) => categories(world).find((one) => one.id === id)
/**
 * The stored time is taken out and sent as text under updateTime. An indicator whose category is
 * not found gets an empty category name.
 */
const rowOf = (world: World, { updatedAt, ...one }: LibraryIndicator): Indicator => ({
  ...one,
  category: categoryOf(world, one.categoryId)?.name ?? '',
  statusStr: STATUSES[one.status],
  updateTime: textOf(updatedAt),
})
const countOf = (world: World, id: string) => indicators(world).filter(({ categoryId }) => categoryId === id).length

/**
 * Makes a new indicator or overwrites a kept one, depending on whether an id came. All fields are
 * read and checked before anything is stored.
 */
function save({ id, ...sent }: Sent, call: Call) {
  const { world } = call
  need(call, MANAGE)
  const [name, weight] = [sent.name.trim(), Number(sent.weight)]
  if (!name || !sent.standard.trim()) return refuse('请填写指标名称和标准')
  // Written this way round to refuse NaN as well: 'abc' becomes NaN, which is not above 0, though
  // NaN <= 0 would be false too.
  if (!(weight > 0)) return refuse('请输入正确的指标权重')
  // An unknown category does not refuse the indicator but puts it under NONE. Any status other
  // than '1' is stored as 0.
  const saved: Omit<LibraryIndicator, 'id'> = {
    name,
    weight,
    categoryId: categoryOf(world, sent.categoryId)?.id ?? NONE,
    indicatorType: sent.indicatorType,
    standard: sent.standard,
    remark: decodeURIComponent(sent.remark),
    status: sent.status === '1' ? 1 : 0,
    updatedAt: Date.now(),
  }
  // New indicators go to the front, so they head the list, while a changed one keeps its place and
  // its id.
  if (id) Object.assign(kept({ id }, call), saved)
  else indicators(world).unshift({ ...saved, id: crypto.randomUUID() })
  return ok(null, '保存成功')
}

/**
 * A category has three outcomes here: one that is missing ends in find with its message, a locked
 * one gives undefined, and any other is returned. The callers must turn undefined into the refusal
 * LOCKED.
 */
function openCategory({ id }: Named, call: Call) {
  need(call, MANAGE)
  const category = find(categories(call.world), id, '分类不存在或已被删除')
  return category.locked ? undefined : category
}
const LOCKED = '该分类不能修改'

export default area({
  '/performance/indicator/list': ({ status, keyword = '', categoryId, ...asked }: Asked, call) => {
    need(call, MANAGE)
    // A filter that is missing or empty lets everything through, so the bare call lists the whole
    // library.
    const fits = indicators(call.world).filter(
      (one) =>
        (!status || String(one.status) === status) &&
        (!categoryId || one.categoryId === categoryId) &&
        one.name.includes(keyword.trim()),
    )
    return page(fits, asked, (one) => rowOf(call.world, one))
  },
  '/performance/indicator/save': save,
  '/performance/indicator/setStatus': ({ status, ...sent }: Named & { status: string }, call) => {
    // kept runs before the assignment, so both the right and the id are checked first. Number
    // turns the comparison into 1 or 0.
    Object.assign(kept(sent, call), { status: Number(status === '1'), updatedAt: Date.now() })
    return ok()
  },
  '/performance/indicator/delete': (sent: Named, call) => {
    remove(indicators(call.world), kept(sent, call))
    return ok(null, '删除成功')
  },
  '/performance/indicatorCategory/list': (_, call) => {
    need(call, MANAGE)
    return ok(
      categories(call.world).map((one): IndicatorCategory => ({ ...one, indicatorCount: countOf(call.world, one.id) })),
    )
  },
  '/performance/indicatorCategory/save': ({ id, ...sent }: Named & { name: string }, call) => {
    need(call, MANAGE)
    const name = sent.name.trim()
    const all = categories(call.world)
    if (!name) return refuse('请输入分类名称')
    // The category's own id is left out, so saving it under its present name is no clash.
    if (all.some((one) => one.name === name && one.id !== id)) return refuse('已有同名分类')
    // Without an id this is falsy and a new category is added below. With an id, it is undefined
    // only if the category is locked.
    const known = id && openCategory({ id }, call)
    if (known) known.name = name
    else if (id) return refuse(LOCKED)
    else all.push({ id: crypto.randomUUID(), name, locked: false })
    return ok(null, '保存成功')
  },
  '/performance/indicatorCategory/delete': (sent: Named, call) => {
    const category = openCategory(sent, call)
    if (!category) return refuse(LOCKED)
    remove(categories(call.world), category)
    // The indicators outlive their category. They move to NONE, so none is left pointing to a
    // category that is gone.
    for (const one of indicators(call.world)) if (one.categoryId === category.id) one.categoryId = NONE
    return ok(null, '删除成功')
  },
})
