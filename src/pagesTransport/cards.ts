// What the lists show of an order.
import type { CarOrder } from '@/api/carOrder'
import type { ShipOrder } from '@/api/shipOrder'
import type { Card, CardLine } from '@/components/comm/card'
import { tons } from './order'

/** Of a list whose rows are cards already. */
export type OrderCard = Card & { id: string }
/**
 * Gives one line or none, to be spread among others: null, undefined and an empty text add
 * nothing. Lines that are written out directly stay even without a value.
 */
const given = (name: string, text?: string | null): CardLine[] => (text ? [[name, text]] : [])

/**
 * What the cards of both car lists share. The caller hands in the line with the time, which keeps
 * its place between the source and the remark. The id is there twice, for the card itself and for
 * the page that it opens.
 */
const car = (order: CarOrder, time: CardLine): OrderCard => ({
  id: order.id,
  title: order.goodsName ?? '',
  amount: tons(order.factoryWeight),
  lines: [
    ['订单号', order.orderNum],
    ['车号', order.carNum],
    ['司机', order.driverUser?.name],
    ['货品来源', order.goodsSourceName],
    time,
    ...given('备注', order.remark),
  ],
  page: '/pagesTransport/CarOrder/detail',
  query: { id: order.id },
})
/**
 * The status is added here and not in `car`, so the cards of the sales list have none.
 */
export const restockCard = (order: CarOrder): OrderCard => ({
  ...car(order, ['创建时间', order.addTime]),
  status: order.statusStr,
})
export const sellCard = (order: CarOrder) => car(order, ['出货时间', order.sellTime])

/**
 * A missing weight leaves its place empty and the rest of the pattern stands: 30 loaded and
 * nothing discharged yet reads `装30/卸吨`. A weight of 0 is shown as 0.
 */
export const shipCard = (order: ShipOrder): OrderCard => ({
  id: order.id,
  title: order.goodsName ?? '',
  status: order.statusStr,
  amount: `装${order.loadedWeight ?? ''}/卸${order.dischargeWeight ?? ''}吨`,
  lines: [
    ['车/船号', order.shipNum],
    ['司机', order.driverUser?.name],
    ['供货厂家', order.facotryAccount],
    ['创建时间', order.addTime],
    ...given('备注', order.remark),
  ],
  page: '/pagesTransport/ShipOrder/detail',
  query: { id: order.id },
})

/** For the driver, who acts on it right there. */
export const driverCard = (order: CarOrder): Card => ({
  title: order.goodsName ?? '',
  lines: [
    ['订单号', order.orderNum],
    ['进货吨位', tons(order.factoryWeight)],
    ['货品来源', order.goodsSourceName],
    ...given('客户', order.customerName),
    ['车号', order.carNum],
    // Whether his delivery has arrived, he sees nowhere else.
    ...given('到站重量', Number(order.arrivalWeight) > 0 ? tons(order.arrivalWeight) : ''),
    ['创建时间', order.addTime],
    ...given('备注', order.remark),
  ],
})
