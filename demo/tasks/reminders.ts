// Reminders, as people prefer them.
import type { DeadlineReminder } from '../../src/api/user'
import { plain } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { settingsOf } from '../settings'
import { momentOf } from '../time'
import { kept, type World } from '../world'
import { Status } from './codes'
import { involved } from './parts'
import { waitsFor } from './states'
import { tasks } from './store'
import type { Task } from './task'

const MINUTE = 60000
/** How often somebody was reminded of something. */
const counts = kept('reminders', () => new Map<string, number>())

/** As the preferences number them. */
const ROLES: Record<number, (task: Task) => string[]> = {
  1: (task) => [task.creatorId],
  2: (task) => [task.executorId],
  3: (task) => [task.checkerId],
  4: (task) => task.ccIds,
  5: (task) => [task.approverId],
}

function remindOfDeadline(world: World, task: Task, { isOpen, settingsList }: DeadlineReminder) {
  const end = momentOf(task.closingTime)
  for (const { minute, values } of isOpen ? settingsList : []) {
    // Counted back from the deadline: a `minute` of 60 and a deadline at 18:00 make it due at
    // 17:00.
    const due = end - Number(minute) * MINUTE
    // A moved deadline makes a new key, so people are reminded again. The key does not say whose
    // setting it is: if executor and creator chose the same minute and roles, those people are
    // told once.
    const key = `${task.id} ${task.closingTime} ${minute} ${values}`
    // Comparisons with NaN are false, so a deadline that gives no number is skipped by this
    // negated test too.
    if (!(due > world.host.since && due <= Date.now() && Date.now() < end) || counts(world).has(key)) continue
    counts(world).set(key, 1)
    const text = `任务「${plain(task.title)}」将于 ${task.closingTime} 截止`
    notify(
      world,
      values.flatMap((role) => ROLES[role]?.(task) ?? []),
      { about: 'task', id: task.id, text },
    )
  }
}

/** Somebody has left a task waiting. */
function remindToAnswer(world: World, task: Task, me: Person) {
  const { isOpen, minute, count } = settingsOf(world, me).needOperateNotice!
  // Every saved change renews `changedAt`, and with it the count starts again from nothing.
  const key = `${task.id} ${task.changedAt} ${me.id}`
  const told = counts(world).get(key) ?? 0
  // With a `minute` of 30 the first reminder is due 30 minutes after the change, the second after
  // 60. Values below 1 count as one minute. Each call sends one reminder at most, even if several
  // are overdue.
  const due = task.changedAt + (told + 1) * Math.max(1, Number(minute)) * MINUTE
  if (!isOpen || told >= Number(count) || Date.now() < due) return
  counts(world).set(key, told + 1)
  notify(world, [me.id], { about: 'task', id: task.id, text: `任务「${plain(task.title)}」还在等待您处理` })
}

/** What was due before anybody looked is left alone. */
export function remind(world: World) {
  for (const task of tasks(world)) {
    if (task.isNote || task.status === Status.finished) continue
    const [executor, creator] = [task.executorId, task.creatorId].map((id) => world.people.find((one) => one.id === id))
    if (task.status === Status.running && executor)
      remindOfDeadline(world, task, settingsOf(world, executor).exeCloseReminder!)
    if (task.status === Status.running && creator)
      remindOfDeadline(world, task, settingsOf(world, creator).sendCloseReminder!)
    const ids = involved(task)
    // A task last changed before `since` gets no reminders to answer. Once it is saved its
    // `changedAt` is new and it counts like the others.
    const isSample = task.changedAt < world.host.since
    for (const one of isSample ? [] : world.people)
      if (ids.includes(one.id) && waitsFor(task, one.id)) remindToAnswer(world, task, one)
  }
}
