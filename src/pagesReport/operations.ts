import * as reportApi from '@/api/report'
import { type Agreed, asRead } from '@/common/asRead'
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

const JUDGED: Agreed<Partial<reportApi.Report>> = {
  贡献: 'score',
  贡献明细: 'scoreList',
  阅评结果: 'workResult',
  评语: 'workJudge',
}
/** The appraisal may have been edited since its author read it. */
function confirmResult(report: { id: string } & Partial<reportApi.Report>) {
  const { id } = report
  const load = () => reportApi.getDetail({ id })
  return asRead(report, JUDGED, load, () => reportApi.confirm({ id }))
}

const appraise: Operation = { page: '/pagesReport/kaohe/kaohe' }

/** What the service's buttons do with a report. `source`: "sender" among those that the user has sent. */
export const operationsOf = (source = ''): Operations<{ id: string } & Partial<reportApi.Report>> => ({
  cancel: ({ id }) => ({ question: '您确定要撤回汇报吗？', post: () => reportRecall(id), closes: true }),
  kaohe: { ...appraise, isStep: true },
  querenhuibao: { ...appraise, isStep: true },
  querenhuibao1: (report) => ({ question: '你确认阅评结果吗?', post: confirmResult(report), isStep: true }),
  shensuhuibao: { reason: { type: 'complain', msg: '申诉', remark: '理由', isMust: true } },
  bohuishensu: { reason: { type: 'rejectReportRefuse', msg: '驳回申诉', remark: '原因', isMust: true } },
  edit: () => (source === 'sender' ? undefined : appraise),
})
