// Progress on tasks, as people report it.
import type { ProceedRow } from '../../src/api/proceed'
import { area, type Call, ok, refuse, stop } from '../answer'
import { plain } from '../changes'
import { attachmentsOf, setFiles } from '../files'
import { personOf } from '../people'
import { type ProgressEntry, progressEntries } from '../progress'
import { involved, roleOf } from '../tasks/parts'
import { save } from '../tasks/save'
import { findTask } from '../tasks/store'
import type { Task } from '../tasks/task'
import { dayOf, textOf } from '../time'

/**
 * Compares days, not hours: a report can be changed while dayOf gives the same value as now, not
 * for 24 hours after it was written.
 */
const isToday = ({ time }: ProgressEntry) => dayOf(time) === dayOf(Date.now())
/**
 * A role without an entry here is shown as empty text.
 */
const ROLES: Record<number, string> = { 0: '发起人', 1: '负责人', 2: '参与人', 9: '审核人' }

/**
 * The role is worked out from the task as it is now, not as it was when the entry was written. The
 * attachments are looked up by the entry's id.
 */
function rowOf(entry: ProgressEntry, task: Task | undefined, { world, me }: Call): ProceedRow {
  const { id, authorId, time, progress: currentProgress, takeTime, confidenceValue, contents } = entry
  return {
    id,
    takeTime,
    confidenceValue,
    contents,
    currentProgress,
    user: personOf(world, authorId)!,
    userRoleStr: ROLES[roleOf(task, authorId)] ?? '',
    attachs: attachmentsOf(world, id, me),
    minute: Math.floor((Date.now() - time) / 60000),
    addTime: textOf(time),
    isCreator: authorId === me.id,
    isToday: isToday(entry),
  }
}

type Sent = Record<'taskId' | 'id' | 'takeTime' | 'confidenceValue' | 'contents', string> & { attachs?: string[] }

export default area({
  '/task/proceed/info': ({ taskId }: { taskId: string }, call) => {
    // New entries are put at the front in submit, so this list runs from the newest to the oldest.
    // The days below keep that order, since a Set remembers the order of insertion.
    const all = progressEntries(call.world).filter((one) => one.taskId === taskId)
    const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
    // Dividing by at least 1 gives a task without progress an average of 0 instead of NaN. The
    // average is later rounded to the nearest half: 3.3 doubled is 6.6, which rounds to 7 and
    // gives 3.5.
    const average = sum(all.map((one) => one.confidenceValue)) / (all.length || 1)
    const task = findTask(call.world, taskId)
    const days = [...new Set(all.map((one) => dayOf(one.time)))]
    return ok({
      taskTitle: task?.title,
      totalTakeTime: sum(all.map((one) => one.takeTime)),
      confidenceAvgValue: Math.round(average * 2) / 2,
      detailList: days.map((date) => ({
        date,
        list: all.filter((one) => dayOf(one.time) === date).map((one) => rowOf(one, task, call)),
      })),
    })
  },
  '/task/proceed/detail': ({ id }: { id: string }, { world, me }) => {
    // Unlike the rows of info, this answers with the entry as it is stored, for the form that
    // edits it.
    const entry = progressEntries(world).find((one) => one.id === id)
    if (!entry) return refuse('进展不存在')
    return ok({ ...entry, isToday: isToday(entry), attachs: attachmentsOf(world, id, me) })
  },
  '/task/proceed/submit': ({ taskId, id, takeTime, confidenceValue, contents, attachs = [] }: Sent, call) => {
    const { world, me } = call
    const task = findTask(world, taskId) ?? stop()
    // Refuses text that is no number as well, since NaN is not above 0.
    if (!(Number(takeTime) > 0)) return refuse('请输入消耗时间')
    if (!contents?.trim()) return refuse('请输入进展内容')
    const written = { takeTime: Number(takeTime), confidenceValue: Number(confidenceValue), contents }
    const old = progressEntries(world).find((one) => one.id === id)
    // An entry can be changed only on its own day and by its own author. An id that matches
    // nothing is no error but leads to a new entry.
    if (old && (!isToday(old) || old.authorId !== me.id)) return refuse('只有今日的进展可修改！')
    const entry = old ?? { id: crypto.randomUUID(), taskId, authorId: me.id, time: Date.now(), progress: 0, ...written }
    // This also fills a new entry, whose progress of 0 is only a placeholder. The entry keeps the
    // task's progress as of now, and a change leaves its original time alone.
    Object.assign(entry, written, { progress: task.progress })
    if (!old) progressEntries(world).unshift(entry)
    // The files hang on the entry's id, so this has to wait until a new entry has one.
    setFiles(world, entry.id, attachs, me)
    const content = [{ remark: plain(contents) }]
    save(call, task, { action: '进展', title: `${old ? '修改' : '提交'}了任务进展`, content }, involved(task), {})
    return ok(null, '提交成功')
  },
})
