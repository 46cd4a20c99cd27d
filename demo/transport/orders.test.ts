/*
 * Plays the transport service through its endpoints, as managers and drivers would, and checks
 * what it answers, tells people and counts. Each test takes its helpers from one set-up function,
 * buys a load, and drives it through dispatch, receipt, delivery and settlement. The steps within
 * a test build on each other: ids come from the first row of a list, and later totals follow from
 * earlier weights and prices. Figures of the board are compared with a reading taken earlier in
 * the same test, since the company already has orders of its own.
 */
import { expect, test } from 'vitest'
import type { CarOrder, DirectionRecord, EditRecord } from '../../src/api/carOrder'
import type { ShipOrder } from '../../src/api/shipOrder'
import type { TransportConfig, TransportStatistics } from '../../src/api/transport'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { goodsFigures } from '../dataCenter/goods'
import { storeFile } from '../files'
import { company } from '../played'

/**
 * He has both menus and all rights to add, so a refusal that he gets comes from the state of an
 * order or from what he sent.
 */
const MANAGER = '汪洋'
/**
 * The first drives what is bought by default. The second is the stranger to that order, and takes
 * over what is moved to another car.
 */
const [DRIVER, OTHER] = ['范思哲', '田野']

/**
 * Binds the calls of one test to one company, so that orders, messages and figures read later show
 * what its earlier steps did.
 */
function transport() {
  const { ask, told, world } = company()
  const call = <T = null>(name: string, path: string, data: object = {}) => ask<T>(name, `/transport/${path}`, data)
  // The reader can be changed, because the buttons in the answer depend on who asks.
  const order = (id: string, name = MANAGER) => call<CarOrder>(name, 'carOrder/detail', { id }).data
  const ship = (id: string) => call<ShipOrder>(MANAGER, 'shipOrder/detail', { id }).data
  const figures = () => call<TransportStatistics>(MANAGER, 'statistic').data
  /** Buys a load, from a factory unless told otherwise, and answers the order's id. */
  function buy(given: object = {}) {
    // Weights go in as text, as a form sends them, and come back as numbers. Source type 1 is a
    // factory; a test that loads from a ship overrides the type and the source together.
    const load = {
      id: '',
      creatorType: 0,
      carId: 'car-1',
      driverId: idOf(DRIVER),
      goodsSourceType: 1,
      goodsSourceId: 'factory-1',
      goodsId: 'goods-1',
      factoryWeight: '30',
      customerId: 'customer-1',
      remark: '走北门',
    }
    const answer = call(MANAGER, 'carOrder/add', { ...load, ...given })
    // The id is taken from the first row of the purchases, so the newest order has to be listed
    // first. A refusal gives its message instead of an id, which lets a test expect either from
    // the same call.
    return answer.statusCode === 100 ? call(MANAGER, 'carOrder/restockList', { offset: 0 }).rows[0]!.id : answer.msg
  }
  // Customer and price are fixed here, and sums further down rest on the 120 yuan: 19.8 tonnes
  // make 2376, for instance.
  const dispatch = (id: string) =>
    call(MANAGER, 'carOrder/dispatch', { id, customerId: 'customer-1', salePrice: '120' })
  return { call, told, world, order, ship, figures, buy, dispatch }
}

test('a load is bought, corrected, refused, dispatched anew, partly moved, delivered and settled', () => {
  const { call, told, world, order, figures, buy, dispatch } = transport()
  // Adds up the first series of the chart by factory, so the check doesn't depend on which factory
  // the load is from.
  const onTheWay = () => goodsFigures(world).carByFactoryData!.series![0]!.data!.reduce((all, one) => all + one, 0)
  // Both are read before the purchase; what follows is measured as a difference from them.
  const [before, waiting] = [figures(), onTheWay()]
  const id = buy()
  expect(figures().todayRestorkNumber).toBeCloseTo(before.todayRestorkNumber + 30)
  // The buttons are split off because the rest is compared again after the correction, field by
  // field.
  const { btnList, ...loaded } = order(id)
  expect(btnList!.map(({ name }) => name)).toEqual(['dispatch', 'edit', 'editRecordView', 'cancel', 'delete'])
  // Sends the whole order as it stands at that moment, with its current type as the kind of edit,
  // so each call changes just what it is given.
  const correct = (change: object) =>
    call(MANAGER, 'carOrder/edit', { ...order(id), editType: order(id).type, remark: '', ...change })
  // While the order waits for its dispatch, the edit concerns the purchase: the weight is taken,
  // the sale price of 999 sent with it is not.
  expect(correct({ factoryWeight: '32', salePrice: '999' }).statusCode).toBe(100)
  // The remaining weight follows the corrected one. The empty remark of the edit leaves the
  // order's own in place, as the text after the refusal below shows too.
  expect(order(id)).toMatchObject({ ...loaded, factoryWeight: 32, remainingWeight: 32, salePrice: 0 })

  expect(dispatch(id).msg).toBe('派车成功')
  expect(told(DRIVER)[0]).toContain('给您派车')
  // The reason is sent URL-encoded, and has to arrive decoded in both the message and the remark.
  expect(call(DRIVER, 'carOrder/reject', { id, reason: encodeURIComponent('车坏了') }).statusCode).toBe(100)
  expect(told(MANAGER)[0]).toContain('车坏了')
  // A refusal sends the order back to the start, with the reason on a new line below the first
  // remark, so it can be dispatched once more.
  expect(order(id)).toMatchObject({ type: 1, statusStr: '待派车', remark: '走北门\n范思哲拒收：车坏了' })
  dispatch(id)
  // Being a driver isn't enough: the order has to be his. Once he has received it, a second
  // receipt names the present state instead of repeating the step.
  expect(call(OTHER, 'carOrder/receive', { id }).statusCode).toBe(101)
  expect(call(DRIVER, 'carOrder/receive', { id }).statusCode).toBe(100)
  expect(call(DRIVER, 'carOrder/receive', { id }).msg).toContain('现在是“进行中”')

  const move = (weight: string) =>
    call(DRIVER, 'carOrder/direction', { id, type: 1, driverId: idOf(OTHER), carId: 'car-2', weight })
  // Zero, a negative number, nothing, text, and a tenth more than the 32 tonnes on board are all
  // refused.
  for (const weight of ['0', '-1', '', 'x', '32.1']) expect(move(weight).statusCode).toBe(101)
  expect(move('12').statusCode).toBe(100)
  expect(told(MANAGER)[0]).toBe('倒货12吨，转给田野（沪A·58M27）')
  // The move has made a new order for the other driver, already under way, which is found as the
  // first that he is driving.
  const moved = call(OTHER, 'carOrder/ingList').rows[0]!.id
  expect(order(moved)).toMatchObject({ factoryWeight: 12, remainingWeight: 12, status: 2, carNum: '沪A·58M27' })
  // Purchases stay at 32 tonnes, not 32 + 12 = 44, because the moved part was bought with the
  // first order.
  expect(figures().todayRestorkNumber).toBeCloseTo(before.todayRestorkNumber + 32)
  expect(call<DirectionRecord>(DRIVER, 'carOrder/directionRecordList', { id }).rows).toMatchObject([{ weight: 12 }])
  // Still 32 on the road: 20 left on the first car and 12 on the second.
  expect(onTheWay()).toBeCloseTo(waiting + 32)

  // 32 - 12 leaves 20 tonnes, which have to go somewhere before the order can be completed.
  expect(call(DRIVER, 'carOrder/completed', { id }).msg).toBe('车上还有20吨，请先送货或倒货')
  // With 20 tonnes on board, 20.5 is beyond the 1% that a weighbridge may add, which ends at 20.2.
  expect(call(DRIVER, 'carOrder/deliver', { id, weight: '20.5', customerId: '' }).statusCode).toBe(101)
  expect(call(DRIVER, 'carOrder/deliver', { id, weight: '19.8', customerId: '' }).statusCode).toBe(100)
  expect(call(DRIVER, 'carOrder/completed', { id }).statusCode).toBe(100)
  expect(told(MANAGER)[0]).toBe('已确认送达：城东搅拌站，19.8吨')
  // The loss is what was left after the move less what arrived, 20 - 19.8. The sale is 19.8 × 120
  // = 2376, and the freight of 356.4 comes to 18 yuan a tonne.
  expect(order(id)).toMatchObject({ loss: 0.2, totalMoney: 2376, freightMoney: 356.4, remainingWeight: 0 })
  expect(figures().todaySellMoney).toBeCloseTo(before.todaySellMoney + 2376)

  // After the sale the same helper edits the sale: the price is taken, giving 19.8 × 100 = 1980,
  // and the factory weight of 99 is left out.
  expect(correct({ salePrice: '100', factoryWeight: '99' }).statusCode).toBe(100)
  expect(order(id)).toMatchObject({ totalMoney: 1980, factoryWeight: 32 })
  // A total that was typed has to outlast the next edit, which changes the freight alone: 19.8 ×
  // 20 = 396.
  correct({ totalMoney: '1900', remark: '抹零' })
  correct({ freightPrice: '20' })
  expect(order(id)).toMatchObject({ totalMoney: 1900, freightMoney: 396 })
  const edits = call<EditRecord>(MANAGER, 'carOrder/editRecordList', { id, type: 2 }).rows
  // Four corrections give five rows, newest first; the last one holds the load as it was bought,
  // at 30 tonnes.
  expect(edits).toMatchObject([32, 32, 32, 32, 30].map((factoryWeight) => ({ factoryWeight })))
  expect(edits[0]).toMatchObject({ operatorName: MANAGER, factoryName: '青石湾采石场' })
  // The driver of the order may complete it, but settling it is left to a manager.
  expect(call(DRIVER, 'carOrder/settlement', { id }).statusCode).toBe(101)
  expect(call(MANAGER, 'carOrder/settlement', { id }).statusCode).toBe(100)
  expect(order(id).statusStr).toBe('已结算')
})

test('a ship is loaded by cars, and cars that load from it lower its stock', () => {
  const { call, ship, buy, dispatch, figures } = transport()
  // Type 2 is a ship loaded by the company's own cars, and state 1 is loading. None of the sample
  // voyages uses this ship, so it is free.
  const form = { type: 2, driverId: idOf('吕梁'), portId: 'port-1', shipId: 'ship-8', goodsId: 'goods-1', status: 1 }
  // The first ship is still discharging in the samples, and a ship can't be on two open voyages.
  expect(call(MANAGER, 'shipOrder/add', { ...form, shipId: 'ship-1' }).msg).toBe('远泊801还有未完成的船运单')
  expect(call(MANAGER, 'shipOrder/add', form).statusCode).toBe(100)
  const shipId = call(MANAGER, 'shipOrder/list', { type: 2 }).rows[0]!.id
  const id = buy()
  dispatch(id)
  call(DRIVER, 'carOrder/receive', { id })
  // Read after the purchase of the 30 tonnes, so that loading from the ship can be shown to add
  // nothing.
  const bought = figures().totalRestorkNumber
  // The whole load goes onto the ship, which leaves the car empty and lets its order be completed
  // without a delivery.
  expect(call(DRIVER, 'carOrder/direction', { id, type: 2, shipId, weight: '30' }).statusCode).toBe(100)
  expect(call(DRIVER, 'carOrder/completed', { id }).statusCode).toBe(100)
  expect(ship(shipId)).toMatchObject({ loadedWeight: 30, stock: 30 })

  // The goods are left blank, as the source is a ship's order that has goods of its own.
  const off = { goodsSourceType: 2, goodsSourceId: shipId, goodsId: '' }
  expect(buy({ ...off, factoryWeight: '31' })).toBe('船上只剩30吨，不能装31吨')
  const taken = buy({ ...off, factoryWeight: '28' })
  // Stock falls as soon as the car's order is made, before any dispatch: 30 - 28 = 2. What is left
  // isn't a loss while the ship is still open.
  expect(ship(shipId)).toMatchObject({ dischargeWeight: 28, stock: 2, loss: 0 })
  expect(figures().totalRestorkNumber).toBe(bought)
  expect(call(MANAGER, 'shipOrder/settlement', { id: shipId }).msg).toBe('卸船完成后才能结算')
  // Once discharging is over, the 2 tonnes that nobody took turn from stock into loss.
  call(MANAGER, 'shipOrder/statusEdit', { id: shipId, status: 4 })
  expect(ship(shipId)).toMatchObject({ stock: 0, loss: 2 })
  // The finished voyage frees the ship for a second one. Reopening the first would then put the
  // ship on two at once, which is why it is refused below.
  expect(call(MANAGER, 'shipOrder/add', form).statusCode).toBe(100)
  const again = { id: shipId, status: 3 }
  expect(call(MANAGER, 'shipOrder/statusEdit', again).msg).toBe('东湾拓荒者还有未完成的船运单')
  const settle = () => call(MANAGER, 'shipOrder/settlement', { id: shipId })
  dispatch(taken)
  // One body serves all three steps; the weight is there for the delivery.
  for (const step of ['receive', 'deliver', 'completed']) call(DRIVER, `carOrder/${step}`, { id: taken, weight: '28' })
  // The car's order is completed but not settled, and that alone holds the ship back.
  expect(settle().msg).toBe('该船还有1张汽运单未结算，请先处理')
  call(MANAGER, 'carOrder/settlement', { id: taken })
  expect(settle().statusCode).toBe(100)
  expect(ship(shipId).btnList).toEqual([])
})

test('what cars bring onto a ship that a factory loads too is bought once', () => {
  const { call, ship, buy, dispatch, figures } = transport()
  const shipId = 'ship-order-3'
  // This sample is a factory ship without any load yet. The car has to bring the same goods, and
  // the form further down needs the ship's present choices.
  const { goodsId, shipId: shipNumber, portId, factoryId } = ship(shipId)
  const before = figures().totalRestorkNumber
  const id = buy({ goodsId })
  dispatch(id)
  call(DRIVER, 'carOrder/receive', { id })
  expect(call(DRIVER, 'carOrder/direction', { id, type: 2, shipId, weight: '30' }).statusCode).toBe(100)
  // The 90 tonnes are the whole load, including the 30 that the car brought, so the factory's own
  // share is kept as 60.
  const load = { loadedWeight: 90, shippingPrice: 1, buyingPrice: 60, carTransportPrice: 1, loadedMoney: 0 }
  const form = { id: shipId, goodsId, shipId: shipNumber, portId, factoryId, dischargeMoney: 0, ...load }
  expect(call(MANAGER, 'shipOrder/edit', form).statusCode).toBe(100)
  buy({ goodsSourceType: 2, goodsSourceId: shipId, goodsId: '', factoryWeight: '90' })
  // 30 bought for the car and 60 for the ship make 90. Counting the ship's whole load would give
  // 120, and the 90 taken off again add nothing either.
  expect(figures().totalRestorkNumber).toBeCloseTo(before + 90)
})

test('a ship that a factory hasn’t loaded yet has its price corrected', () => {
  const { call, ship } = transport()
  const form = { type: 1, driverId: idOf('吕梁'), portId: 'port-1', shipId: 'ship-8', goodsId: 'goods-1' }
  expect(call(MANAGER, 'shipOrder/add', { ...form, factoryId: 'factory-1' }).statusCode).toBe(100)
  const { id } = call(MANAGER, 'shipOrder/list', { type: 1 }).rows[0]!
  // Sends back the order just as it was read, its zero weight and unchanged state included; both
  // have to pass for the price to be corrected.
  const correct = (change: object) => call(MANAGER, 'shipOrder/edit', { ...ship(id), ...change }).msg
  expect(correct({ shippingPrice: 12 })).toBe('修改成功')
  // Zero stands for not loaded yet, but an empty weight is an error and leaves the order as it
  // was.
  expect(correct({ loadedWeight: '' })).toBe('装货吨位必须是大于0的数字')
  expect(ship(id)).toMatchObject({ shippingPrice: 12, loadedWeight: 0 })
})

test('photos of a refusal and of a delivery are seen at once, and nothing but photos is taken', () => {
  const { call, world, order, buy, dispatch } = transport()
  // Both files share bytes and owner and differ in name and type, so the type is what decides.
  const file = { bytes: new Uint8Array(9), ownerId: idOf(DRIVER) }
  storeFile(world, { ...file, id: 'photo', name: '轮胎.jpg', type: 'image/jpeg' })
  storeFile(world, { ...file, id: 'paper', name: '说明.pdf', type: 'application/pdf' })
  const id = buy()
  dispatch(id)
  expect(call(DRIVER, 'carOrder/reject', { id, attachs: ['/show?id=paper'] }).msg).toContain('说明.pdf')
  // The refused attachment must not have moved the order on, or the second attempt would find
  // nothing to refuse.
  expect(order(id).statusStr).toBe('待接收')
  expect(call(DRIVER, 'carOrder/reject', { id, attachs: ['/show?id=photo'] }).statusCode).toBe(100)
  expect(order(id).completedAttachList).toHaveLength(1)
  expect(order(id).btnList!.map(({ name }) => name)).toContain('attachsView')
})

test('until it is completed, a delivery can be corrected; its planned day counts for no sale', () => {
  const { call, told, order, buy, dispatch, figures } = transport()
  const before = figures().totalSellMoney
  const id = buy()
  dispatch(id)
  // Made after the dispatch, so the copy carries customer and price. The day is far ahead to tell
  // a planned delivery from a real one.
  const planned = { ...order(id), editType: 2, deliverTime: '2099-01-02 08:00', totalMoney: '3000', remark: '' }
  expect(call(MANAGER, 'carOrder/edit', planned).statusCode).toBe(100)
  // A weight on arrival can't be entered while the driver hasn't received the order yet.
  expect(call(MANAGER, 'carOrder/edit', { ...planned, arrivalWeight: '20' }).msg).toContain('司机接收订单后')
  // The planned day is kept, yet the sales figure hasn't moved: a total and a date don't make a
  // sale before the load arrives.
  expect([order(id).deliverTime, figures().totalSellMoney]).toEqual(['2099-01-02 08:00', before])
  call(DRIVER, 'carOrder/receive', { id })
  call(MANAGER, 'carOrder/edit', { ...planned, customerId: 'customer-2' })
  expect(told(DRIVER)[0]).toContain('现在送往新港混凝土')
  call(DRIVER, 'carOrder/deliver', { id, weight: '20' })
  // The button to deliver is still there after a delivery, until the order is completed.
  expect(order(id, DRIVER).btnList!.map(({ name }) => name)).toEqual(['completed', 'deliver', 'directionRecordView'])
  expect(call(DRIVER, 'carOrder/deliver', { id, weight: '29' }).statusCode).toBe(100)
  // The second weighing replaces the first: 30 - 29 = 1 lost, and 29 × 120 = 3480 in place of the
  // typed 3000.
  expect(order(id)).toMatchObject({ arrivalWeight: 29, loss: 1, totalMoney: 3480 })
  expect(told(MANAGER)[0]).toContain('总价由3000元变为3480元')
  // The real arrival has overwritten the planned day.
  expect(order(id).deliverTime).not.toContain('2099')
})

test('a driver may delete what waits for its dispatch, and whoever made it hears of it, as he does of a manager’s steps', () => {
  const { call, told, buy } = transport()
  // The load names the other driver, so this one has no say in it.
  expect(call(OTHER, 'carOrder/delete', { id: buy() }).statusCode).toBe(101)
  expect(call(DRIVER, 'carOrder/delete', { id: buy(), type: 1 }).statusCode).toBe(100)
  expect(told(MANAGER)[0]).toContain('删除了待派车的订单')
  // Each step gets an order of its own, since either one ends it.
  for (const [step, words] of [
    ['delete', '删除了待派车的订单'],
    ['cancel', '取消了订单'],
  ]) {
    call(MANAGER, `carOrder/${step}`, { id: buy() })
    expect(told(DRIVER)[0]).toContain(words)
  }
})

test('a cancelled order leaves those that were sold, whose rows show no state, and stays with those that were bought', () => {
  const { call, buy, dispatch } = transport()
  const id = buy()
  dispatch(id)
  // A function, so that both lists are asked afresh before and after the cancellation.
  const lists = () =>
    ['sell', 'restock'].map((list) =>
      call(MANAGER, `carOrder/${list}List`, { offset: 0 }).rows.some((one) => one.id === id),
    )
  expect(lists()).toEqual([true, true])
  call(MANAGER, 'carOrder/cancel', { id })
  expect(lists()).toEqual([false, true])
})

test('a weighbridge may find up to 1% more than was loaded', () => {
  const { call, order, buy, dispatch } = transport()
  const id = buy()
  dispatch(id)
  call(DRIVER, 'carOrder/receive', { id })
  // The limit for 30 tonnes is 30 × 1.01 = 30.3, and that value itself still passes.
  expect(call(DRIVER, 'carOrder/deliver', { id, weight: '30.4' }).statusCode).toBe(101)
  expect(call(DRIVER, 'carOrder/deliver', { id, weight: '30.3' }).statusCode).toBe(100)
  // A gain is a negative loss, and the sale is for the weight that arrived: 30.3 × 120 = 3636.
  expect(order(id)).toMatchObject({ loss: -0.3, totalMoney: 3636 })
})

test('in a company without samples, too, members drive and there is something to drive', () => {
  const { world } = company()
  const [, other] = world.host.worlds
  // The call is put together by hand, to ask as a member of the second company.
  const call = { world: other!, me: other!.people[1]!, token: '', files: [], origin: '' }
  const choices = ['driver', 'car', 'customer', 'factory', 'goods', 'port', 'ship'].map(
    (kind) => (answerTo(`/transport/${kind}/selectList`, {}, call) as { data: object[] }).data.length,
  )
  // An empty list has length 0 and fails; one entry of each kind is enough.
  expect(choices.every(Boolean)).toBe(true)
})

test('what is moved to another car is sold for itself, and counts for the ship that it came from', () => {
  const { call, order, ship, buy, dispatch } = transport()
  const id = buy({ goodsSourceType: 2, goodsSourceId: 'ship-order-1' })
  dispatch(id)
  call(DRIVER, 'carOrder/receive', { id })
  // The typed total belongs to the whole load, which is why the part moved away must not inherit
  // it.
  const price = { ...order(id), editType: 2, totalMoney: '3500', remark: '一口价' }
  expect(call(MANAGER, 'carOrder/edit', price).statusCode).toBe(100)
  const before = ship('ship-order-1').saleMoney
  call(DRIVER, 'carOrder/direction', { id, type: 1, driverId: idOf(OTHER), carId: 'car-2', weight: '10' })
  const moved = call(OTHER, 'carOrder/ingList').rows[0]!.id
  // The moved part keeps the price per tonne but starts without a typed total or its remark.
  expect(order(moved)).toMatchObject({ totalMoney: 0, totalMoneyRemark: '', salePrice: 120 })
  expect(order(moved).sellTime).toBe(order(moved).addTime)
  call(OTHER, 'carOrder/deliver', { id: moved, weight: '10' })
  // The moved 10 tonnes bring 10 × 120 = 1200, counted for the ship although they came off another
  // car.
  expect(ship('ship-order-1').saleMoney).toBe(Number(before) + 1200)
})

// Columns are name, role, number of menus and number of rights to add. Role 1 manages, 2 drives,
// and 3 is the sum of both.
test.each([
  ['陈志远', 3, 2, 3],
  [MANAGER, 1, 2, 3],
  ['邓超', 1, 1, 0],
  ['薛宝珍', 1, 0, 0],
  [DRIVER, 2, 0, 0],
  ['李思涵', 0, 0, 0],
])('%s has the role %i, %i menus and %i rights to add', (name, role, menus, rights) => {
  const { call, buy } = transport()
  const { data } = call<TransportConfig>(name, 'config')
  expect([data.role, data.menus.length, data.permissionList.length]).toEqual([role, menus, rights])
  const id = buy()
  // A role alone opens nothing: the one with role 1 but no menu can't read the order, while its
  // driver can.
  expect(call(name, 'carOrder/detail', { id }).statusCode === 100).toBe(menus > 0 || name === DRIVER)
  const own = { creatorType: 1, driverId: idOf(DRIVER), carId: 'car-1', goodsSourceId: 'factory-1', goodsId: 'goods-1' }
  const added = call(name, 'carOrder/add', { ...own, goodsSourceType: 1, factoryWeight: 20 })
  // The request comes as creator type 1 and names this driver. It is accepted from him alone, even
  // though two of the managers have the right to add.
  expect(added.statusCode === 100).toBe(name === DRIVER)
})
