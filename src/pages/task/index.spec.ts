/*
 * Plays through the task list as a phone user sees it: filtering, swiping, opening a task and
 * coming back, working without network. Rows are found by their titles within the page shown at
 * the moment. Several tests wait for a row to change without any reload, which is how they prove
 * that the list follows what happens elsewhere, be it on a detail page or with another user.
 */
import { agree, button, expect, type Page, placeOf, scrollTo, shown, test, told } from '../../../tests/app'
import { EXECUTOR } from '../../../tests/task'

const ADDRESS = '/pages/task/index'
const row = (page: Page, title: string) => shown(page).getByRole('article').filter({ hasText: title })
/**
 * Gives the form fields of the next list request. It has to be called before the click that causes
 * the request and awaited after it, or the request could be missed.
 */
const asked = (page: Page) =>
  page.waitForRequest('**/taskInfo/list').then((request) => new URLSearchParams(request.postData() ?? ''))

/**
 * The finger goes down 20 pixels inside the row's right edge and 20 below its top. Ten moves of 20
 * pixels each, from 40 to 220 off that edge, take it 200 pixels to the left. The end carries no
 * position, hence an empty list of points.
 */
async function swipe(page: Page, title: string) {
  const { x, y, width } = await placeOf(row(page, title))
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: at ? [{ x: at, y: y + 20 }] : [] })
  await touch('touchStart', x + width - 20)
  for (let way = 40; way < 240; way += 20) await touch('touchMove', x + width - way)
  await touch('touchEnd')
}

test('class, filter and keyword narrow the list together', async ({ open }) => {
  const page = await open(ADDRESS)
  await button(page, '全部任务').click()
  await page.getByRole('option', { name: '我负责的' }).click()
  await expect(row(page, '更新官网的产品参数')).toHaveCount(0)

  await button(page, '筛选').click()
  // Each of these fields opens a choice of its own that has to be confirmed before the next field
  // can be opened.
  const pick = async (field: string, option: string) => {
    await shown(page).getByRole('button', { name: field }).click()
    await page.getByRole('button', { name: option }).click()
    await button(page, '确认').click()
  }
  await pick('状态', '执行中')
  await pick('优先级', '优先级4：较高')
  await shown(page).getByRole('button', { name: '标签' }).click()
  await button(page, '重点客户').click()
  // The labels are left by going back instead of confirming, and the choice must still be kept in
  // the filter.
  await page.goBack()
  await expect(button(page, '标签 重点客户')).toBeVisible()
  const question = asked(page)
  await button(page, '确定').click()
  const { taskClass, status, priority, ...labels } = Object.fromEntries(await question)
  // The class chosen before the filter was opened must travel with the filter's own fields: all
  // four conditions go out in one request.
  expect([taskClass, status, priority, labels['labelIds[0]']]).toEqual(['2', '1', '4', 'label-1-1'])
  await expect(shown(page).getByText('没有记录')).toBeVisible()
  await expect(button(page, '筛选')).toHaveAttribute('aria-pressed', 'true')

  // Resetting has to release the filter button before the keyword is tried, so that the one row
  // found next isn't narrowed by the old conditions.
  await button(page, '筛选').click()
  await button(page, '重置').click()
  await expect(button(page, '筛选')).toHaveAttribute('aria-pressed', 'false')
  await page.getByPlaceholder('请输入关键字搜索').fill('人才')
  await expect(shown(page).getByRole('article')).toHaveCount(1)
  await expect(row(page, '制定下半年的人才引进计划')).toContainText('陈志远')
})

test('a row is swiped to its first buttons, and what they do is seen at once', async ({ open }) => {
  const page = await open(ADDRESS)
  const title = '审阅年度战略合作协议'
  await swipe(page, title)
  await expect(button(page, '拒收')).toBeVisible()
  await button(page, '收起').click()
  await expect(button(page, '拒收')).toBeHidden()
  // Neither the swipe nor the folding back may count as a tap, which would have opened the task.
  await expect(page).toHaveURL(ADDRESS)

  await swipe(page, title)
  await button(page, '接收').click()
  await agree(page)
  await told(page, '操作成功')
  await expect(row(page, title).getByRole('progressbar')).toBeVisible()

  // Once the task is accepted its buttons are others, so the row is swiped anew; the last one
  // leads to the detail page.
  await swipe(page, title)
  await button(page, '更多操作').click()
  await expect(page).toHaveURL(/detail\?id=task-toConfirm-executor/)
})

test('what a colleague does with a task is seen in its row', async ({ open, openAs }) => {
  const page = await open(ADDRESS)
  const title = '更新官网的产品参数与下载资料'
  await expect(row(page, title)).toContainText('待确认')
  // The second user works on a page of their own. The first page isn't touched after that, so its
  // row can change only by what reaches it from the service.
  const other = await openAs(EXECUTOR, ADDRESS)
  await swipe(other, title)
  await button(other, '接收').click()
  await agree(other)
  await expect(row(page, title).getByRole('progressbar')).toBeVisible()
})

test('back from a task that has changed, the list stands where it was left', async ({ open }) => {
  const page = await open(ADDRESS)
  const title = '完成消防设施年度检测'
  await scrollTo(page, row(page, title))
  // Puts the row in the middle of the screen before its position is measured, well away from the
  // edges, where the list might still move it.
  await row(page, title).evaluate((one) => one.scrollIntoView({ block: 'center' }))
  const { y } = (await row(page, title).boundingBox())!
  await button(page, title).click()
  await shown(page).getByText('关注', { exact: true }).first().click()
  await told(page, '已关注')
  await page.goBack()
  await expect(row(page, title).getByRole('img', { name: '已关注' })).toBeVisible()
  // With 0 digits the two positions may differ by less than half a pixel. The row must have taken
  // on its new mark without the list jumping.
  expect((await row(page, title).boundingBox())!.y).toBeCloseTo(y, 0)
})

test("the workbench's tile shows the tasks that the user owns", async ({ open }) => {
  const page = await open()
  await shown(page).getByText('执行工作').click()
  await expect(button(page, '我负责的')).toBeVisible()
  await expect(row(page, '审阅年度战略合作协议')).toBeVisible()
  // This task belongs to somebody else and stands in the unfiltered list, so its absence shows
  // that the tile has set the class.
  await expect(row(page, '更新官网的产品参数')).toHaveCount(0)
})

test('without network the list stays, and goes on when the user asks again', async ({ open }) => {
  const page = await open(ADDRESS)
  const search = page.getByPlaceholder('请输入关键字搜索')
  const found = row(page, '制定下半年的人才引进计划')
  await search.fill('人才')
  await expect(shown(page).getByRole('article')).toHaveCount(1) // a long list goes on by itself, scrolled to its end
  // Cut off only after the first search has come to rest, so that the next keyword is the one that
  // fails.
  await page.route('**/taskInfo/list', (route) => route.abort())
  await search.fill('测试')
  await told(page, '加载失败，请下拉重试')
  // The row still belongs to the earlier keyword: a failed search leaves the old result in place.
  await expect(found).toBeVisible()
  await page.unrouteAll()
  // The button asks again with the keyword now in the field, so the row it brings matches "测试" and
  // not "人才".
  await button(page, '加载失败，点击重试').click()
  await expect(row(page, '支付页回归测试')).toBeVisible()
})

test('a new company is offered its adviser once, until it closes the offer', async ({ open, page }) => {
  // Sets the one flag that makes the offer appear and leaves the rest of the profile as the
  // service gave it.
  await page.route('**/getProfile', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, showPreSalesService: true } } })
  })
  // An image that the app itself serves takes the place of the code, so the test needs nothing
  // from outside.
  const data = { qrCodeUrl: '/favicon.svg', weWorkUrl: 'https://work.demo.localhost' }
  await page.route('**/preSalesService', (route) => route.fulfill({ json: { statusCode: 100, msg: '', data } }))
  await open(ADDRESS)
  await expect(page.getByRole('img', { name: '售前顾问的二维码' })).toBeVisible()
  await button(page, '关闭').click()
  await expect(page.getByRole('img', { name: '售前顾问的二维码' })).toBeHidden()
})
