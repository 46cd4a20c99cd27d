// What may be used or sold on each kind of order, and for how much.
import type { InstallationType, PriceCategory } from '../../src/api/vornelDigital'
import { cents } from '../numbers'
import { TYPES } from './record'

/** `stocked`: it comes out of the fitter's backpack. `isOpen`: the fitter says what it costs. */
type Item = [code: string, name: string, price: number, unit: string, more?: { stocked?: true; isOpen?: true }]
/**
 * A category holds its items directly or in named groups, one level deep. Whoever reads it has to
 * tell the two apart with `Array.isArray`.
 */
type List = Record<string, Item[] | Record<string, Item[]>>

/**
 * `as const` keeps the type at `true`; as a plain boolean it wouldn't fit into `Item`.
 */
const stocked = { stocked: true } as const
const PIPES: Item[] = [
  ['BWG-100', '不锈钢波纹管 1米', 45, '根', stocked],
  ['BWG-150', '不锈钢波纹管 1.5米', 58, '根', stocked],
  ['BWG-200', '不锈钢波纹管 2米', 72, '根', stocked],
]
const VALVES: Item[] = [
  ['ZBF-15', '管道燃气自闭阀 DN15', 128, '个', stocked],
  ['QF-15', '燃气专用球阀 DN15', 36, '个', stocked],
  ['JT-15', '三通接头 DN15', 12.5, '个'],
]
/**
 * A price of 0 is a real price here: the item is listed and can be chosen like the others.
 */
const LABOUR: Item[] = [
  ['RG-01', '上门安装服务', 30, '次'],
  ['RG-02', '旧管拆除', 10, '次'],
  ['MF-01', '政府补贴安全装置', 0, '套'],
]

const WIRING: Item[] = [
  ['XL-01', '阻燃屏蔽线', 35.8, '米'],
  ['XL-02', '镀锌穿线管', 9.8, '米'],
]
/** Each job is another one: the fitter says what it costs. */
const BY_SIZE: Item[] = [['RG-10', '设备安装调试', 200, '次', { isOpen: true }]]

/**
 * The order of the entries matters: `priceList` builds the ids of categories from their positions,
 * and the sample orders take the first items.
 */
export const PRICES: Partial<Record<InstallationType, List>> = {
  [TYPES.alarm]: {
    报警设备: {
      探测器: [
        ['TC-01', '可燃气体探测器', 320, '只'],
        ['TC-02', '防爆型可燃气体探测器', 480, '只'],
      ],
      控制器: [['KZ-04', '四路报警控制器', 860, '台']],
      联动设备: [['DCF-50', '紧急切断电磁阀 DN50', 650, '个']],
    },
    线路: WIRING,
    人工服务: [...BY_SIZE, ...LABOUR],
  },
  [TYPES.flameout]: {
    熄保装置: [
      ['XB-01', '熄火保护装置 单眼灶', 260, '套'],
      ['XB-02', '熄火保护装置 大锅灶', 390, '套'],
    ],
    管件: { 波纹管: PIPES, 阀门与接头: VALVES },
    人工服务: [...BY_SIZE, ...LABOUR],
  },
  [TYPES.meter]: {
    计量表具: [
      ['MB-G25', '物联网燃气表 G2.5', 380, '只'],
      ['MB-G4', '物联网燃气表 G4', 460, '只'],
    ],
    人工服务: LABOUR,
  },
  [TYPES.appliance]: { 管件与阀门: { 波纹管: PIPES, 阀门与接头: VALVES }, 人工服务: LABOUR },
  [TYPES.safety]: { 管件与阀门: { 波纹管: PIPES, 阀门与接头: VALVES }, 人工服务: LABOUR },
  [TYPES.insurance]: {
    燃气保险: [
      ['BX-1', '居民燃气意外险 一年期', 50, '份'],
      ['BX-3', '居民燃气意外险 三年期', 135, '份'],
    ],
  },
  [TYPES.fan]: {
    防爆设备: [
      ['FJ-300', '防爆轴流风机 300', 980, '台'],
      ['FJ-400', '防爆轴流风机 400', 1260, '台'],
      ['PDX-01', '防爆配电箱', 720, '台'],
      ['FBD-20', '防爆灯 20W', 160, '盏'],
    ],
    线路: WIRING,
    人工服务: [...BY_SIZE, ...LABOUR],
  },
}

const DEARER = 1.1
/** Each office has prices of its own, and its own ids for them. */
const idIn = (officeId: number, code: string) => `price-${officeId}-${code}`
/**
 * 'price-2-BWG-100' becomes 'BWG-100'. Text without such a beginning comes back unchanged, so the
 * result alone doesn't prove that the id was valid.
 */
const codeOf = (priceId: string) => priceId.replace(/^price-\d+-/, '')
/**
 * Office 1 pays the listed price, the others a tenth more: 45 becomes 49.5. The bare product is
 * 49.50000000000001, hence `cents`.
 */
const priceIn = (officeId: number, price: number) => cents(price * (officeId === 1 ? 1 : DEARER))

const itemsOf = (list: List) =>
  Object.values(list).flatMap((one) => (Array.isArray(one) ? one : Object.values(one).flat()))
/**
 * Pipes and labour appear under several kinds, but each code ends up here once. A code must
 * therefore mean the same item everywhere, as a later one would replace it.
 */
const ITEMS = new Map(Object.values(PRICES).flatMap((list) => itemsOf(list).map((item) => [item[0], item] as const)))

/** How many of them the fitter carries, by code. */
export type Backpack = Map<string, number>
/**
 * The backpack is asked by code, without the office, so the quantity is the same whichever
 * office's prices are shown. A code it doesn't hold counts as 0.
 */
const shown = (officeId: number, [code, serviceName, price, priceUnit, more]: Item, backpack: Backpack) => ({
  id: idIn(officeId, code),
  materialCode: code,
  serviceName,
  unitPrice: priceIn(officeId, price),
  priceUnit,
  enableBackpack: !!more?.stocked,
  backpackQuantity: backpack.get(code) ?? 0,
  isPriceEditable: !!more?.isOpen,
})

/**
 * A kind without prices gives an empty list.
 */
export const priceList = (type: InstallationType, officeId: number, backpack: Backpack): PriceCategory[] =>
  Object.entries(PRICES[type] ?? {}).map(([name, content], at) => {
    const items = (list: Item[]) => list.map((item) => shown(officeId, item, backpack))
    const category = { id: `${type}-${at}`, name }
    // Direct items come with `children` null, grouped ones with an empty `serviceList`, so a
    // reader finds the items in one place or the other.
    if (Array.isArray(content)) return { ...category, serviceList: items(content), children: null }
    const children = Object.entries(content).map(([name, list], index) => {
      return { id: `${type}-${at}-${index}`, name, serviceList: items(list) }
    })
    return { ...category, serviceList: [], children }
  })

/** What stands behind the id of a price, whatever a form says of it. */
export function priced(priceId: string, officeId: number) {
  const code = codeOf(priceId)
  const item = ITEMS.get(code)
  // The whole id is built again and compared, so one of another office is turned down:
  // 'price-1-BWG-100' has a known code, but for office 2 it would have to be 'price-2-BWG-100'.
  // The result is then undefined, which callers must handle.
  if (!item || priceId !== idIn(officeId, code)) return
  const [, serviceName, price, priceUnit, more] = item
  // `stocked` and `isOpen` are there only for items that have them.
  return { code, serviceName, priceUnit, unitPrice: priceIn(officeId, price), ...more }
}
/**
 * Gives the entry as listed, with the price before any office's surcharge.
 */
export const itemOf = (code: string) => ITEMS.get(code)
