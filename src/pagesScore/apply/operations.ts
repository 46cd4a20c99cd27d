import { type Application, getDetail, operate } from '@/api/scoreApply'
import { asRead } from '@/common/asRead'
import { onBusinessUpdate } from '@/common/businessUpdate'
import type { Operated, OperationButton, Operations } from '@/common/operations'
import { useEvent } from '@/platform/events'
import '../events'

const RED = '#fc6f6f'
const GREEN = '#58c4bd'

/** Passes an application, or confirms it, for the points that the user has read. */
type Read = Operated & Partial<Application>
const grant = (how: 'audit' | 'confirm', application: Read) => {
  const { id } = application
  const load = () => getDetail({ id })
  return asRead(application, { 贡献: 'score', 贡献标准: 'action', 事件: 'detail', 备注: 'remark' }, load, () =>
    operate(how, id),
  )
}

/** What becomes of an application, by the names of the service's buttons. */
export const OPERATIONS: Operations<Read> = {
  delete: ({ id }) => ({
    icon: 'delete',
    color: RED,
    question: '您确定要删除该申请吗？',
    post: () => operate('Delete', id),
    closes: true,
  }),
  repeat: { icon: 'refresh', color: RED, reason: { type: 'scoreResend', remark: '原因', isMust: true }, isStep: true },
  filed: ({ id }) => ({
    icon: 'file-archive',
    color: GREEN,
    question: '您确定要将此贡献申请归档吗？',
    post: () => operate('filed', id),
  }),
  pass: (application) => ({ icon: 'check', color: GREEN, post: grant('audit', application), isStep: true }),
  noPass: {
    icon: 'close',
    color: RED,
    reason: { type: 'noPassScoreApply', msg: '驳回', remark: '原因', isMust: true },
  },
  confirm: (application) => ({
    icon: 'check',
    color: GREEN,
    question: '您确定要确认该申请吗？',
    post: grant('confirm', application),
    isStep: true,
  }),
  refuse: {
    icon: 'close',
    color: RED,
    reason: { type: 'complainScoreApply', msg: '申诉', remark: '理由', isMust: true },
  },
  force: {
    icon: 'close',
    color: RED,
    reason: { type: 'forceScoreApply', msg: '强制执行', remark: '理由', isMust: true },
  },
}

/** On a page of its own, what moves the record on looks like every main button of the app. */
export const forPage = (buttons: OperationButton[]) => buttons.map((one) => (one.isStep ? { ...one, style: {} } : one))

/** Hears of what colleagues do with applications, since a message tells of it, and of new ones. */
export function onColleagues(follow: () => unknown) {
  useEvent('scoreApplyAfter', follow)
  onBusinessUpdate({ businessType: 0 }, follow, follow)
}
/** Hears of the user's own steps too. */
export function onApplicationChange(follow: () => unknown) {
  useEvent('scoreApplyListRefresh', follow)
  onColleagues(follow)
}
