// The way of a ship order, from the loading to the settlement.
import { type Call, find, ok, refuse, stop } from '../answer'
import { momentOf } from '../time'
import { amount } from './access'
import { driverWith, factories, goods, nameOf, ports, ships } from './lists'
import { DISCHARGED, FACTORY, LOADING, OWN, SETTLED, SHIP_STATES, type ShipOrder } from './record'
import { ADD_SHIP, managesShips, needToAdd } from './rights'
import { shipOrders } from './store'
import { broughtTo, carriedFrom, shipSums } from './sums'

type Sent = Record<string, string>

/**
 * The right is checked before the order is looked up, so without it one doesn't learn whether the
 * id exists.
 */
export function managedShip(id: unknown, { world, me }: Call) {
  if (!managesShips(world, me)) stop('您没有查看该船运单的权限')
  return find(shipOrders(world), id, '该船运单不存在或已被删除')
}
/**
 * The way in for each step that changes an order: once settled, it stays as it is.
 */
const unsettled = (id: unknown, call: Call) => {
  const ship = managedShip(id, call)
  return ship.isSettled ? stop('该船运单已结算') : ship
}

/** A ship has one voyage at a time: what is to be in this state needs one that is on no other. */
function freeShip({ world }: Call, shipId: string | undefined, status: number, own?: ShipOrder) {
  const { id, name } = find(ships(world), shipId, '请选择船只')
  // The order being changed is left out by identity, or it would block itself.
  const isBusy = shipOrders(world).some((one) => one !== own && one.shipId === id && one.status !== DISCHARGED)
  // A discharged state passes even if the ship is busy, because such an order doesn't occupy it.
  return isBusy && status !== DISCHARGED ? stop(`${name}还有未完成的船运单`) : id
}
/** A factory loads before the order is there to be changed. */
function stateOf({ type }: Pick<ShipOrder, 'type'>, sent: string | undefined) {
  // A missing state becomes NaN and 0 finds the blank title, so both are refused like an unknown
  // number.
  const status = Number(sent)
  if (!SHIP_STATES[status] || (type === FACTORY && status === LOADING)) stop('请选择状态')
  return status
}

export function addShip(sent: Sent, call: Call) {
  const { world } = call
  const type = sent.type === '1' ? FACTORY : OWN
  needToAdd(call, ADD_SHIP[type]!)
  const { id: driverId } = driverWith(world, sent.driverId, [3])
  const { id: portId } = find(ports(world), sent.portId, '请选择港口')
  // A new factory order starts out loading whatever was sent, while for the company's own cars the
  // state is chosen.
  const status = type === FACTORY ? LOADING : stateOf({ type }, sent.status)
  const shipId = freeShip(call, sent.shipId, status)
  const factoryId = type === FACTORY ? find(factories(world), sent.factoryId, '请选择工厂').id : ''
  const { id: goodsId, price } = find(goods(world), sent.goodsId, '请选择规格名')
  // Put in front, so the newest order is the first.
  shipOrders(world).unshift({
    id: crypto.randomUUID(),
    type,
    status,
    isSettled: false,
    addedAt: Date.now(),
    shipId,
    driverId,
    factoryId,
    portId,
    goodsId,
    factoryWeight: 0,
    buyingPrice: price,
    shippingPrice: 0,
    carTransportPrice: 0,
    loadedMoney: 0,
    dischargeMoney: 0,
    remark: sent.remark ?? '',
  })
  return ok(null, '创建成功')
}

const PRICES = {
  shippingPrice: '运费',
  buyingPrice: '进货价',
  carTransportPrice: '车运价',
  loadedMoney: '装船费',
  dischargeMoney: '卸船费',
}
/**
 * Empty text would count as 0, so it is replaced by a word that is no number and fails the
 * comparison. A typed 0 is accepted, a negative number is not.
 */
const price = (text: string | undefined, name: string) =>
  Number(text || 'none') >= 0 ? Number(text) : stop(`请输入${name}`)

export function editShip(sent: Sent, call: Call) {
  const { world } = call
  const ship = unsettled(sent.id, call)
  // All five are checked here but not written before the end, so a missing price stops the edit
  // while the order is untouched.
  const prices = Object.entries(PRICES).map(([key, name]) => [key, price(sent[key], name)])
  // An unchanged state skips the check, which would otherwise refuse to edit a factory ship that
  // is still loading.
  const status = sent.status && Number(sent.status) !== ship.status ? stateOf(ship, sent.status) : ship.status
  const shipId = freeShip(call, sent.shipId, status, ship)
  const { id: goodsId } = find(goods(world), sent.goodsId, '请选择货物')
  const { id: portId } = find(ports(world), sent.portId, '请选择港口')
  const { dischargeWeight, loadedWeight } = shipSums(world, ship)
  // Goods can still be changed on a ship that a factory alone has loaded, as long as nothing was
  // taken off. Cars that brought or took a part have orders for the old goods.
  if (goodsId !== ship.goodsId && loadedWeight && (dischargeWeight || broughtTo(world, ship)))
    return refuse(`船上已有${nameOf(goods(world), ship.goodsId)}，不能更换货物`)
  if (ship.type === FACTORY) {
    // Before it is loaded, its prices can be corrected already.
    const loaded = String(sent.loadedWeight) === '0' ? 0 : amount(sent.loadedWeight, '装货吨位')
    // The new load has to cover what the cars have already taken, or the stock would fall below
    // zero.
    if (loaded < dischargeWeight) return refuse(`已卸${dischargeWeight}吨，装货吨位不能更少`)
    // The form gives the whole load, and what cars brought is taken out: 90 with 30 brought leaves
    // 60 for the factory. A total below what the cars brought counts as 0.
    ship.factoryWeight = Math.max(0, loaded - broughtTo(world, ship))
    ship.factoryId = find(factories(world), sent.factoryId, '请选择工厂').id
  }
  // Without a usable time the order keeps the one that it had.
  const addedAt = momentOf(sent.addTime) || ship.addedAt
  Object.assign(ship, Object.fromEntries(prices), { shipId, goodsId, portId, status, addedAt })
  return ok(null, '修改成功')
}

export function changePort({ id, portId }: Sent, call: Call) {
  unsettled(id, call).portId = find(ports(call.world), portId, '请选择港口').id
  return ok(null, '调港成功')
}
export function changeState({ id, status: sent }: Sent, call: Call) {
  const ship = unsettled(id, call)
  const status = stateOf(ship, sent)
  // Called for its check alone. It matters when a discharged order is reopened while the ship is
  // already on its next voyage.
  freeShip(call, ship.shipId, status, ship)
  ship.status = status
  return ok(null, '状态已修改')
}
export function settleShip({ id }: Sent, call: Call) {
  const ship = unsettled(id, call)
  // The state comes first: until the discharge is over, more cars could still load from the ship.
  if (ship.status !== DISCHARGED) return refuse('卸船完成后才能结算')
  // What they are sold for counts for the ship.
  const open = carriedFrom(call.world, ship).filter(({ status }) => status !== SETTLED).length
  if (open) return refuse(`该船还有${open}张汽运单未结算，请先处理`)
  ship.isSettled = true
  return ok(null, '结算成功')
}
