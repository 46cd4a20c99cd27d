import { button, choosePeople, expect, loseAnswer, shown, test, told } from '../../../tests/app'

test('a printed code presets the form; a code that is refused says why, and can be tried again', async ({
  open,
  page,
}) => {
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
  await page.route('**/score/apply/add', (route) => route.fulfill({ json }), { times: 1 })
  await button(page, '申请').tap()
  await told(page, '今日申请已达上限')
  await expect(button(page, '移除曾志伟')).toHaveCount(0)
  const sent = page.waitForRequest('**/score/apply/add')
  await button(page, '申请').tap()
  const form = new URLSearchParams((await sent).postData() ?? '')
  expect(Object.fromEntries(form)).toMatchObject({ type: '0', applySource: '3', 'standardList[0][score]': '3' })
  await told(page, '申请成功，请等待审批')
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('what was typed outlives a refusal, a lost network and a back by mistake', async ({ open, page }) => {
  await page.route('**/score/apply/init', (route) => route.abort())
  await open('/pagesScore/apply/apply')
  const again = button(page, '可调整的贡献范围加载失败，点击重试')
  await expect(again).toBeVisible()
  await expect(page.getByText('上限与下限为0')).toHaveCount(0)
  await page.unroute('**/score/apply/init')
  await again.tap()
  await expect(page.getByText('(-50~100)')).toBeVisible()

  await button(page, '选择奖扣对象').tap()
  await choosePeople(page, '张伟')
  await page.getByPlaceholder('请输入备注').fill('完成机房搬迁')
  await page.getByRole('spinbutton').fill('101')
  await button(page, '申请').tap()
  await told(page, '申请贡献须在-50到100之间')
  await page.getByRole('spinbutton').clear()
  await page.getByRole('spinbutton').pressSequentially('-20')
  await expect(page.getByRole('spinbutton')).toHaveValue('-20')
  await page.context().setOffline(true)
  await button(page, '申请').tap()
  await told(page, '网络错误')
  await page.context().setOffline(false)
  await page.goBack() // without a question: it waits for him
  await expect(page.getByRole('navigation')).toBeVisible()
  await open('/pagesScore/apply/apply')
  await page.getByRole('button', { name: '恢复', exact: true }).tap()
  await expect(page.getByPlaceholder('请输入备注')).toHaveValue('完成机房搬迁')
  await expect(page.getByRole('spinbutton')).toHaveValue('-20')
  await button(page, '申请').tap()
  await told(page, '申请成功，请等待审批')
})

test('whoever has typed nothing leaves without a question; what was typed for chosen standards outlives a reload', async ({
  open,
}) => {
  const page = await open('/pagesScore/standard/detail?id=standard-1')
  await button(page, /申请/).tap()
  await expect(page.getByText('添加标准')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '新建贡献申请' })).toHaveCount(0)

  await page.goto('/pagesScore/standard/index?mode=selectStandard&redirectTo=apply')
  for (const name of ['参与客户接待', '协助其他部门解决现场问题'])
    await shown(page).getByRole('article').filter({ hasText: name }).getByRole('checkbox').check()
  await button(page, /已选择2个/).tap()
  await page.getByPlaceholder('请输入备注').first().fill('陪同客户一天')
  await page.getByRole('spinbutton').fill('9')
  await page.reload()
  await expect(page.getByPlaceholder('请输入备注')).toHaveCount(2)
  await expect(page.getByPlaceholder('请输入备注').first()).toHaveValue('陪同客户一天')
})

test('a standard that was chosen in place of the first one is there after a reload, without a question', async ({
  open,
}) => {
  const page = await open('/pagesScore/apply/apply?id=standard-1')
  const row = (name: string) => shown(page).getByRole('article').filter({ hasText: name }).getByRole('checkbox')
  await button(page, /主动承担职责以外的紧急工作/).tap()
  await row('主动承担职责以外的紧急工作').uncheck()
  await row('参与客户接待').check()
  await button(page, /已选择1个/).tap()
  await expect(button(page, /参与客户接待/)).toBeVisible()
  await page.reload()
  await told(page, '已恢复您上次未提交的内容')
  await expect(button(page, /参与客户接待/)).toBeVisible()
  await expect(button(page, /主动承担职责以外的紧急工作/)).toHaveCount(0)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a refused application is found again in whatever order its standards are chosen; who looks for one lands in the list', async ({
  open,
  page,
}) => {
  await open('/pagesScore/apply/index')
  const begin = async (...rows: number[]) => {
    await button(page, '申请贡献').tap()
    for (const row of rows) await shown(page).getByRole('checkbox').nth(row).tap()
    await button(page, '申请贡献(已选择2个标准)').tap()
  }
  await begin(0, 1)
  await button(page, '选择奖扣对象').tap()
  await choosePeople(page, '张伟')
  const json = { statusCode: 101, msg: '今日申请已达上限' }
  await page.route('**/score/apply/add', (route) => route.fulfill({ json }), { times: 1 })
  await button(page, '申请').tap()
  await told(page, '今日申请已达上限')
  await page.goBack()
  await button(page, '申请贡献(已选择2个标准)').waitFor()
  await page.goBack()
  await begin(1, 0)
  await page.getByRole('button', { name: '恢复', exact: true }).tap()
  await expect(button(page, '移除张伟')).toBeVisible()

  await loseAnswer(page, '**/score/apply/add')
  await button(page, '申请').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await button(page, '申请').tap()
  await page.getByRole('button', { name: '先去查看' }).tap()
  await expect(page.getByRole('heading', { name: '贡献记录' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
})
