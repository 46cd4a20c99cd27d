/*
 * Turns the filled-in form into the body of the request that creates a task. bodyOf lays down the
 * keys that every kind shares, then spreads in reward or executor keys, and after them recurring
 * or single keys. Later spreads overwrite earlier ones, so their order matters. The form itself is
 * only read.
 */
import type { NewTask } from '@/api/task'
import { guid as NOBODY } from '@/service/ids'
import { namedItems, type TaskForm } from './form'

const idsOf = (records: { id: string }[]) => records.map(({ id }) => id)

/**
 * One-off rewards send these keys too, with whatever the untouched rule holds.
 */
const scheduleOf = ({ rule }: TaskForm) => ({
  intervalNum: rule.intervalNum,
  endCondition: rule.endCondition,
  maxExecutions: rule.maxExecutions,
  startDate: rule.startDate,
  endDate: rule.endDate,
  skipSaturdays: rule.skipSaturdays,
  skipSundays: rule.skipSundays,
  skipHolidays: rule.skipHolidays,
})

const rewardKeys = (form: TaskForm) => ({
  count: form.timesEach,
  peopleNumber: form.peopleNumber,
  cancelTime: form.recurs ? form.cancelHours : form.cancelTime,
  rewardDepIds: JSON.stringify(idsOf(form.departments)),
  duration: form.duration,
  fromId: form.rewardedId || undefined,
  ...scheduleOf(form),
})

/**
 * Spread after rewardKeys, so for a recurring reward this duration wins: a form duration of '4'
 * with a rule duration of 8.5 sends 8.
 */
const recurringKeys = (form: TaskForm) => ({
  cycleType: form.rule.cycleType,
  cycle: form.rule.cycleData,
  sendHour: form.rule.sendHour,
  sendMinute: form.rule.sendMinute,
  duration: Math.trunc(form.rule.duration),
  ...scheduleOf(form),
})

const singleKeys = (form: TaskForm) => ({
  closingTime: form.closingTime,
  sendTime: form.sendTime || undefined,
  parentId: form.parentId || NOBODY,
  decomposeCheckItemId: form.parentItemId || undefined,
  preTaskIds: idsOf(form.preTasks),
  postTaskIds: idsOf(form.postTasks),
  preTaskId: form.preTasks[0]?.id ?? '',
  postTaskId: form.postTasks[0]?.id ?? '',
  planId: form.project.id || undefined,
  groupId: form.project.groupId || undefined,
})

const executorKeys = (form: TaskForm) => ({
  targetId: form.target?.id ?? '',
  keyResultIdAry: JSON.stringify(form.keyResults.map(({ id }) => id)),
  exeIds: idsOf(form.executor),
})

/**
 * A one-off reward spreads false at the end, which adds nothing. The content is percent-encoded:
 * '<b>100%</b>' goes out as '%3Cb%3E100%25%3C%2Fb%3E'.
 */
export const bodyOf = (form: TaskForm, isDraft: boolean): NewTask => ({
  title: form.title,
  contents: encodeURIComponent(form.content),
  priority: form.priority,
  difficulty: form.difficulty,
  score: form.score,
  auditScore: 0,
  labelIdArr: idsOf(form.labels),
  attachs: form.attachments.map(({ url }) => url),
  checkItems: namedItems(form),
  completeAttachment: form.completeAttachment,
  ccUserIds: idsOf(form.participants),
  checkerId: form.checker[0]?.id ?? NOBODY,
  workingHoursData: form.workingHours,
  isDraft,
  ...(form.isReward ? rewardKeys(form) : executorKeys(form)),
  ...(form.recurs ? recurringKeys(form) : !form.isReward && singleKeys(form)),
})
