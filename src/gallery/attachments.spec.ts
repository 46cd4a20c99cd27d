/*
 * Drives the gallery's attachment form in a browser, from choosing files to retrying, deleting and
 * viewing them. `told` reads the line in which the page notes what the form reports, so a test can
 * compare a whole sequence of start, file names and end. `openChooser` goes as far as the
 * browser's file chooser and leaves it to the test to fill or cancel it.
 */
import { expect, type Page, test } from '../../tests/app'
import { largePicture, newFile } from '../../tests/files'

const told = (page: Page) => page.getByTestId('told')
const form = (page: Page) => page.locator('.attachments').first()

async function openChooser(page: Page) {
  // The wait begins before the clicks, because an event that fires before anyone waits for it
  // would be missed.
  const chooser = page.waitForEvent('filechooser')
  await form(page).getByRole('button', { name: '添加附件' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  return chooser
}

test('chosen pictures arrive in their order; one that failed stays and can be sent again', async ({ open }) => {
  const page = await open('/gallery/attachments')
  await expect(form(page)).toContainText('交接说明')
  let count = 0
  // The second request, that of b.gif, is cut off. The counter goes on, so the retry is the fourth
  // request and passes.
  await page.route('**/comm/res/upload', (route) => (++count === 2 ? route.abort() : route.continue()))
  await (await openChooser(page)).setFiles([newFile('a.gif'), newFile('b.gif'), largePicture('c.bmp')])
  await expect(page.getByRole('alert')).toHaveText('上传失败，请检查网络后重试')
  // The failure of b.gif does not hold up the file after it, which was chosen as c.bmp and arrives
  // as c.jpg.
  await expect(told(page)).toHaveText('开始，a.gif，c.jpg，结束')
  await expect(form(page)).toContainText('b.gif上传失败')
  await form(page).getByRole('button', { name: '重试' }).click()
  // A retry is an upload of its own, with its own start and end, and puts b.gif behind the others.
  await expect(told(page)).toHaveText('开始，a.gif，c.jpg，结束，开始，b.gif，结束')
  await expect(form(page)).toContainText(/a\.gif.*c\.jpg.*b\.gif/)
  await expect(form(page)).not.toContainText('上传失败')
})

test('a long name keeps its ending in one piece', async ({ open }) => {
  const page = await open('/gallery/attachments')
  const ending = form(page).getByText('.pdf', { exact: true })
  // A scrollWidth above the offsetWidth would mean that text is cut off, and a greater height that
  // it has wrapped.
  const isWhole = await ending.evaluate(
    (part: HTMLElement) => part.scrollWidth <= part.offsetWidth && part.offsetHeight < 30,
  )
  expect(isWhole).toBe(true)
})

test('leaving the chooser ends the upload, also where only the return to the app tells of it', async ({
  open,
  page,
}) => {
  // Installed before the page opens, so that its timers follow this clock and 3 seconds pass
  // without real waiting.
  await page.clock.install()
  await open('/gallery/attachments')
  const chooser = await openChooser(page)
  await page.clock.runFor(3000) // since the page was shown
  await expect(told(page)).toHaveText('开始')
  await chooser.element().dispatchEvent('cancel')
  await expect(told(page)).toHaveText('开始，结束')
  await openChooser(page)
  // Here no cancel event comes. The own property on `document` covers the browser's getter, and
  // `configurable` lets the second turn define it again.
  for (const state of ['hidden', 'visible'])
    await page.evaluate((state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  // The return alone does not end the upload at once; the end is told within the next 3 seconds of
  // the page's clock.
  await expect(told(page)).toHaveText('开始，结束，开始')
  await page.clock.runFor(3000)
  await expect(told(page)).toHaveText('开始，结束，开始，结束')
})

test('only what the user has added can be deleted, and a tap shows the pictures from there on', async ({ open }) => {
  const page = await open('/gallery/attachments')
  const remove = form(page).getByRole('button', { name: '删除' })
  await expect(remove).toHaveCount(2)
  await form(page).getByRole('button', { name: '泵房现场' }).click()
  await expect(page.getByText('2 / 3')).toBeVisible()
  await page.goBack()
  await remove.first().click()
  await expect(told(page)).toHaveText('删除泵房现场.png')
  await expect(form(page)).not.toContainText('泵房现场')
  await expect(form(page)).toContainText('交接说明')
})

test('a company without the network disk is not offered it', async ({ open, page }) => {
  await page.route('**/user/userManage/getProfile', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.appList = ['App_Task']
    await route.fulfill({ json: answer })
  })
  await open('/gallery/attachments')
  await form(page).getByRole('button', { name: '添加附件' }).click()
  await expect(page.getByRole('button', { name: '拍摄' })).toBeVisible()
  await expect(page.getByRole('button', { name: '网盘' })).toHaveCount(0)
})
