/*
 * Works the filters and date fields of the gallery's choices page and reads the outcome from the
 * first status element, which shows the chosen values as JSON. A choice made in a popup is first
 * seen on its button and reaches that JSON with 查询.
 */
import { expect, type Page, test } from '../../tests/app'

const result = (page: Page) => page.getByRole('status').first()
const pick = async (page: Page, text: string) => {
  // The last match is taken, because the same text may also stand on the page behind the popup.
  await page.getByRole('button', { name: text, exact: true }).last().click()
  await page.getByRole('button', { name: '确认' }).click()
}

test('a choice takes effect on "查询", and "重置" takes all of them back at once', async ({ open }) => {
  const page = await open('/gallery/choices')
  await page.getByPlaceholder('搜索员工姓名').fill('张伟')
  await page.getByRole('button', { name: '年份 全部' }).first().click()
  await pick(page, '2026年')
  await expect(page.getByRole('button', { name: '年份 2026年' })).toBeVisible()
  // The button already shows the new year while the result still holds the old filter.
  await expect(result(page)).not.toContainText('2026')
  await page.getByRole('button', { name: '查询' }).first().click()
  await expect(result(page)).toContainText('"keyword": "张伟",\n    "year": "2026"')
  await page.getByRole('button', { name: '重置' }).first().click()
  await expect(result(page)).not.toContainText('2026')
  await expect(page.getByPlaceholder('搜索员工姓名')).toHaveValue('')
})

test('a range that held a single day goes on from it, in order', async ({ open, page }) => {
  // A fixed day makes the calendar open on March 2026, whatever the day of the test run.
  await page.clock.setFixedTime('2026-03-10T10:00:00+08:00')
  await open('/gallery/choices')
  const day = (name: string) => page.locator('.van-calendar__day').getByText(name, { exact: true })
  const label = page.getByRole('button', { name: /^时间：/ })
  await label.click()
  await day('10').click()
  // The confirming button bears the range, so its name tells what would be taken: a single day
  // here, both ends further down.
  await page.getByRole('button', { name: '2026-03-10' }).click()
  await label.click()
  // One tap is enough the second time: the 10th from before serves as the start and the 18th
  // becomes the end.
  await day('18').click()
  await page.getByRole('button', { name: '2026-03-10 至 2026-03-18' }).click()
  await expect(label).toContainText('2026-03-10 至 2026-03-18')
})

test('dates of the year stand in order, each once', async ({ open }) => {
  const page = await open('/gallery/choices')
  await page.getByRole('radio', { name: '每年' }).click()
  // Both turns confirm the date the picker proposes. The second must not add 1月1号 again, and the
  // date has to stand before 3月15号.
  for (let turn = 0; turn < 2; turn++) {
    await page.getByRole('button', { name: '提交日期' }).click()
    await page.getByRole('button', { name: '确认' }).click()
  }
  await expect(page.getByRole('button', { name: /^移除/ })).toHaveText(['1月1号', '3月15号'])
  await page.getByRole('button', { name: '移除1月1号' }).click()
  await expect(result(page)).toContainText('"4": [\n      "3_15"\n    ]')
})
