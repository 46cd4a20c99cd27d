/*
 * Works out, field by field, whether a person may change a task at once, may ask for the change,
 * or neither. The parts that the person has in the task decide. The direct right is tried before
 * the request, so a creator who is also the executor sets the score directly. A finished task is
 * treated as if the person had no part in it, which closes every field.
 */
import type { EditPermission, FieldKey } from '../../src/api/task'
import { Status } from './codes'
import { partsOf } from './states'
import type { Task } from './task'

const FIELDS: FieldKey[] = [
  'score',
  'closingTime',
  'customFields',
  'checkItems',
  'difficulty',
  'executor',
  'ccUsers',
  'checker',
  'workingHours',
]
const OF_CHECKER: FieldKey[] = ['checkItems', 'ccUsers']
const OF_EXECUTOR: FieldKey[] = ['customFields', 'ccUsers']
const ON_REQUEST: FieldKey[] = ['score', 'closingTime']

/** Nobody changes what is finished. The executor asks for more points and more time while the work is under way. */
export function rightsOf(task: Task, userId: string): EditPermission {
  const parts = task.status === Status.finished ? [] : partsOf(task, userId)
  const isCreator = parts.includes('creator')
  const direct = (field: FieldKey) =>
    isCreator ||
    (parts.includes('checker') && OF_CHECKER.includes(field)) ||
    (parts.includes('executor') && OF_EXECUTOR.includes(field))
  const asks = (field: FieldKey) =>
    parts.includes('executor') && task.status === Status.running && ON_REQUEST.includes(field)
  const rights = FIELDS.map((field) => {
    const mode = direct(field) ? 'direct' : asks(field) ? 'request' : 'none'
    return [field, { canEdit: mode !== 'none', mode }]
  })
  // `general` stands beside the single fields and belongs to the creator alone.
  return { general: isCreator, ...Object.fromEntries(rights) }
}
