/*
 * Drives the gallery's record page as a user would: a cancellation that is refused and later
 * accepted, edits of single fields, and scrolling and swiping between tabs. Every test opens the
 * page anew, but inside a test the steps build on each other. The switch behind `refuse` decides
 * whether later edits are accepted, so a test that turns it on turns it back before the edits that
 * must succeed.
 */
import { agree, button, expect, type Page, shown, test, told } from '../../tests/app'

/**
 * The label has to match exactly, so a cell whose value merely contains the word isn't taken for
 * the row.
 */
const row = (page: Page, label: string) =>
  shown(page).locator('.field-list .van-cell', { has: page.getByText(label, { exact: true }) })
/**
 * A click flips the switch, so a second call undoes the first.
 */
const refuse = (page: Page) => page.getByRole('switch', { name: '服务拒绝修改' }).click()

test('a record’s buttons follow their table; a reason outlives a refusal, and is given up only on request', async ({
  open,
}) => {
  const page = await open('/gallery/detail')
  await expect(page.getByRole('toolbar').getByRole('button')).toHaveText(['提醒', '通过', '取消活动'])
  await button(page, '通过').click()
  await expect(page.getByRole('dialog')).toContainText('您确定要通过“五月客户开放日”吗？')
  await agree(page)
  await told(page, '已通过')

  await refuse(page)
  await button(page, '取消活动').click()
  // The service refuses changes by now, yet an empty reason gets its own message: it is checked
  // before a refusal can be told.
  await button(page, '确定').click()
  await told(page, '取消的原因不能为空')
  const reason = page.getByPlaceholder('请输入取消的原因')
  await reason.fill('场地临时检修')
  await button(page, '确定').click()
  await told(page, '您没有修改权限')
  // Typed text makes the way back ask first. A second way back closes the question and keeps the
  // text; a third asks again, and agreeing drops the text with its dialog.
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.goBack()
  await expect(reason).toHaveValue('场地临时检修')
  await page.goBack()
  await agree(page)
  await expect(reason).toBeHidden()
  await refuse(page)
  await button(page, '取消活动').click()
  await reason.fill('场地检修')
  await button(page, '确定').click()
  await told(page, '已取消')
  await expect(page.getByText('五月客户开放日')).toBeHidden()
})

test('switches, figures and departments are fields like others', async ({ open }) => {
  const page = await open('/gallery/detail')
  const isPublic = page.getByRole('switch', { name: '对外公开' })
  await refuse(page)
  await isPublic.click()
  await told(page, '您没有修改权限')
  // The refused change must leave the switch on, as it was stored.
  await expect(isPublic).toBeChecked()
  await refuse(page)
  await isPublic.click()
  await expect(isPublic).not.toBeChecked()
  await told(page, '修改成功')

  await row(page, '地点').click()
  await page.getByPlaceholder('请输入地点').fill('三楼展厅')
  await page.keyboard.press('Enter') // a value of one line
  await expect(row(page, '地点')).toContainText('三楼展厅')

  await row(page, '提前通知').click()
  const [days, hours] = await page.getByRole('spinbutton').all()
  await days!.fill('0')
  await hours!.fill('0')
  await button(page, '确定').click()
  await told(page, '至少提前1小时')
  await days!.fill('3')
  // 30 hours aren't cut to 23: the dialog stays open with the figure as it was typed, and 12 in
  // its place gives 3天12小时.
  await hours!.fill('30')
  await button(page, '确定').click()
  await expect(page.getByText('请输入0到23之间的数')).toBeVisible()
  await expect(hours!).toHaveValue('30')
  await hours!.fill('12')
  await button(page, '确定').click()
  await expect(row(page, '提前通知')).toContainText('3天12小时')
})

test('the head scrolls away, the tabs stay; each is found where it was left, by a tap or a finger', async ({
  open,
  page,
}) => {
  // A window this low can't hold the head and the fields together, so there is something to
  // scroll.
  await page.setViewportSize({ width: 360, height: 420 })
  await open('/gallery/detail')
  const tab = (name: RegExp) => page.getByRole('tab', { name })
  const participants = row(page, '参与人')
  const scroller = shown(page).getByRole('main')
  const head = page.getByRole('heading', { name: '五月客户开放日' })
  await expect(head).toBeInViewport()
  await scroller.evaluate((box) => box.scrollTo(0, 1000))
  await expect(head).not.toBeInViewport()
  await expect(participants).toBeInViewport()

  await tab(/评论/).click()
  await expect(page.getByText('暂无评论记录')).toBeInViewport()
  await expect(tab(/评论/)).toBeInViewport()
  // Touches go through the DevTools protocol, which Playwright offers for Chromium alone.
  const finger = await page.context().newCDPSession(page)
  const swipe = async (from: number, to: number) => {
    // `swipe(60, 300)` touches at 60, moves over 180 to 300 and lifts. The lift has no x and so
    // sends an empty list, as the protocol demands of a `touchEnd`.
    for (const [type, x] of [
      ['touchStart', from],
      ['touchMove', (from + to) / 2],
      ['touchMove', to],
      ['touchEnd'],
    ] as const)
      await finger.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: 200 }] : [] })
  }
  await swipe(60, 300)
  await expect(tab(/基本信息/)).toHaveAttribute('aria-selected', 'true')
  // Nothing has scrolled since the tab was left, so the row is in sight only if the place was
  // kept.
  await expect(participants).toBeInViewport()
  await swipe(300, 60)
  await expect(tab(/评论/)).toHaveAttribute('aria-selected', 'true')
})
