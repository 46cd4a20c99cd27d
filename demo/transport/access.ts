// Who may do something with a car order now, and who hears of it.
import { type Call, find, stop } from '../answer'
import { attach, filesNamed } from '../files'
import { notify } from '../messages'
import { hasLeft } from '../people'
import type { World } from '../world'
import { goods, nameOf } from './lists'
import { CAR_STATES, type CarOrder } from './record'
import { carManagers, managesCars } from './rights'
import { carOrders } from './store'

export type Sent = Record<string, string>
export type WithFiles = Sent & { attachs?: string[] }

/** A figure above 0, or the call ends. */
export function amount(text: string | undefined, what: string) {
  const value = Number(text || Number.NaN)
  return value > 0 && value < 1e7 ? Math.round(value * 1000) / 1000 : stop(`${what}必须是大于0的数字`)
}
export const tell = ({ world, me }: Call, to: string[], { id }: CarOrder, text: string) =>
  notify(world, to, { about: 'carOrder', id, text, from: me })
/** The page of an order shows pictures alone: what it can't show isn't taken. */
export function attachPictures(world: World, { id }: CarOrder, attachs: string[]) {
  const other = filesNamed(world, attachs).find(({ type }) => !type.startsWith('image/'))
  if (other) stop(`附件只能是图片，请移除“${other.name}”`)
  attach(world, id, attachs)
}
export const about = (world: World, { goodsId, factoryWeight }: CarOrder) =>
  `${nameOf(goods(world), goodsId)} ${factoryWeight}吨`
/** Who has dispatched it, or those who could have. */
export const managersOf = (world: World, { managerId }: CarOrder) =>
  managerId && !hasLeft(world, managerId) ? [managerId] : carManagers(world)

export function known(id: unknown, { world, me }: Call) {
  const order = find(carOrders(world), id, '该订单不存在或已被删除')
  return order.driverId === me.id || managesCars(world, me) ? order : stop('您没有查看该订单的权限')
}
export const atState = (order: CarOrder, ...states: number[]) =>
  states.includes(order.status) ? order : stop(`订单现在是“${CAR_STATES[order.status]}”，不能再这样操作`)
/** The order, if it is this driver's and stands there. */
export function driven(id: unknown, call: Call, state: number) {
  const order = known(id, call)
  return order.driverId === call.me.id ? atState(order, state) : stop('只有该订单的司机可以操作')
}
export function managed(id: unknown, call: Call, ...states: number[]) {
  const order = known(id, call)
  return managesCars(call.world, call.me) ? atState(order, ...states) : stop('您没有管理该订单的权限')
}

export const joined = (...remarks: (string | undefined)[]) => remarks.filter((one) => one?.trim()).join('\n')
