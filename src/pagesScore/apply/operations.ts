import { type Application, getDetail, operate } from '@/api/scoreApply'
import { type Agreed, asRead } from '@/common/asRead'
import { BusinessType, onBusinessUpdate } from '@/common/businessUpdate'
import type { Operated, Operation, OperationButton, Operations } from '@/common/operations'
import type { ReasonRequest } from '@/common/reasonForm'
import { useEvent } from '@/platform/events'
import type { Envelope } from '@/service/request'
import '../events'

const RED = '#fc6f6f'
const GREEN = '#58c4bd'

type Read = Operated & Partial<Application>
const READ: Agreed<Read> = {
  贡献: 'score',
  贡献标准: 'action',
  事件: 'detail',
  备注: 'remark',
  理由: 'noPassReason',
}
/** A step with the points that the user has read, and why they were rejected or appealed against. */
const withRead = (application: Read, post: () => Promise<Envelope>) =>
  asRead(application, READ, () => getDetail({ id: application.id }), post)
const grant = (how: 'audit' | 'confirm', application: Read) => withRead(application, () => operate(how, application.id))

const refusal =
  (wanted: Pick<ReasonRequest, 'type' | 'msg' | 'remark'>) =>
  (application: Read): Operation => ({
    icon: 'close',
    color: RED,
    reason: { ...wanted, isMust: true, guard: (post) => withRead(application, post) },
  })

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
  noPass: refusal({ type: 'noPassScoreApply', msg: '驳回', remark: '原因' }),
  confirm: (application) => ({
    icon: 'check',
    color: GREEN,
    question: '您确定要确认该申请吗？',
    post: grant('confirm', application),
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
