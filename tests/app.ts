// What every browser test begins with: a phone-sized browser, a demo company of its own, and somebody signed in.
import { createHash } from 'node:crypto'
import { type BrowserContext, test as base, expect, type Page } from '@playwright/test'

export { expect, type Page }

interface App {
  /** Who is signed in, by phone number. `test.use({ phone: '' })` starts signed out. */
  phone: string
  /** Opens a page of the app, signed in. */
  open: (address?: string) => Promise<Page>
  /** The same on the phone of somebody else in the same company. */
  openAs: (phone: string, address?: string) => Promise<Page>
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
  page: async ({ page, baseURL }, use) => {
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await page.context().addCookies([{ name: 'world', value: crypto.randomUUID(), url: baseURL }])
    await use(page)
    expect(errors, 'errors that nobody caught').toEqual([])
  },
  open: async ({ page, phone }, use) => {
    if (phone) await signIn(page, phone)
    await use(async (address = '/') => {
      await page.goto(address)
      return page
    })
  },
  openAs: async ({ browser, page }, use) => {
    const world = (await page.context().cookies()).filter(({ name }) => name === 'world')
    const contexts: BrowserContext[] = []
    await use(async (phone, address = '/') => {
      const context = await browser.newContext()
      contexts.push(context)
      await context.addCookies(world)
      const other = await context.newPage()
      await signIn(other, phone)
      await other.goto(address)
      return other
    })
    for (const context of contexts) await context.close()
  },
})
