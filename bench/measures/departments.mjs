/*
 * Times three deeds in an open dialog of departments: searching, ticking a box among what was
 * found, and clearing the search. They run in that order for eight turns inside the page, so no
 * round trip to the test process is counted.
 */
import { median, result, slowPage } from '../phone.mjs'

export default async function () {
  const { page } = await slowPage()
  await page.goto('/gallery/DepartmentSelect')
  await page.getByText('五千个部门').click()
  await page.getByRole('dialog').getByRole('checkbox', { name: '第1事业部', exact: true }).waitFor()
  const times = await page.getByRole('dialog').evaluate(async (dialog) => {
    // Frame callbacks run before the frame is drawn; the timer set inside one fires afterwards, so
    // layout and painting tend to be counted too.
    const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
    const input = /** @type {HTMLInputElement} */ (dialog.querySelector('input'))
    const search = (/** @type {string} */ text) => {
      input.value = text
      input.dispatchEvent(new Event('input'))
    }
    const tick = () => /** @type {HTMLElement} */ (dialog.querySelector('[type=checkbox]')).click()
    const times = []
    for (let turn = 0; turn < 8; turn++)
      for (const act of [() => search('班组'), tick, () => search('')]) {
        const before = performance.now()
        act()
        await drawn()
        times.push(performance.now() - before)
      }
    return times
  })
  // The 24 times lie in turn order, so the remainder by 3 tells the deed: 0, 3, 6 and so on are
  // searches. The slowest of the three medians is what gets reported.
  const each = [0, 1, 2].map((deed) => median(times.filter((_, at) => at % 3 === deed)))
  result('searching or ticking among 5,000 departments', Math.max(...each), 50)
  await page.context().close()
}
