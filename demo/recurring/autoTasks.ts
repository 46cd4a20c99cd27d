// Tasks that the service issues again and again.
import type { Call } from '../answer'
import { tellChange } from '../changes'
import { send } from '../tasks/send'
import type { Task } from '../tasks/task'
import { involved } from '../tasks/views'
import { HOUR, textOf } from '../time'
import { records, type World } from '../world'
import { offer, type Terms } from './rewards'
import { nextIssue, type Rule } from './rule'
import { autoTaskSamples } from './samples'
import { giveTask } from './source'

/** Kept as a task is, with states of its own. */
export interface AutoTask extends Task {
  /** 1 runs, 2 is stopped, 0 waits for approval, -1 was refused */
  status: number
  rule: Rule
  executorIds: string[]
  /** It issues rewards, on these terms, in place of tasks. */
  terms?: Terms
  /** Hours in which such a reward can be claimed. */
  cancelHours: number
  /** How often it has run. */
  runs: number
  nextAt?: number
}

export const autoTasks = records('autoTasks', (): AutoTask[] => autoTaskSamples().map(planned))
export const concerned = (one: AutoTask) => [...new Set([...involved(one), ...one.executorIds])]

/** Works out the next run after whatever may have changed it. */
export function planned(one: AutoTask) {
  one.nextAt = one.status === 1 ? nextIssue(one.rule, one.runs) : undefined
  return one
}

/** Issues what is due, or wanted now, in the name of who has set it up. */
export function issue(world: World, one: AutoTask) {
  const me = world.people.find(({ id }) => id === one.creatorId)
  if (!me) return
  const call = { world, me }
  const closes = (hours: number) => textOf(Date.now() + hours * HOUR)
  one.runs += 1
  if (one.terms) {
    const { rule, terms, cancelHours } = one
    offer(call, one, { ...terms, duration: rule.duration, cancelTime: closes(cancelHours), rule: { ...rule } })
  } else
    for (const executorId of one.executorIds) {
      const given = { type: 1, executorId, closingTime: closes(one.rule.duration) }
      giveTask(call, one, given, (task) => send(call, task, true)) // approved once for all
    }
  saved(call, planned(one))
}

/** Lets those who see it follow a change. */
export const saved = (call: Pick<Call, 'world' | 'me'>, one: AutoTask, before: string[] = []) =>
  tellChange(call, 'autoTask', one.id, { to: [...before, ...concerned(one)] })

export function issueDue(world: World) {
  for (const one of autoTasks(world)) if (one.nextAt && one.nextAt <= Date.now()) issue(world, one)
}
