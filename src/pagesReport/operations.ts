import * as reportApi from '@/api/report'
import { type Agreed, asRead } from '@/common/asRead'
import { markdownToHtml } from '@/common/markdown'
import type { Operation, Operations } from '@/common/operations'
import type { ReasonRequest } from '@/common/reasonForm'
import { emit } from '@/platform/events'
import { answerOf, type Envelope } from '@/service/request'

/** After a change of a report: whatever shows it loads again. */
export function refreshReport() {
  emit('workReportOperate')
  emit('reportListRefresh')
}

async function reportRecall(reportId: string) {
  const answer = await answerOf(reportApi.cancel({ reportId }), '撤回失败')
  return { ...answer, msg: answer.statusCode === 100 ? '撤回成功' : answer.msg || '撤回失败' }
}

type Read = { id: string } & Partial<reportApi.Report>
const JUDGED: Agreed<Read> = {
  贡献: 'score',
  贡献明细: 'scoreList',
  阅评结果: 'workResult',
  评语: ({ workJudge }) => workJudge && markdownToHtml(workJudge),
  申诉理由: 'complainReason',
}
/** The appraisal, or the appeal against it, may have been edited since the user read it. */
const withRead = (report: Read, post: () => Promise<Envelope>) =>
  asRead(report, JUDGED, () => reportApi.getDetail({ id: report.id }), post)

const objection =
  (wanted: Pick<ReasonRequest, 'type' | 'msg' | 'remark'>) =>
  (report: Read): Operation => ({ reason: { ...wanted, isMust: true, guard: (post) => withRead(report, post) } })

const appraise: Operation = { page: '/pagesReport/kaohe/kaohe' }

/** What the service's buttons do with a report. `source`: "sender" among those that the user has sent. */
export const operationsOf = (source = ''): Operations<Read> => ({
  cancel: ({ id }) => ({ question: '您确定要撤回汇报吗？', post: () => reportRecall(id), closes: true }),
  kaohe: { ...appraise, isStep: true },
  querenhuibao: { ...appraise, isStep: true },
  querenhuibao1: (report) => ({
    question: '你确认阅评结果吗?',
    post: withRead(report, () => reportApi.confirm({ id: report.id })),
    isStep: true,
  }),
  shensuhuibao: objection({ type: 'complain', msg: '申诉', remark: '理由' }),
  bohuishensu: objection({ type: 'rejectReportRefuse', msg: '驳回申诉', remark: '原因' }),
  edit: () => (source === 'sender' ? undefined : appraise),
})
