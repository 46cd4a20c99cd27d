/*
 * Follows check items through the two forms they have in the gallery: those of a saved task, where
 * a tick or a text goes to the server by itself, and a draft whose names are just kept by the
 * page. Requests are refused, held back or counted to see what becomes of a text that was not
 * accepted. The separate editor page is opened from both and has to hand its changes back to the
 * list it came from.
 */
import { expect, loseAnswer, type Page, test } from '../../tests/app'

const box = (page: Page, name: string) => page.getByRole('checkbox', { name })
const draft = (page: Page) => page.getByTestId('draft')
const saved = (page: Page) => page.locator('.check-item').first()
/**
 * The refusal has a normal HTTP status and is told by the statusCode in its body, so the page must
 * read the answer to notice it.
 */
const refuse = (page: Page, path: string) =>
  page.route(`**${path}`, (route) => route.fulfill({ json: { statusCode: 101, msg: '任务已被撤回' } }))

test('ticks stay, one after the other, and a refused one goes back', async ({ open }) => {
  const page = await open('/gallery/checkItems?mode=2&tick=1')
  await box(page, '采购茶歇').tap()
  await expect(box(page, '采购茶歇')).toBeChecked()
  await page.getByRole('button', { name: '通知各部门负责人' }).tap()
  await expect(box(page, '通知各部门负责人')).toBeChecked()
  // Set up after the first two ticks, so those have reached the server and the third is the one
  // that is refused.
  await refuse(page, '/changeCheckItem')
  await box(page, '确认各会议室').tap()
  await expect(page.getByRole('alert')).toHaveText('任务已被撤回')
  await expect(box(page, '确认各会议室')).not.toBeChecked()
  await expect(box(page, '打印议程')).toBeDisabled()
  // After the reload the ticks come from the server, which shows that the first two were really
  // saved and not just drawn.
  await page.reload()
  await expect(box(page, '采购茶歇')).toBeChecked()
  await expect(box(page, '通知各部门负责人')).toBeChecked()
})

test('after the enter key one types on at once; a refused text stays in its row, beside others', async ({ open }) => {
  const page = await open('/gallery/checkItems')
  const fields = saved(page).getByRole('textbox')
  await page.getByRole('button', { name: '确认各会议室' }).tap()
  await fields.fill('确认投影')
  let answer = () => {}
  const held = new Promise<void>((done) => {
    answer = done
  })
  const refusal = { json: { statusCode: 101, msg: '任务已被撤回' } }
  // Each save waits for `held`, so the user can type on in the next row before the refusal of the
  // first text arrives.
  await page.route('**/singleEdit', (route) => held.then(() => route.fulfill(refusal)))
  await page.keyboard.press('Enter')
  await page.keyboard.type('abcd')
  await page.waitForTimeout(300) // until the field has handed it over
  answer()
  await expect(page.getByRole('alert')).toHaveText('任务已被撤回')
  await page.keyboard.type('efgh')
  // The refused text keeps its field, and the row being typed in keeps its own, with what was
  // typed before and after the refusal in one piece.
  await expect(fields).toHaveCount(2)
  await expect(fields.first()).toHaveValue('确认投影')
  await expect(fields.last()).toHaveValue('abcdefgh')

  await page.unroute('**/singleEdit')
  // Tapping another item leaves the field with abcdefgh, which is saved now that the route is
  // gone; the refused row stays open beside it.
  await page.getByRole('button', { name: '采购茶歇' }).tap()
  await expect(page.getByRole('button', { name: 'abcdefgh' })).toBeVisible()
  await expect(fields.last()).toHaveValue('采购茶歇')
  // Enter sends the refused text again and opens a new row right below it, so 试机 comes to stand
  // before abcdefgh, which was written earlier.
  await fields.first().press('Enter')
  await page.keyboard.type('试机')
  await page.keyboard.press('Enter')
  await expect(fields).toHaveCount(1)
  await expect(fields).toHaveValue('')
  await expect(fields).toBeFocused()
  // The names are matched in page order, so this checks where the new items were put and not
  // merely that they exist.
  await expect(page.getByRole('button', { name: /^(确认投影|试机|abcdefgh|布置签到台.*)$/ })).toHaveText([
    '确认投影',
    '试机',
    'abcdefgh',
    /布置签到台/,
  ])
})

test('a new item that may have arrived goes out again only by the enter key', async ({ open, page }) => {
  await open('/gallery/checkItems')
  const field = saved(page).getByRole('textbox')
  const sent: string[] = []
  // Counts requests as they leave, whether or not an answer comes back.
  page.on('request', (request) => request.url().endsWith('singleEdit') && sent.push(request.postData() ?? ''))
  await page.getByRole('button', { name: '确认各会议室' }).tap()
  await field.fill('确认投影')
  await field.press('Enter')
  await expect(page.getByRole('button', { name: '确认投影' })).toBeVisible()
  // From here a save gets no answer, so the page can't know whether the item was stored; sending
  // it again could add it twice.
  await loseAnswer(page, '**/singleEdit')
  await field.fill('试机')
  await field.blur()
  await expect(page.getByRole('alert')).toHaveText(/没有收到回复/)
  // Neither leaving the field once more nor trying to leave the page may send the text: the count
  // stays at two, 确认投影 and the first try of 试机.
  await field.focus()
  await field.blur()
  await page.goBack()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  expect(sent).toHaveLength(2)
  await field.press('Enter')
  await expect.poll(() => sent.length).toBe(3)
})

test('a text that is stored with a blank at its end is left as it is', async ({ open, page }) => {
  await page.route('**/taskInfo/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    // Changes the answer on its way to the page, so the names end in a blank there. If the field
    // trimmed its text and compared that with the stored name, leaving it untouched would look
    // like an edit.
    for (const item of answer.data.checkItems) item.name += ' '
    await route.fulfill({ json: answer })
  })
  let saved = 0
  page.on('request', (request) => {
    if (request.url().includes('singleEdit')) saved++
  })
  await open('/gallery/checkItems')
  await page.getByRole('button', { name: '采购茶歇' }).tap()
  await page.getByRole('textbox').first().blur()
  await page.getByRole('button', { name: '编辑检查项' }).first().tap()
  // Looked for within a list item, the form the rows have on the editor page.
  const row = page.getByRole('listitem').getByRole('button', { name: '采购茶歇' })
  await row.tap()
  await page.getByRole('textbox').blur()
  await expect(row).toBeVisible()
  expect(saved).toBe(0)
})

test('what the editor page has saved shows in the list that opened it', async ({ open }) => {
  const page = await open('/gallery/checkItems')
  await expect(page.getByRole('button', { name: '采购茶歇' })).toBeVisible()
  await page.getByRole('button', { name: '编辑检查项' }).first().tap()
  await page.getByRole('listitem').getByRole('button', { name: '采购茶歇' }).tap()
  await page.getByRole('textbox').fill('采购水果')
  await page.getByRole('button', { name: '返回' }).tap() // leaves the field, too
  await expect(page.getByRole('heading', { name: 'Quorvel' })).toBeVisible()
  await expect(page.getByRole('button', { name: '采购水果' })).toBeVisible()
})

test('a list not saved yet is written in place and on its own page', async ({ open }) => {
  const page = await open('/gallery/checkItems')
  const fields = draft(page).getByRole('textbox')
  const names = page.getByTestId('names')
  await fields.last().fill('预订会议室')
  await fields.last().press('Enter')
  await expect(fields.last()).toBeFocused()
  await expect(names).toHaveText('确认预算、预订会议室、（空）')

  await draft(page).getByRole('button', { name: '批量增加' }).tap()
  // Of these lines the first is trimmed and already in the list, the empty one is dropped, and
  // 通知财务 counts once despite its blank and its repetition. So 通知财务 and 订餐 are added, and the empty
  // row that stood last is gone.
  await page.getByRole('dialog').getByRole('textbox').fill(' 确认预算\n\n通知财务 \n通知财务\n订餐')
  await page.getByRole('button', { name: '保存' }).tap()
  await expect(names).toHaveText('确认预算、预订会议室、通知财务、订餐')
  await draft(page).getByRole('button', { name: '删除' }).first().tap()
  await expect(names).toHaveText('预订会议室、通知财务、订餐')

  await draft(page).getByRole('button', { name: '编辑检查项' }).tap()
  await page.getByRole('button', { name: '订餐' }).tap()
  await page.getByRole('textbox').fill('订餐和饮料')
  await page.getByRole('textbox').press('Enter')
  // No Enter follows: going back must also keep what is still in the field.
  await page.getByRole('textbox').fill('安排合影')
  await page.goBack()
  await expect(names).toHaveText('预订会议室、通知财务、订餐和饮料、安排合影')
})
