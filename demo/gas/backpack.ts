// What the office has handed out to each fitter, and the bills that he signs for it.
import { idOf, type Person } from '../company'
import { lately, textOf } from '../time'
import { kept, records, type World } from '../world'
import { officesOf } from './fitters'
import { type Backpack, itemOf } from './prices'

export interface Bill {
  id: string
  fitterId: string
  no: string
  type: '派发' | '收回'
  addedAt: number
  /**
   * Its absence alone makes a bill open: `isOpen` looks at nothing else, and only bills that have
   * it count towards a backpack or the tools.
   */
  confirmedAt?: number
  signUrl?: string
  remark: string
  lines: { code: string; count: number; serialNos?: string[] }[]
}
const HANDED_OUT: Bill['lines'] = [
  { code: 'BWG-100', count: 12 },
  { code: 'BWG-150', count: 6 },
  { code: 'ZBF-15', count: 8 },
  { code: 'QF-15', count: 5 },
]
/**
 * A code listed here makes a bill's line a tool: `follow` leaves it out of the counts, and
 * `toolsOf` reads it from the signed bills instead.
 */
export const TOOLS = [
  ['GJ-0107', '燃气检漏仪', '台', 'JL-2024-0381'],
  ['GJ-0032', '管道压力计', '个', 'YL-2023-1120'],
  ['GJ-0215', '充电式电钻', '把', ''],
  ['GJ-0048', '防爆手电筒', '支', ''],
] as const
const toolOf = (code: string) => TOOLS.find(([one]) => one === code)
const SIGNED = '/res/plugin/vornelDigital/picture?text=签名&sign=1'
/**
 * Order matters here, as `backpackOf` replays the bills from first to last. QF-15 goes 5 - 2 = 3;
 * with the return first, it would stop at 0 and end at 5.
 */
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
  {
    id: 'bill-return',
    fitterId: idOf('丁一'),
    no: 'SH202612300007',
    type: '收回',
    addedAt: lately(1.3),
    remark: '规格停用',
    lines: [{ code: 'BWG-150', count: 2 }],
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
      lines: structuredClone(HANDED_OUT),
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
    {
      id: `bill-${at + 1}-tools`,
      fitterId: idOf(name),
      no: `PF20261005000${at + 1}`,
      type: '派发',
      addedAt: lately(90),
      confirmedAt: lately(90),
      signUrl: SIGNED,
      remark: '',
      lines: TOOLS.map(([code, , , serialNo]) => ({ code, count: 1, serialNos: serialNo ? [serialNo] : [] })),
    },
  ]),
])
export const isOpen = ({ confirmedAt }: Bill) => confirmedAt === undefined
export const billsOf = (world: World, { id }: Person) => bills(world).filter(({ fitterId }) => fitterId === id)

const backpacks = kept('gasBackpacks', () => new Map<string, Backpack>())
/**
 * Adds what was handed out and subtracts what was taken back, but never goes below 0: taking back
 * 7 of 5 leaves 0.
 */
function follow(backpack: Backpack, { type, lines }: Bill) {
  const sign = type === '派发' ? 1 : -1
  for (const { code, count } of lines.filter((one) => !toolOf(one.code)))
    backpack.set(code, Math.max(0, (backpack.get(code) ?? 0) + sign * count))
}
/** What the bills that were signed say, without what has been used since. */
export function backpackOf(world: World, id: string) {
  // The bills are replayed only on the first call for a fitter. Later calls give the same map,
  // which orders change as they use materials; a new replay would bring those back.
  const known = backpacks(world).get(id)
  if (known) return known
  const own: Backpack = new Map()
  for (const bill of bills(world)) if (bill.fitterId === id && !isOpen(bill)) follow(own, bill)
  backpacks(world).set(id, own)
  return own
}
/** The tools that the fitter has signed for. */
export const toolsOf = (world: World, id: string) =>
  bills(world)
    .filter((bill) => bill.fitterId === id && !isOpen(bill))
    .flatMap((bill) =>
      bill.lines.flatMap(({ code, count: quantity }) => {
        // A line that is no tool leaves `toolCode` undefined, and the empty list drops it from the
        // result.
        const [toolCode, toolName, priceUnit, serialNo] = toolOf(code) ?? []
        if (!toolCode) return []
        return { id: `${bill.id}-${code}`, toolCode, toolName, priceUnit, serialNo, quantity, time: bill.confirmedAt! }
      }),
    )
/** The fitter has what it says from now on, or no longer. */
export function confirm(world: World, bill: Bill, signUrl: string) {
  // This has to come before the bill gets its `confirmedAt`. Otherwise a backpack built just now
  // would already include the bill and count it twice: 10 of BWG-200 would become 20. The bill
  // must still be open, for the same reason.
  follow(backpackOf(world, bill.fitterId), bill)
  Object.assign(bill, { signUrl, confirmedAt: Date.now() })
}
/** Whoever takes over from a fitter gets what he carried, and its bills. */
export function passOn(world: World, from: string, to: string) {
  // Both backpacks are built before any bill changes hands. Built later, the receiver's would
  // replay the moved bills, and the loop would add the same counts again.
  const [left, own] = [backpackOf(world, from), backpackOf(world, to)]
  for (const [code, count] of left) own.set(code, (own.get(code) ?? 0) + count)
  left.clear()
  // Open bills move too, so the successor can sign them. Tools follow by this alone, since no
  // backpack counts them.
  for (const bill of bills(world)) if (bill.fitterId === from) bill.fitterId = to
}

/**
 * `officeName` is the fitter's first office in the order of `OFFICES`, and stays undefined if he
 * has none.
 */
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
  lines.map(({ code, count: quantity, serialNos = [] }, at) => {
    const [, toolName, toolUnit] = toolOf(code) ?? []
    // The price list comes first. The name and unit from `TOOLS` fill in only where it has none.
    const [, itemName = toolName, , unitName = toolUnit] = itemOf(code) ?? []
    const itemTypeStr = toolName ? '工具' : '耗材'
    // The position keeps ids apart even if a code appears twice on a bill: the second line of
    // `bill-open` is `bill-open-1`.
    return { id: `${id}-${at}`, itemName, itemTypeStr, itemCode: code, quantity, unitName, serialNos, remark: '' }
  })
