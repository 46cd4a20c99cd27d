/*
 * Works with notes, folders and packages in a browser as their owner and as a colleague, and
 * checks what both see. Tests open a page directly by its address, act through the helpers below,
 * and wait for a message or a changed text before they go on. Where two accounts take part, the
 * order in which their pages are opened matters, because one page has to hold an older state while
 * the other changes it. Refusals and delays come from routes, which are removed or released in the
 * middle of a test to show that the same page recovers.
 */
import { agree, button, choosePeople, expect, type Page, placeOf, shown, test, told } from '../../tests/app'

const ZHANG_WEI = '13800000007'
/**
 * hasText matches any part of a line, so a short title also finds longer ones that contain it.
 */
const line = (page: Page, title: string) => shown(page).locator('.note-line', { hasText: title })
/**
 * When several pages in the document each have a menu button, last() takes the latest.
 */
const menu = async (page: Page, name: string) => {
  await page.getByRole('button', { name: '菜单' }).last().click()
  await button(page, name).click()
}
/**
 * The name must match exactly: 便签 is also the beginning of 便签夹 and 便签包.
 */
const add = async (page: Page, name: string) => {
  await button(page, '新建').click()
  await page.getByRole('button', { name, exact: true }).last().click()
}
/**
 * Expects the dialog to be open already, so it also serves for a second try after a refused
 * answer.
 */
const answerDialog = async (page: Page, text: string) => {
  await page.getByRole('dialog').getByRole('textbox').fill(text)
  await agree(page)
}

test('a package is made from the workbench', async ({ open }) => {
  const page = await open('/')
  await button(page, '新建').click()
  await button(page, '便签包').click()
  await shown(page).getByPlaceholder('请输入便签包名称(必填)').fill('春季招聘')
  await button(page, '保存').click()
  await told(page, '新建成功')
  await page.goto('/pagesNote/index')
  await expect(line(page, '春季招聘')).toBeVisible()
})

test('a package is shared with chosen rights, which can be changed', async ({ open }) => {
  const page = await open('/pagesNote/section?type=1&id=note-bag-3')
  await expect(line(page, '一季度例会')).toBeVisible()
  await menu(page, '共享')
  await button(page, '+ 添加成员').click()
  await shown(page).getByText('可编辑').click()
  await button(page, '请选择人员').click()
  await choosePeople(page, '张伟')
  await button(page, '确认选择').click()
  // Only 可编辑 was picked, yet the row reads 可查看,可编辑: the right to view comes with it.
  await shown(page).getByText('可查看,可编辑').click()
  await page.getByLabel('可删除').click()
  await expect(shown(page).getByText('可查看,可编辑,可删除')).toBeVisible()
})

test('who may edit a package fills it with folders and notes', async ({ open }) => {
  const page = await open('/pagesNote/section?type=1&id=note-bag-1')
  await add(page, '便签夹')
  await answerDialog(page, '标签打印')
  await line(page, '标签打印').click()
  await add(page, '便签')
  await shown(page).getByPlaceholder('请输入便签标题(必填)').fill('支持反光的标签')
  // The form was opened from inside the folder and must propose that folder as the note's place.
  await expect(shown(page).getByText('标签打印')).toBeVisible()
  await button(page, '保存').click()
  await line(page, '支持反光的标签').click()
  await expect(shown(page).getByText('产品灵感 / 标签打印')).toBeVisible()
})

test('a package closes for whom it is no longer shared with', async ({ open, openAs }) => {
  const page = await open('/pagesNote/share?id=note-bag-2&type=2')
  // The colleague's page has to be open before the sharing ends; the message must reach it there
  // without a reload.
  const colleague = await openAs(ZHANG_WEI, '/pagesNote/section?type=1&id=note-bag-2')
  await expect(line(colleague, '机房与网络')).toBeVisible()
  const row = shown(page).getByText('张伟')
  const { x, y } = await placeOf(row)
  // Drags the row 200 pixels to the left, which uncovers 取消共享. The steps produce movements in
  // between, as a finger would, instead of one jump.
  await page.mouse.move(x + 200, y)
  await page.mouse.down()
  await page.mouse.move(x, y, { steps: 5 })
  await page.mouse.up()
  await button(page, '取消共享').click()
  await expect(row).toBeHidden()
  await told(colleague, '该便签包已不存在')
})

test('a note is edited like a task, and moved', async ({ open }) => {
  const page = await open('/pagesNote/detail?id=note-3')
  await shown(page).getByText('所在象限').click()
  // A quadrant confirmed without picking another is accepted, whereas the unchanged title further
  // down is refused.
  await button(page, '确认').click()
  await told(page, '操作成功')
  await button(page, '修改标题').click()
  await agree(page)
  await told(page, '您输入的标题与原标题一致！')
  // The refusal has left the dialog open, so the new title goes into the same field.
  await answerDialog(page, '准备董事会的问答')
  await expect(page.getByRole('heading', { name: '准备董事会的问答' })).toBeVisible()
  await button(page, '更多').click()
  await button(page, '移动').click()
  await page.getByRole('radio', { name: '机房与网络' }).click()
  await button(page, '确定').click()
  await expect(shown(page).getByText('办公室搬迁 / 机房与网络')).toBeVisible()
  await page.getByRole('tab', { name: '评论' }).click()
  await expect(shown(page).getByRole('textbox')).toBeVisible()
  await page.getByRole('tab', { name: '执行记录' }).click()
  await expect(shown(page).getByText('把便签移到了机房与网络')).toBeVisible()
})

test('a note that is sent and deleted closes its page; a refusal leaves the question open', async ({ open }) => {
  const page = await open('/pagesNote/detail?id=note-3')
  await button(page, '发送').click()
  // The refusal is set up when the dialog is already open. Once the route is gone, the same button
  // is pressed again without reopening anything.
  await page.route('**/note/send', (route) => route.fulfill({ json: { statusCode: 102, msg: '请先设置负责人' } }))
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: '发送后删除便签' }).click()
  await told(page, '请先设置负责人')
  await page.unroute('**/note/send')
  await dialog.getByRole('button', { name: '发送后删除便签' }).click()
  await told(page, '发送成功')
  await expect(page.getByRole('heading', { name: '便签详情' })).toBeHidden()
})

test('new points leave the difficulty that a colleague has set meanwhile', async ({ open, openAs }) => {
  const page = await open('/pagesNote/detail?id=note-4')
  await shown(page).getByText('请设置贡献点').click()
  // The points dialog is already open when the colleague sets the difficulty, so this page still
  // knows the old one. Saving 20 points must not write that old difficulty back.
  const colleague = await openAs(ZHANG_WEI, '/pagesNote/detail?id=note-4')
  await shown(colleague).getByText('任务难度').click()
  await colleague.getByRole('button', { name: /攻坚/ }).click()
  await colleague.getByRole('button', { name: '确认' }).click()
  await expect(shown(colleague).getByText('攻坚', { exact: true })).toBeVisible()
  // A number field has the role spinbutton and a plain one textbox; or() accepts either.
  await page.getByRole('dialog').getByRole('spinbutton').or(page.getByRole('dialog').getByRole('textbox')).fill('20')
  await agree(page)
  await expect(shown(page).getByText('20点')).toBeVisible()
  await expect(shown(page).getByText('攻坚', { exact: true })).toBeVisible()
})

test('what colleagues share opens as what it is', async ({ open }) => {
  const page = await open('/pagesNote/index')
  await shown(page).getByRole('tab', { name: '与我共享' }).click()
  await line(page, '客户拜访要点').click()
  await expect(shown(page).getByText('仓库的痛点')).toBeVisible()
  await page.goBack()
  await line(page, '产品灵感').click()
  await expect(line(page, '希望离线也能盘点')).toBeVisible()
})

test('notes are found by their words, and shown by urgency', async ({ open }) => {
  const page = await open('/pagesNote/index')
  await expect(line(page, '我的便签')).toBeVisible()
  await page.getByRole('button', { name: '搜索' }).click()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('搬家')
  // The array with one text asks for exactly one line, so notes without the word must be gone.
  await expect(shown(page).locator('.note-line')).toHaveText(['比较三家搬家公司的报价'])
  await page.goBack()
  await line(page, '我的便签').click()
  // Without exact the region 不重要不紧急 would match as well, since it contains this name.
  const box = shown(page).getByRole('region', { name: '重要不紧急', exact: true })
  await expect(box.locator('.note-line')).toHaveCount(2)
  await box.getByRole('heading').click()
  await button(page, '快速创建').click()
  await shown(page).getByPlaceholder('请输入便签标题(必填)').fill('写年度总结')
  await button(page, '保存').click()
  await expect(box.locator('.note-line').first()).toHaveText('写年度总结')
  // The heading counts along: two notes before, three after the quick one.
  await expect(box.getByRole('heading')).toHaveText('重要不紧急(3)')
  await button(page, '缩小').click()
  await expect(shown(page).getByRole('region', { name: '不重要紧急' })).toBeVisible()
})

test('a refused remark stays in its field, and a folder that failed to load is asked for again', async ({ open }) => {
  const page = await open('/pagesNote/bagDetail?id=note-bag-2')
  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 102, msg: '备注包含敏感词' } }))
  await button(page, '修改').click()
  await answerDialog(page, '四月底前完成')
  await told(page, '备注包含敏感词')
  await expect(page.getByRole('dialog').getByRole('textbox')).toHaveValue('四月底前完成')
  await page.unroute('**/singleEdit')
  // Sends the text that stayed in the field, without typing it again.
  await agree(page)
  await expect(shown(page).getByText('四月底前完成')).toBeVisible()

  await page.route('**/getNoteList', (route) => route.abort())
  await page.goto('/pagesNote/folder?id=note-bag-2-2&title=机房与网络')
  const again = shown(page).getByText('点击重试')
  await expect(again).toBeVisible()
  // The wait starts before the click because the request fails at once and its event could
  // otherwise be missed. It is awaited before the route is removed, so that this retry has surely
  // failed and the next one succeeds.
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('getNoteList'))
  await again.click()
  await lost
  await page.unroute('**/getNoteList')
  await again.click()
  await line(page, '机柜').click()
  await page.getByRole('navigation', { name: '便签夹路径' }).getByRole('button', { name: '机房与网络' }).click()
  await expect(line(page, '先迁移测试环境')).toBeVisible()
})

test('whoever deletes a folder isn’t told that it is gone', async ({ open }) => {
  const page = await open('/pagesNote/folder?id=note-bag-2-2&title=机房与网络')
  await expect(button(page, '新建')).toBeVisible()
  await button(page, '菜单').click()
  await button(page, '删除').click()
  await agree(page)
  await told(page, '删除成功')
  await expect(page.getByRole('navigation')).toBeVisible() // the workbench
  // A late request for the deleted folder could still raise a message, so the network must come to
  // rest before the alerts are counted. The notice of success itself is left out of the count.
  await page.waitForLoadState('networkidle')
  await expect(page.getByRole('alert').filter({ hasNotText: '删除成功' })).toHaveCount(0)
})

test('a remark stands as it was typed, in its record too; who goes back while it is saved is asked until then', async ({
  open,
}) => {
  const page = await open('/pagesNote/bagDetail?id=note-bag-2')
  // Calling goOn lets the held request continue. The function given to a Promise runs at once, so
  // goOn is already the real one when the route is set up.
  let goOn = () => {}
  const held = new Promise<void>((done) => {
    goOn = done
  })
  await page.route('**/singleEdit', (route) => held.then(() => route.continue()))
  await button(page, '修改').click()
  await page.getByPlaceholder('请输入便签包备注').fill('库存<min 时补货\n单价>5 & 照旧')
  await agree(page)
  await page.goBack()
  const question = page.getByText('正在提交，内容可能已经送达。')
  await expect(question).toBeVisible()
  // Nobody answers the question; it must close by itself as soon as saving is done.
  goOn()
  await expect(question).toBeHidden()
  // The line break may be rendered as any white space, but < and & must appear literally.
  // useInnerText compares the text as it is laid out, where separate lines don't run together.
  const typed = /库存<min 时补货\s+单价>5 & 照旧/
  await expect(shown(page).locator('.folded-content')).toHaveText(typed, { useInnerText: true })
  await page.goto('/pagesNote/operateDate?id=note-bag-2')
  await shown(page).getByText('修改了备注').click()
  await expect(shown(page).getByText('单价')).toHaveText(typed, { useInnerText: true })
})

test('a remark that was written elsewhere, with its formats, is shown with them', async ({ open }) => {
  const page = await open('/pagesNote/bagDetail?id=note-bag-2')
  await button(page, '修改').click()
  // Whole tags are taken as formatting here, while the lone < in the test above stays text.
  await page.getByPlaceholder('请输入便签包备注').fill('<p>四月底前</p><p><strong>加急</strong></p>')
  await agree(page)
  await expect(shown(page).getByRole('strong')).toHaveText('加急')
})

test('the own notes are at hand also when the packages are refused', async ({ open, page }) => {
  // Read at each request, so the tap on the message gets a real answer once this is false.
  let refusing = true
  await page.route('**/note/package/getList', (route) =>
    refusing ? route.fulfill({ json: { statusCode: 101, msg: '服务繁忙', data: null } }) : route.fallback(),
  )
  await open('/pagesNote/index')
  await expect(line(page, '我的便签')).toBeVisible()
  refusing = false
  await shown(page).getByText('服务繁忙').tap()
  // The bracket belongs to the search: the line must now carry something in brackets behind its
  // title, which the check before the retry didn't ask for.
  await expect(line(page, '我的便签（')).toBeVisible()
  await expect(shown(page).getByText('服务繁忙')).toHaveCount(0)
})

test('a folder can go anywhere but into itself', async ({ open }) => {
  const page = await open('/pagesNote/folder?id=note-bag-2-2&title=机房与网络')
  await expect(button(page, '新建')).toBeVisible()
  await menu(page, '移动')
  // Another target is awaited first, so that the folder's absence is checked on a loaded list.
  await expect(page.getByRole('radio', { name: '办公室搬迁' })).toBeVisible()
  await expect(page.getByRole('radio', { name: '机房与网络' })).toHaveCount(0)
})

test('a note whose package is gone by now is saved without one', async ({ open, page }) => {
  // Only the package's detail is made up. The form therefore opens with this package, while the
  // chooser gets its list from the service, which doesn't have it.
  const gone = { id: 'gone', title: '已删除的便签包', isCreUser: true }
  await page.route('**/note/package/detail', (route) =>
    route.fulfill({ json: { statusCode: 100, msg: '', data: gone } }),
  )
  await open('/pagesNote/addNote?type=1&id=gone')
  await shown(page).getByPlaceholder('请输入便签标题(必填)').fill('留下的想法')
  await button(page, gone.title).tap()
  await button(page, '确定').tap()
  // Confirming the chooser has emptied the row, and the note is saved without a package.
  await expect(button(page, '请选择所属便签包')).toBeVisible()
  await button(page, '保存').tap()
  await told(page, '新建成功')
})
