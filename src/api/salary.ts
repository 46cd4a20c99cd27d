/*
 * Describes payroll schemes, monthly batches, payslips and appeals, and makes the requests that
 * read and change them. Two builders, `post` and `list`, turn a path below /salary into a typed
 * function; `list` also drops filters that were left empty. Calls that pass `empty` to the request
 * are written out with their full path instead. Nothing is remembered between calls, so each one
 * carries the id of what it acts on.
 */
import { type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

/** What the user may see of the payroll; some deployments write the names with a capital. */
export type SalaryRight = 'canViewScheme' | 'canViewBatch' | 'canViewAppeal' | 'canViewSlip'
/**
 * A right may come as canViewSlip or as CanViewSlip, and either may be missing, so a reader has to
 * look under both names.
 */
export type SalaryConfig = Partial<Record<SalaryRight | Capitalize<SalaryRight>, boolean>>

/** What a scheme pays, or takes away. */
export interface SalaryItem {
  /** Empty until it is saved. */
  id: string
  /** Formulas name it by this. */
  code: string
  name: string
  /** 1 earnings, 2 withheld, 3 other. */
  groupType: number
  /** 1 a fixed amount, 2 a formula, 3 typed for each employee, 4 taken from the attendance. */
  itemType: number
  defaultAmount?: number | null
  formula?: string | null
  attendanceField?: string | null
  isDeduction: boolean
  sort: number
  visibleToEmployee: boolean
  includeInTotal: boolean
}
export interface SchemeRow {
  id: string
  name: string
  scopeText?: string
  isDefault?: boolean
  /** 1 enabled. */
  status?: number
  statusStr?: string
  version?: number | string
  remark?: string | null
  itemCount?: number
  createTime?: string
}
export interface Scheme extends SchemeRow {
  /** 1 everybody, 2 departments, 3 members. */
  scopeType?: number
  /**
   * Numbers may come in here, but SchemePayload takes strings alone, so they have to be converted
   * before a loaded scheme is sent back.
   */
  scopeIds: (string | number)[]
  items: SalaryItem[]
  btnList?: OperateButton[] | null
}
/** A scheme as it is sent. */
export interface SchemePayload {
  id: string
  name: string
  scopeType: number
  scopeIds: string[]
  isDefault: boolean
  remark: string
  items: SalaryItem[]
  /** Of the scheme that was edited. */
  version?: number | string
}

/** One month's payroll under one scheme. */
export interface BatchRow {
  id: string
  year?: number
  month?: number
  schemeName?: string
  schemeVersion?: number | string | null
  statusStr?: string
  totalCount?: number
  totalAmount?: number
  failedCount?: number
  unmatchedCount?: number
  rejectReason?: string | null
  submitTime?: string | null
  payTime?: string | null
}
export interface Batch extends BatchRow {
  approveTime?: string | null
  /** The totals by the items' codes. */
  summary?: Record<string, number | null> | null
  columns?: { code: string; name?: string }[] | null
  btnList?: OperateButton[] | null
}
export interface RecordItem {
  code: string
  name?: string
  amount?: number | null
  /** Before it was rounded. */
  originalAmount?: number | null
  rounded?: number | null
  groupTypeStr?: string
}
/** What one employee gets in a batch. */
export interface SalaryRecord {
  id: string
  userName?: string
  userAccount?: string
  depName?: string
  totalEarnings?: number
  totalDeduction?: number
  totalActual?: number
  confirmStatusStr?: string
  /** 1: somebody has to look at it. */
  warningStatus?: number
  warningStatusStr?: string
  warningReasonStr?: string
  warningReasons?: string[] | null
  fluctuationTip?: string
  items?: RecordItem[] | null
  btnList?: OperateButton[] | null
}
export interface ResultRow {
  userId?: string
  userName?: string
  userAccount?: string
  reason?: string
}
/**
 * Shared by generating and importing. Every field may be missing, and the counts come apart from
 * the lists, so a count is no promise that its rows are there.
 */
export interface ProcessingResult {
  successCount?: number
  failCount?: number
  unmatchedCount?: number
  msg?: string
  failList?: ResultRow[] | null
  unmatchedList?: ResultRow[] | null
}

export interface Payslip {
  id: string
  year?: number
  month?: number
  schemeName?: string
  totalActual?: number
  totalEarnings?: number
  totalDeduction?: number
  /** 0: not yet. */
  confirmStatus?: number
  confirmStatusStr?: string
  requireConfirm?: boolean
  items?: { code: string; name?: string; amount?: number; groupType?: number; groupTypeStr?: string }[] | null
}

/**
 * The value may be text, while `handleAppeal` takes a number as `resultStatus`; a chosen option
 * needs converting first.
 */
export interface StatusOption {
  name: string
  value: number | string
}
export interface Appeal {
  id: string
  userName?: string
  year?: number
  month?: number
  /** 1 and 2 open, 3 resolved, 4 rejected. */
  status?: number
  statusStr?: string
  oldStatus?: number
  content?: string
  /** Addresses of pictures. */
  attachments?: (string | null)[] | null
  attachmentCount?: number
  reply?: string | null
  replyTime?: string | null
  createTime?: string
  statusOptions?: StatusOption[] | null
}

/**
 * The id travels under different keys: schemes and appeals take `id`, batches `batchId`, records
 * and payslips `recordId`. Separate types let the compiler catch an id that is passed under the
 * wrong one.
 */
type ById = { id: string }
type OfBatch = { batchId: string }
type OfRecord = { recordId: string }
/**
 * Gives back the function that sends, so post<ById>('/scheme/copy') makes a call to
 * /salary/scheme/copy. The data is passed on unfiltered, empty strings included. T is null for
 * calls whose answer carries nothing of use. `post` and `list` must stand above the exports below,
 * which call them while the module loads.
 */
const post =
  <Data extends object, T = null>(path: string) =>
  (data: Data) =>
    request<T>(`/salary${path}`, { data })
/**
 * `withoutEmpty` is declared further down, which works because it is looked up only when the
 * returned function is called, after the module has loaded.
 */
const list =
  <Row, Filter = object>(path: string) =>
  (wanted: PageWanted & Filter) =>
    request<null, Row>(`/salary${path}`, { data: withoutEmpty(wanted) })
/**
 * Drops empty strings, null and undefined, and keeps 0 and false: { year: '', month: 3, status: 0
 * } becomes { month: 3, status: 0 }. The result is a new object, so the caller's filter stays as
 * it was.
 */
const withoutEmpty = (wanted: object) =>
  Object.fromEntries(Object.entries(wanted).filter(([, value]) => value !== '' && value != null))

/**
 * The answer may be null, so callers need a case for no configuration at all.
 */
export const getSalaryConfig = () => request<SalaryConfig | null>('/salary/config/get')

export const getSchemeList = list<SchemeRow, { keyword?: string }>('/scheme/list')
export const getSchemeDetail = (data: ById) =>
  request<Scheme>('/salary/scheme/get', { data, empty: { name: '', scopeIds: [], items: [] } })
/**
 * Adding and editing share one payload type, so `id` must be given here too; `version` may be left
 * out.
 */
export const addScheme = post<SchemePayload>('/scheme/add')
export const editScheme = post<SchemePayload>('/scheme/edit')
/** Status 0 leaves it as it is. */
export const setSchemeStatus = post<ById & { status: number; isDefault: boolean }>('/scheme/setStatus')
export const copyScheme = post<ById>('/scheme/copy')
export const deleteScheme = post<ById>('/scheme/delete')

/**
 * An empty string means that no year or month is chosen; `list` then leaves the key out of the
 * request.
 */
export interface Period {
  year?: number | ''
  month?: number | ''
}
export const getBatchList = list<BatchRow, Period & { schemeId?: string }>('/batch/list')
/**
 * Takes real numbers, so a Period, which may hold empty strings, has to be completed before it
 * fits.
 */
export const createBatch = post<{ year: number; month: number; schemeId: string }>('/batch/create')
export const getBatchDetail = (data: OfBatch) => request<Batch>('/salary/batch/get', { data, empty: {} })
/**
 * The batch id goes through the same filter as the keyword: an empty one would be dropped and the
 * request would name no batch.
 */
export const getBatchRecordList = list<SalaryRecord, OfBatch & { keyword?: string }>('/batch/recordList')
export const generateBatch = post<OfBatch, ProcessingResult | null>('/batch/generate')
/**
 * Takes the address of a file, not its contents, so the file must have been stored beforehand.
 */
export const importBatchRecords = post<OfBatch & { url: string }, ProcessingResult | null>('/batch/import')
/**
 * Only builds a path and requests nothing; fetching the template is up to the caller.
 */
export const getBatchImportTemplateUrl = (batchId: string) => `/salary/batch/importTemplate?batchId=${batchId}`
export const submitBatch = post<OfBatch>('/batch/submit')
/**
 * Passing and rejecting share this call, told apart by `pass`. The type wants a reason either way,
 * so a pass without one gives an empty string.
 */
export const approveBatch = post<OfBatch & { pass: boolean; reason: string }>('/batch/approve')
export const payBatch = post<OfBatch>('/batch/pay')
export const resendBatchNotice = post<OfBatch>('/batch/resendNotice')
export const archiveBatch = post<OfBatch>('/batch/archive')
export const deleteBatch = post<OfBatch>('/batch/delete')
/** Answers the address of the file. */
export const exportBatchRecords = post<OfBatch, string | null>('/batch/export')
/**
 * Changes a single item of a single record, so correcting two items takes two calls.
 */
export const editBatchRecord = post<OfRecord & { itemCode: string; amount: number; remark: string }>(
  '/batch/editRecord',
)
export const confirmBatchWarning = post<OfRecord>('/batch/confirmWarning')

export const getSlipList = list<Payslip>('/slip/list')
export const getSlipDetail = (data: OfRecord) => request<Payslip>('/salary/slip/get', { data, empty: {} })
export const confirmSlip = post<OfRecord>('/slip/confirm')

/**
 * The addresses must be plain strings, whereas an Appeal that was read may hold nulls among its
 * own.
 */
export const submitSalaryAppeal = post<OfRecord & { content: string; attachments: string[] }>('/appeal/submit')
/**
 * The record id is optional; left out or empty, it doesn't narrow the list.
 */
export const getMyAppealList = list<Appeal, Partial<OfRecord>>('/appeal/myList')
export const getMyAppealDetail = post<ById, Appeal>('/appeal/myGet')
/**
 * An empty status is dropped like an empty keyword, but a status of 0 would be sent as a filter.
 */
export const getAppealList = list<Appeal, Period & { keyword?: string; status?: number | string }>('/appeal/list')
export const getAppealDetail = (data: ById) => request<Appeal>('/salary/appeal/get', { data, empty: {} })
/**
 * `oldStatus` is optional and separate from `resultStatus`, the status that the appeal is to get.
 */
export const handleAppeal = post<ById & { resultStatus: number; reply: string; oldStatus?: number }>('/appeal/handle')
