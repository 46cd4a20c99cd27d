// What can be done with a key result, on its own page and in the target's list. Who may, the target's permission says.
import { deleteKeyResult, type KeyResultRecord } from '@/api/keyResult'
import type { OperateButton } from '@/api/task'
import { BusinessType, publishLocalBusinessUpdate } from '@/common/businessUpdate'
import { buttonsOf, type Operations } from '@/common/operations'
import { cover, showModal, toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { store } from '@/store'

export const OFFLINE = '网络异常，请稍后重试'
export const UNLOADED = '加载出错请重试!'

/** How the service calls a target when it tells of a change; those of its key results are changes of the target. */
export const updatesOf = (targetId = '') => ({ businessType: BusinessType.target, businessId: targetId })
/** The target's open pages load again. */
export const tellTarget = (targetId = '') =>
  publishLocalBusinessUpdate({ ...updatesOf(targetId), module: 'target', operatorId: store.userInfo?.userId })

/** Asks first. Promises whether it is gone. */
export async function removeKeyResult(id: string, targetId?: string) {
  if (!(await showModal({ title: '提示', content: '您确定要删除该关键结果吗?' }))) return false
  const { statusCode, msg } = await cover(outcomeOf(deleteKeyResult({ id, targetId }), OFFLINE), '正在删除...')
  toast(msg)
  if (statusCode === 100) tellTarget(targetId)
  return statusCode === 100
}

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
  delete: ({ id }) => ({ run: async ({ done }) => (await removeKeyResult(id, targetId)) && done?.(true) }),
})

const BUTTONS: OperateButton[] = [
  { name: 'progress', title: '更新进度', icon: 'progress' },
  { name: 'push', title: '智能推进', icon: 'automation' },
  { name: 'edit', title: '编辑', icon: 'edit' },
  { name: 'delete', title: '删除', icon: 'delete', color: 'var(--bad)' },
]
/** `done` hears that it is gone. */
export const buttonsFor = (keyResult: KeyResultRecord, place: Place, done?: (gone: boolean) => unknown) =>
  buttonsOf({ ...keyResult, operateBtns: BUTTONS }, operations(place), { done })
