/*
 * Offers the buttons of a reward task and carries out a claim. A press on `get` runs through
 * `getReward` to `claim`, which reports to `done` first and closes the page a second later.
 * `claiming` is shared by the whole module and holds a task's id until all of that has ended.
 */
import { cover, toast } from '@/platform/dialogs'
import { closePage, topPage } from '@/platform/pages/stack'
import { outcomeOf, request } from '@/service/request'
import { type After, buttonsOf, type Operated, type Operations } from '../operations'
import { wait } from '../submit'

type Done = (refused: boolean) => unknown

async function claim(id: string, done?: Done) {
  // Remembered before the request, since another page may be on top by the time the answer comes.
  const page = topPage()
  const sent = cover(request('/task/rewardTask/get', { data: { id } }), '正在领取...')
  const { statusCode, msg, isUnheard } = await outcomeOf(sent)
  toast(msg)
  // Without an answer `done` is told only if the claim may have got through.
  if (statusCode === 0 && !isUnheard) return
  done?.(statusCode !== 100)
  if (statusCode !== 100) return
  await wait(1000)
  await closePage(page)
}
const claiming = new Set<string>()
/**
 * Claims a reward task for the user. If the claim is accepted, the page that offered the task closes. Until the claim
 * has ended, another tap does nothing.
 */
export async function getReward({ id }: { id: string }, done?: Done) {
  if (claiming.has(id)) return
  claiming.add(id)
  // `finally` frees the id after a failure too, so the user can try again.
  await claim(id, done).finally(() => claiming.delete(id))
}

export const REWARD: Operations<Operated> = {
  cancelDelete: {
    icon: 'undo',
    color: '#fc6f6f',
    question: '确定将悬赏任务撤回吗？',
    post: '/task/rewardTask/cancel',
  },
  get: ({ id }) => ({
    icon: 'check-circle',
    color: '#58c4bd',
    isStep: true,
    run: ({ done }) => getReward({ id }, (refused) => done?.(false, refused)),
  }),
}

export const getRewardOperateAction = (task: Operated, done?: After['done']) => buttonsOf(task, REWARD, { done })
