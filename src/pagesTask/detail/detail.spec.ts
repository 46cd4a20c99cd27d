/*
 * Drives the task pages in a browser and checks what users see when the service accepts, refuses,
 * delays or loses a change. Routes stand in for the troubled service and must be set before the
 * tap that sends the request. A reload shows whether a change was really stored. Where a colleague
 * matters, a second page is opened for another user, and the first has to follow without being
 * reloaded.
 */
import { agree, button, choosePeople, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'
import { CHECKER, EXECUTOR, more, nextYear, row, taskPage } from '../../../tests/task'

const heading = (page: Page) => shown(page).locator('h2').first()
/**
 * Answered in the browser, so the service never gets the edit and the old title stays stored.
 */
const refuse = (page: Page, msg: string) =>
  page.route('**/taskInfo/singleEdit', (route) => route.fulfill({ json: { statusCode: 101, msg } }))

test('what is typed stays until the service has accepted it', async ({ open, page }) => {
  await open(taskPage('task-running-creator'))
  await button(page, '修改标题').click()
  const field = page.getByRole('textbox', { name: '请输入内容' })
  // Nothing has been typed yet: the field begins with the present title, which counts as no
  // change.
  await button(page, '确定').click()
  await told(page, '您输入的标题与原标题一致！')
  await field.fill('')
  await button(page, '确定').click()
  await told(page, '您没有输入标题！')

  await field.fill('订单接口改造')
  await refuse(page, '标题含有敏感词')
  await button(page, '确定').click()
  await told(page, '标题含有敏感词')
  // Takes the refusal away, so that the next failure comes from the network alone.
  await page.unrouteAll()
  await page.context().setOffline(true)
  await button(page, '确定').click()
  await told(page, '修改失败，请重试')
  // The typed title is the beginning of the old one, so the heading is checked for the longer
  // text; the shorter would be found in either case.
  await expect(heading(page)).toContainText('订单接口改造与压力测试')
  await expect(field).toHaveValue('订单接口改造')
  await page.context().setOffline(false)
  await loseAnswer(page, '**/singleEdit')
  await button(page, '确定').click()
  await told(page, '没有收到回复，可能已经成功，请核实')
  // A different title is needed now: the last one may already be stored, and only a new one proves
  // that this save worked.
  await field.fill('订单接口重做')
  await button(page, '确定').click()
  await expect(field).toBeHidden()
  await expect(heading(page)).toHaveText(/订单接口重做$/)
  await page.reload()
  await expect(heading(page)).toHaveText(/订单接口重做$/)
})

test('each field is edited in its own way and saved', async ({ open, page }) => {
  await open(taskPage('task-running-creator'))
  const choose = (option: string) => async () => {
    await page.getByRole('button', { name: option }).click()
    await button(page, '确认').click()
  }
  const type = (text: string) => async () => {
    await page.getByPlaceholder('请输入贡献点').fill(text)
    await button(page, '确定').click()
  }
  // The third entry is looked for twice, after the edit and again after the reload.
  const edits: [label: string, edit: () => Promise<void>, then: string][] = [
    ['优先级', choose('优先级1：最低'), '最低'],
    ['任务难度', choose('攻坚(系数1.5)'), '攻坚'],
    ['截止时间', choose(`${nextYear}年`), nextYear],
    ['贡献点', type('36'), '36'],
    ['参与人', () => choosePeople(page, '曹颖'), '曹颖'],
    ['负责人', () => choosePeople(page, '蔡明'), '蔡明'],
  ]
  for (const [label, edit, then] of edits) {
    await row(page, label).click()
    await edit()
    await expect(row(page, label)).toContainText(then)
  }
  // Until now a row might only be repeating the choice; from here on it shows what was stored.
  await page.reload()
  for (const [label, , then] of edits) await expect(row(page, label)).toContainText(then)
  // With the only participant gone, the row falls back to its hint.
  await button(page, '移除曹颖').click()
  await expect(row(page, '参与人')).toContainText('请设置参与人')
})

test('what is typed on while a check item is being saved stands in the next one', async ({ open }) => {
  const page = await open(taskPage('task-running-creator'))
  const field = shown(page).getByRole('textbox')
  await button(page, '完成压力测试').click()
  await field.fill('完成压力测试和报告')
  let goOn = () => {}
  // The function given to a Promise runs at once, so goOn already releases the request by the time
  // the route uses it.
  const waits = new Promise<void>((done) => {
    goOn = done
  })
  // Holds the save back, so that abcd is typed before its answer and efgh after it.
  await page.route('**/singleEdit', (route) => waits.then(() => route.continue()))
  await field.press('Enter')
  await page.keyboard.type('abcd')
  goOn()
  await told(page, '修改成功')
  await page.keyboard.type('efgh')
  await expect(button(page, '完成压力测试和报告')).toBeVisible()
  // All eight letters in one field show that the answer neither moved the focus nor emptied the
  // new row.
  await expect(field).toHaveValue('abcdefgh')
})

test('a tick whose answer was lost isn’t taken off by the next tap', async ({ open }) => {
  const page = await open(taskPage('task-running-executor'))
  const item = page.getByRole('checkbox', { name: '选择招聘渠道' })
  await item.waitFor()
  // Works for one request only, so the second tap gets through to the service.
  await page.route(
    '**/changeCheckItem',
    async (route) => {
      // The service carries out the tick, and only its answer is lost by the abort below.
      await route.fetch()
      // Set before the abort, or the page could load the task again and learn of the tick.
      await page.route('**/taskInfo/detail', (load) => load.abort())
      await route.abort()
    },
    { times: 1 },
  )
  // Listening starts before the tap, since the failure could otherwise pass unnoticed.
  const unseen = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/taskInfo/detail'))
  await item.click()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await unseen
  // Page and service now disagree: the tick is stored but not shown.
  await expect(item).not.toBeChecked()
  await page.unroute('**/taskInfo/detail')
  // This tap has to ask for a tick again. If it merely reversed what is stored, the item would be
  // off after the reload.
  await item.click()
  await expect(item).toBeChecked()
  await page.reload()
  await expect(item).toBeChecked()
})

test('a refused choice shows at once and is put back', async ({ open, page }) => {
  await open(taskPage('task-running-creator'))
  let answer = () => {}
  const held = new Promise<void>((done) => {
    answer = done
  })
  await page.route('**/singleEdit', async (route) => {
    await held
    await route.fulfill({ json: { statusCode: 101, msg: '任务已锁定' } })
  })
  await row(page, '优先级').click()
  await page.getByRole('button', { name: '优先级1：最低' }).click()
  await button(page, '确认').click()
  // The answer is still held back, so this can only be the page showing the choice ahead of it.
  await expect(row(page, '优先级')).toContainText('最低')
  answer()
  await told(page, '任务已锁定')
  await expect(row(page, '优先级')).toContainText('较高')
})

test('a colleague’s change appears without disturbing what is being written', async ({ open, page, openAs }) => {
  await open(taskPage('task-running-creator'))
  const scroller = shown(page).getByRole('main')
  await expect(shown(page).getByRole('button', { name: '改造退单接口' })).toBeVisible()
  // A position other than the top, so that a jump caused by the refresh would be noticed below.
  await scroller.evaluate((box) => box.scrollTo(0, 120))
  await shown(page).getByRole('button', { name: '改造退单接口' }).click()
  const item = page.getByRole('textbox', { name: '检查项内容' })
  await item.fill('改造退单接口和换货接口')

  const colleague = await openAs(EXECUTOR, taskPage('task-running-creator'))
  await colleague.getByRole('checkbox', { name: '完成压力测试' }).click()
  // Waits until the colleague's change has arrived; the checks after it would prove nothing before
  // that.
  await expect(heading(page).locator('../..')).toContainText('75%')
  await expect(page.getByRole('checkbox', { name: '完成压力测试' })).toBeChecked()
  await expect(item).toHaveValue('改造退单接口和换货接口')
  await expect(item).toBeFocused()
  expect(await scroller.evaluate((box) => box.scrollTop)).toBe(120)

  // Only now is the text saved, and the colleague's page has to follow in its turn.
  await item.press('Enter')
  await expect(colleague.getByRole('checkbox', { name: '改造退单接口和换货接口' })).toBeVisible()
})

test('a check item that a colleague deletes while it is being edited comes back only on request', async ({
  open,
  openAs,
}) => {
  const id = 'task-running-creator'
  const page = await open(taskPage(id))
  let saved = 0
  // Counts the saves from here on, to show that neither the deletion nor going back sends the open
  // text.
  page.on('request', (request) => {
    if (request.url().endsWith('singleEdit')) saved++
  })
  const field = shown(page).getByRole('textbox')
  await button(page, '完成压力测试').click()
  await field.fill('完成压力测试和报告')
  const colleague = await openAs(CHECKER, `/pagesTask/EditCheckItem?bizId=${id}&editType=1`)
  // Set up before the deletion, so that the reload it causes on the first page can't be missed.
  const follows = page.waitForResponse('**/taskInfo/detail')
  await colleague.getByRole('listitem').last().getByRole('button', { name: '删除' }).click()
  await agree(colleague)
  await follows
  await page.goBack()
  await page.getByText('放弃已输入的内容？').waitFor()
  // Going back a second time closes the question and not the page: the field is still there to be
  // used below.
  await page.goBack()
  expect(saved).toBe(0)
  // Enter is the request that the title speaks of: the text is saved and the item stands in the
  // list again.
  await field.press('Enter')
  await expect(button(page, '完成压力测试和报告')).toBeVisible()
})

test('new comments are marked until the user has been to them', async ({ open, page, openAs }) => {
  await open(taskPage('task-1'))
  const tab = page.getByRole('tab', { name: /评论/ })
  // The dot is found by Vant's own class name, as it has no text to look for.
  const mark = tab.locator('.van-badge--dot')
  await expect(mark).toBeVisible()
  await tab.click()
  await expect(mark).toBeHidden()
  await page.reload()
  // The number comes first, because a mark that is missing before the comments have loaded would
  // prove nothing.
  await expect(tab).toContainText('24')
  await expect(mark).toBeHidden()

  const colleague = await openAs(EXECUTOR, taskPage('task-1'))
  await colleague.getByRole('tab', { name: /评论/ }).click()
  const comment = colleague.getByPlaceholder('请输入内容')
  // The @ at the end brings up the people to choose from.
  await comment.fill('弱网提示已经改好@')
  await colleague.getByRole('checkbox', { name: '王建国(发起人)' }).check()
  await button(colleague, '确认').click()
  // The name goes in after the @, with a space on each side of the mention.
  await expect(comment).toHaveValue('弱网提示已经改好 @王建国 ')
  await button(colleague, '发送').click()
  await expect(tab).toContainText('25')
  await expect(mark).toBeVisible()
})

test('a task shows what has become of its sub-tasks', async ({ open, page }) => {
  await open(taskPage('task-1'))
  await shown(page).getByText('登录页短信验证码接口').click()
  await button(page, '修改标题').click()
  await page.getByRole('textbox', { name: '请输入内容' }).fill('登录页短信接口')
  await button(page, '确定').click()
  await expect(heading(page)).toContainText('登录页短信接口')
  await page.goBack()
  // There is no reload here, so the parent's page must have taken over the new title by itself.
  await expect(shown(page).getByText('登录页短信接口')).toBeVisible()
})

test('a task joins a project and a target', async ({ open, page }) => {
  await open(taskPage('task-running-creator'))
  await more(page, '关联项目')
  // Given a list, the check also covers the number of tabs and their order.
  await expect(shown(page).getByRole('tab')).toHaveText(['待执行(1)', '进行中(2)', '有风险(1)', '待评定'])
  await button(page, '确认选择').click()
  await told(page, '请选择目标！')
  await shown(page).getByRole('radio', { name: '移动端 2.0' }).click()
  await button(page, '确认选择(已选择1个项目)').click()
  await expect(row(page, '所属项目')).toContainText('移动端 2.0')

  await button(page, '添加对齐目标').click()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('满意度')
  // Waits until the search has left one target, because the click below fails while several radios
  // match.
  await expect(shown(page).getByRole('radio')).toHaveCount(1)
  await shown(page).getByRole('radio').click()
  // The reload must not overtake the save, so its answer is awaited first.
  const saved = page.waitForResponse('**/singleEdit')
  await button(page, '确认选择(已选择1个目标)').click()
  await saved
  await page.reload()
  await expect(row(page, '所属项目')).toContainText('移动端 2.0')
  await expect(shown(page).getByText('客户满意度提升到 95%')).toBeVisible()
})
