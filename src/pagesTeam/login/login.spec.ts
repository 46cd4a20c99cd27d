/*
 * Walks through signing in by SMS code, WeChat and password in a real browser, and through starts
 * whose stored sign-in is refused or gets no answer. The last group sets a phone again to begin
 * with a stored sign-in; the tests before it begin at the login page. Codes are read from the
 * toasts, so the service behind these tests has to end the message with the four digits. Arrival
 * is judged by the workbench entry in the navigation.
 */
import { expect, type Page, test } from '../../../tests/app'

test.use({ phone: '' })

const toast = (page: Page) => page.getByRole('alert')
const agree = (page: Page) => page.getByRole('checkbox', { name: '同意服务协议和隐私政策' }).click()
const atWork = (page: Page) => expect(page.getByRole('navigation')).toContainText('工作台')

/**
 * Returns the code itself, the last four characters of the toast. Callers tick the agreement
 * first.
 */
async function requestCode(page: Page, phone: string) {
  await page.getByPlaceholder('请输入手机号').fill(phone)
  await page.getByRole('button', { name: '获取短信验证码' }).click()
  const told = toast(page).filter({ hasText: '验证码已发送' })
  await expect(told).toBeVisible()
  return (await told.innerText()).slice(-4)
}

test('by code: a wrong one is refused, the right one signs in for good', async ({ open }) => {
  const page = await open()
  await agree(page)
  const code = await requestCode(page, '13800000002')
  await expect(page.getByText('验证码已发送至+86 138 0000 0002')).toBeVisible()
  // The wrong code must differ from the real one, so 1111 steps in when that happens to be 0000.
  await page.getByLabel('验证码').fill(code === '0000' ? '1111' : '0000')
  await expect(toast(page)).toHaveText('验证码错误或已失效')
  // Four digits are enough to submit; no button is pressed.
  await page.getByLabel('验证码').fill(code)
  await atWork(page)
  // A reload drops what is held in memory, so only a stored sign-in passes the next check.
  await page.reload()
  await atWork(page)
})

test('a second code needs the picture solved; a wrong solution brings a new picture', async ({ open }) => {
  const page = await open()
  await agree(page)
  await requestCode(page, '13800000002')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '获取短信验证码' }).click()
  const picture = page.getByRole('dialog').getByRole('img')
  await expect(picture).toBeVisible()
  // Kept because a new picture is recognised by its changed source.
  const first = await picture.getAttribute('src')
  for (let taps = 0; taps < 3; taps++) await picture.click() // in the middle stands none
  await expect(toast(page)).toHaveText('点击位置不正确，请重试')
  await expect(picture).not.toHaveAttribute('src', first ?? '')

  // The source is a data URL; what follows its comma is base64 markup, in which the place of each
  // sign can be read as text. It is read only after the source has changed, or the old places
  // would be tapped.
  const drawn = Buffer.from(((await picture.getAttribute('src')) ?? '').split(',')[1] ?? '', 'base64').toString()
  const signs: Record<string, string> = { 星星: '★', 爱心: '♥', 雨伞: '☂', 音符: '♫', 飞机: '✈', 电话: '☎' }
  // The alternative text names the signs in the order in which they must be tapped.
  const wanted = ((await picture.getAttribute('alt')) ?? '').replace('请依次点击：', '').split('、')
  const { width = 0, height = 0 } = (await picture.boundingBox()) ?? {}
  for (const name of wanted) {
    // Index 0 of the match is the whole text, which Number turns into NaN, so the pattern skips it
    // and takes the two captured numbers.
    const [, x = 0, y = 0] = new RegExp(`x="(\\d+)" y="(\\d+)"[^>]*>${signs[name]}`).exec(drawn)?.map(Number) ?? []
    // Scales from the 320 by 160 drawing to the size on screen, aiming 14 units above the noted y.
    // In a box of 640 by 320, x 160 and y 94 become a tap at 320, 160.
    await picture.click({ position: { x: (x / 320) * width, y: ((y - 14) / 160) * height } })
  }
  await expect(page.getByText('输入验证码')).toBeVisible()
})

test('a hasty second tap asks for no second code', async ({ open, page }) => {
  const asked: string[] = []
  // Listens before the app opens, so that no request is missed.
  page.on('request', (request) => /\/comm\/comm\/(check|create|send)/.test(request.url()) && asked.push(request.url()))
  await open()
  await agree(page)
  await page.getByPlaceholder('请输入手机号').fill('13800000002')
  // Both clicks run in one go inside the browser, before the page can render a disabled button.
  // Two clicks from the test would leave it time for that.
  await page.getByRole('button', { name: '获取短信验证码' }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(page.getByText('输入验证码')).toBeVisible()
  // One tap accounts for both requests, as the pattern matches several calls; a second tap that
  // got through would add to them.
  expect(asked).toHaveLength(2)
})

test('a new number gets an account without a team; back here another number can sign in', async ({ open }) => {
  const page = await open()
  await agree(page)
  // The locator is resolved only when it is filled, after the code has been requested and its
  // field has appeared.
  await page.getByLabel('验证码').fill(await requestCode(page, '13912345678'))
  await expect(page.getByRole('heading', { name: '完善信息' })).toBeVisible()
  // The first step back leads from the profile form to the code, the second to the phone number.
  await page.goBack()
  await expect(page.getByText('输入验证码')).toBeVisible()
  await page.goBack()
  await requestCode(page, '13800000002')
  await expect(page.getByText('验证码已发送至+86 138 0000 0002')).toBeVisible()
})

test('with WeChat: whom nobody knows binds a phone number, now or at a second try', async ({ open, page }) => {
  // Passes on the service's real answer with one flag changed, since the WeChat button depends on
  // it and the rest of the configuration must stay usable.
  await page.route('**/comm/comm/AppConfig', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.enableWeChatLogin = true
    await route.fulfill({ json: answer })
  })
  await open()
  const weChat = page.getByRole('button', { name: '微信登录' })
  await weChat.click()
  // Confirmed here once: the second tap after going back meets no question, but the reload further
  // down brings it back.
  await page.getByRole('button', { name: '是' }).click()
  await expect(page.getByText('为了您的账号安全，请绑定手机号')).toBeVisible()
  await page.goBack()
  await weChat.click()

  const bind = page.getByRole('button', { name: '立即绑定' })
  await bind.click()
  await expect(toast(page)).toHaveText('手机号码不能为空')
  await page.getByPlaceholder('请输入手机号').last().fill('13800000002')
  await bind.click()
  await expect(toast(page)).toHaveText('验证码不能为空')
  await page.getByRole('button', { name: '获取验证码', exact: true }).click()
  await expect(toast(page)).toHaveText('验证码已发送')
  const code = page.getByPlaceholder('请输入验证码')
  // A wrong code on purpose: here the toast about sending carries no digits, and the refusal ends
  // with the right ones.
  await code.fill('0')
  await bind.click()
  const told = toast(page).filter({ hasText: '验证码错误' })
  await code.fill((await told.innerText()).slice(-4))
  await bind.click()
  await atWork(page)

  // Signs out on this device only; the binding is kept by the service.
  await page.evaluate(() => localStorage.removeItem('app_token'))
  await page.reload()
  await weChat.click()
  await page.getByRole('button', { name: '是' }).click()
  await atWork(page) // the number is bound
})

test('by password: told what is missing, what was refused, and that there is no network', async ({ open }) => {
  const page = await open()
  await page.getByRole('button', { name: '密码登录' }).click()
  const enter = page.getByRole('button', { name: '登录', exact: true })
  await enter.click()
  await expect(toast(page)).toHaveText('手机号码不能为空')
  await page.getByPlaceholder('请输入手机号').fill('13800000001')
  await enter.click()
  await expect(toast(page)).toHaveText('用户密码不能为空')
  await page.getByPlaceholder('请输入密码').fill('wrong')
  await enter.click()
  await page.getByRole('button', { name: '是' }).click()
  await expect(toast(page)).toHaveText('手机号码或密码错误')
  await page.getByPlaceholder('请输入密码').fill('123456')
  // Cut off only now, with the page loaded, so that just the sign-in request fails. The same input
  // must then work once the network is back.
  await page.context().setOffline(true)
  await enter.click()
  await expect(toast(page)).toHaveText('出现网络错误请重试！')
  await page.context().setOffline(false)
  await enter.click()
  await atWork(page)
})

test('a refused token leads here with the reason', async ({ open, page }) => {
  // Runs before the page's own scripts, so the app already finds the entries when it starts. The
  // inner quotes belong to the stored values, which are JSON.
  await page.addInitScript(() => {
    localStorage.setItem('app_token', '"forged"')
    localStorage.setItem('app_userkey', '"forged"')
  })
  await open()
  await expect(toast(page)).toHaveText('登录已失效，请重新登录')
  await expect(page.getByText('欢迎登录')).toBeVisible()
})

test.describe('with a stored sign-in', () => {
  test.use({ phone: '13800000001' })

  test('a refused user is told why and can sign in as somebody else', async ({ open, page }) => {
    await page.route('**/getProfile', (route) => route.fulfill({ json: { statusCode: 101, msg: '账号已停用' } }))
    await open()
    await expect(toast(page)).toHaveText('账号已停用')
    await expect(page.getByText('网络不可用')).toBeHidden()
    await expect(page.getByPlaceholder('请输入手机号')).toBeVisible()
  })

  const retry = (page: Page) => page.getByRole('button', { name: '重试' }).click()
  // An own property on the document hides the browser's visibility state. It has to be
  // configurable, or the second round could not redefine it.
  const returnToApp = (page: Page) =>
    page.evaluate(() => {
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }
    })
  for (const [when, happen] of [
    ['the phone reports a network', (page: Page) => page.evaluate(() => void dispatchEvent(new Event('online')))],
    ['the user comes back from the phone’s settings', returnToApp],
    ['the user wants', retry],
  ] as const)
    test(`a start without an answer keeps the sign-in, and goes on when ${when}`, async ({ open, page }) => {
      // A gateway's HTML page carries no status code, which is what keeps useResume waiting
      // instead of giving up the sign-in.
      await page.route('**/getProfile', (route) => route.fulfill({ status: 502, body: '<h1>502</h1>' }))
      await open()
      await expect(page.getByText('网络不可用，恢复后将自动进入')).toBeVisible()
      await retry(page)
      await expect(toast(page)).toHaveText('仍无法连接，请稍后再试')
      // Lifted before the trigger, because resume makes one attempt and does not repeat itself.
      await page.unroute('**/getProfile')
      await happen(page)
      await atWork(page)
    })
})
