// Car orders: one load of goods each, from a factory or a ship to a customer. The service computes all weights and money.
import { type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

type Text = string | null
type Figure = number | string | null
type Named = { name?: Text } | null

export interface CarOrder {
  id: string
  orderNum?: Text
  /** 1 bought, 2 sold from the dispatch on. */
  type?: number
  /** 2 is under way. */
  status?: number
  statusStr?: Text
  /** 1 a factory, 2 a ship. */
  goodsSourceType?: number
  goodsSourceId?: Text
  goodsSourceName?: Text
  goodsId?: Text
  goodsName?: Text
  /** Tonnes; prices are yuan per tonne. */
  factoryWeight?: Figure
  remainingWeight?: Figure
  buyingPrice?: Figure
  carNum?: Text
  driverUser?: Named
  customerId?: Text
  customerName?: Text
  /** The salesman. */
  businessManager?: Named
  area?: Text
  arrivalWeight?: Figure
  loss?: Figure
  salePrice?: Figure
  totalMoney?: Figure
  totalMoneyRemark?: Text
  freightPrice?: Figure
  freightMoney?: Figure
  addTime?: Text
  sellTime?: Text
  /** The year 1 stands for none. */
  deliverTime?: Text
  remark?: Text
  completedAttachList: string[]
  btnList?: OperateButton[] | null
}

const post = (path: string) => (data: object) => request(`/transport/carOrder/${path}`, { data })

export const addCarOrder = (data: {
  id: ''
  carId: string
  driverId: string
  goodsSourceType: number
  goodsSourceId: string
  goodsId: string
  factoryWeight: string
  customerId: string
  remark: string
  /** 0 by a manager, 1 by the driver. */
  creatorType: 0 | 1
}) => post('add')(data)

type Corrected =
  | 'goodsSourceType'
  | 'goodsSourceId'
  | 'goodsSourceName'
  | 'goodsId'
  | 'goodsName'
  | 'carNum'
  | 'buyingPrice'
  | 'factoryWeight'
  | 'addTime'
  | 'customerId'
  | 'customerName'
  | 'freightPrice'
  | 'salePrice'
  | 'arrivalWeight'
  | 'deliverTime'
  | 'totalMoney'
/**
 * What a correction sends: both sides, of which the service takes the one that is edited. Each has to be there, as the
 * service would forget what isn't.
 */
export type CarOrderEdit = { [Name in Corrected]: CarOrder[Name] } & {
  id: string
  /** As the order's `type`. */
  editType: string
  carId: ''
  /** On the total. */
  remark: string
}
export const editCarOrder = (data: CarOrderEdit) => post('edit')(data)

export const carOrderDispatchSubmit = (data: {
  id: string
  carNum: string
  customerId: string
  customerName: string
  salePrice: string
  remark: string
}) => post('dispatch')(data)
export const receiveCarOrder = (data: { id: string }) => post('receive')(data)
export const rejectCarOrder = (data: { id: string /** URI-encoded. */; reason: string; attachs: string[] }) =>
  post('reject')(data)
/** Moves goods, to a car with its driver (1) or to a ship (2). */
export const directionCarOrder = (data: {
  id: string
  type: number
  driverId: string
  carId: string
  shipId: string
  weight: string
}) => post('direction')(data)
export const deliverCarOrder = (data: { id: string; weight: string; customerId: string; attachs: string[] }) =>
  post('deliver')(data)
export const completedCarOrder = (data: { id: string; attachs: string[] }) => post('completed')(data)
export const carOrderSettlement = (data: { id: string; type?: number }) => post('settlement')(data)
export const carOrderCancel = (data: { id: string }) => post('cancel')(data)
export const carOrderDelete = (data: { id: string; type?: 1 }) => post('delete')(data)

export const getCarOrderDetail = (data: { id: string }) =>
  request<CarOrder>('/transport/carOrder/detail', { data, empty: { completedAttachList: [] }, keepsFigures: true })

const list = (path: string) => (data: PageWanted) =>
  request<null, CarOrder>(`/transport/carOrder/${path}`, { data, keepsFigures: true })
export const getRestockList = list('restockList')
export const getSellList = list('sellList')
export const getCarOrderNewList = list('newList')
export const getCarOrderUnreceivedList = list('unreceivedList')
export const getCarOrderIngList = list('ingList')
export const getCarOrderCompletedList = list('completedList')

/** How many orders the driver has of each kind. */
export interface CarOrderStatistics {
  new: number
  unreceived: number
  ing: number
  completed: number
}
export const getCarOrderStatistics = () =>
  request<CarOrderStatistics>('/transport/carOrder/statistics', {
    empty: { new: 0, unreceived: 0, ing: 0, completed: 0 },
  })

interface DayTrade {
  count: number
  money: number
}
export interface CarOrderChartData {
  dateList: string[]
  restorkList: DayTrade[]
  sellList: DayTrade[]
}
export const getCarOrderChartData = () =>
  request<CarOrderChartData>('/transport/carOrder/chartData', {
    empty: { dateList: [], restorkList: [{ count: 0, money: 0 }], sellList: [{ count: 0, money: 0 }] },
  })

const ALL = { offset: 0, limit: 10000 }
/** How the order stood after each correction. */
export interface EditRecord {
  operatorName?: Text
  factoryName?: Text
  goodsName?: Text
  buyingPrice?: Figure
  carNum?: Text
  factoryWeight?: Figure
  editTime?: Text
}
export const getEditRecordList = (data: { id: string; type: string }) =>
  request<null, EditRecord>('/transport/carOrder/editRecordList', { data: { ...data, ...ALL }, keepsFigures: true })

export interface DirectionRecord {
  carNum?: Text
  weight?: Figure
  remark?: Text
  addTime?: Text
}
export const getDirectionRecordList = (data: { id: string; type?: string }) =>
  request<null, DirectionRecord>('/transport/carOrder/directionRecordList', {
    data: { ...data, ...ALL },
    keepsFigures: true,
  })
