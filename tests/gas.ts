// What a fitter does in the tests of the gas utility's orders.
import { button, expect, type Page, shown, writeSignature } from './app'
import { newFile } from './files'

export async function addPhoto(page: Page, label: string) {
  // Starts to listen before the taps: a chooser that opened earlier than the wait would be missed.
  const chooser = page.waitForEvent('filechooser')
  const field = shown(page).locator('.van-field').filter({ hasText: label })
  await field.getByRole('button', { name: '添加附件' }).tap()
  await page.getByText('相册', { exact: true }).tap()
  await (await chooser).setFiles(newFile(`${label.slice(0, 4)}.gif`))
  // Returns only once the field has something to delete, so the caller's next step finds the file
  // attached.
  await expect(field.getByRole('button', { name: '删除' })).toBeVisible()
}
export async function sign(page: Page, name = '用户签名') {
  await button(page, name).tap()
  await writeSignature(page)
}
