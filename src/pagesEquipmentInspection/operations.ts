// What the buttons of an inspection do. What is approved is what was read.

import type { InspectionReason, InspectionTask, TaskAsked } from '@/api/equipmentInspection'
import * as inspectionApi from '@/api/equipmentInspection'
import type { OperateButton } from '@/api/task'
import { missing } from '@/common/answer'
import { type Agreed, asRead } from '@/common/asRead'
import type { Operation, Operations } from '@/common/operations'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope } from '@/service/request'
import { REASONS } from './reasons'

const RESULTS: Record<string, string> = { true: ' 通过', false: ' 不通过' }
type Post = (data: { id: string }) => Promise<Envelope>
/** Whoever agrees where nothing was said, agrees to that. */
const said = (key: 'issueName' | `${'issue' | InspectionReason}Reason`) => (task: Partial<InspectionTask>) =>
  task[key] || '无'
const READ: Agreed<InspectionTask> = {
  状态: 'statusStr',
  巡检结果: said('issueName'),
  巡检备注: said('issueReason'),
  检查项: ({ checkItemList }) => checkItemList?.map(({ name, pass }) => `${name}${RESULTS[String(pass)] ?? ''}`),
  撤回原因: said('cancelReason'),
  不通过原因: said('submitRejectedReason'),
  巡检申诉: said('auditAppealReason'),
  结果申诉: said('resultAppealReason'),
}
/** A step with the inspection that the user has read. Where it is over by now, the service says so: there is nothing to ask. */
export const withRead = (task: InspectionTask, asked: TaskAsked, step: string, post: () => Promise<Envelope>) =>
  asRead(
    task,
    READ,
    async () => {
      const answer = await inspectionApi.getTaskDetail(asked)
      const isOver = answer.statusCode === 100 && !answer.data.btnList?.some(({ name }) => name === step)
      return isOver ? missing<InspectionTask>('') : answer
    },
    post,
  )

const ICONS: Record<string, string> = {
  cancelApply: 'undo',
  cancelTaskNoPass: 'close-circle',
  auditNoPass: 'close-circle',
  auditAppeal: 'feedback',
  resultAppeal: 'feedback',
  resultAppealNoPass: 'close-circle',
}

export function operationsFor(asked: TaskAsked): Operations<InspectionTask> {
  const query = { taskId: asked.id }
  const approval =
    (question: string, doing: string, post: Post) =>
    (task: InspectionTask, { name }: OperateButton) =>
      ({
        question,
        doing,
        isStep: true,
        post: withRead(task, asked, name, () => post({ id: asked.id })),
      }) satisfies Operation
  const forms = Object.keys(REASONS).map((name) => {
    const page = `/pagesEquipmentInspection/operate/${name}` as PagePath
    const step = name === 'complete' ? ({ isStep: true } as const) : { icon: ICONS[name] }
    return [name, (given: InspectionTask) => ({ page, query, given, ...step })] as const
  })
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
