// Ship orders: one shipload each, from its loading to its discharge. The service computes all weights and money.
import { type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'
import { selectList } from './transport'

type Text = string | null
type Figure = number | string | null

export interface ShipOrder {
  id: string
  /** 1 loaded at a factory, 2 by the company's own cars. */
  type?: number
  /** 1 to 4: reported to load, loaded, reported to discharge, discharged. */
  status?: number
  statusStr?: Text
  addTime?: Text
  shipId?: Text
  shipNum?: Text
  driverUser?: { name?: Text } | null
  factoryId?: Text
  /** As the service writes it. */
  facotryAccount?: Text
  portId?: Text
  portName?: Text
  goodsId?: Text
  goodsName?: Text
  /** Tonnes; prices are yuan per tonne. */
  loadedWeight?: Figure
  dischargeWeight?: Figure
  stock?: Figure
  loss?: Figure
  shippingPrice?: Figure
  shippingMoney?: Figure
  carTransportPrice?: Figure
  loadedMoney?: Figure
  dischargeMoney?: Figure
  buyingPrice?: Figure
  saleMoney?: Figure
  remark?: Text
  btnList?: OperateButton[] | null
}

const post = (path: string) => (data: object) => request(`/transport/shipOrder/${path}`, { data })

export const addShipOrder = (data: {
  id: ''
  driverId: string
  portId: string
  shipId: string
  factoryId: string
  goodsId: string
  remark: string
  type: number
  status: number
}) => post('add')(data)

type Edited =
  | 'shippingPrice'
  | 'buyingPrice'
  | 'carTransportPrice'
  | 'loadedMoney'
  | 'dischargeMoney'
  | 'loadedWeight'
  | 'factoryId'
  | 'goodsId'
  | 'shipId'
  | 'addTime'
  | 'portId'
export const editShipOrder = (
  data: Pick<ShipOrder, Edited> & { id: string; type: number /** Nothing for none. */; status: number | '' },
) => post('edit')(data)
export const shipOrderAdjustPort = (data: { id: string; portId: string }) => post('adjustPort')(data)
export const shipOrderStatusEdit = (data: { id: string; status: number | '' }) => post('statusEdit')(data)
export const shipOrderSettlement = (data: { id: string; type?: number }) => post('settlement')(data)

export const getShipOrderDetail = (data: { id: string }) =>
  request<ShipOrder>('/transport/shipOrder/detail', { data, empty: {} })
export const getShipOrderList = (data: PageWanted & { type: 1 | 2 }) =>
  request<null, ShipOrder>('/transport/shipOrder/list', { data })
/** Ships with an order, and what they carry. */
export const getShipSelectList = selectList('/transport/shipOrder/shipSelectList')
