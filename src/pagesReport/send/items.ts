import { type CustomField, type CustomFieldGroup, Kind } from '@/api/customField'
import type { NewReport } from '@/api/report'
import { itemsOf } from '@/components/task/customItems'
import { filesAt } from '../files'

/** The template's own questions, with what an earlier report has answered to them. */
export function questionsOf(items: CustomField[], earlier: CustomField[] = []): CustomFieldGroup[] {
  const itemList = items.map((item) => {
    const answered = earlier.find(({ id }) => id === item.id)
    const { value, attachs } = answered ?? item
    return item.type === Kind.files ? { ...item, value, attachs: attachs ?? filesAt(value) } : { ...item, value }
  })
  return itemsOf([{ id: '', name: '', type: 0, itemList }])
}

/** As the service takes the answers: lists as lists, and a number where one was asked for. */
const SENT: Partial<Record<Kind, (value: CustomField['value']) => unknown>> = {
  [Kind.number]: (value) => Number.parseFloat(String(value)) || 0,
  [Kind.choices]: (value) => JSON.parse(String(value)),
}
export const answersIn = (groups: CustomFieldGroup[]): NewReport['setContent'] =>
  groups.flatMap(({ itemList }) =>
    itemList.map(({ id, title, type, value }) => ({ id, title, type, value: SENT[type]?.(value) ?? value ?? '' })),
  )

/** Whether anything was answered. */
export const isAnswered = (groups: CustomFieldGroup[]) =>
  groups.some(({ itemList }) =>
    itemList.some(({ value }) => value != null && !['', '[]'].includes(String(value).trim())),
  )
