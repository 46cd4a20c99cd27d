/*
 * Checks a task's custom fields as a reader sees them and as an editor changes them. A row opens a
 * dialog, and what the dialog confirms is either taken over or refused, which a switch on the page
 * decides. `told` shows the changes the page was asked to save, so it also proves when nothing was
 * sent. Pictures are changed in the row itself, without the dialog.
 */
import { expect, type Page, test } from '../../tests/app'

const ADDRESS = '/gallery/customFields'
/** Behind a dialog, too. */
const includeHidden = true
const editable = (page: Page) => page.getByRole('region', { name: '可修改', includeHidden })
const row = (page: Page, title: string) => editable(page).getByRole('button', { name: title, includeHidden })
const told = (page: Page) => page.getByTestId('told')
const dialog = (page: Page) => page.getByRole('dialog', { name: '修改' })
const confirm = (page: Page) => dialog(page).getByRole('button', { name: '确定' }).click()

test('a reader sees what is filled in, and can change nothing', async ({ open }) => {
  const page = await open(ADDRESS)
  const list = page.getByRole('region', { name: '只读' })
  await expect(list).toContainText('紧急程度一般')
  // Fields without a value are left out of the reader's list altogether.
  await expect(list).not.toContainText(/停机时长|现场照片/)
  await list.getByText('客户名称').click()
  await expect(dialog(page)).toBeHidden()
})

test('a refused text stays in its dialog, also at a back, to be sent again', async ({ open }) => {
  const page = await open(ADDRESS)
  const refuse = page.getByRole('switch', { name: '服务拒绝修改', includeHidden })
  await refuse.click()
  await row(page, '现场情况').click()
  await expect(dialog(page).getByRole('textbox')).toBeFocused()
  await page.keyboard.type('已修复')
  await confirm(page)
  await expect(page.getByRole('alert')).toHaveText('您没有修改权限')
  await expect(dialog(page).getByRole('textbox')).toHaveValue(/到场检查。已修复$/)
  await expect(row(page, '现场情况')).not.toContainText('已修复')
  await page.goBack()
  await page.getByText('放弃已输入的内容？').waitFor()
  // Closes the question, not the dialog under it, so the refused text is still there.
  await page.goBack()
  // The switch lies behind the open dialog, where an ordinary click would be blocked, so the event
  // is sent straight to it.
  await refuse.dispatchEvent('click')
  await confirm(page)
  await expect(dialog(page)).toBeHidden()
  await expect(row(page, '现场情况')).toContainText('到场检查。已修复')
})

test('choices are saved by position, and only when they have changed', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '停机时长').click()
  // 0.0 leaves no entry in `told`, so it is taken as the value the field already has.
  await dialog(page).getByRole('textbox').fill('0.0')
  await confirm(page)
  await row(page, '涉及部门').click()
  // Ticking and unticking the same department ends where it began and must not be saved either.
  for (const name of ['生产部', '生产部']) await dialog(page).getByRole('checkbox', { name }).click()
  await confirm(page)
  await expect(dialog(page)).toBeHidden()
  await row(page, '涉及部门').click()
  // Ticked in the reverse of their order in the list, yet stored as [0,1,2,3]: the positions are
  // sorted, not kept in the order of the taps.
  for (const name of ['仓储物流部', '设备部']) await dialog(page).getByRole('checkbox', { name }).click()
  await confirm(page)
  await expect(row(page, '涉及部门')).toContainText('生产部 设备部 安全环保部 仓储物流部')
  await row(page, '紧急程度').click()
  await dialog(page).getByRole('radio', { name: '紧急' }).click()
  await confirm(page)
  await expect(row(page, '紧急程度')).toContainText('紧急')
  await expect(told(page)).toHaveText(
    '{"id":"field-5","groupId":"group-1","value":"[0,1,2,3]"} {"id":"field-4","groupId":"group-1","value":2}',
  )
})

test('pictures are saved one change at a time; a refused one is taken back', async ({ open }) => {
  const page = await open(ADDRESS)
  const dot = Buffer.from('R0lGODlhAQABAPAAAP8AAAAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  async function add(...names: string[]) {
    const chooser = page.waitForEvent('filechooser')
    await editable(page).getByRole('button', { name: '添加附件' }).click()
    await page.getByRole('button', { name: '相册' }).click()
    await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/gif', buffer: dot })))
  }
  await add('a.gif', 'b.gif', 'c.gif')
  // No second [ may follow, so this looks at the last list that was saved. It must hold the ids of
  // the three pictures, though they were chosen at once and saved one after the other.
  await expect(told(page)).toHaveText(/\[([^[]+id=){3}[^[]+\]"}$/)
  await page.getByRole('switch', { name: '服务拒绝修改' }).click()
  await add('d.gif')
  await expect(page.getByRole('alert')).toHaveText('您没有修改权限')
  // The refused picture goes, and the three saved before it keep their place and order.
  await expect(editable(page)).not.toContainText('d.gif')
  await expect(editable(page)).toContainText(/a\.gif.*b\.gif.*c\.gif/)
})
