/*
 * Tests the list of standards: searching it, choosing from it for an application, and liking an
 * entry. The query of the address decides what the page is for, so the tests open it with
 * different ones. Rows are counted by their article role.
 */
import { expect, type Page, test } from '../../../tests/app'

const rows = (page: Page) => page.getByRole('article')

test('standards are found by type and keyword, and a reset shows all of them', async ({ open }) => {
  const page = await open('/pagesScore/standard/index?mode=selectStandard')
  await expect(page.getByRole('heading', { name: '选择行为标准' })).toBeVisible()
  await page.getByRole('button', { name: '标准类型' }).click()
  await page.getByRole('checkbox', { name: '客户服务' }).check()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(rows(page)).toHaveCount(6)
  await page.getByPlaceholder('请输入关键字搜索').fill('投诉')
  // Type and keyword work together: the keyword narrows the 6 rows of the type down to 3.
  await expect(rows(page)).toHaveCount(3)
  await page.getByRole('button', { name: '标准类型' }).click()
  await page.getByRole('button', { name: '重置' }).click()
  // A twentieth row goes beyond the 6 that the type had left, so the reset must have lifted the
  // type as well as the keyword.
  await expect(rows(page).nth(19)).toBeAttached()
  await expect(page.getByPlaceholder('请输入关键字搜索')).toHaveValue('')
})

test('nothing chosen is refused, or becomes an application of its own', async ({ open }) => {
  const page = await open('/pagesScore/standard/index?mode=selectStandard')
  await page.getByRole('button', { name: '申请贡献' }).click()
  await expect(page.getByRole('alert')).toHaveText('请选择标准！')
  // With `redirectTo=apply` the same tap asks about a custom application instead of refusing.
  await page.goto('/pagesScore/standard/index?mode=selectStandard&redirectTo=apply')
  await page.getByRole('button', { name: '申请贡献' }).click()
  await expect(page.getByText('未选择标准将转为自定义申请！')).toBeVisible()
})

test('a tap on the points likes a standard', async ({ open }) => {
  const page = await open('/pagesScore/standard/index')
  const points = rows(page).first().getByRole('button', { name: '赞' })
  await points.click()
  await expect(points).toHaveAttribute('aria-pressed', 'true')
  // The second tap on the same button takes the like back.
  await points.click()
  await expect(points).toHaveAttribute('aria-pressed', 'false')
})
