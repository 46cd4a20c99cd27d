// What a fitter writes down at the customer's, for any kind of order.
import type { ListedFile } from '@/api/res'
import type { GasOrder } from '@/api/vornelDigital'
import { dateOf } from '@/common/date'
import { hasDate } from './card'
import { fieldOf, listOf, urlsOf } from './fields'
import type { OrderKind } from './kinds/kind'
import { changesOf, nothingUsed, type Used, usedOn } from './materials'

/** By their codes, from 0. */
export const PROBLEMS = [
  '暂无问题',
  '到访不遇',
  '拒绝整改（费用）',
  '拒绝整改（方案）',
  '拒绝整改（其他）',
  '危险热水器（安全隐患）',
  '闲置阀门（安全隐患）',
  '厨房住人（安全隐患）',
  '双气源',
].map((label, value) => ({ label, value }))
/** The customer has refused: the fitter says why. */
export const isRefused = (problem: number) => problem >= 2 && problem <= 4

export interface Visit {
  abnormalStatus: number
  abnormalReason: string
  /** Photos of the first step, and those of the second. */
  before: ListedFile[]
  photos: Record<string, ListedFile[]>
  /** What only this kind of order has. */
  own: Record<string, string>
  used: Used
  userSignaturePhoto: string
  /** 1 yes, 2 no */
  isComplete: number
  isNotLeakage: number
}

const fieldsOf = ({ cards }: OrderKind['visit']) =>
  cards.flatMap(({ fields }) => fields).flatMap((field) => ('key' in field ? field : []))

export const newVisit = ({ visit, work }: OrderKind): Visit => ({
  abnormalStatus: 0,
  abnormalReason: '',
  before: [],
  photos: Object.fromEntries(work.photos.map(({ key }) => [key, []])),
  own: Object.fromEntries(fieldsOf(visit).map((field) => [field.key, ''])),
  used: nothingUsed(visit.materials),
  userSignaturePhoto: '',
  isComplete: 1,
  isNotLeakage: 1,
})

/** What an order has of the first step from an earlier visit. */
export function visited({ visit }: OrderKind, order: GasOrder): Pick<Visit, 'before' | 'own' | 'used'> {
  const own = fieldsOf(visit).map((field) => {
    const text = String(fieldOf(order, field.key) || '') // a 0 says that nobody has filled it in
    if (field.kind !== 'day') return [field.key, text]
    const day = dateOf(text)
    return [field.key, hasDate(text) && day.isValid() ? day.format() : '']
  })
  return {
    before: listOf<ListedFile>(order, `${visit.photos.key}InfoList`),
    own: Object.fromEntries(own),
    used: usedOn(visit.materials, order),
  }
}

const NOWHERE = { latitude: '', longitude: '' }

/** The first step, as the service wants it. */
export function visitBody({ visit }: OrderKind, order: GasOrder, draft: Visit) {
  const { abnormalStatus, abnormalReason, before, own, used } = draft
  return {
    id: order.id,
    abnormalStatus,
    abnormalReason,
    [visit.photos.key]: urlsOf(before),
    ...(visit.materials.length && changesOf(visit.materials, used, order)),
    ...own,
    ...NOWHERE,
  }
}

/** The second step. */
export function workBody({ visit, work }: OrderKind, id: string, draft: Visit) {
  const { before, photos, userSignaturePhoto, isComplete, isNotLeakage } = draft
  return {
    id,
    isComplete: isComplete === 1,
    isNotLeakage: isNotLeakage === 1,
    ...(work.repeats && { [visit.photos.key]: urlsOf(before) }),
    ...Object.fromEntries(work.photos.map(({ key }) => [key, urlsOf(photos[key] ?? [])])),
    userSignaturePhoto,
    ...NOWHERE,
  }
}
