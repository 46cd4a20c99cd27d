/*
 * Copies the console's address with the button and reads it back from the clipboard, for which
 * both permissions are granted first.
 */
import { expect, test } from '../../../tests/app'

test('the web console’s address can be copied', async ({ open, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const page = await open('/pagesTeam/console/index')
  await page.getByRole('button', { name: '复制地址' }).click()
  await expect(page.getByRole('alert')).toHaveText('复制成功')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('https://oa.demo.localhost')
})
