import type { Report } from '@/api/report'
import { getUsingList } from '@/api/reportTemplate'
import { showModal } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { answerOf } from '@/service/request'

/** Opens the form for a new report. If there are several templates, the user chooses one first. */
export async function sendBefore() {
  const { statusCode, data } = await answerOf(getUsingList('加载中...'))
  if (statusCode < 100) return // the user has been told
  const [first, second] = (statusCode === 100 && data) || []
  if (second) openPage('/pagesReport/report')
  else if (first) openPage('/pagesReport/send/send', { templateId: first.id })
  else showModal({ title: '提示', content: '您暂时没有可用的汇报模板！', showCancel: false })
}

/** The points that the author earns with a report, by kind. */
export const pointsIn = ({ scoreList: [task, base, standard, written] }: Pick<Report, 'scoreList'>) => ({
  任务贡献: task,
  汇报贡献: written,
  标准贡献: standard,
  基础贡献: base,
})
