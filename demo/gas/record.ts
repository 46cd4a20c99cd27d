// What the service keeps of the gas utility's orders.
import type { InstallationType, StoredMaterial } from '../../src/api/vornelDigital'

export const TYPES = {
  alarm: 1,
  calibration: 2,
  flameout: 3,
  meter: 4,
  appliance: 5,
  safety: 6,
  insurance: 7,
  fan: 9,
} as const satisfies Record<string, InstallationType>

export enum Status {
  waiting = 1,
  accepted = 2,
  rejected = 3,
  /** The visit is registered. With the work done, it waits for money. */
  visited = 4,
  done = 5,
  unresolved = 6,
  toCorrect = 10,
  corrected = 11,
}

export interface Order {
  id: string
  type: InstallationType
  officeId: number
  /** Who has entered it: he lets the customer pay while it waits. */
  adderId: string
  /** Nobody's while it waits. */
  fitterId: string
  status: Status
  dispatchedAt: number
  acceptedAt?: number
  completedAt?: number
  /** What the fitter has found at the customer's: a row of `PROBLEMS`. */
  abnormalStatus: number
  abnormalReason: string
  auditFailureReason: string
  correctionReason: string
  /** The customer, and what the kind of order keeps beside these, by the names of the app's records. */
  fields: Record<string, unknown>
  /** Addresses of pictures, by the names under which forms send them. */
  photos: Record<string, string[]>
  materials: StoredMaterial[]
  /** They have left the fitter's backpack. */
  isFitted: boolean
  signatures: string[]
  /** Paid before the work. */
  deposit: number
  /** All that was paid, without the deposit. */
  paid: number
  /** The customer has been asked for money. */
  isBilled: boolean
  /** The work is done: with the last payment, so is the order. */
  isFinished: boolean
}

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
]

/** The work is done, and the office has had nothing to say against it. */
export const takesMaterial = ({ status, isFinished }: Order) =>
  isFinished && (status === Status.visited || status === Status.done)

export const newOrder = (given: Pick<Order, 'id' | 'type'> & Partial<Order>): Order => ({
  officeId: 1,
  adderId: '',
  fitterId: '',
  status: Status.waiting,
  dispatchedAt: Date.now(),
  abnormalStatus: 0,
  abnormalReason: '',
  auditFailureReason: '',
  correctionReason: '',
  fields: {},
  photos: {},
  materials: [],
  isFitted: false,
  signatures: [],
  deposit: 0,
  paid: 0,
  isBilled: false,
  isFinished: false,
  ...given,
})
