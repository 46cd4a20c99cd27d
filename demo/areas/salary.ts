// The payroll's rights, and the schemes by which people are paid.
import type { SalaryConfig, SalaryItem, Scheme, SchemeRow } from '../../src/api/salary'
import { area, type Call, find, ok, type PageAsked, page, refuse, remove, stop } from '../answer'
import { batches, isOut } from '../salary/batches'
import { FormulaError } from '../salary/formula'
import { linesOf } from '../salary/pay'
import { keepsPay, needKeeper } from '../salary/rights'
import { type StoredScheme, schemes, scopeText } from '../salary/schemes'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * Serves the list and, spread into a fuller answer, the single scheme, so both show the same
 * texts.
 */
const rowOf = (world: World, scheme: StoredScheme): SchemeRow => {
  const { id, name, isDefault, status, version, remark, items, createdAt } = scheme
  const texts = { scopeText: scopeText(world, scheme), statusStr: status === 1 ? '启用' : '停用' }
  return {
    id,
    name,
    isDefault,
    status,
    version,
    remark,
    ...texts,
    itemCount: items.length,
    createTime: textOf(createdAt),
  }
}

/**
 * The default scheme gets edit and copy alone, which agrees with the refusals to stop or delete
 * it. A stopped scheme for everybody has no button to become the default until it is enabled,
 * since makeDefault would halt.
 */
const buttonsFor = ({ status, scopeType, isDefault }: StoredScheme) => [
  { name: 'edit', title: '编辑', icon: 'edit' },
  { name: 'copy', title: '复制', icon: 'copy' },
  ...(isDefault
    ? []
    : [{ name: 'setStatus', title: status === 1 ? '停用' : '启用', icon: status === 1 ? 'pause' : 'play' }]),
  ...(scopeType === 1 && !isDefault && status === 1 ? [{ name: 'setDefault', title: '设为默认', icon: 'star' }] : []),
  ...(isDefault ? [] : [{ name: 'delete', title: '删除', icon: 'delete', color: '#d32f2f' }]),
]

/** As a form sends it: all texts, and nothing for what is empty. */
type Sent = Partial<Record<'id' | 'name' | 'scopeType' | 'isDefault' | 'remark' | 'version', string>> & {
  scopeIds?: string[]
  items?: Record<keyof SalaryItem, string | undefined>[]
}
/**
 * The place in the form decides the order: the first item gets sort 1. An empty amount becomes
 * null, but '0' is a text with content and stays 0. A flag counts as set just for the exact text
 * 'true'.
 */
const itemOf = (sent: NonNullable<Sent['items']>[number], at: number): SalaryItem => {
  const { id, code = '', name = '', formula = '', attendanceField = '', defaultAmount } = sent
  const is = (key: 'isDeduction' | 'visibleToEmployee' | 'includeInTotal') => sent[key] === 'true'
  return {
    id: id || crypto.randomUUID(),
    code,
    name,
    formula,
    attendanceField,
    groupType: Number(sent.groupType),
    itemType: Number(sent.itemType),
    defaultAmount: defaultAmount ? Number(defaultAmount) : null,
    sort: at + 1,
    isDeduction: is('isDeduction'),
    visibleToEmployee: is('visibleToEmployee'),
    includeInTotal: is('includeInTotal'),
  }
}

/** Tries the formulas with figures that could be anybody's. */
function checkFormulas(items: SalaryItem[]) {
  // Each typed item gets a figure of its own, 997, 1010, 1023 and so on, so that two of them don't
  // cancel out in a formula by being equal.
  const typed = Object.fromEntries(
    items.filter(({ itemType }) => itemType === 3).map(({ code }, at) => [code, 997 + 13 * at]),
  )
  // The lines are thrown away; what counts is whether working them out throws. A fault in a
  // formula becomes a message for the user, any other error goes on up.
  try {
    linesOf(items, { typed, attendance: { shouldDays: 21, actualDays: 20, leaveHours: 8, extraHours: 5 } })
  } catch (error) {
    if (error instanceof FormulaError) stop(`公式有误：${error.message}`)
    throw error
  }
}

/** The company keeps its default; another scheme for everybody, such as a copy, needn't become it. */
function read({ name = '', remark = '', scopeIds = [], items = [], ...sent }: Sent, known?: StoredScheme) {
  const scopeType = Number(sent.scopeType)
  const isDefault = sent.isDefault === 'true'
  if (!name.trim() || !items.length) stop('请填写方案名称和工资项')
  if (scopeType !== 1 && isDefault) stop('仅全员方案可设为默认方案')
  // A new scheme has no known one, so the fallback true demands that it be the default if it is
  // for everybody. An edited scheme that isn't the default yet, such as a copy, passes.
  if (scopeType === 1 && !isDefault && (known?.isDefault ?? true)) stop('全员方案必须设为默认方案')
  const read = { name, remark, scopeType, scopeIds, isDefault, items: items.map(itemOf) }
  checkFormulas(read.items)
  return read
}

/** There is one default at most, and it is in force. */
function makeDefault(world: World, scheme: StoredScheme) {
  // Halts before the loop, so the old default stays in place when the new one is stopped. The loop
  // compares by identity: the scheme must be the very object in the list, or none would end up as
  // default.
  if (scheme.status !== 1) stop('方案已停用，启用后才能设为默认方案')
  for (const one of schemes(world)) one.isDefault = one === scheme
}

/**
 * Wraps a handler so that the check of rights runs before it touches any scheme. The config
 * request goes without, because it also answers people who don't keep the pay.
 */
const kept =
  <Asked>(answer: (asked: Asked, call: Call) => unknown) =>
  (asked: Asked, call: Call) => {
    needKeeper(call)
    return answer(asked, call)
  }

export default area({
  '/salary/config/get': (_, { world, me }) => {
    const keeps = keepsPay(world, me)
    return ok({
      canViewScheme: keeps,
      canViewBatch: keeps,
      canViewAppeal: keeps,
      canViewSlip: true,
    } satisfies SalaryConfig)
  },
  '/salary/scheme/list': kept(({ keyword = '', ...asked }: PageAsked & { keyword?: string }, { world }) =>
    page(
      schemes(world).filter(({ name }) => name.includes(keyword)),
      asked,
      (one) => rowOf(world, one),
    ),
  ),
  '/salary/scheme/get': kept(({ id }: { id: string }, { world }) => {
    const scheme = find(schemes(world), id, '方案不存在或已被删除')
    const { scopeType, scopeIds, items } = scheme
    return ok({ ...rowOf(world, scheme), scopeType, scopeIds, items, btnList: buttonsFor(scheme) } satisfies Scheme)
  }),
  '/salary/scheme/add': kept((sent: Sent, { world }) => {
    // Reading comes first and halts on bad input, so nothing is listed by then. The scheme has to
    // be in the list before makeDefault, which looks for it there.
    const scheme = { ...read(sent), id: crypto.randomUUID(), status: 1, version: 1, createdAt: Date.now() }
    schemes(world).unshift(scheme)
    if (scheme.isDefault) makeDefault(world, scheme)
    return ok(null, '方案已创建')
  }),
  '/salary/scheme/edit': kept((sent: Sent, { world }) => {
    const scheme = find(schemes(world), sent.id, '方案不存在或已被删除')
    // Guards against overwriting somebody else's edit: a form opened at version 3 is refused once
    // another save has made it 4. A missing version gives NaN and is refused as well.
    if (Number(sent.version) !== scheme.version) return refuse('方案已被他人修改，请重新打开后再编辑')
    const given = read(sent, scheme)
    // Comes before the assignment, so that a stopped scheme halts here with its fields unchanged.
    if (given.isDefault) makeDefault(world, scheme)
    Object.assign(scheme, given, { version: scheme.version + 1 })
    return ok(null, '方案已保存')
  }),
  '/salary/scheme/setStatus': kept(({ id, status, isDefault }: Record<string, string>, { world }) => {
    const scheme = find(schemes(world), id)
    if (scheme.isDefault && status === '2') return refuse('默认方案不能停用')
    // One request serves two purposes. A status other than zero is set as it is; with none, Number
    // gives 0 or NaN and the request is taken as a wish to make the scheme the default.
    if (Number(status)) scheme.status = Number(status)
    else if (isDefault === 'true' && scheme.scopeType === 1) makeDefault(world, scheme)
    else return refuse('仅全员方案可设为默认方案')
    return ok(null, Number(status) ? (status === '1' ? '方案已启用' : '方案已停用') : '已设为默认方案')
  }),
  '/salary/scheme/copy': kept(({ id }: { id: string }, { world }) => {
    // A deep clone, so that later changes to the copy's items don't reach the original. It starts
    // stopped and not as default, which leaves the present default alone.
    const { name, ...scheme } = structuredClone(find(schemes(world), id))
    const own = { id: crypto.randomUUID(), isDefault: false, status: 2, version: 1, createdAt: Date.now() }
    // The suffix has 4 characters, so a name cut at 46 makes 50 at most.
    schemes(world).unshift({ ...scheme, ...own, name: `${name.slice(0, 46)}（副本）` })
    return ok(null, '已复制，副本为停用状态')
  }),
  '/salary/scheme/delete': kept(({ id }: { id: string }, { world }) => {
    const scheme = find(schemes(world), id)
    if (scheme.isDefault) return refuse('默认方案不能删除')
    // Batches that are out no longer hold the scheme; one still on its way does.
    if (batches(world).some(({ schemeId, state }) => schemeId === id && !isOut({ state })))
      return refuse('有未完成的批次正在使用该方案')
    remove(schemes(world), scheme)
    return ok(null, '方案已删除')
  }),
})
