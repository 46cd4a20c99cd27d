/*
 * Drives the statistics pages through a browser the way a user does, finding sections by title and
 * chart parts by their button names. Steps within a test build on each other, since chosen
 * periods, departments, categories and ticks have to survive later steps or be reset by them.
 * Routes and the clock are set before the page opens, so that its first requests already meet
 * them.
 */
import { expect, type Page, shown, test } from '../../tests/app'

/**
 * The match is exact because titles contain one another: 任务修改 is also the beginning of 任务修改统计.
 */
const section = (page: Page, name: string) => shown(page).getByRole('region', { name, exact: true })
const period = (page: Page, name: string) => shown(page).getByRole('tab', { name })
/**
 * The opening button bears the name of whoever is shown now, so the caller has to pass that as
 * present.
 */
async function chooseDepartment(page: Page, present: string, name: string) {
  await shown(page).getByRole('button', { name: present }).click()
  await shown(page).getByText(name, { exact: true }).click()
  await shown(page).getByRole('button', { name: '确定' }).click()
}
/** The figure over its name. */
const count = (page: Page, name: string) =>
  section(page, '综合统计')
    .getByRole('listitem')
    .filter({ hasText: new RegExp(`\\d${name}$`) })

test('a manager goes from this month to all days, and to a department with what lies below it', async ({ open }) => {
  const page = await open('/pagesStatistics/task')
  await expect(count(page, '总任务数量')).toBeVisible()
  await period(page, '全部').click()
  // Figure and name run together in the text. Three digits right before the name show that the
  // figure for all days has arrived, as the expectation retries until then.
  await expect(count(page, '总任务数量')).toHaveText(/^\d{3}总/)
  const lights = section(page, '任务红绿灯统计')
  // The legend writes its count in brackets and the slice after a space, which tells the two
  // buttons apart. A tap on the legend has to take the slice away.
  await lights.getByRole('button', { name: /^绿灯\(\d+\)$/ }).click()
  await expect(lights.getByRole('button', { name: /^绿灯 \d/ })).toHaveCount(0)
  // These sections draw on the four requests other than the summary, so each request is seen to
  // finish.
  for (const name of ['任务结果统计', '任务修改', '执行效率统计', '任务属性统计', '任务燃尽图'])
    await expect(section(page, name)).not.toContainText('加载中')

  // The period is changed before the department, so that the check of the tab further down proves
  // the choice outlives the switch.
  await period(page, '上月').click()
  await chooseDepartment(page, '陈志远', '研发中心')
  await expect(section(page, '任务执行漏斗')).toContainText('新增')
  await expect(section(page, '任务来源分布').getByRole('button', { name: /^前端组：/ })).toBeVisible()
  await expect(section(page, '任务标签分布')).toContainText('暂无任务标签分布数据')
  await expect(period(page, '上月')).toHaveAttribute('aria-selected', 'true')

  await shown(page).getByRole('button', { name: '研发中心', exact: true }).click()
  await page.getByRole('button', { name: '我的统计' }).click()
  await expect(shown(page).getByRole('button', { name: '陈志远' })).toBeVisible()
  // This section was there for the department, so its absence shows that the view is the person's
  // again.
  await expect(section(page, '任务来源分布')).toHaveCount(0)
  await shown(page).getByRole('button', { name: '陈志远' }).click()
  await expect(shown(page).getByRole('radio', { name: '研发中心' })).toBeChecked() // the last choice is at hand
})

test('from a category of standards down to the records behind it, and back by the path', async ({ open }) => {
  const page = await open('/pagesStatistics/score')
  await period(page, '全部').click()
  const standards = section(page, '行为标准类别统计')
  const slice = standards.getByRole('button', { name: /^工作态度 \d/ })
  // The event goes straight to the slice, without the visibility and hit checks of a normal click.
  await slice.dispatchEvent('click')
  await expect(standards.getByRole('navigation')).toHaveText('全部类别/工作态度')
  await expect(standards.getByRole('button', { name: /^遵章守纪\(/ })).toBeVisible()

  // The records are narrowed by a kind within the category that was opened, first seen among them
  // and then filtered out by choosing another.
  await standards.getByRole('button', { name: '统计详情' }).click()
  const records = shown(page).getByRole('article')
  await expect(records.filter({ hasText: '贡献类别：遵章守纪' }).first()).toBeVisible()
  await shown(page).getByRole('button', { name: '全部' }).click()
  await shown(page).getByRole('button', { name: '主动担当' }).click()
  await shown(page).getByRole('button', { name: '确认' }).click()
  await expect(shown(page).getByRole('button', { name: '主动担当' })).toBeVisible()
  await expect(records.filter({ hasText: '遵章守纪' })).toHaveCount(0)
  await page.goBack()

  // The path can only be tapped if the opened category survived the visit to the records.
  await standards.getByRole('button', { name: '全部类别' }).click()
  await expect(slice).toBeAttached()
  await slice.dispatchEvent('click')
  await period(page, '本年').click()
  // A new period starts from the top again, although a category had just been opened.
  await expect(standards.getByRole('navigation')).toHaveText('全部类别')
})

test('a department’s efficiency counts the ticked kinds of points, in every period', async ({ open }) => {
  const page = await open('/pagesStatistics/score')
  await chooseDepartment(page, '陈志远', '研发中心')
  const efficiency = section(page, '部门人效')
  await expect(efficiency.getByRole('button', { name: '人均贡献', exact: true })).toBeVisible()
  // The boxes start ticked, so one click on each leaves no kind to count and the empty text must
  // appear.
  for (const name of ['基础贡献', '系统贡献', '任务贡献', '行为贡献', '其它贡献'])
    await efficiency.getByRole('checkbox', { name }).click()
  await expect(efficiency).toContainText('暂无部门人效数据')
  await period(page, '上月').click()
  // Figures in another section show that this month has points, so the empty text below comes from
  // the boxes, which stayed unticked.
  await expect(section(page, '贡献来源').getByRole('button', { name: /^前端组：/ })).toBeVisible()
  await expect(efficiency).toContainText('暂无部门人效数据')
  await efficiency.getByRole('checkbox', { name: '任务贡献' }).click()
  await expect(efficiency.getByRole('button', { name: '人均贡献', exact: true })).toBeVisible()
})

test('two months of reports stand side by side', async ({ open, page }) => {
  // On the 31st, stepping back a month is delicate: 31 February would roll over into March. The
  // second month must still be February.
  await page.clock.setFixedTime('2026-03-31T10:00:00+08:00')
  await open('/pagesStatistics/report')
  const months = section(page, '工作汇报对比')
  await expect(months.getByRole('button', { name: /^1：2026\/03 .*，2026\/02 / })).toBeAttached()
  // Listening starts before the taps, or the request could be gone before anyone waits for it.
  const asked = page.waitForRequest('**/getReportContrast')
  await months.getByRole('button', { name: '2026/02' }).first().click()
  await shown(page).getByRole('button', { name: '01', exact: true }).click()
  await shown(page).getByRole('button', { name: '确认' }).click()
  // The slashes are encoded in the form body. The last day, 31, is worked out from the chosen
  // January.
  expect((await asked).postData()).toContain('startTime2=2026%2F01&endTime2=2026%2F01%2F31')
  await expect(months.getByRole('button', { name: /^1：2026\/03 .*，2026\/01 / })).toBeVisible()
})

test('what is refused or lost says so in its place, and is asked for again', async ({ open, page }) => {
  // One request is answered with a refusal and its message, the next one fails on the network; the
  // two must read differently.
  await page.route('**/getTaskStaDataSecond', (route) =>
    route.fulfill({ json: { statusCode: 101, msg: '统计正在更新', data: null } }),
  )
  await page.route('**/getTaskStaDataThird', (route) => route.abort())
  await open('/pagesStatistics/task')
  // A section fed by another request still draws its chart.
  await expect(section(page, '任务贡献统计').getByRole('button').first()).toBeVisible()
  const refused = section(page, '任务修改统计').getByRole('button')
  await expect(refused).toHaveText('统计正在更新，点击重试')
  await expect(section(page, '执行效率统计')).toContainText('网络错误')
  // The routes go before the retry, which would otherwise fail in the same way.
  await page.unroute('**/getTaskStaDataSecond')
  await page.unroute('**/getTaskStaDataThird')
  await refused.click()
  await expect(section(page, '任务修改统计')).toContainText('检查项')
  // Only the refused section was tapped, yet the one lost on the network must recover too.
  await expect(section(page, '执行效率统计')).toContainText('接收率')
})

test.describe('without the right', () => {
  test.use({ phone: '13800000057' }) // 任我行
  test('somebody sees his own figures, and can choose no others', async ({ open }) => {
    const page = await open('/pagesStatistics/report')
    await expect(section(page, '汇报提交统计').getByRole('button').first()).toBeVisible()
    await shown(page).getByRole('button', { name: '任我行' }).click()
    // The heading comes first, because a count of zero would also pass on a page not yet drawn.
    await expect(page.getByRole('heading', { name: '汇报统计' })).toBeVisible()
    await expect(shown(page).getByText('选择部门')).toHaveCount(0)
  })
})
