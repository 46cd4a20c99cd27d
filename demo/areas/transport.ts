// Transport: who may do what, the board, and the lists to choose from.
import type { PickEntry } from '../../src/api/transport'
import { area, type Call, ok, stop } from '../answer'
import { chartsOf, statisticsOf } from '../transport/figures'
import {
  cars,
  customers,
  type DriverType,
  drivers,
  driversAtWork,
  drives,
  factories,
  goods,
  nameOf,
  ports,
  ships,
} from '../transport/lists'
import { DISCHARGED, SENT, SHIP_STATES, WAITING } from '../transport/record'
import { configOf, isManager, managesCars } from '../transport/rights'
import { carOrders, shipOrders } from '../transport/store'
import type { World } from '../world'

/**
 * The type may be a single value or several, as text.
 */
interface Asked {
  key?: string
  type?: string | string[]
}
/**
 * Makes the handler of a list to choose from. Managers and drivers may see it, and for anybody
 * else the call stops. The list function gets the wanted driver types, which most lists have no
 * use for and leave out.
 */
const toChoose = (list: (world: World, types: DriverType[]) => PickEntry[]) => (asked: Asked, call: Call) => {
  const { world, me } = call
  if (!isManager(world, me) && !drives(world, me.id)) return stop('您没有查看运输资料的权限')
  const { key = '', type = ['1', '2', '3'] } = asked
  // Makes one list of both forms: '2' becomes [2], and ['1', '3'] becomes [1, 3]. Without a type
  // all three apply.
  const types = [type].flat().map(Number) as DriverType[]
  // Finds the key anywhere in the name, whatever the case. An empty key is part of every name and
  // so keeps the whole list.
  return ok(list(world, types).filter(({ name }) => name.toLowerCase().includes(key.trim().toLowerCase())))
}
/**
 * Passes on just id and name, so the other fields of a car or customer do not reach the app.
 */
const named = (list: (world: World) => { id: string; name: string }[]) =>
  toChoose((world) => list(world).map(({ id, name }) => ({ id, name })))

/**
 * Figures are for managers alone. Unlike the lists, being a driver is not enough, and the figures
 * are not worked out before the check has passed.
 */
const board =
  (figures: (world: World) => unknown) =>
  (_: unknown, { world, me }: Call) =>
    isManager(world, me) ? ok(figures(world)) : stop('您没有查看运输概况的权限')

export default area(
  {
    '/transport/config': (_, { world, me }) => ok(configOf(world, me)),
    '/transport/statistic': board(statisticsOf),
    '/transport/carOrder/chartData': board(chartsOf),
    '/transport/driver/selectList': toChoose((world, types) =>
      driversAtWork(world, types).map(({ id, name }) => ({ id, name })),
    ),
    '/transport/car/selectList': named(cars),
    '/transport/customer/selectList': named(customers),
    '/transport/factory/selectList': named(factories),
    '/transport/goods/selectList': named(goods),
    '/transport/port/selectList': named(ports),
    '/transport/ship/selectList': named(ships),
    '/transport/shipOrder/shipSelectList': toChoose((world) =>
      shipOrders(world)
        .filter(({ status }) => status !== DISCHARGED)
        .map(({ id, shipId, goodsId, portId, status }) => {
          // The order holds ids, and the names are looked up at each call, so a renamed port shows
          // its new name here.
          const [goodsName, portName] = [nameOf(goods(world), goodsId), nameOf(ports(world), portId)]
          // Some want a ship that still loads, others one that has goods.
          const name = `${nameOf(ships(world), shipId)}（${SHIP_STATES[status]}）`
          return { id, name, goodsId, goodsName, portName }
        }),
    ),
  },
  {
    counts(world, me) {
      // Somebody who does not manage cars gets an empty list and so no number on this tile.
      const toSend = managesCars(world, me) ? carOrders(world).filter(({ status }) => status === WAITING) : []
      const toReceive = carOrders(world).filter(({ driverId, status }) => driverId === me.id && status === SENT)
      // Nothing to do is sent as -1 and not as 0: two waiting orders give 2, none gives -1.
      return { TransportManage: toSend.length || -1, TransportDriver: toReceive.length || -1 }
    },
    // The orders that a person still has to drive, each with a way to hand it to somebody else.
    // The functions write to the order itself, so they have to get the stored object and not a
    // copy.
    unfinished: (world, person) => [
      ...carOrders(world)
        .filter(({ driverId, status }) => driverId === person.id && status < 3)
        .map((one) => ({
          about: 'carOrder' as const,
          id: one.id,
          title: `汽运单${one.orderNum}`,
          give(id: string) {
            one.driverId = id
            // Whoever takes over the order must count as a driver, or toChoose would turn him away
            // unless he is a manager. Somebody who drives already keeps his type.
            if (!drives(world, id)) drivers(world).set(id, 1)
          },
        })),
    ],
  },
)
