/*
 * Covers giving, ending and changing an authorisation through the pages of a signed-in user. Each
 * test starts at the list and finds its entry by the colleague's name. The form and the popup are
 * both tried without a required choice first, so that the messages are seen before anything is
 * saved.
 */
import { agree, button, choosePeople, expect, type Page, shown, test, told } from '../../../../tests/app'

const entry = (page: Page, name: string) => shown(page).getByRole('article').filter({ hasText: name })

test('a colleague may act for the user for good', async ({ open }) => {
  const page = await open('/pagesA/secretary/identityAuth/index')
  await button(page, '新增授权').click()
  await button(page, '发布').click()
  await told(page, '请选择授权的成员!')
  await shown(page).getByRole('button', { name: '请选择授权的成员', exact: true }).click()
  await choosePeople(page, '赵敏')
  await shown(page).getByRole('switch').click()
  await button(page, '发布').click()
  await told(page, '授权成功')
  await expect(entry(page, '赵敏')).toContainText('永久授权')
})

// Besides the missing entry, the record of operations is read, since an ended authorisation has to
// leave a trace there.
test('an authorisation ends when it is deleted, and the record says so', async ({ open }) => {
  const page = await open('/pagesA/secretary/identityAuth/index')
  await entry(page, '林晓雯').getByRole('button', { name: '删除' }).click()
  await agree(page)
  await told(page, '删除成功')
  await expect(entry(page, '林晓雯')).toHaveCount(0)
  await button(page, '操作记录').click()
  await expect(shown(page).getByText('结束了给林晓雯的授权')).toBeVisible()
})

test('what held for good holds for a period; a refused one stays in the popup', async ({ open }) => {
  const page = await open('/pagesA/secretary/identityAuth/index')
  await entry(page, '潘悦').getByRole('button', { name: '编辑' }).click()
  const popup = page.getByRole('dialog').filter({ hasText: '编辑' })
  const save = popup.getByRole('button', { name: '确定' })
  // The entry was permanent; switching that off makes the two times required.
  await popup.getByRole('switch').click()
  await save.click()
  await told(page, '请选择授权开始时间!')
  for (const field of ['授权开始时间', '授权截止时间']) {
    await popup.getByText(field, { exact: true }).click()
    await page.getByRole('button', { name: '确认' }).click()
  }
  // Both waits are set up before the click that causes them, or a quick answer could pass
  // unnoticed.
  const sent = page.waitForRequest('**/identityAuth/edit')
  const renewed = page.waitForResponse('**/identityAuth/list')
  await save.click()
  // With the switch off, the period is sent as type=0.
  expect((await sent).postData()).toMatch(/type=0.*authType=0/)
  await told(page, '授权截止时间必须晚于开始时间')
  // A refused change also makes the page ask for its list again. Its body is awaited so that the
  // second save comes after that.
  await (await renewed).finished()
  // From here the test itself answers the edit, so the times that were just refused now succeed,
  // and the popup that stayed open can be saved without new input.
  await page.route('**/identityAuth/edit', (route) => route.fulfill({ json: { statusCode: 100, msg: '修改成功' } }))
  await save.click()
  await told(page, '修改成功')
  await expect(entry(page, '潘悦')).not.toContainText('永久授权')
})
