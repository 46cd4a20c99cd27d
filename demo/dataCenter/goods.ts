// What dashboards tell of goods, from the transport orders.
import type { Chart, GoodsFigures } from '../../src/api/dataCenter'
import { cents } from '../numbers'
import { personOf } from '../people'
import { DAY, dayNumber, startOf, textOf } from '../time'
import { cars, customers, factories, nameOf, ports } from '../transport/lists'
import { type CarOrder, COMPLETED } from '../transport/record'
import { carOrders, shipOrders } from '../transport/store'
import { boughtWeight, shipSums, sum, sumsOf } from '../transport/sums'
import type { World } from '../world'
import { beginOf, todayInWords } from './period'

/** Adds up by what each one belongs to, most first. */
function chart<T>(name: string, list: T[], of: (one: T) => string, worth: (one: T) => number): Chart {
  // Grouping goes by name, so two ids with one name share a bar. An empty name gets none, and what
  // belongs to it is in no bar either.
  const names = [...new Set(list.map(of))].filter(Boolean)
  const bars = names
    .map((name) => ({
      name,
      value: sum(
        list.filter((one) => of(one) === name),
        worth,
      ),
    }))
    .sort((one, other) => other.value - one.value)
  return { xAxis: bars.map((bar) => bar.name), series: [{ name, data: bars.map(({ value }) => value) }] }
}

/**
 * Places in the list that beginOf picks from: the first of the month and the first of the year.
 */
const [MONTH, YEAR] = [2, 4]

export function goodsFigures(world: World): GoodsFigures {
  const today = dayNumber(Date.now())
  const [month, year] = [MONTH, YEAR].map((range) => startOf(beginOf(range, today))) as [number, number]
  const bought = carOrders(world).filter(({ addedAt }) => addedAt >= month)
  // An order counts as sold once it has an arrival weight; zero or none leaves it out of all sales
  // and money below.
  const sold = carOrders(world).filter(({ arrivalWeight }) => arrivalWeight)
  // There is no upper end: with a start 29 days before today it covers thirty days, today
  // included.
  const soldSince = (time: number) => sold.filter(({ deliveredAt }) => deliveredAt >= time)
  const soldToday = soldSince(startOf(today))
  /** Where no period is named. */
  const lately = soldSince(startOf(today) - 29 * DAY)
  const money = (list: CarOrder[]) => cents(sum(list, (one) => sumsOf(world, one).totalMoney))

  // sourceId is either a ship order's id or a factory's own: if a ship order has it, that order's
  // factory is named, otherwise the id is looked up among the factories directly.
  const supplier = ({ sourceId }: CarOrder) => {
    const ship = shipOrders(world).find(({ id }) => id === sourceId)
    return nameOf(factories(world), ship?.factoryId ?? sourceId)
  }
  const customer = ({ customerId }: CarOrder) => nameOf(customers(world), customerId)
  // Gives an id, not a name, and an empty text for an unknown customer, which the filter on
  // businessManagerSaleData drops.
  const salesman = ({ customerId }: CarOrder) => customers(world).find(({ id }) => id === customerId)?.managerId ?? ''
  const arrived = ({ arrivalWeight }: CarOrder) => arrivalWeight
  const toBuy = (one: CarOrder) => boughtWeight(world, one)
  const underway = carOrders(world).filter(({ status }) => status < COMPLETED)

  // Received money goes by settledAt, receivable money by deliveredAt: an order delivered
  // yesterday and settled today is in todayReceiveMoney but not in dayReceivableMoney.
  // carNumberData gives each order a worth of 1, so a car with three orders underway gets the
  // value 3.
  return {
    nowDateStr: todayInWords().nowDateStr,
    todayReceiveMoney: money(sold.filter(({ settledAt }) => settledAt >= startOf(today))),
    monthReceivableMoney: money(soldSince(month)),
    dayReceivableMoney: money(soldToday),
    totalReceivableMoney: money(soldSince(year)),
    restockMonthTotal: sum(bought, toBuy),
    restockData: chart('进货量（吨）', bought, supplier, toBuy),
    sellData: chart('出货量（吨）', lately, customer, arrived),
    sellTodayDetailList: soldToday.map((one) => ({
      completedTime: textOf(one.deliveredAt),
      customerName: customer(one),
      arrivalWeight: one.arrivalWeight,
    })),
    customerSales: chart('销量（吨）', soldSince(month), customer, arrived),
    businessManagerSaleData: [...new Set(lately.map(salesman))].filter(Boolean).map((id) => ({
      name: personOf(world, id)?.name,
      chartData: chart(
        '销量（吨）',
        lately.filter((one) => salesman(one) === id),
        customer,
        arrived,
      ),
    })),
    carNumberData: chart(
      '车次',
      underway,
      ({ carId }) => nameOf(cars(world), carId),
      () => 1,
    ),
    carByFactoryData: chart('在途（吨）', underway, supplier, (one) => sumsOf(world, one).remainingWeight),
    portData: chart(
      '库存（吨）',
      shipOrders(world),
      ({ portId }) => nameOf(ports(world), portId),
      (one) => shipSums(world, one).stock,
    ),
  }
}
