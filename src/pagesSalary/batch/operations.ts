// What the buttons of a batch do.
import * as salaryApi from '@/api/salary'
import { telling } from '@/common/answer'
import { $app } from '@/common/mapp'
import type { Operation, Operations } from '@/common/operations'
import { cover, toast } from '@/platform/dialogs'
import { openFile } from '@/platform/files'
import { isForeign, openExternal } from '@/platform/links'
import type { PagePath } from '@/platform/pages/options'
import { periodOf } from '../texts'

type Batch = salaryApi.Batch

/**
 * Takes the path first and the batch later, so that `BATCH` can list its pages by path alone. The
 * page is given the batch's id, not the batch.
 */
const page =
  (path: PagePath) =>
  ({ id: batchId }: Batch): Operation => ({ page: path, query: { batchId } })
/**
 * `post` is wrapped in a function, so making the operation sends nothing yet. `more` adds
 * `closes`, which only `delete` passes, as the batch no longer exists afterwards.
 */
const call =
  (title: string, question: string, post: typeof salaryApi.payBatch, more?: { closes: true }) =>
  ({ id: batchId }: Batch): Operation => ({
    title,
    question,
    post: () => telling(post({ batchId }), '操作成功'),
    ...more,
  })

/**
 * Asks for the file's address and then opens the file in one of two ways. A status other than 100
 * shows the service's message, and a success without an address has a text of its own. A foreign
 * address goes to `openExternal`; otherwise the file is saved under the batch's period and opened
 * only if saving gave a file.
 */
async function exportRecords(batch: Batch) {
  const asked = telling(salaryApi.exportBatchRecords({ batchId: batch.id }), '', '导出失败')
  const { statusCode, msg, data } = await cover(asked, '导出中...')
  if (statusCode !== 100) return toast(msg)
  if (!data) return toast('导出文件地址为空')
  if (isForeign(data)) return openExternal(data)
  // The phone's browser is for others' addresses; what lies beside the app is fetched by the app.
  const saved = await $app.saveStored(data, `工资批次-${periodOf(batch)}.xlsx`, '导出失败')
  if (saved) await openFile(saved.filePath)
}

export const BATCH: Operations<Batch> = {
  generate: page('/pagesSalary/batch/generate'),
  import: page('/pagesSalary/batch/importExcel'),
  approve: page('/pagesSalary/batch/approve'),
  submit: call('提交审核确认', '确认提交该批次进入审核吗？', salaryApi.submitBatch),
  pay: call('发放确认', '确认发放该批次吗？发放后将向员工发布工资条并发送通知。', salaryApi.payBatch),
  resendNotice: call('重发通知确认', '确认向该批次员工重发发放通知吗？', salaryApi.resendBatchNotice),
  archive: call('归档确认', '确认归档该批次吗？归档后批次不可再操作。', salaryApi.archiveBatch),
  delete: call('删除确认', '确认删除该批次吗？批次内工资记录将一并删除。', salaryApi.deleteBatch, { closes: true }),
  export: (batch) => ({ run: () => exportRecords(batch) }),
}
