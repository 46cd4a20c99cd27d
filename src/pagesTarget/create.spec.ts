/*
 * Fills in the form for a new target and checks the messages, the shown period and the request
 * sent. Each failed save leaves the form as it is, so the next step supplies just what was
 * missing.
 */
import { button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

/**
 * The label is matched exactly, as 周期 is also part of 周期范围.
 */
const field = (page: Page, label: string) =>
  shown(page).locator('.van-field', { has: page.getByText(label, { exact: true }) })
/** Opens a field's wheels and stops them there. */
async function pick(page: Page, label: string, ...options: string[]) {
  await field(page, label).tap()
  const wheels = page.locator('.van-picker')
  for (const option of options) await wheels.getByRole('button', { name: option, exact: true }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  // Waiting for the wheels to go keeps the next tap from landing on them.
  await expect(wheels).toBeHidden()
}

test('a leader sets a target for a department; its period follows its cycle, and what is missing is asked for', async ({
  open,
}) => {
  const page = await open('/pagesTarget/create')
  await page.getByPlaceholder('请输入目标名称(必填)').fill('新客户首单周期缩短到 10 天')
  await pick(page, '级别', '部门目标')
  await button(page, '保存').tap()
  await told(page, '请选择部门')
  await field(page, '部门').tap()
  await shown(page).getByText('销售部', { exact: true }).tap()
  await button(page, '确定').tap()

  await pick(page, '周期范围', '第2季度')
  await expect(field(page, '周期范围')).toHaveText(/年第2季度$/)
  await pick(page, '周期', '月度目标')
  await button(page, '保存').tap()
  await told(page, '请选择时间')
  // Only the month is picked; the quarter must have been kept from the earlier choice.
  await pick(page, '周期范围', '5月')
  await expect(field(page, '周期范围')).toHaveText(/年第2季度5月$/)
  await pick(page, '周期', '年度目标')
  // A yearly cycle cuts quarter and month from the text.
  await expect(field(page, '周期范围')).toHaveText(/\d年$/)

  await button(page, '选择负责人').tap()
  await choosePeople(page, '张伟')
  await button(page, '保存').tap()
  await told(page, '请输入贡献点') // the service's word
  await page.getByPlaceholder('请输入贡献点').fill('50')
  const sent: URLSearchParams[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/objective/create')) sent.push(new URLSearchParams(request.postData() ?? ''))
  })
  // Two quick clicks must create a single target, which the list of sent requests proves.
  await button(page, '保存').dblclick()
  await told(page, '创建成功')
  expect(sent).toHaveLength(1)
  // The year is followed by zeros for quarter, month and week.
  expect(sent[0]!.get('date')).toMatch(/^\[\d{4},0,0,0\]$/)
})

test('the nameless top of the departments is none of them', async ({ open, page }) => {
  // The top has neither id nor name in this answer and appears as 未命名部门.
  await page.route('**/department/tree', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { children: [{ id: 7, name: '销售部' }] } } }),
  )
  await open('/pagesTarget/create')
  await page.getByPlaceholder('请输入目标名称(必填)').fill('新客户首单周期缩短到 10 天')
  await pick(page, '级别', '部门目标')
  // A real department is chosen first, so choosing the top has to clear it; otherwise the save
  // would not ask for one.
  for (const name of ['销售部', '未命名部门']) {
    await field(page, '部门').tap()
    await shown(page).getByText(name, { exact: true }).tap()
    await button(page, '确定').tap()
  }
  await button(page, '保存').tap()
  await told(page, '请选择部门')
})
