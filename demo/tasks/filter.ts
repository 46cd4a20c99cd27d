// What the lists are asked for. Every value arrives as a text, -100 and the empty one stand for any.

import type { Person } from '../company'
import { labelsOf } from '../labels'
import { DAY, dayOf, textOf } from '../time'
import type { World } from '../world'
import { Status } from './codes'
import { concerns } from './parts'
import { waitsFor } from './states'
import type { Task } from './task'

/**
 * The two lists of labels belong to different callers: isWanted reads labelIds, isWantedPast reads
 * LabelIdArray.
 */
type Asked = Record<string, string | undefined> & { labelIds?: string[]; LabelIdArray?: string[] }

const isAny = (value?: string) => !value || value === '-100'
/**
 * Compares days as texts, which works because year, month and day stand in that order with leading
 * zeros. Both ends count.
 */
const between = (text: string, from?: string, to?: string) => {
  const day = text.slice(0, 10)
  // Without limits even a task without a date passes; with one it doesn't. A missing end becomes
  // '9', which sorts after a year such as 2030.
  return (!from && !to) || (!!day && day >= (from || '') && day <= (to || '9'))
}

/** Today, until tomorrow, three days, this week, this month. */
function windowOf(kind: number): [from: string, to: string] {
  const now = Date.now()
  const today = dayOf(now)
  // Counts from Monday as 0: Sunday is (0 + 6) % 7 = 6, Wednesday 2, so Wednesday's week runs from
  // two days before to four days after.
  const weekday = (new Date(`${today}T00:00Z`).getUTCDay() + 6) % 7
  const month = today.slice(0, 8)
  // The place in the list is the kind asked for. Day 31 serves shorter months too, since it is
  // only compared as text.
  return [
    ['', ''],
    [today, today],
    [today, dayOf(now + DAY)],
    [today, dayOf(now + 2 * DAY)],
    [dayOf(now - weekday * DAY), dayOf(now + (6 - weekday) * DAY)],
    [`${month}01`, `${month}31`],
  ][kind] as [string, string]
}

/**
 * A class that isn't listed here sets no condition.
 */
const CLASSES: Record<string, (task: Task, userId: string) => boolean> = {
  1: waitsFor,
  2: (task, userId) => task.executorId === userId,
  3: (task, userId) => task.executorId !== userId && task.creatorId !== userId,
}

const hasWord = (task: Task, keyword = '') => task.title.toLowerCase().includes(keyword.trim().toLowerCase())
/**
 * One of the wanted labels is enough.
 */
const hasLabels = (world: World, task: Task, me: Person, ids: string[] = []) =>
  !ids.length || labelsOf(world, task.id, me).some((label) => ids.includes(label.id))
const mine = (task: Task, me: Person) => !task.isNote && concerns(task, me.id)

export function isWanted(world: World, me: Person, asked: Asked) {
  // Worked out once, before the tasks are gone through, so that one run measures them all against
  // the same day.
  const [from, to] = isAny(asked.closingTimeType) ? ['', ''] : windowOf(Number(asked.closingTimeType))
  const same = (value: string | number, wanted?: string) => isAny(wanted) || String(value) === wanted
  return (task: Task) =>
    mine(task, me) &&
    (CLASSES[asked.taskClass ?? '']?.(task, me.id) ?? true) &&
    same(task.status, asked.status) &&
    same(task.priority, asked.priority) &&
    same(task.type, asked.type) &&
    same(task.creatorId, asked.creatorId) &&
    same(task.executorId, asked.executeId) &&
    !(asked.ignoreValue && task.targetId) &&
    hasWord(task, asked.keyword) &&
    between(task.closingTime, from, to) &&
    between(task.closingTime, asked.closingBegin, asked.closingEnd) &&
    hasLabels(world, task, me, asked.labelIds)
}

/** What is finished, and what should be. */
const isPast = (task: Task) =>
  task.status === Status.finished || (!!task.closingTime && task.closingTime < textOf(Date.now()))

/**
 * Here '0' stands for any, and creator, executor and dates come under other names than in
 * isWanted. A task without a completion time drops out once a completion date is asked for.
 */
export function isWantedPast(world: World, me: Person, asked: Asked) {
  const same = (value: string | number, wanted?: string) => !wanted || wanted === '0' || String(value) === wanted
  return (task: Task) =>
    mine(task, me) &&
    isPast(task) &&
    same(task.type, asked.type) &&
    same(task.creatorId, asked.creater) &&
    same(task.executorId, asked.executor) &&
    hasWord(task, asked.keyword) &&
    between(task.closingTime, asked.closingTimeFrom, asked.closingTimeTo) &&
    between(task.completedAt ? textOf(task.completedAt) : '', asked.completeStartDate, asked.completeEndDate) &&
    hasLabels(world, task, me, asked.LabelIdArray)
}
