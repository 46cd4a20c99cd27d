/*
 * Drives the page on which check items are edited in place, and compares what it shows with what
 * is stored. An item's text turns into a field at a tap, and is saved with the enter key or when
 * the field is left. The tests then disturb this: requests are refused, aborted, held or robbed of
 * their answer while the user goes on to type, drag, delete or go back. Text that was not saved
 * must survive, and the order must end up as stored.
 */
import { expect, lifted, loseAnswer, type Page, placeOf, test } from '../../tests/app'

/**
 * Mode 1 is used here to edit, 2 to ask for changes as an executor, and 0 to look at the result.
 */
const address = (mode: number, kind = '1', id = 'check-task') =>
  `/pagesTask/EditCheckItem?bizId=${id}&bizType=${kind}&editType=${mode}&enableDecompose=true`
const item = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })
/**
 * Works only while a single field is open, since filling fails when the locator matches two.
 */
const edit = async (page: Page, name: string, text: string) => {
  await page.getByRole('button', { name }).tap()
  await page.getByRole('textbox').fill(text)
}

test('what is typed, added and cleared is saved at once', async ({ open }) => {
  const page = await open(address(1, '3', 'check-reward'))
  const rows = page.getByRole('listitem')
  await edit(page, '按系列归档', '按系列和年份归档')
  await page.getByRole('button', { name: '+增加检查项' }).tap() // while the first one is being saved
  await expect(page.getByRole('alert')).toHaveText('操作成功')
  // One textbox has to be left here, so the field of the first item must have closed after saving.
  await page.getByRole('textbox').fill('写说明')
  await page.getByRole('textbox').press('Enter')
  await expect(page.getByRole('alert')).toHaveText('新增成功')
  // A text of nothing but spaces deletes the item.
  await edit(page, '补拍缺图', ' ')
  await page.getByRole('textbox').press('Enter')
  await expect(page.getByRole('alert')).toHaveText('删除成功')
  await page.getByRole('button', { name: '批量增加' }).tap()
  await page.getByRole('button', { name: '保存' }).tap()
  await expect(page.getByRole('alert')).toHaveText('请输入检查项内容')
  // Of the three lines the middle one is blank and makes no item. The two new ones join the two
  // that are left, which gives the four rows below.
  await page.getByRole('dialog').getByRole('textbox').fill('上传\n \n通知市场部')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // Going back once more closes the question and not the dialog, so its text can still be saved.
  await page.goBack()
  await page.getByRole('button', { name: '保存' }).tap()
  await expect(rows).toHaveCount(4)
  // Reads the list from the server again, so the rows are known to be stored and not merely shown.
  await page.reload()
  await expect(rows).toContainText(['按系列和年份归档', '写说明', '上传', '通知市场部'])
})

test('a text that could not be saved stays beside others, and holds the way back until it is saved', async ({
  open,
}) => {
  const page = await open(address(1))
  // Looked up at each use: whichever field stands first at that moment, which is the refused one
  // throughout this test.
  const refused = page.getByRole('textbox').first()
  await edit(page, '采购茶歇', '采购水果')
  await page.route('**/singleEdit', (route) => route.abort())
  // Going back sends the open text first. That request is aborted, so the page asks, and
  // cancelling keeps the user with his text.
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).tap()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(refused).toHaveValue('采购水果')
  await page.unroute('**/singleEdit')
  // A second item can be edited and saved meanwhile, without closing or changing the field that
  // failed.
  await page.getByRole('button', { name: '通知各部门负责人' }).tap()
  await page.getByRole('textbox').last().fill('通知各部门')
  await page.getByRole('textbox').last().press('Enter')
  await expect(item(page, '通知各部门').getByRole('button', { name: '通知各部门' })).toBeVisible()
  await expect(refused).toHaveValue('采购水果')
  // The text is not typed again: returning to the field and going back is enough to send it, and
  // now the page closes.
  await refused.focus()
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(address(0))
  await expect(item(page, '采购水果')).toBeVisible()
})

test('a new item that is deleted right after it was typed is gone', async ({ open }) => {
  const page = await open(address(1, '4', 'check-note'))
  const rows = page.getByRole('listitem')
  await expect(rows).toHaveCount(2)
  await page.getByRole('button', { name: '+增加检查项' }).tap()
  await page.getByRole('textbox').fill('订书钉')
  // The tap takes the focus from the field, so the new item is saved before the question about
  // deleting it is answered.
  await rows.last().getByRole('button', { name: '删除' }).tap()
  await expect(page.getByRole('alert')).toHaveText('新增成功') // its field was left
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('alert')).toHaveText('删除成功')
  await expect(rows).toHaveCount(2)
})

test('where a colleague has deleted the item, only the enter key makes its text a new one', async ({ open }) => {
  const page = await open(address(1))
  await edit(page, '采购茶歇', '采购水果')
  // The item is filtered out of the answer, as if it had been deleted elsewhere, whenever the page
  // asks for the list again.
  await page.route('**/taskInfo/detail', async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    const checkItems = data.checkItems.filter(({ name }: { name: string }) => name !== '采购茶歇')
    await route.fulfill({ json: { ...answer, data: { ...data, checkItems } } })
  })
  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 101, msg: '检查项已被删除' } }), {
    times: 1,
  })
  const sent: string[] = []
  // Counts the requests from here on, so index 0 is the refused edit and index 1 what follows it.
  page.on('request', (request) => request.url().endsWith('singleEdit') && sent.push(request.postData() ?? ''))
  await page.getByRole('textbox').press('Enter')
  await expect(page.getByRole('alert')).toHaveText('检查项已被删除')
  const field = page.getByRole('textbox')
  await expect(field).toHaveValue('采购水果')
  // Focusing the field and going back would save an ordinary item. Here it must send nothing, so
  // the count stays at 1.
  await field.click()
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.goBack()
  expect(sent).toHaveLength(1)
  await field.press('Enter')
  await expect(page.getByRole('alert')).toHaveText('新增成功')
  // The text goes out as an addition this time and not as another edit of the lost item.
  expect(sent[1]).toContain(encodeURIComponent('"type":0'))
})

/** Drags the second item of the note above the first. */
async function drag(page: Page) {
  const { x, y } = await placeOf(item(page, '硒鼓'))
  await page.mouse.move(x + 20, y + 20)
  await page.mouse.down()
  await lifted(page)
  // The pointer ends 80 pixels above where it took hold, which carries the item past its
  // neighbour.
  await page.mouse.move(x + 20, y - 60)
  await page.mouse.up()
}

test('a refused order goes back to the one before', async ({ open }) => {
  const page = await open(address(1, '4', 'check-note'))
  const rows = page.getByRole('listitem')
  // Stays in force until unroute, after which the same drag is accepted.
  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 101, msg: '便签已被删除' } }))
  await drag(page)
  await expect(page.getByRole('alert')).toHaveText('便签已被删除')
  await expect(rows).toContainText(['打印纸', '硒鼓'])
  await page.unroute('**/singleEdit')
  await drag(page)
  await expect(page.getByRole('alert')).toHaveText('操作成功')
  await page.reload()
  await expect(rows).toContainText(['硒鼓', '打印纸'])
})

test('an order that is changed while a new item is being saved shows as it is stored', async ({ open }) => {
  const page = await open(address(1, '4', 'check-note'))
  const rows = page.getByRole('listitem')
  let goOn = () => {}
  // The promise hands over its resolver at once, so goOn is real before the first request is held.
  const held = new Promise<void>((done) => {
    goOn = done
  })
  await page.route('**/singleEdit', (route) => held.then(() => route.continue()))
  await page.getByRole('button', { name: '+增加检查项' }).tap()
  await page.getByRole('textbox').fill('订书钉')
  // Pressing on another item leaves the field, which sends the new item; the order then changes
  // while that request is still waiting.
  await drag(page)
  goOn()
  await expect(page.getByRole('alert')).toHaveText('操作成功')
  await expect(rows).toContainText(['订书钉', '硒鼓', '打印纸'])
})

test('an executor asks for another text and can take that back', async ({ open }) => {
  const page = await open(address(2))
  await expect(page.getByRole('button', { name: '删除' })).toHaveCount(0)
  await edit(page, '采购茶歇', '采购水果')
  await loseAnswer(page, '**/exeSingleEdit') // the list shows that it has arrived
  await page.getByRole('textbox').press('Enter')
  const asked = item(page, '采购茶歇')
  // The old text stays in the list, marked as having a change asked for.
  await expect(asked).toContainText('修改')
  await asked.getByRole('button', { name: '采购茶歇' }).tap()
  // While the request is pending, a tap on the text opens no field.
  await expect(page.getByRole('textbox')).toHaveCount(0)
  await asked.getByRole('button', { name: '取消修改' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  // Splitting the item is offered again once the request has been taken back.
  await expect(asked.getByRole('button', { name: '分解' })).toBeVisible()
})

test('a record that is gone closes the page', async ({ open }) => {
  const page = await open(address(1, '1', 'gone'))
  await expect(page.getByRole('alert')).toHaveText('记录不存在或已被删除')
  await expect(page.getByRole('navigation')).toBeVisible()
})
