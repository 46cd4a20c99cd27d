import { addressOf } from '../../scripts/browser.mjs'
import { bare, median, packed, result, slowPage, stands, url, workbenchReady } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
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
  const kib = scripts.reduce((sum, path) => sum + (packed.get(path)?.length ?? 0), 0) / 1024
  await page.context().close()
  return { time, kib }
}

export default async function () {
  const bareTimes = []
  const starts = []
  for (let run = 0; run < 5; run++) {
    bareTimes.push((await start(addressOf(bare), (page) => stands(page, '.van-button'))).time)
    starts.push(await start(url, workbenchReady))
  }
  const base = median(bareTimes)
  console.log(`a bare page of the same kit: ${Math.round(base)} ms`)
  result('signed-in start until the workbench is whole', median(starts.map((one) => one.time)), 1.5 * base)
  result('scripts fetched until then, compressed', median(starts.map((one) => one.kib)), 100, 'KiB')
}
