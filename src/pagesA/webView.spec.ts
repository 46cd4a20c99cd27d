/*
 * Opens web pages in the app's iframe, beginning at the sign-in form, and checks what the user
 * sees of them: the heading, the frame's content, and where 返回 and the browser's back lead. Where
 * a page must behave in a certain way, page.route answers for it, and that has to be set up before
 * the navigation that asks for it.
 */
import { expect, type Page, test } from '../../tests/app'

test.use({ phone: '' })

const frame = (page: Page) => page.frameLocator('iframe')
const toAgreement = (page: Page) => page.getByRole('button', { name: '服务协议' }).click()

test('the agreement opens before signing in, and the way back leads to what was typed', async ({ open }) => {
  const page = await open()
  await page.getByPlaceholder('请输入手机号').fill('138 0000')
  await toAgreement(page)
  await expect(page.getByRole('heading', { name: '服务协议', exact: true }).first()).toBeVisible()
  await expect(frame(page).getByText('这是演示服务的服务协议。')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('138 0000')
})

test('who is offline reads so, and can load the page later', async ({ open, page }) => {
  await open()
  await toAgreement(page) // the app's own part of the page is there from now on
  await page.getByRole('button', { name: '返回' }).click()
  await page.context().setOffline(true)
  await toAgreement(page)
  const again = page.getByRole('button', { name: '网络不可用，点击重试' })
  // Still offline here: a retry that fails must leave the button in place for the next one.
  await again.click()
  await expect(again).toBeVisible()
  await page.context().setOffline(false)
  await again.click()
  await expect(frame(page).getByText('这是演示服务的服务协议。')).toBeVisible()
})

test('a link takes neither the app’s name nor, by way of the app’s own address, the sign-in', async ({
  open,
  page,
  baseURL,
}) => {
  // Writes its result into its own body: the size of the parent's storage if that can be read,
  // otherwise the name of the error.
  const steal =
    'try { document.body.append(parent.localStorage.length) } catch (error) { document.body.append(error.name) }'
  const html = (script: string) => ({ contentType: 'text/html', body: `<body><script>${script}</script>` })
  await page.route('**/uploaded.html', (route) => route.fulfill(html(steal)))
  // The second hop lands on the app's own address, so SecurityError shows that the address alone
  // does not open the parent's storage.
  await page.route('https://evil.test/', (route) => route.fulfill(html(`location = '${baseURL}/res/uploaded.html'`)))
  await open(`/pagesA/webView?title=${encodeURIComponent('Quorvel 安全登录')}&url=https://evil.test/`)
  await expect(frame(page).locator('body')).toHaveText('SecurityError')
  await expect(page.getByRole('heading', { name: 'evil.test' })).toBeVisible()
})

test('back leads through the visited web pages; once they are closed, they take no part in it', async ({
  open,
  page,
}) => {
  // The stub prints its own query, which tells the entries of the frame's history apart:
  // ?kind=service first, ?next behind the link.
  await page.route('**/protocol?*', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `${new URL(route.request().url()).search} <a href="?next">go</a>`,
    }),
  )
  const back = () => page.evaluate(() => history.back())
  await open()
  await toAgreement(page)
  await frame(page).getByText('go').click()
  await expect(frame(page).locator('body')).toContainText('?next')
  await back()
  await expect(frame(page).locator('body')).toContainText('?kind=service')
  // Goes forward once more, so that the frame has an entry left to step back to when 返回 closes it;
  // the next back must reach the app's exit question instead.
  await frame(page).getByText('go').click()
  await expect(frame(page).locator('body')).toContainText('?next')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.locator('iframe')).toHaveCount(0)
  await back()
  await expect(page.getByText('您确定要退出应用吗？')).toBeVisible()
})

for (const url of ['javascript:alert(1)', 'data:text/html,hello', 'file:///etc/hosts', ''])
  test(`"${url}" is no web page`, async ({ open }) => {
    const page = await open(`/pagesA/webView?url=${encodeURIComponent(url)}`)
    await expect(page.getByText('无法打开该链接')).toBeVisible()
    await expect(page.locator('iframe')).toHaveCount(0)
  })
