// What the service keeps of the gas utility's orders.
import type { InstallationType, StoredMaterial } from '../../src/api/vornelDigital'

export interface Order {
  id: string
  type: InstallationType
  officeId: number
  /** Who has entered it: he lets the customer pay while it waits. */
  adderId: string
  /** Nobody's while it waits. */
  fitterId: string
  /** 1 waits, 2 accepted, 3 rejected, 4 visit registered, 5 done, 6 unresolved, 10 to correct, 11 corrected. */
  status: 1 | 2 | 3 | 4 | 5 | 6 | 10 | 11
  dispatchedAt: number
  acceptedAt?: number
  completedAt?: number
  /** What the fitter has found at the customer's. */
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

export const newOrder = (given: Pick<Order, 'id' | 'type'> & Partial<Order>): Order => ({
  officeId: 1,
  adderId: '',
  fitterId: '',
  status: 1,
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
