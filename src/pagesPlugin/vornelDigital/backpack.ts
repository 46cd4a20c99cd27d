/*
 * Turns tools, consumables and bills from the service into the titles and lines that cards show.
 * Each function only reads its argument and builds a new object. Missing values take one of two
 * ways: a line that always stands gets a dash or 0, while an optional one goes through `given` and
 * disappears.
 */
import type { Bill, BillLine, Consumable, Tool } from '@/api/vornelDigital'
import { $app } from '@/common/mapp'
import type { Card, CardLine } from '@/components/comm/card'

/** Something in the backpack, or a bill for it, as the lists show it. Not all have an id. */
export type BackpackRow = Card & { id?: string }
/**
 * Gives one line or none, to be spread into a list. Text of blanks only counts as missing; other
 * text is kept untrimmed.
 */
const given = (name: string, text?: string | null): CardLine[] => (text?.trim() ? [[name, text]] : [])
const time = (moment?: string | null) => $app.timeFormatter(moment)
const NONE = '-'

/**
 * A quantity of 0 is kept: with `quantity` 0 and `count` 5 the line says 0, since only null or
 * undefined moves on to `count`. An empty name, however, does give way to the next one.
 */
export const toolRow = ({
  id,
  toolName,
  name,
  toolCode,
  quantity,
  count,
  priceUnit,
  serialNo,
  dispatchTime,
}: Tool): BackpackRow => ({
  id,
  title: toolName || name || NONE,
  lines: [
    ['工具编码', toolCode || NONE],
    ['数量', `${quantity ?? count ?? 0}${priceUnit ?? ''}`],
    ...given('序列号', serialNo),
    ...given('派发时间', time(dispatchTime)),
  ],
})
export const consumableRow = (row: Consumable): BackpackRow => ({
  id: row.id,
  title: row.servicePriceName || row.name || NONE,
  lines: [...given('耗材编号', row.materialCode), ['数量', `${row.quantity ?? row.count ?? 0}${row.unitName ?? ''}`]],
})

export const titleOf = ({ billTypeStr }: Bill) => `${billTypeStr || NONE}单`
/**
 * A bill without a status, or with 0, is the active one and gets the warning tone. Without an id
 * there is no page to open, so the row cannot lead anywhere.
 */
export const billRow = (bill: Bill): BackpackRow => ({
  id: bill.id,
  title: titleOf(bill),
  status: bill.statusStr || NONE,
  tone: bill.status ? 'success' : 'warning',
  isActive: !bill.status,
  lines: [
    ['单号', bill.billNo || NONE],
    ['办事处', bill.officeName || NONE],
    ['明细数量', `${bill.detailCount ?? 0}项`],
    ['创建时间', time(bill.addTime)],
    ...given('确认时间', time(bill.confirmTime)),
    ...given('备注', bill.remark),
  ],
  ...(bill.id && { page: '/pagesPlugin/vornelDigital/myBackpackBillDetail', query: { id: bill.id } }),
})
/** One of the things that a bill is about. */
export const itemCard = (item: BillLine): Card => ({
  title: item.itemName || NONE,
  lines: [
    ['类型', item.itemTypeStr || NONE],
    ...given('编号', item.itemCode),
    ['数量', `${item.quantity ?? 0}${item.unitName ?? ''}`],
    ...given('序列号', item.serialNos?.join('，')),
    ...given('备注', item.remark),
  ],
})
export const billLines = (bill: Bill): CardLine[] => [
  ['单号', bill.billNo || NONE],
  ['办事处', bill.officeName || NONE],
  ['师傅', bill.employeeName || NONE],
  ['创建时间', time(bill.addTime)],
  ...given('确认时间', time(bill.confirmTime)),
  ...given('备注', bill.remark),
]
