/*
 * Feeds texts to a rich text view through the HTML field of its gallery page and checks what
 * becomes of diagrams, pictures, links and copied content. The drawing service is stubbed before
 * the page opens, because the page's own first text already asks for a drawing. Answers are
 * matched to diagrams by position, and an answer that comes too late must not be shown.
 */
import { copiedFrom, expect, test } from '../../tests/app'

const ADDRESS = '/gallery/richText'
const DRAWING = '/api/comm/res/show?id=00000003-0000-4000-8000-000000000001'
const diagrams = (...sources: string[]) => sources.map((one) => `<div class="markdown-mermaid">${one}</div>`).join('')

test('diagrams become pictures; one without a picture stays its source', async ({ open, page }) => {
  const asked: string[] = []
  await page.route('**/comm/res/mermaidImages', (route) => {
    asked.push(new URLSearchParams(route.request().postData() ?? '').get('content') ?? '')
    return route.fulfill({ json: { statusCode: 100, msg: '', data: [DRAWING, '/api/nothing.png'] } })
  })
  await open(ADDRESS)
  const pictures = page.getByAltText('Mermaid 图表')
  await expect(pictures).toHaveCount(1)
  // The stub returns two addresses for these four. The empty diagram takes none, A-->B gets the
  // drawing, broken gets an address that yields no picture, and missing gets nothing: one picture
  // and three sources.
  const html = diagrams('', 'A--&gt;B', 'broken', 'missing')
  await page.getByLabel('HTML').fill(html)
  await expect(page.getByText('broken', { exact: false }).first()).toBeVisible()
  await expect(pictures).toHaveCount(1)
  const sources = page.getByText('Mermaid 图表源码')
  await expect(sources).toHaveText([/：\n$/, /：\nbroken$/, /：\nmissing$/])
  await page.getByLabel('HTML').fill(`<p>前言</p>${html}`)
  await expect(page.getByRole('paragraph').filter({ hasText: '前言' })).toBeVisible()
  await expect(pictures).toHaveCount(1)
  // The first request belongs to the page's own text. After it there is just one, holding the
  // diagrams alone: putting a paragraph in front of unchanged diagrams asks for nothing new.
  expect(asked.slice(1)).toEqual([html])
})

test('the drawing of a text that has changed since is dropped', async ({ open, page }) => {
  await page.clock.install()
  let answerFirst = () => {}
  const first = new Promise<void>((done) => {
    answerFirst = done
  })
  let count = 0
  await page.route('**/comm/res/mermaidImages', async (route) => {
    // Only the first answer carries a drawing, so a picture at the end could come from nowhere but
    // the outdated request.
    const data = ++count === 1 ? [DRAWING] : ['']
    if (count === 1) await first
    await route.fulfill({ json: { statusCode: 100, msg: '', data } })
  })
  await open(ADDRESS)
  // The wait begins before the clock moves, or the request could be gone before anyone listens.
  const sent = page.waitForRequest('**/comm/res/mermaidImages')
  await page.clock.runFor(300)
  await sent
  await page.getByLabel('HTML').fill(diagrams('new'))
  const answered = page.waitForResponse('**/comm/res/mermaidImages')
  answerFirst()
  await answered
  await expect(page.getByText('new')).toBeVisible()
  await expect(page.getByAltText('Mermaid 图表')).toHaveCount(0)
})

test('two quick taps open the pictures at the tapped one; a link stays in the app', async ({ open, page }) => {
  await open(ADDRESS)
  const picture = page.getByAltText('现场二')
  const counter = page.getByText('2 / 2')
  // The page's time is set by hand, so the gap between taps doesn't depend on the speed of the
  // machine. 1000 and 1301 lie 301 ms apart and open nothing; 1301 and 1601 lie 300 ms apart and
  // count as a pair.
  const tapAt = async (time: number) => {
    await page.clock.setFixedTime(time)
    await picture.tap()
  }
  await tapAt(1000)
  await tapAt(1301)
  await expect(counter).toHaveCount(0)
  await tapAt(1601)
  await expect(counter).toBeVisible()
  await page.goBack()
  await expect(counter).toHaveCount(0)
  await page.getByRole('link', { name: '检查办法' }).tap()
  await expect(page).toHaveURL(/pagesA\/webView/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByTestId('told')).toContainText('https://example.com/safety')
})

test('a copied text takes no token along, and a part of a picture is a link like others', async ({ open, page }) => {
  await open(ADDRESS)
  await expect(page.getByAltText('现场二')).toHaveAttribute('src', /token=/)
  const copied = await copiedFrom(page.locator('.rich-text'))
  expect(copied).toMatch(/<img [^>]*alt="现场二"/)
  expect(copied).not.toContain('token=')

  // A default area covers the whole picture, so a click at its centre lands on the link.
  const area = '<map name="m"><area shape="default" href="https://example.com/map"></map>'
  await page.getByLabel('HTML').fill(`<img alt="地图" width="200" height="100" usemap="#m" src="${DRAWING}">${area}`)
  await page.getByAltText('地图').click({ force: true }) // the area lies over it
  await expect(page).toHaveURL(/pagesA\/webView/)
})
