// What employees have to say against their payslips.
import { idOf } from '../company'
import { lately } from '../time'
import { records, type World } from '../world'
import { type StoredBatch, type StoredRecord, slipsOf } from './batches'

export interface StoredAppeal {
  id: string
  userId: string
  /** The payslip. */
  recordId: string
  year: number
  month: number
  content: string
  pictures: string[]
  /** As the app numbers them: 1 new, 2 somebody is at it, 3 resolved, 4 rejected. */
  status: number
  createdAt: number
  reply?: string
  repliedAt?: number
}
export const STATUSES = ['', '待处理', '处理中', '已解决', '已驳回']
const REJECTED = 4

type Sample = [id: string, name: string, status: number, days: number, content: string, reply?: string]
const SAMPLES: Sample[] = [
  ['appeal-new', '萧然', 1, 1.2, '餐费补贴少算了两天，出差期间也应计入，请核对。'],
  ['appeal-open', '潘悦', 2, 2.4, '岗位津贴未按新标准发放。'],
  ['appeal-own', '陈志远', 3, 7.1, '社保公积金的扣款比上月多，请说明。', '本月起按新的缴费基数扣除，差额已列入明细。'],
  ['appeal-rejected', '董明哲', 4, 12.3, '加班费没有计入。', '当月没有已通过的加班申请。'],
]

/** Latest first. */
export const appeals = records<StoredAppeal>('salaryAppeals', (world) =>
  SAMPLES.flatMap(([id, name, status, days, content, reply]) => {
    const userId = idOf(name)
    const [slip] = slipsOf(world, userId)
    if (!slip) return []
    const { year, month } = slip.batch
    const repliedAt = reply ? lately(days - 1) : undefined
    const own = { id, userId, recordId: slip.record.id, year, month, pictures: [] }
    return [{ ...own, content, status, reply, createdAt: lately(days), repliedAt }]
  }),
)

export const isOpen = ({ status }: StoredAppeal) => status < 3
/** Amounts are settled in the draft; later only where an employee has appealed and wasn't rejected, until the archive. */
export const mayCorrect = (world: World, { state }: StoredBatch, { id }: StoredRecord) =>
  state === 'draft' ||
  (state === 'paid' && appeals(world).some((one) => one.recordId === id && one.status !== REJECTED))
export const openIn = (world: World, { records }: StoredBatch) =>
  appeals(world).filter((one) => isOpen(one) && records.some(({ id }) => id === one.recordId))
