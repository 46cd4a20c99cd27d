/*
 * Checks the page on which tasks are picked as successors of another task. The choice has to
 * outlive a search that hides the chosen entries, and it is sent as a list of ids whose order
 * counts.
 */
import { button, expect, shown, test } from '../../tests/app'
import { row, taskPage } from '../../tests/task'

test('what is chosen stays chosen while the list changes, and is answered in that order', async ({ open }) => {
  const page = await open('/pagesTask/selectTask')
  await expect(button(page, '确认')).toBeDisabled()
  await page.goto(taskPage('task-running-more'))
  await row(page, '后置任务').click()
  await expect(shown(page).getByText('已选1个')).toBeVisible() // the one that is linked by now
  await button(page, '更换三楼会议室投影设备').click()
  await button(page, '审阅年度战略合作协议').click()
  await button(page, '采购研发中心测试用平板电脑').click()
  // The second press takes this task out again, so it must be missing from the saved ids.
  await button(page, '审阅年度战略合作协议').click()
  const keyword = shown(page).getByPlaceholder('请输入关键字搜索')
  await keyword.fill('人才')
  // Waiting for the single hit makes sure that the list really was filtered before the keyword is
  // cleared.
  await expect(shown(page).getByRole('article')).toHaveCount(1)
  await keyword.fill('')
  for (const title of ['更换三楼会议室投影设备', '采购研发中心测试用平板电脑'])
    await expect(button(page, title)).toHaveAttribute('aria-pressed', 'true')
  await expect(button(page, '审阅年度战略合作协议')).toHaveAttribute('aria-pressed', 'false')
  // Three are the one already linked plus the two still pressed.
  await expect(shown(page).getByText('已选3个')).toBeVisible()
  const saved = page.waitForRequest('**/singleEdit')
  await button(page, '确认').click()
  const { content } = Object.fromEntries(new URLSearchParams((await saved).postData() ?? ''))
  // The linked task comes first, then the new ones in the order they were pressed.
  expect(JSON.parse(content!)).toEqual(['task-2', 'task-inApproval-author', 'task-inApproval-creator'])
})
