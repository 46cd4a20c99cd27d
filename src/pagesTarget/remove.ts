import { deleteTarget } from '@/api/target'
import { publishLocalBusinessUpdate } from '@/common/businessUpdate'
import { operate } from '@/common/operations'
import { answerOf } from '@/service/request'
import { store } from '@/store'
import { OFFLINE, updatesOf } from './keyResult/operations'

async function remove(id: string) {
  const answer = await answerOf(deleteTarget({ id }), OFFLINE)
  if (answer.statusCode === 100)
    publishLocalBusinessUpdate({ ...updatesOf(id), module: 'delete', operatorId: store.userInfo?.userId })
  return answer
}

/** Asks first. The target's page then closes by itself, or is brought up to date by `renew`. */
export const removeTarget = (id: string, renew: () => unknown) =>
  operate(
    id,
    { question: '您确定要删除该目标吗？', post: () => remove(id), doing: '正在删除...', closes: true },
    { done: (gone) => gone || renew() },
  )
