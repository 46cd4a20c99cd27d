// Serves the app and opens it in a phone-sized Chromium, signed in to the demo company.
import { createHash } from 'node:crypto'
import { chromium } from '@playwright/test'
import { createServer, preview } from 'vite'
import { findChromium } from './chromium.mjs'

/** Serves the sources, or what was built, and answers the address. */
export async function serve(/** @type {'sources' | 'build'} */ what) {
  const port = 5400 + Math.floor(Math.random() * 500)
  const server =
    what === 'build'
      ? await preview({ preview: { port }, logLevel: 'error' })
      : await (await createServer({ server: { port, hmr: false, watch: null }, logLevel: 'error' })).listen()
  return { url: `http://localhost:${port}`, close: () => server.close() }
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
