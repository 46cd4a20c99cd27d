/*
 * Drives the form that asks for a reason, opened from a gallery page for several actions. It
 * checks that input outlives failed sending, that leaving asks only about changed text, and that
 * the fields differ with the action. After success the gallery lists what was told to refresh,
 * which the tests read by its test id.
 */
import { expect, type Page, test } from '../../../../tests/app'

const toast = (page: Page) => page.getByRole('alert')
const confirm = (page: Page) => page.getByRole('button', { name: '确定' }).click()

async function openForm(page: Page, name: string) {
  await page.getByText(name, { exact: true }).click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
}

test('an appeal survives a refusal and a lost network, and reaches the report once', async ({ open, openAs }) => {
  const page = await openAs('13800000003', '/gallery/refuse') // who has written the report
  await openForm(page, '申诉')
  const reason = page.getByLabel('理由*')
  // Spaces alone must count as no reason.
  await reason.fill('   ')
  await confirm(page)
  await expect(toast(page)).toHaveText('请输入理由')

  await reason.fill('进度已达 100%，请复核')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加附件' }).click()
  await page.getByText('相册').click()
  await (await chooser).setFiles('src/assets/tabbar/tabbar_1.svg')
  await expect(page.getByText('tabbar_1')).toBeVisible()
  await expect(page.getByRole('button', { name: '删除' })).toBeVisible()

  await page.route('**/report/appeal', (route) => route.fulfill({ json: { statusCode: 101, msg: '申诉期已过' } }))
  await confirm(page)
  await expect(toast(page)).toHaveText('申诉期已过')
  await page.unroute('**/report/appeal')
  await page.context().setOffline(true)
  await confirm(page)
  await expect(toast(page)).toHaveText('网络错误')
  // The network is back before the text is checked, and the same form is then sent without typing
  // anything again.
  await page.context().setOffline(false)
  await expect(reason).toHaveValue('进度已达 100%，请复核')

  // Starts to wait before the double click, which must not send the appeal twice.
  const sent = page.waitForRequest('**/report/appeal')
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(page.getByTestId('told')).toHaveText('汇报，汇报列表')
  // This is attachs[0]= in its encoded form, so the uploaded file went along with the reason.
  expect((await sent).postData()).toContain('attachs%5B0%5D=')
  const reviewer = await open('/pagesReport/detail/detail?id=report-appraised-reviewer')
  await expect(reviewer.getByText('进度已达 100%，请复核')).toBeVisible()
  await expect(reviewer.getByText('tabbar_1')).toBeVisible()
})

test('what was typed is given up only on request; an earlier reason alone is no typing', async ({ open }) => {
  const page = await open('/gallery/refuse')
  const back = page.getByRole('button', { name: '返回' })
  await openForm(page, '修改驳回原因')
  const reason = page.getByLabel('原因*')
  await expect(reason).toHaveValue('缺少客户验收单，完成度按 80% 计。')
  await back.click()
  // Opening the form again works only if the first return asked nothing, as the earlier reason was
  // left unchanged.
  await openForm(page, '修改驳回原因')
  await reason.fill('验收单已补')
  await back.click()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(reason).toHaveValue('验收单已补')
  await back.click()
  // The form has a button of the same name; the question's button comes last.
  await page.getByRole('button', { name: '确定' }).last().click()
  await expect(page.getByTestId('told')).toBeVisible()
})

test('a task starts again only with its contribution; some actions take no attachments', async ({ open }) => {
  const page = await open('/gallery/refuse')
  await openForm(page, '重新发起任务')
  await page.getByLabel('原因*').fill('客户追加了需求')
  await confirm(page)
  await expect(toast(page)).toHaveText('请输入贡献')
  await page.getByLabel('贡献*').fill('12.5')
  await page.route('**/taskInfo/repeat', async (route) => {
    expect(route.request().postData()).toContain('score=12.5')
    // Code 1001 instead of 100 must count as success too, so the form closes and the refresh is
    // told.
    await route.fulfill({ json: { statusCode: 1001, msg: '已重新发起，等待审批' } })
  })
  await confirm(page)
  await expect(page.getByTestId('told')).toHaveText('task-1，任务列表')
  await openForm(page, '不接受审核人变更')
  await expect(page.getByLabel('备注')).toBeVisible()
  // The remark field is awaited first, so the form is already there when the attachments are found
  // missing.
  await expect(page.getByText('附件')).toHaveCount(0)
})
