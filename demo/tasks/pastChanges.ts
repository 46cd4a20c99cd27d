import { chance, choose } from '../chance'
import { edited, note } from '../changes'
import { people } from '../company'
import type { World } from '../world'
import { Status } from './codes'
import { reasonTypes } from './reasonTypes'
import type { Task } from './task'

const EDITED = ['标题', '任务内容', '检查项', '截止时间', '截止时间']

/** What was done to the sample tasks on their way: a few were changed, for a few the executor has asked for it. */
export function noteSamples(world: World, samples: Readonly<Task>[]) {
  const by = (userId: string) => ({ world, me: people.find(({ id }) => id === userId)! })
  for (const [at, { id, creatorId, executorId, receivedAt: time, status, step }] of samples.entries()) {
    const isPast = status === Status.finished
    if (isPast && chance(at) < 0.12) note(by(creatorId), id, { ...edited(choose(EDITED, at, 1)), time })
    const reasonType = isPast && chance(at, 2) < 0.06 ? choose(reasonTypes, at, 3).text : step?.reasonType
    if (reasonType) note(by(executorId), id, { action: '变更', title: '申请修改任务', reasonType, time })
  }
}
