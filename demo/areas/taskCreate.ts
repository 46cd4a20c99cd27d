// New tasks: what the company wants of them, and what becomes of the form.
import type { DecomposeDefaults, TaskDefaults } from '../../src/api/task'
import { area, type Call, ok, refuse } from '../answer'
import { save } from '../tasks/log'
import { isToCome } from '../tasks/moves'
import { findTask, tasks } from '../tasks/store'
import { NOBODY, newTask, type Task } from '../tasks/task'
import { inDays } from '../tasks/time'
import { DIFFICULTIES, involved, personOf } from '../tasks/views'
import { selectLabels } from './label'
import { attach } from './res'
import { ofTask } from './task'

interface Sent {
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

const idIn = (id?: string) => (!id || id === NOBODY ? '' : id)

function problem({ title, exeIds, closingTime, isDraft, planId }: Sent) {
  if (!title?.trim()) return '任务标题不能为空'
  if (isDraft === 'true' || planId) return
  if (!exeIds?.length) return '负责人不能为空！'
  if (!isToCome(closingTime)) return '截止时间必须晚于当前时间'
}

function create(sent: Sent, call: Call) {
  const { world, me } = call
  const wrong = problem(sent)
  if (wrong) return refuse(wrong)
  const parent = findTask(world, idIn(sent.parentId))
  const score = Number(sent.score) || 0
  const left = parent ? parent.score - parent.decomposedScore : score
  if (parent?.score && score > left) return refuse(`贡献点不能超过剩余可分解的${left}点`)

  const [executorId = ''] = sent.exeIds ?? []
  const waits = isToCome(sent.sendTime)
  const own = executorId === me.id
  const task = newTask({
    title: sent.title,
    creatorId: me.id,
    executorId,
    // Who gives a task to him- or herself need not receive it.
    status: waits ? 10 : own ? 1 : 0,
    type: idIn(sent.planId) ? 3 : 2,
    content: decodeURIComponent(sent.contents ?? ''),
    priority: Number(sent.priority) || 3,
    difficulty: Number(sent.difficulty) || 2,
    score,
    checkItems: (sent.checkItems ?? []).map(({ name }) => ({ id: crypto.randomUUID(), name, isFinish: false })),
    completeAttachment: sent.completeAttachment === 'true',
    ccIds: sent.ccUserIds ?? [],
    checkerId: idIn(sent.checkerId),
    workingHoursData: {
      unit: Number(sent.workingHoursData?.unit) || 1,
      estimated: Number(sent.workingHoursData?.estimated) || 0,
    },
    isNote: sent.isDraft === 'true',
    targetId: idIn(sent.targetId),
    keyResultIds: sent.keyResultIdAry ? JSON.parse(sent.keyResultIdAry) : [],
    closingTime: sent.closingTime ?? '',
    sendTime: waits ? sent.sendTime : '',
    parentId: parent?.id ?? '',
    parentItemId: idIn(sent.decomposeCheckItemId),
    preIds: sent.preTaskIds ?? [],
    postIds: sent.postTaskIds ?? [],
    planId: idIn(sent.planId),
    groupId: idIn(sent.groupId),
  })
  attach(world, `${task.id} creator`, sent.attachs ?? [])
  selectLabels(world, me.id, task.id, sent.labelIdArr ?? [])
  tasks(world).unshift(task)
  if (parent && !task.isNote) split(parent, task, call)
  save(call, task, { action: '新增', title: task.isNote ? '存为便签' : '发布了任务' }, [])
  task.log.pop() // the record begins with the creation anyway
  return ok({ id: task.id }, task.isNote ? '已存为便签' : '发布成功')
}

function split(parent: Task, child: Task, call: Call) {
  const item = parent.checkItems.find((one) => one.id === child.parentItemId)
  if (item) item.isDecompose = true
  parent.decomposedScore += child.score
  save(call, parent, { action: '分解', title: '分解了任务' }, involved(parent))
}

export default area({
  '/task/taskInfo/createInit': (_, { world, me }) =>
    ok({
      taskScore: [5, 10, 20, 50],
      contentRequire: false,
      checkItemRequire: false,
      sendTime: [
        { type: 1, time: '08:30' },
        { type: 2, time: '08:30' },
      ],
      closingTime: [
        { type: 0, time: '18:00' },
        { type: 1, time: '18:00' },
        { type: 3, hour: 48 },
      ],
      tool: {
        moneyScore: 3,
        workingHours: 8,
        workingScore: 10,
        difficultyList: DIFFICULTIES,
        priorityList: [1, 1, 1, 1.2, 1.5].map((value) => ({ value })),
      },
      workingHoursUnit: 1,
      defaultExecuteList: [],
      defaultCheckerList: [personOf(world, me.id)!],
      defaultCCUserList: [],
    } satisfies TaskDefaults),
  '/task/taskInfo/decomposeInit': ofTask((task, { checkItemId }: { id: string; checkItemId?: string }) => {
    const item = task.checkItems.find((one) => one.id === checkItemId)
    if (checkItemId && (!item || item.isDecompose)) return refuse('该检查项已被分解或删除')
    return ok({
      title: task.title,
      checkItemName: item?.name ?? '',
      closingTime: isToCome(task.closingTime) ? task.closingTime : inDays(1),
      floatType: 1,
      rate: 20,
      surplus: task.score - task.decomposedScore,
    } satisfies DecomposeDefaults)
  }),
  '/task/taskInfo/add': create,
  '/task/taskInfo/decompose': create,
  '/project/task/add': create,
})
