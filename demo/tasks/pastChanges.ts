import { chance, choose } from '../chance'
import { edited, note } from '../changes'
import type { World } from '../world'
import { reasonTypes } from './moves'
import type { Task } from './task'

const EDITED = ['标题', '任务内容', '检查项', '截止时间', '截止时间']
const REASONS = reasonTypes.map(({ text }) => text)

/** What was done to the sample tasks on their way: a few were changed, for a few the executor has asked for it. */
export function noteSamples(world: World, samples: Readonly<Task>[]) {
  for (const [at, { id, creatorId, executorId, receivedAt: time, status, step }] of samples.entries()) {
    const isPast = status === 3
    if (isPast && chance(at) < 0.12)
      note({ world, me: { id: creatorId } }, id, { ...edited(choose(EDITED, at, 1)), time })
    const reasonType = isPast && chance(at, 2) < 0.06 ? choose(REASONS, at, 3) : step?.reasonType
    if (reasonType)
      note({ world, me: { id: executorId } }, id, { action: '变更', title: '申请修改任务', reasonType, time })
  }
}
