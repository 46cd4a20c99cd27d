// Single fields of automated and reward tasks, by the numbers that the app knows them by.
import { type Call, ok, refuse } from '../answer'
import { edited, note } from '../changes'
import { EDITS, type Edit as TaskEdit, type Sent as TaskSent } from '../tasks/edits'
import type { Task } from '../tasks/task'

export type Sent = TaskSent & { extra?: string }
export interface Edit<T> {
  name: string
  /** How the value reads in the operation records. */
  text?: (one: T, call: Call) => string | number
  /** An answer speaks against the change. */
  set: (one: T, content: string, sent: Sent, call: Call) => string | undefined
}

/** Most fields are those of a task, some under other numbers. */
const ofTask = (numbers: Record<number, number>): Record<string, TaskEdit> =>
  Object.fromEntries(Object.entries(numbers).map(([number, ofTask]) => [number, EDITS[ofTask]!]))
export const COMMON = ofTask({ 1: 1, 2: 2, 3: 3, 4: 4, 6: 6, 8: 8, 18: 18, 46: 45, 54: 54 })
export const HOURS = EDITS[51]!

/** Carries an edit out and writes it down; `save` then tells whom it concerns. */
export function editField<T extends Task>(
  one: T,
  edits: Record<string, Edit<T>>,
  sent: Sent,
  call: Call,
  save: () => void,
) {
  const edit = edits[sent.type]
  if (!edit) return refuse('不支持的修改')
  if (one.creatorId !== call.me.id) return refuse(`您没有修改${edit.name}的权限`)
  const before = edit.text?.(one, call)
  const wrong = edit.set(one, sent.content ?? '', sent, call)
  if (wrong) return refuse(wrong)
  note(call, one.id, edited(edit.name, before, edit.text?.(one, call)))
  save()
  return ok()
}
