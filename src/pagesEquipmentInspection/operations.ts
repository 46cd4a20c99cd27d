// What the buttons of an inspection do.
import type { InspectionTask, TaskAsked } from '@/api/equipmentInspection'
import * as inspectionApi from '@/api/equipmentInspection'
import type { Operation, Operations } from '@/common/operations'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope } from '@/service/request'
import { REASONS } from './reasons'

/**
 * Looked up by the names of `REASONS`; `complete` needs no entry, as it is shown as a step.
 */
const ICONS: Record<string, string> = {
  cancelApply: 'undo',
  cancelTaskNoPass: 'close-circle',
  auditNoPass: 'close-circle',
  auditAppeal: 'feedback',
  resultAppeal: 'feedback',
  resultAppealNoPass: 'close-circle',
}

/**
 * Builds the operations of one inspection, keyed by name: forms open a page, the others ask a
 * question and then post. All of them carry the id of `asked`.
 */
export function operationsFor(asked: TaskAsked): Operations<InspectionTask> {
  const query = { taskId: asked.id }
  // For answers that need nothing but a yes: `post` is handed in as a function and called with the
  // task's id only when the operation itself is posted.
  const approval = (question: string, doing: string, post: (data: { id: string }) => Promise<Envelope>): Operation => ({
    question,
    doing,
    isStep: true,
    post: () => post({ id: asked.id }),
  })
  // Each key of `REASONS` is the name of the operation and the last part of its page's path at
  // once, so a new key needs a page of that name.
  const forms = Object.keys(REASONS).map((name) => {
    const page = `/pagesEquipmentInspection/operate/${name}` as PagePath
    const step = name === 'complete' ? ({ isStep: true } as const) : { icon: ICONS[name] }
    // A form is a function of the inspection, which is handed on to the page as `given`; `submit`
    // below passes the query alone.
    return [name, (given: InspectionTask) => ({ page, query, given, ...step })] as const
  })
  // The forms are spread first, so an operation written out below would win over a form of the
  // same name.
  return {
    ...Object.fromEntries(forms),
    submit: { page: '/pagesEquipmentInspection/operate/submit', query, isStep: true },
    cancelSubmit: {
      icon: 'undo',
      question: '是否取消提交?',
      post: () => inspectionApi.taskCancelSubmit({ id: asked.id }),
      doing: '正在取消...',
    },
    abort: {
      icon: 'stop',
      question: '您确定要终止本次巡检?',
      post: () => inspectionApi.taskAbort({ id: asked.id }),
      doing: '正在终止...',
      closes: true,
    },
    cancelTaskPass: approval('您确定通过撤销申请?', '正在通过...', inspectionApi.taskCancelPass),
    auditPass: approval('您确定通过本次巡检?', '正在通过...', inspectionApi.taskSubmitPass),
    taskConfirmSubmitRejected: approval(
      '您确认不通过巡检结果吗?',
      '正在确认...',
      inspectionApi.taskConfirmSubmitRejected,
    ),
    superintendentConfirm: approval('您确认接受本次巡检结果吗?', '正在确认...', inspectionApi.taskConfirmResult),
    resultAppealPass: approval('您确认通过申诉吗?', '正在确认...', inspectionApi.taskResultAppealPass),
  }
}
