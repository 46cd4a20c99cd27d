// What the lists show of an order.
import type { CarOrder } from '@/api/carOrder'
import type { ShipOrder } from '@/api/shipOrder'
import type { PagePath } from '@/platform/pages/options'
import { tons } from './order'

type Line = [name: string, text: string | number | null | undefined]
export interface OrderCard {
  id: string
  title: string
  status?: string | null
  weight?: string
  lines: Line[]
  /** What a tap opens. */
  page?: PagePath
}
const remarked = (remark?: string | null): Line[] => (remark ? [['备注', remark]] : [])

const car = (order: CarOrder, time: Line): OrderCard => ({
  id: order.id,
  title: order.goodsName ?? '',
  weight: tons(order.factoryWeight),
  lines: [
    ['订单号', order.orderNum],
    ['车号', order.carNum],
    ['司机', order.driverUser?.name],
    ['货品来源', order.goodsSourceName],
    time,
    ...remarked(order.remark),
  ],
  page: '/pagesTransport/CarOrder/detail',
})
export const restockCard = (order: CarOrder): OrderCard => ({
  ...car(order, ['创建时间', order.addTime]),
  status: order.statusStr,
})
export const sellCard = (order: CarOrder) => car(order, ['出货时间', order.sellTime])

export const shipCard = (order: ShipOrder): OrderCard => ({
  id: order.id,
  title: order.goodsName ?? '',
  status: order.statusStr,
  weight: `装${order.loadedWeight ?? ''}/卸${order.dischargeWeight ?? ''}吨`,
  lines: [
    ['车/船号', order.shipNum],
    ['司机', order.driverUser?.name],
    ['供货厂家', order.facotryAccount],
    ['创建时间', order.addTime],
    ...remarked(order.remark),
  ],
  page: '/pagesTransport/ShipOrder/detail',
})

/** For the driver, who acts on it right there. */
export const driverCard = (order: CarOrder): OrderCard => ({
  id: order.id,
  title: order.goodsName ?? '',
  lines: [
    ['订单号', order.orderNum],
    ['进货吨位', tons(order.factoryWeight)],
    ['货品来源', order.goodsSourceName],
    ['车号', order.carNum],
    ['创建时间', order.addTime],
    ...remarked(order.remark),
  ],
})
