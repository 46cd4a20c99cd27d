/*
 * Answers the calls about road transport orders, for those who manage them and for the drivers.
 * The lists filter the one store of orders by a rule and by who asks, and show each hit through
 * carView, page by page. Calls about a single order fetch it through known, which also gets the
 * call. What is written out here just reads; the steps that change an order are functions from
 * other modules, hung on their paths. The messages beside the handlers tell the managers about two
 * of the orders.
 */
import { area, type Call, ok, type PageAsked, page, rows } from '../answer'
import { nameOf } from '../people'
import { textOf } from '../time'
import { known } from '../transport/access'
import { add, cancel, dispatch, drop, settle } from '../transport/carSteps'
import { correct } from '../transport/corrections'
import { complete, deliver, move, receive, reject } from '../transport/driverSteps'
import { CANCELLED, type CarOrder, COMPLETED, SENT, SETTLED, UNDERWAY, WAITING } from '../transport/record'
import { managesCars } from '../transport/rights'
import { carOrders, corrections } from '../transport/store'
import { movesOf } from '../transport/sums'
import { carView } from '../transport/views'

/**
 * Filters before paging, so the pages are cut from the fitting orders alone, and just the orders
 * on the page need a view.
 */
const listed = (fits: (order: CarOrder, call: Call) => boolean) => (asked: PageAsked, call: Call) =>
  page(
    carOrders(call.world).filter((one) => fits(one, call)),
    asked,
    (one) => carView(call, one),
  )
/**
 * Who does not manage cars gets an empty list, not a refusal.
 */
const managed = (fits: (order: CarOrder) => boolean) =>
  listed((order, { world, me }) => managesCars(world, me) && fits(order))

/**
 * The tabs of a driver and the statuses in each. Settled orders stay among the completed ones; a
 * cancelled order is in no tab and so disappears from his lists.
 */
const OWN = { new: [WAITING], unreceived: [SENT], ing: [UNDERWAY], completed: [COMPLETED, SETTLED] }
/**
 * Fits the orders that this person drives, in the statuses of the tab. Being a manager opens
 * nothing here.
 */
const own =
  (kind: keyof typeof OWN) =>
  (order: CarOrder, { me }: Call) =>
    order.driverId === me.id && OWN[kind].includes(order.status)

/**
 * An order can stand in both lists of the managers: the restock list asks for one without fromId,
 * the sell list for one that was sold and is not cancelled.
 */
export default area(
  {
    '/transport/carOrder/restockList': managed(({ fromId }) => !fromId),
    '/transport/carOrder/sellList': managed(({ soldAt, status }) => soldAt > 0 && status !== CANCELLED),
    '/transport/carOrder/newList': listed(own('new')),
    '/transport/carOrder/unreceivedList': listed(own('unreceived')),
    '/transport/carOrder/ingList': listed(own('ing')),
    '/transport/carOrder/completedList': listed(own('completed')),
    '/transport/carOrder/statistics': (_, call) => {
      // Uses the same rule as the lists, so the number on a tab and what the tab shows agree.
      const count = (kind: keyof typeof OWN) => carOrders(call.world).filter((one) => own(kind)(one, call)).length
      return ok({
        new: count('new'),
        unreceived: count('unreceived'),
        ing: count('ing'),
        completed: count('completed'),
      })
    },
    '/transport/carOrder/detail': ({ id }: { id: string }, call) => ok(carView(call, known(id, call))),
    '/transport/carOrder/directionRecordList': ({ id }: { id: string }, call) =>
      rows(movesOf(call.world, known(id, call)).map(({ time, ...one }) => ({ ...one, addTime: textOf(time) }))),
    '/transport/carOrder/editRecordList': ({ id }: { id: string }, call) => {
      // Fetched first, so the corrections are looked up by the id of an order that this caller got
      // through known.
      const order = known(id, call)
      const own = corrections(call.world).filter(({ orderId }) => orderId === order.id)
      return rows(
        own.map(({ byId, time, ...one }) => {
          // The raw byId and time were taken out above; a name and a readable time go out in their
          // place.
          return { ...one, operatorName: nameOf(call.world, byId), editTime: textOf(time) }
        }),
      )
    },
    '/transport/carOrder/add': add,
    '/transport/carOrder/edit': correct,
    '/transport/carOrder/dispatch': dispatch,
    '/transport/carOrder/receive': receive,
    '/transport/carOrder/reject': reject,
    '/transport/carOrder/direction': move,
    '/transport/carOrder/deliver': deliver,
    '/transport/carOrder/completed': complete,
    '/transport/carOrder/settlement': settle,
    '/transport/carOrder/cancel': cancel,
    '/transport/carOrder/delete': drop,
  },
  {
    // Tells of the two orders with these ids, and each goes to all who manage cars. An arrival
    // weight makes it a note of delivery, dated by deliveredAt; without one it speaks of a new
    // order waiting for a car, and addedAt stands in for a missing delivery time.
    messages: (world) =>
      carOrders(world)
        .filter(({ id }) => id === 'car-order-1' || id === 'car-order-2')
        .map((order) => ({
          about: 'carOrder',
          id: order.id,
          to: world.people.filter((one) => managesCars(world, one)).map(({ id }) => id),
          time: order.deliveredAt || order.addedAt,
          from: nameOf(world, order.driverId),
          text: order.arrivalWeight ? `已确认送达：${order.arrivalWeight}吨` : '提交了新的汽运订单，等待派车',
        })),
  },
)
