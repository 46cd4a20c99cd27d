// What the forms of transport orders choose from. Each list opens on a page of its own.
import { getShipSelectList as getShipsWithOrders } from '@/api/shipOrder'
import {
  getCarSelectList,
  getCustomerSelectList,
  getDriverSelectList,
  getFactorySelectList,
  getGoodsSelectList,
  getPortSelectList,
  getShipSelectList,
  type PickEntry,
  type PickWanted,
} from '@/api/transport'
import { isSet } from '@/common/task/people'
import { ask } from '@/platform/pages/page'

/** By the numbers that name them in the page's address. */
export const LISTS: Partial<Record<string, { title: string; load: typeof getCarSelectList; hint?: string }>> = {
  1: { title: '选择司机', load: getDriverSelectList, hint: '请输入关键字搜索司机' },
  2: { title: '选择车号', load: getCarSelectList },
  3: { title: '选择船号', load: getShipsWithOrders },
  4: { title: '选择客户', load: getCustomerSelectList },
  5: { title: '选择供货厂家', load: getFactorySelectList },
  6: { title: '选择规格', load: getGoodsSelectList },
  7: { title: '选择港口', load: getPortSelectList },
  8: { title: '选择船号', load: getShipSelectList },
}

export type Filter = Omit<PickWanted, 'key'>
/** For a row of a form: opens the list with what is chosen now, and promises the new choice. */
const choosing =
  (type: number, filter: Filter = {}) =>
  async ([present]: PickEntry[]) => {
    const chosen = await ask<PickEntry>('/pagesTransport/CommSelect', { type }, [present?.id, filter])
    return chosen && [chosen]
  }
export const askDriver = choosing(1)
export const askCarDriver = choosing(1, { type: [1, 2] })
export const askShipDriver = choosing(1, { type: 3 })
export const askCar = choosing(2)
export const askLoadedShip = choosing(3)
export const askCustomer = choosing(4)
export const askFactory = choosing(5)
export const askGoods = choosing(6)
export const askPort = choosing(7)
export const askShip = choosing(8)

/** What a record says of such a choice, for the draft of its form. */
export const chosenOf = (id?: string | null, name?: string | null): PickEntry[] =>
  isSet(id) ? [{ id, name: name ?? '' }] : []
export const idOf = ([one]: PickEntry[]) => one?.id ?? ''
