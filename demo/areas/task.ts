// Tasks as lists and their own page read them.
import { area, type Call, ok, page, refuse, rows, stop } from '../answer'
import type { Unfinished, Waiting } from '../area'
import { entriesOf, recordsOf } from '../changes'
import type { Person } from '../company'
import { attach } from '../files'
import { messagesOf, read } from '../messages'
import { personOf } from '../people'
import { outsidersOf } from '../projects/store'
import { sampleMessages } from '../samples'
import { Status } from '../tasks/codes'
import { allEntries } from '../tasks/entries'
import { isWanted, isWantedPast } from '../tasks/filter'
import { involved } from '../tasks/parts'
import { remind } from '../tasks/reminders'
import { save } from '../tasks/save'
import { sendDue } from '../tasks/send'
import { partsOf, waitsFor } from '../tasks/states'
import { findTask, tasks } from '../tasks/store'
import { NOBODY, type Task } from '../tasks/task'
import { partsIn } from '../tasks/unfinished'
import { filesOf, recordOf, rowOf } from '../tasks/views'
import type { World } from '../world'

/** Handlers of one task, found by its id. */
export const ofTask =
  <Sent extends { id: string }>(answer: (task: Task, sent: Sent, call: Call) => unknown) =>
  (sent: Sent, call: Call) => {
    // A task in status toSend is known only to its creator. For others it ends the request just as
    // an id that doesn't exist, so handlers can rely on getting a task.
    const task = findTask(call.world, sent.id)
    const isKnown = task && (task.status !== Status.toSend || task.creatorId === call.me.id)
    return answer(isKnown ? task : stop(), sent, call)
  }

type Asked = Record<string, string>
/**
 * Both list routes share this: the filter takes the world, the caller and the query, and returns
 * the test for a single task.
 */
const listBy =
  (filter: typeof isWanted) =>
  (asked: Asked, { world, me }: Call) => {
    const found = tasks(world).filter(filter(world, me, asked))
    return page(found, asked, (task) => rowOf(world, task, me))
  }

const JUDGED = [2, 13, 18]
/**
 * Builds the entry for a task that waits for the caller. The status, progress and overtime come
 * from rowOf, so they agree with what the task lists show.
 */
function taskWork(world: World, task: Task, me: Person): Waiting {
  const { title, type, priority, status, statusStr = '', progress = 0, overTime = 0 } = rowOf(world, task, me)
  // The sender shown is the first of these three who isn't the caller. With no step and the caller
  // as creator, that is the executor; if nobody else is left, the caller is shown.
  const others = [task.step?.byId, task.creatorId, task.executorId].filter((id) => id && id !== me.id)
  const { id, closingTime } = task
  // Only the entry at the front of the task's list is looked at, so the tip about a reminder
  // disappears as soon as another entry takes that place.
  const [last] = entriesOf(world, id)
  const urged = last?.action === '提醒' && personOf(world, last.byId)
  const timeClass = overTime ? 'over_time' : 'time'
  return {
    time: task.changedAt,
    isReview: JUDGED.includes(status),
    work: {
      type: 0,
      typeStr: '',
      operateId: '',
      remark: '',
      action: '',
      timeClass: 'time',
      fromUser: personOf(world, others[0] ?? me.id)!,
      delayTip: urged ? `${urged.name}提醒您尽快处理` : '',
      task: { id, type, title, priority, status, statusStr, progress, overTime, closingTime, timeClass },
    },
  }
}

const option = (value: number, label: string) => ({ value, label })

export default area(
  {
    '/task/taskInfo/list': listBy(isWanted),
    '/task/taskInfo/historyList': listBy(isWantedPast),
    '/task/taskInfo/detail': ofTask((task, _, call) => {
      const { world, me } = call
      // Opening the task's page counts as reading the caller's messages about it that carry a
      // receipt. Other messages about the task are left alone.
      const reminders = messagesOf(world, me).filter((one) => one.businessId === task.id && one.receipt)
      read(call, reminders)
      return ok(recordOf(world, task, me), '')
    }),
    '/task/taskInfo/attachs': ofTask((task, _, { world, me }) => ok({ attachsGroup: filesOf(world, task, me) }, '')),
    '/task/taskInfo/addAttachment': ofTask((task, { url }: { id: string; url: string }, call) => {
      if (task.status === Status.finished) return refuse('任务已完成，不能再上传附件')
      // Only the caller's first part in the task decides where the file goes. For task-1 the
      // creator's file is kept under "task-1 creator", and that of someone without a part under
      // "task-1 others". The task's id must stay before the space, since shared pages split it off
      // there.
      const [part] = partsOf(task, call.me.id)
      attach(call.world, `${task.id} ${part === 'creator' || part === 'executor' ? part : 'others'}`, [url])
      save(call, task, { action: '新增附件', title: '上传了附件' }, involved(task))
      return ok(null, '上传成功')
    }),
    '/task/taskInfo/getOperateList': ({ id }: { id: string }, call) =>
      rows(recordsOf(call, allEntries(call.world, id))),
    '/task/taskInfo/getCheckOperateList': ofTask((task, { userId }: { id: string; userId: string }, call) => {
      // NOBODY as the user stands for the task's own checker.
      const checkerId = userId === NOBODY ? task.checkerId : userId
      return rows(
        recordsOf(
          call,
          allEntries(call.world, task.id).filter(({ byId }) => byId === checkerId),
        ),
      )
    }),
    '/task/taskInfo/starTask': ofTask((task, _, { me }) => {
      // Toggles by comparing lengths. With followers a and b, caller b leaves [a], which is
      // shorter, so b stops following; caller c leaves both, the lengths agree, and c is added.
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
  },
  {
    // Notes are never pending, even where waitsFor would say yes.
    pending: (world, me) =>
      tasks(world)
        .filter((task) => !task.isNote && waitsFor(task, me.id))
        .map((task) => taskWork(world, task, me)),
    // Collects what a person still has to pass on: open tasks in which they have a part, and open
    // tasks relayed to them. The two come from separate filters, so one task can appear in both.
    unfinished(world, { id }) {
      const open = tasks(world).filter(({ isNote, status }) => !isNote && status !== Status.finished)
      const known = open.filter((task) => partsOf(task, id).length)
      const relayed = open.filter(({ relay }) => relay?.toId === id)
      return [
        ...partsIn(known, id, {
          about: 'task',
          handedIn: [Status.inReview, Status.appealed],
          // Looks the task up by its id when it is needed, not when the list is built.
          open: (task) => findTask(world, task.id)!,
          bars: ({ planId }) => outsidersOf(world, planId),
        }),
        ...relayed.map(({ id, title, relay, executorId }): Unfinished => {
          // Giving it away changes only the relay's receiver; the executor stays and is named as
          // an exception. The relay surely exists here, because the filter above matched its toId.
          return { about: 'task', id, title, except: [executorId], give: (to) => (relay!.toId = to) }
        }),
      ]
    },
    messages: sampleMessages(
      [0.1, 'task', 'task-1', '向您派发了任务「登录流程改版联调」', '王建国'],
      [0.8, 'task', 'task-2', '完成了任务「整理新品发布会的现场照片」，等待您审核', '张伟'],
      [6.1, 'task', 'task-3', '驳回了任务「支付页回归测试」：还有两个用例没有执行', '高翔'],
    ),
    // Due tasks go out first, so `remind` works on the state that sendDue leaves.
    tick(world) {
      sendDue(world)
      remind(world)
    },
    // Counts the running tasks that the caller executes; tasks they only created or check don't
    // add to it.
    counts: (world, me) => {
      const running = tasks(world).filter(({ status, executorId }) => status === Status.running && executorId === me.id)
      return { ZXGZ: running.length }
    },
  },
)
