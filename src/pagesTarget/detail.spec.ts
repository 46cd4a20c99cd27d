/*
 * Drives the detail page of a target as a user would, through the rows of its overview and the
 * dialogs behind them, and checks what is shown, sent and refused. The helpers write and pick only
 * enter a value and confirm it, so a test can go on to expect either the new value or a refusal.
 * Where two users are involved, each has a page of their own, and what one changes has to appear
 * on the other without a reload. Answers that are made up or cut off by a route must be set up
 * before the tap that causes the request.
 */
import { agree, button, expect, type Page, tab, test, told } from '../../tests/app'
import { row } from '../../tests/task'

const OTHER_OWNER = '13800000004' // 王建国 owns target-6 with the first user
const ADDRESS = '/pagesTarget/detail?targetId=target-6'
/**
 * Some fields are edited in a text box and others in a number field, so whichever the dialog holds
 * is filled.
 */
async function write(page: Page, label: string, text: string) {
  await row(page, label).tap()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('textbox').or(dialog.getByRole('spinbutton')).first().fill(text)
  await dialog.getByRole('button', { name: '确定' }).tap()
}
/**
 * The exact names matter: without them an option or button whose name merely contains the text
 * would match too.
 */
async function pick(page: Page, label: string, option: string) {
  await row(page, label).tap()
  await page.locator('.van-picker').getByRole('button', { name: option, exact: true }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
}

test('a target moves to a department; a colleague sees it, and loses no word of an answer', async ({
  open,
  openAs,
}) => {
  const colleague = await openAs(OTHER_OWNER, ADDRESS)
  await tab(colleague, '概况').tap()
  await row(colleague, '备注').tap()
  // The colleague's dialog stays open with unsaved text while the other user changes the same
  // target.
  const remark = colleague.getByRole('dialog').getByRole('textbox')
  await remark.fill('先迁移东区')

  const page = await open(ADDRESS)
  await tab(page, '概况').tap()
  await pick(page, '级别', '部门目标')
  await page.getByText('研发中心', { exact: true }).tap()
  await button(page, '确定').tap()
  await expect(row(page, '部门')).toContainText('研发中心')
  // Listening starts only after the department is on the page, so the request that moved the
  // target there isn't counted.
  const sent: string[] = []
  page.on('request', (request) => request.url().endsWith('/objective/edit') && sent.push(request.postData() ?? ''))
  // Confirming the picker untouched gives back the level that the target has, which editLevel
  // settles before any save.
  await row(page, '级别').tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()

  // The change by the other user must not close the open dialog or replace what was typed in it.
  await expect(remark).toHaveValue('先迁移东区')
  await colleague.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(row(colleague, '部门')).toContainText('研发中心')
  await expect(row(page, '备注')).toContainText('先迁移东区')
  // Checked last, when a request sent by mistake has had the whole exchange with the colleague to
  // show up.
  expect(sent, 'the level that it has already').toEqual([])
})

test('a department’s target has a department: the nameless top of them is none', async ({ open, page }) => {
  // The top of this tree has children but no id and no name. The page lists it as 未命名部门, and
  // isDepartment has to drop it, so editDepartment gets an empty list and refuses.
  await page.route('**/department/tree', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { children: [{ id: 7, name: '销售部' }] } } }),
  )
  await open(ADDRESS)
  await tab(page, '概况').tap()
  await page.route('**/objective/edit', (route) => route.abort()) // nothing is to be sent
  await pick(page, '级别', '部门目标')
  await page.getByText('未命名部门', { exact: true }).tap()
  await button(page, '确定').tap()
  await told(page, '请选择部门')
})

test('figures are checked, and a period is edited whole', async ({ open }) => {
  const page = await open(ADDRESS)
  await tab(page, '概况').tap()
  // 100.5 has a single decimal but is out of range: after 100 the pattern allows nothing but .0.
  // The dialog stays open after the refusal, so 99.9 goes into the same field.
  await write(page, '权重', '100.5')
  await told(page, '请输入0到100之间且最多1位小数的权重')
  await page.getByRole('dialog').getByRole('textbox').fill('99.9')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(row(page, '权重')).toContainText('99.9%')
  await row(page, '周期').tap()
  const dialog = page.getByRole('dialog', { name: '选择周期和时间' })
  // Another kind of cycle leaves the period incomplete, so the dialog refuses to confirm until a
  // quarter is chosen as well.
  await dialog.getByText('周期', { exact: true }).tap()
  await page.locator('.van-picker').getByRole('button', { name: '季度目标' }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await dialog.getByRole('button', { name: '确定' }).tap()
  await told(page, '请选择时间')
  await dialog.getByText('周期范围').tap()
  await page.locator('.van-picker').getByRole('button', { name: '第3季度' }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await dialog.getByRole('button', { name: '确定' }).tap()
  // The third quarter runs from July 1 to September 30. The year is matched as any four digits,
  // since the test doesn't choose one.
  await expect(row(page, '周期')).toContainText(/年第3季度 \(\d{4}-07-01 ~ \d{4}-09-30\)/)
})

test('a refused lock turns back; who reviews how often is set', async ({ open }) => {
  const page = await open(ADDRESS)
  await tab(page, '概况').tap()
  const lock = page.getByRole('switch', { name: '贡献点锁定' })
  // The request itself succeeds here; it is the statusCode other than 100 that makes it a refusal,
  // and msg is what the user reads.
  await page.route('**/objective/edit', (route) => route.fulfill({ json: { statusCode: 101, msg: '目标已归档' } }))
  await lock.tap()
  await told(page, '目标已归档')
  await expect(lock).not.toBeChecked()
  // The route has to go first: left in place, it would answer with its own refusal and the lost
  // network would not be met.
  await page.unrouteAll()
  await page.context().setOffline(true)
  await lock.tap()
  await told(page, '网络异常，请稍后重试')
  await page.context().setOffline(false)

  await row(page, '复盘提交周期').tap()
  const frequency = page.getByRole('dialog', { name: '设置复盘提交周期' })
  await frequency.getByText('提交频率', { exact: true }).tap()
  await page.locator('.van-picker').getByRole('button', { name: '每周' }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  // Weekly without a day is incomplete: frequencyOf gives nothing for it, and the dialog asks for
  // the days.
  await frequency.getByRole('button', { name: '确定' }).tap()
  await told(page, '未选提交周期')
  // Wednesday is tapped before Monday, yet the row has to read 每周一、周三: the days stand in the order
  // of the week, not of the taps.
  await frequency.getByRole('button', { name: '周三' }).tap()
  await frequency.getByRole('button', { name: '周一' }).tap()
  await frequency.getByRole('button', { name: '确定' }).tap()
  await expect(row(page, '复盘提交周期')).toContainText('每周一、周三')
})

test('who only takes part changes no field', async ({ open }) => {
  const page = await open('/pagesTarget/detail?targetId=target-2')
  await tab(page, '概况').tap()
  // Without the permission to edit, the lock is a row with a word in it and not a switch.
  await expect(row(page, '贡献点锁定')).toContainText('否')
  await row(page, '备注').tap()
  await expect(page.getByRole('dialog')).toBeHidden()
  // The button is there for this user too; the refusal comes only after the question has been
  // confirmed.
  await button(page, '删除目标').tap()
  await agree(page)
  await told(page, '您没有此操作的权限')
})

test('a target that is deleted elsewhere closes its page with a word', async ({ open, openAs }) => {
  // This page is open before the owner deletes the target and isn't touched afterwards, so the
  // word and the closing must come from the news of the deletion.
  const page = await open('/pagesTarget/detail?targetId=target-2')
  const owner = await openAs(OTHER_OWNER, '/pagesTarget/detail?targetId=target-2')
  await tab(owner, '概况').tap()
  await button(owner, '删除目标').tap()
  await agree(owner)
  await told(page, '该目标已被删除')
  await expect(page.getByRole('heading', { name: '目标详情' })).toBeHidden()
})
