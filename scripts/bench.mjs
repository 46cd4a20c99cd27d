// Measures what the app must reach on a modest phone: the CPU slowed 4 times, 10 Mbit/s. npm run bench -- tap start
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { build, preview } from 'vite'
import { openBrowser, signedInContext } from './browser.mjs'

/** @typedef {import('@playwright/test').Page} Page */
const BARE = '.cache/bare'
process.env.GALLERY = '1'
await build({ logLevel: 'error' })
await build({
  root: 'bench/bare',
  configFile: false,
  logLevel: 'error',
  build: { outDir: `../../${BARE}`, emptyOutDir: true },
})

/** @type {Map<string, Buffer>} */
const packed = new Map()
/** Made once, as hosts do: this process also serves what it measures. */
function pack(/** @type {string} */ file) {
  const known = packed.get(file) ?? gzipSync(readFileSync(file))
  packed.set(file, known)
  return known
}

/** Hosts send scripts and styles compressed; the preview server does not by itself. */
const compressed = (/** @type {string} */ folder) => ({
  name: 'compressed',
  configurePreviewServer(/** @type {import('vite').PreviewServer} */ server) {
    server.middlewares.use((request, response, next) => {
      const file = /^\/assets\/[\w.-]+\.(js|css)$/.exec(request.url ?? '')
      if (!file) return next()
      response.setHeader('content-encoding', 'gzip')
      response.setHeader('content-type', file[1] === 'js' ? 'text/javascript' : 'text/css')
      response.end(pack(folder + file[0]))
    })
  },
})
const port = 5950
const app = await preview({ preview: { port }, plugins: [compressed('dist')], logLevel: 'error' })
const bare = await preview({
  root: BARE,
  configFile: false,
  build: { outDir: '.' },
  preview: { port: port + 1 },
  plugins: [compressed(BARE)],
  logLevel: 'error',
})
const browser = await openBrowser()
const url = `http://localhost:${port}`

async function slowPage() {
  const context = await signedInContext(browser, url)
  const page = await context.newPage()
  const phone = await context.newCDPSession(page)
  const speed = (10 * 1024 * 1024) / 8
  await phone.send('Network.enable')
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 20,
    downloadThroughput: speed,
    uploadThroughput: speed,
  })
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, phone }
}

const median = (/** @type {number[]} */ values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0

/** @type {{ what: string, value: number, limit: number, unit: string }[]} */
const results = []
const result = (/** @type {string} */ what, /** @type {number} */ value, /** @type {number} */ limit, unit = 'ms') => {
  results.push({ what, value, limit, unit })
  const verdict = value <= limit ? 'reached' : 'MISSED'
  console.log(`${what}: ${Math.round(value * 10) / 10} ${unit}, to reach ${Math.round(limit * 10) / 10}: ${verdict}`)
}

/** Opens an address and answers after how many milliseconds its content stood there, and the scripts it took. */
async function start(/** @type {string} */ address, /** @type {(page: Page) => Promise<unknown>} */ ready) {
  const { page } = await slowPage()
  /** @type {string[]} */
  const scripts = []
  page.on('request', (request) => {
    if (request.resourceType() === 'script') scripts.push(new URL(request.url()).pathname)
  })
  const before = performance.now()
  await page.goto(address, { waitUntil: 'commit' })
  await ready(page)
  const time = performance.now() - before
  const kib = scripts.reduce((sum, path) => sum + (packed.get(`dist${path}`)?.length ?? 0), 0) / 1024
  await page.context().close()
  return { time, kib }
}

/** Looks at each frame, where Playwright's own waiting looks ever more rarely. */
const stands = (/** @type {Page} */ page, /** @type {string[]} */ ...selectors) =>
  page.waitForFunction((all) => all.every((one) => document.querySelector(one)), selectors)

/** Cards, tiles, counts and charts all stand on the workbench. */
const workbenchReady = (/** @type {Page} */ page) =>
  stands(
    page,
    '[aria-label="快捷操作入口"] .quick-tile',
    'nav .van-badge',
    '[aria-label="本周任务回顾"] [aria-label^="周一：已完成"]',
    '[aria-label="本周贡献回顾"] [aria-label^="周一：任务贡献"]',
  )

async function measureStart() {
  const bareTimes = []
  const starts = []
  for (let run = 0; run < 5; run++) {
    bareTimes.push((await start(`http://localhost:${port + 1}/`, (page) => stands(page, '.van-button'))).time)
    starts.push(await start(url, workbenchReady))
  }
  const base = median(bareTimes)
  console.log(`a bare page of the same kit: ${Math.round(base)} ms`)
  result('signed-in start until the workbench is whole', median(starts.map((one) => one.time)), 2 * base)
  result('scripts fetched until then, compressed', median(starts.map((one) => one.kib)), 150, 'KiB')
}

async function measureTap() {
  const { page } = await slowPage()
  await page.goto('/gallery/window')
  await page.getByText('打开下一页').waitFor()
  const times = []
  for (let run = 0; run < 7; run++) {
    times.push(
      await page.evaluate(
        () =>
          new Promise((/** @type {(time: number) => void} */ done) => {
            const cells = [...document.querySelectorAll('.page-box:not(.away) .van-cell')]
            const cell = /** @type {HTMLElement} */ (cells.find((one) => one.textContent?.includes('打开下一页')))
            const before = performance.now()
            const pages = document.querySelectorAll('.page-box').length
            const look = () => {
              const last = [...document.querySelectorAll('.page-box')].slice(pages)[0]
              const moving = last?.getAnimations().some((one) => (one.currentTime ?? 0) !== 0)
              if (last?.querySelector('h1')?.textContent && moving) done(performance.now() - before)
              else requestAnimationFrame(look)
            }
            cell.click()
            look()
          }),
      ),
    )
    await page.waitForTimeout(500)
  }
  result('tap until the next page moves in', median(times), 120)
  await page.context().close()
}

async function measureScrolling() {
  const { page } = await slowPage()
  await page.goto('/gallery/longList')
  await page.getByText('任务 1000').waitFor({ state: 'attached' })
  const longest = await page.evaluate(
    () =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        const body = /** @type {HTMLElement} */ (document.querySelector('.page-box:not(.away) .page-body'))
        let before = performance.now()
        let longest = 0
        const step = () => {
          const now = performance.now()
          longest = Math.max(longest, now - before)
          before = now
          const top = body.scrollTop
          body.scrollTop += 400
          if (body.scrollTop > top) requestAnimationFrame(step)
          else done(longest)
        }
        requestAnimationFrame(() => {
          before = performance.now()
          requestAnimationFrame(step)
        })
      }),
  )
  result('longest frame while scrolling 1,000 rows', longest, 50)
  await page.context().close()
}

async function measureMemory() {
  const { page, phone } = await slowPage()
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await phone.send('Performance.enable')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/gallery/window')
  const openAndClose = async (/** @type {number} */ times) => {
    for (let turn = 0; turn < times; turn++) {
      await page.getByText('打开下一页').click()
      await page.getByRole('heading', { name: '第2页' }).waitFor()
      await page.getByRole('button', { name: '返回' }).click()
      await page.getByRole('heading', { name: '第1页' }).waitFor()
    }
    await phone.send('HeapProfiler.collectGarbage')
    const { metrics } = await phone.send('Performance.getMetrics')
    const read = (/** @type {string} */ name) => metrics.find((one) => one.name === name)?.value ?? 0
    return { heap: read('JSHeapUsedSize') / 2 ** 20, nodes: read('Nodes') }
  }
  const early = await openAndClose(20)
  const late = await openAndClose(200)
  result('memory after 220 pages, against after 20', late.heap, early.heap * 1.2, 'MiB')
  result('DOM nodes after 220 pages, against after 20', late.nodes, early.nodes, 'nodes')
  await page.context().close()
}

const measures = { tap: measureTap, scrolling: measureScrolling, memory: measureMemory, start: measureStart }
const wanted = process.argv.slice(2)
for (const [name, measure] of Object.entries(measures).filter(([name]) => !wanted.length || wanted.includes(name)))
  await measure().catch((error) => {
    results.push({ what: name, value: 1, limit: 0, unit: '' })
    console.log(`${name} could not be measured: ${String(error.message).split('\n')[0]}`)
  })
await browser.close()
await Promise.all([app.close(), bare.close()])
process.exit(results.some((one) => one.value > one.limit) ? 1 : 0)
