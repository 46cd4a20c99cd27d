// What people have written on the way of an inspection, and in which of its states that is shown.
import type { InspectionReason, InspectionTask } from '@/api/equipmentInspection'
import { Status } from './status'

/**
 * The name is the stem of two fields of the task: 'cancel' reads cancelAttachs and cancelReason.
 */
type Said = [name: InspectionReason, files: string, text: string]
const WITHDRAWN: Said[] = [['cancel', '撤回附件', '撤回原因']]
const SAID: Record<number, Said[]> = {
  [Status.running]: [
    ['cancelRejected', '驳回撤回申请附件', '驳回撤回申请原因'],
    ['resultAppealPass', '结果申诉附件', '结果申诉原因'],
  ],
  [Status.cancelAsked]: WITHDRAWN,
  [Status.refused]: [['submitRejected', '巡检不通过附件', '巡检不通过原因']],
  [Status.refusalAppealed]: [['auditAppeal', '申诉附件', '申诉原因']],
  [Status.toConfirm]: [['resultAppealRejected', '结果申诉驳回附件', '结果申诉驳回原因']],
  [Status.resultAppealed]: [['resultAppeal', '申诉附件', '申诉原因']],
  [Status.finished]: [['completed', '完成附件', '完成备注']],
  [Status.cancelled]: WITHDRAWN,
}
/**
 * A state without an entry, such as inAudit or toRepair, gives an empty list. Where an entry
 * exists but nothing was written, its title still comes, with no files and an empty text.
 */
export const saidIn = (task: InspectionTask) =>
  (SAID[task.status] ?? []).map(([name, files, text]) => ({
    files: { title: files, list: task[`${name}Attachs`] ?? [] },
    text: { title: text, content: task[`${name}Reason`] ?? '' },
  }))
