// New tasks: what the company wants of them, and what becomes of the form.
import type { DecomposeDefaults, TaskDefaults } from '../../src/api/task'
import type { QuickTime } from '../../src/api/user'
import { area, type Call, ok, refuse, remove } from '../answer'
import { tellChange } from '../changes'
import { attach } from '../files'
import { personOf } from '../people'
import { barFrom, overTotal } from '../projects/store'
import { settingsOf } from '../settings'
import { emptyFields } from '../tasks/fields'
import { setFollowers } from '../tasks/order'
import { involved } from '../tasks/parts'
import { save } from '../tasks/save'
import { send } from '../tasks/send'
import { findTask, tasks } from '../tasks/store'
import { NOBODY, newTask, type Task } from '../tasks/task'
import { DIFFICULTIES } from '../tasks/views'
import { inDays, isToCome } from '../time'
import { selectLabels } from './label'
import { ofTask } from './task'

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

/** By so many percent, subtasks may have more points than the task. */
const RISE = 20

export const idIn = (id?: string) => (!id || id === NOBODY ? '' : id)

function problem({ title, exeIds, closingTime, isDraft, planId }: Sent) {
  if (!title?.trim()) return '任务标题不能为空'
  if (isDraft === 'true' || planId) return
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

export function create(sent: Sent, call: Call) {
  const { world, me } = call
  const wrong = problem(sent)
  if (wrong) return refuse(wrong)
  const parent = findTask(world, idIn(sent.parentId))
  const score = Number(sent.score) || 0
  const left = parent ? Math.round(parent.score * (100 + RISE)) / 100 - parent.decomposedScore : score
  if (parent?.score && score > left) return refuse(`贡献点不能超过可分解的${left}点`)

  const [executorId = ''] = sent.exeIds ?? []
  const planId = idIn(sent.planId)
  const bar =
    planId && ((executorId && barFrom(world, planId, executorId)) || overTotal(world, { id: '', planId }, score))
  if (bar) return refuse(bar)
  const waits = isToCome(sent.sendTime)
  const task = newTask({
    ...given(sent),
    creatorId: me.id,
    executorId,
    status: waits ? 10 : 0,
    type: planId ? 3 : 2,
    isNote: sent.isDraft === 'true',
    fields: sent.isDraft === 'true' ? emptyFields() : [],
    closingTime: sent.closingTime ?? '',
    sendTime: waits ? sent.sendTime : '',
    parentId: parent?.id ?? '',
    parentItemId: idIn(sent.decomposeCheckItemId),
    preIds: sent.preTaskIds ?? [],
    planId,
    groupId: idIn(sent.groupId),
  })
  tasks(world).unshift(task)
  const circle = setFollowers(world, task, sent.postTaskIds ?? [])
  if (circle) {
    remove(tasks(world), task)
    return refuse(circle)
  }
  attach(world, `${task.id} creator`, sent.attachs ?? [])
  selectLabels(world, task.id, sent.labelIdArr ?? [])
  if (!waits && !task.isNote) send(call, task)
  if (parent && !task.isNote) split(parent, task, call)
  tellChange(call, 'task', task.id, { to: involved(task) }) // its records begin with the creation anyway
  return ok({ id: task.id }, task.isNote ? '已存为便签' : '发布成功')
}

export function split(parent: Task, child: Task, call: Call) {
  const item = parent.checkItems.find((one) => one.id === child.parentItemId)
  if (item) item.isDecompose = true
  parent.decomposedScore += child.score
  save(call, parent, { action: '分解', title: '分解了任务' }, involved(parent))
}

/** The user's own quick times. */
const presets = (list?: QuickTime[] | null) =>
  (list ?? []).map((one) => ({ ...one, hour: Number(one.hour) || undefined }))

export default area({
  '/task/taskInfo/createInit': ({ planId }: { planId?: string }, { world, me }) => {
    const { scoreArr, sendTime, closingTime } = settingsOf(world, me)
    return ok({
      taskScore: (scoreArr ?? []).map(Number),
      contentRequire: false,
      checkItemRequire: false,
      sendTime: presets(sendTime),
      closingTime: presets(closingTime),
      tool: {
        moneyScore: 3,
        workingHours: 8,
        workingScore: 10,
        difficultyList: DIFFICULTIES,
        priorityList: [1, 1, 1, 1.2, 1.5].map((value) => ({ value })),
      },
      workingHoursUnit: 1,
      isTaskBatchSend: true,
      defaultExecuteList: [],
      defaultCheckerList: planId ? [] : [personOf(world, me.id)!],
      defaultCCUserList: [],
    } satisfies TaskDefaults)
  },
  '/task/taskInfo/decomposeInit': ofTask((task, { checkItemId }: { id: string; checkItemId?: string }) => {
    const item = task.checkItems.find((one) => one.id === checkItemId)
    if (checkItemId && (!item || item.isDecompose)) return refuse('该检查项已被分解或删除')
    return ok({
      title: task.title,
      checkItemName: item?.name ?? '',
      closingTime: isToCome(task.closingTime) ? task.closingTime : inDays(1),
      floatType: 1,
      rate: RISE,
      surplus: Math.max(0, task.score - task.decomposedScore),
    } satisfies DecomposeDefaults)
  }),
  '/task/taskInfo/add': create,
  '/task/taskInfo/decompose': create,
})
