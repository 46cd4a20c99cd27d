// What dashboards tell of goods, from the transport orders.
import type { Chart, GoodsFigures } from '../../src/api/dataCenter'
import { cents } from '../numbers'
import { personOf } from '../people'
import { dayNumber, dayOf, momentOf, textOf } from '../time'
import { cars, customers, factories, nameOf, ports } from '../transport/lists'
import type { CarOrder } from '../transport/record'
import { carOrders, shipOrders } from '../transport/store'
import { isBought, shipSums, sum, sumsOf } from '../transport/sums'
import type { World } from '../world'
import { todayInWords } from './period'

/** Adds up by what each one belongs to, most first. */
function chart<T>(name: string, list: T[], of: (one: T) => string, worth: (one: T) => number): Chart {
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

export function goodsFigures(world: World): GoodsFigures {
  const monthAgo = momentOf(`${dayOf(Date.now())} 00:00`) - 29 * 86400000
  const recent = carOrders(world).filter(({ addedAt }) => addedAt >= monthAgo)
  const bought = recent.filter((one) => isBought(world, one))
  const sold = recent.filter(({ arrivalWeight }) => arrivalWeight)
  const isToday = ({ deliveredAt }: CarOrder) => dayNumber(deliveredAt) === dayNumber(Date.now())
  const money = (list: CarOrder[]) => cents(sum(list, (one) => sumsOf(world, one).totalMoney))

  const supplier = ({ sourceId }: CarOrder) => nameOf(factories(world), sourceId)
  const customer = ({ customerId }: CarOrder) => nameOf(customers(world), customerId)
  const salesman = ({ customerId }: CarOrder) => customers(world).find(({ id }) => id === customerId)?.managerId ?? ''
  const arrived = ({ arrivalWeight }: CarOrder) => arrivalWeight
  const loaded = ({ factoryWeight }: CarOrder) => factoryWeight
  const settled = sold.filter(({ status }) => status === 4)
  const underway = recent.filter(({ status }) => status < 3)

  return {
    nowDateStr: todayInWords().nowDateStr,
    todayReceiveMoney: money(settled.slice(0, 2)),
    monthReceivableMoney: money(sold),
    dayReceivableMoney: money(sold.filter(isToday)),
    totalReceivableMoney: money(carOrders(world).filter(({ arrivalWeight }) => arrivalWeight)),
    restockMonthTotal: sum(bought, loaded),
    restockData: chart('进货量（吨）', bought, supplier, loaded),
    sellData: chart('出货量（吨）', sold.slice(0, 12), customer, arrived),
    sellTodayDetailList: sold.filter(isToday).map((one) => ({
      completedTime: textOf(one.deliveredAt),
      customerName: customer(one),
      arrivalWeight: one.arrivalWeight,
    })),
    customerSales: chart('销量（吨）', sold, customer, arrived),
    businessManagerSaleData: [...new Set(sold.map(salesman))].filter(Boolean).map((id) => ({
      name: personOf(world, id)?.name,
      chartData: chart(
        '销量（吨）',
        sold.filter((one) => salesman(one) === id),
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
    carByFactoryData: chart('在途（吨）', underway, supplier, loaded),
    portData: chart(
      '库存（吨）',
      shipOrders(world),
      ({ portId }) => nameOf(ports(world), portId),
      (one) => shipSums(world, one).stock,
    ),
  }
}
