/*
 * Taps quickly on one spot and checks which taps count. A tap is dropped when the first has put
 * something else under the finger or opened what lies there; it counts when the control is the
 * same, turns like a wheel, or means the same on each page, like the back arrow. Positions are
 * measured once, before the first tap, so that later taps land where the finger was.
 */
import { button, expect, type Page, placeOf, shown, test, told } from '../../tests/app'

// Below the 500 of `QUICK`, so that taps in a row count as quick.
test.use({ tapsApart: 300 })

/** Taps where this button lies now, whatever lies there later. */
async function fingerOn(page: Page, name: string | RegExp) {
  const { x, y, width, height } = await placeOf(button(page, name).first())
  return () => page.touchscreen.tap(x + width / 2, y + height / 2)
}

test('what has taken the place of a button waits for a tap of its own', async ({ open }) => {
  const page = await open('/pagesA/assuranceTask/taskSubmit?taskId=assurance-4')
  const tap = await fingerOn(page, '已知晓未按时开始')
  await tap()
  await expect(button(page, '已知晓未按时开始')).toHaveCount(0)
  // Both are dropped, as a dropped tap restarts the time for the next. Had one got through, the
  // toast that follows could be the one expected at the end.
  for (let more = 0; more < 2; more++) await tap()
  await told(page, '已确认提醒')
  // A tap elsewhere becomes the latest one, so the next at the old spot is no second tap and gets
  // through.
  await shown(page).getByRole('checkbox').first().tap()
  await tap()
  await told(page, /请确认第/)
})

test('a wheel turns on with each tap beside its middle', async ({ open }) => {
  const page = await open('/pagesTeam/holiday/apply')
  await button(page, '请假申请').tap()
  await button(page, /^结束时间/).tap()
  const minute = page.locator('.van-picker-column').last().locator('.van-picker-column__item--selected')
  const { x, y, width, height } = await placeOf(minute)
  const before = Number.parseInt(await minute.innerText(), 10)
  // Three steps away from the nearer end stay in range: 58 goes to 57, 56 and 55.
  const way = before < 30 ? 1 : -1 // it ends at 0 and at 59
  for (let taps = 1; taps <= 3; taps++) {
    // The middle of the neighbouring item: 1.5 heights below the top of the selected one, or half
    // a height above it.
    await page.touchscreen.tap(x + width / 2, y + height * (0.5 + way))
    await expect(minute).toHaveText(`${String(before + way * taps).padStart(2, '0')}分`)
  }
})

test('what stays the same counts each tap, and so does the way back', async ({ open }) => {
  const page = await open('/gallery/form')
  const figure = shown(page).getByRole('spinbutton').first()
  const before = Number(await figure.inputValue())
  const more = await fingerOn(page, /^增加/)
  for (let taps = 0; taps < 3; taps++) await more()
  await expect(figure).toHaveValue(String(before + 3))

  await page.goto('/gallery/window')
  const title = shown(page).locator('h1')
  for (const next of ['第2页', '第3页']) {
    // A dispatched click has a `detail` of 0, so it isn't remembered as a tap.
    await shown(page).getByText('打开下一页').dispatchEvent('click')
    await expect(title).toHaveText(next)
  }
  const back = await fingerOn(page, '返回')
  for (const before of ['第2页', '第1页']) {
    await back()
    await expect(title).toHaveText(before)
  }
})

test('what a tap has opened stays open for the second', async ({ open }) => {
  const page = await open('/pages/task/index')
  const tap = await fingerOn(page, '全部任务')
  for (let taps = 0; taps < 2; taps++) await tap()
  await expect(page.getByRole('option', { name: '我负责的' })).toBeVisible()

  await page.goto('/pagesA/chatAI/myAgents')
  const folded = shown(page).locator('details').first()
  const { x, y } = await placeOf(folded)
  // Near the upper left corner lies the summary, which stays there when the rest unfolds.
  for (let taps = 0; taps < 2; taps++) await page.touchscreen.tap(x + 20, y + 20)
  await expect(folded).toHaveAttribute('open')
})
