import type { Report, ReportTask } from '@/api/report'
import { formatTaskType } from '@/common/mapp/format'

/** As `<task-row>` shows it. */
const rowOf = ({ taskTitle, taskType, taskClosingTime, taskStatus, taskProgress, ...task }: ReportTask) => ({
  ...task,
  title: `【${formatTaskType(taskType)}】${taskTitle ?? ''}`,
  closingTime: taskClosingTime,
  status: taskStatus,
  progress: taskProgress,
})

/** Only daily reports name what was done. */
const TITLES: Record<number, string[]> = { 1: ['执行工作', '检查工作', '明日工作'], 2: ['', '', '下周工作'] }
const MONTHLY = ['', '', '下月工作']

/** The tasks that a report speaks of, in its groups. */
export const taskGroups = ({ reportType, executeWork, checkWork, workPlan }: Report) =>
  [executeWork, checkWork, workPlan]
    .map((tasks, at) => ({ title: (TITLES[reportType] ?? MONTHLY)[at], rows: tasks.map(rowOf) }))
    .filter(({ rows }) => rows.length)
