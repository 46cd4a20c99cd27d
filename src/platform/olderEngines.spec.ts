/*
 * Deletes newer built-ins before the app's own scripts run, so that its replacements have to do
 * the work, then tries them in a real page.
 */
import { expect, test } from '../../tests/app'

test('the app runs without what the oldest engines lack, and what is inert takes neither taps nor words', async ({
  open,
  page,
}) => {
  await page.addInitScript(() => {
    const lacks: [object, string[]][] = [
      [Array.prototype, ['findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']],
      [Object, ['hasOwn']],
      [AbortSignal, ['timeout']],
      [HTMLElement.prototype, ['inert']],
    ]
    for (const [where, names] of lacks) for (const name of names) Reflect.deleteProperty(where, name)
  })
  await open('/pages/user/chatAIPolicy')
  const form = page.locator('.form-page')
  const count = page.getByLabel('批量操作阈值')
  // Measured once and tapped by coordinates, as a locator's own tap would wait for an element that
  // takes pointer events.
  const { x, y } = (await page.getByText('按会话授权自动执行', { exact: true }).boundingBox())!
  const tap = () => page.touchscreen.tap(x + 10, y + 10)

  await count.fill('25')
  // Turning inert takes the focus from the field, so the "0" typed next is lost. Focusing it again
  // must fail as well, or the value would become 250.
  await form.evaluate((element) => Object.assign(element, { inert: true }))
  await page.keyboard.type('0')
  await count.focus()
  await page.keyboard.type('0')
  await tap()
  await form.evaluate((element) => Object.assign(element, { inert: false }))
  await expect(count).toHaveValue('25')
  await expect(page.getByLabel('每次审批卡确认（推荐）')).toBeChecked()
  await tap()
  await expect(page.getByLabel('按会话授权自动执行', { exact: true })).toBeChecked()
  const sorted = await page.evaluate(() => {
    const given = [2, 3, 1]
    // `given` is returned last to show that no method changed it.
    return [given.toSorted(), given.with(-1, 4), given.toSpliced(1, 1), given.findLast((one) => one > 1), given]
  })
  expect(sorted).toEqual([[1, 2, 3], [2, 3, 4], [2, 1], 3, [2, 3, 1]])
})
