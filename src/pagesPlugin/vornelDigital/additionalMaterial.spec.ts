import { button, expect, loseAnswer, shown, test, told } from '../../../tests/app'
import { sign } from '../../../tests/gas'

const ADDRESS = '/pagesPlugin/vornelDigital/AdditionalMaterial?orderId=safe-order-done&installationType=6'

test('a signature holds for the sum that the customer has read, also after the app was closed', async ({ open }) => {
  const page = await open(ADDRESS)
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

test('what was added on another phone meanwhile stays, and nothing is sent before the customer has signed for it', async ({
  open,
  openAs,
}) => {
  const page = await open(ADDRESS)
  await button(page, '增加不锈钢波纹管 1米的数量').tap()
  await sign(page)
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  const other = await openAs('13800000001', ADDRESS)
  await button(other, '增加不锈钢波纹管 1.5米的数量').tap()
  await sign(other)
  await expect(shown(other).getByRole('img', { name: '用户签名' })).toBeVisible()
  await button(other, '提交').tap()
  await expect(other.getByText('请选择支付方式')).toBeVisible()

  let sent = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/additionalMaterial')) sent++
  })
  await button(page, '提交').tap()
  await told(page, '总额已变为￥206.00，请用户重新签名')
  expect(sent).toBe(0)
  await sign(page)
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥103')
})

test('materials whose answer was lost are charged once; where that can’t be seen, the fitter is asked', async ({
  open,
}) => {
  const page = await open(ADDRESS)
  await button(page, '增加不锈钢波纹管 1米的数量').tap()
  await sign(page)
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  await loseAnswer(page, '**/additionalMaterial')
  await button(page, '提交').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await page.route('**/safeOrder/detail', (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }))
  await button(page, '提交').tap()
  await expect(page.getByText('再次提交可能会重复')).toBeVisible()
  await page.goBack()
  await page.unroute('**/safeOrder/detail')
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥45')
})

test('a discount of the price list is sent, and what has no price costs nothing', async ({ open }) => {
  const page = await open()
  await page.route('**/safeOrder/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    const [one, other] = answer.data.installationMaterialList
    answer.data.installationMaterialList = [
      { ...one, unitPrice: undefined },
      { ...other, unitPrice: -5 },
    ]
    return route.fulfill({ json: answer })
  })
  await page.goto(ADDRESS)
  await expect(shown(page).getByText('￥-5.00')).toBeVisible()
  await button(page, '提交').tap()
  await told(page, '请用户签名') // says the service
})
