import * as reportApi from '@/api/report'
import type { Operation, Operations } from '@/common/operations'
import { emit } from '@/platform/events'
import { answerOf } from '@/service/request'

/** After a change of a report: whatever shows it loads again. */
export function refreshReport() {
  emit('workReportOperate')
  emit('reportListRefresh')
}

async function reportRecall(reportId: string) {
  const answer = await answerOf(reportApi.cancel({ reportId }), '撤回失败')
  return { ...answer, msg: answer.statusCode === 100 ? '撤回成功' : answer.msg || '撤回失败' }
}

const appraise: Operation = { page: '/pagesReport/kaohe/kaohe' }

/** What the service's buttons do with a report. `source`: "sender" among those that the user has sent. */
export const operationsOf = (source = ''): Operations<{ id: string }> => ({
  cancel: ({ id }) => ({ question: '您确定要撤回汇报吗？', post: () => reportRecall(id), closes: true }),
  kaohe: { ...appraise, isStep: true },
  querenhuibao: { ...appraise, isStep: true },
  querenhuibao1: { question: '你确认阅评结果吗?', post: '/report/confirm', isStep: true },
  shensuhuibao: { reason: { type: 'complain', msg: '申诉', remark: '理由', isMust: true } },
  bohuishensu: { reason: { type: 'rejectReportRefuse', msg: '驳回申诉', remark: '原因', isMust: true } },
  edit: () => (source === 'sender' ? undefined : appraise),
})
