/*
 * Walks through the points board, the growth route and the basic contributions as a user does.
 * Routes stand in for the service where a failure or a rare answer is needed. One test has two
 * users signed in at once, as what one of them approves must show up for the other.
 */
import { button, expect, shown, test, told } from '../../tests/app'

test('figures, records and bulletins of the board, for the days that were chosen', async ({ open, page }) => {
  await open('/pagesScore/index')
  await expect(page.getByText('标准贡献')).toBeVisible()
  await button(page, '看板统计项说明').tap()
  await expect(page.getByText('日报、周报与月报获得的贡献')).toBeVisible()
  await page.goBack()
  // Set up before the tap, so that the request cannot slip by unseen.
  const asked = page.waitForRequest('**/score/myScore/getScoreByTime')
  await button(page, '全部').tap()
  // 全部 is sent as 0.
  expect((await asked).postData()).toContain('val=0')
  await page.getByRole('tab', { name: '通报' }).tap()
  await button(page, /连续三个月按时完成全部工作汇报/).tap()
  await expect(shown(page).getByText('已生效')).toBeVisible() // what is told of exists
  await page.goBack()
  await button(page, /更多数据/).tap()
  await button(page, '全部').tap()
  // The tenth entry has to exist, so at least ten are loaded; it may lie outside the visible part
  // of the page.
  await expect(page.getByText('当前贡献: ').nth(9)).toBeAttached()
})

test('a certification that is passed counts on the growth route', async ({ open, openAs }) => {
  const page = await open('/pagesScore/basicIdentity/apply/detail?applyId=identity-2')
  const applicant = await openAs('13800000014', '/pagesScore/appellaction') // 朱婷婷
  const condition = applicant.getByRole('listitem').filter({ hasText: '通过【岗位 / 中级专员】认证' })
  // Checked before the approval as well, since otherwise 已满足 at the end would not prove that the
  // approval changed it.
  await expect(condition.getByRole('img')).toHaveAccessibleName('未满足')
  await button(page, /通过/).tap()
  await told(page, '审核通过')
  await expect(button(page, /驳回/)).toHaveCount(0)
  // The applicant's page was loaded before the approval, so it is loaded again to ask for the new
  // state.
  await applicant.reload()
  await expect(condition.getByRole('img')).toHaveAccessibleName('已满足')
  await button(applicant, '全部等级').tap()
  await expect(applicant.getByText('当前等级').last()).toBeVisible()
})

test('the growth route without network offers to load again; without a next level the last one stands there', async ({
  open,
  page,
}) => {
  await page.route('**/nextTitle', (route) => route.abort())
  await open('/pagesScore/appellaction')
  const again = button(page, /点击重试/)
  await expect(again).toBeVisible()
  // Of several routes that match, the one added last is used, so this answer replaces the aborted
  // request without removing the first route.
  await page.route('**/nextTitle', (route) => route.fulfill({ json: { statusCode: 101, msg: '已是最高等级' } }))
  await again.tap()
  await expect(page.getByText('贡献点达到8000点')).toBeVisible()

  // The refusal of a next level stays in force; with an empty list of levels as well, there is no
  // last level to fall back on, and the progress has to read 0/0.
  await page.route('**/designList', (route) => route.fulfill({ json: { statusCode: 100, msg: '', data: [] } }))
  await page.reload()
  await expect(page.getByText('晋级进度0/0')).toBeVisible()
})

test('basic contributions stand by their types', async ({ open }) => {
  const page = await open('/pagesScore/base')
  await expect(page.getByText('岗位基础贡献')).toBeVisible()
  await expect(page.getByRole('tab', { name: '职称' })).toHaveCount(0)
  await page.getByRole('tab', { name: '技能证书' }).tap()
  await expect(page.getByText('注册安全工程师')).toBeVisible()
})
