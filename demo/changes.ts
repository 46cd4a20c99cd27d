// What happens to records: noted in their operation records, and told to those who have them open.
import type { OperationRecord, RecordGroup, RecordItem } from '../src/api/operationRecord'
import type { Call } from './answer'
import { attachmentsOf } from './files'
import { personOf } from './people'
import { kept, tell, type World } from './world'

export interface Entry extends Pick<OperationRecord, 'action' | 'title'> {
  /** 1 a line, 2 changed fields, 3 what was written opens at a tap. */
  type?: number
  byId: string
  time: number
  content?: RecordItem[]
  /** Where its files are. */
  stepId?: string
  /** Of a change that was asked for: the kind of its reason. */
  reasonType?: string
}
const log = kept('log', () => new Map<string, Entry[]>())
/** What was done to a record, latest first. */
export const entriesOf = (world: World, recordId: string) => log(world).get(recordId) ?? []

/** What people have written, as text inside HTML, with its lines. */
export const plain = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('\n', '<br>')

/** Writes down what the user has done to a record: `note(call, note.id, { action: '新增', title: '创建了便签' })`. */
export const note = ({ world, me }: Pick<Call, 'world' | 'me'>, recordId: string, entry: Partial<Entry>) =>
  log(world).set(recordId, [
    { action: '', title: '', byId: me.id, time: Date.now(), ...entry },
    ...entriesOf(world, recordId),
  ])

/** The entry for a field that was changed. Without the values it only says so. */
export const edited = (name: string, before?: unknown, value?: unknown) => {
  const change = { editType: value === undefined ? 1 : 2, key: name, before: plain(String(before ?? '')) }
  return {
    action: '修改',
    title: `修改了${name}`,
    type: 2,
    content: [{ ...change, value: plain(String(value ?? '')) }],
  }
}

/** A record's operation records, as the app shows them. `/task/taskInfo/getOperateList` answers them for every kind. */
export function recordsOf({ world, me }: Call, entries: Entry[]): RecordGroup[] {
  const recordList = entries.map(({ byId, time, stepId, content, type = 1, ...entry }): OperationRecord => {
    const author = personOf(world, byId)
    const attachs = stepId ? attachmentsOf(world, stepId, me) : []
    return {
      ...entry,
      type,
      headImg: author?.headImg ?? '',
      trueName: author?.name ?? '',
      minute: Math.floor((Date.now() - time) / 60000),
      content: content?.map((item) => ({ ...item, attachs })),
    }
  })
  return recordList.length ? [{ recordList }] : []
}

/** The kinds of record whose changes open pages follow, with the number that the app knows them by. */
const TYPES = {
  notice: 0,
  task: 1,
  projectTask: 1,
  autoTask: 1,
  rewardTask: 1,
  note: 2,
  package: 2,
  project: 4,
  target: 5,
  report: 6,
}
/** Whether open pages follow the changes of such a record. */
export const isFollowed = (kind: string): kind is keyof typeof TYPES => kind in TYPES

interface Told {
  /** Whom it concerns; by default everybody in the company. */
  to?: string[]
  /** With what has changed, open pages need not load the record again. */
  patch?: object
  isGone?: boolean
}
let version = Date.now()

/** Tells the open pages of a change: `tellChange(call, 'note', note.id, { to: note.sharerIds })`. */
export function tellChange(
  { world, me }: Pick<Call, 'world' | 'me'>,
  module: keyof typeof TYPES,
  businessId: string,
  { to, patch, isGone }: Told = {},
) {
  const event = {
    businessType: TYPES[module],
    module: isGone ? 'delete' : module,
    businessId,
    eventId: crypto.randomUUID(),
    operatorId: me.id,
    version: ++version,
    patch,
  }
  tell(world, 'updatebusinessdata', event, to)
}
