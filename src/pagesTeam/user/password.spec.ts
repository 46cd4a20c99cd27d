/*
 * Sets a new password in two ways: on the page for a forgotten one, without being signed in, and
 * on the page of a signed-in user. Both take a code sent by SMS, which receiveCode reads from the
 * service's answer. Whether the new password really counts is asked of the service directly by
 * signsIn, past the pages.
 */
import { createHash } from 'node:crypto'
import { expect, type Page, test } from '../../../tests/app'

const PHONE = '13800000002'
const toast = (page: Page) => page.getByRole('alert')

/** Taps the button that sends an SMS, and reads the code in it. */
async function receiveCode(page: Page, button: string) {
  // Waiting starts before the tap, or a quick answer would be missed.
  const answer = page.waitForResponse('**/sendCode')
  await page.getByRole('button', { name: button }).click()
  // The code is the last four characters of the message.
  return ((await (await answer).json()).msg as string).slice(-4)
}

async function signsIn(page: Page, password: string) {
  // The login takes the MD5 of the password in hex, not the password itself.
  const form = { u: PHONE, p: createHash('md5').update(password).digest('hex'), isCodeLogin: 'false' }
  const answer = await page.request.post('/api/user/account/login', { form })
  return (await answer.json()).statusCode === 100
}

test.describe('forgotten', () => {
  test.use({ phone: '' })

  test('a refusal frees the next code; the new password signs in', async ({ open }) => {
    const page = await open('/pagesTeam/user/forgetPwd')
    await page.getByLabel('手机号码').fill(PHONE)
    // This code is not used. It is asked for to start the countdown, during which another tap only
    // gets a message.
    await receiveCode(page, '发送验证码')
    await page.getByRole('button', { name: '秒后可重发' }).click()
    await expect(toast(page)).toHaveText('已发送，请稍后再试')

    const save = page.getByRole('button', { name: '保存' })
    // Without exact the label would also match 确认新密码, which contains it.
    await page.getByLabel('新密码', { exact: true }).fill('quorvel2')
    await page.getByLabel('确认新密码').fill('quorvel')
    await save.click()
    await expect(toast(page)).toHaveText('两次密码不一致')
    await page.getByLabel('确认新密码').fill('quorvel2')
    await save.click()
    await expect(toast(page)).toHaveText('验证码错误或已失效')

    // The countdown would still be running, but the refused code has ended it, so the button has
    // its first name again.
    await page.getByLabel('验证码', { exact: true }).fill(await receiveCode(page, '发送验证码'))
    await save.click()
    await expect(page.getByText('欢迎登录')).toBeVisible()
    expect(await signsIn(page, 'quorvel2')).toBe(true)
  })
})

test.describe('changed', () => {
  test.use({ phone: PHONE })

  test('the account’s phone must agree; blanks around the new password do not count', async ({ open, page }) => {
    // The page's first request fails once, and the form must still work.
    await page.route('**/changePasswordInit', (route) => route.abort(), { times: 1 })
    await open('/pagesTeam/user/pwd')
    const save = page.getByRole('button', { name: '确认修改' })
    // The blanks make the two fields differ as typed, yet they pass as equal, and the password
    // without blanks signs in afterwards.
    await page.getByLabel('新密码').fill(' quorvel2 ')
    await page.getByLabel('确认密码').fill('quorvel2')
    await save.click()
    await expect(toast(page)).toContainText('验证码错误')

    const code = await receiveCode(page, '获取验证码')
    await expect(toast(page)).toHaveText('验证码已发送')
    await page.getByRole('button', { name: '秒重新获取' }).click()
    await expect(toast(page)).toHaveText('倒计时结束后再发送')
    await page.getByLabel('验证码', { exact: true }).fill(code)
    await save.click()
    await expect(page.getByRole('navigation')).toBeVisible()
    expect(await signsIn(page, 'quorvel2')).toBe(true)
  })
})
