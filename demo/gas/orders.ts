// The orders of the gas utility, with samples of each kind in every state.
import type { InstallationType } from '../../src/api/vornelDigital'
import { type Call, find, stop } from '../answer'
import { idOf, type Person } from '../company'
import { DAY, lately } from '../time'
import { records, type World } from '../world'
import { costOf } from './cost'
import { isFitter } from './fitters'
import { BACKPACK, KINDS, type Kind, kindOf, typesOf } from './kinds'
import { priceList } from './prices'
import { newOrder, type Order, PROBLEMS, Status } from './record'

const ME = idOf('陈志远')
/**
 * `at` differs from picture to picture, so that two of them in a row show different scenes.
 */
const pictures = (text: string, count = 2) =>
  Array.from(
    { length: count },
    (_, at) => `/res/plugin/vornelDigital/picture?text=${encodeURIComponent(text)}&at=${at}`,
  )

/** The first prices of the kind's list. */
function materialsOf(type: InstallationType, kind: Kind, key: string): Order['materials'] {
  // Prices of office 1 with an empty backpack, as only names and amounts are used. Items sit
  // directly in a category or one level deeper, so both are flattened into one list.
  const all = priceList(type, 1, new Map()).flatMap(({ serviceList, children }) => [
    ...(serviceList ?? []),
    ...(children ?? []).flatMap((one) => one.serviceList ?? []),
  ])
  const [materialType] = Object.values(kind.materials)
  // A kind without materials gets none, the others the first two. Where the list begins with
  // pipes, these are 45 and 58, and with a quantity of 1 the payable amount equals the unit price.
  return all.slice(0, materialType === undefined ? 0 : 2).map(({ id, serviceName, unitPrice, priceUnit }, at) => {
    return {
      id: `${key}-${at}`,
      servicePriceId: id,
      serviceName,
      unitPrice,
      priceUnit,
      quantity: 1,
      payableAmount: unitPrice,
      materialType,
    }
  })
}

const visited = (kind: Kind) =>
  Object.fromEntries(Object.keys(kind.visit ?? {}).map((key) => [key, pictures('施工前')]))
/**
 * Finished work includes the photos of the visit, so that a sample has what `process` and
 * `complete` would have stored.
 */
const worked = (kind: Kind) => ({
  ...visited(kind),
  ...Object.fromEntries(Object.keys(kind.completion ?? {}).map((key) => [key, pictures('施工后')])),
  ...Object.fromEntries((kind.documents ?? []).map((key) => [key, pictures('单据', 1)])),
})
const signed = ['/res/plugin/vornelDigital/picture?text=签名&sign=1']

/** By the end of their ids. Those that wait are counted instead. */
const STATES: Record<string, (kind: Kind) => Partial<Order>> = {
  accepted: () => ({ status: Status.accepted }),
  rejected: (kind) => ({
    status: Status.rejected,
    auditFailureReason: '自检照片不清晰，请补拍接口处照片',
    photos: worked(kind),
  }),
  visited: (kind) => ({ status: Status.visited, photos: visited(kind) }),
  // Finished and billed but still `visited`: that combination means unpaid, and `samplesOf`
  // therefore leaves `paid` at 0.
  toPay: (kind) => ({
    status: Status.visited,
    photos: worked(kind),
    signatures: signed,
    isFinished: true,
    isBilled: true,
  }),
  done: (kind) => ({ status: Status.done, photos: worked(kind), signatures: signed, isFinished: true, isBilled: true }),
  // The number is looked up by its text, so it follows the list if the order of the problems
  // changes. The text must stay the same as there, or `indexOf` gives -1.
  unresolved: (kind) => ({
    status: Status.unresolved,
    abnormalStatus: PROBLEMS.indexOf('拒绝整改（费用）'),
    abnormalReason: '用户认为费用过高，暂不安装',
    photos: visited(kind),
  }),
  toCorrect: (kind) => ({
    status: Status.toCorrect,
    correctionReason: kind.samples?.toCorrect ?? '自闭阀安装位置过低，请调整后重新拍照',
    photos: worked(kind),
    signatures: signed,
    isFinished: true,
  }),
  corrected: (kind) => ({
    status: Status.corrected,
    correctionReason: '软管长度超过两米',
    photos: worked(kind),
    signatures: signed,
    isFinished: true,
  }),
}
/** How many of them. */
const NEW = 3
const PAST = 14

/** Nobody has been there yet. */
const isAhead = (status: Status) => status === Status.waiting || status === Status.accepted

function samplesOf(type: InstallationType): Order[] {
  const kind = KINDS[type]
  // A kind without samples simply has no orders to begin with.
  if (!kind?.samples) return []
  const { id: name, customers, visited: brought } = kind.samples
  const order = (key: string, at: number, given: Partial<Order> = {}): Order => {
    const id = `${name}-${key}`
    const { status = Status.waiting, isFinished } = given
    // Waiting and accepted orders have no materials yet, and unresolved ones have none any more,
    // just as `process` puts them back.
    const isStocked = !isAhead(status) && status !== Status.unresolved
    const materials = isStocked ? materialsOf(type, kind, id) : []
    // Customers are used in turn: with 4 of them, number 9 is the one at index 1. What the fitter
    // notes on his visit is added only once he has been there.
    const fields = { ...customers[at % customers.length], ...(!isAhead(status) && brought) }
    // The other dates follow from this one: accepted two hours later and completed after half a
    // day, so they are in the right order.
    const dispatchedAt = lately(at) - DAY
    // `given` is spread last and wins over the defaults, which is how the order of another fitter
    // replaces `ME` and the office.
    const sample = newOrder({
      id,
      type,
      fields,
      dispatchedAt,
      acceptedAt: status !== Status.waiting ? dispatchedAt + DAY / 12 : undefined,
      completedAt: isFinished ? dispatchedAt + DAY / 2 : undefined,
      fitterId: status !== Status.waiting ? ME : '',
      materials,
      isFitted: isStocked,
      paid: isFinished && status !== Status.visited ? costOf({ fields, materials }).price : 0,
      ...given,
    })
    return structuredClone(sample) // each company has lists of its own
  }
  // The states take the numbers 1 to 8, so the past orders go on from 9 and don't share a number
  // with them.
  return [
    ...Array.from({ length: NEW }, (_, at) => order(String(at + 1), at)),
    ...Object.entries(STATES).map(([key, given], at) => order(key, at + 1, given(kind))),
    ...Array.from({ length: PAST }, (_, at) => order(`past-${at + 1}`, at + 9, STATES.done!(kind))),
    order('others', 2, { status: Status.accepted, fitterId: idOf('蔡明'), officeId: 2 }),
  ]
}
export const orders = records('gasOrders', () => typesOf().flatMap(samplesOf))

/** Of the workbench: all of them for fitters; for whoever has taken orders over, those of his and the backpack for them. */
export const hasTile = (tile: string) => (world: World, me: Person) =>
  isFitter(world, me) ||
  orders(world).some(({ type, fitterId }) => fitterId === me.id && [kindOf(type).tile[0], BACKPACK].includes(tile))

/** Ends the call unless there is such an order, for fitters to see and for whoever has taken one over. */
export function known({ world, me }: Call, type: InstallationType, id: string) {
  const order = find(orders(world), id, '工单不存在或已被删除')
  // An id of another kind gets the same answer as an unknown one. `stop` has to end the call, as
  // nothing here returns after it.
  if (order.type !== type) stop('工单不存在或已被删除')
  return isFitter(world, me) || order.fitterId === me.id ? order : stop('您没有查看该工单的权限')
}
