// Duty: the tasks at guarded objects, their codes, and what goes on there.

import { area, type Call, find, ok, type PageAsked, page, refuse } from '../answer'
import { CONFIG } from '../assurance/config'
import { contentOf, OBJECTS, objectsOf, objectWith } from '../assurance/objects'
import { acknowledge, start, submit, taskFor } from '../assurance/steps'
import { byDeadline, isDue, isOpen, planToday, statusOf, tasks } from '../assurance/tasks'
import { detailOf, objectRow, rowOf, stateOf } from '../assurance/views'
import { plain } from '../changes'
import { notify } from '../messages'
import { webPage } from '../outside'
import { otherWork } from '../pending'
import { sampleMessages } from '../samples'
import { HOUR } from '../time'
import type { World } from '../world'

const GONE = '保障对象不存在或已停用'
/**
 * Finished tasks are included, so callers that want only the work still to be done filter by
 * isOpen themselves. The sort works on the array that `filter` has made, so the order of the
 * stored tasks doesn't change.
 */
const ownTasks = ({ world, me }: Pick<Call, 'world' | 'me'>) =>
  tasks(world)
    .filter((task) => task.executorId === me.id && isDue(task))
    .sort(byDeadline)

function resolve({ content }: { content: string }, call: Call) {
  const object = objectWith(call.world, content)
  if (!object) return refuse('二维码无效或已停用')
  const { id: objectId, name: objectName, leadsTo } = object
  // ownTasks sorts by deadline, so the first open task at this object is the most urgent one.
  const [next] = ownTasks(call).filter((task) => task.objectId === objectId && isOpen(task))
  // A code that leads to a task opens the object's status instead when this person has no open
  // task there. Codes with another target keep it, whether or not there is a task.
  const targetType = leadsTo === 'task' && !next ? 'objectStatus' : leadsTo
  return ok({ targetType, objectId, objectName, taskId: next?.id })
}

const LEADS = {
  task: '我的下一项任务',
  objectTaskList: '该对象的任务',
  objectStatus: '对象状态',
  feedbackCreate: '异常上报',
}
/** As they hang at the objects, to be scanned from another screen. */
const codes = () =>
  webPage(
    '保障对象二维码',
    OBJECTS.map((one) => {
      // The content is encoded so that characters such as & or # in it can't cut the query short.
      const picture = `/res/comm/comm/qrCode?text=${encodeURIComponent(contentOf(one))}`
      return `<h2>${plain(one.name)}</h2><p>扫码打开：${LEADS[one.leadsTo]}</p><img width="240" src="${picture}" alt="${plain(one.name)}">`
    }).join(''),
  )

interface Wanted extends PageAsked {
  keyword?: string
  taskStatus?: string
}

/** Who hasn't begun in time is told, once. */
function remind(world: World) {
  // Tasks already told of, closed, begun or not yet due to start are passed over. The mark is set
  // before the message goes out. This runs every few seconds, so without the mark the executor
  // would get the same message again and again.
  for (const task of tasks(world)) {
    if (task.isTold || !isOpen(task) || task.startedAt || task.startBy > Date.now()) continue
    task.isTold = true
    const text = `「${task.title}」未按时开始，请尽快处理`
    notify(world, [task.executorId], { about: 'assuranceTask', id: task.id, text })
  }
}

export default area(
  {
    '/comm/comm/dutyCodes': codes,
    '/assuranceTask/config/client': () => ok(CONFIG),
    '/assuranceTask/qrcode/resolve': resolve,
    '/assuranceTask/claim/todayTaskList': (asked: PageAsked, call) =>
      page(ownTasks(call), asked, (task) => rowOf(task, call)),
    '/assuranceTask/claim/objectTaskList': ({ objectId, ...asked }: PageAsked & { objectId: string }, call) => {
      // The object is looked up first, so that an unknown id is answered with GONE rather than
      // with an empty list.
      const { id } = find(objectsOf(call.world), objectId, GONE)
      const own = ownTasks(call).filter((task) => task.objectId === id && isOpen(task))
      return page(own, asked, (task) => rowOf(task, call))
    },
    '/assuranceTask/claim/taskDetail': ({ id }: { id: string }, call) => ok(detailOf(taskFor(call, id), call)),
    '/assuranceTask/claim/startTask': start,
    '/assuranceTask/claim/submitTask': submit,
    '/assuranceTask/task/acknowledgeNoStartNotice': acknowledge,
    '/assuranceTask/object/list': ({ keyword = '', taskStatus, ...asked }: Wanted, call) => {
      // True if at least one due task at the object has the wanted status, whoever has to do it.
      // The status comes as text, so '0' still counts as a filter below, where the number 0 would
      // be taken for none.
      const inState = (id: string) =>
        tasks(call.world).some((one) => one.objectId === id && isDue(one) && statusOf(one) === Number(taskStatus))
      // Name and code are searched as one text, without regard to case. An empty keyword is part
      // of every text and so lets all objects through.
      const wanted = objectsOf(call.world).filter(
        ({ id, name, code }) =>
          `${name} ${code}`.toLowerCase().includes(keyword.toLowerCase()) && (!taskStatus || inState(id)),
      )
      return page(wanted, asked, (object) => objectRow(object, call))
    },
    '/assuranceTask/object/runtimeDetail': ({ id }: { id: string }, call) =>
      ok(stateOf(find(objectsOf(call.world), id, GONE), call)),
  },
  {
    pending: (world, me) =>
      ownTasks({ world, me })
        .filter(isOpen)
        .map((task) => {
          // Rounded to whole hours: 90 minutes before the deadline reads as 2 hours left, and 90
          // minutes after it gives -1, which shows as overdue.
          const hours = Math.round((task.deadline - Date.now()) / HOUR)
          return otherWork(world, {
            type: 13,
            typeStr: '保障任务',
            operateId: task.id,
            fromId: task.leaderId,
            time: task.startBy - 12 * HOUR, // when it was given out
            remark: `${task.title}，${hours < 0 ? '已超时' : `剩余 ${hours} 小时`}`,
            timeClass: hours < 0 ? 'over_time' : 'time',
            action: task.startedAt ? '去提交' : '去开始',
            assuranceTaskTargetType: 'task',
          })
        }),
    // A count of 0 is falsy, so the tile gets -1 when nothing is open.
    counts: (world, me) => ({ AssuranceTask: ownTasks({ world, me }).filter(isOpen).length || -1 }),
    messages: sampleMessages([0.4, 'assuranceTask', 'assurance-5', '「机房空调滤网保养」未按时开始，请尽快处理']),
    unfinished: (world, person) =>
      tasks(world)
        .filter((task) => isOpen(task) && isDue(task) && [task.executorId, task.leaderId].includes(person.id))
        .map((task) => {
          // Somebody who is both executor and leader gives up the executor's part first. The task
          // still names him as leader after that, so the next call lists it again for the other
          // part. `give` writes to the stored task itself.
          const role = task.executorId === person.id ? 'executorId' : 'leaderId'
          const give = (id: string) => {
            task[role] = id
          }
          return { about: 'assuranceTask', id: task.id, title: task.title, kind: 'toDo', give }
        }),
    // The day is planned first, so that the reminders go over the tasks as planToday leaves them.
    tick(world) {
      planToday(world)
      remind(world)
    },
  },
)
