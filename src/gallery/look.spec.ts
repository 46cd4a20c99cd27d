/*
 * Checks appearance across several pages: the dimming of what is pressed, and layouts that must
 * hold whatever text comes in. Long words are put in through the service's answers or straight
 * into the element, then widths are compared.
 */
import { button, expect, placeOf, shown, test } from '../../tests/app'

test('what is tapped dims at once, but not a row that is being swiped', async ({ open }) => {
  const page = await open('/pages/task/index')
  const title = button(page, '审阅年度战略合作协议')
  const { x, y } = await placeOf(title)
  await page.mouse.move(x + 100, y + 10)
  await page.mouse.down()
  await expect(title).toHaveCSS('opacity', '0.6')
  // Still pressed, the pointer goes 60 pixels to the left, which makes it a swipe; the title has
  // to brighten before it is let go.
  await page.mouse.move(x + 40, y + 10, { steps: 4 })
  await expect(title).toHaveCSS('opacity', '1')
  await page.mouse.up()
})

test('nothing slides sideways on a small phone, whatever long words stand there', async ({ open, page }) => {
  await page.setViewportSize({ width: 320, height: 640 })
  await page.route('**/api/**', async (route) => {
    // The real answer is kept but for one name, which becomes a word of 35 letters with no place
    // to break.
    const response = await route.fetch()
    await route.fulfill({
      response,
      body: (await response.text()).replaceAll('李思涵', 'Wolfeschlegelsteinhausenbergerdorff'),
    })
  })
  // Content wider than its box could be slid sideways. The class names are returned so that a
  // failure tells which box it was.
  const wider = () =>
    shown(page).evaluate((box) =>
      [...box.querySelectorAll('main, .van-popup, .swipe-row, .page-parts > *')]
        .filter((one) => one.scrollWidth > one.clientWidth)
        .map((one) => one.className),
    )
  await open('/pages/task/index')
  // Without this wait the widths might be measured before the long name is there, and prove
  // nothing.
  await expect(shown(page).getByText('Wolfeschlegel').first()).toBeVisible()
  expect(await wider()).toEqual([])

  await page.goto('/pagesReport/send/send?templateId=template-daily')
  await expect(shown(page).getByText('执行工作', { exact: true })).toBeVisible()
  expect(await wider()).toEqual([])

  await page.goto('/pagesTask/add/add')
  await button(page, '更多').click()
  await expect(button(page, '取消')).toBeVisible()
  expect(await wider()).toEqual([])
})

test('a label of any length breaks into lines', async ({ open }) => {
  const page = await open('/gallery/taskFields')
  const width = await page.getByText('重点客户').evaluate((label) => {
    // 5,000 letters without a space, which have to wrap within the width of the page.
    label.textContent = 'label'.repeat(1000)
    return label.getBoundingClientRect().width
  })
  expect(width).toBeLessThan(390)
})
