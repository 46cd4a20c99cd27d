/*
 * Drives the page that adds materials to an order, from the taps to the amount that falls due. The
 * tests open the same order, work the form, and check what it adds up, what has to be paid or
 * which message comes. Where an answer must get lost, fail or carry other prices, the request is
 * intercepted, and that has to be set up before the step that sends it.
 */
import { agree, button, expect, loseAnswer, shown, test, told } from '../../../tests/app'
import { sign } from '../../../tests/gas'

const ADDRESS = '/pagesPlugin/vornelDigital/AdditionalMaterial?orderId=safe-order-done&installationType=6'

test('"无" takes away what was chosen, also once it is stored; the signature stays', async ({ open }) => {
  const page = await open(ADDRESS)
  const heater = shown(page).locator('.van-cell-group').filter({ hasText: '热水器施工用材' })
  const total = shown(page).locator('.sum-row')
  const choose = (choice: string) => heater.getByRole('button', { name: choice, exact: true }).tap()
  await choose('有')
  await heater.getByRole('button', { name: '添加耗材' }).tap()
  await button(page, '人工服务').tap()
  await shown(page).getByText('旧管拆除').tap()
  await button(page, '确定(已选择1项)').tap()
  await sign(page)
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥10')
  await button(page, '取消').tap()
  await agree(page)

  // Cancelling left the ￥10 unpaid, but the first submit has stored the materials by then, so this
  // choice has to take away stored ones. The total comes to 103.00, which is also what the next
  // test finds on opening the order.
  await choose('无')
  await expect(total).toContainText('￥103.00')
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  await button(page, '提交').tap()
  await expect(page.getByRole('dialog').getByText('补录成功')).toBeVisible() // nothing is owed
  await agree(page)
  // Loading the order's own page shows what the service has kept: there are still materials, but
  // the removal of the old pipe is gone.
  await page.goto('/pagesPlugin/vornelDigital/safeOrder/detail?orderId=safe-order-done')
  await expect(shown(page).getByRole('region', { name: '使用耗材' })).toBeVisible()
  await expect(shown(page).getByText('旧管拆除')).toHaveCount(0)
})

test('who thinks better of a "无" finds his materials again, on the bill too', async ({ open }) => {
  const page = await open(ADDRESS)
  const total = shown(page).locator('.sum-row')
  await expect(total).toContainText('￥103.00')
  await button(page, '无').first().tap()
  await expect(total).toContainText('￥0.00')
  await sign(page)
  await loseAnswer(page, '**/additionalMaterial')
  await button(page, '提交').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  // Any lost rows would show here: the total went from 103.00 to 0.00 and must return to 103.00.
  // The bill has to follow this choice, although the request whose answer was lost carried the
  // other one.
  await button(page, '嵌入式').tap()
  await expect(total).toContainText('￥103.00')
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥103')
})

test('the customer pays for what two phones have added, each beside the other', async ({ open, openAs }) => {
  const page = await open(ADDRESS)
  await button(page, '增加不锈钢波纹管 1米的数量').tap()
  await sign(page)
  // The first phone has loaded the order before this one adds its pipe, so what it knows of the
  // order is out of date when it submits.
  const other = await openAs('13800000001', ADDRESS)
  await button(other, '增加不锈钢波纹管 1.5米的数量').tap()
  await sign(other)
  await button(other, '提交').tap()
  await expect(other.getByText('请选择支付方式')).toBeVisible()

  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  // One pipe of 1米 makes ￥45, as the next test shows, so ￥58 of this comes from the other phone.
  // If the later submit replaced the earlier one, only ￥45 would be left.
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥103')
})

test('materials whose answer was lost are charged once: nothing is sent before the order has loaded', async ({
  open,
}) => {
  const page = await open(ADDRESS)
  await button(page, '增加不锈钢波纹管 1米的数量').tap()
  await sign(page)
  await loseAnswer(page, '**/additionalMaterial')
  await button(page, '提交').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  // Counted from here on, so the request whose answer was lost is not among them.
  let sent = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/additionalMaterial')) sent++
  })
  // While the order cannot be loaded, the form has no way to learn whether the first request got
  // through, so it must not send a second.
  await page.route('**/safeOrder/detail', (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }))
  await button(page, '提交').tap()
  await told(page, '系统繁忙')
  expect(sent).toBe(0)
  await page.unroute('**/safeOrder/detail')
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '完成').tap()
  // One pipe; had both requests been charged, it would be ￥90.
  await expect(shown(page).getByText('需缴金额').locator('..')).toContainText('￥45')
})

test('a discount of the price list is sent, and what has no price costs nothing', async ({ open }) => {
  // Opened without the address at first, so that the changed prices are in place before the order
  // is loaded.
  const page = await open()
  await page.route('**/safeOrder/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    const [one, other] = answer.data.installationMaterialList
    // JSON leaves out what is undefined, so the first material arrives without any `unitPrice`.
    answer.data.installationMaterialList = [
      { ...one, unitPrice: undefined },
      { ...other, unitPrice: -5 },
    ]
    return route.fulfill({ json: answer })
  })
  await page.goto(ADDRESS)
  await expect(shown(page).getByText('￥-5.00')).toBeVisible()
  await button(page, '提交').tap()
  // Nobody has signed, and that the service is the one to object shows that a sum below zero did
  // not keep the form from sending.
  await told(page, '请用户签名') // says the service
})
