/*
 * Plays the payroll through in a browser with the roles it involves: the one who prepares pay, the
 * one who approves it and the employee who receives it, each on a page of their own. The first
 * test carries a new scheme and its batch from creation to archiving, so each step needs those
 * before it. The shorter tests open batches and appeals by known ids or texts from the test data.
 * Requests are recorded or cut off where a test is about what was asked, or about what a screen
 * does without an answer.
 */
import { readFile } from 'node:fs/promises'
import { agree, button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'
import { newFile } from '../../tests/files'
import { choose } from '../../tests/task'

const APPROVER = '13800000046' // 薛宝珍
const MEMBER = '13800000030' // 曹颖
const MANAGE = '/pagesSalary/manage/index'

const item = (page: Page, position: number) => shown(page).getByRole('region', { name: `第 ${position} 项` })
const card = (page: Page, text: string | RegExp) => shown(page).getByRole('button').filter({ hasText: text }).first()
/**
 * `position` counts from 1 and must be the place that the new item gets, since the item is then
 * found by its number.
 */
async function addItem(page: Page, position: number, code: string, name: string) {
  await button(page, '添加工资项').click()
  await item(page, position).getByLabel('Code').fill(code)
  await item(page, position).getByLabel('名称').fill(name)
}
/** Takes the batch's main step, and agrees to it. */
async function step(page: Page, name: string, answer: string | RegExp) {
  await button(page, name).click()
  await agree(page)
  await told(page, answer)
}

test('a scheme pays its members: a month is worked out, corrected, rejected, passed, paid and closed', async ({
  open,
  openAs,
}) => {
  test.slow()
  const page = await open(`${MANAGE}?tab=scheme`)
  await button(page, '新建工资方案').click()
  await shown(page).getByLabel('方案名称').fill('市场专项')
  await button(page, '指定人').click()
  await button(page, '选择成员').click()
  await choosePeople(page, '曹颖')
  await addItem(page, 1, 'Basic', '底薪')
  await item(page, 1).getByLabel('固定金额').fill('5000')
  // Differs from the first code only in its capital letter, which already counts as a repetition;
  // the scheme isn't saved until the code is changed.
  await addItem(page, 2, 'basic', '奖金')
  await choose(page, '类型', '手动')
  await button(page, '保存').click()
  await told(page, 'Code「basic」重复，请修改')
  await item(page, 2).getByLabel('Code').fill('Bonus')
  await addItem(page, 3, 'Fund', '公积金')
  await choose(page, '分组', '代扣')
  await choose(page, '类型', '公式')
  // Ends in a space, so that the variable inserted next gives exactly `0.1 * {Basic}`.
  await item(page, 3).getByLabel('公式').fill('0.1 * ')
  await item(page, 3).getByText('插入变量').click()
  await button(page, '底薪 Basic').click()
  await button(page, '确认').click()
  await expect(item(page, 3).getByLabel('公式')).toHaveValue('0.1 * {Basic}')
  await button(page, '保存').click()
  await told(page, '方案已创建')

  await expect(card(page, '市场专项')).toContainText('适用范围：曹颖')
  await shown(page).getByRole('tab', { name: '工资批次' }).click()
  await button(page, '新建工资批次').click()
  // Nothing was picked on this page, so the new scheme has to be chosen already.
  await expect(button(page, /薪酬方案/)).toContainText('市场专项')
  await button(page, '创建').dblclick()
  await told(page, '批次已创建')
  await card(page, '市场专项').click()
  await button(page, '生成工资').click()
  await button(page, '确认生成').click()
  // The scheme covers one member, hence one success and neither failures nor unmatched people.
  await expect(shown(page).getByRole('status')).toContainText('生成成功 1 人，失败 0 人，未匹配 0 人')
  await button(page, '完成').click()

  const pay = shown(page).getByRole('article').filter({ hasText: '曹颖' })
  await expect(pay).toContainText('待录入“奖金”')
  // Here the expected answer is a refusal: the bonus is entered by hand and still missing, which
  // left a warning on the record.
  await step(page, '提交审核', '还有 1 名员工的告警未处理')
  await pay.getByRole('button', { name: '调整金额' }).click()
  const sheet = page.getByRole('dialog', { name: '调整金额' })
  await choose(page, '工资项', '奖金（Bonus）')
  // Saved once without an amount, to see that the sheet asks for it and stays open for the entries
  // below.
  await sheet.getByRole('button', { name: '保存' }).click()
  await told(page, '请输入调整后金额')
  await sheet.getByLabel('调整后金额').fill('600.5')
  await sheet.getByLabel('调整备注').fill('按考核结果')
  await sheet.getByRole('button', { name: '保存' }).click()
  await told(page, '金额已调整')
  // 5000 basic pay plus 600.50 bonus, less the fund's 0.1 × 5000 = 500, makes 5100.50.
  await expect(pay).toContainText('5100.50')
  // The corrected amount leaves the warning standing; it is confirmed separately before the batch
  // is submitted again.
  await pay.getByRole('button', { name: '复核告警' }).click()
  await page.getByRole('button', { name: '确认复核' }).click()
  await told(page, '告警已复核')
  await step(page, '提交审核', '已提交审核')
  // Whoever submitted the batch here gets no button to approve it; that is done by the other
  // account, opened next.
  await expect(button(page, '审核')).toHaveCount(0)

  const approver = await openAs(APPROVER, `${MANAGE}?tab=batch`)
  await card(approver, '市场专项').click()
  await button(approver, '审核').click()
  await button(approver, '驳回').click()
  // Confirmed without a reason first: a rejection needs one, while passing the batch further down
  // doesn't.
  await button(approver, '确定').click()
  await told(approver, '请输入驳回原因')
  await shown(approver).getByLabel('驳回原因').fill('奖金待核对')
  await button(approver, '确定').click()
  await told(approver, '审核完成')
  await expect(shown(approver).getByText('驳回原因：奖金待核对')).toBeVisible()

  // The reason has to show on the card in the list too. The rejected batch can then be submitted
  // again without any change to it.
  await page.goBack()
  await expect(card(page, '市场专项')).toContainText('驳回原因：奖金待核对')
  await card(page, '市场专项').click()
  await step(page, '提交审核', '已提交审核')
  await approver.goBack()
  await card(approver, '市场专项').click()
  await button(approver, '审核').click()
  await button(approver, '确定').click()
  await step(approver, '发放工资', '工资已发放')

  // The employee gets to the payslip through the notice that paying the batch sent out, and must
  // find the same amount there.
  const member = await openAs(MEMBER, '/pagesTeam/notice/notice?type=5&title=公司通知')
  await member
    .getByRole('button', { name: /工资条已发放/ })
    .first()
    .click()
  await expect(shown(member)).toContainText('¥ 5100.50')
  await step(member, '确认工资条', '工资条已确认')
  await expect(button(member, '确认工资条')).toHaveCount(0)

  // Nothing can be done with an archived batch, so its toolbar disappears.
  await step(approver, '归档', '批次已归档')
  await expect(shown(approver).getByRole('toolbar')).toHaveCount(0)
})

test.describe('an employee', () => {
  test.use({ phone: MEMBER })

  test('appeals with pictures, which the appeal waits for, and reads the answer', async ({ open, openAs }) => {
    test.slow()
    const page = await open('/pagesSalary/detail/index?id=batch-paid-30')
    await button(page, '发起申诉').click()
    await shown(page).getByLabel('申诉内容').fill('  餐费少算了两天 ')
    // Uploads are cut off before the pictures are chosen, so both fail, and the appeal must not go
    // out without them.
    await page.route('**/res/upload', (route) => route.abort())
    const chooser = page.waitForEvent('filechooser')
    await button(page, '添加图片').click()
    await page.getByRole('button', { name: '相册' }).click()
    await (await chooser).setFiles([newFile('考勤.gif'), newFile('行程.gif')])
    await expect(button(page, '上传失败，请重试')).toHaveCount(2)
    await button(page, '提交申诉').click()
    await told(page, '有附件上传失败，请重试或删除')
    await page.unroute('**/res/upload')
    // Only the first button is clicked, yet the second picture has to appear as well.
    await button(page, '上传失败，请重试').first().click()
    await expect(button(page, '图片 2')).toBeVisible()
    await button(page, '提交申诉').dblclick()
    await told(page, '申诉已提交')
    const appeal = shown(page).getByRole('article').filter({ hasText: '餐费少算了两天' })
    // The form was submitted with a double click, which must leave one appeal.
    await expect(appeal).toHaveCount(1)
    await expect(appeal).toContainText('待处理')

    const handler = await openAs(APPROVER, `${MANAGE}?tab=appeal`)
    await card(handler, '餐费少算了两天').click()
    // The picture that failed at first has to reach the one who handles the appeal.
    await expect(button(handler, '图片2')).toBeVisible()
    await button(handler, '提交处理').click()
    await told(handler, '请输入回复内容')
    await shown(handler).getByLabel('回复内容').fill('下月补发')
    await button(handler, '提交处理').click()
    await told(handler, '申诉已处理')
    await expect(card(handler, '餐费少算了两天')).toContainText('已解决')

    await page.goBack()
    await button(page, '申诉进度').click()
    // A locator searches anew each time it is used, so `appeal` finds the article as it stands
    // now, with the reply.
    await expect(appeal).toContainText('下月补发')
  })

  test('sees payslips alone, and without network can try again', async ({ open, page }) => {
    // Without the config no rights are known, so a button to try again has to appear in place of
    // the tabs.
    await page.route('**/salary/config/get', (route) => route.abort())
    await open(MANAGE)
    await expect(button(page, '网络错误，点击重试')).toBeVisible()
    await page.unroute('**/salary/config/get')
    await button(page, '网络错误，点击重试').click()
    // Given a list, `toHaveText` also checks the count: this employee has one tab and no other.
    await expect(shown(page).getByRole('tab')).toHaveText(['我的工资条'])
    await expect(card(page, /实发/)).toBeVisible()
    await expect(button(page, '新建工资批次')).toHaveCount(0)
  })
})

test('appeals are asked for what was chosen once the user asks, and for all after "重置"', async ({ open, page }) => {
  // The requests are compared whole below, so a field that shouldn't be sent makes the test fail.
  const asked: Record<string, string>[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/salary/appeal/list'))
      asked.push(Object.fromEntries(new URLSearchParams(request.postData() ?? '')))
  })
  await open(`${MANAGE}?tab=appeal`)
  await expect(card(page, '萧然')).toBeVisible()
  await button(page, '月份 全部').click()
  await button(page, '3月').click()
  await button(page, '确认').click()
  await expect(button(page, '月份 3月')).toBeVisible()
  // Confirming the month in its picker asks for nothing yet. The one request is that of opening
  // the page, and filters without a choice aren't sent.
  expect(asked).toEqual([{ offset: '0', limit: '10' }])
  await shown(page).getByRole('tab', { name: '已驳回' }).click()
  await expect(shown(page).getByText('暂无申诉数据')).toBeVisible()
  // Choosing a status asks at once and takes along the month that was waiting.
  expect(asked.at(-1)).toEqual({ offset: '0', limit: '10', month: '3', status: '4' })
  await button(page, '重置').click()
  await expect(card(page, '萧然')).toBeVisible()
  expect(asked.at(-1)).toEqual({ offset: '0', limit: '10' })
})

test('the template and the exported pay are Excel files', async ({ open }) => {
  const page = await open('/pagesSalary/batch/detail?id=batch-rejected')
  // Begins to wait before the click, so the download can't be missed, and returns the first two
  // bytes. An xlsx file is a ZIP archive, and those begin with `PK`.
  async function fetched(name: string) {
    const download = page.waitForEvent('download')
    await button(page, name).click()
    return (await readFile(await (await download).path())).subarray(0, 2).toString()
  }
  await button(page, '更多').click()
  expect(await fetched('导出')).toBe('PK')
  await button(page, '更多').click()
  await button(page, '导入工资').click()
  expect(await fetched('下载导入模板')).toBe('PK')
})

test('only the pay that was unfolded shows its items, however far the batch is scrolled', async ({ open }) => {
  const page = await open('/pagesSalary/batch/detail?id=batch-rejected')
  // Filtered by a text of the pay records, so that other articles on the page don't count.
  const records = shown(page).getByRole('article').filter({ hasText: '确认状态' })
  const unfolded = records.getByText(/^基本工资/)
  const [first, next] = [records.first(), records.nth(1)]
  await first.getByRole('button', { name: '明细' }).click()
  await expect(unfolded).toHaveCount(1)
  // Unfolding makes the record taller, so it is measured until the next one starts below its end:
  // from 100 with a height of 300, at 400 or later. A box that can't be measured yet throws and is
  // tried again.
  await expect(async () => {
    const [above, below] = [(await first.boundingBox())!, (await next.boundingBox())!]
    expect(below.y).toBeGreaterThanOrEqual(above.y + above.height)
  }).toPass()
  // Far more than the height of the list; the browser stops at its end.
  await page
    .getByRole('main')
    .last()
    .evaluate((box) => box.scrollTo(0, 1e6))
  // Unfolding belongs to the one record, not to its place on the screen, so none of those at the
  // end may show its items.
  await expect(unfolded).toHaveCount(0)
})

test('an adjustment without an answer stays in its sheet, which slides away as it is and begins anew', async ({
  open,
}) => {
  const page = await open('/pagesSalary/batch/detail?id=batch-rejected')
  await button(page, '调整金额').first().click()
  const sheet = page.getByRole('dialog', { name: '调整金额' })
  const amount = sheet.getByLabel('调整后金额')
  const before = await amount.inputValue()
  await amount.fill('9000')
  await sheet.getByLabel('调整备注').fill('补发交通补贴')
  // Cuts off just one request. Without an answer it is unknown whether the change was stored,
  // which is why the message says that it may have succeeded and the entries stay.
  await page.route('**/batch/editRecord', (route) => route.abort(), { times: 1 })
  await sheet.getByRole('button', { name: '保存' }).click()
  await told(page, /可能已经成功/)
  await expect(amount).toHaveValue('9000')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // The question lies above the sheet and is therefore the last dialog. Cancelling it keeps the
  // sheet with its entries.
  await page.getByRole('dialog').last().getByRole('button', { name: '取消' }).click()
  await sheet.getByRole('button', { name: '取消' }).click()
  await expect(sheet).toHaveCount(0)
  // By role the sheet is gone, yet by label its field is still found with the text in it: closing
  // doesn't empty the sheet. Only opening it again does, as checked below.
  await expect(page.getByLabel('调整备注')).toHaveValue('补发交通补贴')
  await button(page, '调整金额').first().click()
  await expect(amount).toHaveValue(before)
  await expect(sheet.getByLabel('调整备注')).toHaveValue('')
})

test('an appeal that a colleague has answered meanwhile says so, and shows his answer when it is opened again', async ({
  open,
  openAs,
  page,
}) => {
  // Has to come before the page is opened, as only sockets created afterwards are caught. It
  // concerns this page alone, not the colleague's.
  await page.routeWebSocket('**/hub/**', () => {}) // this phone hears of no change by itself
  const address = '/pagesSalary/appeal/handle?id=appeal-new'
  await open(address)
  await shown(page).getByLabel('回复内容').fill('下月补发')
  const colleague = await openAs(APPROVER, address)
  await shown(colleague).getByLabel('回复内容').fill('已经补发')
  await button(colleague, '提交处理').click()
  await told(colleague, '申诉已处理')
  // The page still shows the appeal as open, so the service has to refuse the second answer. What
  // was typed stays in the field.
  await button(page, '提交处理').click()
  await told(page, '该申诉已由其他人处理')
  await expect(shown(page).getByLabel('回复内容')).toHaveValue('下月补发')
  // With the socket silenced, opening the page anew is what brings the colleague's answer.
  await page.reload()
  await expect(shown(page).getByText('已经补发')).toBeVisible()
})
