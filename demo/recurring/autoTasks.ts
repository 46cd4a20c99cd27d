// Tasks that the service issues again and again.
import type { Call } from '../answer'
import { plain, tellChange } from '../changes'
import { notify } from '../messages'
import { approverOf } from '../settings'
import { involved } from '../tasks/parts'
import { send } from '../tasks/send'
import { HOUR, textOf } from '../time'
import { records, type World } from '../world'
import type { AutoTask } from './record'
import { offer } from './rewards'
import { nextIssue } from './rule'
import { autoTaskSamples } from './samples'
import { giveTask } from './source'

export const autoTasks = records('autoTasks', (): AutoTask[] => autoTaskSamples().map(planned))
export const concerned = (one: AutoTask) => [...new Set([...involved(one), ...one.executorIds])]

/** Works out the next run after whatever may have changed it; without one the task stops. */
export function planned(one: AutoTask) {
  one.nextAt = one.status === 1 ? nextIssue(one.rule, one.runs) : undefined
  if (one.status === 1 && !one.nextAt) one.status = 2
  return one
}

/** Points above a department's limit are approved once for all that will be issued. */
export function askApproval({ world, me }: Pick<Call, 'world' | 'me'>, one: AutoTask) {
  const staff = one.executorIds.map((id) => world.people.find((person) => person.id === id))
  const approvers = staff.map((executor) => approverOf(world, executor, one.score))
  const refusedBy = one.status === -1 ? one.approverId : '' // who decides on what was changed since
  const approverId = approvers.find((id) => id && id !== me.id) ?? refusedBy
  Object.assign(one, { approverId, status: approverId ? 0 : 1 })
  const text = `请您审批自动化任务「${plain(one.title)}」`
  if (approverId) notify(world, [approverId], { about: 'autoTask', id: one.id, text, from: me })
}

/** Issues what is due, or wanted now besides the planned runs, in the name of who has set it up. */
export function issue(world: World, one: AutoTask, isPlanned = false) {
  const me = world.people.find(({ id }) => id === one.creatorId)
  if (!me) return
  const call = { world, me }
  const closes = (hours: number) => textOf(Date.now() + hours * HOUR)
  if (isPlanned) one.runs += 1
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
  for (const one of autoTasks(world)) if (one.nextAt && one.nextAt <= Date.now()) issue(world, one, true)
}
