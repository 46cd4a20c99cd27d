// What every browser test begins with: a phone-sized browser, a demo company of its own, and somebody signed in.
import { createHash } from 'node:crypto'
import { type BrowserContext, test as base, expect, type Locator, type Page } from '@playwright/test'

export { expect, type Page }

/** The page in front, once the one that was asked for stands there. */
export const shown = (page: Page) => page.locator('body:not([aria-busy="true"]) .page-box:not(.away)').last()
export const button = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name, exact: true })
export const tab = (page: Page, name: string | RegExp) => shown(page).getByRole('tab', { name })
/** What the user is told in one line. Of a form without an answer he is told in a dialog, which this closes. */
export async function told(page: Page, text: string | RegExp) {
  const dialog = page.getByRole('dialog').filter({ hasText: '没有收到回复' })
  const line = page.getByRole('alert') // an older one may still stand beside the dialog, which comes first
  await expect(dialog.locator('.van-dialog__message').or(line).first()).toHaveText(text)
  if (await dialog.isVisible()) await dialog.getByRole('button', { name: '确定' }).click()
}
/** Scrolls down until something stands there: of a long list only the rows near the screen do. */
export const scrollTo = (page: Page, target: Locator) =>
  expect(async () => {
    await shown(page)
      .getByRole('main')
      .evaluate((box) => box.scrollBy(0, 600))
    await expect(target).toBeVisible({ timeout: 200 })
  }).toPass()
/** Where something lies, once it lies still and a finger would reach it. */
export async function placeOf(target: Locator) {
  await target.click({ trial: true })
  return (await target.boundingBox())!
}
/** Ends once the row or tile that is held down can be dragged. */
export const lifted = (page: Page) => expect(shown(page).locator('.lifted')).toBeVisible()
/** Says yes to the question on the screen. */
export const agree = (page: Page) => page.getByRole('dialog').last().getByRole('button', { name: '确定' }).click()
/** A long form asks whether what was filled in before is to return. */
export const restore = (page: Page) => page.getByRole('button', { name: '恢复', exact: true }).click()
/** The service does what it is asked next at this path, but its answer never comes. Offline is `context.setOffline`. */
export const loseAnswer = (page: Page, path: string) =>
  page.route(
    path,
    async (route) => {
      await route.fetch()
      await route.abort()
    },
    { times: 1 },
  )
/** The HTML that somebody takes along who copies all of a text. */
export const copiedFrom = (text: Locator) =>
  text.evaluate((element) => {
    getSelection()?.selectAllChildren(element)
    const clipboardData = new DataTransfer()
    element.dispatchEvent(new ClipboardEvent('copy', { clipboardData, bubbles: true, cancelable: true }))
    return clipboardData.getData('text/html')
  })
/** Chooses people on the page that lets choose them. It looks for each by name: of all, only the first are drawn. */
export async function choosePeople(page: Page, ...names: string[]) {
  await shown(page).getByRole('tab', { name: '姓名' }).tap()
  const list = shown(page).getByRole('region', { name: '姓名' })
  const search = list.getByPlaceholder('请输入姓名搜索成员')
  for (const name of names) {
    await search.fill(name)
    await search.press('Enter')
    const exact = { name, exact: true }
    await list.getByRole('checkbox', exact).or(list.getByRole('radio', exact)).first().check()
  }
  await button(page, /^确认/).tap()
}
/** Signs on the pad that has opened. */
export async function writeSignature(page: Page) {
  const { x, y } = await placeOf(page.getByRole('dialog', { name: '请签名' }).locator('canvas'))
  await page.mouse.move(x + 100, y + 100)
  await page.mouse.down()
  for (let at = 0; at < 8; at++) await page.mouse.move(x + 100 + 8 * at, y + 100 + 20 * at)
  await page.mouse.up()
  await page.getByRole('button', { name: '完成' }).tap()
}

interface App {
  /** Who is signed in, by phone number. `test.use({ phone: '' })` starts signed out. */
  phone: string
  /** The time from tap to tap, in ms, as the app sees it: long enough for each to count by itself. */
  tapsApart: number
  /** Opens a page of the app, signed in. */
  open: (address?: string) => Promise<Page>
  /** The same on the phone of somebody else in the same company. */
  openAs: (phone: string, address?: string) => Promise<Page>
}

function spreadTaps(apart: number) {
  let time = 0
  function spread(event: Event) {
    time += apart
    Object.defineProperty(event, 'timeStamp', { value: time })
  }
  addEventListener('click', spread, true)
}

/** Signs a browser in without the sign-in page. */
export async function signIn(page: Page, phone: string) {
  const form = { u: phone, p: createHash('md5').update('123456').digest('hex'), isCodeLogin: 'false' }
  const answer = await page.request.post('/api/user/account/login', { form })
  const { token, userKey } = (await answer.json()).data
  await page.addInitScript(
    ([token, userKey]) => {
      if (self !== top) return // a web page shown in the app may have no storage
      if (sessionStorage.getItem('signedIn')) return // only the first time: a test may sign out
      sessionStorage.setItem('signedIn', 'yes')
      localStorage.setItem('app_token', JSON.stringify(token))
      localStorage.setItem('app_userkey', JSON.stringify(userKey))
    },
    [token, userKey],
  )
}

export const test = base.extend<App>({
  phone: ['13800000001', { option: true }],
  tapsApart: [1000, { option: true }],
  context: async ({ context, tapsApart }, use) => {
    await context.addInitScript(spreadTaps, tapsApart)
    await use(context)
  },
  page: async ({ page, baseURL }, use) => {
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    page.on('request', (request) => {
      if (request.url().endsWith('/comm/comm/exception')) errors.push(new Error(request.postData() ?? ''))
    })
    await page.context().addCookies([{ name: 'world', value: crypto.randomUUID(), url: baseURL }])
    await use(page)
    await page.unrouteAll({ behavior: 'ignoreErrors' }) // an answer may still be on its way through one
    expect(errors, 'faults of the app').toEqual([])
  },
  open: async ({ page, phone }, use) => {
    if (phone) await signIn(page, phone)
    await use(async (address = '/') => {
      await page.goto(address)
      return page
    })
  },
  openAs: async ({ browser, page, tapsApart }, use) => {
    const world = (await page.context().cookies()).filter(({ name }) => name === 'world')
    const contexts: BrowserContext[] = []
    await use(async (phone, address = '/') => {
      const context = await browser.newContext()
      await context.addInitScript(spreadTaps, tapsApart)
      contexts.push(context)
      await context.addCookies(world)
      const other = await context.newPage()
      await signIn(other, phone)
      const connected = other
        .waitForEvent('websocket', (socket) => socket.url().includes('/hub/'))
        .then((socket) => socket.waitForEvent('framereceived', ({ payload }) => payload.includes('"type":3')))
      await other.goto(address)
      await connected // from now on it hears of changes
      return other
    })
    for (const context of contexts) await context.close()
  },
})
