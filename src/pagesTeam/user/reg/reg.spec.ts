/*
 * Takes new users from a phone number to a team: they found one, or join one whose administrator
 * has to agree. Most of the tests share a beforeEach that signs a new number in by SMS code and
 * stops at the form for name and team. From there they try lost answers, refusals and second
 * thoughts, some with the administrator signed in on a page of his own. The last two begin at the
 * separate page for registering.
 */
import { expect, loseAnswer, type Page, test } from '../../../../tests/app'

const PHONE = '13900000001'
const toast = (page: Page) => page.getByRole('alert')
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const company = (page: Page) => page.getByPlaceholder('请输入您的企业/组织/团队名称')
const atWork = (page: Page, team: string) => expect(page.getByRole('heading', { name: team })).toBeVisible()
/** The user comes back from another app. */
const comeBack = (page: Page) =>
  page.evaluate(() => {
    // The page is hidden first and then shown, so it sees a real return. The document's own
    // properties cannot be assigned, so they are defined anew, and configurable lets the second
    // round define them again.
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      Object.defineProperty(document, 'visibilityState', { value: hidden ? 'hidden' : 'visible', configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })

test.describe('a new phone number', () => {
  test.use({ phone: '' })
  test.beforeEach(async ({ open }) => {
    const page = await open()
    await page.getByPlaceholder('请输入手机号').fill(PHONE)
    await page.getByRole('checkbox').click()
    // Waiting starts before the tap, so that the answer with the code is not missed.
    const sent = page.waitForResponse('**/sendCode')
    await button(page, '获取短信验证码').click()
    await page.getByLabel('验证码').fill((await (await sent).json()).msg.slice(-4))
    await expect(page.getByRole('heading', { name: '完善信息' })).toBeVisible()
  })

  test('founds a team, tells what it expects, and works', async ({ page }) => {
    await company(page).fill('沃辰咖啡社')
    // A single blank must count as no name.
    await page.getByPlaceholder('请输入您的姓名').fill(' ')
    await button(page, '完成注册').click()
    await expect(toast(page)).toHaveText('姓名不能为空')
    await page.getByPlaceholder('请输入您的姓名').fill('林小满')
    await button(page, '完成注册').click()
    await expect(page.getByRole('dialog')).toContainText('存在以下类似企业/组织/团队')
    // The name resembles that of teams which exist, so the user has to insist on a new one.
    await button(page, '继续注册').click()

    await button(page, '下一步').click()
    await expect(toast(page)).toHaveText('请选择您的需求')
    await button(page, '项目管理').click()
    await button(page, '任务协作').click()
    await page.getByPlaceholder('还有其他需求？请输入您的需求。').fill('排班')
    const sent = page.waitForRequest('**/setDemand')
    await button(page, '下一步').click()
    // The needs are sent in an order that does not follow the taps: 项目管理 was tapped first, yet
    // 任务协作 comes first. What was typed comes last.
    expect([...new URLSearchParams((await sent).postData() ?? '').values()]).toEqual(['任务协作', '项目管理', '排班'])
    await atWork(page, '沃辰咖啡社')
  })

  test('whether the team exists, the code says, whatever comes with it', async ({ page }) => {
    // Code 100 without any data must be enough for the page to go on.
    await page.route('**/team/create', (route) =>
      route.fulfill({ json: { statusCode: 100, msg: '创建成功', data: null } }),
    )
    await company(page).fill('晴川茶社')
    await page.getByPlaceholder('请输入您的姓名').fill('林小满')
    await button(page, '完成注册').click()
    await expect(page.getByText('是否立即添加团队成员？')).toBeVisible()
  })

  test('whether a team is there whose answer was lost, the user’s record tells', async ({ page }) => {
    await company(page).fill('晴川茶社')
    await page.getByPlaceholder('请输入您的姓名').fill('林小满')
    // This first request never reaches the service, so no team exists, and the form has to stay
    // filled for another try.
    await page.route('**/team/create', (route) => route.abort(), { times: 1 })
    await button(page, '完成注册').click()
    await expect(toast(page)).toHaveText('没有收到回复，可能已经成功，请核实')
    await expect(company(page)).toHaveValue('晴川茶社')
    // Now the service does get the request and only its answer is lost. To the page both cases
    // look alike until it reads the user's record, which names a new team this time.
    await loseAnswer(page, '**/team/create')
    await button(page, '完成注册').click()
    await expect(page.getByText('是否立即添加团队成员？')).toBeVisible()
    await button(page, '取消').click()
    await atWork(page, '晴川茶社')
  })

  test('joins a team once its administrator, who is reminded, agrees', async ({ page, openAs }) => {
    await company(page).fill('沃辰智能科技有限公司')
    await button(page, '完成注册').click()
    await button(page, '立即加入').click()
    // Unlike founding, applying does not change the user's team, so his record cannot tell that
    // the request arrived. The user is asked to check, and the second tap leads on to the waiting
    // page.
    await loseAnswer(page, '**/team/join')
    await button(page, '完成注册').click()
    await expect(toast(page)).toHaveText('没有收到回复，可能已经成功，请核实')
    await button(page, '完成注册').click()
    await expect(page.getByText('"沃辰智能科技有限公司"(ID:100001)')).toBeVisible()
    // The waiting page must come back from what the service knows, not from what the page
    // remembered.
    await page.reload()
    await expect(page.getByText('请耐心等待')).toBeVisible()
    await page.getByText('提醒审核').click()
    await expect(toast(page)).toHaveText('已提醒负责人审核')
    const other = await openAs('13800000001', '/pagesA/team/apply/index')
    await other.getByRole('checkbox', { name: /^选择用户/ }).click()
    await button(other, '通过').click()
    await expect(toast(other)).toHaveText('已通过')
    // The administrator has agreed by now, but this page has not heard of it. Withdrawing then
    // must not fail: it brings the user into the team.
    await page.getByText('撤销申请').click()
    await button(page, '确定').click()
    await expect(toast(page)).toHaveText('申请成功！')
    await atWork(page, '沃辰智能')
  })

  test('who is refused or thinks again finds the form as it was; another name means another team', async ({
    page,
    openAs,
  }) => {
    // Picks an existing team from the dialog of similar names. That only marks the form as an
    // application, and a second tap on 完成注册 sends it.
    const apply = async () => {
      await button(page, '完成注册').click()
      await page.getByRole('dialog').getByRole('button', { name: '沃辰公益志愿者协会' }).click()
      await expect(page.getByRole('status')).toContainText('申请加入 沃辰公益志愿者协会')
    }
    await company(page).fill('沃辰公益')
    await apply()
    await button(page, '完成注册').click()
    await page.getByText('提醒审核').click()
    await expect(toast(page)).toHaveText('已提醒负责人审核')
    const other = await openAs('13800000001')
    // The administrator's token is read from his page, so that his decisions can be sent directly,
    // without going through the screens.
    const { token } = await other.evaluate(() => ({ token: JSON.parse(localStorage.getItem('app_token')!) }))
    const decide = (path: string, form: Record<string, string>) =>
      other.request.post(`/api/user/userManage/${path}`, { form, headers: { token } }).then((answer) => answer.json())
    const teams: { id: string; name: string }[] = (await decide('getTeamList', {})).data
    // He is moved to the association first, because neither the list of applicants nor the refusal
    // says which team is meant.
    await decide('switchTeam', { enterpriseId: teams.find(({ name }) => name.includes('协会'))!.id })
    const [{ id }] = (await decide('tempUserList', {})).rows
    await decide('tempUserNoPass', { ids: JSON.stringify([id]), reason: '今年的名额已满。' })
    // No reload is made here: coming back to the app must be enough to show the refusal.
    await comeBack(page)
    await expect(page.getByText('原因：今年的名额已满。')).toBeVisible()
    await button(page, '返回申请').click()
    await expect(company(page)).toHaveValue('沃辰公益')
    await apply()
    await button(page, '完成注册').click()
    // The route is never answered, so the reminder is still waiting when the application is
    // withdrawn.
    await page.route('**/team/noticeOwner', () => {}, { times: 1 }) // still under way
    await page.getByText('提醒审核').click()
    await loseAnswer(page, '**/team/cancel')
    await page.getByText('撤销申请').click()
    await button(page, '确定').click()

    // That the form can be filled in again shows that the withdrawal counted, though its answer
    // was lost.
    await apply()
    // The association was picked a moment ago, but a new name drops that choice, so the next tap
    // founds a team and does not apply to one.
    await company(page).fill('晴川读书会')
    await button(page, '完成注册').click()
    await page.getByPlaceholder('还有其他需求？').fill('排班')
    // The team has been founded by now, and only the page for its needs is left behind. Back on
    // the form, the same tap must open that team and not found a second one.
    await page.goBack()
    await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
    await button(page, '确定').click()
    await button(page, '完成注册').click() // the team exists already
    await atWork(page, '晴川读书会')
  })
})

test('who is registered, but not signed in with it, is told to sign in', async ({ open, page }) => {
  // The account is made, but no data comes that could sign the user in. He is sent to the sign-in
  // page, where his number is already filled in.
  await page.route('**/account/register', (route) => route.fulfill({ json: { statusCode: 100, msg: '', data: null } }))
  await open('/pagesTeam/user/reg/reg')
  await page.getByPlaceholder('请输入手机号码').fill(PHONE)
  await page.getByPlaceholder('请输入验证码').fill('1234')
  await page.getByRole('checkbox').click()
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('注册成功，请登录')
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('139 0000 0001')
})

test('a phone number is registered once', async ({ open }) => {
  const page = await open('/pagesTeam/user/reg/reg')
  const phone = page.getByPlaceholder('请输入手机号码')
  await phone.fill('13800000002')
  // The number is checked when its field is left, and one that is taken is cleared after 取消.
  await phone.blur()
  await expect(page.getByRole('dialog')).toContainText('账号已存在')
  await button(page, '取消').click()
  await expect(phone).toHaveValue('')

  await phone.fill(PHONE)
  await phone.blur()
  const sent = page.waitForResponse('**/sendCode')
  await button(page, '发送验证码').click()
  await page.getByPlaceholder('请输入验证码').fill((await (await sent).json()).msg.slice(-4))
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('请先勾选协议！')
  await page.getByRole('checkbox').click()
  // The new account's profile cannot be read at first, which must not keep the user from the next
  // form.
  await page.route('**/getProfile', (route) => route.abort(), { times: 1 })
  await button(page, '下一步').click()
  await expect(page.getByRole('heading', { name: '完善信息' })).toBeVisible()
})
