/*
 * Runs the app in a browser through whole jobs on safety device orders, from the list to the
 * payment. A second phone, a held request or a lost answer disturbs several of them, and the tests
 * then look at what the user is told and what the order holds afterwards. Orders are reached by
 * fixed ids or addresses, and the expected counts rest on the data that each test starts with.
 */
import {
  agree,
  button,
  expect,
  loseAnswer,
  type Page,
  placeOf,
  restore,
  shown,
  tab,
  test,
  told,
} from '../../../tests/app'
import { addPhoto, sign } from '../../../tests/gas'

const pageOf = (name: string) => `/pagesPlugin/vornelDigital/${name}`
const card = (page: Page, text: string) => shown(page).getByRole('button', { name: text })
/**
 * What the user is told when a request got no answer, whether or not it was carried out.
 */
const UNHEARD = '没有收到回复，可能已经成功，请核实'

test('an order: accepted, visited, signed for, and paid on the customer’s own phone', async ({ open, browser }) => {
  const page = await open(pageOf('safeOrder/index'))
  await expect(tab(page, '待接单(3)')).toBeVisible()
  await shown(page)
    .getByPlaceholder(/请输入手机号/)
    .fill('沈春梅')
  // The search narrows the counts on the tabs too, and this one is compared again at the end.
  await expect(tab(page, '已完成(2)')).toBeVisible()
  await card(page, '杭州市 幸福里小区 3栋').tap()
  await button(page, '接单').tap()

  await addPhoto(page, '上传施工前照片')
  await button(page, '添加耗材').tap()
  await button(page, '波纹管').tap()
  await shown(page).getByText('不锈钢波纹管 2米').tap()
  await button(page, '确定(已选择1项)').tap()
  await told(page, '不锈钢波纹管 2米库存不足，可用0')
  // After the refusal the 2 m pipe is still selected. This tap takes it off, so that the button
  // counts one again once the 1 m pipe is picked.
  await shown(page).getByText('不锈钢波纹管 2米').tap()
  await shown(page).getByText('不锈钢波纹管 1米').tap()
  await button(page, '确定(已选择1项)').tap()
  await shown(page).getByRole('spinbutton', { name: '不锈钢波纹管 1米的数量' }).fill('2')
  // Two pieces at 45 each, so the total follows the typed quantity.
  await expect(shown(page).getByText('￥90.00')).toBeVisible()
  await button(page, '提交').tap()

  await addPhoto(page, '上传施工后照片')
  await addPhoto(page, '施工方自检照片上传')
  await button(page, '提交').tap()
  await told(page, '请用户签名')
  await sign(page)
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  const charge = async () => {
    // The wait begins before the tap, since a request that leaves earlier would be missed; it is
    // awaited only at the end.
    const sent = page.waitForRequest('**/safeOrder/complete')
    await button(page, '提交').tap()
    await page.getByRole('button', { name: '微信支付' }).click()
    await button(page, '完成').tap() // he follows the official account
    return (await sent).postData()
  }
  // The first payment is called off and the form sent again. Equal bodies show that the second
  // send carries the same photos and signature instead of new uploads.
  const work = await charge()
  await button(page, '取消').tap()
  await agree(page)
  expect(await charge()).toBe(work) // with the photos and the signature that stand there

  const code = await shown(page).getByRole('img', { name: '支付二维码' }).getAttribute('src')
  // The address of the QR picture carries the payment link in its `text` parameter. It is resolved
  // against the page, as it may be relative.
  const link = new URL(code!, page.url()).searchParams.get('text')!
  // A new context shares no cookies or storage with the fitter's page, as on a phone of the
  // customer's own.
  const customer = await (await browser.newContext()).newPage()
  await customer.goto(link)
  await expect(shown(customer).getByText('不锈钢波纹管 1米')).toBeVisible()
  await button(customer, '确认支付').click()
  await expect(customer.getByText('支付成功！')).toBeVisible()
  await agree(customer)
  await expect(shown(customer).getByRole('status')).toHaveText('支付成功！')
  await customer.context().close()

  await agree(page)
  await expect(shown(page).getByRole('heading', { name: '工单详情' })).toBeVisible()
  await expect(button(page, '补录耗材')).toBeVisible()
  await expect(button(page, '去支付')).toHaveCount(0)
  await page.goBack()
  // One more than the 2 at the start, so the list behind has taken in the finished order.
  await expect(tab(page, '已完成(3)')).toBeVisible()
})

test('the list and its counts answer a filter, and the counts stay when new ones are refused', async ({ open }) => {
  const page = await open(pageOf('safeOrder/index'))
  await button(page, '筛选').tap()
  await page.getByPlaceholder('请输入小区').fill('锦绣花园')
  await page.getByText('确定', { exact: true }).tap()
  await expect(tab(page, '待接单(1)')).toBeVisible()
  await expect(card(page, '杭州市 锦绣花园 12栋')).toBeVisible()
  await expect(card(page, '幸福里小区')).toHaveCount(0)
  // Only the counts are refused from here on; the list still answers, so the next tab can show its
  // orders.
  await page.route('**/myCount', (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }))
  await tab(page, '未解决').tap()
  await expect(card(page, '杭州市 锦绣花园 2栋')).toContainText('未解决：拒绝整改（费用）')
  await expect(tab(page, '待接单(1)')).toBeVisible()
})

test('a colleague was quicker; an unresolved order is taken up again; one that was sent back is corrected', async ({
  open,
  openAs,
}) => {
  // This page is loaded before the colleague accepts, so its button is out of date when it is
  // tapped further down.
  const page = await open(pageOf('safeOrder/detail?orderId=safe-order-2'))
  await expect(button(page, '接单')).toBeVisible()
  const colleague = await openAs('13800000042', pageOf('safeOrder/detail?orderId=safe-order-2'))
  await button(colleague, '接单').click()
  await expect(shown(colleague).getByRole('heading', { name: '开始处理' })).toBeVisible()
  await button(page, '接单').tap()
  await told(page, '该工单已被蔡明接单')
  // The refusal makes the page reload: the button goes, and the colleague's name appears.
  await expect(button(page, '接单')).toHaveCount(0)
  await expect(shown(page).getByText('蔡明')).toBeVisible()

  await page.goto(pageOf('safeOrder/detail?orderId=safe-order-unresolved'))
  await button(page, '开始处理').tap()
  // This is the `goesOn` question of the kind, asked because the order has an abnormal status.
  await expect(page.getByText('确认用户家中可以安装安全装置')).toBeVisible()
  await agree(page)
  await shown(page).getByText('问题登记').tap()
  await page.getByText('到访不遇').click()
  await page.getByText('确认', { exact: true }).click()
  // Once a problem is registered the form no longer asks for materials, so the step can be sent
  // without them.
  await expect(shown(page).getByText('燃气灶施工用材')).toHaveCount(0)
  await button(page, '提交').tap()
  await expect(shown(page).getByText('到访不遇')).toBeVisible()

  await page.goto(pageOf('safeOrder/detail?orderId=safe-order-toCorrect'))
  await button(page, '整改').tap()
  await addPhoto(page, '整改前照片')
  await button(page, '提交').tap()
  await told(page, '请上传整改后照片')
  await addPhoto(page, '整改后照片')
  await loseAnswer(page, '**/safeOrder/correction')
  await button(page, '提交').tap()
  await told(page, UNHEARD)
  await button(page, '提交').tap()
  await told(page, '该工单不需要整改') // it was stored all the same
  await page.goBack()
  await agree(page)
  await expect(shown(page).getByRole('heading', { name: '工单详情' })).toBeVisible()
  await expect(button(page, '整改')).toHaveCount(0)
})

test('an order has its own buttons, and its kind of customer, whatever stands beside them or is missing', async ({
  open,
}) => {
  const page = await open()
  let fail = () => {}
  const failed = new Promise<void>((done) => {
    fail = done
  })
  // The dictionary stays unanswered until `fail()` is called, which gives the test a time when the
  // name is still pending and one when it has failed.
  await page.route('**/vornelDigital/dictionary', (route) => failed.then(() => route.abort()))
  await page.route('**/safeOrder/detail', async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    // The rest is the service's own answer; only these two lists are emptied. The button expected
    // at the end must therefore not depend on them.
    return route.fulfill({ json: { ...answer, data: { ...data, btnList: [], operateBtns: [] } } })
  })
  await page.goto(pageOf('safeOrder/detail?orderId=safe-order-done'))
  const customer = shown(page).getByRole('region', { name: '用户信息' })
  await expect(customer).toContainText('用户类型')
  await expect(customer, 'while its name may still come').not.toContainText('用户类型1')
  fail()
  // With the dictionary gone for good, the bare value 1 stands in for the name.
  await expect(customer).toContainText('用户类型1')
  await expect(button(page, '补录耗材')).toBeVisible()
})

test('a visit outlives the app until its last step is sent, and steps whose answers got lost are done once', async ({
  open,
}) => {
  const page = await open(pageOf('safeOrder/detail?orderId=safe-order-accepted'))
  await expect(shown(page).getByText('普通住宅')).toBeVisible()
  await button(page, '开始处理').tap()
  await addPhoto(page, '上传施工前照片')
  await button(page, '添加耗材').tap()
  await button(page, '人工服务').tap()
  await shown(page).getByText('政府补贴安全装置').tap()
  await button(page, '确定(已选择1项)').tap()
  // The service carries out the step, but its answer never reaches the page. The second tap has to
  // lead on to the next step all the same.
  await loseAnswer(page, '**/safeOrder/process')
  await button(page, '提交').tap()
  await told(page, UNHEARD)
  await button(page, '提交').tap()

  await addPhoto(page, '上传施工后照片')
  await addPhoto(page, '施工方自检照片上传')
  await sign(page)
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  await page.reload() // the phone has needed the memory for its camera
  await restore(page)
  await button(page, '施工完成').tap() // it begins anew
  await expect(shown(page).getByRole('img', { name: '用户签名' })).toBeVisible()
  await loseAnswer(page, '**/safeOrder/complete')
  await button(page, '施工完成').tap()
  await told(page, UNHEARD)
  await button(page, '施工完成').tap()
  // The lost send had already finished the order, so the repeated one is refused.
  await told(page, '该订单状态不能操作！')
  await page.goto(pageOf('safeOrder/detail?orderId=safe-order-accepted'))
  await expect(button(page, '补录耗材')).toBeVisible()
  // The material went out with both sends of the first step, yet it is stored once.
  await expect(shown(page).getByText('政府补贴安全装置 / 0 / 套')).toHaveCount(1)
})

test('what is changed on another phone meanwhile stays: removed materials don’t come back', async ({
  open,
  openAs,
}) => {
  const address = pageOf('safeOrder/execute?orderId=safe-order-visited')
  const page = await open(address)
  await expect(button(page, '移除不锈钢波纹管 1米')).toBeVisible()
  // Both phones now show the same two pipes; what follows depends on the first one having loaded
  // before the second removes one.
  const other = await openAs('13800000001', address)
  await button(other, '移除不锈钢波纹管 1米').tap()
  await button(other, '施工完成').tap()
  await expect(shown(other).getByRole('heading', { name: '处理完成' })).toBeVisible()

  await shown(page).getByRole('spinbutton', { name: '不锈钢波纹管 1.5米的数量' }).fill('2')
  await button(page, '施工完成').tap()
  await expect(shown(page).getByRole('heading', { name: '处理完成' })).toBeVisible()
  // Sent without photos on purpose: the message shows that the page has reached its second step.
  await button(page, '施工完成').tap()
  await told(page, '请上传施工后照片')
  await expect(shown(page).getByRole('heading', { name: '处理完成' })).toBeVisible()
  await page.goto(pageOf('safeOrder/detail?orderId=safe-order-visited'))
  const used = shown(page).getByRole('region', { name: '使用耗材' }).getByRole('listitem')
  // The 1 m pipe was still in this form when it was sent, but it stays removed, while the quantity
  // of 2 typed here is kept.
  await expect(used).toHaveText(['不锈钢波纹管 1.5米 / 58 / 根× 2'])
})

test('a problem registered on another phone ends the second step, whose entries wait for the next visit', async ({
  open,
  openAs,
}) => {
  const address = pageOf('safeOrder/execute?orderId=safe-order-visited')
  const page = await open(address)
  await button(page, '施工完成').tap()
  await addPhoto(page, '上传施工后照片')
  await addPhoto(page, '施工方自检照片上传')
  const other = await openAs('13800000001', address)
  await shown(other).getByText('问题登记').tap()
  await other.getByText('到访不遇').click()
  await other.getByText('确认', { exact: true }).click()
  await button(other, '施工完成').tap()
  // With a problem registered, the first step ends the visit, so no second step opens.
  await expect(shown(other).getByText('快捷操作入口')).toBeVisible()

  await button(page, '施工完成').tap()
  await told(page, '该订单状态不能操作！')
  await page.goBack() // what he has filled in waits, without a question
  await expect(shown(page).getByText('快捷操作入口')).toBeVisible()
  await page.goto(address)
  await restore(page)
  // The restored form begins with the first step again; the photo added to the second is seen once
  // this has been sent.
  await button(page, '提交').tap()
  await expect(shown(page).getByText('施工方自.gif')).toBeVisible()
})

test('who goes back before the answer is there stays where he is, and what he sees there follows', async ({ open }) => {
  const page = await open(pageOf('safeOrder/index'))
  let goOn = () => {}
  const held = new Promise<void>((done) => {
    goOn = done
  })
  // The accept request waits here, so that the user can leave the page before it is answered.
  await page.route('**/safeOrder/accept', (route) => held.then(() => route.continue()))
  await card(page, '杭州市 幸福里小区 5栋').tap()
  await expect(shown(page).getByText('待接单')).toBeVisible()
  await button(page, '接单').tap()
  await page.goBack()
  await expect(card(page, '杭州市 锦绣花园 12栋')).toBeVisible()
  goOn()
  // The page is closed by now, so there is only this message and no jump to the form; the list
  // below it drops the order by itself.
  await told(page, '接单成功')
  await expect(tab(page, '待接单(2)')).toBeVisible()
  await expect(card(page, '杭州市 幸福里小区 5栋')).toHaveCount(0)
})

test.describe('taps 300 ms apart', () => {
  test.use({ tapsApart: 300 })

  test('a nervous finger on what was picked doesn’t send the form beneath', async ({ open }) => {
    const page = await open(pageOf('safeOrder/execute?orderId=safe-order-visited'))
    const sent: string[] = []
    page.on('request', (request) => {
      // Just the two sending steps are noted, by name; requests for anything else are ignored.
      const step = /safeOrder\/(process|complete)$/.exec(request.url())
      if (step) sent.push(step[1]!)
    })
    await button(page, '添加耗材').tap()
    await button(page, '人工服务').tap()
    await shown(page).getByText('政府补贴安全装置').tap()
    // The place is measured beforehand because the button goes away once a tap has worked. The
    // later taps then fall on whatever lies beneath.
    const { x, y } = await placeOf(button(page, '确定(已选择1项)'))
    for (let taps = 0; taps < 5; taps++) await page.touchscreen.tap(x + 40, y + 10)
    await expect(shown(page).getByText('政府补贴安全装置')).toBeVisible()
    // Leaves a stray request time to go out; an empty list checked at once would prove nothing.
    await page.waitForTimeout(200)
    expect(sent).toEqual([])
    await button(page, '施工完成').tap()
    await expect(shown(page).getByRole('heading', { name: '处理完成' })).toBeVisible()
    await button(page, '施工完成').tap() // the second step's has the same words
    await page.waitForTimeout(200)
    // The second step lacks its required photos, so its tap sends no 'complete'.
    expect(sent).toEqual(['process'])
  })
})
