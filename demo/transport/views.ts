// What a person sees of an order, and may do with it.
import type { CarOrder as Shown } from '../../src/api/carOrder'
import type { ShipOrder as ShownShip } from '../../src/api/shipOrder'
import type { OperateButton } from '../../src/api/task'
import type { Call } from '../answer'
import { attachmentsOf } from '../files'
import { personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { cars, customers, factories, goods, nameOf, ports, ships } from './lists'
import {
  CANCELLED,
  CAR_STATES,
  type CarOrder,
  COMPLETED,
  DISCHARGED,
  SENT,
  SETTLED,
  SHIP_STATES,
  type ShipOrder,
  UNDERWAY,
  WAITING,
} from './record'
import { managesCars, managesShips } from './rights'
import { shipOrders } from './store'
import { shipSums, sumsOf } from './sums'

const [BLUE, GREEN, RED] = ['#2a70bd', '#0d7f45', '#d32f2f']
/**
 * The keys are the words that the button strings below are made of, and they also go out as each
 * button's `name`. A word in those strings without an entry here shows no button.
 */
const BUTTONS: Record<string, [title: string, icon: string, color: string]> = {
  receive: ['接收', 'check-circle-o', GREEN],
  dispatch: ['派车', 'truck', BLUE],
  direction: ['倒货', 'exchange', BLUE],
  directionRecordView: ['倒货记录', 'list-alt', BLUE],
  deliver: ['送货', 'building-o', BLUE],
  completed: ['完成', 'check-circle-o', GREEN],
  edit: ['编辑', 'pencil-square-o', BLUE],
  editRecordView: ['修改记录', 'history', BLUE],
  settlement: ['结算', 'cny', GREEN],
  cancel: ['取消订单', 'times-circle-o', RED],
  delete: ['删除', 'trash-o', RED],
  attachsView: ['查看附件', 'picture-o', BLUE],
  statusEdit: ['状态修改', 'tasks', BLUE],
  adjustPort: ['调港', 'ship', BLUE],
}
/**
 * Keeps the order of the names, so whoever writes the string decides what comes first. Splitting
 * an empty string gives one empty name, which has no entry: the answer is then an empty list.
 */
const buttons = (names: string): OperateButton[] =>
  names.split(' ').flatMap((name) => {
    const [title, icon, color] = BUTTONS[name] ?? []
    return title ? [{ name, title, icon: `fa fa-${icon}`, color }] : []
  })

/** By the order's state; what moves it on comes first. Pictures are only offered where there are some. */
const OF_MANAGERS: Record<number, string> = {
  [WAITING]: 'dispatch attachsView edit editRecordView cancel delete',
  [SENT]: 'edit attachsView editRecordView cancel',
  [UNDERWAY]: 'edit attachsView directionRecordView editRecordView',
  [COMPLETED]: 'settlement edit attachsView directionRecordView editRecordView',
  [SETTLED]: 'attachsView directionRecordView editRecordView',
  [CANCELLED]: 'delete attachsView editRecordView',
}
/**
 * A cancelled order has no entry, so its driver gets nothing from here; `buttonsFor` turns the
 * missing value into an empty string.
 */
const OF_DRIVERS: Record<number, string> = {
  [WAITING]: 'delete attachsView',
  [SENT]: 'receive attachsView',
  [UNDERWAY]: 'deliver direction completed attachsView directionRecordView',
  [COMPLETED]: 'attachsView directionRecordView',
  [SETTLED]: 'attachsView directionRecordView',
}
/**
 * Both of these replace the driver's usual buttons underway once nothing remains on the car, so
 * neither has `direction`.
 */
const DELIVERED = 'completed deliver attachsView directionRecordView'
const MOVED_ON = 'completed attachsView directionRecordView'
function ofDriver(world: World, order: CarOrder) {
  // `remainingWeight` is 0 in two cases: an arrival weight was entered, or other cars took the
  // whole load. Of 30 loaded with 30 moved off, 0 remains and `arrivalWeight` is still 0, which
  // leads to `MOVED_ON`, without `deliver`.
  if (order.status !== UNDERWAY || sumsOf(world, order).remainingWeight) return OF_DRIVERS[order.status]
  return order.arrivalWeight ? DELIVERED : MOVED_ON
}
function buttonsFor({ world, me }: Call, order: CarOrder, hasPictures: boolean) {
  // The `|| ''` catches both a false condition and a state without an entry. Otherwise the
  // template below would put the words "false" or "undefined" among the names.
  const own = (order.driverId === me.id && ofDriver(world, order)) || ''
  const managed = (managesCars(world, me) && OF_MANAGERS[order.status]) || ''
  // Who is both drives first, once there is something to drive.
  const names = order.status === WAITING ? `${managed} ${own}` : `${own} ${managed}`
  // The set keeps the first place of a name that both roles have. A manager who drives a loaded
  // car underway gets deliver, direction, completed, attachsView, directionRecordView, edit,
  // editRecordView; without pictures, attachsView drops out.
  return buttons([...new Set(names.split(' '))].filter((name) => hasPictures || name !== 'attachsView').join(' '))
}

/**
 * Fills `sellTime` and `deliverTime` as long as the order has no such time.
 */
const NO_DAY = '0001-01-01'
/**
 * What `sourceId` points to depends on `sourceType`: with 1 it is a factory, otherwise a ship's
 * order and not the ship. The ship's name therefore takes a second step, through that order's
 * `shipId`.
 */
export const sourceOf = ({ world }: Pick<Call, 'world'>, { sourceType, sourceId }: CarOrder) => {
  const shipId = shipOrders(world).find(({ id }) => id === sourceId)?.shipId ?? ''
  return sourceType === 1 ? nameOf(factories(world), sourceId) : nameOf(ships(world), shipId)
}

export function carView(call: Call, order: CarOrder): Shown {
  const { world, me } = call
  const { id, orderNum, status, sourceType, sourceId, goodsId, customerId } = order
  const { factoryWeight, arrivalWeight, buyingPrice, salePrice, freightPrice, remark } = order
  // The customer may not be found; name and area are then empty, and `personOf` is asked with
  // undefined.
  const customer = customers(world).find((one) => one.id === customerId)
  // Files that are no images are left out here. As this list also decides about `attachsView`, an
  // order with nothing but such files does not offer the button.
  const pictures = attachmentsOf(world, id, me).flatMap(({ isImage, url }) => (isImage ? [url] : []))
  // Weights left, losses and money are worked out anew for each view by `sumsOf`. With 30 loaded,
  // 5 moved off and 24.9 arrived, the loss is 0.1, and a sale price of 400 makes a total of 9960,
  // unless the order has a `total` of its own.
  return {
    id,
    orderNum,
    type: order.soldAt ? 2 : 1,
    status,
    statusStr: CAR_STATES[status],
    goodsSourceType: sourceType,
    goodsSourceId: sourceId,
    goodsSourceName: sourceOf(call, order),
    goodsId,
    goodsName: nameOf(goods(world), goodsId),
    factoryWeight,
    buyingPrice,
    carNum: nameOf(cars(world), order.carId),
    driverUser: personOf(world, order.driverId),
    customerId,
    customerName: customer?.name ?? '',
    businessManager: personOf(world, customer?.managerId),
    area: customer?.area ?? '',
    arrivalWeight,
    salePrice,
    totalMoneyRemark: order.totalRemark,
    freightPrice,
    ...sumsOf(world, order),
    addTime: textOf(order.addedAt),
    sellTime: order.soldAt ? textOf(order.soldAt) : NO_DAY,
    deliverTime: order.deliveredAt ? textOf(order.deliveredAt) : NO_DAY,
    remark,
    completedAttachList: pictures,
    btnList: buttonsFor(call, order, !!pictures.length),
  }
}

export function shipView({ world, me }: Call, ship: ShipOrder): ShownShip {
  // What is left in `own` goes out as it is, so a new field of `ShipOrder` is shown unless it is
  // taken out here. `factoryWeight` stays back; `loadedWeight` from `shipSums` includes it,
  // together with what cars brought: 500 and 20 give 520.
  const { factoryWeight: _, addedAt, isSettled, ...own } = ship
  const steps = `${ship.status === DISCHARGED ? 'settlement ' : ''}statusEdit adjustPort edit`
  // Being settled is a mark beside the status: it replaces the status text and takes away the
  // buttons, even for those who manage ships.
  return {
    ...own,
    statusStr: isSettled ? '已结算' : SHIP_STATES[ship.status],
    addTime: textOf(addedAt),
    shipNum: nameOf(ships(world), ship.shipId),
    driverUser: personOf(world, ship.driverId),
    facotryAccount: nameOf(factories(world), ship.factoryId),
    portName: nameOf(ports(world), ship.portId),
    goodsName: nameOf(goods(world), ship.goodsId),
    ...shipSums(world, ship),
    btnList: managesShips(world, me) && !isSettled ? buttons(steps) : [],
  }
}
