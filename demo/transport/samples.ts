// Orders of the demo company: one in each state for the first user as manager and as driver, and a month behind them.
import { idOf } from '../company'
import { HOUR, lately, textOf } from '../time'
import type { World } from '../world'
import { cars, customers, factories, goods, ships } from './lists'
import {
  CANCELLED,
  type CarOrder,
  COMPLETED,
  type Move,
  SENT,
  SETTLED,
  type ShipOrder,
  UNDERWAY,
  WAITING,
} from './record'

const ME = '陈志远'
const MANAGER = '汪洋'

interface Sample {
  /**
   * Must be one of the drivers listed below, whose place there decides the car.
   */
  driver: string
  status: number
  /** As for `lately`. */
  days: number
  weight: number
  arrived?: number
  /** The ship's order that it was loaded from. */
  ship?: string
  /** The one that it went onto, all of it. */
  onto?: string
  /** The order of the car that it came from. */
  fromId?: string
  /**
   * A place in the list of goods, counted from 0, unlike the number in a voyage, which is part of
   * an id.
   */
  goods?: number
  remark?: string
  byDriver?: true
}
/**
 * The place in this list makes the id, so the load of 34 tonnes in eighth place is the one that
 * the ninth names as its origin. Inserting a row above them breaks that link.
 */
const NAMED: Sample[] = [
  { driver: '田野', status: COMPLETED, days: 0.9, weight: 31.5, arrived: 31.42 },
  {
    driver: '任我行',
    status: WAITING,
    days: 0.6,
    weight: 28.6,
    byDriver: true,
    remark: '装车排队较久，下午三点前能出厂',
  },
  { driver: ME, status: WAITING, days: 0.7, weight: 33.2, remark: '客户要求下午四点前到场，从北门进' },
  { driver: ME, status: SENT, days: 0.8, weight: 30.8 },
  { driver: ME, status: UNDERWAY, days: 1.1, weight: 32.4 },
  { driver: ME, status: UNDERWAY, days: 1.2, weight: 29.9, ship: 'ship-order-1' },
  { driver: '田野', status: SENT, days: 1.3, weight: 31.1 },
  { driver: '范思哲', status: UNDERWAY, days: 1.6, weight: 34, goods: 2 },
  { driver: '田野', status: UNDERWAY, days: 1.4, weight: 12, goods: 2, fromId: 'car-order-8' },
  { driver: '任我行', status: CANCELLED, days: 2.1, weight: 30, remark: '工地停工，改日再送' },
]

/** After so many days a load is paid. */
const TO_PAY = 6
const DRIVERS = [ME, '田野', '范思哲', '任我行']
/** One or two loads a day, most of them settled by now. */
const past = Array.from({ length: 44 }, (_, at): Sample => {
  // Spreads the 44 loads over days 2 to 29.
  const days = 2 + Math.floor((at * 28) / 44)
  // Weights vary without chance, so they are the same at each call: from 28 to 34.9 tonnes, with
  // 31.7 for the second load.
  const weight = 28 + ((at * 37) % 70) / 10
  // Each sixth load goes onto the ship that the company's cars fill. It arrives nowhere else, so
  // its arrival weight stays 0.
  const onto = at % 6 === 5 ? 'ship-order-5' : undefined
  // Older loads in odd places come off the discharged ship, and some of the others off the one
  // still discharging. Going onto a ship takes precedence over both.
  const ship = days > 18 && at % 2 ? 'ship-order-4' : at % 9 === 4 ? 'ship-order-1' : undefined
  // The second load, for instance, is 2.3 days old and completed, and arrives with 31.66 of its
  // 31.7 tonnes. The shortfall runs from 0 to 0.16 tonnes.
  return {
    driver: DRIVERS[at % DRIVERS.length]!,
    status: days < TO_PAY ? COMPLETED : SETTLED,
    days: Number(`${days}.${2 + (at % 2)}`),
    weight,
    arrived: onto ? 0 : Math.round(100 * weight - (at % 5) * 4) / 100,
    ship: onto ? undefined : ship,
    onto,
  }
})
const SAMPLES = [...NAMED, ...past]
/**
 * Each driver has two places in the list of cars, the second for a load taken over from another
 * car. The remainder keeps the place within a shorter list.
 */
const carOf = (world: World, { driver, fromId }: Sample) =>
  cars(world)[(DRIVERS.indexOf(driver) * 2 + (fromId ? 1 : 0)) % cars(world).length]!

export const carSamples = (world: World) =>
  SAMPLES.map((sample, at): CarOrder => {
    const { driver, status, days, weight, arrived = 0, ship, onto, fromId, remark = '', byDriver } = sample
    const addedAt = lately(days)
    // What changes cars keeps its supplier and its customer.
    const first = fromId ? Number(fromId.split('-').at(-1)) - 1 : at
    const customer = customers(world)[first % customers(world).length]!
    // Loads from or onto a ship take the first of the goods, as the voyages that they belong to
    // all carry one kind.
    const bought = goods(world)[sample.goods ?? (ship || onto ? 0 : at % 5)]!
    // From the dispatch on, an order has a manager, a sale price and a moment of sale; a waiting
    // or cancelled one has none of them.
    const isSold = status !== WAITING && status !== CANCELLED
    // The order number is the day in eight digits and the place in three, such as 009 for the
    // ninth. A settled load was paid six days after it was added: one from 8.3 days ago was
    // settled 2.3 days ago, rounded because the subtraction leaves tiny remainders.
    return {
      id: `car-order-${at + 1}`,
      orderNum: `QY${textOf(addedAt).replace(/\D/g, '').slice(0, 8)}${String(at + 1).padStart(3, '0')}`,
      status,
      creatorId: idOf(byDriver ? driver : MANAGER),
      managerId: isSold ? idOf(MANAGER) : '',
      driverId: idOf(driver),
      carId: carOf(world, sample).id,
      sourceType: ship ? 2 : 1,
      sourceId: ship ?? factories(world)[first % factories(world).length]!.id,
      goodsId: bought.id,
      factoryWeight: weight,
      buyingPrice: bought.price,
      fromId,
      customerId: byDriver ? '' : customer.id,
      salePrice: isSold ? bought.price + 34 : 0,
      freightPrice: customer.freightPrice,
      arrivalWeight: arrived,
      addedAt,
      soldAt: isSold ? addedAt + 0.2 * HOUR : 0,
      deliveredAt: arrived ? addedAt + 0.25 * HOUR : 0,
      settledAt: status === SETTLED ? lately(Number((days - TO_PAY).toFixed(1))) : 0,
      totalRemark: '',
      remark,
    }
  }).sort((one, other) => other.addedAt - one.addedAt)

/** Loads that went onto a ship or to another car. */
export const moveSamples = (world: World) =>
  SAMPLES.flatMap((sample, at): Move[] => {
    // The moment is that of the order itself, so a load taken over begins just when it left the
    // first car.
    const { driver, days, weight, onto, fromId } = sample
    const time = lately(days)
    // The move is recorded with the order that gave the load away, but shows the car that took it.
    if (fromId) return [{ orderId: fromId, carNum: carOf(world, sample).name, weight, remark: `转给${driver}`, time }]
    // The fifth ship, which sails under the only ship's order that loads above go onto; the two
    // have to be changed together.
    const carNum = ships(world)[4]!.name
    return onto ? [{ orderId: `car-order-${at + 1}`, shipOrderId: onto, carNum, weight, remark: '装船', time }] : []
  })

type Voyage = [type: 1 | 2, status: number, days: number, driver: string, goods: number, factoryWeight: number]
/**
 * The place gives both the order and its ship their numbers, and the car samples refer to the
 * first, fourth and fifth.
 */
const VOYAGES: Voyage[] = [
  [1, 3, 26.1, '姜大卫', 1, 1850],
  [2, 1, 1.6, '吕梁', 1, 0],
  [1, 1, 0.9, '姜大卫', 3, 0],
  [1, 4, 40.1, '吕梁', 1, 190],
  [2, 3, 30.1, '姜大卫', 1, 0],
]
export const shipSamples = (): ShipOrder[] =>
  VOYAGES.map(([type, status, days, driver, kind, factoryWeight], at): ShipOrder => {
    // A voyage without a factory weight has no prices or costs yet. Ports and factories repeat
    // after four, so the fifth voyage uses the first port again.
    return {
      id: `ship-order-${at + 1}`,
      type,
      status,
      isSettled: false,
      addedAt: lately(days),
      shipId: `ship-${at + 1}`,
      driverId: idOf(driver),
      factoryId: type === 1 ? `factory-${1 + (at % 4)}` : '',
      portId: `port-${1 + (at % 4)}`,
      goodsId: `goods-${kind}`,
      factoryWeight,
      buyingPrice: factoryWeight ? 62 : 0,
      shippingPrice: factoryWeight ? 12.5 : 0,
      carTransportPrice: factoryWeight ? 8 : 0,
      loadedMoney: factoryWeight ? 2600 : 0,
      dischargeMoney: factoryWeight ? 3100 : 0,
      remark: '',
    }
  }).sort((one, other) => other.addedAt - one.addedAt)
