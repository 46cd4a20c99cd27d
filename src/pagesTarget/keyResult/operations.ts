// What can be done with a key result, on its own page and in the target's list. Who may, the target's permission says.
import { deleteKeyResult, type KeyResultRecord } from '@/api/keyResult'
import type { OperateButton } from '@/api/task'
import { BusinessType, publishLocalBusinessUpdate } from '@/common/businessUpdate'
import { buttonsOf, type Operation, type Operations } from '@/common/operations'
import { answerOf } from '@/service/request'
import { store } from '@/store'

export const OFFLINE = '网络异常，请稍后重试'
export const UNLOADED = '加载出错请重试!'

/** How the service calls a target when it tells of a change; those of its key results are changes of the target. */
export const updatesOf = (targetId = '') => ({ businessType: BusinessType.target, businessId: targetId })
/** The target's open pages load again. */
export const tellTarget = (targetId = '') =>
  publishLocalBusinessUpdate({ ...updatesOf(targetId), module: 'target', operatorId: store.userInfo?.userId })

export const removalOf = (id: string, targetId?: string): Operation => ({
  question: '您确定要删除该关键结果吗?',
  async post() {
    const answer = await answerOf(deleteKeyResult({ id, targetId }), OFFLINE)
    if (answer.statusCode === 100) tellTarget(targetId)
    return answer
  },
  doing: '正在删除...',
  closes: true,
})

/** Where a key result belongs, as its pages are told. */
export interface Place {
  targetId?: string
  /** 2: what people report is added to what is reached. */
  keyResultProgressUpdateMode?: string | number
}

const operations = ({ targetId, keyResultProgressUpdateMode }: Place): Operations<KeyResultRecord> => ({
  progress: ({ id: keyResultId }) => ({
    page: '/pagesTarget/keyResult/addProgress',
    query: { targetId, keyResultId, keyResultProgressUpdateMode },
    isStep: true,
  }),
  push: ({ id: keyResultId }) => ({
    page: '/pagesTarget/keyResult/intelligentPush',
    query: { targetId, keyResultId },
  }),
  edit: ({ id: keyResultId }) => ({ page: '/pagesTarget/keyResult/add', query: { targetId, keyResultId } }),
  delete: ({ id }) => removalOf(id, targetId),
})

const BUTTONS: OperateButton[] = [
  { name: 'progress', title: '更新进度', icon: 'progress' },
  { name: 'push', title: '智能推进', icon: 'automation' },
  { name: 'edit', title: '编辑', icon: 'edit' },
  { name: 'delete', title: '删除', icon: 'delete', color: 'var(--bad)' },
]
/** `done` brings the page up to date after a removal, also after one that was refused. */
export const buttonsFor = (keyResult: KeyResultRecord, place: Place, done: (gone: boolean) => unknown) =>
  buttonsOf({ ...keyResult, operateBtns: BUTTONS }, operations(place), { done })
