// What the office has handed out to each fitter, and the bills that he signs for it.
import { idOf, type Person } from '../company'
import { lately, textOf } from '../time'
import { kept, records, type World } from '../world'
import { officesOf } from './fitters'
import { type Backpack, itemOf } from './prices'

const backpacks = kept('gasBackpacks', () => new Map<string, Backpack>())
const START: [code: string, count: number][] = [
  ['BWG-100', 12],
  ['BWG-150', 6],
  ['BWG-200', 0],
  ['ZBF-15', 8],
  ['QF-15', 3],
]
export function backpackOf(world: World, id: string) {
  const own = backpacks(world).get(id) ?? new Map(START)
  backpacks(world).set(id, own)
  return own
}

export interface Bill {
  id: string
  fitterId: string
  no: string
  type: '派发' | '收回'
  addedAt: number
  confirmedAt?: number
  signUrl?: string
  remark: string
  lines: { code: string; count: number; serialNos?: string[] }[]
}
const SIGNED = '/res/plugin/vornelDigital/picture?text=签名&sign=1'
export const bills = records('gasBills', (): Bill[] => [
  {
    id: 'bill-open',
    fitterId: idOf('丁一'),
    no: 'PF202612300018',
    type: '派发',
    addedAt: lately(1.2),
    remark: '元旦期间备料',
    lines: [
      { code: 'BWG-200', count: 10 },
      { code: 'ZBF-15', count: 5, serialNos: ['ZB26120451', 'ZB26120452', 'ZB26120453', 'ZB26120454', 'ZB26120455'] },
    ],
  },
  ...['陈志远', '蔡明', '丁一'].flatMap((name, at): Bill[] => [
    {
      id: `bill-${at + 1}-1`,
      fitterId: idOf(name),
      no: `PF20261201000${at + 1}`,
      type: '派发',
      addedAt: lately(24),
      confirmedAt: lately(24),
      signUrl: SIGNED,
      remark: '',
      lines: START.filter(([, count]) => count).map(([code, count]) => ({ code, count })),
    },
    {
      id: `bill-${at + 1}-2`,
      fitterId: idOf(name),
      no: `SH20261215000${at + 1}`,
      type: '收回',
      addedAt: lately(13),
      confirmedAt: lately(13),
      signUrl: SIGNED,
      remark: '规格停用',
      lines: [{ code: 'QF-15', count: 2 }],
    },
  ]),
])
export const isOpen = ({ confirmedAt }: Bill) => confirmedAt === undefined
export const billsOf = (world: World, { id }: Person) => bills(world).filter(({ fitterId }) => fitterId === id)

/** The fitter has what it says from now on, or no longer. */
export function confirm(world: World, bill: Bill, signUrl: string) {
  const own = backpackOf(world, bill.fitterId)
  const sign = bill.type === '派发' ? 1 : -1
  for (const { code, count } of bill.lines) own.set(code, Math.max(0, (own.get(code) ?? 0) + sign * count))
  Object.assign(bill, { signUrl, confirmedAt: Date.now() })
}

export function billRow(bill: Bill, fitter: Person) {
  const { id, no, type, addedAt, confirmedAt, remark, signUrl, lines } = bill
  return {
    id,
    billNo: no,
    billTypeStr: type,
    status: isOpen(bill) ? 0 : 1,
    statusStr: isOpen(bill) ? '待确认' : '已确认',
    officeName: officesOf(fitter)[0]?.name,
    employeeName: fitter.name,
    addTime: textOf(addedAt),
    confirmTime: confirmedAt === undefined ? null : textOf(confirmedAt),
    remark,
    signUrl,
    detailCount: lines.length,
  }
}
export const billLines = ({ id, lines }: Bill) =>
  lines.map(({ code, count, serialNos = [] }, at) => ({
    id: `${id}-${at}`,
    itemName: itemOf(code)?.[1],
    itemTypeStr: '耗材',
    itemCode: code,
    quantity: count,
    unitName: itemOf(code)?.[3],
    serialNos,
    remark: '',
  }))

export const TOOLS = [
  ['GJ-0107', '燃气检漏仪', '台', 'JL-2024-0381'],
  ['GJ-0032', '管道压力计', '个', 'YL-2023-1120'],
  ['GJ-0215', '充电式电钻', '把', ''],
  ['GJ-0048', '防爆手电筒', '支', ''],
] as const
