// What a driver does with a car order: receive it or not, move goods on, deliver and complete it.
import { type Call, find, ok, refuse } from '../answer'
import { about, amount, attachPictures, driven, joined, managersOf, type Sent, tell, type WithFiles } from './access'
import { cars, customers, driverWith, goods, nameOf, ships } from './lists'
import { COMPLETED, LOADING, SENT, UNDERWAY, WAITING } from './record'
import { addOrder, moves, shipOrders } from './store'
import { carriedBy, mostOf, sumsOf } from './sums'

/**
 * From here on the driver can move, deliver and complete the load, and can no longer reject it.
 */
export function receive({ id }: Sent, call: Call) {
  const order = driven(id, call, SENT)
  order.status = UNDERWAY
  tell(call, managersOf(call.world, order), order, `接收了订单：${about(call.world, order)}`)
  return ok(null, '已接收')
}

/**
 * Sends an order back to waiting and clears what the dispatch had set for the sale. The manager
 * stays on it, so the one who dispatched it still hears of it, and so do the customer and freight
 * price until the next dispatch.
 */
export function reject({ id, reason = '', attachs = [] }: WithFiles, call: Call) {
  const { world, me } = call
  const order = driven(id, call, SENT)
  // The reason arrives URL-encoded. Text that can't be decoded throws here, before anything has
  // changed.
  const why = decodeURIComponent(reason).trim()
  attachPictures(world, order, attachs)
  tell(call, managersOf(world, order), order, `拒收了订单：${why || about(world, order)}`)
  Object.assign(order, {
    status: WAITING,
    soldAt: 0,
    salePrice: 0,
    deliveredAt: 0,
    total: undefined,
    totalRemark: '',
    remark: joined(order.remark, `${me.name}拒收${why && `：${why}`}`),
  })
  return ok(null, '已拒收')
}

/**
 * Takes goods off a car, onto a ship for type 2 and otherwise onto another car. Each move is
 * recorded against the order they leave, and only a second car gets an order of its own.
 */
export function move({ id, type, driverId, carId, shipId, weight: typed }: Sent, call: Call) {
  const { world } = call
  const order = driven(id, call, UNDERWAY)
  const weight = amount(typed, '倒出重量')
  const { remainingWeight } = sumsOf(world, order)
  // Moving exactly what is left is allowed and empties the car.
  if (weight > remainingWeight) return refuse(`车上只剩${remainingWeight}吨，不能倒出${weight}吨`)
  const time = Date.now()
  if (type === '2') {
    const ship = find(shipOrders(world), shipId, '请选择船号')
    const carNum = nameOf(ships(world), ship.shipId)
    // A ship takes goods only while it is loading, and only the kind it already carries.
    if (ship.status !== LOADING) return refuse(`${carNum}已装船完成，不能再装货`)
    if (ship.goodsId !== order.goodsId) return refuse(`${carNum}装的是${nameOf(goods(world), ship.goodsId)}`)
    moves(world).unshift({ orderId: order.id, shipOrderId: ship.id, carNum, weight, remark: '装船', time })
    tell(call, managersOf(world, order), order, `倒货${weight}吨，装上${carNum}`)
    return ok(null, '倒货成功')
  }
  // Drivers of the company's own cars and of hired ones can take over the load, those of ships
  // can't.
  const driver = driverWith(world, driverId, [1, 2])
  const car = find(cars(world), carId, '请选择车号')
  if (car.id === order.carId) return refuse('不能倒给同一辆车')
  // The goods go on as they were bought and sold. Whatever else is known of the order stays with its car.
  const { status, creatorId, managerId, sourceType, sourceId, goodsId, buyingPrice } = order
  const { customerId, salePrice, freightPrice } = order
  // The new order takes the status of the old one, which is underway, so the second driver doesn't
  // have to receive it. The weight moved becomes its factory weight, and fromId leads back to the
  // order it came from.
  const other = addOrder(world, {
    status,
    creatorId,
    managerId,
    sourceType,
    sourceId,
    goodsId,
    buyingPrice,
    customerId,
    salePrice,
    freightPrice,
    fromId: order.id,
    driverId: driver.id,
    carId: car.id,
    factoryWeight: weight,
    addedAt: time,
    soldAt: time,
    remark: `由${nameOf(cars(world), order.carId)}倒货`,
  })
  // Without a shipOrderId the entry stands for a move to a car. It belongs to the old order, not
  // to the new one.
  moves(world).unshift({ orderId: order.id, carNum: car.name, weight, remark: `转给${driver.name}`, time })
  tell(call, managersOf(world, order), order, `倒货${weight}吨，转给${driver.name}（${car.name}）`)
  tell(call, [driver.id], other, `倒给您${about(world, other)}`)
  return ok(null, '倒货成功')
}

/** Until the order is completed, another delivery corrects the first. */
export function deliver({ id, weight: typed, customerId, attachs = [] }: WithFiles, call: Call) {
  const { world } = call
  const order = driven(id, call, UNDERWAY)
  const arrivalWeight = amount(typed, '进站净重')
  const carried = carriedBy(world, order)
  if (arrivalWeight > mostOf(carried)) return refuse(`车上只剩${carried}吨，进站净重不能是${arrivalWeight}吨`)
  const customer = find(customers(world), customerId || order.customerId, '请选择客户')
  attachPictures(world, order, attachs)
  // The freight price changes only with the customer, so one that a manager has corrected survives
  // a second delivery to the same place. The comparison has to come before the assignment below.
  if (customer.id !== order.customerId) order.freightPrice = customer.freightPrice
  const { arrivalWeight: before, total } = order
  // A corrected weight keeps the day of the first delivery, so the sale doesn't move to another
  // day on the board.
  const deliveredAt = before ? order.deliveredAt : Date.now()
  Object.assign(order, { arrivalWeight, deliveredAt, customerId: customer.id })
  if (before && before !== arrivalWeight && total !== undefined) {
    order.total = undefined // it was typed for the other weight
    // The old total was read before it was cleared, and sumsOf now works out the new one, so the
    // managers see both figures.
    const change = `${before}吨改为${arrivalWeight}吨，总价由${total}元变为${sumsOf(world, order).totalMoney}元`
    tell(call, managersOf(world, order), order, `更正了到站重量：${change}，请核对`)
  }
  return ok(null, '送货成功')
}

export function complete({ id, attachs = [] }: WithFiles, call: Call) {
  const { world } = call
  const order = driven(id, call, UNDERWAY)
  const { remainingWeight } = sumsOf(world, order)
  // A car must be empty on paper: each tonne is either delivered or moved on.
  if (remainingWeight) return refuse(`车上还有${remainingWeight}吨，请先送货或倒货`)
  attachPictures(world, order, attachs)
  order.status = COMPLETED
  const customer = nameOf(customers(world), order.customerId)
  // An arrival weight of 0 here means that the whole load was moved to ships or other cars.
  const what = order.arrivalWeight ? `已确认送达：${customer}，${order.arrivalWeight}吨` : '已完成倒货'
  tell(call, managersOf(world, order), order, what)
  return ok(null, '订单已完成')
}
