import { expect, type Page, test } from '../../../tests/app'

test.use({ phone: '13800000004' }) // 王建国, who gave the task

const shown = (page: Page) => page.locator('.page-box:not(.away)').last()
const button = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true })

test('the checker, the kind of check and its points are chosen together', async ({ open }) => {
  const page = await open('/pagesTask/detail/detail?id=task-inReview-checker-process')
  const row = shown(page).locator('.field-list .van-cell').filter({ hasText: '审核人' })
  await row.click()
  await expect(shown(page).getByLabel('审核类型')).toHaveValue('过程检查')
  await button(page, '陈志远').click()
  await shown(page).getByRole('tab', { name: '姓名' }).click()
  const people = shown(page).getByRole('region', { name: '姓名' })
  await people.getByText('曹颖', { exact: true }).click()
  await people.getByRole('button', { name: /^确认/ }).click()
  await shown(page).getByLabel('贡献点').fill('5')
  await button(page, '确定').click()
  await expect(row).toContainText('曹颖')

  await row.click()
  await expect(button(page, '曹颖')).toBeVisible()
  await expect(shown(page).getByLabel('贡献点')).toHaveValue('5')
})
