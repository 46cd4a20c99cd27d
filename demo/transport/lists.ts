// What transport orders are made of: who drives what, from where, for whom. No page adds any of it: each company begins
// with these.
import { find } from '../answer'
import { idOf } from '../company'
import { atWork, chosenPerson } from '../people'
import { kept, type World } from '../world'

interface Named {
  id: string
  name: string
}
const list = (kind: string, names: string) =>
  kept(`transport-${kind}`, () => names.split('、').map((name, at): Named => ({ id: `${kind}-${at + 1}`, name })))

export const cars = list(
  'car',
  '沪A·32K18、沪A·58M27、沪B·11D90、沪B·76F35、苏E·20T66、苏E·83N12、浙F·45R08、浙F·69W51',
)
export const ships = list('ship', '远泊801、远泊806、江顺12、江顺15、海达3号、海达7号、临江之星、东湾拓荒者')
export const ports = list('port', '东湾港、临江码头、北塘港、南渡码头')
export const factories = list('factory', '青石湾采石场、江口砂石厂、白鹭建材厂、云台山矿业')

interface Goods extends Named {
  /** Yuan per tonne, as the factories sell it. */
  price: number
}
export const goods = kept('transport-goods', () =>
  (
    [
      ['中砂 2.5mm', 86],
      ['机制砂 0-5mm', 72],
      ['碎石 10-20mm', 68],
      ['碎石 20-31.5mm', 64],
      ['石粉', 41],
    ] as const
  ).map(([name, price], at): Goods => ({ id: `goods-${at + 1}`, name, price })),
)

interface Customer extends Named {
  /** The salesman. */
  managerId: string
  area: string
  freightPrice: number
}
export const customers = kept('transport-customers', () =>
  (
    [
      ['城东搅拌站', '许晴', '浦东', 18],
      ['新港混凝土', '许晴', '浦东', 21],
      ['宏途路桥第三项目部', '傅国强', '嘉定', 26],
      ['金沙湾二期工地', '沈悦', '奉贤', 30],
      ['沪西预制构件厂', '傅国强', '青浦', 28],
      ['滨海大道工程部', '曾志伟', '南汇', 32],
      ['华新管桩', '沈悦', '青浦', 27],
      ['崇明环岛公路', '曾志伟', '崇明', 45],
    ] as const
  ).map(([name, manager, area, freightPrice], at): Customer => {
    return { id: `customer-${at + 1}`, name, managerId: idOf(manager), area, freightPrice }
  }),
)

/** 1 the company's own cars, 2 hired ones, 3 ships. By the person who drives. */
export type DriverType = 1 | 2 | 3
export const drivers = kept(
  'transport-drivers',
  () =>
    new Map<string, DriverType>([
      [idOf('陈志远'), 1],
      [idOf('田野'), 1],
      [idOf('范思哲'), 1],
      [idOf('任我行'), 2],
      [idOf('姜大卫'), 3],
      [idOf('吕梁'), 3],
    ]),
)
/** Everybody does, outside of the demo company. */
export const drives = (world: World, id: string, types: DriverType[] = [1, 2, 3]) =>
  !world.hasSamples || types.some((type) => type === drivers(world).get(id))
export const driversAtWork = (world: World, types?: DriverType[]) =>
  atWork(world).filter(({ id }) => drives(world, id, types))

/** The driver whom a form names. */
export function driverWith(world: World, id?: string, types?: DriverType[]) {
  const missing = '请选择司机'
  return find(driversAtWork(world, types), chosenPerson(world, id, missing).id, missing)
}

export const nameOf = (list: Named[], id: string) => list.find((one) => one.id === id)?.name ?? ''
