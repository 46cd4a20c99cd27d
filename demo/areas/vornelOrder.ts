// The orders of the gas utility's fitters: safety devices have paths of their own, all other kinds share theirs.
import type { InstallationType } from '../../src/api/vornelDigital'
import { area, type Call, type Handler, ok, type PageAsked, page } from '../answer'
import type { Person } from '../company'
import { passOn } from '../gas/backpack'
import { fitters, isFitter } from '../gas/fitters'
import { isListed, kindOf, typesOf } from '../gas/kinds'
import { accept, addMaterial, complete, correct, process, type Sent, submit } from '../gas/moves'
import { known, orders } from '../gas/orders'
import { type Order, Status, TYPES } from '../gas/record'
import { COUNTS, detailOf, rowOf, TABS } from '../gas/views'
import { sampleMessages } from '../samples'
import type { World } from '../world'

/**
 * What a list can be narrowed by. The type in here is the tab, not the kind of installation, which
 * comes in a field of its own.
 */
interface Asked extends PageAsked {
  key?: string
  county?: string
  community?: string
  floor?: string
  /** The tab, from 1. */
  type: string
}
/**
 * The names of the order fields that the one search key is looked for in.
 */
const SEARCHED = [
  'contactPhoneNumber',
  'accountNumber',
  'userName',
  'companyName',
  'certificationCompanyName',
  'detailedAddress',
]

/** His own, those that he has entered for others, and those that wait for anybody. */
function listOf({ world, me }: Call, type: InstallationType, asked: Asked) {
  // A missing field counts as empty text. Without a search text everything matches, since every
  // string includes ''.
  const has = (order: Order, name: string, text = '') => String(order.fields[name] ?? '').includes(text.trim())
  // The key has to be in at least one of the searched fields, while county, community and floor
  // must all fit.
  const isAsked = (order: Order) =>
    SEARCHED.some((name) => has(order, name, asked.key)) &&
    (['county', 'community', 'floor'] as const).every((name) => has(order, name, asked[name]))
  // A waiting order is shown to every fitter, and to no one else, not even the one who entered it.
  // After that it is seen by its fitter and by whoever entered it.
  return orders(world).filter(
    (one) =>
      one.type === type &&
      (one.status === Status.waiting ? isFitter(world, me) : [one.fitterId, one.adderId].includes(me.id)) &&
      isAsked(one),
  )
}

/**
 * The statuses in which the fitter himself has the next step. One that is neither here nor in
 * AT_REST would not count on the tile, but would still be handed on with his unfinished orders.
 */
const TO_DO: Status[] = [Status.accepted, Status.rejected, Status.visited, Status.toCorrect]
/** Nobody has them yet, or nothing is left to do. */
const AT_REST: Status[] = [Status.waiting, Status.done, Status.corrected]

/** On the tile: what waits for anybody, and what he has to go on with. */
const toDo = (world: World, me: Person, type: InstallationType) =>
  orders(world).filter(
    (one) =>
      one.type === type &&
      (one.status === Status.waiting ? isFitter(world, me) : one.fitterId === me.id && TO_DO.includes(one.status)),
  ).length

/**
 * Builds the seven calls that every kind of order has, under one path. How the kind is found is
 * left to typeOf: it is fixed for safety devices and read from the request for the others.
 */
const callsAt = (
  path: string,
  typeOf: (sent: Record<string, unknown>) => InstallationType,
): Record<string, Handler> => {
  // The moves take call, type and request, in this order, while a handler gets the request first.
  // The type of accept stands for the shape that they share.
  const move = (how: typeof accept) => (sent: Sent, call: Call) => how(call, typeOf(sent), sent)
  return Object.fromEntries(
    Object.entries({
      myList: (asked: Asked, call: Call) => {
        // Tabs are counted from 1, so '1' reads TABS[0]. A tab that does not exist has no statuses
        // and gives an empty list.
        const statuses = TABS[Number(asked.type) - 1] ?? []
        const list = listOf(call, typeOf({ ...asked }), asked).filter(({ status }) => statuses.includes(status))
        return page(list, asked, (one) => rowOf(call.world, one))
      },
      myCount: (asked: Asked, call: Call) => {
        const list = listOf(call, typeOf({ ...asked }), asked)
        // Counts within the searched list, so the numbers on the tabs follow the search just as
        // the lists do.
        const countOf = (statuses: number[]) => list.filter(({ status }) => statuses.includes(status)).length
        // COUNTS and TABS go by the same position: the first name gets the count of the first tab.
        // Each name needs a tab, or countOf would fail on undefined.
        return ok(Object.fromEntries(COUNTS.map((name, at) => [name, countOf(TABS[at]!)])))
      },
      detail: move((call, type, { id }) => ok(detailOf(call, known(call, type, id)))),
      accept: move(accept),
      process: move(process),
      complete: move(complete),
      correction: move(correct),
    }).map(([name, handler]) => [`/plugin/vornelDigital/${path}/${name}`, handler]),
  )
}

/**
 * Sample news about waiting orders. The last value is the kind of installation, which is needed to
 * find the order, as known looks it up by type and id.
 */
const news = sampleMessages(
  [1.6, 'safeOrder', 'safe-order-1', '新工单「幸福里小区 3 栋安全装置加装」等待接单', '', TYPES.safety],
  [9.1, 'safeOrder', 'calibration-1', '新工单「百味餐厅探测器校准」等待接单', '', TYPES.calibration],
  [9.2, 'safeOrder', 'alarm-1', '新工单「百味餐厅报警系统安装」等待接单', '', TYPES.alarm],
  [9.3, 'safeOrder', 'flameout-1', '新工单「百味餐厅熄保装置加装」等待接单', '', TYPES.flameout],
  [9.4, 'safeOrder', 'appliance-1', '新工单「幸福里小区 3 栋燃气灶安装」等待接单', '', TYPES.appliance],
  [9.5, 'safeOrder', 'fan-1', '新工单「百味餐厅防爆轴流风机安装」等待接单', '', TYPES.fan],
)

/**
 * The shared path takes the kind from installationType or InstallationType; if both are sent, the
 * one with the capital wins. Submitting has a path for each kind, with the type fixed on the
 * server and not taken from the request.
 */
export default area(
  {
    ...callsAt('safeOrder', () => TYPES.safety),
    ...callsAt(
      'workOrder',
      ({ installationType, InstallationType = installationType }) => Number(InstallationType) as InstallationType,
    ),
    '/plugin/vornelDigital/safeOrder/submit': submit(TYPES.safety),
    '/plugin/vornelDigital/alarmSystemInstallationSubmit': submit(TYPES.alarm),
    '/plugin/vornelDigital/detectorCalibrationSubmit': submit(TYPES.calibration),
    '/plugin/vornelDigital/flameoutProtectionInstallationSubmit': submit(TYPES.flameout),
    '/plugin/vornelDigital/residentialMeterReplacementSubmit': submit(TYPES.meter),
    '/plugin/vornelDigital/gasCombustionApplianceInstallationSubmit': submit(TYPES.appliance),
    '/plugin/vornelDigital/exProofAxialFanInstallationSubmit': submit(TYPES.fan),
    '/plugin/vornelDigital/insuranceSaleSubmit': submit(TYPES.insurance),
    '/plugin/vornelDigital/additionalMaterial': (sent: Sent, call) =>
      addMaterial(call, Number(sent.installationType) as InstallationType, sent),
  },
  {
    // One number for each kind, under the name of its tile. A kind that is not listed gets -1, and
    // so does one with nothing to do.
    counts: (world, me) =>
      Object.fromEntries(
        typesOf().map((type) => [kindOf(type).tile[0], (isListed(type) && toDo(world, me, type)) || -1]),
      ),
    // The receivers are worked out at each call, so a new fitter gets the news too.
    messages: (world) => news().map((one) => ({ ...one, to: fitters(world).map(({ id }) => id) })),
    unfinished: (world, person) =>
      orders(world)
        .filter(({ type, fitterId, status }) => isListed(type) && fitterId === person.id && !AT_REST.includes(status))
        .map((order) => ({
          about: 'safeOrder',
          id: order.id,
          title: kindOf(order.type).tile[1],
          operator: order.type,
          // The order goes over first, then passOn gets the two people. It is not told which order
          // it was, so with three orders handed over it runs three times, each time for the same
          // giver.
          give: (id) => {
            order.fitterId = id
            passOn(world, person.id, id)
          },
        })),
  },
)
