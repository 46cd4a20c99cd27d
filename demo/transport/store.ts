import { dayOf } from '../time'
import { nextNumber, records, type World } from '../world'
import type { CarOrder, Move, ShipOrder } from './record'
import { carSamples, moveSamples, shipSamples } from './samples'

/** Latest first. */
export const carOrders = records<CarOrder>('carOrders', carSamples)
export const shipOrders = records<ShipOrder>('shipOrders', shipSamples)
export const moves = records<Move>('transportMoves', moveSamples)

/** How an order stood after each correction, latest first. */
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

/** By which people know a car order. */
export const newNumber = (world: World) =>
  `QY${dayOf(Date.now()).replaceAll('-', '')}${String(nextNumber(world, 'carOrder', 100)).padStart(3, '0')}`
