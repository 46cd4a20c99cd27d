// What the buttons of a task do, by the names that the service gives them.
import type { Person, TaskRecord } from '@/api/task'
import type { QueryInput } from '@/platform/pages/address'

/** A task from a list or a page of its own, or a request on it. */
export type Operated = { id: string; creator?: Person | null } & Partial<Omit<TaskRecord, 'operateAlert'>>

type Address = (task: Operated) => readonly [path: string, query: QueryInput]

const form =
  (name: string): Address =>
  ({ id }) => [`/pagesTask/operate/${name}`, { id }]
const result =
  (type: 1 | 2): Address =>
  ({ id }) => ['/pagesTask/CompleteAndJudge/index', { taskId: id, type }]

export const PAGES: Record<string, Address> = {
  pause: form('pause'),
  confidenceIndicator: form('confidenceIndicator'),
  cancelTask: form('cancelTask'),
  cancelTaskNoPass: form('cancelTaskNoPass'),
  changeToIng: form('changeToIng'),
  confBack: form('confirmOverrule'),
  exeComplain: form('toIngComplain'),
  exeEditNoPass: form('executorEditNoPass'),
  noPass: form('rebut'),
  overrule: form('overrule'),
  pass: form('pass'),
  refuse: form('refuse'),
  relayNoPass: form('relayNoPass'),
  relayRefuse: form('relayRefuse'),
  hangFiringApply: form('hangFiringApply'),
  hangFiringApplyNoPass: form('hangFiringApplyNoPass'),
  repeat: form('repeat'),
  taskComplain: form('complain'),
  urge: form('urge'),
  cancelToIng: form('cancelToIng'),
  checkerNoPass: form('checkerNoPass'),
  mustToDo: form('mustToDo'),
  hang: form('hang'),
  noPassHang: form('noPassHang'),
  complete: result(1),
  judgeTask: result(2),
  checkTask: result(2),
  relay: ({ id }) => ['/pagesTask/relay/relay', { id }],
  decompose: ({ id }) => ['/pagesTask/add/add', { businessId: id }],
  share: ({ id }) => ['/pagesTask/share/index', { taskId: id }],
  submitProceed: ({ id, workingHoursData }) => [
    '/pagesTask/proceed/submit',
    {
      taskId: id,
      workingHoursUnit: workingHoursData?.unit,
      workingHoursEstimated: workingHoursData?.estimated,
    },
  ],
}

const initiatorOf = ({ creatorTrueName, creator, creUser }: Operated) =>
  creatorTrueName || creator?.name || creUser?.name || '发起人'

/** What the executor asks for, by the kind of the request. */
const REQUESTS: Record<number, (wanted: unknown) => string> = {
  3: (points) => `负责人申请将任务贡献值修改为${points}点，您确认通过吗？`,
  5: (time) => `负责人申请将任务截止时间修改为${time}，您确认通过吗？`,
  6: () => '负责人申请修改检查项，您确认通过吗？',
  8: () => '负责人申请任务红绿灯，您确认通过吗？',
}

export interface Post {
  path: string
  /** Asked first. */
  question?: string | ((task: Operated) => string)
  /** The task's own page closes: it is gone, or out of this user's hands. */
  closes?: true
}

export const POSTS: Record<string, Post> = {
  receive: {
    path: '/task/taskInfo/receive',
    question: (task) => `您确定要接收${initiatorOf(task)}发送的任务吗？`,
  },
  relayReceive: {
    path: '/task/taskInfo/relayReceive',
    question: (task) => `您确定要接收${initiatorOf(task)}发的任务吗？`,
  },
  cancelRelay: { path: '/task/taskInfo/cancelRelay', question: '您确定要撤销转发吗？' },
  relayPass: { path: '/task/taskInfo/relayExamPass', question: '您确定要审批通过该任务吗？' },
  start: { path: '/task/taskInfo/start', question: '您确定要开始执行该任务吗 ?' },
  send: { path: '/task/taskInfo/sendDraft', question: '您确定要发送该自动化任务吗？' },
  confirm: { path: '/task/taskInfo/confirm', question: '您确定了解这个任务的变更吗？' },
  confDoTask: { path: '/task/taskInfo/confirmToIng', question: '您确认要重做该任务吗？' },
  CreConfirmRebut: { path: '/task/taskInfo/confirmToIng' },
  examToIng: { path: '/task/taskInfo/examToIng', closes: true },
  creCancelTaskToIng: { path: '/task/taskInfo/creCancelApplyToIng' },
  exeCancelTaskToIng: { path: '/task/taskInfo/exeCancelApplyToIng' },
  checkerPass: { path: '/task/taskInfo/checkerPass', question: '您确认接受委托成为该任务的审核人吗?' },
  exeCancelEdit: { path: '/task/taskInfo/exeCancelSingleEdit' },
  exeEditPass: {
    path: '/task/taskInfo/exeEditPass',
    question: ({ exeEditType = 0, exeEditNew }) => REQUESTS[exeEditType]?.(exeEditNew) ?? '',
  },
  passHang: { path: '/task/taskInfo/passHang' },
  cancelHang: { path: '/task/taskInfo/cancelHangApply', question: '您确定取消挂起吗？' },
  hangFiringApplyPass: { path: '/task/taskInfo/firingApplyPass', question: '您确定同意启动任务吗？' },
  cancelHangFiringApply: { path: '/task/taskInfo/cancelFiringApply', question: '您确定要取消启动申请吗？' },
  cancelTaskPass: {
    path: '/task/taskInfo/passCancelTaskApply',
    question: '您确定要通过撤销任务申请吗？',
    closes: true,
  },
  mustCancel: {
    path: '/task/taskInfo/mustCancelTask',
    question:
      '强制撤回无需负责人同意，且会直接删除该任务：检查项、进展与附件一并移除，仅日志留快照，不可恢复。确定继续吗？',
    closes: true,
  },
}

/** Automated tasks have buttons of their own, partly by the same names. */
export const AUTO_POSTS: Record<string, Post> = {
  delete: { path: '/task/autoTask/delete', question: '确认要删除该自动化任务？', closes: true },
  auditComplete: { path: '/task/autoTask/pass' },
  pause: { path: '/task/autoTask/disableTask', question: '确认停止执行该自动化任务？' },
  start: { path: '/task/autoTask/enableTask', question: '确认开始执行该自动化任务？' },
  execute: { path: '/task/autoTask/executeTask', question: '确认手动执行该自动化任务吗？？' },
  repeat: { path: '/task/autoTask/repeat', question: '您确定要重发该任务吗' },
}

/** What can become of a task that the initiator takes back before anybody has begun. */
export const WITHDRAWALS: (Post & { name: string })[] = [
  {
    name: '存放便签',
    path: '/task/taskInfo/cancel',
    question: '撤回后任务内容会转存为便签继续保存，原任务从工作台消失，并在一天后被彻底删除。确定存放至便签吗？',
    closes: true,
  },
  {
    name: '直接删除',
    path: '/task/taskInfo/delete',
    question: '直接删除不保留便签，任务从工作台消失并在一天后被彻底删除，不可恢复。确定直接删除吗？',
    closes: true,
  },
]
