/*
 * Checks dashboards in two ways: how smoothly single ones of types 1 and 4 run for ten seconds,
 * and whether a carousel of all seven keeps taking more memory. Each check has a page of its own,
 * closed afterwards. The carousel's set comes from a fulfilled route, which has to stand before
 * the page is opened. Its memory is read twice on the same page, and the early reading sets the
 * limit for the late one.
 */
import { result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** All seven types take turns, a second each, while their lists and charts move by themselves. */
export default async function () {
  const longest = (/** @type {Page} */ page, /** @type {number} */ seconds) =>
    page.evaluate(
      (seconds) =>
        new Promise((/** @type {(time: number) => void} */ done) => {
          const began = performance.now()
          let before = began
          let longest = 0
          const step = () => {
            const now = performance.now()
            longest = Math.max(longest, now - before)
            before = now
            if (now - began < 1000 * seconds) requestAnimationFrame(step)
            else done(longest)
          }
          requestAnimationFrame(step)
        }),
      seconds,
    )
  for (const type of [1, 4]) {
    const { page } = await slowPage()
    await page.goto(`/pagesA/dataCenter/detail?type=${type}&id=screen-${type}`)
    await page.locator('.panel').first().waitFor()
    await settle(page)
    result(`longest frame in 10 s of a dashboard of type ${type}`, await longest(page, 10), 50)
    await page.context().close()
  }

  const { page, phone } = await slowPage()
  // Lifts the fourfold slowdown that slowPage sets, as memory and not time is read from here on.
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await phone.send('Performance.enable')
  const items = [1, 2, 3, 4, 5, 6, 7].map((type) => ({ id: `screen-${type}`, templateType: type }))
  const data = { id: 'all', groupName: '', intervalValue: 1, intervalUnit: 0, items }
  await page.route('**/dataCenter/template/carouselDetail', (route) =>
    route.fulfill({ json: { statusCode: 100, msg: '', data } }),
  )
  await page.goto('/pagesA/dataCenter/carouselDetail?id=all')
  const used = async (/** @type {number} */ rounds) => {
    // Seven dashboards of a second each make a round of 7 s. The first call waits 14 s and the
    // second another 84 s, which brings the total to 14 rounds.
    await page.waitForTimeout(7000 * rounds)
    // Without this, objects that merely await collection would count as used memory.
    await phone.send('HeapProfiler.collectGarbage')
    const { metrics } = await phone.send('Performance.getMetrics')
    return (metrics.find(({ name }) => name === 'JSHeapUsedSize')?.value ?? 0) / 1024 / 1024
  }
  const first = await used(2)
  // An early reading of 50 MiB would allow 60 MiB here.
  result('memory of a set of dashboards after 14 rounds, against after 2', await used(12), 1.2 * first, 'MiB')
  await page.context().close()
}
