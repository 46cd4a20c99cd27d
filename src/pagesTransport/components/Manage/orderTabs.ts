// The lists of a manager's orders. Which of them there are, the user's menus say, and his rights what he may add.
import { getRestockList, getSellList } from '@/api/carOrder'
import { getShipOrderList } from '@/api/shipOrder'
import type { LoadRows } from '@/common/listPart'
import type { QueryInput } from '@/platform/pages/address'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope, PageWanted } from '@/service/request'
import { type OrderCard, restockCard, sellCard, shipCard } from '../../cards'

export interface OrderList {
  load: LoadRows<OrderCard>
  add: { right: string; page: PagePath; query?: QueryInput }
}
/** A list whose rows are cards already. */
const cards =
  <Order>(load: (wanted: PageWanted) => Promise<Envelope<null, Order>>, cardOf: (order: Order) => OrderCard) =>
  async (wanted: PageWanted) => {
    const answer = await load(wanted)
    return { ...answer, rows: answer.rows.map(cardOf) }
  }

const car = { right: 'Transport_CarOrder_RestockManage_Add', page: '/pagesTransport/CarOrder/create' } as const
const ship = (type: 1 | 2, right: string): OrderList => ({
  load: cards((wanted) => getShipOrderList({ ...wanted, type }), shipCard),
  add: { right: `Transport_ShipOrder_${right}_Add`, page: '/pagesTransport/ShipOrder/create', query: { type } },
})
/** By the names of the menus. */
export const LISTS: Record<string, OrderList> = {
  carOrderRestockManage: { load: cards(getRestockList, restockCard), add: car },
  carOrderSellManage: { load: cards(getSellList, sellCard), add: car },
  shipOrderFactoryManage: ship(1, 'FactoryManage'),
  shipOrderSelfManage: ship(2, 'SelfManage'),
}
