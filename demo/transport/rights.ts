// Who manages transport, and what each of them sees and may add. Whoever else has a part in it drives.
import type { TransportConfig, TransportMenu } from '../../src/api/transport'
import { type Call, stop } from '../answer'
import { idOf, type Person } from '../company'
import { atWork, leads } from '../people'
import type { World } from '../world'
import { drives } from './lists'

/**
 * Children come as pairs of name and title, and keep the order in which they are given.
 */
const menu = (name: string, title: string, icon: string, children: [string, string][]): TransportMenu => ({
  name,
  title,
  icon: `qvi qvi-${icon}`,
  children: children.map(([name, title]) => ({ name, title })),
})
const CARS = menu('carOrderManage', '汽运单', 'transport', [
  ['carOrderRestockManage', '进货'],
  ['carOrderSellManage', '出货'],
])
const SHIPS = menu('shipOrderManage', '船运单', 'ship', [
  ['shipOrderFactoryManage', '厂家装船'],
  ['shipOrderSelfManage', '自运装船'],
])
export const ADD_CAR = 'Transport_CarOrder_RestockManage_Add'
/**
 * Indexed by the type of a ship order, 1 or 2; the blank at 0 keeps the places right and is cut
 * off where the rights are listed.
 */
export const ADD_SHIP = ['', 'Transport_ShipOrder_FactoryManage_Add', 'Transport_ShipOrder_SelfManage_Add']

interface Part {
  menus: TransportMenu[]
  adds: string[]
}
const ALL: Part = { menus: [CARS, SHIPS], adds: [ADD_CAR, ...ADD_SHIP.slice(1)] }
/** The manager of sales only looks after car orders, the one of finance only reads the board. */
const PARTS = new Map<string, Part>([
  [idOf('陈志远'), ALL],
  [idOf('汪洋'), ALL],
  [idOf('邓超'), { menus: [CARS], adds: [] }],
  [idOf('薛宝珍'), { menus: [], adds: [] }],
])
/** A new company is run by its founder. */
const partOf = (world: World, me: Person) => (world.hasSamples ? PARTS.get(me.id) : leads(world, me) ? ALL : undefined)

/**
 * Having a part is enough, even one without menus, so this can be true where both checks for cars
 * and ships are false.
 */
export const isManager = (world: World, me: Person) => !!partOf(world, me)
/**
 * The menu is looked up by identity, so a part has to hold the shared constants and not copies of
 * them.
 */
const seen = (world: World, me: Person, menu: TransportMenu) => !!partOf(world, me)?.menus.includes(menu)
export const managesCars = (world: World, me: Person) => seen(world, me, CARS)
export const managesShips = (world: World, me: Person) => seen(world, me, SHIPS)
export const carManagers = (world: World) =>
  atWork(world)
    .filter((one) => managesCars(world, one))
    .map(({ id }) => id)

/**
 * Relies on the stop to end the request; callers go on without looking at a result. Someone
 * without any part is stopped as well.
 */
export function needToAdd({ world, me }: Call, right: string) {
  if (!partOf(world, me)?.adds.includes(right)) stop('您没有添加该订单的权限')
}

export function configOf(world: World, me: Person): TransportConfig {
  const part = partOf(world, me)
  const isDriver = drives(world, me.id)
  // Two flags in one number: a manager who also drives gets 1 + 2 = 3, and somebody who does
  // neither gets 0.
  return {
    role: (part ? 1 : 0) + (isDriver ? 2 : 0),
    permissionList: (part?.adds ?? []).map((name) => ({ name })),
    menus: part?.menus ?? [],
    driverId: isDriver ? me.id : null,
  }
}
