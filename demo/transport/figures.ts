// The board: how many orders wait, and what was bought and sold.
import type { CarOrderChartData } from '../../src/api/carOrder'
import type { TransportStatistics } from '../../src/api/transport'
import { cents } from '../numbers'
import { DAY, dayOf } from '../time'
import type { World } from '../world'
import { type CarOrder, SENT, UNDERWAY, WAITING } from './record'
import { carOrders } from './store'
import { boughtWeight, sum, sumsOf } from './sums'

/**
 * Lets every day pass, for the totals over all time.
 */
const ALWAYS = () => true
/**
 * Counts an order on the day it was added, whatever its status now. The count is in tonnes, not
 * orders, and money is rounded once, after adding up, so that small differences don't pile up.
 */
function bought(world: World, fits: (day: string) => boolean = ALWAYS) {
  const list = carOrders(world)
    .filter(({ addedAt }) => fits(dayOf(addedAt)))
    .map((one) => ({ weight: boughtWeight(world, one), price: one.buyingPrice }))
  return { count: sum(list, ({ weight }) => weight), money: cents(sum(list, ({ weight, price }) => weight * price)) }
}
/** What has arrived, as it counts for the customer. */
function sold(world: World, fits: (day: string) => boolean = ALWAYS) {
  // Orders that haven't arrived have a weight of 0 and drop out before their day is looked at. A
  // sale counts on the day of delivery, not of dispatch.
  const list = carOrders(world).filter(({ arrivalWeight, deliveredAt }) => arrivalWeight && fits(dayOf(deliveredAt)))
  return {
    count: sum(list, ({ arrivalWeight }) => arrivalWeight),
    money: cents(sum(list, (one) => sumsOf(world, one).totalMoney)),
  }
}

export function statisticsOf(world: World): TransportStatistics {
  const count = (state: number) => carOrders(world).filter(({ status }: CarOrder) => status === state).length
  // Days are compared as texts in Beijing time, so today begins at midnight there, wherever the
  // server runs.
  const isToday = (day: string) => day === dayOf(Date.now())
  const [restock, sale, allRestock, allSale] = [
    bought(world, isToday),
    sold(world, isToday),
    bought(world),
    sold(world),
  ]
  return {
    waitDispatch: count(WAITING),
    waitReceive: count(SENT),
    transit: count(UNDERWAY),
    todayRestorkNumber: restock.count,
    todayRestorkMoney: restock.money,
    todaySellNumber: sale.count,
    todaySellMoney: sale.money,
    totalRestorkNumber: allRestock.count,
    totalRestorkMoney: allRestock.money,
    totalSellNumber: allSale.count,
    totalSellMoney: allSale.money,
  }
}

export function chartsOf(world: World): CarOrderChartData {
  // The last 30 days, oldest first: position 0 is 29 days ago and position 29 is today. The full
  // dates are used for matching, and the year is cut off only for the labels. Both series follow
  // the same order, and a day without trade gives zeros, so positions stay aligned.
  const days = Array.from({ length: 30 }, (_, at) => dayOf(Date.now() - (29 - at) * DAY))
  return {
    dateList: days.map((day) => day.slice(5)),
    restorkList: days.map((day) => bought(world, (one) => one === day)),
    sellList: days.map((day) => sold(world, (one) => one === day)),
  }
}
