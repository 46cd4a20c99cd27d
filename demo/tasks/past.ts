/*
 * Makes up a stock of finished tasks. It is built on the first call of `past` and handed out as
 * the same array from then on. `long` gives one person a thousand tasks, and `usual` spreads
 * others over the staff by day and person. Both build through `finished`, which derives the
 * missing times from the completion and freezes the task, because the worlds share these objects.
 */
import { chance, choose } from '../chance'
import { idOf, people } from '../company'
import { PAST } from '../pointsPast'
import { DAY, dayNumber, HOUR, startOf, textOf, weekday } from '../time'
import { Status, TaskType } from './codes'
import { newTask, type Task } from './task'

const PLACES = [
  '东门仓库',
  '西区厂房',
  '三号泵房',
  '展厅',
  '机房',
  '客服中心',
  '南山门店',
  '物流园',
  '实验室',
  '总部大堂',
]
const WORKS = ['设备点检', '安全巡查', '资料归档', '能耗统计', '客户回访', '库存盘点', '系统升级', '满意度调查']
/**
 * One task for each day going back from `FIRST`: index 0 was completed 60 days ago, index 999 was
 * completed 1059 days ago.
 */
const COUNT = 1000
const FIRST = 60

type Finished = Pick<
  Task,
  'id' | 'title' | 'creatorId' | 'executorId' | 'score' | 'score1' | 'completedAt' | 'closingTime'
>
const finished = (task: Finished & Partial<Task>) => {
  const { completedAt } = task
  const times = { createdAt: completedAt - 6 * DAY, changedAt: completedAt, receivedAt: completedAt - 5 * DAY }
  // The caller's fields come last and win over the derived times. The freeze covers the task's own
  // fields but not the arrays and objects inside it.
  return Object.freeze(newTask({ status: Status.finished, progress: 1, ...times, ...task }))
}

/** Enough of the first user's to show how a long list behaves. */
function long() {
  const me = idOf('陈志远')
  return Array.from({ length: COUNT }, (_, index) => {
    const time = Date.now() - (FIRST + index) * DAY
    // Goes round everybody but the first and the last person: with 12 people the positions run
    // from 1 to 10 and start again. It needs at least three people.
    const other = people[1 + (index % (people.length - 2))]!.id
    // Index 0 and every third after it are done by the first user for somebody else; the others
    // are the reverse.
    const [creatorId, executorId] = index % 3 ? [me, other] : [other, me]
    const type = [
      TaskType.collaboration,
      TaskType.collaboration,
      TaskType.automated,
      TaskType.project,
      TaskType.reward,
    ][index % 5]
    // Project tasks are grouped by index, 84 to a project: 0 to 83 belong to `project-past-1`, 84
    // to 167 to `project-past-2`.
    return finished({
      id: `past-${index + 1}`,
      title: `${textOf(time).slice(0, 7).replace('-', '年')}月${PLACES[index % PLACES.length]}${WORKS[index % WORKS.length]}`,
      creatorId,
      executorId,
      type,
      planId: type === TaskType.project ? `project-past-${1 + Math.floor(index / 84)}` : '',
      priority: 1 + (index % 5),
      score: 2 + (index % 9),
      score1: 2 + (index % 9),
      completedAt: time,
      closingTime: textOf(time + DAY),
    })
  })
}

/** What they have done of late was for the yearly certification. */
const TESTERS = ['赵敏', '高翔', '罗丹', '郑凯', '梁静'].map(idOf)

/** Two a week for everybody, some of them late. */
function usual() {
  const today = dayNumber(Date.now())
  // Starts with yesterday, so no completion time lies in the future.
  const days = Array.from({ length: PAST }, (_, index) => today - 1 - index).filter((day) => weekday(day) < 5)
  return days.flatMap((day) =>
    people.slice(0, -1).flatMap(({ id: executorId }, person) => {
      // If `chance` is spread evenly from 0 to 1, two of five working days remain for each person.
      if (chance(person, day, 4) > 0.4) return []
      const completedAt = startOf(day) + (9 + 8 * chance(person, day, 5)) * HOUR
      // Whole points from 2 to 10 for a chance below 1: 0.5 gives 2 + 4 = 6, which a rate of 1.2
      // turns into a `score1` of 7.2.
      const score = 2 + Math.floor(9 * chance(person, day, 6))
      const rate = choose([1.2, 1, 1, 1, 0.8, 0.5], person, day, 7)
      return finished({
        id: `past-${day}-${person + 1}`,
        title: choose(PLACES, person, day) + choose(WORKS, person, day, 8),
        creatorId: idOf(choose(['王建国', '潘悦', '汪洋', '邓超'], person)),
        executorId,
        planId: day > today - 30 && TESTERS.includes(executorId) ? 'project-5' : '',
        score,
        score1: Math.round(score * rate * 10) / 10,
        completedAt,
        closingTime: textOf(completedAt + (chance(person, day, 9) < 0.15 ? -1 : 2) * DAY),
      })
    }),
  )
}

let made: Readonly<Task>[] | undefined
/** Finished tasks, latest first. All worlds share them. */
export function past() {
  made ??= [...usual(), ...long()].sort((one, other) => other.changedAt - one.changedAt)
  return made
}
