/*
 * Plays the whole app in a browser page. For the phone's part an init script puts a pretend shell
 * into the page, which notes what each plugin method was asked. The tests click as a user would,
 * then read these notes through `asked`, or look at the page itself. `onPhone` must come before
 * the page is opened, since an init script only acts on later navigations.
 */
import { createServer, type IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, type Page, test, told } from '../../tests/app'
import { bridge, makePhone, type Phone } from '../../tests/phone'

/**
 * Both parts go in as text and run before the page's own scripts, so the app finds the shell at
 * its very start.
 */
const onPhone = (page: Page) => page.addInitScript(`(${makePhone})();${bridge}`)
/**
 * Gives the arguments of the calls so far, or undefined for a method that was never called. `name`
 * is handed over as an argument because the function runs in the page, where this module's
 * variables don't exist.
 */
const asked = (page: Page, name: string) =>
  page.evaluate((name) => (globalThis as unknown as { phone: Phone }).phone.asked[name], name)
/**
 * Without `exact` a part of the name would do, and '登录' would also find '密码登录'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/**
 * Stops at the question whether the user agrees. The tests that need the sign-in to go on click
 * '是' themselves.
 */
async function signIn(page: Page) {
  await page.getByRole('button', { name: '密码登录' }).click()
  await page.getByPlaceholder('请输入手机号').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill('123456')
  await button(page, '登录').click()
}

test('the app starts on a phone', async ({ page, open }) => {
  await onPhone(page)
  await open()
  await expect(page.getByText('陈志远')).toBeVisible()
  expect((await asked(page, 'CapacitorHttp.request'))?.at(-1)).toMatchObject({
    headers: { os: 'Android', ver: '3.2.1', deviceId: 'push-id' },
  })
})

test.describe('signed out', () => {
  test.use({ phone: '' })

  test('which phone it is, nobody learns before the user has agreed', async ({ page, open }) => {
    await onPhone(page)
    await open()
    await expect.poll(() => asked(page, 'CapacitorHttp.request')).toHaveLength(1)
    expect(await asked(page, 'CapacitorHttp.request')).toMatchObject([{ headers: { deviceId: '', model: '' } }])
    // An empty header alone could also mean that the id was fetched and held back. These two show
    // that the plugins weren't even called.
    for (const name of ['PushNotifications.register', 'Device.getInfo']) expect(await asked(page, name)).toBe(undefined)

    await signIn(page)
    await button(page, '是').click()
    await expect(page.getByText('陈志远')).toBeVisible()
    // Other requests surround the sign-in, so it is looked for among all. The id must now be in
    // the body as well as in the headers.
    expect(await asked(page, 'CapacitorHttp.request')).toContainEqual(
      expect.objectContaining({
        url: expect.stringMatching('/user/account/login$'),
        data: expect.stringContaining('pushId=push-id'),
        headers: expect.objectContaining({ deviceId: 'push-id', model: 'P1' }),
      }),
    )
  })

  for (const [where, prepare] of Object.entries({ 'in a browser': async () => {}, 'on a phone': onPhone }))
    test(`${where} a redirect takes nobody’s password elsewhere`, async ({ page, open }) => {
      const reached: IncomingMessage[] = []
      // This server lets in any origin and header, so the browser's own cross-origin rules can't
      // be what keeps the password back. Even a preflight request would be counted in `reached`.
      const elsewhere = createServer((request, response) => {
        reached.push(request)
        const allowed = { 'access-control-allow-origin': '*', 'access-control-allow-headers': '*' }
        response.writeHead(200, allowed).end('{}')
      }).listen()
      const location = `http://localhost:${(elsewhere.address() as AddressInfo).port}`
      // A 307 keeps the method and the body, so whoever follows it sends the password a second
      // time.
      await page.route('**/user/account/login', (route) => route.fulfill({ status: 307, headers: { location } }))
      await prepare(page)
      await open()
      await signIn(page)
      await button(page, '是').click()
      // The message shows that the sign-in has failed for good. Looking at `reached` sooner would
      // find it empty whatever happens later.
      await told(page, '出现网络错误请重试！')
      expect(reached).toEqual([])
      elsewhere.close()
    })
})

test('a web page opens in the phone’s own browser, and none here', async ({ page, open }) => {
  await onPhone(page)
  await open('/gallery/richText')
  await page.getByRole('link', { name: '检查办法' }).click()
  await expect.poll(() => asked(page, 'Browser.open')).toEqual([{ url: 'https://example.com/safety' }])
  await expect(page).toHaveURL(/richText$/)
  await expect(page.getByRole('link', { name: '检查办法' })).toBeVisible()
})

test('an address leaves the app for the phone’s browser, without a window that iPhones would refuse', async ({
  page,
  open,
}) => {
  await onPhone(page)
  await open('/gallery/services')
  const left: string[] = []
  // This catches requests of this page, not the first one of a new window, so an entry in `left`
  // means that the page itself was sent there.
  await page.route('https://example.com/**', (route) => {
    left.push(route.request().url())
    return route.fulfill({ status: 204 }) // as in the shell, the page stays
  })
  await page.getByLabel('文字或链接').fill('https://example.com/contact')
  await page.getByRole('button', { name: '打开链接' }).click()
  await expect.poll(() => left).toEqual(['https://example.com/contact'])
  expect(page.context().pages()).toEqual([page])
  await expect(page).toHaveURL(/services$/)
})

test('a phone whose engine is too old says what helps, and its back key leaves the app', async ({ page }) => {
  await onPhone(page)
  // Taking away one newer method before the app's scripts run makes an up-to-date engine look like
  // an old one.
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'at'))
  await page.goto('/')
  await expect(page.getByText('把系统更新到最新版本')).toBeVisible()
  await expect(page.getByText('当前版本')).toContainText(/Chrome\/\d+/)
  await page.evaluate(() => (globalThis as unknown as { phone: Phone }).phone.tell('backButton', {}))
  await expect.poll(() => asked(page, 'App.exitApp')).toHaveLength(1)
})

test('a package that somebody has sent is not installed', async ({ page, open }) => {
  await onPhone(page)
  await open('/gallery/services')
  // The wait begins before the click and is awaited after it, or the event could pass unnoticed.
  const chooser = page.waitForEvent('filechooser')
  const upload = page.getByRole('button', { name: '上传文件' })
  await upload.click()
  await (await chooser).setFiles({ name: '照片\u202egpj.apk', mimeType: 'image/jpeg', buffer: Buffer.from('PK') })
  await expect(upload).toContainText('.apk')
  await page.getByRole('button', { name: '下载文件' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await told(page, '无法打开该文件')
  expect(await asked(page, 'FileViewer.openDocumentFromLocalPath')).toBe(undefined)
  // The file is still downloaded, once, and under a name from which the reversing character is
  // gone.
  expect(await asked(page, 'FileTransfer.downloadFile')).toEqual([
    { url: expect.stringMatching(/[?&]token=[\w-]+/), path: expect.stringMatching('/照片gpj.apk$') },
  ])
})

test('a picture lies in the album once the user has allowed it, to which the app shows the way', async ({
  page,
  open,
}) => {
  await onPhone(page)
  await open('/gallery/services')
  const save = page.getByRole('button', { name: '保存到相册' })
  await save.click()
  await button(page, '去设置').click()
  // The first try was refused, so the button must not show any result yet. Only the second try
  // adds 'true' to its text.
  await expect(save).toHaveText('保存到相册')
  await expect
    .poll(() => asked(page, 'NativeSettings.open'))
    .toEqual([{ optionAndroid: 'application_details', optionIOS: 'app' }])
  await save.click()
  await expect(save).toContainText('true')
  expect((await asked(page, 'Media.savePhoto'))?.at(-1)).toEqual({
    path: expect.stringMatching('^data:image/png;base64,'),
    albumIdentifier: '/pictures/Quorvel',
  })
})

test('a poster goes straight to the app that was tapped, where a deployment brings its kit', async ({ page, open }) => {
  await onPhone(page)
  await open('/gallery/shareSheet')
  await page.getByText('海报', { exact: true }).click()
  await page.getByRole('button', { name: '朋友圈' }).click()
  await told(page, '分享成功！')
  // The poster is a PNG, so `share` has written it to shared.png and passes on that file's address
  // together with the target's own fields.
  expect(await asked(page, 'Vendors.share')).toEqual([
    { provider: 'weixin', scene: 'WXSceneTimeline', type: 2, title: '称号晋级', imageUrl: 'file:///cache/shared.png' },
  ])
})

test('the built page runs no script but its own', async ({ open }) => {
  test.skip(!!process.env.DEV, 'the dev server writes scripts into the page')
  const page = await open()
  const ran = await page.evaluate(() => {
    // An inline script runs at the moment it is added, unless the page's policy forbids it. So the
    // title can be read right afterwards.
    document.body.append(Object.assign(document.createElement('script'), { textContent: 'document.title = "ran"' }))
    return document.title === 'ran'
  })
  expect(ran).toBe(false)
})
