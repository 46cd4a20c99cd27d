// Tasks as lists and their own page read them.
import { area, type Call, ok, page, refuse, rows } from '../answer'
import { isWanted, isWantedPast } from '../tasks/filter'
import { logOf, save } from '../tasks/log'
import { partsOf } from '../tasks/states'
import { findTask, tasks } from '../tasks/store'
import { NOBODY, type Task } from '../tasks/task'
import { filesOf, involved, recordOf, rowOf } from '../tasks/views'
import { attach } from './res'

export const GONE = refuse('记录不存在或已被删除')

/** Handlers of one task, found by its id. */
export const ofTask =
  <Sent extends { id: string }>(answer: (task: Task, sent: Sent, call: Call) => unknown) =>
  (sent: Sent, call: Call) => {
    const task = findTask(call.world, sent.id)
    return task ? answer(task, sent, call) : GONE
  }

type Asked = Record<string, string>
const listBy =
  (filter: typeof isWanted) =>
  (asked: Asked, { world, me }: Call) => {
    const found = page(tasks(world).filter(filter(world, me, asked)), asked)
    return { ...found, rows: (found.rows as Task[]).map((task) => rowOf(world, task, me)) }
  }

const option = (value: number, label: string) => ({ value, label })

export default area({
  '/task/taskInfo/list': listBy(isWanted),
  '/task/taskInfo/historyList': listBy(isWantedPast),
  '/task/taskInfo/detail': ofTask((task, _, { world, me }) => ok(recordOf(world, task, me), '')),
  '/task/taskInfo/attachs': ofTask((task, _, { world, me }) => ok({ attachsGroup: filesOf(world, task, me) }, '')),
  '/task/taskInfo/addAttachment': ofTask((task, { url }: { id: string; url: string }, call) => {
    if (task.status === 3) return refuse('任务已完成，不能再上传附件')
    const [part] = partsOf(task, call.me.id)
    attach(call.world, `${task.id} ${part === 'creator' || part === 'executor' ? part : 'others'}`, [url])
    save(call, task, { action: '新增附件', title: '上传了附件' }, involved(task))
    return ok(null, '上传成功')
  }),
  '/task/taskInfo/getOperateList': ofTask((task, _, call) => rows(logOf(call, task))),
  '/task/taskInfo/getCheckOperateList': ofTask((task, { userId }: { id: string; userId: string }, call) =>
    rows(logOf(call, task, userId === NOBODY ? task.checkerId : userId)),
  ),
  '/task/taskInfo/starTask': ofTask((task, _, { me }) => {
    const others = task.followers.filter((id) => id !== me.id)
    const follows = others.length === task.followers.length
    task.followers = follows ? [...others, me.id] : others
    return ok(null, follows ? '已关注' : '已取消关注')
  }),
  '/task/taskInfo/filterOptions': () =>
    ok({
      statusList: [option(1, '进行中'), option(2, '已暂停'), option(-1, '被驳回'), option(0, '审批中')],
      taskTypeList: [option(2, '协作任务'), option(4, '悬赏任务')],
      priorityList: ['最低', '较低', '普通', '较高', '最高'].map((name, index) => option(index + 1, name)),
      cycleTypeList: ['每日', '每周', '每月', '每年'].map((name, index) => option(index + 1, name)),
    }),
})
