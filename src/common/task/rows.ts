// The common rows of the pages of tasks, notes, project tasks, automated and reward tasks. Each page tells who may edit
// a row, and the row's `type` if that differs. To change anything else, write `{ ...points(may), label: '贡献' }`.
import type { LabelCategory } from '@/api/label'
import { editPriority, editTime } from '../edits'
import { type Field, scoreOf, unitOf } from '../fields'
import { applicationCheck } from '../mapp/checks'
import { formatEndTimeClass, formatTime } from '../mapp/format'
import { Status, Field as Type } from './codes'
import { editDifficulty, editHours, editLabels, editPoints, type TaskLike } from './edits'
import { normalizeTaskClosingTime } from './format'

type May<T> = (record: T) => boolean

export const points = <T extends TaskLike>(can: May<T>): Field<T> => ({
  label: '贡献点',
  icon: 'contribute-base',
  hint: '请设置贡献点',
  text: ({ score }) => scoreOf(score) && `${scoreOf(score)}点`,
  can,
  edit: editPoints(Type.score),
})

export const isOverdue = ({ status, closingTime }: Pick<TaskLike, 'status' | 'closingTime'>) =>
  status !== Status.finished && formatEndTimeClass(normalizeTaskClosingTime(closingTime)) === 'over_time'

export const closingTime = <T extends TaskLike>(can: May<T>): Field<T> => ({
  label: '截止时间',
  icon: 'deadline',
  hint: '请设置截止时间',
  text: ({ closingTime }) => formatTime(normalizeTaskClosingTime(closingTime)),
  alarms: isOverdue,
  can,
  edit: editTime(Type.closingTime, 'closingTime', '您选择的截止时间与原截止时间一致！'),
})

export const hasHours = ({ workingHoursData }: TaskLike) => Number(workingHoursData?.estimated) > 0
/** Only companies that use the application for working hours have this row. */
export const hours = <T extends TaskLike>(type: number, may: May<T>): Field<T> => ({
  label: '预计工时',
  icon: 'worktime-setting',
  when: (record) => applicationCheck('App_WorkingHours') && (hasHours(record) || may(record)),
  hint: '请设置预计工时',
  text: (record) => hasHours(record) && `${record.workingHoursData?.estimated}${unitOf(record.workingHoursData)}`,
  can: (record) => applicationCheck('App_WorkingHours') && may(record),
  edit: editHours(type),
})

export const difficulty = <T extends TaskLike>(can: May<T>): Field<T> => ({
  label: '任务难度',
  icon: 'report',
  text: ({ difficultyStr }) => difficultyStr,
  can,
  edit: editDifficulty(Type.difficulty),
})

export const priority = <T extends TaskLike>(can: May<T>): Field<T> => ({
  label: '优先级',
  icon: 'priority',
  priority: ({ priority }) => priority,
  can,
  edit: editPriority(Type.priority),
})

/** Everybody who sees a record may label it. */
export const labels = <T extends TaskLike>(category: LabelCategory): Field<T> => ({
  label: '标签',
  icon: 'tag',
  labels: ({ userLabels }) => userLabels,
  edit: editLabels(category),
})
