// Who may do what with a task, by its state. What the service shows and what it accepts both follow this table.
import type { OperateButton } from '../../src/api/task'
import { Status } from './codes'
import type { Step, Task } from './task'

/**
 * One person may hold several of these at once, as when the creator is also the executor; partsOf
 * collects them and stepsFor joins what each may do.
 */
export type Part = 'creator' | 'executor' | 'approver' | 'author' | 'receiver' | 'askedChecker' | 'checker'

/**
 * A part's value is a list of button names with one space between them, since stepsFor splits it
 * at that space. A part left out gets no steps from the state.
 */
interface State extends Partial<Record<Part, string>> {
  status: number
  /** Waits for an answer to one of these. */
  asked?: Step['kind'][]
}

/**
 * Several entries may share a status: running has four and suspended two. Those with asked apply
 * only while such a request is open, so a status that has them also needs one entry without asked
 * to fall back on. No kind stands in two entries, which keeps the choice independent of their
 * order.
 */
export const STATES = {
  toSend: { status: Status.toSend, creator: 'send cancelDelete' },
  inApproval: { status: Status.inApproval, creator: 'urge', approver: 'pass noPass', author: 'EditReason_noPass' },
  toConfirm: { status: Status.toConfirm, creator: 'urge toReward cancelDelete', executor: 'receive refuse relay' },
  refused: { status: Status.refused, creator: 'repeat cancelDelete', executor: 'EditReason_refuse' },
  relayed: {
    status: Status.relayed,
    creator: 'relayPass relayNoPass',
    executor: 'cancelRelay',
    receiver: 'relayReceive relayRefuse',
  },
  toStart: { status: Status.toStart, creator: 'mustCancel', executor: 'start' },
  paused: { status: Status.paused, creator: 'mustCancel', executor: 'recoveryExecute' },
  changeAsked: {
    status: Status.running,
    asked: ['exeScore', 'exeClosingTime', 'exeCheckItems', 'exeIndicator'],
    creator: 'exeEditPass exeEditNoPass',
    executor: 'exeCancelEdit EditReason_exeScore EditReason_exeClosingTime',
  },
  hangAsked: {
    status: Status.running,
    asked: ['hang'],
    creator: 'passHang noPassHang',
    executor: 'cancelHang EditReason_hang',
  },
  cancelAsked: {
    status: Status.running,
    asked: ['cancelTask'],
    creator: 'EditReason_cancelTask',
    executor: 'cancelTaskPass cancelTaskNoPass',
  },
  running: {
    status: Status.running,
    creator: 'urge cancelDelete decompose',
    executor: 'complete submitProceed confidenceIndicator pause hang relay decompose',
    askedChecker: 'checkerPass checkerNoPass',
  },
  restartAsked: {
    status: Status.suspended,
    asked: ['hangFiringApply'],
    creator: 'hangFiringApplyPass hangFiringApplyNoPass',
    executor: 'cancelHangFiringApply EditReason_hangFiringApply',
  },
  suspended: { status: Status.suspended, creator: 'mustToDo', executor: 'hangFiringApply' },
  inReview: { status: Status.inReview, creator: 'urge', checker: 'judgeTask overrule' },
  failedReview: { status: Status.failedReview, executor: 'confBack taskComplain', checker: 'EditReason_overrule' },
  appealed: { status: Status.appealed, executor: 'EditReason_taskComplain', checker: 'judgeTask overrule' },
  finished: { status: Status.finished, creator: 'changeToIng' },
  redoAsked: {
    status: Status.redoAsked,
    creator: 'cancelToIng EditReason_changeToIng',
    executor: 'confDoTask exeComplain',
  },
} satisfies Record<string, State>
/**
 * The exact keys survive because the table is checked with satisfies; a plain annotation as
 * Record<string, State> would widen this to string.
 */
export type StateName = keyof typeof STATES

const ALWAYS = ['star', 'copy', 'share']
/**
 * These stand only with the creator, and only while the task is running or waits to start; see
 * buttonsFor.
 */
const OF_CREATOR = 'setLandmark relationProject relationTarget pre-task post-task workingHours auditSettings'.split(' ')

/** Names by their colour, each with its title and icon. */
const LOOKS: Record<string, Record<string, [title: string, icon: string]>> = {
  '#4892e1': {
    send: ['发送', 'send'],
    receive: ['接收', 'check-circle'],
    relayReceive: ['接收', 'check-circle'],
    pass: ['审批通过', 'check-circle'],
    relayPass: ['同意转发', 'check-circle'],
    repeat: ['重发', 'redo'],
    start: ['开始执行', 'play'],
    recoveryExecute: ['恢复执行', 'play'],
    complete: ['完成任务', 'check-circle'],
    checkerPass: ['接受审核', 'check-circle'],
    exeEditPass: ['同意修改', 'check-circle'],
    passHang: ['同意', 'check-circle'],
    cancelTaskPass: ['同意撤回', 'check-circle'],
    hangFiringApplyPass: ['同意启动', 'check-circle'],
    judgeTask: ['审核', 'review'],
    checkTask: ['检查', 'inspect'],
    confBack: ['查看并确认', 'eye'],
    confDoTask: ['确认重做', 'redo'],
    confirm: ['确认变更', 'check-circle'],
  },
  '#19be6b': {
    submitProceed: ['提交进展', 'progress'],
    decompose: ['分解', 'tree'],
    toReward: ['转为悬赏', 'points'],
    hangFiringApply: ['申请启动', 'play'],
    mustToDo: ['强制激活', 'play'],
    changeToIng: ['激活重做', 'redo'],
    CreConfirmRebut: ['同意重做', 'redo'],
    examToIng: ['审批重做', 'review'],
    star: ['关注', 'heart'],
    copy: ['复制', 'copy'],
    share: ['分享', 'share'],
    setLandmark: ['设置里程碑', 'milestone'],
    relationProject: ['关联项目', 'project'],
    relationTarget: ['关联目标', 'target'],
    workingHours: ['预计工时', 'worktime-setting'],
    auditSettings: ['完成要求', 'setting'],
    'pre-task': ['前置任务', 'layer-up'],
    'post-task': ['后置任务', 'forward'],
  },
  '#f39c12': {
    urge: ['提醒', 'reminder'],
    relay: ['转发', 'forward'],
    confidenceIndicator: ['挂灯', 'warning'],
    pause: ['暂停', 'pause'],
    hang: ['申请挂起', 'lock'],
    taskComplain: ['申诉', 'feedback'],
    exeComplain: ['申诉', 'feedback'],
    cancelRelay: ['撤销转发', 'undo'],
    cancelHang: ['取消挂起', 'undo'],
    cancelHangFiringApply: ['取消启动申请', 'undo'],
    cancelToIng: ['取消重做', 'undo'],
    exeCancelEdit: ['撤销申请', 'undo'],
    creCancelTaskToIng: ['取消重做申请', 'undo'],
    exeCancelTaskToIng: ['撤销申诉', 'undo'],
  },
  '#ff5555': {
    cancelDelete: ['撤回', 'withdraw'],
    cancelTask: ['申请撤回', 'withdraw'],
    mustCancel: ['强制撤回', 'delete'],
    refuse: ['拒收', 'close-circle'],
    relayRefuse: ['拒收', 'close-circle'],
    noPass: ['审批不通过', 'close-circle'],
    relayNoPass: ['不同意转发', 'close-circle'],
    checkerNoPass: ['拒绝审核', 'close-circle'],
    exeEditNoPass: ['不同意修改', 'close-circle'],
    noPassHang: ['不同意', 'close-circle'],
    cancelTaskNoPass: ['不同意撤回', 'close-circle'],
    hangFiringApplyNoPass: ['不同意启动', 'close-circle'],
    overrule: ['审核不通过', 'close-circle'],
  },
}
/**
 * Turns the table by colour into a lookup by name, so that urge gives its title, the icon reminder
 * and the colour #f39c12. A name listed under two colours would keep the later one.
 */
const BUTTONS = new Map(
  Object.entries(LOOKS).flatMap(([color, named]) =>
    Object.entries(named).map(([name, [title, icon]]) => [name, { name, title, icon, color }] as const),
  ),
)
/**
 * The EditReason_ names have no entry in LOOKS and get this common look, without a colour. So
 * would any other name that is missing there, which is why a new button needs its own entry.
 */
const buttonOf = (name: string): OperateButton => BUTTONS.get(name) ?? { name, title: '修改原因', icon: 'edit' }

/**
 * A running task whose step is of kind hang gives hangAsked; with a step of kind complete, or
 * none, it gives running. A status that no entry has gives undefined, and callers then find no
 * steps.
 */
export const stateOf = ({ status, step }: Task): State | undefined => {
  const states: State[] = Object.values(STATES).filter((one) => one.status === status)
  return states.find(({ asked }) => step && asked?.includes(step.kind)) ?? states.find(({ asked }) => !asked)
}

/** Not what was ended by force. */
export const isDone = ({ status, isStopped }: Task) => status === Status.finished && !isStopped
/**
 * The order of these keys is the order of a person's parts, and so of their buttons: what the
 * creator may do comes before what the executor may. Unset ids can be empty strings, so partsOf
 * also asks for a non-empty userId.
 */
const HOLDERS: Record<Part, (task: Task) => string | undefined> = {
  creator: (task) => task.creatorId,
  executor: (task) => task.executorId,
  approver: (task) => task.approverId,
  // Whoever wrote the task's current step, whatever other part they have. It changes as soon as
  // another step takes its place.
  author: (task) => task.step?.byId,
  receiver: (task) => task.relay?.toId,
  askedChecker: (task) => task.askedCheckerId,
  checker: (task) => task.checkerId,
}
/** Nobody but its initiator knows of a task that hasn't gone out yet. */
export const partsOf = (task: Task, userId: string) =>
  (Object.keys(HOLDERS) as Part[]).filter(
    (part) => userId && HOLDERS[part](task) === userId && (task.status !== Status.toSend || part === 'creator'),
  )

/** What the work consists of stands first, and goes on while some questions wait for their answer. */
const WORK = ['complete', 'submitProceed']
/**
 * A wish for other points or another indicator doesn't stop the work. One for another closing time
 * or other check items does, as do hang and cancelTask.
 */
const MEANWHILE: Step['kind'][] = ['exeScore', 'exeIndicator']

/** What the state lets this person do. A reason can be changed by who wrote it. */
export function stepsFor(task: Task, userId: string) {
  const state = stateOf(task)
  const parts = partsOf(task, userId)
  // True if the state waits for no answer, or if the open request is one of MEANWHILE.
  const isFree = !state?.asked || (!!task.step && MEANWHILE.includes(task.step.kind))
  const works = task.status === Status.running && parts.includes('executor') && isFree
  // An executor who asked for other points gets complete, submitProceed, exeCancelEdit and
  // EditReason_exeScore here, and EditReason_exeClosingTime, which the filter below drops because
  // the step is of another kind. In the plain running state the two names of WORK come twice, and
  // the Set keeps the first.
  const names = [...(works ? WORK : []), ...parts.flatMap((part) => state?.[part]?.split(' ') ?? [])]
  return [...new Set(names)]
    .filter(
      (name) => !name.startsWith('EditReason_') || (name.endsWith(`_${task.step?.kind}`) && task.step?.byId === userId),
    )
    .map((name) => (name === 'judgeTask' && task.checkerType === 1 ? 'checkTask' : name))
}

/**
 * Compared with what stepsFor returns, so both judgeTask and its other name checkTask must stand
 * here. Steps that are merely possible, such as urge or pause, don't count. The text runs over a
 * line break, hence the split at any whitespace.
 */
const WAITING = `send pass receive repeat relayPass relayReceive start recoveryExecute checkerPass exeEditPass passHang
cancelTaskPass hangFiringApplyPass judgeTask checkTask confBack confDoTask`.split(/\s/)
/** Whether the task can't go on without this person. */
export const waitsFor = (task: Task, userId: string) =>
  task.status !== Status.finished && stepsFor(task, userId).some((name) => WAITING.includes(name))

/** All buttons of a task; those that change a reason stand only with the request itself. */
export function buttonsFor(task: Task, userId: string): OperateButton[] {
  const steps = stepsFor(task, userId).filter((name) => !name.startsWith('EditReason_'))
  // Narrower than the part of creator: before the task is received, or once it is in review,
  // OF_CREATOR is left out.
  const isCreator = task.creatorId === userId && [Status.running, Status.toStart].includes(task.status)
  // The task's own extra names go only to people with a part in it. A stranger is left with
  // ALWAYS.
  const more = partsOf(task, userId).length ? task.more : []
  // The Set keeps the first place of a name that comes twice, so the steps of the state stay in
  // front.
  return [...new Set([...steps, ...more, ...(isCreator ? OF_CREATOR : []), ...ALWAYS])].map(buttonOf)
}
/**
 * Unlike buttonsFor, this keeps the EditReason_ names and adds nothing beyond the state's steps.
 */
export const answersFor = (task: Task, userId: string) => stepsFor(task, userId).map(buttonOf)
