/*
 * Checks how progress is reported on a task and how the list of it behaves when loading fails. The
 * first test follows one entry through refusal, a lost network, success and a later change; the
 * second breaks the list in two ways and then lets a colleague report from another page. Text that
 * was typed must survive a failed sending.
 */
import { expect, test } from '../../../tests/app'
import { EXECUTOR, taskPage } from '../../../tests/task'

test('reported progress appears on the task, and today’s can be changed', async ({ open, page }) => {
  await open(taskPage('task-1'))
  await page.getByRole('button', { name: '提交进展' }).click()
  await expect(page.getByText('24小时')).toBeVisible()
  const hours = page.getByPlaceholder('请输入时间')
  const text = page.getByPlaceholder('请输入内容')
  const submit = page.getByRole('button', { name: '提交', exact: true })
  await submit.click()
  await expect(page.getByText('请输入消耗时间')).toBeVisible()
  await expect(page.getByText('请输入进展内容')).toBeVisible()
  await hours.fill('1.5')
  // Markup is refused, but a lone < as in the next text is ordinary writing and must be accepted.
  await text.fill('弱网 <b>提示</b> 已上线')
  await submit.click()
  await expect(page.getByText('进展内容只支持纯文本')).toBeVisible()

  await text.fill('响应时间 < 2 秒，已上线')
  await page.context().setOffline(true)
  await submit.click()
  await expect(page.getByRole('alert')).toHaveText('提交失败，请重试')
  await expect(text).toHaveValue('响应时间 < 2 秒，已上线')
  await page.context().setOffline(false)
  await submit.click()

  await page.getByRole('tab', { name: '任务进展' }).click()
  // The entry is found by its text, which the later change leaves alone; only the hours go from
  // 1.5 to 3.
  const entry = page.getByRole('article').filter({ hasText: '响应时间 < 2 秒，已上线' })
  await expect(entry).toContainText('消耗1.5小时')
  await entry.getByRole('button', { name: '修改进展' }).click()
  await expect(hours).toHaveValue('1.5')
  await hours.fill('3')
  await submit.click()
  await expect(entry).toContainText('消耗3小时')
})

test('progress that could not be loaded looks like no empty list, and a colleague’s comes by itself', async ({
  open,
  page,
  openAs,
}) => {
  await page.route('**/proceed/info', (route) => route.abort())
  await open(taskPage('task-running-creator'))
  await page.getByRole('tab', { name: '任务进展' }).click()
  const progress = page.getByRole('region', { name: '任务进展' })
  const refusal = { statusCode: 101, msg: '无权查看进展' }
  // Playwright asks the newest matching route first, so this one takes over from the aborting one.
  // The retry then shows the service's own words instead of the general failure.
  await page.route('**/proceed/info', (route) => route.fulfill({ json: refusal }))
  await progress.getByRole('button', { name: '加载失败，点击重试' }).click()
  await expect(progress.getByRole('button', { name: '无权查看进展，点击重试' })).toBeVisible()
  // Handlers still running are waited for, so that no replaced answer comes in after the routes
  // are gone.
  await page.unrouteAll({ behavior: 'wait' })

  const colleague = await openAs(EXECUTOR, '/pagesTask/proceed/submit?taskId=task-running-creator')
  await colleague.getByPlaceholder('请输入时间').fill('4')
  await colleague.getByPlaceholder('请输入内容').fill('退单接口已改完')
  await colleague.getByRole('button', { name: '提交', exact: true }).click()
  // The list was never reloaded by hand after the colleague's report.
  await expect(progress.getByRole('article')).toContainText('退单接口已改完')
})
