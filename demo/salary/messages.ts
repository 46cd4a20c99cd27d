// What people hear of their payslips.
import { type Message, notify } from '../messages'
import type { World } from '../world'
import type { StoredBatch, StoredRecord } from './batches'

/**
 * The message's id comes from the record's, and `tellCorrected` builds on this message, so the
 * news of a correction carries the same id and differs in its text.
 */
export const paidMessage = ({ year, month }: Pick<StoredBatch, 'year' | 'month'>, id: string): Message => ({
  about: 'salary',
  id: `Paid:${id}`,
  text: `您 ${year} 年 ${month} 月的工资条已发放，请查收`,
})
export function tellPaid(world: World, { year, month, records }: StoredBatch) {
  // One call for each employee, as the message holds the id of his own record.
  for (const { id, userId } of records) notify(world, [userId], paidMessage({ year, month }, id))
}
/** After an appeal. */
export const tellCorrected = (world: World, { year, month }: StoredBatch, { id, userId }: StoredRecord) =>
  notify(world, [userId], {
    ...paidMessage({ year, month }, id),
    text: `您 ${year} 年 ${month} 月的工资条已更正，请重新确认`,
  })
