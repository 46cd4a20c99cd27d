import { expect, test } from '../../tests/app'
import { bridge, makePhone, type Phone } from '../../tests/phone'

test('the app starts on a phone', async ({ page, open }) => {
  await page.addInitScript(`(${makePhone})();${bridge}`)
  await open()
  await expect(page.getByText('陈志远')).toBeVisible()
  const asked = await page.evaluate(() => (globalThis as unknown as { phone: Phone }).phone.asked)
  expect(asked['CapacitorHttp.request']?.at(-1)).toMatchObject({
    headers: { os: 'android', ver: '3.2.1', deviceId: 'push-id' },
  })
})
