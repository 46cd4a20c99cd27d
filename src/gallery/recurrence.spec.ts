/*
 * Drives the recurrence editor from a row of its gallery page: first an edit that is cancelled,
 * then a yearly rule built from months, hours and an end, whose summary the row has to show.
 */
import { expect, test } from '../../tests/app'

test('a rule is set step by step, and a given up edit leaves no trace', async ({ open }) => {
  const page = await open('/gallery/recurrence')
  const row = page.getByRole('button', { name: '每两周' })
  const day = (name: string) => page.getByRole('button', { name, exact: true })
  await row.tap()
  await day('周三').tap()
  await page.getByRole('button', { name: '取消' }).tap()
  await row.tap()
  // The cancelled tap had switched 周三 off; finding it pressed again shows that the editor began
  // from the stored rule.
  await expect(day('周三')).toHaveAttribute('aria-pressed', 'true')

  await page.getByRole('radio', { name: '年' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('alert')).toHaveText('未选发送周期')
  for (const month of ['12月', '2月', '2月']) {
    await page.getByRole('button', { name: '发送周期' }).tap()
    await page.getByRole('button', { name: month, exact: true }).tap()
    // February never has a 30th, so that button must be missing.
    await expect(page.getByRole('button', { name: '30号' })).toHaveCount(month === '12月' ? 1 : 0)
    await page.getByRole('button', { name: '确认' }).tap()
  }
  // 2月 was confirmed twice but is listed once, and ahead of 12月, which was chosen first.
  await expect(page.getByRole('button', { name: /^移除/ })).toHaveText(['2月1号', '12月1号'])
  await page.getByRole('textbox', { name: '小时数' }).fill('5')
  await page.getByRole('radio', { name: '永不结束' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(row).toContainText(
    '自 2026年1月5日 起，每 2 年的 2月1日、12月1日在 09:30 发出,执行时长 1 天5 小时，跳过周六和法定节假日',
  )
})
