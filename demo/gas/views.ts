// An order as the app's pages show it.
import type { Call } from '../answer'
import type { Person } from '../company'
import { attachment, files } from '../files'
import { personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { kindOf } from './kinds'
import { mayCharge } from './money'
import { type Order, PROBLEMS, Status, takesMaterial } from './record'

/**
 * Shown for a moment that hasn't come, so that a date field holds text in any case.
 */
const NONE = '0001-01-01'
const dateOf = (time?: number) => (time === undefined ? NONE : textOf(time))

/** By the tabs of the app's lists. */
export const TABS: Status[][] = [
  [Status.waiting],
  [Status.accepted, Status.rejected, Status.visited],
  [Status.done],
  [Status.unresolved],
  [Status.toCorrect],
  [Status.corrected],
]
/**
 * Runs parallel to `TABS`: 'inProcess' at index 1 stands for accepted, rejected and visited.
 * Reorder both together.
 */
export const COUNTS = [
  'pendingAccept',
  'inProcess',
  'completed',
  'unresolved',
  'pendingCorrection',
  'correctionCompleted',
]

const BUTTONS = {
  accept: ['接单', '#4892e1'],
  install: ['开始处理', '#4892e1'],
  correction: ['整改', '#ff7043'],
  pay: ['去支付', '#2eb381'],
  additionalMaterial: ['补录耗材', '#a78bfa'],
}
type Name = keyof typeof BUTTONS
/** What comes next. */
const BY_STATUS: Record<Status, Name[]> = {
  [Status.waiting]: ['accept'],
  [Status.accepted]: ['install'],
  [Status.rejected]: ['install'],
  [Status.visited]: ['install'],
  [Status.done]: [],
  [Status.unresolved]: ['install'],
  [Status.toCorrect]: ['correction'],
  [Status.corrected]: [],
}
/**
 * A waiting order is nobody's, so everyone sees its buttons; in any other status only its fitter
 * gets some.
 */
function buttonsOf(order: Order, me: Person): Name[] {
  if (order.status !== Status.waiting && order.fitterId !== me.id) return []
  const afterwards: Name[] = Object.keys(kindOf(order.type).materials).length ? ['additionalMaterial'] : []
  // A finished order that waits for money is still `visited`, for which `BY_STATUS` would offer
  // 'install' again. `takesMaterial` goes first, so that at most the later entry of materials is
  // left.
  const steps = takesMaterial(order) ? afterwards : BY_STATUS[order.status]
  // Makes a new list, because `steps` may be one of the lists in `BY_STATUS`, which all orders
  // share.
  return mayCharge(order, me) ? ['pay', ...steps] : steps
}

/**
 * Rows and details both take this, so they agree on the state. `abnormalStatus` is an index: 1
 * gives the second row of `PROBLEMS`.
 */
const stateOf = (world: World, order: Order) => ({
  id: order.id,
  orderStatus: order.status,
  abnormalStatus: order.abnormalStatus,
  abnormalStatusStr: PROBLEMS[order.abnormalStatus],
  auditFailureReason: order.auditFailureReason,
  correctionReason: order.correctionReason,
  installUser: personOf(world, order.fitterId),
  completionTime: dateOf(order.completedAt),
})

const LISTED = ['city', 'community', 'floor', 'detailedAddress', 'companyName', 'certificationCompanyName']
export const rowOf = (world: World, order: Order) => ({
  ...Object.fromEntries(LISTED.map((name) => [name, order.fields[name]])),
  ...stateOf(world, order),
  dispatchTime: textOf(order.dispatchedAt),
  acceptTime: dateOf(order.acceptedAt),
})

/** A picture that a form can show and take away again. */
function pictureOf(url: string, { world, me }: Call) {
  // An address with `?id=7&x=1` is looked up as 7.
  const stored = files(world).get(/[?&]id=([^&]+)/.exec(url)?.[1] ?? '')
  if (stored) return attachment(stored, me)
  // Any other picture gets the same name and size, and its address serves as id and thumbnail too.
  const more = { isImage: true, fileSize: 0.2, fileSizeStr: '205.1KB', mySelf: true }
  return { id: url, url, thumbnail: url, fileName: '现场照片.png', ...more }
}

export function detailOf(call: Call, order: Order) {
  const { visit = {}, completion = {}, documents = [] } = kindOf(order.type)
  // Each name gives two keys: pictures under `x` appear as `xs` and `xInfoList`. Without pictures
  // both are empty lists, not missing.
  const lists = [...Object.keys(visit), ...Object.keys(completion), ...documents].flatMap((name) => {
    const urls = order.photos[name] ?? []
    return [
      [`${name}s`, urls],
      [`${name}InfoList`, urls.map((url) => pictureOf(url, call))],
    ]
  })
  // Later keys win: a list or a state replaces an entry of the same name in `fields`.
  return {
    ...order.fields,
    ...Object.fromEntries(lists),
    ...stateOf(call.world, order),
    abnormalReason: order.abnormalReason,
    installationMaterialList: order.materials,
    userSignaturePhotos: order.signatures,
    clientBtnList: buttonsOf(order, call.me).map((name) => {
      const [title, color] = BUTTONS[name]
      return { name, title, color }
    }),
  }
}
