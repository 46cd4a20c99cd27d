/*
 * Signs a computer in by its QR code, with one page as the computer and another as the phone.
 * `scan` copies the code that the computer shows into a made-up camera stream, then starts the
 * phone's scanner. The tests then agree or cancel on the phone, with refused and lost answers in
 * between, and look at both pages for the outcome.
 */
import { expect, type Page, test } from '../../../tests/app'

/** Holds the phone's camera on the computer's code, and scans. */
async function scan(phone: Page, computer: Page) {
  let picture = ''
  await expect(async () => {
    picture = await computer.locator('svg').evaluate((svg) => new XMLSerializer().serializeToString(svg))
  }).toPass() // the computer's page loads anew every other second
  await phone.evaluate(async (svg) => {
    const image = Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(svg)}` })
    await image.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 480 })
    // The code is drawn 400 wide at 40, which leaves a white edge of 40 on each side of the 480.
    const context = canvas.getContext('2d')!
    context.fillStyle = 'white'
    context.fillRect(0, 0, 480, 480)
    // A canvas stream gets new frames only when something is drawn, so the picture is drawn over
    // and over.
    setInterval(() => context.drawImage(image, 40, 40, 400, 400), 50)
    // Has to be replaced before the button is pressed, as the scanner asks for the camera then.
    navigator.mediaDevices.getUserMedia = async () => canvas.captureStream()
  }, picture)
  await phone.getByRole('button', { name: '扫一扫' }).click()
}

test('a scanned code signs the computer in, once the user agrees', async ({ open, context }) => {
  const computer = await context.newPage()
  await computer.goto('/console/user/account/scan')
  const phone = await open()
  await scan(phone, computer)
  await expect(phone.getByText('Quorvel平台网页登录确认')).toBeVisible()
  await expect(phone.getByText('Chrome 131 · Windows 11')).toBeVisible()

  const confirm = phone.getByRole('button', { name: '确认登录' })
  // This answer never reaches the service, so the code is still good for the second try, once the
  // route is lifted.
  await phone.route('**/safeLogin', (route) => route.fulfill({ json: { statusCode: 101, msg: '二维码已过期' } }))
  await confirm.click()
  await expect(phone.getByRole('alert')).toHaveText('二维码已过期')
  await phone.unroute('**/safeLogin')
  await confirm.click()
  await expect(phone.getByRole('alert')).toHaveText('登录成功')
  await expect(confirm).toBeHidden()
  await expect(computer.getByText('陈志远 已登录管理后台')).toBeVisible()
})

test('a cancelled sign-in leaves the page, whatever the service says to it', async ({ open, browser }) => {
  const computer = await browser.newPage() // stays on the network while the phone loses it
  await computer.goto('/console/user/account/scan')
  const phone = await open()
  await scan(phone, computer)
  const cancel = phone.getByRole('button', { name: '取消登录' })
  await expect(cancel).toBeVisible()
  await phone.context().setOffline(true)
  await cancel.click()
  await expect(phone.getByRole('alert')).toHaveText('网络错误')
  await phone.context().setOffline(false)
  await phone.route('**/safeCancel', async (route) => {
    // The service does get the cancellation, and only the phone is told otherwise. That is why the
    // computer can show it as cancelled below.
    await route.fetch()
    await route.fulfill({ json: { statusCode: 101, msg: '二维码已过期' } })
  })
  await cancel.click()
  await expect(phone.getByRole('alert')).toHaveText('二维码已过期')
  await expect(cancel).toBeHidden()
  await expect(computer.getByText('登录已取消')).toBeVisible()
  await computer.close()
})
