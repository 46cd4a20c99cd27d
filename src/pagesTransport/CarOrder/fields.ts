// All that is known of a car order, as its page shows it.
import type { CarOrder } from '@/api/carOrder'
import type { CardLine } from '@/components/comm/card'
import { dateText, Side, tons, yuanPerTon } from '../order'

/**
 * The third place says whether the line is there. Undefined counts as left out and so shows the
 * line, which is why conditions are made booleans, as with `!!area`.
 */
type Line = [name: string, text: string | number | null | undefined, isThere?: boolean]
/**
 * A line whose condition is false is dropped. One that is there without a value stays with an
 * empty text: `['订单号', null]` becomes `['订单号', '']`, while a 0 is kept as 0.
 */
const lines = (all: Line[]): CardLine[] =>
  all.flatMap(([name, text, isThere = true]) => (isThere ? [[name, text ?? '']] : []))

export function partsOf(order: CarOrder) {
  const { goodsSourceName, businessManager, area, remark } = order
  // The weight may come as text, so it is compared as a number: `0.00` and null give 0, undefined
  // gives NaN, and none of them is above 0. The loss is shown under the same condition.
  const isArrived = Number(order.arrivalWeight) > 0
  return [
    {
      title: '进货',
      lines: lines([
        ['进货日期', order.addTime],
        ['出货日期', order.sellTime, order.type === Side.sale],
        ['订单号', order.orderNum],
        ['出货日期', order.deliverTime, !!dateText(order.deliverTime)],
        ['账户/船号', goodsSourceName],
        ['商品种类', order.goodsName],
        ['出厂重量', tons(order.factoryWeight)],
        ['剩余重量', tons(order.remainingWeight)],
        ['进价', yuanPerTon(order.buyingPrice)],
      ]),
    },
    {
      title: '运输',
      lines: lines([
        ['车/船号', order.carNum],
        ['司机', order.driverUser?.name],
        ['厂家/港口', goodsSourceName],
        ['状态', order.statusStr],
      ]),
    },
    {
      title: '出货',
      lines: lines([
        ['客户', order.customerName],
        ['业务员', businessManager?.name, !!businessManager?.name],
        ['区域', area, !!area],
        ['到站重量', order.arrivalWeight, isArrived],
        ['折损', order.loss, isArrived],
        ['售价', order.salePrice],
        ['总价', order.totalMoney],
        ['运价', order.freightPrice],
        ['运费', order.freightMoney],
        ['备注', remark, !!remark],
      ]),
    },
  ]
}
