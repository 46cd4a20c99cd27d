/*
 * Edits a user's own record: signature, mail address, phone number and avatar. The tests look at
 * what happens between a tap and the service's answer: a dialog keeps its text after a failure,
 * and a late answer must not disturb the dialog opened since. The picture test draws its own image
 * and reads the pixels of the result.
 */
import { expect, loseAnswer, type Page, test } from '../../../tests/app'

const ADDRESS = '/pagesTeam/user/user'
const toast = (page: Page) => page.getByRole('alert')
const row = (page: Page, name: string) => page.locator('.van-cell').filter({ hasText: name }).first()
/**
 * Limited to the dialog, so that a button of the same name on the page is not taken.
 */
const confirm = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()

test('a signature stays in its dialog until the service has taken it', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '个性签名').click()
  await confirm(page)
  await expect(toast(page)).toHaveText('没有修改签名')

  await row(page, '个性签名').click()
  const text = page.getByPlaceholder('请输入内容')
  await text.fill('把简单的事做到极致')
  await page.context().setOffline(true)
  await confirm(page)
  await expect(toast(page)).toHaveText('修改失败')
  await page.context().setOffline(false)
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // Two dialogs with a 取消 are open now, and the last is that of the question. Cancelling it leads
  // back to the signature with its text kept.
  await page.getByRole('button', { name: '取消' }).last().click()
  await expect(text).toHaveValue('把简单的事做到极致')
  let letGo = () => {}
  // Holds the request back until letGo is called, so that the user can leave the dialog while it
  // is under way.
  const held = new Promise<void>((done) => {
    letGo = done
  })
  await page.route('**/changeDescribe', async (route) => {
    await held
    await route.continue()
  })
  await confirm(page)
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByText('正在提交，内容可能已经送达。')).toBeVisible()
  await page.getByRole('button', { name: '离开' }).click()
  await row(page, '邮箱').click()
  await text.fill('chen@example.com')
  letGo()
  await expect(toast(page)).toHaveText('修改成功')
  // The answer belongs to the signature, whose dialog has been left. It must neither close the
  // mail dialog nor change its text.
  await expect(text).toHaveValue('chen@example.com')
  await confirm(page)
  await expect(row(page, '邮箱')).toContainText('chen@example.com')
  await expect(text).toBeHidden()
  // Leaving the dialog did not undo the change: the row shows the signature once it was accepted.
  await expect(row(page, '个性签名')).toContainText('把简单的事做到极致')
})

test('a new phone number takes a code sent to it and the password', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '手机号').click()
  // This passes a first dialog. The one with the input, filled with the present number, comes
  // after it.
  await confirm(page)
  const phone = page.getByPlaceholder('请输入内容')
  await expect(phone).toHaveValue('13800000001')
  const send = page.getByRole('button', { name: '发送验证码' })
  // Eleven digits are not enough: the beginning of the number is checked as well, before any code
  // is sent.
  await phone.fill('12900000000')
  await send.click()
  await expect(toast(page)).toHaveText('请输入正确的手机号码')

  await phone.fill('13900000000')
  await confirm(page)
  await expect(toast(page)).toHaveText('请输入验证码')
  const sent = page.waitForResponse('**/sendCode')
  await send.click()
  const code = (await (await sent).json()).msg.slice(-4)
  await expect(send).toBeHidden() // it counts down
  await page.getByPlaceholder('请输入验证码').fill(code)
  await page.getByPlaceholder('请输入登录密码').fill('654321')
  await confirm(page)
  await expect(toast(page)).toHaveText('登录密码错误')
  // The wrong password has not used up the code, so only the password is typed again.
  await page.getByPlaceholder('请输入登录密码').fill('123456')
  await loseAnswer(page, '**/changePhone*')
  await confirm(page)
  await expect(toast(page)).toHaveText('没有收到回复，可能已经成功，请核实')
  // No answer came, yet the row shows the new number, because the change had reached the service.
  await expect(row(page, '手机号')).toContainText('13900000000')

  await page.goto('/pagesTeam/user/index')
  await page.getByRole('button', { name: '退出当前账号' }).click()
  // The sign-in page remembers the new number and shows it in groups of three, four and four
  // digits.
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('139 0000 0000')
})

test('a chosen picture is turned, cut to a square and becomes the avatar', async ({ open }) => {
  const page = await open(ADDRESS)
  // The picture is twice as wide as high, red on the left and blue on the right, so both the turn
  // and the cut can be seen in the result.
  const drawn = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 400 })
    const context = canvas.getContext('2d')!
    context.fillStyle = 'red'
    context.fillRect(0, 0, 400, 400)
    context.fillStyle = 'blue'
    context.fillRect(400, 0, 400, 400)
    return canvas.toDataURL().split(',')[1] ?? ''
  })
  await row(page, '头像').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '上传图片' }).click()
  await page.getByText('相册').click()
  const buffer = Buffer.from(drawn, 'base64')
  await (await chooser).setFiles({ name: '照片.png', mimeType: 'image/png', buffer })
  // A quarter turn to the right makes it 400 wide and 800 high with red on top. The square from
  // its middle reaches from 200 to 600, so the colours meet at half its height.
  await page.getByRole('button', { name: '旋转' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('上传成功')

  const avatar = row(page, '头像').getByRole('presentation')
  await expect(avatar).toHaveAttribute('src', /min=1/)
  const seen = await avatar.evaluate(async (image: HTMLImageElement) => {
    // Before the picture is decoded there might be nothing to draw.
    await image.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 200 })
    const context = canvas.getContext('2d')!
    context.drawImage(image, 0, 0)
    // Looks at one pixel in the middle column. In a picture 200 high the colours meet at 100, so
    // 95 must be red and 105 must not, with some room for blur from scaling.
    const red = (y: number) => context.getImageData(100, y, 1, 1).data[0]! > 200
    return [image.naturalWidth, image.naturalHeight, red(95), red(105)]
  })
  expect(seen).toEqual([200, 200, true, false])
})
