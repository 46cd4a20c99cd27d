/*
 * Measures a large project twice: scrolling it as it opens, and changing between its groups on a
 * fresh page. The second part first switches to the mode by person and back to groups, and waits
 * for a group's tab before it begins.
 */
import { longestFrame, median, result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** A thousand tasks in fifty groups. */
export default async function () {
  const address = '/pagesProject/detail?projectId=project-big'
  const ready = (/** @type {Page} */ page) => page.getByText('北京门头测量').waitFor()
  result('longest frame while scrolling a project of 1,000 tasks', await longestFrame(address, ready), 50)
  const { page } = await slowPage()
  await page.goto(address)
  await page.getByText('责任人模式').click()
  await page.getByText('分组模式').click()
  await page.getByRole('tab', { name: '北京' }).waitFor()
  await settle(page)
  const times = await page.getByRole('tab').evaluateAll(async (tabs) => {
    const times = []
    for (const tab of tabs.slice(0, 20)) {
      const before = performance.now()
      if (tab instanceof HTMLElement) tab.click()
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
      times.push(performance.now() - before)
      // This pause comes after the time is taken, so it lets each change finish without being
      // counted.
      await new Promise((done) => setTimeout(done, 400))
    }
    return times
  })
  // Of the 20 sorted times, median takes the one at index 10, so a few slow changes don't decide
  // the result.
  result('changing to another of its 50 groups', median(times), 50)
  await page.context().close()
}
