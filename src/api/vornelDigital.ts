// The orders of a gas utility's fitters, what they use and sell, and how customers pay.
import { byPage, type Empty, type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

/** What is installed or sold. There is no 8. */
export type InstallationType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 9

/** How many orders there are on each tab of a list. */
export interface OrderCounts {
  pendingAccept?: number
  inProcess?: number
  completed?: number
  unresolved?: number
  pendingCorrection?: number
  correctionCompleted?: number
}

interface OrderState {
  id: string
  /** 1 waits for a fitter, 2 accepted, 3 rejected, 4 visit registered, 5 done, 6 unresolved, 10 and 11 corrections. */
  orderStatus: number
  /** What the fitter has found at the customer's; 0 for nothing. */
  abnormalStatus?: number | null
  abnormalStatusStr?: string | null
  auditFailureReason?: string | null
  correctionReason?: string | null
  installUser?: { name?: string | null } | null
  /** 0001-01-01 stands for none. */
  completionTime?: string | null
  detailedAddress?: string | null
  companyName?: string | null
  certificationCompanyName?: string | null
}

export interface OrderRow extends OrderState {
  dispatchTime?: string | null
  acceptTime?: string | null
  city?: string | null
  community?: string | null
  floor?: string | null
}

/** What was used on an order. */
export interface StoredMaterial {
  id: string
  servicePriceId: string
  serviceName: string
  unitPrice: number
  priceUnit: string
  quantity: number
  payableAmount?: number
  /** On safety devices: 1 for the stove, 2 for the water heater. */
  materialType?: number
}

/** An order. Each kind has more: its own fields, and lists of pictures. */
export interface GasOrder extends OrderState {
  accountNumber?: string | null
  userName?: string | null
  responsiblePerson?: string | null
  contactPhoneNumber?: string | null
  abnormalReason?: string | null
  installationMaterialList: StoredMaterial[]
  clientBtnList: OperateButton[]
  /** On safety devices: 1 built-in stove, 2 table-top stove, 0 none. */
  gasMaterialType?: number | null
}
const ORDER: Empty<GasOrder> = { installationMaterialList: [], clientBtnList: [] }

/** Something with its price, as a list offers it. */
export interface Price {
  id: string
  serviceName: string
  unitPrice: number
  priceUnit: string
  materialCode?: string
  /** It comes out of the fitter's backpack. */
  enableBackpack?: boolean
  backpackQuantity?: number
  isPriceEditable?: boolean
}
/** What a form sends of it: materials that are stored by now go with their `recordId`. */
export interface Material extends Price {
  recordId?: string
  /** As typed. */
  quantity: number | string
  payableAmount?: number
}

/** What there is to pay, as the service answers a form. */
export interface Due {
  paymentTransactionId?: string
  needPayMoney?: number
  enableOnlinePay?: boolean
  /** The customer is to follow the utility's official account first. */
  payBeforeNeedSubscribeOfficialAccount?: boolean
  wechatQrCode?: string
  orderId?: string
  installationType?: InstallationType
}
type Sent = object

// Safety devices have endpoints of their own.

export interface SafeOrderFilter {
  key: string
  county: string
  community: string
  floor: string
}
/** `type`: the tab, from 1. */
export const getVornelDigitalSafeOrderList = (wanted: PageWanted & SafeOrderFilter & { type: number }) =>
  request<null, OrderRow>('/plugin/vornelDigital/safeOrder/myList', { data: byPage(wanted) })
export const getVornelDigitalSafeOrderCount = (data: SafeOrderFilter) =>
  request<OrderCounts>('/plugin/vornelDigital/safeOrder/myCount', { data })
export const getVornelDigitalSafeOrderDetail = (data: { id: string }) =>
  request<GasOrder>('/plugin/vornelDigital/safeOrder/detail', { data, empty: ORDER })
export const vornelDigitalSafeOrderAccept = (data: { id: string }) =>
  request('/plugin/vornelDigital/safeOrder/accept', { data })
export const vornelDigitalSafeOrderProcess = (data: Sent) =>
  request('/plugin/vornelDigital/safeOrder/process', { data })
export const vornelDigitalSafeOrderComplete = (data: Sent) =>
  request<Due | null>('/plugin/vornelDigital/safeOrder/complete', { data })
export const vornelDigitalSafeOrderCorrection = (data: Sent) =>
  request('/plugin/vornelDigital/safeOrder/correction', { data })
export const vornelDigitalSafeOrderSubmit = (data: Sent) =>
  request<Due | null>('/plugin/vornelDigital/safeOrder/submit', { data })

// All other kinds share theirs, and name the kind.

interface OfKind {
  id: string
  installationType: InstallationType
}
type WorkOrderFilter = { key: string; InstallationType: InstallationType }
export const getVornelDigitalWorkOrderList = (wanted: PageWanted & WorkOrderFilter & { type: number }) =>
  request<null, OrderRow>('/plugin/vornelDigital/workOrder/myList', { data: byPage(wanted) })
export const getVornelDigitalWorkOrderCount = (data: WorkOrderFilter) =>
  request<OrderCounts>('/plugin/vornelDigital/workOrder/myCount', { data })
export const getVornelDigitalWorkOrderDetail = (data: OfKind) =>
  request<GasOrder>('/plugin/vornelDigital/workOrder/detail', { data, empty: ORDER })
export const vornelDigitalWorkOrderAccept = (data: OfKind) =>
  request('/plugin/vornelDigital/workOrder/accept', { data })
export const vornelDigitalWorkOrderProcess = (data: Sent) =>
  request('/plugin/vornelDigital/workOrder/process', { data })
export const vornelDigitalWorkOrderComplete = (data: Sent) =>
  request<Due | null>('/plugin/vornelDigital/workOrder/complete', { data })
export const vornelDigitalWorkOrderCorrection = (data: Sent) =>
  request('/plugin/vornelDigital/workOrder/correction', { data })

// What is entered in one go: a new order, or work that is done already.

const submit = (path: string) => (data: Sent) => request<Due | null>(`/plugin/vornelDigital/${path}`, { data })
export const vornelDigitalAlarmSystemInstallationSubmit = submit('alarmSystemInstallationSubmit')
export const vornelDigitalDetectorCalibrationSubmit = submit('detectorCalibrationSubmit')
export const vornelDigitalFlameoutProtectionInstallationSubmit = submit('flameoutProtectionInstallationSubmit')
export const vornelDigitalGasCombustionApplianceInstallationSubmit = submit('gasCombustionApplianceInstallationSubmit')
export const exProofAxialFanInstallationSubmit = submit('exProofAxialFanInstallationSubmit')
export const vornelDigitalResidentialMeterReplacementSubmit = submit('residentialMeterReplacementSubmit')
export const vornelDigitalInsuranceSaleSubmit = submit('insuranceSaleSubmit')
/** Corrects the materials of an order after the work. */
export const vornelDigitalAdditionalMaterial = submit('additionalMaterial')

/** What the user may add. */
export const vornelDigitalGetConfig = () =>
  request<{ permissionList: { name: string }[] }>('/plugin/vornelDigital/config', { empty: { permissionList: [] } })

/** 1 gas, 2 premises, 3 kind of customer, 4 stove, 5 product, 6 inlet of a meter, 7 kind of household. */
export type DictionaryType = 1 | 2 | 3 | 4 | 5 | 6 | 7
export const getDictionaryItem = (data: { type: DictionaryType }, loadingText?: string) =>
  request<{ text: string; value: string | number }[]>(
    '/plugin/vornelDigital/dictionary',
    { data, empty: [] },
    loadingText,
  )

export interface Office {
  id: number
  name: string
}
export const getMyOfficeList = (loadingText?: string) =>
  request<Office[]>('/plugin/vornelDigital/myOfficeList', { data: {}, empty: [] }, loadingText)

interface Prices {
  id: string
  name: string
  serviceList?: Price[] | null
}
/** Two levels, no more. */
export interface PriceCategory extends Prices {
  children?: Prices[] | null
}
export const GetServiceListByInstallationType = (data: {
  installationType: string
  orderId: string
  officeId?: number
}) => request<PriceCategory[]>('/plugin/vornelDigital/serviceList', { data, empty: [] })

/** Stores a signature, given as a picture in an address, and answers where it lies. */
export const vornelDigitalSignVerify = (data: { sign: string }) =>
  request<string>('/plugin/vornelDigital/signVerify', { data })
export const vornelDigitalAddressAutocomplete = (data: { address: string }) =>
  request<{ name: string }[]>('/plugin/vornelDigital/addressAutocomplete', { data, empty: [] })

// Payment

/** As the service writes it: "45.50". */
type Yuan = string | number
export interface PaymentSummary {
  orderData: {
    accountNumber?: string | null
    userName?: string | null
    contactPhoneNumber?: string | null
    detailedAddress?: string | null
  }
  payQrCode?: string
  materialList: { serviceName: string; quantity: number; priceUnit: string; totalAmount: Yuan }[]
  receivableAmount?: Yuan
  discountMoney?: Yuan
  /** Paid before the work. */
  deposit?: Yuan
  /** All that was paid, the deposit included. */
  payableAmount?: Yuan
  needPayMoney?: Yuan
  paymentTransactionId?: string
}
const SUMMARY = { empty: { orderData: {}, materialList: [] } satisfies Empty<PaymentSummary>, keepsFigures: true }

/** 1 WeChat, 2 Alipay. */
export type PaymentMethod = 1 | 2
type Paying = Pick<Due, 'paymentTransactionId' | 'orderId' | 'installationType'> & { paymentMethod: PaymentMethod }
export const vornelDigitalGetPayData = (data: Paying) =>
  request<PaymentSummary>('/plugin/vornelDigital/pay/info', { data, ...SUMMARY })
/** 100 paid, 102 not yet. */
export const vornelDigitalGetPayResult = (data: { paymentTransactionId: string }) =>
  request('/plugin/vornelDigital/pay/result', { data })
export const vornelDigitalCancelPay = (data: { paymentTransactionId: string }) =>
  request('/plugin/vornelDigital/pay/cancel', { data })
/** Why the customer doesn't want to follow the official account. */
export const vornelDigitalRejectScanSubmit = (data: { reason: string; paymentTransactionId: string }) =>
  request('/plugin/vornelDigital/pay/rejectScanSubmit', { data })

/** The customer's own side, without an account. */
export const vornelDigitalCustomerGetPayInfo = (data: { traceNo: string }) =>
  request<PaymentSummary>('/comm/easyPay/payInfo', { data, ...SUMMARY })
/** Answers what WeChat wants to know, as JSON. */
export const vornelDigitalCustomerWechatPay = (data: { weChatCode: string; traceNo: string }) =>
  request<string>('/comm/easyPay/wechatPay', { data })

// The fitter's backpack: what the office has handed out, and the bills that say so.

interface Stock {
  id?: string
  servicePriceId?: string
  officeServicePriceId?: string
  name?: string | null
  quantity?: number | null
  count?: number | null
}
export interface Tool extends Stock {
  toolName?: string | null
  toolCode?: string | null
  priceUnit?: string | null
  serialNo?: string | null
  dispatchTime?: string | null
}
export interface Consumable extends Stock {
  servicePriceName?: string | null
  materialCode?: string | null
  unitName?: string | null
}
export interface Bill {
  id: string
  billNo?: string | null
  billTypeStr?: string | null
  /** 0 waits for the fitter's signature. */
  status: number
  statusStr?: string | null
  officeName?: string | null
  employeeName?: string | null
  addTime?: string | null
  confirmTime?: string | null
  remark?: string | null
  signUrl?: string | null
  detailCount?: number | null
}
export interface BillLine {
  id: string
  itemName?: string | null
  itemTypeStr?: string | null
  itemCode?: string | null
  quantity?: number | null
  unitName?: string | null
  serialNos: string[] | null
  remark?: string | null
}
export const getVornelDigitalMyBackpackToolList = (wanted: PageWanted) =>
  request<null, Tool>('/plugin/vornelDigital/myBackpack/tool/list', { data: byPage(wanted) })
export const getVornelDigitalMyBackpackConsumableList = (wanted: PageWanted) =>
  request<null, Consumable>('/plugin/vornelDigital/myBackpack/consumable/list', { data: byPage(wanted) })
export const getVornelDigitalMyInventoryBillList = (wanted: PageWanted) =>
  request<null, Bill>('/plugin/vornelDigital/myBackpack/bill/list', { data: byPage(wanted) })
export interface BillDetail extends Bill {
  detailList: BillLine[]
}
export const getVornelDigitalMyInventoryBillDetail = (data: { id: string }) =>
  request<BillDetail>('/plugin/vornelDigital/myBackpack/bill/detail', {
    data,
    empty: { detailList: [] },
  })
export const vornelDigitalConfirmInventoryBill = (data: { id: string; signUrl: string }) =>
  request('/plugin/vornelDigital/myBackpack/bill/confirm', { data })
