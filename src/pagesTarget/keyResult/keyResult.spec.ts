/*
 * Works with the key results of a target through their pages: adding, reporting progress,
 * weighing, ordering and pushing. Many tests turn on what happens when two sessions hold the same
 * data: a value that the user typed must win, and one that was left alone must not overwrite what
 * others have saved since. Such tests load both pages before either saves, and the order of those
 * steps is what they check. Where the form that is sent matters, the request is caught and its
 * body read; where the service's answer matters, a route takes the real one and alters it.
 */
import {
  agree,
  button,
  expect,
  lifted,
  loseAnswer,
  type Page,
  placeOf,
  shown,
  tab,
  test,
  told,
} from '../../../tests/app'

/** The card of a key result in the target's list. */
const card = (page: Page, name: string) => shown(page).locator('.key-result').filter({ hasText: name })
const FIRST = '新签 30 家年度合同客户'
const SECOND = '老客户续约率达到 92%'

test('a new key result stands in the list of its target', async ({ open }) => {
  const page = await open('/pagesTarget/detail?targetId=target-1')
  await tab(page, /^关键结果/).tap()
  await button(page, '关键结果').tap()
  await page.getByLabel('结果名称').fill('回款率达到 98%')
  await button(page, '选择单位').tap()
  // The picker is confirmed as it opens, since any unit will do here.
  await page.getByRole('button', { name: '确认' }).tap()
  await button(page, '保存').tap()
  await told(page, '新增成功')
  await expect(card(page, '回款率达到 98%')).toBeVisible()
  // The target had three key results, so the tab counts four now.
  await expect(tab(page, /^关键结果/)).toContainText('4')
})

test('what is reported of a key result reaches the records, and a colleague at once', async ({ open, openAs }) => {
  // The colleague's list is open before anything is reported and isn't reloaded, so the new figure
  // must reach it by itself.
  const colleague = await openAs('13800000004', '/pagesTarget/detail?targetId=target-1')
  await tab(colleague, /^关键结果/).tap()
  const page = await open('/pagesTarget/keyResult/detail?targetId=target-1&keyResultId=target-1-key-1')
  await button(page, '更新进度').tap()
  const value = page.getByLabel('完成值', { exact: true })
  // The field starts from what has been reported so far, not empty.
  await expect(value).toHaveValue('60')
  await value.fill('75')
  await page.getByLabel('备注').fill('本周新签 4 家')
  await button(page, '确定').tap()
  await told(page, '更新成功')
  await expect(shown(page).getByText('75.00%')).toBeVisible()
  await expect(card(colleague, FIRST)).toContainText('75.00%')
  await tab(page, /^进度/).tap()
  await expect(shown(page).getByText('本周新签 4 家')).toBeVisible()
})

test('where reports are added, the sum is shown first, and all can be reported at once', async ({ open }) => {
  const page = await open('/pagesTarget/detail?targetId=target-5')
  await tab(page, /^关键结果/).tap()
  await button(page, '批量更新进度').tap()
  const value = page.getByLabel('更新值', { exact: true })
  // The button raises the value to be added, and the line below gives the sum with what was
  // reported before.
  await button(page, '增加更新值').tap()
  await expect(page.getByText('更新后值：3次')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // The second step back closes the question and not the page: the field behind it is still there
  // to be filled.
  await page.goBack()
  // A field that the user has emptied is refused, unlike one that was empty from the start.
  await value.fill('')
  await button(page, '保存').tap()
  await told(page, '完成值不能为空！')
  await value.fill('1')
  await page.context().setOffline(true)
  // The attempt without a network must leave the value in its field, for the next tap sends it as
  // it is.
  await button(page, '保存').tap()
  await told(page, '网络异常，请稍后重试')
  await page.context().setOffline(false)
  await button(page, '保存').tap()
  await told(page, '更新成功')
  await expect(card(page, '完成拜访并留下纪要')).toContainText('100.00%')
})

test('reports of all leave alone what a colleague has changed meanwhile', async ({ open, openAs }) => {
  const page = await open('/pagesTarget/keyResult/batchAddProgress?targetId=target-1')
  const values = (one: Page) => one.getByLabel('完成值', { exact: true })
  // Only the second row is touched on this page. The first still shows what was loaded, which is
  // out of date once the colleague has saved.
  await values(page).nth(1).fill('85')
  const colleague = await openAs('13800000004', '/pagesTarget/keyResult/batchAddProgress?targetId=target-1')
  await values(colleague).first().fill('70')
  await button(colleague, '保存').tap()
  await told(colleague, '更新成功')

  await button(page, '保存').tap()
  await told(page, '更新成功')
  await page.goto('/pagesTarget/keyResult/batchAddProgress?targetId=target-1')
  // The colleague's 70 survives: the row that this page left alone has not put the old value back.
  await expect(values(page).first()).toHaveValue('70')
  await expect(values(page).nth(1)).toHaveValue('85')
})

test('of hundreds, those that are out of sight are checked and sent as well', async ({ open, page }) => {
  await page.route('**/keyResult/list', async (route) => {
    const answer = await (await route.fetch()).json()
    // Copies of one real key result, each with its own id and its place as the value, so a value
    // in the request tells which row it came from.
    const data = Array.from({ length: 200 }, (_, at) => ({ ...answer.data[0], id: `row-${at}`, completeNum: at }))
    await route.fulfill({ json: { ...answer, data } })
  })
  await open('/pagesTarget/keyResult/batchAddProgress?targetId=target-1')
  const first = page.getByLabel('完成值', { exact: true }).first()
  // Found by its number, so the result doesn't depend on which rows the page has drawn.
  const last = page.locator('.report-fields', { hasText: '关键结果200' }).getByLabel('完成值', { exact: true })
  await expect(first).toHaveValue('0')
  await shown(page)
    .getByRole('main')
    .evaluate((box) => box.scrollTo(0, box.scrollHeight))
  // The fault is made at the bottom and then scrolled out of sight, so the check can't rely on
  // what is visible.
  await last.fill('')
  await shown(page)
    .getByRole('main')
    .evaluate((box) => box.scrollTo(0, 0))
  await expect(first).toBeInViewport()
  await button(page, '保存').tap()
  await told(page, '完成值不能为空！')
  // The page has to scroll from the top to the row at fault, so that the user sees what is meant.
  await expect(last).toBeInViewport()

  await last.fill('7')
  // The wait begins before the tap; begun after it, it could miss the request. It is awaited only
  // once the button has been tapped.
  const sent = page.waitForRequest('**/batchAddProgress')
  await button(page, '保存').tap()
  const form = new URLSearchParams((await sent).postData() ?? '')
  // Rows 0 and 100 were not edited and go out with the values that they were loaded with; only the
  // last carries a typed one.
  const values = [0, 100, 199].map((at) => form.get(`keyResultList[${at}][completeNum]`))
  expect(values).toEqual(['0', '100', '7'])
})

test('a key result that nobody has reported of yet stops no report of the others', async ({ open, page }) => {
  await page.route('**/keyResult/list', async (route) => {
    const answer = await (await route.fetch()).json()
    // The third key result has no value at all, which is different from a value that the user has
    // removed.
    answer.data[2].completeNum = null
    await route.fulfill({ json: answer })
  })
  await open('/pagesTarget/keyResult/batchAddProgress?targetId=target-1')
  const values = page.getByLabel('完成值', { exact: true })
  await values.first().fill('70')
  const sent = page.waitForRequest('**/batchAddProgress')
  await button(page, '保存').tap()
  const report = new URLSearchParams((await sent).postData()!)
  expect(report.get('keyResultList[0][completeNum]')).toBe('70')
  // The row is sent empty, neither turned into 0 nor refused, and the report of the first one goes
  // through.
  expect(report.get('keyResultList[2][completeNum]')).toBe('')
})

test('who reports without a new value leaves the one that a colleague has reported meanwhile', async ({
  open,
  openAs,
}) => {
  const report = '/pagesTarget/keyResult/addProgress?targetId=target-1&keyResultId=target-1-key-1'
  const page = await open(report)
  const value = (one: Page) => one.getByLabel('完成值', { exact: true })
  // Both pages are to start from 60, so this one must have loaded before the colleague reports.
  await expect(value(page)).toHaveValue('60')
  const colleague = await openAs('13800000004', report)
  await value(colleague).fill('75')
  await button(colleague, '确定').tap()
  await told(colleague, '更新成功')
  // Only the note is filled in here; the field of the value still shows 60, which is out of date
  // by now.
  await page.getByLabel('备注').fill('客户反馈良好')
  await button(page, '确定').tap()
  await told(page, '更新成功')
  await page.goto(report)
  // 60 would mean that the untouched field was sent as a new report and undid the colleague's.
  await expect(value(page)).toHaveValue('75')
})

test('weights that were typed stay while the order changes and a key result goes', async ({ open }) => {
  const page = await open('/pagesTarget/keyResult/adjustWeight?targetId=target-1')
  const rows = shown(page).getByRole('listitem')
  const weights = page.getByLabel('权重', { exact: true })
  // The others weigh 30 and 20, so 70.5 makes 120.5 in all and is refused. The typed figure stays
  // in its field for the steps that follow.
  await weights.first().fill('70.5')
  await button(page, '确定').tap()
  await told(page, '权重总和不能大于100')

  // Both places are measured before the drag begins, while the rows still lie where they belong.
  const [from, to] = [await placeOf(rows.nth(0)), await placeOf(rows.nth(1))]
  await page.mouse.move(from.x + 100, from.y + 20)
  await page.mouse.down()
  // The press is held until the row is lifted, and only then does the mouse move on. Moving in
  // steps gives the page positions along the way and not just the last.
  await lifted(page)
  await page.mouse.move(to.x + 100, to.y + 60, { steps: 5 })
  await page.mouse.up()
  await told(page, '调整成功')
  await expect(rows.first()).toContainText(SECOND)
  // The typed weight belongs to its key result and has moved to the second place with it.
  await expect(weights.nth(1)).toHaveValue('70.5')

  await button(page, `删除${SECOND}`).tap()
  await agree(page)
  await told(page, '删除成功')
  // Without the 30 of the deleted one, 70.5 and 20 remain: 90.5, which may be saved.
  await expect(page.getByText('当前总权重：90.5%')).toBeVisible()
  await button(page, '确定').tap()
  await told(page, '保存成功')
})

test('a weight that the user leaves alone is sent as it stands by then', async ({ open, page }) => {
  await page.route(
    '**/keyResult/list',
    async (route) => {
      const answer = await (await route.fetch()).json()
      // This applies to the first answer only, because of times below: the page starts from 10%,
      // and any later request for the list brings the real 30%.
      answer.data[1].weight = 0.1 // a colleague has changed it since
      await route.fulfill({ json: answer })
    },
    { times: 1 },
  )
  await open('/pagesTarget/keyResult/adjustWeight?targetId=target-1')
  // 50, 10 and 20 add up to 80, which shows that the page works with the altered weight.
  await expect(page.getByText('当前总权重：80%')).toBeVisible()
  await page.getByLabel('权重', { exact: true }).first().fill('40')
  const sent = page.waitForRequest('**/weightAdjust')
  await button(page, '确定').tap()
  const weights = JSON.parse(new URLSearchParams((await sent).postData()!).get('jsonStr')!)
  // The second weight goes out as 30 and not as the 10 on which the page opened, so the list has
  // been read again before sending. The 40 is what was typed.
  expect(weights.map(({ weight }: { weight: number }) => weight)).toEqual([40, 30, 20])
})

test('weights that were typed stay when the page shows again; all others are as colleagues have left them', async ({
  open,
  openAs,
  phone,
}) => {
  const address = '/pagesTarget/keyResult/adjustWeight?targetId=target-1'
  const page = await open(address)
  // The same user on a second page, which plays the part of the colleague.
  const colleague = await openAs(phone, address)
  const weight = (one: Page, at: number) => one.getByLabel('权重', { exact: true }).nth(at)
  await weight(page, 0).fill('40')
  await weight(colleague, 0).fill('45')
  await weight(colleague, 1).fill('10')
  await button(colleague, '确定').tap()
  await told(colleague, '保存成功')

  // Makes the page believe that it was put away and brought back. The property is read-only in a
  // browser, so it is redefined, and the event is sent by hand each time.
  await page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  // The untouched weight takes the 10 that was saved elsewhere. The typed 40 stays, although 45
  // was saved for the same key result.
  await expect(weight(page, 1)).toHaveValue('10')
  await expect(weight(page, 0)).toHaveValue('40')
  // Without an answer the page can't know whether the weights were saved, and its message must
  // claim neither.
  await loseAnswer(page, '**/weightAdjust')
  await button(page, '确定').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  // The form stays usable after that, and the new figure has to be saved whether or not the
  // earlier request got through.
  await weight(page, 0).fill('42')
  await button(page, '确定').tap()
  await told(page, '保存成功')
  await page.goto(address)
  await expect(weight(page, 0)).toHaveValue('42')
})

test('what the service leaves out of a key result isn’t emptied by an edit', async ({ open, page }) => {
  await page.route('**/keyResult/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    // The answer is cut down to id and name, so every other field of the form has nothing to start
    // from.
    const { id, name } = answer.data
    await route.fulfill({ json: { ...answer, data: { id, name } } })
  })
  await open('/pagesTarget/keyResult/add?targetId=target-1&keyResultId=target-1-key-1')
  await page.getByLabel('结果名称').fill('新签 32 家')
  const sent = page.waitForRequest('**/keyResult/edit')
  await button(page, '保存').tap()
  // Exactly these two keys: a field that the service left out is not sent at all, since an empty
  // value would wipe what is stored.
  expect([...new URLSearchParams((await sent).postData() ?? '').keys()]).toEqual(['name', 'id'])
  await told(page, '修改成功')
})

test('key results of an aligned target push this one; the page that shows it follows', async ({ open }) => {
  const page = await open('/pagesTarget/keyResult/detail?targetId=target-1&keyResultId=target-1-key-1')
  await expect(shown(page).getByText('华东区续签与新签并进')).toBeVisible()
  await button(page, '智能推进').tap()
  // Saving with nothing ticked is refused and sends the user back to the same page, where the
  // choice is then made.
  await button(page, '保存').tap()
  await told(page, '请选择要推进的关键结果！')
  const first = shown(page).locator('.item').first()
  await first.getByRole('checkbox').tap()
  await first.getByLabel('Ta完成:', { exact: true }).fill('10')
  await first.getByLabel('推进我完成:', { exact: true }).fill('20')
  // The push value counts against the target figure of this key result, so 20 gives a share of
  // 20.00%, and the line changes before anything is saved.
  await expect(page.getByText('20.00%的进度由 1 个目标 1 个关键结果的完成情况自动更新')).toBeVisible()
  await button(page, '保存').tap()
  await told(page, '保存成功')
  // The detail page was open underneath during the save and has to take up the new progress
  // without being opened again.
  await expect(shown(page).getByText('70.00%')).toBeVisible()
})
