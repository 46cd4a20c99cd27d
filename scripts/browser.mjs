// Serves the app and opens it in a phone-sized Chromium, signed in to the demo company.
import { createHash } from 'node:crypto'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { findChromium } from './chromium.mjs'

/** The address of a server that was started on port 0, which is any free one. */
export const addressOf = (/** @type {import('vite').ViteDevServer | import('vite').PreviewServer} */ server) =>
  new URL(server.resolvedUrls?.local[0] ?? '').origin

/** Answers the address of the server that runs on `PORT`, or serves the sources itself. */
export async function serve() {
  const url = `http://localhost:${process.env.PORT ?? 5173}`
  if (await fetch(url).catch(() => undefined)) return { url, close: async () => {} }
  const server = await createServer({ server: { port: 0, hmr: false, watch: null }, logLevel: 'error' })
  await server.listen()
  return { url: addressOf(server), close: () => server.close() }
}

export async function openBrowser() {
  return chromium.launch({ executablePath: findChromium() })
}

export async function signedInContext(
  /** @type {import('@playwright/test').Browser} */ browser,
  /** @type {string} */ url,
  phone = '13800000001',
) {
  const context = await browser.newContext({
    baseURL: url,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
  })
  await context.addCookies([{ name: 'world', value: crypto.randomUUID(), url }])
  const form = { u: phone, p: createHash('md5').update('123456').digest('hex'), isCodeLogin: 'false' }
  const answer = await context.request.post('/api/user/account/login', { form })
  const { token, userKey } = (await answer.json()).data
  await context.addInitScript(
    ([token, userKey]) => {
      if (self !== top) return // a web page shown in the app may have no storage
      localStorage.setItem('app_token', JSON.stringify(token))
      localStorage.setItem('app_userkey', JSON.stringify(userKey))
    },
    [token, userKey],
  )
  return context
}

/**
 * Signs in, opens the address, does what `act` says, and takes the picture once nothing is loaded any more. Answers the
 * errors that the page had.
 */
export async function takePicture(
  /** @type {import('@playwright/test').Browser} */ browser,
  /** @type {string} */ url,
  /** @type {{ address: string, phone?: string, act?: (page: import('@playwright/test').Page) => Promise<unknown> }} */
  { address, phone, act },
  /** @type {import('@playwright/test').PageScreenshotOptions} */ picture,
) {
  const context = await signedInContext(browser, url, phone)
  const page = await context.newPage()
  await page.setViewportSize({ width: Number(process.env.WIDTH ?? 390), height: Number(process.env.HEIGHT ?? 844) })
  await page.emulateMedia({ reducedMotion: 'reduce' }) // figures stand at once
  const errors = /** @type {string[]} */ ([])
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)))
  page.on('console', (message) => ['error', 'warning'].includes(message.type()) && errors.push(message.text()))
  await page.goto(address)
  await act?.(page)
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(400)
  await page.screenshot(picture)
  await context.close()
  return errors
}
