// The operations for the buttons of tasks, by the service's names for the buttons.
import type { Person } from '@/api/member'
import { star, type TaskRecord } from '@/api/task'
import type { PagePath } from '@/platform/pages/options'
import { answerOf } from '@/service/request'
import type { Operation, Operations } from '../operations'

/** A task from a list or from its own page, or a request about a task. */
export type OperatedTask = { id: string; creator?: Person | null } & Partial<TaskRecord>

/**
 * Names a page without a `query`. Such a page is opened with the task's own `id`, as the tests for
 * `pause` and `noPass` show.
 */
const form = (page: PagePath): Operation => ({ page })
/**
 * Copies the operation rather than marking it in place. `elsewhere` is shared by many entries, and
 * only `recoveryExecute` and the fallback of `exeEditPass` may turn it into a step.
 */
const step = (operation: Operation): Operation => ({ ...operation, isStep: true })
/**
 * Without a `question` the request goes out at once, as for `passHang`. The name is the last part
 * of the path and often differs from the button's: `confDoTask` and `CreConfirmRebut` both post to
 * `confirmToIng`, one with a question and one without. Entries that need `closes` are written out
 * in full, as this helper can't set it.
 */
const post = (name: string, question?: string): Operation => ({ post: `/task/taskInfo/${name}`, question })
/**
 * Takes the type first and the task later, so that the table can hold `complete(1)` and
 * `complete(2)`. The page expects the id as `taskId`: `complete(2)` for task-1 gives the query
 * taskId=task-1 and type=2.
 */
const complete =
  (type: 1 | 2) =>
  ({ id: taskId }: OperatedTask) =>
    step({ page: '/pagesTask/CompleteAndJudge/index', query: { taskId, type } })

/**
 * Only the task's own page can carry out these operations, with a table of its own. Elsewhere the buttons open that
 * page.
 */
const elsewhere: Operation = { page: '/pagesTask/detail/detail' }

/**
 * Uses `||`, so an empty name is passed over just like a missing one. A task with none of the
 * three names still gives a readable question: “您确定要接收发起人发送的任务吗？”.
 */
const initiatorOf = ({ creatorTrueName, creator, creUser }: OperatedTask) =>
  creatorTrueName || creator?.name || creUser?.name || '发起人'

/** Puts the executor's request into words, by its `exeEditType`. */
const REQUESTS: Record<number, (wanted: unknown) => string> = {
  // The numbers 3 and 5 are also the `type` that `EditReason_exeScore` and
  // `EditReason_exeClosingTime` hand to the edit page, so they must change together. With
  // `exeEditNew` '12' this reads “修改为12点”.
  3: (points) => `负责人申请将任务贡献值修改为${points}点，您确认通过吗？`,
  // The time goes into the sentence just as the task carries it; nothing formats it here.
  5: (time) => `负责人申请将任务截止时间修改为${time}，您确认通过吗？`,
  // This text and the next leave out the wanted value. A type without an entry, such as 99, gets
  // the general question in `agreeToChange`.
  6: () => '负责人申请修改检查项，您确认通过吗？',
  8: () => '负责人申请任务红绿灯，您确认通过吗？',
}

/** Lets the user edit a request of his own that nobody has answered yet. */
const rewrite =
  (page: PagePath, type?: number) =>
  ({ id }: OperatedTask): Operation => ({ page, query: { id, type, isEdit: 1 }, color: '#6a89e4' })

/** The initiator agrees to the executor's request. */
export const agreeToChange = ({ exeEditType = 0, exeEditNew }: OperatedTask) =>
  step(post('exeEditPass', REQUESTS[exeEditType]?.(exeEditNew) ?? '负责人申请修改任务，您确认通过吗？'))

/**
 * A key must equal the button's name exactly, because a granted button without an entry isn't
 * shown. An entry is a function where its text, query or question depends on the task or on the
 * button, and a plain operation otherwise. The page's `own` table is spread over this one, so its
 * entries win.
 */
export const TASK: Operations<OperatedTask> = {
  pause: form('/pagesTask/operate/pause'),
  confidenceIndicator: form('/pagesTask/operate/confidenceIndicator'),
  cancelTask: form('/pagesTask/operate/cancelTask'),
  cancelTaskNoPass: form('/pagesTask/operate/cancelTaskNoPass'),
  changeToIng: step(form('/pagesTask/operate/changeToIng')),
  confBack: step(form('/pagesTask/operate/confirmOverrule')),
  exeComplain: form('/pagesTask/operate/toIngComplain'),
  exeEditNoPass: form('/pagesTask/operate/executorEditNoPass'),
  noPass: form('/pagesTask/operate/rebut'),
  overrule: form('/pagesTask/operate/overrule'),
  pass: step(form('/pagesTask/operate/pass')),
  refuse: form('/pagesTask/operate/refuse'),
  relayNoPass: form('/pagesTask/operate/relayNoPass'),
  relayRefuse: form('/pagesTask/operate/relayRefuse'),
  hangFiringApply: step(form('/pagesTask/operate/hangFiringApply')),
  hangFiringApplyNoPass: form('/pagesTask/operate/hangFiringApplyNoPass'),
  repeat: step(form('/pagesTask/operate/repeat')),
  taskComplain: form('/pagesTask/operate/complain'),
  urge: form('/pagesTask/operate/urge'),
  cancelToIng: form('/pagesTask/operate/cancelToIng'),
  checkerNoPass: form('/pagesTask/operate/checkerNoPass'),
  mustToDo: step(form('/pagesTask/operate/mustToDo')),
  hang: form('/pagesTask/operate/hang'),
  noPassHang: form('/pagesTask/operate/noPassHang'),
  complete: complete(1),
  judgeTask: complete(2),
  checkTask: complete(2),
  relay: { page: '/pagesTask/relay/relay' },
  decompose: ({ id }) => ({ page: '/pagesTask/add/add', query: { businessId: id } }),
  share: ({ id }) => ({ page: '/pagesTask/share/index', query: { taskId: id } }),
  // Lists may lack `workingHoursData`. Both values are then undefined and the page still opens
  // with the task's id.
  submitProceed: ({ id, workingHoursData }) => ({
    page: '/pagesTask/proceed/submit',
    query: {
      taskId: id,
      workingHoursUnit: workingHoursData?.unit,
      workingHoursEstimated: workingHoursData?.estimated,
    },
    isStep: true,
  }),

  // Has to be a function, since the question names the initiator and he is known only from the
  // task.
  receive: (task) => step(post('receive', `您确定要接收${initiatorOf(task)}发送的任务吗？`)),
  relayReceive: (task) => step(post('relayReceive', `您确定要接收${initiatorOf(task)}发的任务吗？`)),
  cancelRelay: post('cancelRelay', '您确定要撤销转发吗？'),
  relayPass: step(post('relayExamPass', '您确定要审批通过该任务吗？')),
  start: step(post('start', '您确定要开始执行该任务吗 ?')),
  send: step(post('sendDraft', '您确定要发送该自动化任务吗？')),
  confirm: step(post('confirm', '您确定了解这个任务的变更吗？')),
  confDoTask: step(post('confirmToIng', '您确认要重做该任务吗？')),
  CreConfirmRebut: step(post('confirmToIng')),
  examToIng: { post: '/task/taskInfo/examToIng', closes: true, isStep: true },
  creCancelTaskToIng: post('creCancelApplyToIng'),
  exeCancelTaskToIng: post('exeCancelApplyToIng'),
  checkerPass: step(post('checkerPass', '您确认接受委托成为该任务的审核人吗?')),
  exeCancelEdit: post('exeCancelSingleEdit'),
  // Tasks in lists don't have the request. The button then opens the task's page, which shows it.
  exeEditPass: (task) => (task.exeEditType == null ? step(elsewhere) : agreeToChange(task)),
  // The second parameter is the button itself. Its `title` is kept, but an empty one would leave
  // the button blank, so it falls back to “同意”.
  passHang: (_, { title }) => ({ ...step(post('passHang')), text: title || '同意' }),
  cancelHang: post('cancelHangApply', '您确定取消挂起吗？'),
  hangFiringApplyPass: step(post('firingApplyPass', '您确定同意启动任务吗？')),
  cancelHangFiringApply: post('cancelFiringApply', '您确定要取消启动申请吗？'),
  cancelTaskPass: step({
    question: '您确定要通过撤销任务申请吗？',
    post: '/task/taskInfo/passCancelTaskApply',
    closes: true,
  }),
  mustCancel: {
    question:
      '强制撤回无需负责人同意，且会直接删除该任务：检查项、进展与附件一并移除，仅日志留快照，不可恢复。确定继续吗？',
    post: '/task/taskInfo/mustCancelTask',
    closes: true,
  },
  // The text names what a press will do, while the heart shows how things stand: a followed task
  // reads “取消关注” beside a filled heart. A missing `isStar` counts as not followed.
  star: ({ id, isStar }) => ({
    text: isStar ? '取消关注' : '关注',
    icon: isStar ? 'heart-fill' : 'heart',
    // Here `post` is a function instead of a path, so the call goes through the API's own `star`.
    // It gets only the id, not the state that the user wants.
    post: () => answerOf(star({ id }), '操作失败，请重试'),
  }),
  // Has both a question and a page and posts nothing itself. The page for new tasks learns from
  // `toReward` and `tId` which task is to be turned into a reward.
  toReward: ({ id: tId }) => ({
    question: '您确定要将该任务转为悬赏任务吗？',
    page: '/pagesTask/add/add',
    query: { toReward: 1, tId },
  }),

  recoveryExecute: step(elsewhere),
  auditSettings: elsewhere,
  // Spreads `elsewhere` into a new object, as setting `text` on the shared one would rename the
  // other buttons too.
  setLandmark: ({ isLandmark }) => ({ ...elsewhere, text: isLandmark ? '取消里程碑' : '设置里程碑' }),
  relationTarget: elsewhere,
  relationProject: elsewhere,
  workingHours: elsewhere,
  'pre-task': elsewhere,
  'post-task': elsewhere,

  EditReason_exeClosingTime: rewrite('/pagesTask/exeEdit/exeEdit', 5),
  EditReason_exeScore: rewrite('/pagesTask/exeEdit/exeEdit', 3),
  EditReason_noPass: rewrite('/pagesTask/operate/rebut'),
  EditReason_refuse: rewrite('/pagesTask/operate/refuse'),
  EditReason_taskComplain: rewrite('/pagesTask/operate/complain'),
  EditReason_cancelTask: rewrite('/pagesTask/operate/cancelTask'),
  EditReason_changeToIng: rewrite('/pagesTask/operate/changeToIng'),
  EditReason_overrule: rewrite('/pagesTask/operate/overrule'),
  EditReason_hang: rewrite('/pagesTask/operate/hang'),
  EditReason_hangFiringApply: rewrite('/pagesTask/operate/hangFiringApply'),
}

/** The operations for the buttons of automated tasks. Some buttons have the same names as those of other tasks. */
export const AUTOMATED: Operations<OperatedTask> = {
  delete: { question: '确认要删除该自动化任务？', post: '/task/autoTask/delete', closes: true },
  auditComplete: step({ post: '/task/autoTask/pass' }),
  overrule: { reason: { type: 'overruleAutoTask', msg: '审批不通过', remark: '原因', isMust: true } },
  pause: { question: '确认停止执行该自动化任务？', post: '/task/autoTask/disableTask' },
  start: step({ question: '确认开始执行该自动化任务？', post: '/task/autoTask/enableTask' }),
  execute: { question: '确认手动执行该自动化任务吗？？', post: '/task/autoTask/executeTask' },
  repeat: step({ question: '您确定要重发该任务吗', post: '/task/autoTask/repeat' }),
}

/** The choices of an initiator who withdraws a task before anybody has begun with it. */
export const WITHDRAWALS = {
  存放便签: {
    question: '撤回后任务内容会转存为便签继续保存，原任务从工作台消失，并在一天后被彻底删除。确定存放至便签吗？',
    post: '/task/taskInfo/cancel',
    closes: true,
  },
  直接删除: {
    question: '直接删除不保留便签，任务从工作台消失并在一天后被彻底删除，不可恢复。确定直接删除吗？',
    post: '/task/taskInfo/delete',
    closes: true,
  },
} satisfies Record<string, Operation>
