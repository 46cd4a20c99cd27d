// What managers do with a car order: buy the load, dispatch it and settle it. A driver may buy one, too.
import { type Call, find, ok, refuse, remove, stop } from '../answer'
import type { World } from '../world'
import { about, amount, atState, joined, known, managed, type Sent, tell } from './access'
import { cars, customers, driverWith, drives, factories, goods } from './lists'
import { CANCELLED, COMPLETED, SENT, SETTLED, WAITING } from './record'
import { ADD_CAR, carManagers, managesCars, needToAdd } from './rights'
import { addOrder, carOrders, shipOrders } from './store'
import { shipSums } from './sums'

/**
 * Where a load comes from and what it cost. The buying price is taken from the lists or the ship's
 * order, not from the form, and from a ship the goods are also the ship's own, whatever goodsId
 * was sent.
 */
function sourceOf(world: World, { goodsSourceType, goodsSourceId, goodsId }: Sent, weight: number) {
  if (goodsSourceType !== '2') {
    const { id: sourceId } = find(factories(world), goodsSourceId, '请选择货源')
    const { id, price } = find(goods(world), goodsId, '请选择规格名')
    return { sourceType: 1 as const, sourceId, goodsId: id, buyingPrice: price }
  }
  const ship = find(shipOrders(world), goodsSourceId, '请选择货源')
  const { stock } = shipSums(world, ship)
  // Taking exactly what is left is allowed: with 30 tonnes in stock, 30 pass and 30.5 are stopped.
  if (weight > stock) stop(`船上只剩${stock}吨，不能装${weight}吨`)
  return { sourceType: 2 as const, sourceId: ship.id, goodsId: ship.goodsId, buyingPrice: ship.buyingPrice }
}

/**
 * Everything is looked up and checked before addOrder, so a bad form leaves no half-made order
 * behind.
 */
export function add(sent: Sent, call: Call) {
  const { world, me } = call
  const isDriver = sent.creatorType === '1'
  // Managers need the right to add. A driver needs none, but may only enter himself, and must be
  // known as a driver.
  if (!isDriver) needToAdd(call, ADD_CAR)
  else if (sent.driverId !== me.id || !drives(world, me.id)) return refuse('司机只能为自己添加订单')
  const { id: carId } = find(cars(world), sent.carId, '请选择车辆')
  const { id: driverId } = driverWith(world, sent.driverId)
  const factoryWeight = amount(sent.factoryWeight, '出厂重量')
  const source = sourceOf(world, sent, factoryWeight)
  // A driver doesn't say whom the load is for: his order begins with no customer and a freight
  // price of 0, and dispatch fills in both.
  const customer = isDriver ? undefined : find(customers(world), sent.customerId, '请选择客户')
  const order = addOrder(world, {
    ...source,
    creatorId: me.id,
    driverId,
    carId,
    factoryWeight,
    customerId: customer?.id ?? '',
    freightPrice: customer?.freightPrice ?? 0,
    remark: sent.remark ?? '',
  })
  if (isDriver) tell(call, carManagers(world), order, `提交了新的汽运订单，等待派车：${about(world, order)}`)
  return ok(null, '添加成功')
}

/**
 * Gives a waiting order its buyer and price and sends it to the driver. Setting soldAt is also
 * what makes later corrections concern the sale and no longer the purchase.
 */
export function dispatch({ id, customerId, salePrice, remark }: Sent, call: Call) {
  const { world, me } = call
  const order = managed(id, call, WAITING)
  const customer = find(customers(world), customerId, '请选择客户')
  // The price is checked while the new values are being put together, so if it is refused the
  // order hasn't changed at all. The freight price is copied from the customer and can then be
  // corrected for this order alone.
  Object.assign(order, {
    salePrice: amount(salePrice, '售价'),
    customerId: customer.id,
    freightPrice: customer.freightPrice,
    remark: joined(order.remark, remark),
    status: SENT,
    managerId: me.id,
    soldAt: Date.now(),
  })
  const what = `${about(world, order)}，送往${customer.name}`
  tell(call, [order.driverId], order, `给您派车：${what}。不能承运时，请在“我的”里的“货运”中拒收`)
  return ok(null, '派车成功')
}

export function settle({ id }: Sent, call: Call) {
  Object.assign(managed(id, call, COMPLETED), { status: SETTLED, settledAt: Date.now() })
  return ok(null, '结算成功')
}
export function cancel({ id }: Sent, call: Call) {
  // Once the driver has received the order, it can't be cancelled any more.
  const order = managed(id, call, WAITING, SENT)
  tell(call, [order.driverId], order, `取消了订单：${about(call.world, order)}`)
  order.status = CANCELLED
  return ok(null, '订单已取消')
}
export function drop({ id }: Sent, call: Call) {
  const { world, me } = call
  // This already limits the call to the order's driver and to managers. Of these, managers may
  // also delete cancelled orders, while a driver may delete only one that is still waiting.
  const order = known(id, call)
  if (managesCars(world, me)) atState(order, WAITING, CANCELLED)
  else atState(order, WAITING)
  // For a cancelled order nobody is told again: its driver heard of it when it was cancelled.
  if (order.status === WAITING)
    tell(call, [order.creatorId, order.driverId], order, `删除了待派车的订单：${about(world, order)}`)
  remove(carOrders(world), order)
  return ok(null, '删除成功')
}
