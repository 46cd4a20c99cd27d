/*
 * Scrolls a list of a thousand rows back and forth and measures what stands in sight after each
 * jump. `faults` returns an empty text when the rows fill the view without gaps and in order, and
 * is polled because rows are drawn and measured after the scrolling.
 */
import { expect, test } from '../../tests/app'

test('a thousand rows of different heights follow each other wherever the list is scrolled to', async ({ open }) => {
  const page = await open('/gallery/longList')
  const main = page.getByRole('main')
  await expect(page.getByText('任务 1', { exact: true })).toBeVisible()
  /** What is wrong with what the user sees. */
  const faults = () =>
    main.evaluate((box) => {
      const sight = box.getBoundingClientRect()
      const cells = [...box.querySelectorAll('.van-cell')].map((cell) => {
        const { top, bottom } = cell.getBoundingClientRect()
        return {
          top,
          bottom,
          number: Number(/任务 (\d+)/.exec(cell.querySelector('.van-cell__title span')?.textContent ?? '')?.[1]),
        }
      })
      // Rows drawn outside the view are left out, as they may be there in reserve.
      const seen = cells.filter(({ top, bottom }) => bottom > sight.top && top < sight.bottom)
      const joins = seen.slice(1).map((cell, at) => {
        const before = seen[at]!
        return Math.abs(cell.top - before.bottom) < 1 && cell.number === before.number + 1
      })
      // The test for no rows comes first; without it `seen[0]` would fail on an empty view.
      if (!seen.length || seen[0]!.top > sight.top || seen.at(-1)!.bottom < sight.bottom) return 'a gap'
      return joins.every(Boolean) ? '' : JSON.stringify(seen)
    })
  for (const way of [3000, 30000, -20000, 50000, -500]) {
    await main.evaluate((box, way) => box.scrollBy(0, way), way)
    await expect.poll(faults, `after ${way}`).toBe('')
  }
  // A row that changes its height after it was drawn must push the later ones down.
  await page
    .locator('.van-cell')
    .nth(4)
    .evaluate((cell) => (cell.style.minHeight = '200px'))
  await expect.poll(faults, 'after a row has grown').toBe('')
  await main.evaluate((box) => box.scrollTo(0, 1e7))
  await expect(page.getByText('任务 1000')).toBeInViewport()

  const add = await page.getByRole('button', { name: '新建任务' }).boundingBox()
  // Scrolls anew at every poll, because the end may move while rows are measured. 1e7 is beyond
  // any end and gets cut to it.
  const end = async () => {
    await main.evaluate((box) => box.scrollTo(0, 1e7))
    const last = await page.locator('.van-cell', { hasText: '任务 1000' }).boundingBox()
    return last!.y + last!.height
  }
  await expect.poll(end, 'the round button covers no row at the end').toBeLessThanOrEqual(add!.y)
})
