import { operate } from '@/api/scoreApply'
import { BusinessType, onBusinessUpdate } from '@/common/businessUpdate'
import type { Operated, Operation, OperationButton, Operations } from '@/common/operations'
import type { ReasonRequest } from '@/common/reasonForm'
import { useEvent } from '@/platform/events'
import '../events'

const RED = '#fc6f6f'
const GREEN = '#58c4bd'

const refusal = (wanted: Pick<ReasonRequest, 'type' | 'msg' | 'remark'>): Operation => ({
  icon: 'close',
  color: RED,
  reason: { ...wanted, isMust: true },
})

/** What becomes of an application, by the names of the service's buttons. */
export const OPERATIONS: Operations<Operated> = {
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
  pass: ({ id }) => ({ icon: 'check', color: GREEN, post: () => operate('audit', id), isStep: true }),
  noPass: refusal({ type: 'noPassScoreApply', msg: '驳回', remark: '原因' }),
  confirm: ({ id }) => ({
    icon: 'check',
    color: GREEN,
    question: '您确定要确认该申请吗？',
    post: () => operate('confirm', id),
    isStep: true,
  }),
  refuse: refusal({ type: 'complainScoreApply', msg: '申诉', remark: '理由' }),
  force: refusal({ type: 'forceScoreApply', msg: '强制执行', remark: '理由' }),
}

/** On a page of its own, what moves the record on looks like every main button of the app. */
export const forPage = (buttons: OperationButton[]) => buttons.map((one) => (one.isStep ? { ...one, style: {} } : one))

/** Hears of what colleagues do with applications, since a message tells of it, and of new ones. */
export function onColleagues(follow: () => unknown) {
  useEvent('scoreApplyAfter', follow)
  onBusinessUpdate({ businessType: BusinessType.message }, follow, follow)
}
/** Hears of the user's own steps too. */
export function onApplicationChange(follow: () => unknown) {
  useEvent('scoreApplyListRefresh', follow)
  onColleagues(follow)
}
