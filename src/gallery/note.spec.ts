/*
 * Edits two fields of a note and reads the changes back from its record, where each stands under a
 * number.
 */
import { button, expect, shown, test } from '../../tests/app'

test('a record that is much like a task is edited as one, under its own numbers', async ({ open }) => {
  const page = await open('/gallery/note')
  await shown(page).getByText('预计工时', { exact: true }).click()
  await page.getByPlaceholder('请输入工时').fill('5')
  await button(page, '确定').click()
  await expect(shown(page).getByText('5小时')).toBeVisible()
  // The overlay would catch the next click while it fades.
  await expect(page.locator('.van-overlay')).toBeHidden()
  await button(page, '移除赵敏').click()
  await expect(button(page, '移除赵敏')).toBeHidden()
  await page.getByRole('tab', { name: '执行记录' }).click()
  const changes = shown(page).getByRole('region', { name: '执行记录' }).getByRole('listitem')
  // The hours come as plain text under 49, the people left after the removal as a list under 7, in
  // the order of the edits.
  await expect(changes).toHaveText([/49：5/, /7：\["[^"]+"\]/])
})
