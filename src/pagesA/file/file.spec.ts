/*
 * Checks the list of downloaded files in a browser, from the download itself to the opening and
 * deleting of an entry. The first test makes its file by a real download in the gallery. The
 * second writes the records straight into localStorage under a key for each user, then deletes
 * through the page and its dialog.
 */
import { expect, type Page, test } from '../../../tests/app'

const ADDRESS = '/pagesA/file/index'
const ME = '00000003-0000-4000-8000-000000000001'
const rows = (page: Page) => page.getByRole('listitem')

test('a downloaded file is listed and opens again', async ({ open }) => {
  const page = await open('/gallery/attachments')
  await page.getByRole('button', { name: '下载' }).nth(2).click()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await page.goto(ADDRESS)
  await expect(rows(page)).toHaveText(/交接说明 ?今天 \d\d:\d\d ?删除/)
  // The wait starts before the click, so that a popup that opens at once isn't missed.
  const shown = page.waitForEvent('popup')
  await page.getByRole('button', { name: '交接说明' }).click()
  expect((await shown).url()).toMatch(/^blob:/)
})

test('a file leaves the list for good once the user has agreed; lists of others stay apart', async ({ open, page }) => {
  await page.addInitScript((me) => {
    const file = (fileName: string, filePath: string) => ({ fileName, filePath, createTime: 0 })
    const keep = (user: string, files: object[]) => {
      // An init script runs again at each navigation. Without this check the reload at the end
      // would put the deleted files back.
      if (!localStorage.getItem(`download_${user}`)) localStorage.setItem(`download_${user}`, JSON.stringify(files))
    }
    // The second record has no name, so the list has to show the last part of its path, 照片.JPG.
    keep(me, [file('项目/合同.pdf', 'saved/1/a.pdf'), file('', 'saved/2/照片.JPG')])
    keep('other', [file('工资.xls', 'saved/3/b.xls')])
  }, ME)
  await open(ADDRESS)
  await expect(rows(page)).toHaveText([/^合同\.pdf/, /^照片\.JPG/])
  const remove = async (answer: string) => {
    await rows(page).first().getByRole('button', { name: '删除' }).click()
    await page.getByRole('dialog').getByRole('button', { name: answer }).click()
  }
  await remove('取消')
  await expect(rows(page)).toHaveCount(2)
  await remove('确定')
  await expect(rows(page)).toHaveText([/^照片\.JPG/])
  await remove('确定')
  await page.reload()
  await expect(page.getByText('没有已下载的文件')).toBeVisible()
})
