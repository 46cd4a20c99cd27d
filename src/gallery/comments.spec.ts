/*
 * Plays a task's comment thread with one or two users, from loading older comments to writing,
 * sending and leaving. Answers are held, lost or refused to reach moments that are too short to
 * meet by chance. Two rules run through the tests: what someone is reading does not move, and a
 * written text stays in its field until the server has confirmed it or its user agrees to lose it.
 */
import type { Locator } from '@playwright/test'
import { agree, expect, loseAnswer, type Page, test, told } from '../../tests/app'

const ADDRESS = '/gallery/comments'
const COLLEAGUE = '13800000006'

const comments = (page: Page) => page.getByRole('article')
const input = (page: Page) => page.getByRole('textbox', { name: '请输入内容' })
/**
 * Rounded, so that a fraction of a pixel doesn't count as movement.
 */
const topOf = async (one: Locator) => Math.round((await one.boundingBox())?.y ?? Number.NaN)
async function send(page: Page, text: string) {
  await input(page).fill(text)
  await page.getByRole('button', { name: '发送' }).click()
}

/**
 * Imitates leaving the app and coming back by covering the browser's visibilityState and firing
 * its event; the property stays configurable so that a later call can replace it.
 */
const leaveApp = (page: Page, visibilityState: 'hidden' | 'visible') =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'visibilityState', { value, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, visibilityState)

test('the thread opens at its end and grows at its start without moving what is read', async ({ open }) => {
  const page = await open(ADDRESS)
  await expect(comments(page)).toHaveCount(10)
  await expect(comments(page).last()).toBeInViewport()
  await input(page).focus()
  await page.setViewportSize({ width: 390, height: 440 }) // the keyboard opens
  await expect(page.getByRole('button', { name: '发送' })).toBeInViewport({ ratio: 1 })
  await expect(comments(page).last()).toBeInViewport({ ratio: 1 })
  // Older comments come ten at a time: 10 become 20, and the last load brings the remaining 4.
  for (const count of [20, 24]) {
    // The first comment is remembered by its time, since its index changes once older ones stand
    // before it. It must still be in view after they have arrived.
    const time = await comments(page).first().getByRole('time').innerText()
    await comments(page).first().scrollIntoViewIfNeeded()
    await expect(comments(page)).toHaveCount(count)
    await expect(comments(page).filter({ hasText: time })).toBeInViewport()
  }
  await comments(page).first().scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更早的消息了')).toBeInViewport()
})

test('a colleague’s comment appears by itself: at the end for who stands there, else without moving the page', async ({
  open,
  openAs,
}) => {
  const page = await open(ADDRESS)
  await expect(comments(page).last()).toBeInViewport()
  const colleague = await openAs(COLLEAGUE, ADDRESS)
  await expect(comments(colleague).last()).toBeInViewport()
  await send(colleague, '我来补充一点')
  await expect(comments(page).filter({ hasText: '我来补充一点' })).toBeInViewport()

  await comments(page).first().scrollIntoViewIfNeeded()
  // Ten from the opening, one from the colleague and ten older ones.
  await expect(comments(page)).toHaveCount(21)
  // Index 10 is the comment that was first before the ten older ones came, so it is the one in
  // view.
  const reading = comments(page).nth(10)
  await expect(reading).toBeInViewport()
  const before = await topOf(reading)
  await send(colleague, '再补充一点')
  await expect(comments(page).filter({ hasText: '再补充一点' })).toHaveCount(1)
  expect(await topOf(reading)).toBe(before)

  // One's own comment brings the thread to its end even from further up, unlike that of a
  // colleague.
  await send(page, '收到')
  await expect(comments(page).last()).toContainText('收到')
  await expect(comments(page).last()).toBeInViewport()

  await leaveApp(page, 'hidden')
  await send(colleague, '你不在的时候')
  await expect(comments(colleague).last()).toContainText('你不在的时候')
  // While the page is hidden it does not fetch the new comment, although the colleague already
  // sees it; the return makes it catch up.
  await expect(comments(page).last()).toContainText('收到')
  await leaveApp(page, 'visible')
  await expect(comments(page).last()).toContainText('你不在的时候')
})

test('one’s own comment appears although the comments were just being loaded', async ({ open, page }) => {
  let release = () => {}
  const held = new Promise<void>((done) => {
    release = done
  })
  await page.route('**/taskInfo/taskNotice', async (route) => {
    // Fetched before the wait, so this answer was made without the comment sent meanwhile. If it
    // simply replaced the list, that comment would vanish again.
    const answer = await route.fetch()
    await held
    await route.fulfill({ response: answer })
  })
  await open(`${ADDRESS}?id=task-2`)
  await input(page).fill('我也来一条')
  await input(page).press('Enter')
  await expect(input(page)).toHaveValue('')
  release()
  await expect(comments(page)).toHaveCount(4)
  await expect(comments(page).last()).toContainText('我也来一条')
})

test('a comment with a face, a mention and a picture; a failed sending loses nothing', async ({ open, page }) => {
  await open(`${ADDRESS}?id=new`)
  await expect(page.getByText('暂无评论记录')).toBeVisible()
  await input(page).fill('看甲乙')
  // Puts the caret between 甲 and 乙, to show that the face goes in at the caret and not at the end.
  await input(page).press('ArrowLeft')
  await page.getByRole('button', { name: '表情' }).click()
  await page.getByRole('button', { name: '😊' }).click()
  await expect(input(page)).toHaveValue('看甲😊\uFE0F乙')
  await input(page).press('End')
  // Typed as a key rather than filled in, since the @ itself opens the choice of people. The name
  // then replaces it, with a blank on either side.
  await input(page).pressSequentially('@')
  await page.getByRole('checkbox', { name: '张伟民' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(input(page)).toHaveValue('看甲😊\uFE0F乙 @张伟民 ')

  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '附件' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  const buffer = Buffer.from('R0lGODlhAQABAPAAAP8AAAAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  await (await chooser).setFiles([{ name: '现场.gif', mimeType: 'image/gif', buffer }])
  await expect(page.getByRole('button', { name: /^现场/ })).toBeVisible() // stored

  // The picture has been stored by now, so the sending of the comment is the one thing that fails.
  await page.context().setOffline(true)
  await page.getByRole('button', { name: '发送' }).click()
  await expect(page.getByRole('alert')).toHaveText('网络错误')
  await page.context().setOffline(false)
  // Changing the tab hides the field but must not empty it.
  await page.getByRole('tab', { name: '基本信息' }).click()
  await expect(input(page)).toBeHidden()
  await page.getByRole('tab', { name: '评论' }).click()
  await expect(input(page)).toHaveValue('看甲😊\uFE0F乙 @张伟民 ')

  const sent = page.waitForRequest('**/sendTaskNotice')
  await page.getByRole('button', { name: '发送' }).click()
  const form = new URLSearchParams((await sent).postData() ?? '')
  // The mention is sent as an id in a JSON list, apart from the text, which holds just the name.
  expect(JSON.parse(form.get('atUserId') ?? '')).toEqual(['00000003-0000-4000-8000-000000000008'])
  await expect(comments(page)).toContainText('看甲😊\uFE0F乙 @张伟民')
  await expect(comments(page).getByRole('button', { name: /^现场/ })).toBeVisible()
  await expect(input(page)).toHaveValue('')
  await expect(page.getByText('现场')).toBeHidden()
})

test('comments that could not be loaded are asked for again', async ({ open, page }) => {
  const refusal = { statusCode: 101, msg: '没有查看权限' }
  await page.route('**/taskInfo/taskNotice', (route) => route.fulfill({ json: refusal }))
  await open(ADDRESS)
  const again = page.getByRole('button', { name: '没有查看权限，点击重试' })
  await expect(again).toBeVisible()
  // A failed load must not look like a task without comments.
  await expect(page.getByText('暂无评论记录')).toBeHidden()
  await page.unroute('**/taskInfo/taskNotice')
  await again.click()
  await expect(comments(page)).toHaveCount(10)
})

test('a comment whose answer was lost shows in the thread, and stays in its field', async ({ open, page }) => {
  await open(ADDRESS)
  await expect(comments(page).last()).toBeInViewport()
  await loseAnswer(page, '**/sendTaskNotice')
  await send(page, '下午三点见')
  await told(page, '没有收到回复，可能已经成功，请核实')
  // The thread shows the comment because the server did store it. The field keeps the text all the
  // same, as the page itself got no confirmation.
  await expect(comments(page).filter({ hasText: '下午三点见' })).toBeInViewport()
  await expect(input(page)).toHaveValue('下午三点见')
})

test('a half-written comment is lost with its page, once its user has agreed', async ({ open, page }) => {
  await open(ADDRESS)
  await input(page).fill('下午三点见')
  await page.goBack()
  await page.getByRole('dialog', { name: '放弃已输入的内容？' }).getByRole('button', { name: '取消' }).click()
  // The field is out of sight on this tab, yet going back must still ask.
  await page.getByRole('tab', { name: '基本信息' }).click()
  await page.goBack()
  await agree(page)
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(ADDRESS)
  await expect(input(page)).toHaveValue('')
  await input(page).focus()
  await page.goBack() // nothing is lost
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('who leaves while a comment is being sent knows that, and reads the outcome where he is by then', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  let goOn = () => {}
  const held = new Promise<void>((done) => {
    goOn = done
  })
  // Keeps the sending under way until the user has left the page; the outcome then appears as a
  // message on the next one.
  await page.route('**/sendTaskNotice', (route) => held.then(() => route.continue()))
  await send(page, '下午三点见')
  await page.goBack()
  await page.getByRole('dialog').filter({ hasText: '正在提交' }).getByRole('button', { name: '离开' }).click()
  await expect(page.getByRole('navigation')).toBeVisible()
  goOn()
  await expect(page.getByRole('alert')).toContainText('已提交')
})
