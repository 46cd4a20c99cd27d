/*
 * Takes a list of notes through a search, a change of tab and an edit of all notes, checking that
 * choices and scroll position survive.
 */
import { expect, type Page, test } from '../../tests/app'

const tab = (page: Page, name: string) => page.getByRole('tab', { name })
/**
 * Without exact, 便签2 would also match 便签20.
 */
const note = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true })

test('each tab keeps its place, and what is chosen stays through searches and tabs', async ({ open }) => {
  const page = await open('/gallery/tabs')
  await note(page, '便签2').check()
  await page.getByPlaceholder('请输入关键字搜索').fill('便签35')
  await note(page, '便签35').check()
  // The chosen note leaves the list during the search, so its choice can't be kept in the row
  // alone.
  await expect(note(page, '便签2')).toHaveCount(0)
  await page.getByPlaceholder('请输入关键字搜索').fill('')
  await expect(page.getByRole('status').filter({ hasText: '已选' })).toHaveText('已选2个')
  await expect(note(page, '便签2')).toBeChecked()

  await note(page, '便签10').scrollIntoViewIfNeeded()
  await note(page, '便签20').scrollIntoViewIfNeeded()
  await tab(page, '与我共享').click()
  await expect(note(page, '便签2')).toBeChecked()
  await page.getByRole('button', { name: '修改全部便签' }).click()
  await expect(note(page, '便签2（已修改）')).toBeVisible()
  await tab(page, '我的便签').click()
  // The edit was made from the other tab, yet this one shows it without losing its place.
  await expect(note(page, '便签20（已修改）')).toBeInViewport()
})
