import type { OperateButton } from '@/api/task'
import { toast } from '@/platform/dialogs'
import { closePage, topPage } from '@/platform/pages/stack'
import { answerOf, request } from '@/service/request'
import { wait } from '../submit'
import { confirmFun, type TaskActionButton } from './operations'

interface Reward {
  id: string
  operateBtns?: OperateButton[] | null
}
type Done = () => unknown

/** Claims a reward task for the user. Once the service has answered, the page that offered it closes. */
export async function getReward({ id }: Reward, done?: Done) {
  const page = topPage()
  const { statusCode, msg } = await answerOf(request('/task/rewardTask/get', { data: { id } }, '正在领取...'))
  toast(msg)
  if (statusCode === 100) done?.()
  if (statusCode === 0) return
  await wait(1000)
  await closePage(page)
}

const withdrawal = { path: '/task/rewardTask/cancel', question: '确定将悬赏任务撤回吗？' }

const BUTTONS: Record<string, { icon: string; color: string; run: (task: Reward, done?: Done) => unknown }> = {
  cancelDelete: {
    icon: 'qvi qvi-undo',
    color: '#fc6f6f',
    run: async (task, done) => (await confirmFun(task, withdrawal)) && done?.(),
  },
  get: { icon: 'qvi qvi-check-circle', color: '#58c4bd', run: getReward },
}

export const getRewardOperateAction = (task: Reward, done?: Done): TaskActionButton[] =>
  (task.operateBtns ?? []).flatMap(({ name, title: text }) => {
    const { icon = '', color, run } = BUTTONS[name] ?? {}
    return run ? { name, text, icon, style: { backgroundColor: color }, func: () => run(task, done) } : []
  })
