/*
 * Turns the content of an operation record into HTML fragments with their attachments. The
 * record's type picks an entry of `DETAILS`; for type 2, each item's `editType` in turn picks one
 * of `SUMMARIES`. A number without an entry adds nothing, and parts with neither HTML nor
 * attachments are dropped at the end.
 */
import type { OperationRecord, RecordItem } from '@/api/operationRecord'
import type { Attachment } from '@/api/res'

/** One part of the details of a record. */
export interface RecordDetail {
  html: string
  attachs: Attachment[]
}

const line = (text: string) => `<div>${text}</div>`
const old = (text: string) => line(`<s>${text}</s>`)
const named = ({ key = '', value }: RecordItem) => line(value ? `${key}:${value}` : key)

const SUMMARIES: Record<number, (item: RecordItem) => string> = {
  1: named,
  // With key 数量, before 3 and value 5, this gives 旧数量:3 struck through, then 新数量:5.
  2: ({ key = '', before, value }) =>
    before || value ? old(`旧${key}:${before ?? ''}`) + line(`新${key}:${value ?? ''}`) : '',
  3: (item) => (item.before ? old(item.before) : named(item)),
  4: ({ editContent }) =>
    (editContent ?? [])
      .map(({ rowIndex, before, after, updateType }) => {
        // Row 2 changed from a to b shows a struck 2:a before 2:b if `updateType` is 2, but only
        // 2:b if it is 1.
        return (updateType > 1 ? old(`${rowIndex}:${before ?? ''}`) : '') + line(`${rowIndex}:${after ?? ''}`)
      })
      .join(''),
  5: ({ before, value }) => line(`修改前原因:${before ?? ''}`) + line(`修改后原因:${value ?? ''}`),
}

const itemsOf = ({ content }: OperationRecord): RecordItem[] => (Array.isArray(content) ? content : [])

const summarise = (items: RecordItem[]) => items.map((item) => SUMMARIES[item.editType ?? 0]?.(item) ?? '').join('')

/**
 * Malformed JSON or anything but a list gives no reasons. An entry without a reason still counts,
 * as an empty one.
 */
function reasonsIn(value: RecordItem['value']): string[] {
  try {
    const list: unknown = typeof value === 'string' ? JSON.parse(value) : value
    return Array.isArray(list) ? list.map((one) => one?.reason ?? '') : []
  } catch {
    return []
  }
}

function explain({ editType, key, value, before, remark, attachs }: RecordItem): RecordDetail {
  // Only an empty string counts here: an undefined remark leaves the change out.
  const change =
    remark === '' && key ? line(`修改${key}`) + old(`修改前:${before ?? ''}`) + line(`修改后:${value ?? ''}`) : ''
  if (editType === 0) return { html: reasonsIn(value).map(line).join('') + change, attachs: [] }
  return { html: (remark ?? '') + change, attachs: attachs ?? [] }
}

const DETAILS: Record<number, (items: RecordItem[]) => RecordDetail[]> = {
  // The text of all items comes first, then one part per item for its attachments.
  2: (items) => [
    { html: summarise(items), attachs: [] },
    ...items.map(({ attachs }) => ({ html: '', attachs: attachs ?? [] })),
  ],
  3: (items) => items.map(explain),
  4: ([item]) => (item ? [{ html: line(`申请修改${item.key},原因:`) + (item.remark ?? ''), attachs: [] }] : []),
}

/** Returns the details that a record shows while it is unfolded. */
export const detailsOf = (record: OperationRecord) =>
  (DETAILS[record.type]?.(itemsOf(record)) ?? []).filter(({ html, attachs }) => html || attachs.length)

/** Returns the text under the title of a record that can't be unfolded. */
export const remarkOf = (record: OperationRecord) => (record.type < 2 ? (itemsOf(record)[0]?.remark ?? '') : '')
