/*
 * Fits the disk's rights, wording and service calls into one `Sharing` object. `load` and `add`
 * reshape the answers they get, while changing and cancelling go straight to the service
 * functions.
 */
import { cancelShare, editAuth, getShareUserList, setShareUser } from '@/api/disk'
import type { Sharing } from '@/common/sharing'

/** How people share what lies on their disk. */
export const DISK: Sharing = {
  rights: [
    { right: 'isPermitEdit', text: '可编辑' },
    { right: 'isPermitDelete', text: '可删除' },
    { right: 'isPermitDown', text: '可下载' },
  ],
  order: ['isPermitDelete', 'isPermitDown', 'isPermitEdit'],
  sumsUp: true,
  title: '共享权限',
  short: true,
  page: '/pagesDisk/shareSetting',
  async load({ id }) {
    const answer = await getShareUserList(id)
    // The first one is whose disk it is.
    return { ...answer, data: answer.data?.map((one, at) => ({ ...one, isCreater: at === 0 })) }
  },
  async add(sent) {
    const answer = await setShareUser(sent)
    // Only code 100 gets the fixed message; a refusal keeps the service's own.
    return answer.statusCode === 100 ? { ...answer, msg: '设置成功' } : answer
  },
  change: editAuth,
  cancel: cancelShare,
  question: '你确定要取消共享吗',
}
