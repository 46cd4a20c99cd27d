// What a fitter does in the tests of the gas utility's orders.
import { button, expect, type Page, shown } from './app'
import { newFile } from './files'

export async function addPhoto(page: Page, label: string) {
  const chooser = page.waitForEvent('filechooser')
  const field = shown(page).locator('.van-field').filter({ hasText: label })
  await field.getByRole('button', { name: '添加附件' }).tap()
  await page.getByText('相册', { exact: true }).tap()
  await (await chooser).setFiles(newFile(`${label.slice(0, 4)}.gif`))
  await expect(field.getByRole('button', { name: '删除' })).toBeVisible()
}
export async function sign(page: Page, name = '用户签名') {
  await button(page, name).tap()
  const pad = page.locator('canvas')
  const { x, y } = (await pad.boundingBox())!
  await page.mouse.move(x + 100, y + 100)
  await page.mouse.down()
  for (let at = 0; at < 8; at++) await page.mouse.move(x + 100 + 8 * at, y + 100 + 20 * at)
  await page.mouse.up()
  await page.getByText('完成', { exact: true }).tap()
}
