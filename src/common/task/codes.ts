// The service's numbers for tasks, and the options that lists, filters and forms offer for them.

export enum Status {
  toConfirm = 0,
  running = 1,
  inReview = 2,
  finished = 3,
  refused = 4,
  failedReview = 7,
  suspended = 8,
  relayed = 9,
  toSend = 10,
  appealed = 13,
  redoAsked = 16,
  inApproval = 18,
  toStart = 22,
  paused = 23,
}

export enum TaskType {
  automated = 1,
  collaboration = 2,
  project = 3,
  reward = 4,
}

/** The roles that people have in a task. `formatRole` gives their names. */
export enum Role {
  initiator = 0,
  executor = 1,
  participant = 2,
  approver = 3,
  relayer = 4,
  relayReceiver = 5,
  projectCreator = 6,
  projectOwner = 7,
  relayApprover = 8,
  checker = 9,
  projectMember = 10,
  noteUser = 11,
}

export enum CheckerType {
  process = 1,
  result = 2,
}

/** What an executor asks the initiator to change. */
export enum ChangeRequest {
  score = 3,
  closingTime = 5,
  checkItems = 6,
  confidenceIndicator = 8,
}

/** The numbers of a task's fields for `taskSingleEdit`, with what `content` holds. */
export enum Field {
  title = 1,
  /** URI-encoded HTML. */
  content = 2,
  /** JSON of `score`, `difficulty` and `workingHoursData`. */
  score = 3,
  priority = 4,
  closingTime = 5,
  /** JSON of a `CheckItemChange`. */
  checkItems = 6,
  executor = 7,
  /** JSON of the ids, as for all lists below. */
  participants = 8,
  /** The id `guid` removes the checker. */
  checker = 18,
  group = 19,
  /** An empty text takes the task out of its project. */
  project = 20,
  /** Sent without `content`: removes the delegated checker. */
  delegateChecker = 21,
  completeAttachment = 44,
  customFields = 45,
  target = 48,
  keyResults = 49,
  /** Sent without `content`: sets or removes the milestone. */
  landmark = 50,
  workingHours = 51,
  preTasks = 52,
  postTasks = 53,
  difficulty = 54,
  removePreTask = 57,
  removePostTask = 58,
}

/** The `newTaskType` of a task that the service issues again and again, for the page "新建任务". */
export const RECURRING = 2

/** In filters, this value stands for any. */
export const ANY = -100

export const TASK_CLASSES = [
  { value: ANY, label: '全部任务' },
  { value: 1, label: '待我操作' },
  { value: 2, label: '我负责的' },
  { value: 3, label: '我参与的' },
]

export const STATUS_FILTERS = [
  { value: ANY, label: '所有状态' },
  { value: Status.toConfirm, label: '待确认' },
  { value: Status.running, label: '执行中' },
  { value: Status.inReview, label: '待审核' },
  { value: Status.toSend, label: '待发送' },
  { value: Status.suspended, label: '挂起' },
  { value: Status.toStart, label: '待开始' },
  { value: Status.paused, label: '暂停' },
]

export const DEADLINE_FILTERS = [
  { value: ANY, label: '全部' },
  { value: 1, label: '今日内' },
  { value: 2, label: '明日内' },
  { value: 3, label: '三天内' },
  { value: 4, label: '本周内' },
  { value: 5, label: '本月内' },
]

export const TYPE_FILTERS = [
  { value: 0, label: '全部任务' },
  { value: TaskType.collaboration, label: '协作任务' },
  { value: TaskType.project, label: '项目任务' },
  { value: TaskType.reward, label: '悬赏任务' },
  { value: TaskType.automated, label: '自动化任务' },
]

export const CHECKER_TYPES = [
  { value: CheckerType.process, label: '过程检查' },
  { value: CheckerType.result, label: '结果审核' },
]
