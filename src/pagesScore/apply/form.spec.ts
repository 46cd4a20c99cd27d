/*
 * Drives the application form in a browser through its failures: a refused code, a refused
 * submission, a lost network and a back by mistake. Each test makes a failure with a route or by
 * going offline, lifts it, and then checks that the same page goes on with what was entered.
 * Leaving asks a question only once something was entered, which the last test checks from the
 * other side.
 */
import { button, choosePeople, expect, test, told } from '../../../tests/app'

test('a printed code presets the form; a code that is refused says why, and can be tried again', async ({
  open,
  page,
}) => {
  // Read anew at each request, so that one route can first refuse and later let the retry through.
  let refused = true
  await page.route('**/qrCode/standard/detail', (route) =>
    refused ? route.fulfill({ json: { statusCode: 101, msg: '二维码已停用' } }) : route.fallback(),
  )
  await open('/pagesScore/apply/apply?qrCodeId=code-visit')
  await expect(page.getByText('贡献申请/自定义申请')).toBeVisible()
  await expect(page.getByText('(0~30)').or(page.getByText('(-50~100)'))).toBeVisible()
  refused = false
  await button(page, '二维码已停用，点击重试').tap()
  await expect(page.getByText('参与客户接待')).toBeVisible()
  await button(page, '取消').tap() // without a question, as nothing was typed
  await expect(page.getByRole('navigation')).toBeVisible()
  await open('/pagesScore/apply/apply?qrCodeId=code-visit')
  for (const name of ['沈悦', '曾志伟', '邓超']) await expect(button(page, `移除${name}`)).toBeVisible()
  await button(page, '移除曾志伟').tap()
  const json = { statusCode: 101, msg: '今日申请已达上限' }
  // Only the first submission is refused; the route is spent after one use, so the second tap gets
  // past it.
  await page.route('**/score/apply/add', (route) => route.fulfill({ json }), { times: 1 })
  await button(page, '申请').tap()
  await told(page, '今日申请已达上限')
  // The person removed before the refusal must stay removed: a refusal may not reset the form to
  // the preset of the code.
  await expect(button(page, '移除曾志伟')).toHaveCount(0)
  // The wait starts before the tap and is awaited after it; begun later, it could miss the
  // request.
  const sent = page.waitForRequest('**/score/apply/add')
  await button(page, '申请').tap()
  const form = new URLSearchParams((await sent).postData() ?? '')
  expect(Object.fromEntries(form)).toMatchObject({ type: '0', applySource: '3', 'standardList[0][score]': '3' })
  await told(page, '申请成功，请等待审批')
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('a back asks also after the code was tried again', async ({ open, page }) => {
  const refusal = { json: { statusCode: 101, msg: '二维码已停用' } }
  // One refusal is enough here, as the retry has to succeed. What matters is that the person
  // chosen between the two still counts as input after the standard has loaded.
  await page.route('**/qrCode/standard/detail', (route) => route.fulfill(refusal), { times: 1 })
  await open('/pagesScore/apply/apply?qrCodeId=code-visit')
  await button(page, '选择奖扣对象').tap()
  await choosePeople(page, '张伟')
  await button(page, '二维码已停用，点击重试').tap()
  await expect(page.getByText('参与客户接待')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
})

test('what was typed outlives a refusal, a lost network and a back by mistake', async ({ open, page }) => {
  await page.route('**/score/apply/init', (route) => route.abort())
  await open('/pagesScore/apply/apply')
  const again = button(page, '可调整的贡献范围加载失败，点击重试')
  await expect(again).toBeVisible()
  // A range that failed to load must not be shown as a range of 0 to 0.
  await expect(page.getByText('上限与下限为0')).toHaveCount(0)
  await page.unroute('**/score/apply/init')
  await again.tap()
  await expect(page.getByText('(-50~100)')).toBeVisible()

  await button(page, '选择奖扣对象').tap()
  await choosePeople(page, '张伟')
  await page.getByPlaceholder('请输入备注').fill('完成机房搬迁')
  // One above the upper limit of 100, so the range check has to refuse it.
  await page.getByRole('spinbutton').fill('101')
  await button(page, '申请').tap()
  await told(page, '申请贡献须在-50到100之间')
  await page.getByRole('spinbutton').clear()
  // Typed key by key, so the field passes through a lone minus, which a number input reports as an
  // empty value. Filling it in at once would not cover that step.
  await page.getByRole('spinbutton').pressSequentially('-20')
  await expect(page.getByRole('spinbutton')).toHaveValue('-20')
  await page.context().setOffline(true)
  await button(page, '申请').tap()
  await told(page, '网络错误')
  await page.context().setOffline(false)
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // Looked for within the dialog, since the form has a 取消 button of its own.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await expect(page.getByPlaceholder('请输入备注')).toHaveValue('完成机房搬迁')
  await expect(page.getByRole('spinbutton')).toHaveValue('-20')
  await button(page, '申请').tap()
  await told(page, '申请成功，请等待审批')
})

test('whoever has typed nothing leaves without a question', async ({ open }) => {
  const page = await open('/pagesScore/standard/detail?id=standard-1')
  await button(page, /申请/).tap()
  await expect(page.getByText('添加标准')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '新建贡献申请' })).toHaveCount(0)
})
