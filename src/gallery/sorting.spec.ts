/*
 * Sorts the gallery's lists with touch events sent straight to the browser, which take screen
 * positions. A test therefore measures rows first, puts the finger down, moves it in steps and
 * lifts it, then reads the order from the page.
 */
import { expect, lifted, type Page, test } from '../../tests/app'

/** A finger on the screen. */
async function touch(page: Page) {
  const screen = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', points: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints: points })
  return {
    down: (x: number, y: number) => send('touchStart', [{ x, y }]),
    async move(x: number, from: number, to: number) {
      // Ten even steps, as a real finger gives many small moves: from 100 to 200 it sends 110, 120
      // and so on up to 200. The caller must pass the finger's present place as from.
      for (let step = 1; step <= 10; step++) await send('touchMove', [{ x, y: from + ((to - from) * step) / 10 }])
    },
    up: () => send('touchEnd', []),
  }
}
const centre = async (page: Page, text: string) => {
  const box = (await page.getByRole('listitem').filter({ hasText: text }).first().boundingBox())!
  return { x: box.x + 60, y: box.y + box.height / 2, height: box.height }
}
/**
 * The short list as the first two characters of each row, such as 新签,回款,组织.
 */
const order = (page: Page) =>
  page
    .getByTestId('short')
    .getByRole('listitem')
    .allInnerTexts()
    .then((texts) => texts.map((text) => text.slice(0, 2)).join())

test('a long press lifts a row, the rows that it passes make room, and the new order is told once', async ({
  open,
}) => {
  const page = await open('/gallery/sorting')
  const finger = await touch(page)
  const tall = await centre(page, '老客户')
  const third = await centre(page, '回款')
  const fourth = await centre(page, '组织')
  await finger.down(tall.x, tall.y)
  await lifted(page)
  // Two pixels beyond the middle of the fourth row, so the lifted row passes two others.
  await finger.move(tall.x, tall.y, fourth.y + 2)
  // A passed row moves up by the height of the lifted one plus the gap of 10, checked while the
  // finger is still down.
  await expect.poll(async () => (await centre(page, '回款')).y).toBeCloseTo(third.y - tall.height - 10, 0)
  await finger.up()
  await expect.poll(() => order(page)).toBe('新签,回款,组织,老客,完善')
  await expect(page.getByText('已排序1次', { exact: true })).toBeVisible() // and no tap
})

test('a swipe scrolls the page and a tap is a tap: neither sorts', async ({ open }) => {
  const page = await open('/gallery/sorting')
  const finger = await touch(page)
  const row = await centre(page, '完善')
  await finger.down(row.x, row.y)
  await finger.move(row.x, row.y, row.y - 200)
  await page.waitForTimeout(450) // a long press, were it not for the way the finger has gone
  await finger.move(row.x, row.y - 200, row.y - 210)
  await finger.up()
  expect((await centre(page, '完善')).y).toBeLessThan(row.y - 100)
  await page.getByRole('button', { name: '回款三百万元' }).tap()
  await expect(page.getByText('已排序0次，点了回款三百万元')).toBeVisible()
})

test('at the end of the screen the list scrolls on under the finger', async ({ open }) => {
  const page = await open('/gallery/sorting')
  const finger = await touch(page)
  const handle = (await page.getByRole('img', { name: '拖动巡检点2', exact: true }).boundingBox())!
  await finger.down(handle.x + 5, handle.y + 5)
  // The drag starts from the handle without waiting for a long press. The finger then rests near
  // the lower edge, so the last row can come into view only if the list scrolls by itself.
  await finger.move(handle.x + 5, handle.y + 5, 840)
  const last = page.getByTestId('long').getByRole('listitem').last()
  await expect(last).toBeInViewport({ ratio: 1 })
  await finger.up()
  await expect(last).toHaveText('巡检点2')
})

test('rows that arrive during a drag wait for its end', async ({ open }) => {
  const page = await open('/gallery/sorting')
  const finger = await touch(page)
  const row = await centre(page, '回款')
  await finger.down(row.x, row.y)
  await lifted(page)
  // A dispatched event involves no pointer, so the finger's drag goes on undisturbed.
  await page.getByRole('button', { name: '收到新目标' }).dispatchEvent('click')
  await finger.move(row.x, row.y, row.y + 5)
  // The new row is not there yet, and five pixels are too few to change places.
  expect(await order(page)).toBe('新签,老客,回款,组织,完善')
  await finger.up()
  await expect.poll(() => order(page)).toBe('同事,新签,老客,回款,组织,完善')
})
