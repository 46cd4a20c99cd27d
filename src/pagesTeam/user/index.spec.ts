/*
 * Covers the user's page of teams and signing out: switching to another team, founding one while
 * an application waits, and what is left after leaving the account. Failures are put in the way of
 * single requests, and the tests then look at where the user ends up. The last test signs in as
 * another user, to whom fewer rows are offered.
 */
import { expect, loseAnswer, test } from '../../../tests/app'

const ADDRESS = '/pagesTeam/user/index'

test('another team opens its own workbench, as soon as the service tells who the user is there', async ({ open }) => {
  const page = await open(ADDRESS)
  const choose = async (name = '沃辰公益志愿者协会') => {
    await page.getByText('切换企业/组织/团队').first().click()
    await page.getByRole('button', { name }).click()
    await page.getByRole('button', { name: '确认' }).click()
  }
  await page.route('**/switchTeam', (route) => route.fulfill({ json: { statusCode: 101, msg: '该团队已停用' } }))
  await choose()
  await expect(page.getByRole('alert')).toHaveText('该团队已停用')
  // The refusal has to go before the next try, or the switch would never reach the service.
  await page.unroute('**/switchTeam')
  // The first reading of the profile after the switch fails, and the new team's workbench must
  // open all the same.
  await page.route('**/getProfile', (route) => route.abort(), { times: 1 })
  await choose()
  await expect(page.getByRole('heading', { name: '沃辰公益' })).toBeVisible()

  await page.goto(ADDRESS)
  // The switch gets no answer here, so the page has to find out by other means that the user has
  // moved.
  await loseAnswer(page, '**/switchTeam')
  await choose('沃辰智能科技有限公司')
  await expect(page.getByRole('heading', { name: '沃辰智能' })).toBeVisible()
})

test('who waits for a team’s answer can found another one meanwhile', async ({ open, page }) => {
  const data = { name: '晴川读书会' }
  await page.route('**/applyResult', (route) => route.fulfill({ json: { statusCode: 101, msg: '等待审核', data } }))
  await open(ADDRESS)
  await page.getByText('新建企业/组织/团队').click()
  await page.getByPlaceholder('请输入您的企业/组织/团队名称').fill('晴川茶社')
  await page.getByRole('button', { name: '完成注册' }).click()
  await expect(page.getByRole('heading', { name: '提交需求' })).toBeVisible()
})

test('signing out leaves nothing but the sign-in page', async ({ open }) => {
  const page = await open(ADDRESS)
  const leave = page.getByRole('button', { name: '退出当前账号' })
  await leave.waitFor()
  // A sign-out that fails must leave the user on this page, with the button still there for the
  // second tap.
  await page.context().setOffline(true)
  await leave.click()
  await expect(page.getByRole('alert')).toHaveText('网络错误')
  await page.context().setOffline(false)
  await leave.click()
  await expect(page.getByPlaceholder(/手机号/)).toBeVisible()
  const stored = await page.evaluate(() => [localStorage.getItem('app_token'), localStorage.getItem('app_userkey')])
  expect(stored).toEqual([null, '""'])
  // Starting again from what is stored shows that nothing there signs the user in.
  await page.reload()
  await expect(page.getByPlaceholder(/手机号/)).toBeVisible()
})

test.describe('a member of one team without rights', () => {
  test.use({ phone: '13800000005' })

  test('sees neither the choice of teams nor the company’s verification', async ({ open, page }) => {
    // Waiting begins before the page opens, since the answer may come while it loads.
    const teams = page.waitForResponse('**/getTeamList')
    await open(ADDRESS)
    // Both rows would be missing before the list of teams has arrived too, so counting them
    // earlier would prove nothing.
    await (await teams).finished()
    await expect(page.getByText('新建企业/组织/团队')).toBeVisible()
    await expect(page.getByText('切换企业/组织/团队')).toHaveCount(0)
    await expect(page.getByText('企业认证')).toHaveCount(0)
  })
})
