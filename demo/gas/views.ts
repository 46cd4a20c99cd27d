// An order as the app's pages show it.
import type { Call } from '../answer'
import type { Person } from '../company'
import { attachment, files } from '../files'
import { personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { kindOf } from './kinds'
import { mayCharge } from './money'
import type { Order } from './record'

const ABNORMAL = [
  '暂无问题',
  '到访不遇',
  '拒绝整改（费用）',
  '拒绝整改（方案）',
  '拒绝整改（其他）',
  '危险热水器（安全隐患）',
  '闲置阀门（安全隐患）',
  '厨房住人（安全隐患）',
  '双气源',
]
const NONE = '0001-01-01'
const dateOf = (time?: number) => (time === undefined ? NONE : textOf(time))

/** By the tabs of the app's lists. */
export const TABS: Order['status'][][] = [[1], [2, 3, 4], [5], [6], [10], [11]]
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
const BY_STATUS: Record<Order['status'], Name[]> = {
  1: ['accept'],
  2: ['install'],
  3: ['install'],
  4: ['install'],
  5: [],
  6: ['install'],
  10: ['correction'],
  11: [],
}
function buttonsOf(order: Order, me: Person): Name[] {
  if (order.status > 1 && order.fitterId !== me.id) return []
  const afterwards: Name[] = Object.keys(kindOf(order.type).materials).length ? ['additionalMaterial'] : []
  const steps = order.isFinished && order.status < 6 ? afterwards : BY_STATUS[order.status]
  return mayCharge(order, me) ? ['pay', ...steps] : steps
}

const stateOf = (world: World, order: Order) => ({
  id: order.id,
  orderStatus: order.status,
  abnormalStatus: order.abnormalStatus,
  abnormalStatusStr: ABNORMAL[order.abnormalStatus],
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
  const stored = files(world).get(/[?&]id=([^&]+)/.exec(url)?.[1] ?? '')
  if (stored) return attachment(stored, me)
  const more = { isImage: true, fileSize: 0.2, fileSizeStr: '205.1KB', mySelf: true }
  return { id: url, url, thumbnail: url, fileName: '现场照片.png', ...more }
}

export function detailOf(call: Call, order: Order) {
  const { visit = {}, completion = {}, documents = [] } = kindOf(order.type)
  const lists = [...Object.keys(visit), ...Object.keys(completion), ...documents].flatMap((name) => {
    const urls = order.photos[name] ?? []
    return [
      [`${name}s`, urls],
      [`${name}InfoList`, urls.map((url) => pictureOf(url, call))],
    ]
  })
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
