/*
 * Tries the page of personal settings and the editors that open from it. Its main question is what
 * the screen shows when the service accepts, refuses or does not answer: a switch goes back after
 * a refusal, while typed values stay. The requests themselves are read where the saved value
 * matters, since a setting travels as JSON text in the form field named value.
 */
import { expect, loseAnswer, type Page, test } from '../../../tests/app'

const ADDRESS = '/pagesTeam/user/setting'
const toast = (page: Page) => page.getByRole('alert')
const control = (page: Page, name: string) => page.getByRole('switch', { name })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Stays in force until the routes are removed, so a later save that should succeed needs
 * unrouteAll first.
 */
const refusing = (page: Page, endpoint: string) =>
  page.route(`**/${endpoint}`, (route) => route.fulfill({ json: { statusCode: 101, msg: '服务维护中' } }))

test('a control shows what the service has accepted', async ({ open, page }) => {
  await open(ADDRESS)
  const points = page.getByRole('spinbutton')
  await expect(points).toHaveValue('20')
  await refusing(page, 'editUserSetting')
  await control(page, '研发中心').click()
  await expect(toast(page)).toHaveText('服务维护中')
  // The tap was refused, so the switch stands where it stood before.
  await expect(control(page, '研发中心')).toBeChecked()
  await page.unrouteAll()

  await control(page, '前端组').click()
  // A department that is switched on has a points field of its own: one field becomes two, and one
  // again after the second tap.
  await expect(points).toHaveCount(2)
  await control(page, '前端组').click()
  await expect(points).toHaveCount(1)
  await control(page, '是否多设备登录').click()
  await expect(control(page, '是否多设备登录')).not.toBeChecked()
  // Only a fresh load shows that the service has kept the change.
  await page.reload()
  await expect(control(page, '是否多设备登录')).not.toBeChecked()
  await loseAnswer(page, '**/userSecuritySet')
  await control(page, '是否多设备登录').click()
  await expect(control(page, '是否多设备登录')).toBeChecked() // asked for, as nobody has said so
})

test('each tap on the points is saved, and what is typed once its field is left, by any tap and by a back', async ({
  open,
  page,
}) => {
  const saved: number[] = []
  page.on('request', (request) => {
    const { value } = Object.fromEntries(new URLSearchParams(request.postData() ?? ''))
    // The listener hears all requests of the page, so value is parsed only for the endpoint that
    // saves settings.
    if (request.url().endsWith('editUserSetting')) saved.push(JSON.parse(value ?? '').maxNoApprovalScore)
  })
  await open('/pages/user/index')
  await page.getByRole('button', { name: /陈志远/ }).click()
  await page.getByText('个人喜好').click()
  const points = page.getByRole('spinbutton')
  // From 20, two taps give 21 and 22, and each is saved by itself.
  for (const sum of ['21', '22']) {
    await button(page, '增加贡献点').click()
    await expect(points).toHaveValue(sum)
  }
  // Typing alone saves nothing. The tap on another row leaves the field, which saves 30 although
  // the same tap opens another page.
  await points.fill('30')
  await page.getByText('执行任务截止提醒').tap()
  await expect(page.getByText('个人喜好设置')).toBeHidden()
  await page.goBack()
  // The exact list also shows that nothing was saved twice on the way there and back.
  expect(saved).toEqual([21, 22, 30])
  await points.fill('35')
  await page.goBack()
  await expect(page.getByText('个人喜好设置')).toBeHidden()
  expect(saved).toEqual([21, 22, 30, 35])

  await page.getByText('个人喜好').click()
  await expect(points).toHaveValue('35')
  await refusing(page, 'editUserSetting')
  await points.fill('40')
  await points.blur()
  await expect(toast(page)).toHaveText('服务维护中')
  await expect(points).toHaveValue('40')
  // The service has refused 40, so it exists on the screen alone, and going back has to ask first.
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
})

test('whoever has set nothing yet finds the controls there, and off', async ({ open, page }) => {
  // An answer without data stands for a user who has no settings at all.
  await page.route('**/getUserSetting', (route) => route.fulfill({ json: { statusCode: 100 } }))
  await open(ADDRESS)
  await expect(control(page, '任务发出后是否需要确认')).not.toBeChecked()
  await expect(page.getByText('任务审批设置')).toHaveCount(0)
})

test('an edited preference stays on the screen until it is saved', async ({ open, page }) => {
  await open(ADDRESS)
  await page.getByText('任务发送时间').click()
  const name = page.getByPlaceholder('备注').first()
  await name.fill('午休后')
  await button(page, '明天').click()
  await page.getByRole('button', { name: '几小时后' }).last().click()
  await button(page, '确认').click()
  await page.getByPlaceholder('0').first().fill('5')
  await refusing(page, 'editUserSetting')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('服务维护中')
  // The refused save must leave the editor open with what was typed, so that the second tap can
  // send the same.
  await expect(name).toHaveValue('午休后')
  await page.unrouteAll()
  const sent = page.waitForRequest('**/editUserSetting')
  await button(page, '保存').click()
  const { value } = Object.fromEntries(new URLSearchParams((await sent).postData() ?? ''))
  // The second entry was changed to 几小时后: it has type 3 and the hour as the typed text '5', and
  // still carries a time and a name. The first differs only by its new name.
  expect(JSON.parse(value ?? '').slice(0, 2)).toEqual([
    { type: 0, time: '14:00', name: '午休后' },
    { type: 3, time: '08:30', hour: '5', name: '明早' },
  ])
  await expect(page.getByRole('heading', { name: '个人喜好设置' })).toBeVisible()
})

test('roles are chosen for one reminder; all day means all hours', async ({ open, page }) => {
  await open(ADDRESS)
  await page.getByText('执行任务截止提醒').click()
  const roles = page.locator('.van-cell').filter({ hasText: '提醒范围' })
  await roles.first().click()
  await page.getByRole('checkbox', { name: '发起人' }).click()
  await button(page, '确定').click()
  // Two reminders have a row each, compared in order. Only the first was opened, so only it names
  // 发起人.
  await expect(roles).toHaveText(['提醒范围发起人，负责人', '提醒范围负责人，审核人'])
  await button(page, '保存').click()

  const duration = page.getByText('通知时间设置')
  await duration.click()
  await expect(page.getByRole('radio', { name: '自定义' })).toBeChecked()
  await page.getByText('全天').click()
  const sent = page.waitForRequest('**/editUserSetting')
  await button(page, '保存').click()
  // 全天 is sent as the pair from 0 to 24, the same value that PREFERENCES gives as a start for this
  // setting.
  expect(new URLSearchParams((await sent).postData() ?? '').get('value')).toBe('[0,24]')
  await expect(page.getByRole('heading', { name: '个人喜好设置' })).toBeVisible()
})
