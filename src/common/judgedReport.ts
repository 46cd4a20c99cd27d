import * as reportApi from '@/api/report'
import type { Envelope } from '@/service/request'
import { type Agreed, asRead } from './asRead'
import { markdownToHtml } from './markdown'

export type ReadReport = { id: string } & Partial<reportApi.Report>
const JUDGED: Agreed<ReadReport> = {
  贡献: 'score',
  贡献明细: 'scoreList',
  阅评结果: 'workResult',
  评语: ({ workJudge }) => workJudge && markdownToHtml(workJudge),
  申诉理由: 'complainReason',
}

/**
 * Wraps a call about an appraised report with `asRead`: the appraisal, or the appeal against it, may have changed since
 * the user read it.
 */
export const asJudged = (report: ReadReport, post: () => Promise<Envelope>, show?: () => unknown) =>
  asRead(report, JUDGED, () => reportApi.getDetail({ id: report.id }), post, show)
