// Transport orders as the service keeps them. Weights are tonnes, prices yuan per tonne, moments milliseconds.

export const WAITING = 0
export const SENT = 1
export const UNDERWAY = 2
export const COMPLETED = 3
export const SETTLED = 4
export const CANCELLED = 5
export const CAR_STATES = ['待派车', '待接收', '进行中', '已完成', '已结算', '已取消']

export interface CarOrder {
  id: string
  orderNum: string
  status: number
  creatorId: string
  /** Who has dispatched it, and hears what becomes of it. */
  managerId: string
  driverId: string
  carId: string
  /** 1 a factory, 2 a ship with its order. */
  sourceType: 1 | 2
  sourceId: string
  goodsId: string
  factoryWeight: number
  buyingPrice: number
  /** Its load came off another car, whose order has bought it. */
  fromId?: string
  customerId: string
  salePrice: number
  freightPrice: number
  /** 0 until it has arrived. */
  arrivalWeight: number
  addedAt: number
  /** 0 until then, as the moments below. */
  soldAt: number
  /** Planned, until it has arrived. */
  deliveredAt: number
  settledAt: number
  /** Typed in place of the one that follows from price and weight. */
  total?: number
  totalRemark: string
  remark: string
}

/** What isn't known of an order when it begins. */
export const UNKNOWN = {
  status: WAITING,
  managerId: '',
  customerId: '',
  salePrice: 0,
  freightPrice: 0,
  arrivalWeight: 0,
  soldAt: 0,
  deliveredAt: 0,
  settledAt: 0,
  totalRemark: '',
  remark: '',
} satisfies Partial<CarOrder>

/** Part of a load that went to another car or onto a ship. */
export interface Move {
  orderId: string
  /** The ship's order. */
  shipOrderId?: string
  carNum: string
  weight: number
  remark: string
  time: number
}

export const FACTORY = 1
export const OWN = 2
export const LOADING = 1
export const DISCHARGED = 4
export const SHIP_STATES = ['', '装船报港', '装船完成', '卸船报港', '卸船完成']

export interface ShipOrder {
  id: string
  /** Loaded at a factory, or by the company's own cars. */
  type: 1 | 2
  status: number
  isSettled: boolean
  addedAt: number
  shipId: string
  driverId: string
  factoryId: string
  portId: string
  goodsId: string
  /** Loaded at the factory; what cars bring comes on top. */
  factoryWeight: number
  buyingPrice: number
  shippingPrice: number
  carTransportPrice: number
  loadedMoney: number
  dischargeMoney: number
  remark: string
}
