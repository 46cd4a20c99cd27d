/*
 * Covers the message lists, single messages and the bulletins as a user sees them: paging, read
 * marks, likes and attachments. Refusals are staged by answering single requests in the browser,
 * while other requests go through to the service. The tests therefore lean on its sample messages,
 * whose titles they look for.
 */
import { expect, type Page, test } from '../../../tests/app'

const messages = (page: Page) => page.getByRole('article')
/**
 * The end is simply a million pixels down, which the browser limits to the real height.
 */
const scroll = (page: Page, to: 'start' | 'end') =>
  page.getByRole('main').evaluate((box, top) => box.scrollTo(0, top), to === 'end' ? 1e6 : 0)
const COMPANY = '/pagesTeam/notice/notice?type=5&title=公司通知'

test('messages stand under their day; a page that fails is asked for again on scrolling', async ({ open, page }) => {
  let failing = true
  // Only the second page fails. The flag is read at each request, so changing it mends the service
  // without touching the route.
  await page.route('**/message/notice/getNoticeList', (route) =>
    failing && route.request().postData()?.includes('page=2')
      ? route.fulfill({ json: { statusCode: 101, msg: '服务繁忙' } })
      : route.fallback(),
  )
  await open(COMPANY)
  await expect(page.getByRole('heading')).toHaveText(['公司通知', '今日', '昨日', '更早'])
  await scroll(page, 'end')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  failing = false
  // The list already stands at its end, where scrolling there again would move nothing; it has to
  // leave before it can arrive once more.
  await scroll(page, 'start')
  await expect(page.getByRole('heading', { name: '今日' })).toBeInViewport()
  await scroll(page, 'end')
  await expect(page.getByText('食堂本周起提供低脂套餐')).toBeVisible()
})

test('a message whose mark is refused opens all the same and stays unread', async ({ open, page }) => {
  await page.route('**/message/notice/read', (route) =>
    route.fulfill({ json: { statusCode: 101, msg: '消息已被撤回' } }),
  )
  await open(COMPANY)
  await messages(page).first().getByRole('button', { name: '消防演练' }).click()
  await expect(page.getByRole('alert')).toHaveText('消息已被撤回')
  await expect(page.getByText('在南门广场按部门集合点名')).toBeVisible()
  await page.goBack()
  // Opening went ahead, but the refused mark must not make the message look read.
  await expect(page.getByLabel('未读')).toBeVisible()
})

test('a like counts at once and is found among the liked messages, until it is withdrawn there', async ({ open }) => {
  const page = await open(COMPANY)
  const like = messages(page).filter({ hasText: '消防演练' }).getByRole('button', { name: '点赞' })
  const before = Number(await like.innerText())
  await expect(like).toHaveAttribute('aria-pressed', 'false')
  await like.click()
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await expect(like).toHaveText(String(before + 1))
  await expect(page.getByRole('heading', { name: '公司通知' })).toBeVisible()

  await page.goto('/pagesTeam/notice/notice?type=8&title=我点赞的')
  // The locator is looked up afresh on each use, so here it means the button in the list of liked
  // messages. Taking the like back removes that message, hence the count of zero below.
  await like.click()
  await expect(page.getByRole('alert')).toHaveText('已取消点赞')
  await expect(like).toHaveCount(0)
  await expect(messages(page).first()).toBeVisible()
})

test('who likes a record is shown with it', async ({ open }) => {
  const page = await open('/pagesTeam/notice/notice?type=9&title=点赞我的')
  await expect(page.getByRole('button', { name: '点赞' })).toHaveCount(0)
  await page.getByRole('button', { name: '赞了您的贡献' }).click()
  await expect(page.getByText('为新同事讲解代码规范')).toBeVisible()
  await expect(page.getByRole('listitem').filter({ hasText: '李思涵' })).toBeVisible()
})

test('a notice’s picture opens in full size, though only its name says that it is one', async ({ open, page }) => {
  const file = {
    id: 'file-1',
    fileName: '展台.png',
    thumbnail: '/api/comm/res/show?id=1&min=1',
    url: '/api/comm/res/show?id=1',
  }
  await page.route('**/message/notice/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, attachmentList: [file] } } })
  })
  await open('/pagesTeam/notice/textDetail?id=publication-1')
  // Waits from before the tap, or the request could slip past. Neither address in the file has
  // min=0, so only the full-size view can ask for it.
  const pictures = page.waitForRequest(/res\/show.*min=0/)
  await page.getByRole('button', { name: '展台' }).click()
  await pictures
})

test('bulletins come page by page; what takes points away looks like it', async ({ open }) => {
  const page = await open('/pagesTeam/notice/publicNotice')
  // Colours are compared with one another, not with fixed values, so a change of theme breaks
  // nothing. A score of 0 counts as not taking away.
  const colour = (score: string) =>
    page.getByText(score, { exact: true }).evaluate((one) => getComputedStyle(one).color)
  const added = await colour('+20')
  expect(await colour('-5')).not.toBe(added)
  await scroll(page, 'end')
  await expect(page.getByRole('button', { name: '整理并共享前端组件使用说明' })).toBeVisible()
  expect(await colour('0')).toBe(added)
})
