/*
 * Follows a message from its form to a colleague's screen and back to the author's list of
 * readers, then tries the form with gaps, a refusal and a step back. The first test runs two
 * signed-in users side by side, so the order of their steps matters: the colleague has to open the
 * message before the author can see it as read.
 */
import { choosePeople, expect, type Page, test } from '../../../tests/app'

const toast = (page: Page) => page.getByRole('alert')
const title = (page: Page) => page.getByPlaceholder('请输入消息标题(必填)')
const text = (page: Page) => page.getByPlaceholder('请输入消息内容')
const publish = (page: Page) => page.getByRole('button', { name: '发布消息' })

async function choose(page: Page, ...names: string[]) {
  await page.getByRole('button', { name: '选择接收人' }).click()
  await choosePeople(page, ...names)
}

async function openMessage(page: Page, name: string) {
  await page.getByRole('button', { name: '公司通知' }).click()
  await page.getByRole('article').getByRole('button', { name }).click()
}

test.use({ phone: '13800000004' })

test('a published message arrives while the colleague looks on, and its author sees who has read it', async ({
  open,
  openAs,
}) => {
  const page = await open('/pages/notice/index')
  const colleague = await openAs('13800000006', '/pages/notice/index')
  const company = colleague.getByRole('button', { name: '公司通知' })
  // The leading digit is the unread count, the starting point for the later check.
  await expect(company).toHaveText(/^1公司通知/)

  await page.getByRole('button', { name: '发布消息' }).click()
  // Angle brackets here, and the ampersand and line break in the text, must arrive exactly as
  // typed.
  await title(page).fill('机房停电 <30 分钟')
  await text(page).fill('时间：12:00\n电话：a=1&b=2')
  // Waits from before the taps, since the file chooser opens during them.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加附件' }).click()
  await page.getByText('相册').click()
  await (await chooser).setFiles('src/assets/tabbar/tabbar_1.svg')
  await expect(page.getByRole('button', { name: '删除' })).toBeVisible()
  await choose(page, '王建国', '李思涵', '赵敏')
  await page.getByRole('button', { name: '移除赵敏' }).click()
  // Two quick taps must publish once: the colleague's count goes from 1 to 2, not to 3.
  await publish(page).dblclick()
  await expect(toast(page)).toHaveText('发布成功')
  await expect(page.getByRole('heading', { name: '消息' })).toBeVisible()

  await expect(company).toHaveText(/^2公司通知.*机房停电 <30 分钟$/)
  await openMessage(colleague, '机房停电')
  await expect(colleague.getByText('时间：12:00\n电话：a=1&b=2')).toBeVisible()
  await expect(colleague.getByText('tabbar_1.svg')).toBeVisible()
  // 赵敏 was removed before publishing and must not appear.
  await expect(colleague.getByRole('listitem')).toHaveText(['王建国', '王建国', '李思涵'])

  await openMessage(page, '机房停电')
  await expect(page.getByRole('listitem').last()).toHaveText(/李思涵\s*已读/)
  await colleague.context().close()
})

test('what is missing is named; a refusal keeps what was typed, and a back asks before it drops that', async ({
  open,
  page,
}) => {
  await open('/pagesTeam/notice/publishNotice')
  // Each step fills one more gap, so the next message in the form's order of checks comes up. The
  // first step does nothing and meets the empty form.
  const steps: [() => Promise<void>, string][] = [
    [async () => {}, '消息标题不能为空'],
    [() => title(page).fill('通知'), '消息内容不能为空'],
    [() => text(page).fill('内容'), '请至少选择一位消息接收人'],
  ]
  for (const [step, message] of steps) {
    await step()
    await publish(page).click()
    await expect(toast(page)).toHaveText(message)
  }
  await choose(page, '赵敏')
  await page.route('**/message/notice/send', (route) =>
    route.fulfill({ json: { statusCode: 101, msg: '今日发布次数已用完' } }),
  )
  await publish(page).click()
  await expect(toast(page)).toHaveText('今日发布次数已用完')

  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  // Cancelling the question keeps the page, with the text and the chosen receiver.
  await expect(title(page)).toHaveValue('通知')
  await expect(text(page)).toHaveValue('内容')
  await expect(page.getByRole('button', { name: '移除赵敏' })).toBeVisible()
})
