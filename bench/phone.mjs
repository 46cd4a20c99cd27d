// A modest phone to measure on: the CPU slowed 4 times, 10 Mbit/s. Builds and serves the app as it is imported.
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import { build, preview } from 'vite'
import { addressOf, openBrowser, signedInContext } from '../scripts/browser.mjs'

/** @typedef {import('@playwright/test').Page} Page */
const BARE = `.cache/bare/${process.env.PORT ?? 'app'}`
await build({ mode: 'demo', logLevel: 'error' })
await build({
  root: 'bench/bare',
  configFile: false,
  logLevel: 'error',
  build: { outDir: `${process.cwd()}/${BARE}`, emptyOutDir: true },
})

/** @type {Map<string, Buffer>} */
export const packed = new Map()
/** Made once, as hosts do: this process also serves what it measures. */
function pack(/** @type {string} */ folder, /** @type {string} */ path) {
  const known = packed.get(path) ?? gzipSync(readFileSync(folder + path))
  packed.set(path, known)
  return known
}

/** Hosts send scripts and styles compressed; the preview server does not by itself. */
const compressed = {
  name: 'compressed',
  configurePreviewServer(/** @type {import('vite').PreviewServer} */ server) {
    const { root, build } = server.config
    server.middlewares.use((request, response, next) => {
      const file = /^\/assets\/[\w.-]+\.(js|css)$/.exec(request.url ?? '')
      if (!file) return next()
      response.setHeader('content-encoding', 'gzip')
      response.setHeader('content-type', file[1] === 'js' ? 'text/javascript' : 'text/css')
      response.end(pack(resolve(root, build.outDir), file[0]))
    })
  },
}
export const app = await preview({ preview: { port: 0 }, plugins: [compressed], logLevel: 'error' })
export const bare = await preview({
  root: BARE,
  configFile: false,
  build: { outDir: '.' },
  preview: { port: 0 },
  plugins: [compressed],
  logLevel: 'error',
})
export const browser = await openBrowser()
export const url = addressOf(app)

export async function limitNetwork(/** @type {import('@playwright/test').CDPSession} */ phone, latency = 20) {
  const speed = (10 * 1024 * 1024) / 8
  const limits = { latency, downloadThroughput: speed, uploadThroughput: speed }
  await phone.send('Network.emulateNetworkConditions', { offline: false, ...limits })
}

export async function slowPage() {
  const context = await signedInContext(browser, url)
  const page = await context.newPage()
  const phone = await context.newCDPSession(page)
  await phone.send('Network.enable')
  await limitNetwork(phone)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, phone }
}

export const median = (/** @type {number[]} */ values) =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0

/** @type {{ what: string, value: number, limit: number, unit: string }[]} */
export const results = []
export const result = (
  /** @type {string} */ what,
  /** @type {number} */ value,
  /** @type {number} */ limit,
  unit = 'ms',
) => {
  results.push({ what, value, limit, unit })
  const verdict = value <= limit ? 'reached' : 'MISSED'
  console.log(`${what}: ${Math.round(value * 10) / 10} ${unit}, to reach ${Math.round(limit * 10) / 10}: ${verdict}`)
}

/** Looks at each frame, where Playwright's own waiting looks ever more rarely. */
export const stands = (/** @type {Page} */ page, /** @type {string[]} */ ...selectors) =>
  page.waitForFunction((all) => all.every((one) => document.querySelector(one)), selectors)

/** Cards, tiles, counts and charts all stand on the workbench. */
export const workbenchReady = (/** @type {Page} */ page) =>
  stands(
    page,
    '[aria-label="快捷操作入口"] .quick-tile',
    'nav .van-badge',
    '[aria-label="本周任务回顾"] [aria-label^="周一：已完成"]',
    '[aria-label="本周贡献回顾"] [aria-label^="周一：任务贡献"]',
  )

/** So many pixels a frame are a little more than a finger can make a phone's list fly. */
export const FLING = 150
/** Scrolls what stands there for 300 frames, or to its end, and answers how long the longest frame took. */
export const scrollThrough = (/** @type {Page} */ page, way = { left: 0, top: FLING }) =>
  page.evaluate(
    (way) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        const all = [...document.querySelectorAll('.page-box:not(.away) *')]
        const room = (/** @type {Element} */ one) =>
          way.top ? one.scrollHeight - one.clientHeight : one.scrollWidth - one.clientWidth
        const moves = (/** @type {Element} */ one) =>
          /auto|scroll/.test(getComputedStyle(one)[way.top ? 'overflowY' : 'overflowX'])
        const box = all.filter(moves).reduce((one, other) => (room(other) > room(one) ? other : one))
        let before = performance.now()
        let longest = 0
        let frames = 0
        const step = () => {
          const now = performance.now()
          longest = Math.max(longest, now - before)
          before = now
          const place = box.scrollTop + box.scrollLeft
          box.scrollBy(way)
          if (box.scrollTop + box.scrollLeft > place && frames++ < 300) requestAnimationFrame(step)
          else done(longest)
        }
        requestAnimationFrame(() => {
          before = performance.now()
          requestAnimationFrame(step)
        })
      }),
    way,
  )

/** The app fetches likely next pages soon after its start, which is no part of what follows. */
export const settle = (/** @type {Page} */ page) => page.waitForTimeout(5000)

/** Opens an address three times and answers the usual longest frame: one in between may be the machine's own. */
export async function longestFrame(
  /** @type {string} */ address,
  /** @type {(page: Page) => Promise<unknown>} */ ready,
  /** @type {{ left: number, top: number } | undefined} */ way = undefined,
) {
  const times = []
  for (let run = 0; run < 3; run++) {
    const { page } = await slowPage()
    const opened = ready(page)
    await page.goto(address)
    await opened
    await settle(page)
    times.push(await scrollThrough(page, way))
    await page.context().close()
  }
  return median(times)
}
