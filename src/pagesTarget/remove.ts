import { deleteTarget } from '@/api/target'
import { publishLocalBusinessUpdate } from '@/common/businessUpdate'
import { cover, showModal, toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { store } from '@/store'
import { OFFLINE, updatesOf } from './keyResult/operations'

/** Asks first; `done` hears that the target is gone. */
export async function removeTarget(id: string, done: () => unknown) {
  if (!(await showModal({ title: '提示', content: '您确定要删除该目标吗？' }))) return
  const { statusCode, msg } = await cover(outcomeOf(deleteTarget({ id }), OFFLINE), '正在删除...')
  toast(msg)
  if (statusCode !== 100) return
  publishLocalBusinessUpdate({ ...updatesOf(id), module: 'delete', operatorId: store.userInfo?.userId })
  setTimeout(done, 500)
}
