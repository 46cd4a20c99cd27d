/*
 * Follows an executor's request for other points through the form: changing an open request,
 * losing the service's answer, and being refused. Each test ends by looking at what remains,
 * either in a form opened afresh or in the task's row, because a message alone wouldn't prove what
 * was kept.
 */
import { button, expect, loseAnswer, shown, test, told } from '../../../tests/app'
import { CREATOR, choose, row, taskPage } from '../../../tests/task'

test('an open request for other points is shown as it stands and changed by the same rules', async ({ open }) => {
  const page = await open('/pagesTask/exeEdit/exeEdit?id=task-changeAsked-executor&type=3&isEdit=1')
  const save = button(page, '保存修改')
  const points = page.getByLabel('贡献点')
  const type = button(page, /修改类型/)
  const reason = page.getByLabel('输入原因')
  // The form shows two numbers: the points in force, 12, and the 18 asked for.
  await expect(page.getByText('原贡献点12')).toBeVisible()
  await expect(points).toHaveValue('18')
  await expect(type).toContainText('工作量变化')
  await expect(reason).toHaveValue('新增了两个联调接口，工作量比预估多一半。')

  await points.fill('')
  await save.click()
  await told(page, '贡献点不能为空')
  // Zero is a value and not an empty field: the complaint moves on to the reason, and 0 is saved
  // further down.
  await points.fill('0')
  await reason.fill('')
  await type.click()
  await page.getByRole('button', { name: '其他原因' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await save.click()
  await told(page, '修改原因不能为空')
  await reason.fill('不计点')
  await save.click()
  await expect(save).toHaveCount(0)

  // Loading the address again drops the state of the form, so the values must come from the saved
  // request.
  await page.goto('/pagesTask/exeEdit/exeEdit?id=task-changeAsked-executor&type=3&isEdit=1')
  await expect(points).toHaveValue('0')
  await expect(type).toContainText('其他原因')
  await expect(reason).toHaveValue('不计点')
})

test('a request whose answer was lost isn’t made twice, and the task shows it', async ({ open }) => {
  const page = await open(taskPage('task-running-executor'))
  await row(page, '贡献点').click()
  await shown(page).getByLabel('贡献点').fill('40')
  await choose(page, '修改类型', '工作量变化')
  await loseAnswer(page, '**/exeSingleEdit')
  await button(page, '保存修改').click()
  await told(page, '没有收到回复，可能已经成功，请核实')
  // The user can't tell whether the first try arrived. The second press has to end on the task
  // with the request for 40 points.
  await button(page, '保存修改').click()
  await expect(row(page, '贡献点')).toContainText('变更为 40点')
})

test('a refused request waits for the user, also when the initiator changes the points meanwhile', async ({
  open,
  openAs,
}) => {
  const page = await open(taskPage('task-running-executor'))
  await row(page, '贡献点').click()
  await shown(page).getByLabel('贡献点').fill('40')
  await choose(page, '修改类型', '工作量变化')
  // Only this page is refused; the initiator's page, opened later, reaches the service as usual.
  await page.route('**/exeSingleEdit', (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }))
  await button(page, '保存修改').click()
  await told(page, '系统繁忙')
  await page.goBack()
  const initiator = await openAs(CREATOR, taskPage('task-running-executor'))
  await row(initiator, '贡献点').click()
  await initiator.getByPlaceholder('请输入贡献点').fill('30')
  await button(initiator, '确定').click()
  await expect(row(page, '贡献点')).toContainText('30')
  await row(page, '贡献点').click()
  // The points in force are 30 by now, yet restoring must bring back the user's own 40.
  await page.getByRole('button', { name: '恢复', exact: true }).click()
  await expect(shown(page).getByLabel('贡献点')).toHaveValue('40')
})
