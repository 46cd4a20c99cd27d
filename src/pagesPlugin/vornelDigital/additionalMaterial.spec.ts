import { button, expect, shown, test, told } from '../../../tests/app'
import { sign } from '../../../tests/gas'

test('a signature holds for the sum that the customer has read, also after the app was closed', async ({ open }) => {
  const page = await open('/pagesPlugin/vornelDigital/AdditionalMaterial?orderId=safe-order-done&installationType=6')
  const signature = shown(page).getByRole('img', { name: '用户签名' })
  await button(page, /^增加/).first().tap()
  await sign(page)
  await expect(signature).toBeVisible()
  await page.waitForTimeout(1000) // what is typed is kept a moment later
  await page.reload()
  await told(page, '已恢复您上次未提交的内容')
  await expect(signature).toBeVisible()
  await button(page, /^增加/).first().tap()
  await told(page, '总额已变为￥193.00，请用户重新签名')
  await expect(button(page, '用户签名')).toBeVisible()
})
