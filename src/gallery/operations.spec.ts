/*
 * Runs an action on each of two rows: one is done on the spot and removes its row, the other leads
 * to a page of its own.
 */
import { agree, button, expect, shown, test, told } from '../../tests/app'

test('rows offer what the service grants; what a button does may depend on the row', async ({ open }) => {
  const page = await open('/gallery/operations')
  await button(page, '周启明 请假半天的更多操作').click()
  await page.getByRole('button', { name: '撤销' }).click()
  await agree(page)
  await told(page, '操作成功')
  await expect(shown(page).getByText('周启明')).toBeHidden()
  await button(page, '沈佳怡 请假十二天的更多操作').click()
  await page.getByRole('button', { name: '通过' }).click()
  await expect(page).toHaveURL(/gallery\/detail/)
})
