/*
 * These browser tests drive the workbench page of the running app and compare what it shows with
 * what the service holds. The helpers find tabs and tiles by their visible names, hand over a task
 * through the API, or pull the page down by raw touch events. Where a test needs an answer the
 * demo data doesn't give, it puts a route in front of the service before the page opens, because
 * the workbench asks as soon as it starts. Expected numbers are mostly a value read from the page
 * first plus a known change.
 */
import { createHash } from 'node:crypto'
import { people } from '../../../demo/company'
import { expect, type Page, test } from '../../../tests/app'

const tab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name })
const tile = (page: Page, name: string) =>
  page.getByRole('region', { name: '快捷操作入口' }).getByRole('button', { name })
/**
 * The tile's text begins with its count, so parseInt reads the leading digits and drops the name:
 * "3 待确认" gives 3. A tile without a number in front gives NaN.
 */
const countOn = async (page: Page, name: string) => Number.parseInt(await tile(page, name).innerText(), 10)

/** A colleague hands a task over to somebody, on another phone. */
async function handOver(page: Page, title: string, executorId: string) {
  // The colleague signs in by request alone, and the token of that answer goes into the header of
  // the next request. The open page keeps its own user, so the new task reaches it from outside.
  const form = { u: '13800000005', p: createHash('md5').update('123456').digest('hex'), isCodeLogin: 'false' }
  const login = await page.request.post('/api/user/account/login', { form })
  const { token } = (await login.json()).data
  const task = { title, priority: 3, score: 10, 'exeIds[0]': executorId, closingTime: '2030-01-01 18:00' }
  const answer = await page.request.post('/api/task/taskInfo/add', { headers: { token }, form: task })
  expect((await answer.json()).statusCode).toBe(100)
}

async function pullDown(page: Page) {
  const phone = await page.context().newCDPSession(page)
  // The finger goes down at y 200 and moves by way of 210 and 300 to 400, a pull of 200 pixels
  // straight down. The end of the touch is sent apart, with no points left on the screen.
  for (const y of [200, 210, 300, 400])
    await phone.send('Input.dispatchTouchEvent', {
      type: y === 200 ? 'touchStart' : 'touchMove',
      touchPoints: [{ x: 200, y }],
    })
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('what waits is counted, and counted again while one looks', async ({ open }) => {
  const page = await open()
  // Read before the task is handed over, as the test expects exactly one more. Nothing reloads the
  // page afterwards: the tile has to change by itself while the assertion keeps polling.
  const waits = await countOn(page, '待确认')
  await handOver(page, '核对展台的电源', people[0]!.id)
  await expect(tile(page, '待确认')).toContainText(String(waits + 1))
  await expect(tab(page, '任务')).toContainText(/\d/)
})

test('the tiles lead on: to the own tasks on their tab, and to a report once there is a template', async ({
  open,
  page,
}) => {
  // An empty list of templates makes the tile answer with a dialog instead of opening a report.
  const data: object[] = []
  await page.route('**/report/template/usingList', (route) => route.fulfill({ json: { statusCode: 100, data } }))
  await open()
  await tile(page, '写汇报').click()
  await expect(page.getByRole('dialog')).toContainText('您暂时没有可用的汇报模板！')
  await page.getByRole('dialog').getByRole('button').click()
  await tile(page, '执行工作').click()
  await expect(page.getByRole('heading', { name: '任务管理' })).toBeVisible()
  await expect(page.getByText('我负责的')).toBeVisible()
})

test('after five minutes away everything is asked for again, before that what changes often, and the points', async ({
  page,
  open,
}) => {
  // The clock has to be installed before the page opens, so that the page's timers and its Date
  // both run on it and the minutes away can be skipped.
  await page.clock.install()
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname.split('/').at(-1) ?? ''))
  await open()
  await expect(tile(page, '待确认')).toBeVisible()
  async function leaveFor(time: string) {
    await tab(page, '消息').click()
    await expect(page.getByRole('heading', { name: '消息' })).toBeVisible()
    await page.clock.fastForward(time)
    // Emptied after the time away and before the return, so that the list holds just what coming
    // back to the workbench asks for.
    asked.length = 0
    await tab(page, '工作台').click()
    await expect.poll(() => asked).toContain('GetIconButtonList')
    // A full refresh puts some of its questions off by 500 ms. Running the clock for 600 ms lets
    // them go out, without which the check that one is missing would prove nothing.
    await page.clock.runFor(600)
  }
  // 290 seconds stay below the workbench's limit of 300000 ms, so it only catches up; the 310
  // seconds further down pass it and bring the full refresh.
  await leaveFor('04:50')
  expect(asked).toContain('getProfile')
  expect(asked).not.toContain('myExecuteInfo')
  await leaveFor('05:10')
  expect(asked).toEqual(expect.arrayContaining(['waitList', 'AddBuryingPoint', 'myExecuteInfo']))
})

test('without network the page says so, and a pull brings everything', async ({ page, open }) => {
  const paths = '**/user/userManage/{GetIconButtonList,WeekTaskReview,WeekScoreReview}'
  // Three of the workbench's questions fail as if there were no network. The routes must be gone
  // again before the pull, or the second attempt would fail like the first.
  await page.route(paths, (route) => route.abort())
  await open()
  const week = page.getByRole('region', { name: '本周任务回顾' })
  await expect(week).toContainText('加载失败，下拉可重试')
  await page.unroute(paths)
  await pullDown(page)
  await expect(week.getByRole('button', { name: /^周一：已完成/ })).toBeVisible()
  await expect(tile(page, '待确认')).toBeVisible()
})

test('points that the user has just received stand on the card after a pull', async ({ open }) => {
  const page = await open()
  const points = page.getByRole('region', { name: '我的等级' }).locator('.bar')
  const before = Number(await points.innerText())
  // The app keeps its token as JSON, so it is parsed before it can serve as a header.
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('app_token') ?? ''))
  const confirm = (id: string) => page.request.post('/api/score/apply/confirm', { headers: { token }, form: { id } })
  // The points are confirmed past the page, which therefore still shows the old sum until the
  // pull. The expected total rests on this entry being worth 8 points in the demo data.
  expect((await (await confirm('apply-6')).json()).statusCode).toBe(100)
  await pullDown(page)
  await expect(points).toHaveText(String(before + 8))
})

test.describe('a report that has been appraised', () => {
  test.use({ phone: '13800000003' }) // its author

  test('brings points that stand on the card once they are confirmed', async ({ open, page }) => {
    // The real answer is fetched and passed on with its rows of type 1 alone, so that no other
    // kind of confirmation reaches the page.
    await page.route('**/getConfirmWork', async (route) => {
      const answer = await (await route.fetch()).json()
      const data = answer.data.filter(({ type }: { type: number }) => type === 1)
      await route.fulfill({ json: { ...answer, data } })
    })
    await open()
    const points = page.locator('.user-card .bar b')
    const before = Number(await points.innerText())
    await page.getByRole('button', { name: '确认汇报收获5贡献' }).click()
    await expect(points).toHaveText(String(before + 5))
  })
})

test('the menu of new things offers what the company uses, and closes by the back', async ({ page, open }) => {
  // Changes nothing but appList in the real profile, so the rest of the page works with the usual
  // user. With these two entries the menu has to show three items and no others.
  await page.route('**/user/userManage/getProfile', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, appList: ['App_Task', 'App_Note'] } } })
  })
  await open()
  await page.getByRole('button', { name: '新建', exact: true }).click()
  const entries = page.getByRole('main').getByRole('listitem')
  await expect(entries).toHaveText(['便签', '便签包', '任务'])
  await page.goBack()
  await expect(entries).toHaveCount(0)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('an update that the company demands stays until it is accepted, and says when it fails', async ({
  page,
  open,
}) => {
  const data = { isUpdate: true, isForce: true, url: 'https://downloads.example/app.apk', record: '更快了' }
  await page.route('**/comm/comm/appUpdate', (route) => route.fulfill({ json: { statusCode: 100, data } }))
  await open()
  const offer = page.getByRole('dialog', { name: '发现新版本' })
  await expect(offer).toContainText('更快了')
  // Going back must not close a forced offer: the click that follows finds its button only if the
  // dialog is still there.
  await page.goBack()
  await offer.getByRole('button', { name: '立即更新' }).click()
  await expect(page.getByRole('alert')).toHaveText('下载失败！') // a browser can't install it
  await expect(offer).toBeHidden()
})

test('the launch screen stays until a slow service has said who the user is', async ({ page, open }) => {
  // The promise's function runs at once, so give already holds the real resolver when the route is
  // set up. The profile then waits until the test calls it, which keeps the launch screen up for
  // as long as the checks need.
  let give = () => {}
  const known = new Promise<void>((done) => {
    give = done
  })
  await page.route('**/user/userManage/getProfile', async (route) => {
    await known
    await route.continue()
  })
  await open()
  await expect(page.getByText('加载中...')).toBeVisible()
  await expect(page.getByText('正在启动')).toBeVisible()
  give()
  await expect(tile(page, '待确认')).toBeVisible()
  await expect(page.getByText('正在启动')).toBeHidden()
})

test('a sign-in that has ended leads to the sign-in page', async ({ page, open }) => {
  // The script runs before the app's own code, so the app starts with this token already stored.
  // The inner quotes make it valid JSON, as the app expects.
  await page.addInitScript(() => localStorage.setItem('app_token', '"old"'))
  await open()
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveText('登录已失效，请重新登录')
})
