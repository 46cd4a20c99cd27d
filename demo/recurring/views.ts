// An automated task as one person is told of it: in lists, and whole.
import type { AutoTaskRecord, AutoTaskRow } from '../../src/api/autoTask'
import type { Person } from '../company'
import { labelsOf } from '../labels'
import { departmentOf, personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import type { AutoTask } from './record'
import { wordingOf } from './rule'
import { recordOf } from './source'
import { buttonsFor } from './steps'

/**
 * Turns an automated task into what the app shows, as a short row or as the whole record. `rowOf`
 * and `detailOf` both build on `common`, so state, wording, next date and buttons agree between
 * list and detail. The buttons depend on who looks, which is why `me` is passed all the way
 * through.
 */
const common = (one: AutoTask, me: Person) => ({
  status: one.status,
  type: one.terms ? 1 : 0,
  cycleType: one.rule.cycleType,
  showTimeStr: wordingOf(one.rule),
  nextSendTimeStr: one.nextAt ? textOf(one.nextAt) : '',
  operateBtns: buttonsFor(one, me),
})

export const rowOf = (world: World, one: AutoTask, me: Person): AutoTaskRow => ({
  ...common(one, me),
  id: one.id,
  taskTitle: one.title,
  priority: one.priority,
  score: one.score,
  isFloat: one.isFloat,
  executor: personOf(world, one.executorIds[0]),
  executeDep: null,
  creator: personOf(world, one.creatorId),
})

/**
 * The rule's fields are laid flat beside those of the task, and later spreads win over earlier
 * ones. A new field in `Rule` therefore reaches the app by itself, and would hide one of the same
 * name from `recordOf`.
 */
export function detailOf(world: World, one: AutoTask, me: Person): AutoTaskRecord {
  const { terms, rule, status, approverId } = one
  const waits = status === 0
  const departments = terms?.departmentIds.map((id) => departmentOf(world, id)?.name) ?? []
  return {
    ...recordOf(world, one, me),
    ...rule,
    ...common(one, me),
    canEdit: one.creatorId === me.id,
    checkItems: one.checkItems,
    labels: labelsOf(world, one.id, me),
    executorList: one.executorIds.flatMap((id) => {
      const executor = personOf(world, id)
      const approver = personOf(world, approverId)
      // Executors who can't be found are left out. While the task waits, the same approver is
      // listed under each of the others; once decided, the list is empty.
      return executor
        ? { executor, auditStatus: waits ? 0 : 1, waitAuditorList: waits && approver ? [approver] : [] }
        : []
    }),
    rewardDepName: departments.filter(Boolean).join('、'),
    peopleNumber: terms?.peopleNumber,
    count: terms?.count,
    cancelTime: one.cancelHours,
    createTime: textOf(one.createdAt),
  }
}
