/*
 * Enlarges the price list's answer to 600 items, then measures scrolling and, on a fresh page,
 * ticking. The enlarging function is called before the page is opened and awaited after, since it
 * ends by waiting for a checkbox that only the opened page can show.
 */
import { longestFrame, median, result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** A price list of 600 items, all in the category that is open; the fitter ticks some on his way. */
export default async function () {
  const address = '/pagesPlugin/vornelDigital/SelectServicePrice?installationType=6&officeId=1'
  const grown = async (/** @type {Page} */ page) => {
    await page.route('**/serviceList', async (route) => {
      const response = await route.fetch()
      const answer = await response.json()
      // The last category's items serve as the pattern, repeated in turn with new ids; the one
      // category sent replaces all others.
      const few = answer.data.at(-1).serviceList
      const serviceList = Array.from({ length: 600 }, (_, at) => ({ ...few[at % few.length], id: `price ${at}` }))
      await route.fulfill({ response, json: { ...answer, data: [{ id: 'all', name: '全部', serviceList }] } })
    })
    await page.getByRole('checkbox').first().waitFor()
  }
  result('longest frame while scrolling 600 prices', await longestFrame(address, grown), 50)
  const { page } = await slowPage()
  const opened = grown(page)
  await page.goto(address)
  await opened
  await settle(page)
  const times = await page.getByRole('checkbox').evaluateAll(async (boxes) => {
    const times = []
    for (const box of boxes.slice(0, 10)) {
      const before = performance.now()
      if (box instanceof HTMLElement) box.click()
      // Waits until past the next frame, so the time covers the handlers and the update they
      // cause.
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
      times.push(performance.now() - before)
    }
    return times
  })
  result('ticking one of them', median(times), 50)
  await page.context().close()
}
