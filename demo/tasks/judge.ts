// Who judges what somebody has done. Nobody awards himself more than his department lets go without approval.
import { superiorOf } from '../people'
import { ownScoreOf } from '../settings'
import type { World } from '../world'
import { Status, TaskType } from './codes'
import type { Task } from './task'

/** In these states it waits for its judge, or for an answer to him. */
export const IN_REVIEW = [Status.inReview, Status.failedReview, Status.appealed]

type Judged = Pick<Task, 'checkerId' | 'creatorId' | 'executorId'>

/** The named checker, or else the initiator; above who has set the task himself, his superior. */
export const judgeOf = (world: World, { checkerId, creatorId, executorId }: Judged) =>
  [checkerId, creatorId].find((id) => id && id !== executorId) ?? superiorOf(world, executorId)

/** Whether so many points, standards included, are more than the executor may give himself. Who is alone may. */
export const isTooMuch = (world: World, { executorId }: Pick<Task, 'executorId'>, score: number) =>
  score > ownScoreOf(world, executorId) && !!superiorOf(world, executorId)

/** Without a checker, the executor judges at once; but never a reward, which he has claimed himself. */
export const needsJudge = (world: World, task: Task) =>
  (!!task.checkerId && task.checkerId !== task.executorId) ||
  task.type === TaskType.reward ||
  isTooMuch(world, task, task.score)
