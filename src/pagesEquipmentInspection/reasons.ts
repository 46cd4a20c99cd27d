// The steps that take a remark and files, by the names of their buttons.
import * as inspectionApi from '@/api/equipmentInspection'

export const REASONS = {
  cancelApply: inspectionApi.taskCancelApply,
  cancelTaskNoPass: inspectionApi.taskCancelRejected,
  auditNoPass: inspectionApi.taskSubmitRejected,
  auditAppeal: inspectionApi.taskAuditAppeal,
  resultAppeal: inspectionApi.taskResultAppeal,
  resultAppealNoPass: inspectionApi.taskResultAppealRejected,
  complete: inspectionApi.taskComplete,
}
export type ReasonStep = keyof typeof REASONS
