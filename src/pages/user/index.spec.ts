/*
 * Drives the user's own page in a browser: its groups of entries, when it loads them again, how it
 * recovers from a failed load, and the question about a missing password. Requests are intercepted
 * to hold back, change or drop answers, and a fake clock stands in for the minutes spent on
 * another tab.
 */
import { expect, type Page, test } from '../../../tests/app'

test('shows who I am, and every feature behind one tap', async ({ open }) => {
  const page = await open('/pages/user/index')
  await expect(page.getByRole('button', { name: /陈志远.*\d{3}\s*完成任务/ })).toBeVisible()
  for (const [group, entry] of Object.entries({ 任务: '货运', 激励: '成长路线', 统计: '数据中台', 其他: '管理后台' })) {
    const section = page.locator('section').filter({ has: page.getByRole('heading', { name: group, exact: true }) })
    await expect(section.getByRole('button', { name: entry })).toBeVisible()
  }
  await page.getByRole('button', { name: 'AI 助手偏好' }).click()
  await expect(page.getByRole('heading', { name: '写操作确认方式' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: /陈志远/ }).click()
  await expect(page.getByText('退出当前账号')).toBeVisible()
})

/** Pulls the page down, as a finger does. */
const pullDown = (page: Page) =>
  page.locator('.van-pull-refresh__track:visible').evaluate((track) => {
    // Object.entries keeps this order: the finger goes down at 100, moves 300 px lower and is
    // lifted there.
    for (const [type, clientY] of Object.entries({ touchstart: 100, touchmove: 400, touchend: 400 })) {
      const touch = new Touch({ identifier: 1, target: track, clientX: 100, clientY })
      track.dispatchEvent(new TouchEvent(type, { touches: [touch], bubbles: true, cancelable: true }))
    }
  })

test('loads again after five minutes away; the last of two loads counts', async ({ open, page }) => {
  // Installed before the page opens, so that the page measures its time away by the clock that
  // fastForward moves.
  await page.clock.install()
  const answers: (() => Promise<void>)[] = []
  await page.route('**/userManage/menus', (route) => {
    // The name tells which request an answer belongs to: the count is taken before the push, so
    // the first gets Work_Rank, the second Work_Disk, the third Work_Note. Nothing is sent until
    // the test calls the stored function.
    const name = ['Work_Rank', 'Work_Disk', 'Work_Note'][answers.length]
    answers.push(() => route.fulfill({ json: { statusCode: 100, data: [{ name, title: name, icon: '' }] } }))
  })
  const entry = (name: string) => page.getByRole('button', { name })
  await open('/pages/user/index')
  await expect.poll(() => answers.length).toBe(1)
  await answers[0]!()
  await expect(entry('Work_Rank')).toBeVisible()
  const leaveFor = async (seconds: number) => {
    await page.getByRole('button', { name: '工作台' }).click()
    await page.getByText('快捷操作入口').waitFor()
    await page.clock.fastForward(seconds * 1000)
    await page.getByRole('button', { name: '我的', exact: true }).click()
    await expect(page.getByText('完成任务')).toBeVisible()
  }
  // 200 s stay below the five minutes and ask nothing; the 400 s that follow exceed them and bring
  // the second request.
  await leaveFor(200)
  expect(answers).toHaveLength(1)
  await leaveFor(400)
  await expect.poll(() => answers.length).toBe(2)
  // The second request is still unanswered here, so that two loads are under way at once.
  await pullDown(page)
  await expect.poll(() => answers.length).toBe(3)
  await answers[2]!()
  await expect(entry('Work_Note')).toBeVisible()
  // The wait has to begin before the answer is released, or the response could pass unnoticed.
  const late = page.waitForResponse('**/userManage/menus')
  // The older request is answered last. Its Work_Disk must not replace the Work_Note of the newer
  // one.
  await answers[1]!()
  await (await late).finished()
  await page.waitForTimeout(100) // it would have been shown by now
  await expect(entry('Work_Note')).toBeVisible()
  await expect(entry('Work_Disk')).toHaveCount(0)
})

const WAYS = {
  'a tap': (page: Page) => page.getByRole('button', { name: '加载失败，点击重试' }).click(),
  'the next visit': async (page: Page) => {
    await page.getByRole('button', { name: '工作台' }).click()
    await page.getByText('快捷操作入口').waitFor()
    await page.getByRole('button', { name: '我的', exact: true }).click()
  },
}
for (const [way, go] of Object.entries(WAYS))
  test(`a menu that could not be loaded is there after ${way}`, async ({ open, page }) => {
    await page.route('**/userManage/menus', (route) => route.abort())
    await open('/pages/user/index')
    await page.getByText('加载失败').waitFor()
    await page.unrouteAll()
    await go(page)
    await expect(page.getByRole('button', { name: '管理后台' })).toBeVisible()
  })

test('who has no password yet is asked to set one, once at a time', async ({ open, page }) => {
  await page.route('**/userManage/getProfile', async (route) => {
    // The real answer is fetched and a single field changed, so the rest of the profile stays as
    // the service gives it.
    const answer = await (await route.fetch()).json()
    answer.data.isSetPassword = 0
    await route.fulfill({ json: answer })
  })
  await open('/pages/user/index')
  await page.getByText('管理后台').waitFor()
  // One tap has to be enough: a second question stacked behind the first would still be visible.
  await page.getByRole('button', { name: '以后再说' }).click()
  await expect(page.getByText('您尚未设置密码，是否立即设置？')).toBeHidden()
})
