// How projects, tasks and automated tasks read in a row, and where a tap leads.
import type { Person } from '@/api/member'
import type { LinkedAutoTask, LinkedProject, LinkedTask } from '@/api/targetWork'
import { $app } from '@/common/mapp'
import { statusColour } from '@/common/task/status'
import type { QueryInput } from '@/platform/pages/address'
import type { PagePath } from '@/platform/pages/options'

/**
 * The record that belongs to each kind. WorkKind and READS are keyed by it, so a kind added here
 * does not compile until it has a reader.
 */
export interface WorkRows {
  project: LinkedProject
  task: LinkedTask
  autoTask: LinkedAutoTask
}
export type WorkKind = keyof WorkRows

interface Shown {
  task: { title: string; priority: number; status: number; isLandmark?: boolean; score?: LinkedTask['score'] }
  person?: Pick<Person, 'name' | 'headImg'> | null
  /** How many there are where one is named. */
  count?: number
  when: string
  late?: boolean
  /** The state, in its colour. */
  state?: string | null
  colour?: string
  next?: string | null
  page: [path: PagePath, query: QueryInput]
}

const [RED, TEAL] = ['#f55', '#01c0c8']
const PROJECT_COLOURS: Record<number, string> = { 3: '#549ff6', 4: '#53cb67' }
/**
 * Missing minutes become NaN, which is not above 0, so such work is not late; nor is work with
 * exactly 0.
 */
const isLate = (minutes?: number) => Number(minutes) > 0
const deadline = (minutes?: number, time?: string | null) =>
  isLate(minutes) ? `超期${$app.overTimeFormatter(minutes)}` : $app.timeFormatterPlus(time)

const READS: { [kind in WorkKind]: (row: WorkRows[kind]) => Shown } = {
  project({ id, title, name, priority = 0, status = 0, overTime, ...row }) {
    // With neither list, person stays undefined and count is 0; otherwise the first one is named
    // and the count includes him.
    const people = row.responsibleList ?? row.responserList ?? []
    // A totalScore of 0 gives way to score. Statuses other than 3 and 4 are teal.
    return {
      task: { title: title || name || '', priority, status, score: row.totalScore || row.score },
      person: people[0],
      count: people.length,
      when: deadline(overTime, row.closingTime || row.endTime),
      late: isLate(overTime),
      state: row.statusStr,
      colour: PROJECT_COLOURS[status] ?? TEAL,
      page: ['/pagesProject/detail', { projectId: id }],
    }
  },
  task({ executor, executorCount, cycleStr, overTime, closingTime, ...task }) {
    // A recurring task shows its cycle in place of a deadline and is never late, even with
    // overTime at 30. Its colour is red for the statuses -1 and 2, else teal.
    const recurs = task.type === 1
    return {
      task,
      person: executor,
      count: executorCount,
      when: recurs ? (cycleStr ?? '') : deadline(overTime, closingTime),
      late: !recurs && isLate(overTime),
      state: task.statusStr,
      colour: recurs ? ([-1, 2].includes(task.status) ? RED : TEAL) : statusColour(task.status),
      page: ['/pagesTask/detail/detail', { id: task.id }],
    }
  },
  autoTask: ({
    id,
    taskTitle,
    priority = 0,
    status = 0,
    isLandmark,
    score,
    creator,
    showTimeStr,
    nextSendTimeStr,
  }) => ({
    task: { title: taskTitle, priority, status, isLandmark, score },
    person: creator,
    when: `发送时间:${showTimeStr ?? ''}`,
    next: nextSendTimeStr,
    page: ['/pagesTask/detail/autoDetail', { id }],
  }),
}
/**
 * Kind ties the row to its reader, so a call that names 'project' does not accept a task's record.
 */
export const readWork = <Kind extends WorkKind>(kind: Kind, row: WorkRows[Kind]) => READS[kind](row)

/** The work of one kind, and the right that it takes to change what belongs to it. */
export interface WorkGroup {
  kind: 'project' | 'task'
  title: string
  right: 'addProject' | 'addTask'
  rows: (LinkedProject | LinkedTask)[]
}
