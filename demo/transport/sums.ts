// What follows from the orders: weights, losses and money.

import { cents } from '../numbers'
import type { World } from '../world'
import { CANCELLED, type CarOrder, DISCHARGED, type ShipOrder } from './record'
import { carOrders, moves, shipOrders } from './store'

/** Without the dust that adding up figures leaves. */
export const round = (value: number) => Math.round(value * 1000) / 1000
export const sum = <T>(list: T[], of: (one: T) => number) => round(list.reduce((all, one) => all + of(one), 0))

export const movesOf = (world: World, { id }: CarOrder) => moves(world).filter(({ orderId }) => orderId === id)
/** What this car itself brings to the customer. */
export const carriedBy = (world: World, order: CarOrder) =>
  round(order.factoryWeight - sum(movesOf(world, order), ({ weight }) => weight))
/** As much of it can arrive: two weighbridges differ by up to 1%. */
export const mostOf = (carried: number) => round(carried * 1.01)

export function sumsOf(world: World, order: CarOrder) {
  const { arrivalWeight, salePrice, freightPrice, total } = order
  const carried = carriedBy(world, order)
  return {
    remainingWeight: arrivalWeight ? 0 : carried,
    loss: arrivalWeight ? round(carried - arrivalWeight) : 0,
    totalMoney: total ?? cents(salePrice * arrivalWeight),
    freightMoney: cents(freightPrice * arrivalWeight),
  }
}

/** The orders of all cars that have carried a ship's goods. */
export const carriedFrom = (world: World, { id }: ShipOrder) =>
  carOrders(world).filter((one) => one.sourceId === id && one.status !== CANCELLED)
export const broughtTo = (world: World, { id }: ShipOrder) =>
  sum(
    moves(world).filter(({ shipOrderId }) => shipOrderId === id),
    ({ weight }) => weight,
  )

export function shipSums(world: World, ship: ShipOrder) {
  const carried = carriedFrom(world, ship)
  const taken = carried.filter(({ fromId }) => !fromId)
  const loadedWeight = round(ship.factoryWeight + broughtTo(world, ship))
  const dischargeWeight = sum(taken, ({ factoryWeight }) => factoryWeight)
  const left = round(loadedWeight - dischargeWeight)
  const isEmpty = ship.status === DISCHARGED
  return {
    loadedWeight,
    dischargeWeight,
    stock: isEmpty ? 0 : left,
    loss: isEmpty ? left : 0,
    shippingMoney: cents(ship.shippingPrice * loadedWeight),
    saleMoney: cents(sum(carried, (one) => sumsOf(world, one).totalMoney)),
  }
}

/** How much of a load had to be bought for it: what came off another car, or was brought onto its ship, had been before. */
export function boughtWeight(world: World, { status, fromId, sourceId, factoryWeight }: CarOrder) {
  if (status === CANCELLED || fromId) return 0
  const ship = shipOrders(world).find(({ id }) => id === sourceId)
  if (!ship?.factoryWeight) return ship ? 0 : factoryWeight
  return round((factoryWeight * ship.factoryWeight) / (ship.factoryWeight + broughtTo(world, ship)))
}
