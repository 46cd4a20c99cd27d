/*
 * Follows the focus through the running app as pages and dialogs open and close. What opens has to
 * take it, so that a screen reader reads it out, and what was tapped has to get it back, even when
 * a question or another page came in between.
 */
import { agree, button, expect, shown, test } from '../../../tests/app'

test('what opens is read out: a page, a question; what was tapped is found again', async ({ open }) => {
  const page = await open('/gallery/window')
  const row = button(page, /^打开下一页/)
  // Not awaited yet: the listener has to be in place before the tap, or the title's focus would be
  // missed.
  const heard = page.evaluate(
    () =>
      new Promise((done) =>
        addEventListener('focusin', ({ target }) => target instanceof HTMLHeadingElement && done(target.textContent)),
      ),
  )
  await row.click()
  expect(await heard, 'the words of the title as it takes the focus').toBe('第2页')
  const title = shown(page).getByRole('heading', { level: 1 })
  await expect(title).toBeFocused()
  await shown(page).getByLabel('内容').fill('草稿')
  const back = button(page, '返回')
  await back.click()
  // The draft makes the way back ask first. Cancelling returns the focus to the back button,
  // agreeing to the row on the page before.
  await expect(page.getByRole('dialog')).toBeFocused()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(back).toBeFocused()
  await back.click()
  await agree(page)
  await expect(row).toBeFocused()
})

test('only the dialog in front can be read, by its name', async ({ open }) => {
  const page = await open('/gallery/popups')
  const more = button(page, '更多')
  const filter = button(page, '筛选')
  const dialog = (name: string) => page.getByRole('dialog', { name, exact: true })
  await more.click()
  await expect(dialog('更多'), 'has no words of its own').toBeFocused()
  // Queries by role skip what is `aria-hidden`, so a count of 0 means that the page behind is
  // covered.
  await expect(filter).toHaveCount(0)
  await page.getByRole('button', { name: '关闭' }).click({ position: { x: 20, y: 20 } })
  await expect(more).toBeFocused()

  await filter.click()
  await expect(dialog('筛选')).toBeFocused()
  await page.goBack()
  await expect(filter).toBeFocused()
})

test('a dialog in which another page was opened still leads back to where it came from', async ({ open }) => {
  const page = await open('/gallery/filters')
  const filter = button(page, '筛选')
  await filter.click()
  const people = page.getByRole('dialog', { name: '筛选' }).getByRole('button', { name: /^发起人/ })
  await people.click()
  await expect(shown(page).getByRole('heading', { level: 1 })).toBeFocused()
  await page.goBack()
  // The page in between must not replace the dialog's opener, or the last step could not find the
  // filter button.
  await expect(people).toBeFocused()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(filter).toBeFocused()
})

test('a field that takes no focus has it when its choices close', async ({ open }) => {
  const page = await open('/gallery/form')
  const level = button(page, /级别/)
  await level.click()
  await expect(page.getByRole('dialog', { name: '级别' })).toBeFocused()
  await page.goBack()
  // The focus never was on this field, so it is found by the tap that was noted.
  await expect(level).toBeFocused()
})
