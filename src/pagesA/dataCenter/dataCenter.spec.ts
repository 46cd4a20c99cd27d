/*
 * Drives the dashboard pages in a browser: the list, the forms for one dashboard and for a set,
 * the single dashboard and the set that turns by itself. Where a test needs certain figures or a
 * failure, it routes the request and answers in the service's place; a later unroute lets requests
 * through again. Tests that wait for refreshes or turns install a fake clock before the page
 * opens, so that the page's timers follow it and minutes pass at once. The last group puts a
 * made-up phone into the page and reads which native calls were asked of it.
 */
import { agree, button, expect, type Page, placeOf, shown, test, told } from '../../../tests/app'
import { bridge, makePhone, type Phone } from '../../../tests/phone'

const LIST = '/pagesA/dataCenter/index'
const detail = (type: number) => `/pagesA/dataCenter/detail?type=${type}&id=screen-${type}`
/**
 * Matches by contained text, so several cards can answer to one name; panels are matched by their
 * exact name.
 */
const card = (page: Page, name: string) => shown(page).locator('article', { hasText: name })
const panel = (page: Page, name: string) => shown(page).getByRole('region', { name, exact: true })
/**
 * Covers the figures of each type, but not the requests for a dashboard's details, which are
 * routed by themselves.
 */
const QUERY = '**/dataCenter/template*Query'
const WIDE = { width: 844, height: 390 }

test('a dashboard is made from another, changed, copied and deleted', async ({ open }) => {
  const page = await open(LIST)
  await button(page, /新增模板$/).click()
  await button(page, '保存').click()
  await told(page, '请选择模板')
  const name = shown(page).getByLabel('名称')
  const choose = (screen: string) => shown(page).getByRole('radio', { name: screen }).check()
  await choose('目标数字大屏')
  await choose('工作进展大屏')
  // Nothing has been typed yet, so the name follows the second choice. Once it is filled in by
  // hand, the next choice must leave it alone.
  await expect(name).toHaveValue('工作进展大屏')
  await name.fill('研发晨会')
  await choose('任务工作看板')
  await expect(name).toHaveValue('研发晨会') // typed
  await button(page, /^部门/).click()
  await shown(page).getByRole('button', { name: '研发中心' }).click()
  await button(page, '确认').click()
  await button(page, '保存').click()
  await expect(card(page, '研发晨会')).toContainText('研发中心 · 本日')

  await card(page, '研发晨会').getByRole('button', { name: '设置' }).click()
  await button(page, '本月').click()
  await button(page, '保存').click()
  await expect(card(page, '研发晨会')).toContainText('研发中心 · 本月')

  await card(page, '研发晨会').getByRole('button', { name: '复制' }).click()
  await expect(shown(page).getByLabel('名称')).toHaveValue('研发晨会')
  // The copy is left unsaved, so there is still one card of this name, and deleting it brings the
  // count to 0.
  await button(page, '返回').click()
  await card(page, '研发晨会').getByRole('button', { name: '删除' }).click()
  await agree(page)
  await expect(card(page, '研发晨会')).toHaveCount(0)
  await expect(card(page, '任务工作看板').last().getByRole('button', { name: '删除' })).toHaveCount(0)
})

test('a dashboard of strategy wants standards, and counts by months at least', async ({ open }) => {
  const page = await open('/pagesA/dataCenter/addSet?type=add&templateId=screen-6')
  await expect(button(page, '本月')).toHaveAttribute('aria-pressed', 'true')
  await expect(button(page, '本周')).toHaveCount(0)
  await button(page, '保存').click()
  await told(page, '请选择知识分享行为标准')
  await button(page, /知识分享行为标准/).click()
  await shown(page).getByRole('checkbox').first().check()
  await button(page, /^申请贡献/).click()
  await expect(button(page, /知识分享行为标准/)).toContainText('已选择1项')
  // The two standards are chosen apart: ticking one for sharing must not fill in the one for
  // proposals.
  await expect(button(page, /创新提案行为标准/)).toContainText('请选择')
})

test('no form stands there before it knows what it changes', async ({ open, page }) => {
  await page.route('**/dataCenter/template/detail', (route) => route.abort())
  await open('/pagesA/dataCenter/addSet?type=edit&id=screen-2')
  await told(page, '初始化失败，请重试')
  // Has to come before the tap, or the retry would be aborted like the first request.
  await page.unroute('**/dataCenter/template/detail')
  await shown(page).getByText('点击重试').click()
  await expect(shown(page).getByLabel('名称')).toHaveValue('目标数字大屏')
})

test('a set takes two dashboards at least, in the order in which they were ticked', async ({ open }) => {
  const page = await open('/pagesA/dataCenter/addCarouselSet?type=add')
  const tick = (name: string) => shown(page).getByRole('checkbox', { name }).click()
  await shown(page).getByLabel('轮播组名称').fill('二楼走廊')
  await tick('目标偏差大屏')
  await button(page, '保存').click()
  await told(page, '轮播组至少需要选择两个大屏')
  await tick('任务工作看板')
  await tick('工作进展大屏')
  // Unticking and ticking again gives up the second place: 工作进展大屏 moves up to it, and this one
  // comes back as the third.
  await tick('任务工作看板')
  await tick('任务工作看板')
  const turns = shown(page).locator('.drag-sort li')
  await expect(turns).toContainText(['1个模板：目标偏差大屏', '2个模板：工作进展大屏', '3个模板：任务工作看板'])
  await button(page, '保存').click()
  await told(page, '保存成功')
  await page.goto(LIST)
  await expect(card(page, '二楼走廊')).toContainText('3个模板')
})

test('who renames a set keeps what a colleague has ticked meanwhile', async ({ open, openAs }) => {
  const address = '/pagesA/dataCenter/addCarouselSet?type=edit&id=screen-set-1'
  const page = await open(address)
  // The colleague opens the form before either of them saves, so both start from the same ticks.
  const colleague = await openAs('13800000004', address)
  const screen = (page: Page, name: string) => shown(page).getByRole('checkbox', { name })
  await shown(page).getByLabel('轮播组名称').fill('二楼走廊')
  await screen(colleague, '任务工作看板').uncheck()
  await screen(colleague, '战略综合大屏').check()
  // The colleague saves first. The second save then comes from a form that still shows the old
  // ticks, and must pass on only the new name.
  for (const one of [colleague, page]) {
    await button(one, '保存').tap()
    await told(one, '保存成功')
  }
  // Loads the form anew, so that it shows what was stored and not what this page still held.
  await page.goto(address)
  await expect(shown(page).getByLabel('轮播组名称')).toHaveValue('二楼走廊')
  await expect(screen(page, '战略综合大屏')).toBeChecked()
  await expect(screen(page, '任务工作看板')).not.toBeChecked()
})

test('of a set only the dashboard in sight and its neighbours ask, and each comes round again', async ({
  open,
  page,
}) => {
  // Collects the middle of each figures address, such as First or Seventh, which tells the type
  // that asked.
  const asked: string[] = []
  page.on('request', (request) => {
    const [, type] = /template(\w+)Query/.exec(request.url()) ?? []
    if (type) asked.push(type)
  })
  const items = [1, 2, 3, 4, 7].map((type) => ({
    id: `screen-${type}`,
    templateType: type,
    screenTemplateName: `第${type}种`,
  }))
  await page.route('**/carouselDetail', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { groupName: '大厅', intervalValue: 20, items } } }),
  )
  await page.clock.install()
  await open('/pagesA/dataCenter/carouselDetail?id=any')
  await expect(shown(page).getByText('1/5', { exact: true })).toBeVisible()
  // The set is a ring: the neighbours of the first are the second and the last, here of type 7.
  // Sorted, as the requests may leave in any order.
  await expect.poll(() => [...asked].sort()).toEqual(['First', 'Second', 'Seventh'])
  await expect(panel(page, '任务动态看板')).toBeVisible()
  // Pairs each dashboard with its expected place: at = 0 gives 2, at = 3 gives 5, and at = 4 wraps
  // round to 1 for the first one.
  for (const [place, name] of [...items.slice(1), items[0]!].map((one, at) => [((at + 1) % 5) + 1, one] as const)) {
    // The 20 seconds of a stay and one more for moving in, which is the longest that durationOf
    // allows.
    await page.clock.runFor(21000)
    await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText(name.screenTemplateName)
    await expect(shown(page).getByText(`${place}/5`, { exact: true })).toBeVisible()
  }
  await expect(panel(page, '任务动态看板')).toBeVisible()
  // The route answers from this same array, so the next time the set is asked for it has four.
  items.shift() // a colleague takes the first one out of the set
  for (let turn = 0; turn < 5; turn++) await page.clock.runFor(21000)
  await expect(shown(page).getByText('1/4', { exact: true })).toBeVisible()
  await expect(panel(page, '目标任务')).toBeVisible()
})

test('a finger on a panel’s tabs moves them, not the set', async ({ open, page }) => {
  const items = [4, 2].map((type) => ({ id: `screen-${type}`, templateType: type, screenTemplateName: `第${type}种` }))
  // With 90 seconds for each, the set won't turn by itself during the test, and a change of place
  // could only come from the finger.
  await page.route('**/carouselDetail', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { groupName: '大厅', intervalValue: 90, items } } }),
  )
  await open('/pagesA/dataCenter/carouselDetail?id=any')
  const tabs = panel(page, '部门目标执行偏差').getByRole('tablist')
  const { x, y, width } = await placeOf(tabs)
  // Playwright's touchscreen can only tap, so the drag is sent through Chromium's own protocol.
  const finger = await page.context().newCDPSession(page)
  // Without x there are no touch points, which is how the protocol wants a touchEnd.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: y + 20 }] : [] })
  await touch('touchStart', x + width - 10)
  // Seven steps of 20 pixels to the left, as a finger moves, rather than one jump of 140.
  for (let moved = 20; moved <= 140; moved += 20) await touch('touchMove', x + width - 10 - moved)
  await touch('touchEnd')
  await expect.poll(() => tabs.evaluate((strip) => strip.scrollLeft)).toBeGreaterThan(50)
  await expect(shown(page).getByText('1/2')).toBeVisible()
})

test('every 90 seconds there are new figures; without network the last ones stay, and say so', async ({
  open,
  page,
}) => {
  // Goes up with each answer, so the number on the screen tells which one is shown: 1234567, then
  // 1234568. Aborted requests don't count, and the one after them brings 1234569.
  let count = 0
  const answer = () => ({
    statusCode: 100,
    data: { count: [{ total: 1234567 + count++, count: 0 }], taskList: [{ remark: '<b>许晴</b> 来了' }] },
  })
  await page.route(QUERY, (route) => route.fulfill({ json: answer() }))
  await page.clock.install()
  await open(detail(1))
  const left = shown(page).getByText(/^12345\d\d$/)
  await expect(left).toHaveText('1234567')
  // The remark was sent with <b> tags, which must not show up as text.
  await expect(panel(page, '任务动态看板')).toContainText('许晴 来了')
  await expect(panel(page, '贡献排行榜')).toHaveText(/暂无排行数据/)
  await expect(shown(page).getByText(/^上周奖励/)).toBeVisible()
  // Changes the range between two rounds. The words turn from last week to last month only because
  // the details are asked for again each time, along with the figures.
  await page.route('**/dataCenter/detail', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { dataType: 2 } } }),
  )
  // One second more than the 90 between two requests.
  await page.clock.runFor(91000)
  await expect(left).toHaveText('1234568')
  await expect(shown(page).getByText(/^上月奖励/)).toBeVisible()
  await page.unroute(QUERY)
  await page.route(QUERY, (route) => route.abort())
  await page.clock.runFor(91000)
  // The failure is told beside the old figures, with the time at which they came, instead of
  // taking their place.
  await expect(shown(page).getByText(/更新失败，这是 \d\d:\d\d 的数据/)).toBeVisible()
  await expect(left).toHaveText('1234568')
  await page.unroute(QUERY)
  await page.route(QUERY, (route) => route.fulfill({ json: answer() }))
  await page.clock.runFor(91000)
  await expect(left).toHaveText('1234569')
  await expect(shown(page).getByText(/更新失败/)).toHaveCount(0)
})

test('a dashboard that can’t begin says why, and a tap asks again', async ({ open, page }) => {
  // Type 6 needs its header, so a refusal ends the attempt before any figures are asked for, and
  // no timer tries again. Only the tap below does.
  await page.route('**/dataCenter/detail', (route) => route.fulfill({ json: { statusCode: 101, msg: '看板已停用' } }))
  await open(detail(6))
  await expect(shown(page).getByText('看板已停用')).toBeVisible()
  await page.unroute('**/dataCenter/detail')
  await shown(page).getByText('点击重试').click()
  await expect(panel(page, '指数趋势')).toBeVisible()
})

for (const type of [1, 2, 3, 4, 5, 6, 7])
  test(`type ${type} stands without anything in the answer, and with all of it`, async ({ open, page }) => {
    // The answer succeeds but is empty, so each panel has to manage with every field undefined.
    await page.route(QUERY, (route) => route.fulfill({ json: { statusCode: 100, data: {} } }))
    await open(detail(type))
    await expect(
      shown(page)
        .getByText(/^(暂无|近 12 小时暂无|当前无任务)/)
        .first(),
    ).toBeVisible()
    // A percent sign standing alone would mean that a missing number was printed as nothing.
    await expect(shown(page).getByText('%', { exact: true })).toHaveCount(0)
    await page.unroute(QUERY)
    await page.setViewportSize(WIDE)
    await page.reload()
    await expect(shown(page).getByRole('region').first()).toBeVisible()
    // The left edges of the panels: more than one distinct value means that they stand side by
    // side and not in a single column.
    const places = await shown(page)
      .locator('.panel')
      .evaluateAll((panels) => panels.map((one) => one.getBoundingClientRect().left))
    expect(new Set(places).size).toBeGreaterThan(1)
  })

test('lying down, the buttons make way for the figures, and the touch that wakes them presses none', async ({
  open,
  page,
}) => {
  await page.setViewportSize(WIDE)
  await page.clock.install()
  await open(detail(2))
  const fullScreen = button(page, '全屏')
  // Measured while the button is still in sight, as a hidden one has no box.
  const place = (await fullScreen.boundingBox())!
  await page.clock.runFor(6000)
  await expect(shown(page).getByText('全屏')).toBeHidden()
  // A bare touch at the remembered place, since a tap on the locator would wait for the button to
  // be visible. It only wakes the buttons; the next tap is the one that presses.
  await page.touchscreen.tap(place.x + 20, place.y + 20)
  await fullScreen.tap()
  await expect(button(page, '退出全屏')).toBeVisible()
})

test('lying down, the dots below a commendation leave its words free', async ({ open, page }) => {
  await page.setViewportSize(WIDE)
  const remark = '连续三个月按时完成全部工作汇报，'.repeat(4)
  // Two commendations, so that there is something to swipe between and the dots appear; the remark
  // is repeated to fill the panel.
  const commendList = [1, 2].map(() => ({ designName: '进取之星', score: 20, trueName: '李思涵', remark }))
  await page.route(QUERY, (route) => route.fulfill({ json: { statusCode: 100, data: { commendList } } }))
  await open(detail(1))
  const praise = panel(page, '特别表彰（员工）')
  const words = await placeOf(praise.getByText(remark).first())
  const dots = await placeOf(praise.locator('.van-swipe__indicators'))
  // The lower edge of the words has to lie above the upper edge of the dots.
  expect(words.y + words.height).toBeLessThan(dots.y)
})

test('a list rolls to its end by itself, until a finger takes it', async ({ open, page }) => {
  await open(detail(3))
  const list = panel(page, '成员工作进展详情').getByRole('list')
  await list.scrollIntoViewIfNeeded()
  const place = () => list.evaluate((box) => box.scrollTop)
  await expect.poll(place).toBeGreaterThan(5)
  // No touchend follows, so the finger stays on the list while the two positions are compared.
  await list.dispatchEvent('touchstart')
  const held = await place()
  await page.waitForTimeout(500)
  expect(await place()).toBe(held)
})

test.describe('on a phone', () => {
  // Reads the calls that the made-up phone has noted under a name; an empty list where there were
  // none.
  const asked = (page: Page, name: string) =>
    page.evaluate((name) => (globalThis as unknown as { phone: Phone }).phone.asked[name] ?? [], name)
  const locked = async (page: Page) => (await asked(page, 'ScreenOrientation.lock')).at(-1)

  test('a tap turns the screen and hides its bar; turned upright it has its title again, as after a back', async ({
    open,
    page,
  }) => {
    // The function is put in as source text and called there, before the page's own scripts run,
    // so the app finds a phone from its start.
    await page.addInitScript(`(${makePhone})();${bridge}`)
    await open(LIST)
    await expect.poll(() => locked(page)).toEqual({ orientation: 'portrait' })
    await card(page, '目标数字大屏').getByRole('button', { name: '查看' }).click()
    await expect.poll(() => asked(page, 'ScreenOrientation.unlock')).toHaveLength(1)
    await button(page, '横屏').click()
    await expect.poll(() => locked(page)).toEqual({ orientation: 'landscape-primary' })
    // The made-up phone only notes the request to turn, so the test gives the window its new shape
    // itself.
    await page.setViewportSize(WIDE)
    await button(page, '全屏').click()
    await expect.poll(() => asked(page, 'SystemBars.hide')).toHaveLength(1)
    const title = shown(page).getByRole('heading', { level: 1 })
    await expect(title).toHaveCount(0)
    await page.setViewportSize({ width: 390, height: 844 })
    await expect(title).toBeVisible()
    // Goes into full screen a second time, so that the way back is taken while title and bar are
    // hidden.
    await page.setViewportSize(WIDE)
    await button(page, '全屏').click()
    await expect(title).toHaveCount(0)
    await page.goBack()
    await expect(card(page, '目标数字大屏')).toBeVisible()
    await expect.poll(() => locked(page)).toEqual({ orientation: 'portrait' })
    // One for turning upright and one for going back: each way out of full screen brings the bar
    // back.
    await expect.poll(() => asked(page, 'SystemBars.show')).toHaveLength(2)
  })
})

test('a browser can’t be turned, and says so', async ({ open, page }) => {
  // No phone is put into the page here, so the app finds itself in a plain browser and has to
  // answer the tap with words.
  await open(detail(2))
  await button(page, '横屏').click()
  await told(page, /浏览器不能旋转屏幕/)
})
