// The tasks of projects: new ones, and what is done with them until they are sent.
import { area, type Call, ok, page, refuse, remove } from '../answer'
import { edited, note, plain, tellChange } from '../changes'
import { attach } from '../files'
import { selectLabels } from '../labels'
import { notify } from '../messages'
import { ofProject, ofUnsent } from '../projects/access'
import { groupsFor } from '../projects/groups'
import { type Project, takesTasks, Unsent } from '../projects/project'
import { manages, sees } from '../projects/rights'
import { letPass, reasonsOf, send } from '../projects/send'
import { barFrom, overTotal, projectOf, tasksIn, unsent } from '../projects/store'
import { tellProject } from '../projects/tell'
import { taskRecord, taskRow } from '../projects/views'
import { approverOf } from '../settings'
import { create, type Sent as Form, given, idIn } from '../tasks/create'
import { EDITS, type Sent } from '../tasks/edits'
import { setFollowers } from '../tasks/order'
import { findTask } from '../tasks/store'
import { giveBack, overParent, splitOff } from '../tasks/subtasks'
import { newTask, type Task } from '../tasks/task'
import { isToCome } from '../time'

/**
 * Makes a test for titles that ignores case and blanks around the word. An empty or absent key
 * fits every title, because every text includes ''.
 */
const hasWord =
  (key = '') =>
  ({ title }: Task) =>
    title.toLowerCase().includes(key.trim().toLowerCase())

/** A task that has passed may still take the approval of its executor's leader. */
function passOn({ world, me }: Call, task: Task) {
  // The approver depends on both the executor and the score, so a change of either has to come
  // through here again. If the approver is the one acting now, no second approval is asked for and
  // the task passes at once. `approverId` is emptied then, so that no former approver stays on it.
  const executor = world.people.find(({ id }) => id === task.executorId)
  const approverId = approverOf(world, executor, task.score)
  const asks = approverId && approverId !== me.id
  Object.assign(task, { status: asks ? Unsent.inApproval : Unsent.passed, approverId: asks ? approverId : '' })
  if (asks)
    notify(world, [approverId], {
      about: 'projectTask',
      id: task.id,
      text: `请您审批项目任务「${plain(task.title)}」`,
      from: me,
    })
}

/** Ends every change of a waiting task. */
function saved(call: Call, task: Task, entry: Parameters<typeof note>[2], msg = '操作成功') {
  // Works from the task in hand and doesn't look it up, so it also serves for a task that was just
  // removed from the store.
  note(call, task.id, entry)
  tellChange(call, 'projectTask', task.id)
  tellProject(call, task.planId)
  return ok(null, msg)
}

/**
 * Gives the first reason against a new task, or something empty when there is none. A score that
 * is no number counts as 0. The id is empty because the task doesn't exist yet, so the sums have
 * no earlier score of its own to leave out.
 */
function problem(project: Project, sent: Form, { world }: Call) {
  if (!sent.title?.trim()) return '任务标题不能为空'
  if (!takesTasks(project)) return '项目已结束，不能添加任务'
  // The closing time is a limit only as long as the project doesn't allow tasks after its end.
  if (!project.addTaskAfterEnd && !isToCome(project.closingTime)) return '已超过项目截止时间，不能添加任务'
  const [executorId] = sent.exeIds ?? []
  const bar = executorId && barFrom(world, project.id, executorId)
  const [id, score] = ['', Number(sent.score) || 0]
  return (
    bar ||
    overParent(world, { id, parentId: idIn(sent.parentId) }, score) ||
    overTotal(world, { id, planId: project.id }, score)
  )
}

/**
 * Creates a task in a project. Whoever manages the project has it passed on directly; a task from
 * others stays proposed, and the leaders are asked to approve it.
 */
const add = (sent: Form, call: Call) =>
  ofProject((project) => {
    const { world, me } = call
    const wrong = problem(project, sent, call)
    if (wrong) return refuse(wrong)
    // What no longer fits is dropped without a refusal: an unknown parent or group becomes empty,
    // and a sending time already past is left out.
    const task = newTask({
      ...given(sent),
      parentId: findTask(world, idIn(sent.parentId))?.id ?? '',
      parentItemId: idIn(sent.decomposeCheckItemId),
      type: 3,
      planId: project.id,
      groupId: project.groups.some(({ id }) => id === sent.groupId) ? sent.groupId : '',
      creatorId: me.id,
      executorId: sent.exeIds?.[0] ?? '',
      closingTime: sent.closingTime ?? '',
      sendTime: isToCome(sent.sendTime) ? sent.sendTime : '',
      preIds: sent.preTaskIds ?? [],
      status: Unsent.proposed,
    })
    unsent(world).unshift(task)
    // The task is already in the store when its followers are set. If that would close a circle,
    // it has to be taken out again before refusing, or a half-made task would stay behind.
    const circle = setFollowers(world, task, sent.postTaskIds ?? [])
    if (circle) {
      remove(unsent(world), task)
      return refuse(circle)
    }
    // Comes only after the check for circles, so a refused task has split nothing off its parent.
    splitOff(call, task)
    if (manages(project, me)) passOn(call, task)
    else {
      const text = `提议了项目任务「${plain(task.title)}」，请审批`
      notify(world, project.leaderIds, { about: 'projectTask', id: task.id, text, from: me })
    }
    attach(world, task.id, sent.attachs ?? [])
    selectLabels(world, task.id, sent.labelIdArr ?? [])
    // The answer of `saved` is dropped here, since the caller needs the id of the new task.
    saved(call, task, { action: '新增', title: '创建了项目任务' })
    // Runs last, when the task has its status, followers, files and labels.
    letPass(world)
    return ok({ id: task.id }, '发布成功')
  })({ id: sent.planId! }, call)

/** What differs from the fields of a task that was sent. */
const OWN: Partial<typeof EDITS> = {
  7: {
    ...EDITS[7]!,
    // The person has to exist and must not be barred from the task's project. The executor is
    // written only after both checks.
    set(task, id, _, { world }) {
      if (!world.people.some((one) => one.id === id)) return '请选择负责人'
      const bar = barFrom(world, task.planId, id)
      if (bar) return bar
      task.executorId = id
    },
  },
  20: {
    ...EDITS[20]!,
    set(task, id, _, { world, me }) {
      const project = projectOf(world, id)
      if (!project || !takesTasks(project) || !sees(world, project, me)) return '请选择项目'
      const bar = barFrom(world, id, task.executorId) ?? overTotal(world, { id: task.id, planId: id }, task.score)
      if (bar && task.executorId) return bar
      // Groups belong to one project, so the task can't keep its old one after the move.
      Object.assign(task, { planId: id, groupId: '' })
    },
  },
}

/**
 * Changes one field of a task not yet sent. A field in `OWN` goes before the one of the same
 * number in `EDITS`; a type found in neither is refused.
 */
function change(task: Task, sent: Sent, call: Call) {
  const edit = OWN[sent.type] ?? EDITS[sent.type]
  if (!edit) return refuse('不支持的修改')
  // `set` changes the task in place, so a copy keeps the former project, score and executor for
  // the comparisons below.
  const [before, { planId, score, executorId }] = [edit.text?.(task, call), { ...task }]
  const wrong = edit.set(task, sent.content, sent, call)
  if (wrong) return refuse(wrong)
  // What was mended can go out again.
  if (task.status === Unsent.failed && !reasonsOf(call.world, task).length) task.status = Unsent.passed
  // After a move the former project is told here; the new one is told by `saved`, which reads the
  // present `planId`.
  if (planId !== task.planId) tellProject(call, planId)
  // Only a higher score or another executor calls for approval again: from 5 to 8 points does,
  // from 8 to 5 doesn't. It matters only for tasks that have passed or are waiting to go out; the
  // others still have their approval ahead.
  const isMore = task.score > score || task.executorId !== executorId
  if (isMore && [Unsent.passed, Unsent.waiting].includes(task.status)) passOn(call, task)
  return saved(call, task, edited(edit.name, before, edit.text?.(task, call)), '修改成功')
}

export default area({
  '/project/task/getPlanTask': ofProject(
    (project, { type, key }: { id: string; type: string; key?: string }, { world, me }) =>
      ok(groupsFor(world, project, type, tasksIn(world, project.id).filter(hasWord(key)), me), ''),
  ),
  '/project/task/list': ({ projectId, key, ...asked }: Record<'projectId' | 'key', string>, call) =>
    ofProject(({ id }) =>
      page(tasksIn(call.world, id).filter(hasWord(key)), asked, (task) => taskRow(call.world, task, call.me)),
    )({ id: projectId }, call),
  // A note is for its author alone, whatever it was to become.
  '/project/task/add': (sent: Form, call) => (sent.isDraft === 'true' ? create(sent, call) : add(sent, call)),
  '/project/task/detail': (sent: { id: string }, call) =>
    // Whoever still has the address of one that was sent finds it among the ordinary ones.
    findTask(call.world, sent.id)
      ? ok({ id: sent.id, isSend: true }, '')
      : ofUnsent((task) => ok(taskRecord(call.world, task, call.me), ''))(sent, call),
  '/project/task/singleEdit': ofUnsent(change, 'edit'),
  '/project/task/addAttachment': ofUnsent((task, { url }: { id: string; url: string }, call) => {
    attach(call.world, task.id, [url])
    return saved(call, task, { action: '新增附件', title: '上传了附件' }, '上传成功')
  }, 'edit'),
  '/project/task/pass': ofUnsent((task, _, call) => {
    // Passing doesn't have to be the end: `passOn` may put the task into approval and notify the
    // approver.
    passOn(call, task)
    return saved(call, task, { action: '通过', title: '通过了项目任务' }, '已通过')
  }, 'pass'),
  '/project/task/audit': ofUnsent((task, _, call) => {
    // Sets the status directly. Going through `passOn` here could send an approved task into
    // another approval.
    task.status = Unsent.passed
    return saved(call, task, { action: '审批', title: '审批通过了项目任务' }, '已通过')
  }, 'exePass'),
  '/project/task/send': ofUnsent((task, _, call) => {
    // The first fault is enough to refuse, and it is shown in the message. Without a fault the
    // task may still be waiting for its conditions, so the answer looks at the status that `send`
    // left.
    const [fault] = send(call, task)
    if (fault) return refuse(`发送失败：${fault}`, 102)
    tellProject(call, task.planId)
    return ok(null, task.status === Unsent.waiting ? '已设置，满足条件后自动发出' : '已发送')
  }, 'send'),
  '/project/task/delete': ofUnsent((task, _, call) => {
    // The task is out of the store before its share is given back; the record and the messages
    // follow, from the object still in hand.
    remove(unsent(call.world), task)
    giveBack(call, task)
    saved(call, task, { action: '删除', title: '删除了项目任务' })
    return ok(null, '删除成功')
  }, 'delete'),
})
