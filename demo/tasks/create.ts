// New tasks: what becomes of the form.
import { type Call, ok, refuse, remove } from '../answer'
import { tellChange } from '../changes'
import { attach } from '../files'
import { selectLabels } from '../labels'
import { barFrom, overTotal } from '../projects/store'
import { isToCome } from '../time'
import { emptyFields } from './fields'
import { setFollowers } from './order'
import { involved } from './parts'
import { send } from './send'
import { findTask, tasks } from './store'
import { overParent, splitOff } from './subtasks'
import { NOBODY, newTask } from './task'

/**
 * The form as it arrives: numbers and yes or no are still text, and `keyResultIdAry` is JSON
 * within it. `given` and `create` convert them, with a default for what is left out.
 */
export interface Sent {
  title: string
  contents?: string
  priority: string
  difficulty?: string
  score?: string
  labelIdArr?: string[]
  attachs?: string[]
  checkItems?: { name: string }[]
  completeAttachment?: string
  ccUserIds?: string[]
  checkerId?: string
  workingHoursData?: { unit: string; estimated?: string }
  isDraft?: string
  targetId?: string
  keyResultIdAry?: string
  exeIds?: string[]
  closingTime?: string
  sendTime?: string
  parentId?: string
  decomposeCheckItemId?: string
  preTaskIds?: string[]
  postTaskIds?: string[]
  planId?: string
  groupId?: string
}

/**
 * A missing id, an empty one and `NOBODY` all become '', so the rest of the code has one way to
 * say "none".
 */
export const idIn = (id?: string) => (!id || id === NOBODY ? '' : id)

/**
 * Gives the first thing wrong, or undefined. A note needs no more than a title, which is why the
 * draft test stands before those for the person and the closing time.
 */
function problem({ title, exeIds, closingTime, isDraft }: Sent) {
  if (!title?.trim()) return '任务标题不能为空'
  if (isDraft === 'true') return
  if (!exeIds?.length) return '负责人不能为空！'
  if (!isToCome(closingTime)) return '截止时间必须晚于当前时间'
}

/** What the form says of every kind of task: ordinary, automated and reward tasks. */
export const given = (sent: Sent) => ({
  title: sent.title,
  content: decodeURIComponent(sent.contents ?? ''),
  priority: Number(sent.priority) || 3,
  difficulty: Number(sent.difficulty) || 2,
  score: Number(sent.score) || 0,
  checkItems: (sent.checkItems ?? []).map(({ name }) => ({ id: crypto.randomUUID(), name, isFinish: false })),
  completeAttachment: sent.completeAttachment === 'true',
  ccIds: sent.ccUserIds ?? [],
  checkerId: idIn(sent.checkerId),
  workingHoursData: {
    unit: Number(sent.workingHoursData?.unit) || 1,
    estimated: Number(sent.workingHoursData?.estimated) || 0,
  },
  targetId: idIn(sent.targetId),
  keyResultIds: (sent.keyResultIdAry ? JSON.parse(sent.keyResultIdAry) : []) as string[],
})

/**
 * All checks on the form and the scores come before the task is stored. Only a circle among the
 * tasks that follow is found later, and then the task is taken out again.
 */
export function create(sent: Sent, call: Call) {
  const { world, me } = call
  const wrong = problem(sent)
  if (wrong) return refuse(wrong)
  const isNote = sent.isDraft === 'true'
  // A note never gets a parent, and the id of a parent that does not exist is dropped rather than
  // kept.
  const parentId = isNote ? '' : (findTask(world, idIn(sent.parentId))?.id ?? '')
  const score = Number(sent.score) || 0
  const [executorId = ''] = sent.exeIds ?? []
  const planId = idIn(sent.planId)
  // The task has no id yet, so '' stands for it. The limits of the project are asked only if one
  // is given, and whether it admits the person only if there is one.
  const bar =
    overParent(world, { id: '', parentId }, score) ||
    (planId && ((executorId && barFrom(world, planId, executorId)) || overTotal(world, { id: '', planId }, score)))
  if (bar) return refuse(bar)
  // A sending time ahead stores the task with status 10, `toSend`, and leaves `send` out below.
  // One that has passed is not kept: the task goes out at once.
  const waits = isToCome(sent.sendTime)
  const task = newTask({
    ...given(sent),
    creatorId: me.id,
    executorId,
    status: waits ? 10 : 0,
    type: planId ? 3 : 2,
    isNote,
    fields: isNote ? emptyFields() : [],
    closingTime: sent.closingTime ?? '',
    sendTime: waits ? sent.sendTime : '',
    parentId,
    parentItemId: parentId && idIn(sent.decomposeCheckItemId),
    preIds: sent.preTaskIds ?? [],
    planId,
    groupId: idIn(sent.groupId),
  })
  tasks(world).unshift(task)
  const circle = setFollowers(world, task, sent.postTaskIds ?? [])
  // Files and labels are attached only after this point, so a refused task leaves none behind.
  if (circle) {
    remove(tasks(world), task)
    return refuse(circle)
  }
  // The creator's files hang on the id with ' creator' after it, not on the bare id; whoever reads
  // them needs the same key.
  attach(world, `${task.id} creator`, sent.attachs ?? [])
  selectLabels(world, task.id, sent.labelIdArr ?? [])
  if (!waits && !task.isNote) send(call, task)
  splitOff(call, task)
  tellChange(call, 'task', task.id, { to: involved(task) }) // its records begin with the creation anyway
  return ok({ id: task.id }, task.isNote ? '已存为便签' : '发布成功')
}
