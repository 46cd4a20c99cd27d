// Corrections of a car order: what was bought before its dispatch, what is sold after it.
import { type Call, find, ok, refuse, stop } from '../answer'
import { momentOf } from '../time'
import { about, amount, managed, tell } from './access'
import { cars, customers, factories, goods, nameOf } from './lists'
import { type CarOrder, COMPLETED, SENT, UNDERWAY, WAITING } from './record'
import { type Correction, corrections, shipOrders } from './store'
import { carriedBy, mostOf, shipSums, sumsOf } from './sums'
import { sourceOf } from './views'

type Sent = Record<string, string>

/**
 * Corrects what was bought, before dispatch. An order loaded from a ship keeps its source and
 * goods, and only one from a factory may change them.
 */
function correctPurchase(order: CarOrder, sent: Sent, { world }: Call) {
  const factoryWeight = amount(sent.factoryWeight, '出厂重量')
  const buyingPrice = amount(sent.buyingPrice, '进货价')
  const ship = shipOrders(world).find(({ id }) => id === order.sourceId)
  // The order's own present weight is added to the ship's stock, as it is being replaced: with 5
  // tonnes in stock and 30 on the car, up to 35 may be entered. For a factory the limit equals the
  // weight entered, so the check passes.
  const left = ship ? shipSums(world, ship).stock + order.factoryWeight : factoryWeight
  if (factoryWeight > left) stop(`船上只剩${left}吨，不能装${factoryWeight}吨`)
  const source = ship
    ? {}
    : {
        sourceId: find(factories(world), sent.goodsSourceId, '请选择货源').id,
        goodsId: find(goods(world), sent.goodsId, '请选择规格名').id,
      }
  // If the time sent can't be read, the order keeps the one it had.
  Object.assign(order, { factoryWeight, buyingPrice, ...source, addedAt: momentOf(sent.addTime) || order.addedAt })
}

/** Until the load has arrived, it has no weight there, and its day is a plan. */
function correctSale(order: CarOrder, sent: Sent, call: Call) {
  const { world } = call
  const customer = find(customers(world), sent.customerId, '请选择客户')
  const freightPrice = amount(sent.freightPrice, '运价')
  const salePrice = amount(sent.salePrice, '售价')
  // A weight of 0 means not arrived yet, but only as long as none has been recorded. After that 0
  // is refused by amount, so an arrival can be corrected but not taken back.
  const isArrived = order.arrivalWeight > 0 || Number(sent.arrivalWeight) !== 0
  const arrivalWeight = isArrived ? amount(sent.arrivalWeight, '到站重量') : 0
  if (arrivalWeight && order.status === SENT) stop('司机接收订单后才能填写到站重量，请先填0')
  const carried = carriedBy(world, order)
  if (arrivalWeight > mostOf(carried)) stop(`该车只运了${carried}吨，到站重量不能是${arrivalWeight}吨`)
  // A date beginning with 0001 stands for no date and becomes 0, as does one that can't be read.
  // Before arrival that is accepted.
  const deliveredAt = sent.deliverTime?.startsWith('0001') ? 0 : momentOf(sent.deliverTime) || 0
  if (isArrived && !deliveredAt) stop('请选择出货时间')
  // Read before the order changes, since it is compared with the total that came back in the form.
  // If the form showed 3000 and returns 3000 with a new price, nobody typed that total, and it is
  // dropped so that the sum is worked out afresh.
  const before = sumsOf(world, order).totalMoney
  const isAnew = order.salePrice !== salePrice || order.arrivalWeight !== arrivalWeight
  const typed = sent.totalMoney ? Number(sent.totalMoney) : undefined
  if (typed !== undefined && !(typed >= 0)) stop('请输入总价')
  // This must come before the assignment below, which overwrites the old customer. After
  // completion the driver isn't told, as his trip is over.
  if (customer.id !== order.customerId && order.status !== COMPLETED)
    tell(call, [order.driverId], order, `改了送货地点：${about(world, order)}，现在送往${customer.name}`)
  Object.assign(order, {
    customerId: customer.id,
    freightPrice,
    salePrice,
    arrivalWeight,
    deliveredAt,
    // One that came back as it was follows the new price and weight.
    total: typed !== before ? typed : isAnew ? undefined : order.total,
    totalRemark: sent.remark ?? '',
  })
}

/** What was bought, as it stands now. */
const standing = (call: Call, order: CarOrder): Omit<Correction, 'byId' | 'time'> => ({
  orderId: order.id,
  factoryName: sourceOf(call, order),
  goodsName: nameOf(goods(call.world), order.goodsId),
  buyingPrice: order.buyingPrice,
  carNum: nameOf(cars(call.world), order.carId),
  factoryWeight: order.factoryWeight,
})

/**
 * Changes an order and keeps a trail of what was bought.
 */
export function correct(sent: Sent, call: Call) {
  const { world, me } = call
  const order = managed(sent.id, call, WAITING, SENT, UNDERWAY, COMPLETED)
  const isSold = !!order.soldAt
  // The form says which half it edits. If the order was dispatched or rejected while the form was
  // open, the two disagree and nothing is changed.
  if (isSold !== (sent.editType === '2')) return refuse('订单状态已变更，请刷新后重试')
  const isFirst = !corrections(world).some(({ orderId }) => orderId === order.id)
  // Taken before the correction, which changes the order in place.
  const before = { ...standing(call, order), byId: order.creatorId, time: order.addedAt }
  if (isSold) correctSale(order, sent, call)
  else correctPurchase(order, sent, call)
  const after = { ...standing(call, order), byId: me.id, time: Date.now() }
  // The list runs from newest to oldest. The first correction also adds the original state, under
  // the creator and the time of purchase, so two entries appear; later ones add one each.
  corrections(world).unshift(after, ...(isFirst ? [before] : []))
  return ok(null, '修改成功')
}
