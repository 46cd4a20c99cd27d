/*
 * Plays the fitter's way through the sale and order forms in a browser, from the empty form to the
 * cashier and back. Most sales are filled in by the same helpers, which stop where the question
 * about the way of paying is due, so that each test goes on from there in its own way. Routes hold
 * back, drop or replace single answers of the service. They have to be set before the tap that
 * causes the request, or the real answer gets through.
 */
import { agree, button, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'
import { addPhoto, sign } from '../../../tests/gas'

const pageOf = (name: string) => `/pagesPlugin/vornelDigital/${name}`
const FITTER_WITH_BILL = '13800000044'

/**
 * Expects an open form with nothing in it yet. `phone` is a parameter because the meter form
 * labels that row differently, and `part` names the group of materials to open first, where the
 * wanted one isn't in view at once. The last tap finds its button only if exactly one material is
 * chosen.
 */
async function fill(page: Page, material: string, phone = '请输入联系方式', part = '') {
  await shown(page).getByPlaceholder('请输入用户姓名').fill('王小明')
  await shown(page).getByPlaceholder(phone).fill('0571-8712345')
  // Types key by key, unlike the `fill` above, so that the form gets input events as from a user
  // and offers the address that is tapped next.
  await shown(page).getByPlaceholder('请输入详细地址').pressSequentially('幸福里')
  await button(page, /幸福里小区3栋/).tap()
  await button(page, '添加耗材').tap()
  if (part) await button(page, part).tap()
  await shown(page).getByText(material).tap()
  await button(page, '确定(已选择1项)').tap()
}

/**
 * Submits, but doesn't answer what follows: a refusal, a lost answer or the choice between the
 * ways of paying is left to the caller.
 */
async function sell(page: Page) {
  await fill(page, '一年期')
  await shown(page).getByText('请选择销售日期').tap()
  // Takes the day that the picker stands on. `exact` keeps longer texts that contain the word from
  // matching too.
  await page.getByText('确认', { exact: true }).click()
  await shown(page).getByPlaceholder('请输入保单编号').fill('BX0001')
  await button(page, '提交').tap()
}

test.describe('with a bill to sign', () => {
  test.use({ phone: FITTER_WITH_BILL })

  test('the fitter is led to it, signs, and finds his form as he left it', async ({ open }) => {
    const page = await open(pageOf('insuranceSale'))
    await sell(page)
    await expect(page.getByText(/您有待确认的派发\/收回单/)).toBeVisible()
    await agree(page)
    await button(page, /派发单 待确认/).tap()
    // The confirmation is stored though its answer is lost, which is why the bill reads 已确认 after
    // the way back, without a second signature.
    await loseAnswer(page, '**/myBackpack/bill/confirm')
    await sign(page, '签字确认')
    await told(page, '没有收到回复，可能已经成功，请核实')
    await page.goBack() // from the signature
    await expect(shown(page).getByText('已确认')).toBeVisible()
    await page.goBack()
    await button(page, /收回单 待确认/).tap()
    await sign(page, '签字确认')
    await expect(shown(page).getByText('已确认')).toBeVisible()
    await page.goBack()
    await expect(button(page, /待确认/)).toHaveCount(0)
    await page.goBack()

    // The bills were opened on top of the form, so going back finds the same values and the sale
    // can simply be submitted again.
    await expect(shown(page).getByPlaceholder('请输入保单编号')).toHaveValue('BX0001')
    await button(page, '提交').tap()
    await page.goBack() // that chooses nothing
    await page.getByRole('button', { name: '支付宝' }).click()
    // The customer doesn't want to follow the official account, nor to pay.
    await shown(page).getByPlaceholder('请输入拒绝扫码原因').fill('不使用微信')
    await button(page, '完成').tap()
    await expect(shown(page).getByText('支付宝')).toBeVisible()
    await page.goBack()
    await expect(page.getByText('是否取消支付？')).toBeVisible()
    await agree(page)
    await told(page, '已取消支付')
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
    // Loads the form afresh: a sale that was stored leaves nothing behind in the next one, even if
    // its payment was cancelled.
    await page.goto(pageOf('insuranceSale'))
    await expect(shown(page).getByPlaceholder('请输入保单编号')).toHaveValue('')
  })
})

test.describe('of the office whose customers follow no account', () => {
  test.use({ phone: '13800000042' })

  test('the customer pays, though the fitter has left the form, a picture got lost, and the app has ended', async ({
    open,
  }) => {
    const page = await open(pageOf('insuranceSale'))
    let answer = () => {}
    // The promise runs its function at once, so `answer` is the real resolver before anything can
    // call it. Until then the submission hangs without an answer.
    const held = new Promise<void>((done) => {
      answer = done
    })
    await page.route('**/insuranceSaleSubmit', (route) => held.then(() => route.continue()))
    await sell(page)
    await page.goBack()
    await page.getByRole('button', { name: '离开' }).click()
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
    // Let go only when the form has been left for good, so the question about paying has to appear
    // over another page.
    answer()
    // Fails the first picture only; the retry two lines on gets the real one.
    await page.route('**/qrCode**', (route) => route.abort(), { times: 1 })
    await page.getByRole('button', { name: '支付宝' }).click()
    await button(page, '支付二维码加载失败，点击重试').tap()
    const code = shown(page).getByRole('img', { name: '支付二维码' })
    await expect(code).toBeVisible()
    // Wipes whatever the app holds in memory. The cashier can go on only from the payment that
    // `takePayment` put into storage before opening it.
    await page.reload()
    await expect(code).toBeVisible()

    // One address sits inside another: the picture's `text` parameter is itself an address, and
    // that one carries `traceNo`. The page's address serves as base in case the picture's is
    // relative.
    const traceNo = new URL(
      new URL((await code.getAttribute('src'))!, page.url()).searchParams.get('text')!,
    ).searchParams.get('traceNo')
    // Plays the customer's phone. The request doesn't come from the page's own code, so the
    // cashier has to find out from the service that it has been paid.
    await page.request.post('/api/comm/comm/weChatPay', { form: { package: `prepay_id=${traceNo}` } })
    await expect(page.getByRole('dialog').getByText('支付成功')).toBeVisible()
    await agree(page)
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
  })

  test('a sale without an answer stays on its form; its payment may be refused, or end elsewhere', async ({ open }) => {
    const page = await open(pageOf('insuranceSale'))
    await loseAnswer(page, '**/insuranceSaleSubmit')
    await sell(page)
    await told(page, '没有收到回复，可能已经成功，请核实')
    await expect(shown(page).getByPlaceholder('请输入保单编号')).toHaveValue('BX0001')
    // Any code but 100 counts as a refusal. With `times: 1` only the next request is refused, and
    // later ones reach the service again.
    const refuse = (path: string) =>
      page.route(path, (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }), { times: 1 })
    await refuse('**/pay/info')
    await button(page, '提交').tap()
    await page.getByRole('button', { name: '支付宝' }).click()
    await expect(page.getByRole('dialog').getByText('系统繁忙')).toBeVisible()
    await agree(page)
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()

    await page.goto(pageOf('insuranceSale'))
    await sell(page)
    await refuse('**/pay/result')
    await page.getByRole('button', { name: '支付宝' }).click()
    await told(page, '系统繁忙')
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
  })

  test('a payment that the fitter cancels is over, also where its state comes before the answer', async ({ open }) => {
    const page = await open(pageOf('insuranceSale'))
    await sell(page)
    await page.getByRole('button', { name: '支付宝' }).click()
    await expect(shown(page).getByRole('img', { name: '支付二维码' })).toBeVisible()
    // Reverses the order of two answers: the service cancels at once, but the page hears of it
    // only after a poll of `/pay/result` has come back with the new state.
    await page.route('**/pay/cancel', async (route) => {
      const response = await route.fetch()
      await page.waitForResponse('**/pay/result')
      await route.fulfill({ response })
    })
    await button(page, '取消').tap()
    await agree(page)
    // Matches loosely, as the words may come from the cancelling or from the poll.
    await told(page, /已取消/)
    await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  })

  test('a sign-in that ends at the cashier leaves no question about the payment behind', async ({ open }) => {
    const page = await open(pageOf('insuranceSale'))
    await sell(page)
    await page.route('**/pay/result', (route) => route.fulfill({ json: { statusCode: 99, msg: '登录已过期' } }))
    await page.getByRole('button', { name: '支付宝' }).click()
    await expect(page.getByText('同意')).toBeVisible()
    // A count of 0 would hold at once, so a question that opens a moment late needs time to show
    // itself.
    await page.waitForTimeout(200)
    await expect(page.getByRole('dialog')).toHaveCount(0)
  })
})

test('a new order: the materials of another office are picked anew, and the next order begins with that one', async ({
  open,
}) => {
  const page = await open(pageOf('safeOrder/index'))
  await button(page, '新增工单').tap()
  const office = button(page, /办事处/)
  await office.tap()
  await page.getByText('确认', { exact: true }).click()
  await button(page, '嵌入式').tap()
  await button(page, '添加耗材').tap()
  await button(page, '人工服务').tap()
  await shown(page).getByText('上门安装服务').tap()
  await button(page, '确定(已选择1项)').tap()
  await expect(shown(page).getByText('30.00元')).toBeVisible()
  await office.tap()
  await page.getByText('城西办事处').click()
  await page.getByText('确认', { exact: true }).click()
  await expect(page.getByText('切换办事处后已添加耗材将被清空，是否继续？')).toBeVisible()
  await agree(page)
  // Needs `exact`: 0.00元 is also the end of 30.00元, so the old sum would pass as well.
  await expect(shown(page).getByText('0.00元', { exact: true })).toBeVisible()
  await expect(office).toContainText('城西办事处')

  await fill(page, '上门安装服务', undefined, '人工服务')
  for (const field of ['市', '区县']) await shown(page).getByPlaceholder(`请输入用户所在${field}`).fill('上城')
  await shown(page).getByPlaceholder('请输入小区/村庄名称').fill('幸福里二期')
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await button(page, '取消').tap()
  await agree(page)
  // After the cancelled payment the form stands ready for the next order: the customer is gone,
  // the office stays.
  await expect(shown(page).getByPlaceholder('请输入用户姓名')).toHaveValue('')
  await expect(office).toContainText('城西办事处')
  await page.goBack()
  // Cancelling ended the payment, not the order, which is in the list and can still be paid.
  await button(page, /幸福里二期/).tap()
  await expect(button(page, '去支付')).toBeVisible()
})

test('who is refused the list of offices sells without one', async ({ open, page }) => {
  // Set before the page opens, because the form asks for the offices as it loads.
  await page.route('**/myOfficeList', (route) =>
    route.fulfill({ json: { statusCode: 101, msg: '您不属于任何办事处' } }),
  )
  await open(pageOf('insuranceSale'))
  await told(page, '您不属于任何办事处')
  // Starts listening before the sale and is awaited after it; otherwise the request could pass
  // unnoticed.
  const sent = page.waitForRequest('**/insuranceSaleSubmit')
  await sell(page)
  expect(new URLSearchParams((await sent).postData()!).get('officeId')).toBe('0')
})

test('a meter is replaced in two steps; what was photographed outlives the way back', async ({ open }) => {
  const page = await open(pageOf('residentialMeterReplacement'))
  await button(page, '下一步').tap()
  await told(page, '请输入用户姓名')
  await button(page, /办事处/).tap()
  await page.getByText('城西办事处').click()
  await page.getByText('确认', { exact: true }).click()
  await fill(page, 'G2.5', '请输入联系电话')
  await button(page, '下一步').tap()
  await addPhoto(page, '施工前照片')
  await button(page, '上一步').tap()
  await expect(shown(page).getByPlaceholder('请输入用户姓名')).toHaveValue('王小明')
  await button(page, '下一步').tap()
  await button(page, '提交').tap()
  // The complaint is about the second photo, which shows that the first one is still there after
  // going back a step.
  await told(page, '请上传施工中照片')
  await addPhoto(page, '施工中照片')
  await addPhoto(page, '施工后照片')
  await button(page, '提交').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await expect(shown(page).getByRole('img', { name: '支付二维码' })).toBeVisible()
  await expect(shown(page).getByText('物联网燃气表 G2.5')).toBeVisible()
})

test('the cashier holds nobody without network, and an order can be paid later', async ({ open }) => {
  const page = await open(pageOf('safeOrder/detail?orderId=safe-order-toPay'))
  await page.route('**/pay/info', (route) => route.abort(), { times: 1 })
  const pay = async () => {
    await button(page, '去支付').tap()
    await page.getByRole('button', { name: '微信支付' }).click()
  }
  await pay()
  await expect(shown(page).getByText('网络错误，点击重试')).toBeVisible()
  await page.goBack()
  await pay()
  await expect(shown(page).getByRole('img', { name: '支付二维码' })).toBeVisible()
  // Without `times` no cancelling ever reaches the service. The user reads the same words as for a
  // lost answer, and the order stays payable.
  await page.route('**/pay/cancel', (route) => route.abort())
  await button(page, '取消').tap()
  await agree(page)
  await told(page, '没有收到回复，可能已经成功，请核实')
  await page.goBack()
  await expect(button(page, '去支付')).toBeVisible()
})

test('who leaves the cashier before it has loaded hears no more of that payment', async ({ open }) => {
  const page = await open(pageOf('safeOrder/detail?orderId=safe-order-toPay'))
  let answer = () => {}
  const held = new Promise<void>((done) => {
    answer = done
  })
  await page.route('**/pay/info', (route) => held.then(() => route.continue()))
  // Makes sure that the cashier has sent its request before it is left; else the test might leave
  // too early to prove anything.
  const asked = page.waitForRequest('**/pay/info')
  await button(page, '去支付').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  await asked
  await page.goBack()
  await expect(button(page, '去支付')).toBeVisible()
  let polls = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/pay/result')) polls++
  })
  const loaded = page.waitForResponse('**/pay/info')
  answer()
  await loaded
  // Gives polling time to begin, had the late answer started it. Without the wait, 0 would prove
  // nothing.
  await page.waitForTimeout(1500)
  expect(polls).toBe(0)
})

test('the cashier shows money as the service writes it', async ({ open, page }) => {
  const money = { discountMoney: '0.00', deposit: '50.00', payableAmount: '120.00', needPayMoney: '45.50' }
  // Fetches the real answer and replaces only the sums, so the rest of the bill stays as the
  // service sent it.
  await page.route('**/pay/info', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, ...money } } })
  })
  await open(pageOf('safeOrder/detail?orderId=safe-order-toPay'))
  await button(page, '去支付').tap()
  await page.getByRole('button', { name: '微信支付' }).click()
  const bill = shown(page).getByRole('region', { name: '个性化安装部分' })
  await expect(bill).toContainText('已收金额￥120.00(包含已缴纳押金￥50.00)需缴金额￥45.50')
  // As a text, '0.00' is truthy, so the discount must be judged by its number to stay hidden.
  await expect(bill).not.toContainText('折扣优惠')
})
