// Transport: who may do what, the board's figures, and the lists from which the orders' forms choose.
import { request } from '@/service/request'

export interface TransportMenu {
  name: string
  title: string
  /** The classes that draw it. */
  icon?: string | null
  children: { name: string; title: string }[]
}
export interface TransportConfig {
  /** 1 manager, 2 driver, 3 both. */
  role: number
  permissionList: { name: string }[]
  menus: TransportMenu[]
  /** The user's own, in the list of drivers. */
  driverId?: string | null
}
export const getTransportConfig = () =>
  request<TransportConfig>('/transport/config', { empty: { role: 0, permissionList: [], menus: [{ children: [] }] } })

/** The service writes restock as restork. */
export interface TransportStatistics {
  waitDispatch: number
  waitReceive: number
  transit: number
  todayRestorkNumber: number
  todayRestorkMoney: number
  todaySellNumber: number
  todaySellMoney: number
  totalRestorkNumber: number
  totalRestorkMoney: number
  totalSellNumber: number
  totalSellMoney: number
}
export const getTransportStatistic = () => request<Partial<TransportStatistics>>('/transport/statistic', { empty: {} })

/** One entry of a list to choose from. */
export interface PickEntry {
  id: string
  name: string
  /** What a ship has on board, and where it is. */
  goodsId?: string | null
  goodsName?: string | null
  portName?: string | null
}
export interface PickWanted {
  /** What is searched for. */
  key: string
  /** Of drivers: 1 and 2 drive cars, 3 ships. */
  type?: number | number[]
}
export const selectList = (path: string) => (data: PickWanted) => request<PickEntry[]>(path, { data, empty: [] })
export const getDriverSelectList = selectList('/transport/driver/selectList')
export const getCarSelectList = selectList('/transport/car/selectList')
export const getCustomerSelectList = selectList('/transport/customer/selectList')
export const getFactorySelectList = selectList('/transport/factory/selectList')
export const getGoodsSelectList = selectList('/transport/goods/selectList')
export const getPortSelectList = selectList('/transport/port/selectList')
/** All ships; those that carry goods now are in the ship orders. */
export const getShipSelectList = selectList('/transport/ship/selectList')
