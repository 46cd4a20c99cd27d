/*
 * Drives the ranking pages in a browser and checks what they do when answers are lost, late or
 * refused. Routes stand in for the service where a test needs such an answer, and the helpers
 * choose a category or period as a user would. Several tests hold an answer back to fix the order
 * of events, so the order of their steps matters.
 */
import { button, expect, loseAnswer, type Page, scrollTo, shown, test, told } from '../../tests/app'

const card = (page: Page, name: string) => shown(page).getByRole('region', { name, exact: true })
/**
 * Works from the category 个人贡献排行榜, as it finds the button by that name.
 */
async function chooseCategory(page: Page, name: string) {
  await button(page, '个人贡献排行榜').click()
  await page.getByRole('option', { name }).click()
}
/**
 * `present` must be the period now shown, since the button is found by it. Several cards may have
 * such a button; the first is taken.
 */
async function choosePeriod(page: Page, present: string, wanted: string) {
  await page
    .getByRole('button', { name: `周期：${present}` })
    .first()
    .click()
  await page.locator('.van-picker-column__item').filter({ hasText: wanted }).click()
  await page.getByRole('button', { name: '确认' }).click()
}
/**
 * `more` is spread last and so can replace any of the defaults.
 */
const member = (name: string, more: object = {}) => {
  return { id: name, name, img: '', depName: '', likeCount: 0, liked: false, score: 1, ...more }
}

test('people are liked once a tap, and their card opens after one that failed', async ({ open, page }) => {
  await open('/pagesRank/rank')
  const medals = card(page, '奖章点亮总排行榜')
  const like = medals.getByRole('button', { name: /^赞/ }).first()
  const before = Number(await like.innerText())
  // The member may be liked already, in which case a tap takes the like away. From 3 and not
  // pressed, the double tap must give 4, not 3 or 5, and the next tap 3 again.
  const change = (await like.getAttribute('aria-pressed')) === 'true' ? -1 : 1
  await like.dblclick()
  await expect(like).toHaveText(String(before + change))
  await loseAnswer(page, '**/rank/liked')
  await like.click()
  await expect(like).toHaveText(String(before)) // it has counted

  await page.route('**/getBaseInfo', (route) => route.fulfill({ json: { statusCode: 101, msg: '该成员已离职' } }))
  const first = medals.getByRole('button', { name: '第1名' })
  await first.click()
  await told(page, '该成员已离职')
  // With the route gone the same tap succeeds, which shows that the failure hasn't blocked the
  // button.
  await page.unroute('**/getBaseInfo')
  await first.click()
  await expect(page.getByRole('dialog')).toContainText('奖章点亮')
  // Going back closes the card but stays on the ranking, as the last line checks.
  await page.goBack()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(first).toBeVisible()
})

test('an answer for an earlier period doesn’t take the place of the present one', async ({ open, page }) => {
  let answerWeek = () => {}
  await page.route('**/depTotalRank', async (route) => {
    // 2017-1-1 is where the all-time period begins, so a request without it is taken for the
    // week's.
    const isWeek = !route.request().postData()?.includes('2017-1-1')
    if (isWeek)
      await new Promise<void>((done) => {
        // Keeps the week's answer waiting until the test calls this, after the all-time one has
        // been shown.
        answerWeek = done
      })
    const list = [{ depName: isWeek ? '本周第一' : '历年第一', efficiencyRate: 5 }]
    await route.fulfill({ json: { statusCode: 100, msg: '', data: { list } } })
  })
  await open('/pagesRank/rank')
  await chooseCategory(page, '部门排行榜')
  await choosePeriod(page, '本周排行', '总排行')
  const chart = card(page, '部门人效')
  await expect(chart).toContainText('历年第一')
  // Waiting begins before the release, or the response could slip by unnoticed.
  const late = page.waitForResponse('**/depTotalRank')
  answerWeek()
  await late
  await expect(chart).not.toContainText('本周第一')
})

test('a medal has a period and a department of its own', async ({ open, page }) => {
  await open('/pagesRank/rank')
  await chooseCategory(page, '奖章排行榜')
  const [medal, other] = [card(page, '勤勉之星'), card(page, '全能先锋')]
  // The other card's text is kept to prove that choosing a department for one medal leaves it as
  // it was.
  const people = await other.innerText()
  await medal.getByRole('button', { name: '部门：' }).click()
  await shown(page).getByRole('radio', { name: '市场部' }).check()
  await button(page, '确定').click()
  await expect(medal).toContainText('董明哲市场部')
  await expect(medal).not.toContainText('总经办')
  expect(await other.innerText()).toBe(people)
  await other.getByRole('button', { name: '部门：' }).click()
  await expect(shown(page).getByRole('radio', { name: '市场部' })).toBeChecked() // as chosen last
})

test('a custom ranking keeps its rows when a page fails, and is computed anew for another period', async ({
  open,
  page,
}) => {
  const asked: Record<string, string>[] = []
  let failing = true
  let waiting = false
  await page.route('**/rank/custom/more', async (route) => {
    const form = Object.fromEntries(new URLSearchParams(route.request().postData() ?? ''))
    asked.push(form)
    // Left without an answer on purpose: the request stays pending, yet it has been noted in
    // `asked`.
    if (waiting) return
    const offset = Number(form.offset)
    // Numbered through from the offset: 20 gives 成员21 to 成员40.
    const rows = Array.from({ length: 20 }, (_, at) => member(`成员${offset + at + 1}`))
    if (offset && failing) return route.fulfill({ json: { statusCode: 101, msg: '服务繁忙' } })
    const item = { id: 'item', name: '服务之星', itemType: 1, sortType: 2, data: rows, total: 60 }
    // A first or reset request gets the whole item with a new `itemDataId`, named after the number
    // of requests so far; a further page gets its rows alone.
    const data = form.itemDataId && form.reset !== 'true' ? rows : { ...item, itemDataId: `data-${asked.length}` }
    return route.fulfill({ json: { statusCode: 100, msg: '', data, total: 60 } })
  })
  await open('/pagesRank/CustomMore?id=item')
  await expect(page.getByRole('heading', { name: '服务之星 - 全部排行' })).toBeVisible()
  await expect(shown(page).getByText('1金币').first()).toBeVisible()
  await page.getByRole('main').evaluate((box) => box.scrollTo(0, 1e6))
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(page.getByText('成员20')).toBeVisible()
  failing = false
  // Tapping the message asks for the failed page again.
  await page.getByText('服务繁忙').click()
  await scrollTo(page, page.getByText('成员40'))
  expect(asked.find(({ offset }) => offset === '20')).toMatchObject({
    offset: '20',
    itemDataId: 'data-1',
    reset: 'false',
  })

  await choosePeriod(page, '本月排行', '总排行')
  // A new period starts at offset 0 but hands over the id of the data it had before.
  await expect
    .poll(() => asked.find(({ reset }) => reset === 'true'))
    .toMatchObject({ offset: '0', itemDataId: 'data-1' })
  // Exact, since 成员1 is also the beginning of 成员10 and others.
  await expect(page.getByText('成员1', { exact: true })).toBeVisible()

  // Back to the period that stood there, before the other one was answered.
  waiting = true
  await choosePeriod(page, '总排行', '本周排行')
  await choosePeriod(page, '本周排行', '总排行')
  // Both changes must ask for a reset, though the second returns to the period whose rows were
  // answered last.
  await expect.poll(() => asked.slice(-2).map(({ reset }) => reset)).toEqual(['true', 'true'])
})
