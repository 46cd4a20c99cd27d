/*
 * Checks the gallery's charts through what they offer to assistive technology: columns and slices
 * are buttons whose names carry their figures. Clicks on these buttons, on the legend or on a
 * point of the drawing must then change the names, the drawn path or the line that tells what was
 * tapped. The long and the moving chart are also checked for how far their box has scrolled.
 */
import { expect, test } from '../../tests/app'

const ADDRESS = '/gallery/charts'

test('a chart says its figures, and the new ones when they change', async ({ open, page }) => {
  await open(ADDRESS)
  await expect(page.getByRole('button', { name: '周六：已完成 0，未完成 无' })).toBeVisible()
  const line = page.locator('g[stroke="#1bc8b4"] path').last()
  // The path is compared as well as the names, since the names could change while the drawn line
  // stays as it was.
  const before = await line.getAttribute('d')
  await page.getByText('又完成一项').click()
  await expect(page.getByRole('button', { name: '周一：已完成 9，未完成 4' })).toBeVisible()
  expect(await line.getAttribute('d')).not.toBe(before)
})

test('the legend hides a slice and brings it back; a tapped slice tells its place among all', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  const slice = page.getByRole('button', { name: '任务贡献 1280' })
  const legend = page.getByRole('button', { name: '任务贡献(1280点)' })
  await legend.click()
  await expect(slice).toHaveCount(0)
  const ring = page.locator('svg', { has: page.getByRole('button', { name: '汇报贡献 460' }) })
  // The click goes to a point of the svg, not to the slice's button, so it also checks which slice
  // is drawn there after the first has gone.
  await ring.click({ position: { x: 195 + 68, y: 100 } }) // the next slice begins at the top now
  await expect(page.getByText('点选：汇报贡献')).toBeVisible()
  await legend.click()
  await expect(slice).toBeVisible()
})

test('the categories that have no room are reached by scrolling, and tell their figures on a tap', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  const last = page.getByRole('button', { name: '人力行政部：优秀 9，合格 14，不合格 2' })
  // Without this the test would also pass if the chart had squeezed its categories into the
  // screen.
  await expect(last).not.toBeInViewport()
  await last.scrollIntoViewIfNeeded()
  await expect(last).toBeInViewport()
  await last.click()
  await expect(page.getByText('点选：人力行政部')).toBeVisible()
  await expect(page.getByText('合格 14', { exact: true })).toBeInViewport()
})

test('of years of days only those near the screen are drawn, and all can be reached', async ({ open, page }) => {
  await open('/gallery/longChart')
  await page.getByRole('tab', { name: '全部' }).click()
  const chart = page.locator('.chart').first()
  await chart.locator('.scroll').evaluate((box) => box.scrollTo(box.scrollWidth, 0))
  const last = chart.getByRole('button', { name: '2026-12-28：' })
  await last.click()
  await expect(chart.getByText('2026-12-28').last()).toBeInViewport()
  // Counts the legend's buttons, too. A chart that drew a button for each day of those years would
  // be far above 50.
  expect(await chart.getByRole('button').count()).toBeLessThan(50)
  // Hides one series. `last` is found by its date alone, so it still matches once that series has
  // left its name.
  await chart.getByRole('button', { name: '任务贡献', exact: true }).click()
  await expect(last).not.toHaveAccessibleName(/任务贡献/)
})

test('for those who only look on a chart moves by itself, and keeps its place when new figures come', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  const strip = page.locator('.live .scroll').last()
  await strip.scrollIntoViewIfNeeded()
  const place = () => strip.evaluate((box) => box.scrollLeft)
  // Nothing has touched the strip except bringing it into view, so a scrollLeft above 10 comes
  // from its own movement.
  await expect.poll(place).toBeGreaterThan(10)
  const before = await place()
  await page.getByText('新的数据').click()
  await expect(page.getByRole('button', { name: '1：出货 1.5k' })).toBeVisible()
  // The strip may have moved on meanwhile, so equal or greater is right; a jump back to the start
  // would give a smaller number.
  expect(await place()).toBeGreaterThanOrEqual(before)
})
