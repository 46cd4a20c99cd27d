/*
 * Checks share links from creation to use. The first test makes, reopens and deletes a link from a
 * task; the second meets a refused list and a missing password, then opens the finished link as an
 * outside reader.
 */
import { agree, button, expect, type Page, test, told } from '../../../tests/app'
import { more, taskPage } from '../../../tests/task'

const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name })

test('a task is shared by links, and the last one that goes leads back to the task', async ({ open, page }) => {
  await open(taskPage('task-1'))
  await more(page, '分享')
  await expect(title(page, '新增任务分享')).toBeVisible()
  await button(page, '生成链接').click()
  await told(page, '请选择有效期')
  await button(page, '三天').click()
  // The two clicks work in opposite directions: the reopened link shows the records unticked and
  // the attachments ticked, so the form began the other way round.
  await page.getByRole('checkbox', { name: '查看执行记录' }).click()
  await page.getByRole('checkbox', { name: '查看附件' }).click()
  await button(page, '生成链接').click()

  const link = page.getByRole('article')
  await expect(link).toContainText('有效')
  await link.getByRole('button', { name: /链接：/ }).click()
  await expect(button(page, '三天')).toHaveAttribute('aria-pressed', 'true')
  await expect(page.getByRole('checkbox', { name: '查看执行记录' })).not.toBeChecked()
  await expect(page.getByRole('checkbox', { name: '查看附件' })).toBeChecked()
  // Leaving the custom period without a date also clears the three days, so saving has to ask for
  // a period again.
  await button(page, '自定义').click()
  await button(page, '取消').click()
  await button(page, '保存').click()
  await told(page, '请选择有效期')

  await button(page, '删除').click()
  await agree(page)
  // With its only link deleted, the share page has nothing left to manage and gives way to the
  // task.
  await expect(title(page, '任务详情')).toBeVisible()
})

test('a refused list stays, no link is saved without a password, and with it the link opens', async ({
  open,
  page,
  browser,
}) => {
  await page.route('**/shareRecord', (route) => route.fulfill({ json: { statusCode: 101, msg: '您没有分享权限' } }))
  await open('/pagesTask/share/index?taskId=task-1')
  await told(page, '您没有分享权限')
  await expect(title(page, '任务分享管理')).toBeVisible()
  await page.unrouteAll()

  // The status says success but the data holds no password, so the page must check for it before
  // it saves a link.
  await page.route('**/shareInit', (route) => route.fulfill({ json: { statusCode: 100, msg: '', data: {} } }))
  await button(page, '重新加载').click()
  await button(page, '一周').click()
  await button(page, '生成链接').click()
  await told(page, '没有获取到分享密码，请重试')
  await page.unrouteAll()
  // The week chosen earlier still counts, so the button alone is enough now.
  await button(page, '生成链接').click()
  await expect(page.getByRole('article')).toContainText(/密码：\d+/)

  // Address and password are cut out of the displayed text, as a recipient would copy them. If the
  // text doesn't match, both are empty and the following steps fail.
  const [, address = '', password = ''] =
    /(http\S+)\s*密码：(\d+)/.exec(await page.getByRole('article').innerText()) ?? []
  // A page made by the browser gets a context of its own, so the reader has none of the first
  // page's cookies or storage, and the password must suffice.
  const reader = await browser.newPage()
  await reader.goto(address)
  await reader.getByLabel('密码').fill(password)
  await reader.keyboard.press('Enter')
  await expect(reader.getByRole('heading', { name: '登录流程改版联调' })).toBeVisible()
  await reader.close()
})
