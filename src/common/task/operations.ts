// The buttons that the service grants with a task, ready to be shown and pressed.
import { getDetail, type OperateButton, star } from '@/api/task'
import { cancelTaskInit } from '@/api/taskOperate'
import { showActionSheet, showModal, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { answerOf, request } from '@/service/request'
import { menuIconClass } from '../iconClass'
import { toTaskDetail } from '../mapp/navigation'
import { openReasonForm } from '../reasonForm'
import { closeTask, refreshTask } from './events'
import { AUTO_POSTS, type Operated, PAGES, POSTS, type Post, WITHDRAWALS } from './operationTable'

export interface TaskActionButton {
  name: string
  text: string
  /** A class, or nothing. */
  icon: string
  style: { backgroundColor?: string }
  func?: () => unknown
}

const sure = (content: string) => showModal({ title: '提示', content })

/** Posts the record's id, tells the user what came of it, and promises whether it was accepted. */
export async function confirmFun(task: Operated, { path, question }: Post, loadingText = '') {
  const text = typeof question === 'function' ? question(task) : question
  if (text !== undefined && !(await sure(text))) return false
  const { statusCode, msg } = await answerOf(request(path, { data: { id: task.id } }, loadingText))
  toast(msg)
  return statusCode === 100
}

async function run(task: Operated, post: Post) {
  if (await confirmFun(task, post)) (post.closes ? closeTask : refreshTask)(task.id)
}

/** An executor who has begun must agree; until then the initiator decides what becomes of the task. */
async function withdraw(task: Operated) {
  const { id } = task
  const { statusCode, msg, data } = await answerOf(cancelTaskInit({ id, isEdit: false }, ''))
  if (statusCode === 0) return toast('撤回初始化失败，请重试')
  if (statusCode !== 100) return toast(msg || '撤回初始化失败')
  if (typeof data?.isNeedApply !== 'boolean') return toast('撤回初始化返回异常，请重试')
  if (data.isNeedApply) return openPage('/pagesTask/operate/cancelTask', { id })
  const choice = WITHDRAWALS[await showActionSheet(WITHDRAWALS.map(({ name }) => name))]
  if (choice) await run(task, choice)
}

/** Starts a new task as a copy of this one. */
const openCopy = (task: object) => openPage('/pagesTask/add/add', { copyTask: 1 }, task)

const openDetail = ({ id }: Operated) => toTaskDetail(id)

const FLOWS: Record<string, (task: Operated) => unknown> = {
  cancelDelete: withdraw,
  async toReward(task) {
    if (await sure('您确定要将该任务转为悬赏任务吗？'))
      await openPage('/pagesTask/add/add', { toReward: 1, tId: task.id }, task)
  },
  async copy({ id }) {
    const { statusCode, msg, data } = await answerOf(getDetail({ id }, ''))
    if (statusCode === 100) await openCopy(data)
    else toast(msg)
  },
  async star({ id }) {
    const { statusCode, msg } = await answerOf(star({ id }, ''))
    toast(msg)
    if (statusCode === 100) refreshTask(id)
  },

  // Only the task's own page can do these. It puts its own actions in their place; elsewhere they lead there.
  recoveryExecute: openDetail,
  auditSettings: openDetail,
  setLandmark: openDetail,
  relationTarget: openDetail,
  relationProject: openDetail,
  workingHours: openDetail,
  'pre-task': openDetail,
  'post-task': openDetail,
}

function actionOf(name: string): ((task: Operated) => unknown) | undefined {
  const page = PAGES[name]
  if (page) return (task) => openPage(...page(task))
  const post = POSTS[name]
  return post ? (task) => run(task, post) : FLOWS[name]
}

/** Where a button doesn't read as the service words it. */
const LOOKS: Record<string, (task: Operated, given: OperateButton) => Partial<OperateButton>> = {
  star: ({ isStar }) => (isStar ? { title: '取消关注', icon: 'heart-fill' } : { title: '关注', icon: 'heart' }),
  setLandmark: ({ isLandmark }) => ({ title: isLandmark ? '取消里程碑' : '设置里程碑' }),
  passHang: (_, { title }) => ({ title: title || '同意' }),
}

function build(task: Operated, given: OperateButton, func?: () => unknown): TaskActionButton {
  const { name, title, icon, color } = { ...given, ...LOOKS[given.name]?.(task, given) }
  return { name, text: title, icon: menuIconClass(icon), style: { backgroundColor: color }, func }
}

/** "EditReason_" buttons change a request of the user's own; the banner that shows the request opens them. */
const isEditReason = (name: string) => name.includes('EditReason_')

function buttonOf(task: Operated, given: OperateButton) {
  if (isEditReason(given.name)) return build(task, { ...given, color: '#6a89e4' })
  const action = actionOf(given.name)
  return action ? build(task, given, () => action(task)) : []
}

/** After a success, `done` hears 1, or -1 when the task is gone. */
function autoButtonOf(task: Operated, given: OperateButton, done?: (result: 1 | -1) => unknown) {
  const { id } = task
  if (given.name === 'overrule') {
    const form = { type: 'overruleAutoTask', msg: '审批不通过', remark: '原因', isMust: true } as const
    return build(task, given, () => openReasonForm({ ...form, businessId: id }))
  }
  const post = AUTO_POSTS[given.name]
  if (!post) return []
  return build(task, given, async () => {
    if (await confirmFun(task, post)) done?.(post.closes ? -1 : 1)
  })
}

/**
 * In the order of the service; names that the app doesn't know are left out. Ordinary tasks tell open pages of a change
 * by themselves, automated ones tell `done`.
 */
export const getOperateAction = (task: Operated, done?: (result: 1 | -1) => unknown): TaskActionButton[] =>
  (task.operateBtns ?? []).flatMap((given) =>
    task.cycleType ? autoButtonOf(task, given, done) : buttonOf(task, given),
  )
