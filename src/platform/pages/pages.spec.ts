/*
 * Drives the page stack in a browser by taps, the browser's back and reloads, and judges it by
 * what the user sees: title, buttons, messages and log. Most tests start at `ADDRESS`, whose rows
 * open, replace, question or restart pages, while `title` and `row` look only inside
 * `shown(page)`. Some tests delay or cut off a page's code to reach the states between opening and
 * drawing. The last group allows motion, as the slide brings timing of its own.
 */
import { button, expect, type Page, placeOf, shown, test } from '../../../tests/app'

const ADDRESS = '/gallery/window'
const title = (page: Page) => shown(page).locator('h1')
const row = (page: Page, text: string) => shown(page).getByText(text, { exact: true })

test('going on, back and on again: a page stays as it was left', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '第20行').scrollIntoViewIfNeeded()
  const before = await row(page, '第20行').boundingBox()
  // Sent straight to the row, because `click` would first scroll it into view and so move the
  // position just measured.
  await row(page, '打开下一页').dispatchEvent('click')
  await expect(title(page)).toHaveText('第2页')
  await row(page, '打开下一页').click()
  await expect(title(page)).toHaveText('第3页')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(title(page)).toHaveText('第2页')
  // Page 2 was shown when it opened, hidden when page 3 covered it, and shown again when page 3
  // closed.
  await expect(page.getByTestId('log')).toHaveText('显示，隐藏，显示')
  await page.goBack()
  await expect(title(page)).toHaveText('第1页')
  await expect.poll(() => row(page, '第20行').boundingBox()).toEqual(before)
})

test('a double tap opens one page; a page that does not exist yet says so and stays', async ({ open }) => {
  const page = await open(ADDRESS)
  // Both clicks fall into one task of the browser, so the second finds the first one's key still
  // in `changing`, and `once` returns the promise already running.
  await row(page, '打开下一页').evaluate((cell: HTMLElement) => {
    cell.click()
    cell.click()
  })
  await expect(title(page)).toHaveText('第2页')
  await row(page, '替换为下一页').evaluate((cell: HTMLElement) => {
    cell.click()
    cell.click()
  })
  await expect(title(page)).toHaveText('第3页')
  await page.getByRole('button', { name: '返回' }).click()
  // Page 3 took page 2's place, which left pages 1 and 3 in the stack, so a single back leads to
  // page 1.
  await expect(title(page)).toHaveText('第1页')
  await row(page, '未完成的页面').click()
  await expect(page.getByRole('alert')).toHaveText('该功能正在建设中')
  await expect(title(page)).toHaveText('第1页')
})

test('only the page that asked gets the answer', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '向下一页提问').click()
  await expect(title(page)).toHaveText('第2页')
  await row(page, '向下一页提问').click()
  await expect(title(page)).toHaveText('第3页')
  // As page 3 closes, `change` calls its `left` with the answer. That resolves the `ask` of page
  // 2; the one of page 1 still waits for page 2 to close.
  await row(page, '回答并关闭').click()
  await expect(page.getByTestId('log')).toContainText('回答：来自第3页')
  await page.getByRole('button', { name: '返回' }).click()
  // Page 2 received an answer but gave none itself, so the `ask` of page 1 resolves to undefined.
  await expect(page.getByTestId('log')).toContainText('回答：无')
})

test('typed text holds the way back until the user agrees', async ({ open }) => {
  // The name holds characters with a meaning in a query, such as & and =, which must come through
  // as plain text.
  const page = await open(`${ADDRESS}?name=${encodeURIComponent('A&b=1+1 %')}`)
  await expect(title(page)).toHaveText('A&b=1+1 %')
  await page.getByLabel('内容').fill('草稿')
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page.getByLabel('内容')).toHaveValue('草稿')
  // The guard entry was pushed again at the first back, so this one reaches `userBack` as well.
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('navigation')).toBeVisible() // the workbench lies beneath a linked page
})

test('a reload keeps the page, a restart drops the others, the first page asks whether to quit', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '替换为下一页').click()
  await expect(title(page)).toHaveText('第2页')
  // `showAddress` has written page 2's address into the history entry, so the reload starts there
  // and not on page 1.
  await page.reload()
  await expect(title(page)).toHaveText('第2页')
  await row(page, '重新开始').click()
  await expect(title(page)).toHaveText('重启')
  await expect(page.getByRole('button', { name: '返回' })).toHaveCount(0)
  // With one page left, `isFirst` is true, and `userBack` calls `onFirstBack` instead of closing
  // the page.
  await page.goBack()
  await expect(page.getByText('您确定要退出应用吗？')).toBeVisible()
  await page.goBack() // back means the question now
  await expect(page.getByText('您确定要退出应用吗？')).toBeHidden()
  await page.getByRole('button', { name: '编辑' }).click()
  await expect(page.getByTestId('log')).toContainText('按钮0')
})

test('a page stands before its code is there; without network it says so, and can be left or loaded again', async ({
  open,
  context,
}) => {
  const page = await open(ADDRESS)
  const again = page.getByRole('button', { name: '加载失败，点击重试' })
  // The first page must be drawn before the network goes, as its own code needs the network too.
  await row(page, '另一个页面').waitFor()
  await context.setOffline(true)
  await row(page, '另一个页面').click()
  await expect(again).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(title(page)).toHaveText('第1页')
  // Opening makes a new page that asks for its code afresh, so the failure shows again while the
  // network is off.
  await row(page, '另一个页面').click()
  await expect(again).toBeVisible()
  await context.setOffline(false)
  await again.click()
  await expect(page.getByRole('img').first()).toBeVisible()
})

/** Some browsers never ask again for code that has failed to come, until the whole app is loaded anew. */
async function loseCode(page: Page, name: string) {
  // Counting begins before `open`: the app's first load makes this 1, and the code is aborted. The
  // reload by `startAnew` makes it 2, and the code goes through.
  let loads = 0
  page.on('request', (request) => request.isNavigationRequest() && loads++)
  const code = new RegExp(`/${name}\\b.*(js|vue)$`)
  await page.route(code, (route) => (loads > 1 ? route.continue() : route.abort()))
}

test('a page whose code was lost comes with the app, and with the pages beneath it', async ({ page, open }) => {
  await loseCode(page, 'charts')
  await open(ADDRESS)
  await row(page, '打开下一页').click()
  await expect(title(page)).toHaveText('第2页')
  await row(page, '另一个页面').click()
  await button(page, '加载失败，点击重试').click()
  await expect(shown(page).getByRole('img').first()).toBeVisible()
  // The stack was page 1, page 2, charts. `startAnew` reverses it: charts becomes the address, and
  // `beneath` holds page 2, then page 1. `startPages` puts each at the bottom in turn, which
  // restores the order.
  for (const beneath of ['第2页', '第1页']) {
    await button(page, '返回').click()
    await expect(title(page)).toHaveText(beneath)
  }
})

test('where it was handed something, the page beneath comes', async ({ page, open }) => {
  await loseCode(page, 'person')
  await open('/gallery/form')
  // The page opened here was given a value or must answer, so `startAnew` leaves it out and
  // reloads the form's address.
  await shown(page).getByText('请选择负责人').click()
  await button(page, '加载失败，点击重试').click()
  await expect(shown(page).getByPlaceholder('请输入活动名称')).toBeVisible()
})

test('a tap on the title bar counts, though the page’s code has yet to come', async ({ open, context }) => {
  let arrive = () => {}
  const arrival = new Promise<void>((done) => (arrive = done))
  await context.route(/\/section\b.*(js|vue)$/, async (route) => {
    await arrival
    await route.continue()
  })
  const page = await open('/pagesNote/section?type=1&id=note-bag-2')
  // No hook exists yet, so `pressTitleButton` keeps the index in `pressed`, and `onTitleButton`
  // picks it up on mounting. The code may therefore arrive only after this tap.
  await page.getByRole('button', { name: '菜单' }).click()
  arrive()
  await expect(page.getByText('操作记录')).toBeVisible()
})

test('a page that can not be drawn holds nobody, and can be drawn again', async ({ open }) => {
  const page = await open(ADDRESS)
  page.removeAllListeners('request') // the faults that follow are meant to be
  await row(page, '出错的页面').click()
  await expect(page.getByRole('button', { name: '加载失败，点击重试' })).toBeVisible()
  await page.goBack()
  await expect(title(page)).toHaveText('第1页')
  // Each opening has its own `content`, so the earlier failure doesn't carry over.
  await row(page, '出错的页面').click()
  await expect(page.getByText('共2项')).toBeVisible()
})

test('back takes away what covers a page, and the page with it', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '打开下一页').click()
  await row(page, '等待服务').click()
  await expect(page.getByRole('status')).toHaveText('请稍候...')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(title(page)).toHaveText('第1页')
  await expect(page.getByRole('status')).toBeHidden()
})

test.describe('with motion', () => {
  // Under reduced motion `change` sets `motion` to "none" and leaves `leavesUntil` alone, so
  // nothing would slide.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })
  /** No page moves any more. */
  const stands = (page: Page) =>
    page.waitForFunction(() => document.getAnimations().every(({ playState }) => playState !== 'running'))

  test('a nervous finger opens one page, and nothing on it', async ({ open }) => {
    const page = await open(ADDRESS)
    const { x, y } = await placeOf(row(page, '打开下一页'))
    await page.evaluate(
      async ([x, y]) => {
        // Looks up the element anew at each tap, so the taps hit whatever has slid under the
        // finger, not the row itself.
        const tap = () => (document.elementFromPoint(x!, y!) as HTMLElement).click()
        tap()
        // Without this wait the loop below could find no animation yet and end before its first
        // tap.
        while (!document.getAnimations().length) await new Promise(requestAnimationFrame)
        while (document.getAnimations().length) {
          tap()
          await new Promise(requestAnimationFrame)
        }
      },
      [x + 40, y + 10],
    )
    await stands(page)
    await expect(title(page)).toHaveText('第2页')
  })

  test('a back means the page that is still sliding in', async ({ open }) => {
    const page = await open(ADDRESS)
    await row(page, '打开下一页').evaluate(async (cell: HTMLElement) => {
      cell.click()
      while (!document.getAnimations().length) await new Promise(requestAnimationFrame)
      // Called inside the browser, in the very frame where the slide is found, as a back sent from
      // the test might come after its end.
      history.back()
    })
    await expect(title(page)).toHaveText('第1页')
    await stands(page)
    await expect(page.locator('.page-box:not(.away)')).toHaveCount(1)
  })

  test('a double tap on back closes one page', async ({ open }) => {
    const page = await open(ADDRESS)
    for (const next of ['第2页', '第3页']) {
      await row(page, '打开下一页').click()
      await expect(title(page)).toHaveText(next)
      await stands(page)
    }
    // The first tap sets `leavesUntil` 300 ms ahead. The second follows one frame later, about 16
    // ms at 60 Hz, so `userBack` ignores it.
    await page.evaluate(async () => {
      for (let taps = 0; taps < 2; taps++) {
        ;(document.elementFromPoint(20, 20) as HTMLElement).click()
        await new Promise(requestAnimationFrame)
      }
    })
    await expect(title(page)).toHaveText('第2页')
    await stands(page)
    // Checked once more after the slide, in case a second page closes late.
    await expect(title(page)).toHaveText('第2页')
  })
})
