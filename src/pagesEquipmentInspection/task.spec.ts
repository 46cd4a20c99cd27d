/*
 * Plays inspections through in a browser, with a separate page for each account that takes part,
 * and checks which buttons and texts each of them gets. The first two tests hand an inspection
 * from one account to another, so their steps must keep the order in which its states follow each
 * other. The later ones look at the form opened by a plan's code, at drafts and lost requests, and
 * at the lists with their filters. Failures are set up with page.route or loseAnswer before the
 * tap that sends the request.
 */
import { agree, button, expect, loseAnswer, type Page, restore, shown, test, told } from '../../tests/app'

const HOME = '/pagesEquipmentInspection/index'
const [OWNER, AUDITOR, INSPECTOR] = ['13800000055', '13800000056', '13800000012'] as const
const detail = (id: string) => `/pagesEquipmentInspection/taskDetail?taskId=${id}`
/**
 * Callers compare the whole set of these buttons, so a button too many fails a test as much as a
 * missing one.
 */
const toolbar = (page: Page) => shown(page).getByRole('toolbar', { name: '操作' }).getByRole('button')
const item = (page: Page, name: string) => shown(page).getByRole('region', { name })

test('an inspection goes from its inspector over auditor and owner until the device is repaired', async ({
  open,
  openAs,
  page,
}) => {
  await open(HOME)
  await shown(page).getByRole('region', { name: '我执行的巡检' }).getByRole('button').first().tap()
  await expect(toolbar(page)).toHaveText(['填写巡检', '申请撤回'])
  await button(page, '填写巡检').tap()
  // Nothing is chosen yet, so the form refuses to send and names an item that has no state.
  await button(page, '提交').tap()
  await told(page, '检查项出口压力在 0.4 到 0.6 兆帕没有选择状态')
  for (const name of ['出口压力', '轴承温度', '控制柜'])
    await item(page, name).getByRole('button', { name: '通过', exact: true }).tap()
  await item(page, '机械密封').getByRole('button', { name: '不通过' }).tap()
  // Nobody has tapped 需关注: refusing one item has set the device's state by itself.
  await expect(button(page, '需关注')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '正常').tap()
  // One item is refused while the device is reported as 正常. The two contradict each other, so a
  // dialog comes instead of a submission.
  await button(page, '提交').tap()
  await expect(page.getByRole('dialog')).toContainText('选择不通过时需要选择上报设备状态为【需关注】')
  await agree(page)
  await button(page, '需维修').tap()
  await shown(page).getByPlaceholder('请输入备注').fill('密封圈老化，\n每分钟滴漏 5 滴')
  await page.getByRole('button', { name: '返回' }).tap() // to look at the task once more
  await button(page, '填写巡检').tap()
  await restore(page)
  await expect(button(page, '需维修')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '提交').tap()
  await told(page, '提交成功')
  await expect(shown(page).getByRole('region', { name: '处理中的巡检' })).toContainText('地下泵房循环泵日检')
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page).toHaveURL(/\/pages\/index/) // one home, however many inspections

  const auditor = await openAs(AUDITOR, detail('inspection-task-1'))
  await expect(shown(auditor).getByText('每分钟滴漏 5 滴')).toBeVisible()
  await button(auditor, '不通过').tap()
  // The ampersand has to reach the inspector's page as it was typed, which is checked there.
  await shown(auditor).getByPlaceholder('请输入备注').fill('请拍照 & 标注位置')
  await button(auditor, '确定').tap()
  await expect(toolbar(auditor)).toHaveCount(0)

  await page.goto(detail('inspection-task-1'))
  await expect(shown(page).getByText('请拍照 & 标注位置').first()).toBeVisible()
  await button(page, '申诉').tap()
  await button(page, '确定').tap()
  await expect(shown(page).getByText('审核申诉中')).toBeVisible()

  // This page was loaded before the appeal; the reload brings the auditor the new state and its
  // buttons.
  await auditor.reload()
  await button(auditor, '通过').tap()
  await agree(auditor)
  await expect(shown(auditor).getByText('待确认')).toBeVisible()
  const owner = await openAs(OWNER, detail('inspection-task-1'))
  await button(owner, '确认结果').tap()
  await agree(owner)
  await button(owner, '维修完成').tap()
  await shown(owner).getByPlaceholder('请输入备注').fill('已更换密封圈')
  await button(owner, '确定').tap()
  await expect(shown(owner).getByText('已完成')).toBeVisible()
  await expect(shown(owner).getByText('已更换密封圈').first()).toBeVisible()
})

test('who refuses a result that is taken back meanwhile reads that from the service', async ({ openAs }) => {
  const auditor = await openAs('13800000001', detail('inspection-toAudit'))
  await button(auditor, '不通过').tap()
  await shown(auditor).getByPlaceholder('请输入备注').fill('请拍照')
  // The auditor's remark is already typed when the inspector takes the result back. That order
  // makes the auditor's page out of date, so only the service can refuse the step.
  const inspector = await openAs(INSPECTOR, detail('inspection-toAudit'))
  await button(inspector, '取消提交').tap()
  await agree(inspector)
  await expect(button(inspector, '填写巡检')).toBeVisible()
  await button(auditor, '确定').tap()
  await told(auditor, '当前任务状态已变更，请刷新后重试')
  // The refused form still holds the remark, so leaving it has to be agreed to. The task behind it
  // then shows the new state.
  await auditor.goBack()
  await agree(auditor)
  await expect(shown(auditor).getByText('执行中')).toBeVisible()
})

test('a plan’s code opens the form of what is due, and leads home', async ({ open, page }) => {
  await open('/pagesEquipmentInspection/operate/submit?scanId=inspection-plan-2')
  // The count is awaited first because all() in the next line doesn't wait: on a form still
  // loading it would find no buttons and tap nothing.
  await expect(button(page, '通过')).toHaveCount(4)
  for (const one of await button(page, '通过').all()) await one.tap()
  await button(page, '提交').tap()
  await expect(shown(page).getByText('暂无需要我执行的巡检')).toBeVisible()
})

test('a reload loses nothing; after a lost answer the user sends again, or finds what he has sent', async ({
  open,
  page,
}) => {
  await open('/pagesEquipmentInspection/operate/submit?scanId=inspection-plan-1')
  await shown(page).getByPlaceholder('请输入备注').fill('二号柜门难开')
  await button(page, '通过').first().tap()
  await expect(button(page, '通过').first()).toHaveAttribute('aria-pressed', 'true')
  await page.reload()
  await restore(page)
  await expect(shown(page).getByPlaceholder('请输入备注')).toHaveValue('二号柜门难开')
  await expect(button(page, '通过').first()).toHaveAttribute('aria-pressed', 'true')

  // The first item is tapped a second time here. That must not take its choice back, or the form
  // would stop at the missing state and send nothing.
  for (const one of await button(page, '通过').all()) await one.tap()
  // Only one request is cut off, so the next attempt gets past this route and meets loseAnswer.
  // The page can't tell the two failures apart and has the same message for both.
  await page.route('**/task/submit', (route) => route.abort(), { times: 1 })
  await button(page, '提交').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await loseAnswer(page, '**/task/submit')
  await button(page, '提交').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await page.goBack()
  await agree(page)
  await page.goto('/pagesEquipmentInspection/operate/submit?scanId=inspection-plan-1')
  await expect(page.getByRole('dialog')).toBeHidden() // another inspection, for which nothing was filled in
})

test('a part of the home that failed can be loaded again, the others stand', async ({ open, page }) => {
  // The route reads this at each request, so setting it to false later lets the retry through
  // without touching the route.
  let isLost = true
  await page.route('**/task/pendingList', (route) => (isLost ? route.abort() : route.continue()))
  await open(HOME)
  const pending = shown(page).getByRole('region', { name: '待我处理的巡检' })
  await expect(shown(page).getByRole('region', { name: '我执行的巡检' })).toContainText('地下泵房循环泵日检')
  isLost = false
  await pending.getByRole('button', { name: /点击重试/ }).tap()
  await expect(pending).toContainText('机房精密空调巡检')
  await pending.getByRole('button', { name: '更多' }).tap()
  await shown(page).getByRole('button', { name: '全部任务' }).tap()
  await shown(page).getByRole('option', { name: '申诉中' }).tap()
  // One entry of the filter, 申诉中, stands for two states. The array asks for exactly two rows, in
  // this order.
  await expect(shown(page).getByRole('button', { name: /巡检时间/ })).toHaveText([/审核申诉中/, /结果申诉中/])
  await button(page, '筛选').tap()
  await expect(page.getByRole('dialog').getByRole('button', { name: /任务状态/ })).toContainText('申诉中')
})

test('of a thousand past inspections a word finds its own, and those who keep no devices have no list of them', async ({
  openAs,
}) => {
  const page = await openAs('13800000058', HOME)
  await shown(page).getByRole('tab', { name: '巡检记录' }).tap()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('消防')
  // An empty list would satisfy this too, so the check below for a 消防设施 row is needed to show that
  // the search has found something.
  await expect(shown(page).getByRole('button', { name: /泵房/ })).toHaveCount(0)
  await expect(
    shown(page)
      .getByRole('button', { name: /消防设施/ })
      .first(),
  ).toBeVisible()
  // The full array leaves no room for a fourth tab, which is how the missing list of devices is
  // noticed.
  await expect(shown(page).getByRole('tab')).toHaveText(['工作台', '巡检计划', '巡检记录'])
})
