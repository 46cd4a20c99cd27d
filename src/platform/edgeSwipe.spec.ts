/*
 * Sends real touches to a page that takes itself for an iPhone, and checks what a swipe from the
 * left edge does. It works like the user's back: it asks before a draft is lost, closes that
 * question, or leaves the page, but stops at the first page. Where tabs can follow the finger,
 * they take the swipe first.
 */
import { agree, button, expect, type Page, shown, tab, test } from '../../tests/app'
import { bridge, makePhone } from '../../tests/phone'

// Runs before the page's own scripts, which look up the platform. `makePhone` is passed as source
// text, so it can't use anything outside its own body.
test.beforeEach(({ page }) => page.addInitScript(`(${makePhone})(true);${bridge}`))

/** The finger moves to the right, from the edge unless said otherwise. */
async function swipe(page: Page, from = 5) {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: points.map((x) => ({ x, y: 500 })) })
  await touch('touchStart', from)
  // Ends 200 to the right at the same height, well beyond the 60 of `FAR`.
  for (let way = 10; way <= 200; way += 10) await touch('touchMove', from + way)
  await touch('touchEnd')
}

test('a swipe from an iPhone’s left edge means what a back does, but never leaves the app', async ({ open }) => {
  const page = await open('/gallery/window')
  await shown(page).getByLabel('内容').fill('草稿')
  // Starts at 100, outside the 24 of `EDGE`, so nothing happens.
  await swipe(page, 100)
  await expect(shown(page).getByLabel('内容')).toHaveValue('草稿')
  const question = page.getByRole('dialog')
  await expect(question).toHaveCount(0)
  await swipe(page)
  await expect(question).toBeVisible()
  // With the question open, a swipe only declines it; the draft's page stays, and the next swipe
  // asks again.
  await swipe(page)
  await expect(question).toBeHidden()
  await swipe(page)
  await agree(page)
  await expect(page.getByRole('navigation')).toBeVisible()
  await swipe(page)
  await expect(button(page, '更多')).toBeVisible()
  await expect(question).toHaveCount(0)
})

test('a tab that isn’t the first moves with the finger, and the page stays', async ({ open }) => {
  const page = await open('/gallery/tabs')
  await tab(page, '与我共享').tap()
  await page.evaluate(async () => {
    // The kit needs a few frames until its tabs follow a finger again.
    for (let frame = 0; frame < 6; frame++) await new Promise(requestAnimationFrame)
  })
  await swipe(page)
  await expect(tab(page, '我的便签')).toHaveAttribute('aria-selected', 'true')
  // With the first tab selected there is none to move to, so this swipe goes back.
  await swipe(page)
  await expect(page.getByRole('navigation')).toBeVisible()
})
