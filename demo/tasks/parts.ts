// Who has to do with a task.
import { Status } from './codes'
import { type Part, partsOf } from './states'
import { NOBODY, type Task } from './task'

/** As the app numbers them. */
const ROLES: [Part, number][] = [
  ['creator', 0],
  ['executor', 1],
  ['checker', 9],
  ['askedChecker', 9],
  ['approver', 3],
  ['receiver', 5],
]
/**
 * Gives the number of the first role that fits: those of `ROLES` in their order, then 2 for
 * `ccIds`, then 4 for `relayerIds`. A creator who is also the executor gets 0, not 1. Without a
 * task or a fitting role the answer is -1.
 */
export function roleOf(task: Task | undefined, userId: string) {
  const parts = task ? partsOf(task, userId) : []
  const [role = -1] = [
    ...ROLES.filter(([part]) => parts.includes(part)).map(([, number]) => number),
    ...(task?.ccIds.includes(userId) ? [2] : []),
    ...(task?.relayerIds.includes(userId) ? [4] : []),
  ]
  return role
}
/** Everybody who has to do with the task. */
export const involved = ({ relay, step, ...task }: Task) =>
  task.status === Status.toSend
    ? [task.creatorId]
    : [
        ...new Set([
          task.creatorId,
          task.executorId,
          task.checkerId,
          task.askedCheckerId,
          task.approverId,
          relay?.toId ?? '',
          step?.byId ?? '',
          ...task.ccIds,
          ...task.relayerIds,
        ]),
      ].filter((id) => id && id !== NOBODY)

/**
 * Draws the same line as `involved`: `ccIds` and `relayerIds` do not count while the task is still
 * `toSend`.
 */
export const concerns = (task: Task, userId: string) =>
  partsOf(task, userId).length > 0 ||
  (task.status !== Status.toSend && [...task.ccIds, ...task.relayerIds].includes(userId))
