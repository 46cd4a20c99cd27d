// What people have written on the way of an inspection, and in which of its states that is shown.
import type { InspectionReason, InspectionTask } from '@/api/equipmentInspection'

type Said = [name: InspectionReason, files: string, text: string]
const WITHDRAWN: Said[] = [['cancel', '撤回附件', '撤回原因']]
const SAID: Record<number, Said[]> = {
  1: [
    ['cancelRejected', '驳回撤回申请附件', '驳回撤回申请原因'],
    ['resultAppealPass', '结果申诉附件', '结果申诉原因'],
  ],
  2: WITHDRAWN,
  4: [['submitRejected', '巡检不通过附件', '巡检不通过原因']],
  5: [['auditAppeal', '申诉附件', '申诉原因']],
  6: [['resultAppealRejected', '结果申诉驳回附件', '结果申诉驳回原因']],
  7: [['resultAppeal', '申诉附件', '申诉原因']],
  9: [['completed', '完成附件', '完成备注']],
  10: WITHDRAWN,
}
export const saidIn = (task: InspectionTask) =>
  (SAID[task.status] ?? []).map(([name, files, text]) => ({
    files: { title: files, list: task[`${name}Attachs`] ?? [] },
    text: { title: text, content: task[`${name}Reason`] ?? '' },
  }))
