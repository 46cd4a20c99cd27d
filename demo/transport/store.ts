import { dayOf } from '../time'
import { nextNumber, records, type World } from '../world'
import { type CarOrder, type Move, type ShipOrder, UNKNOWN } from './record'
import { carSamples, moveSamples, shipSamples } from './samples'

/** Latest first. */
export const carOrders = records<CarOrder>('carOrders', carSamples)
export const shipOrders = records<ShipOrder>('shipOrders', shipSamples)
export const moves = records<Move>('transportMoves', moveSamples)

/** How a corrected order stood at first and after each correction, latest first. */
export interface Correction {
  orderId: string
  byId: string
  time: number
  factoryName: string
  goodsName: string
  buyingPrice: number
  carNum: string
  factoryWeight: number
}
export const corrections = records<Correction>('transportCorrections')

type Given = Omit<CarOrder, 'id' | 'orderNum' | 'addedAt' | keyof typeof UNKNOWN> & Partial<CarOrder>
/** Adds a load with all that is known of it, and a number by which people know it. */
export function addOrder(world: World, given: Given) {
  const number = String(nextNumber(world, 'carOrder', 100)).padStart(3, '0')
  const orderNum = `QY${dayOf(Date.now()).replaceAll('-', '')}${number}`
  const order: CarOrder = { ...UNKNOWN, id: crypto.randomUUID(), orderNum, addedAt: Date.now(), ...given }
  carOrders(world).unshift(order)
  return order
}
