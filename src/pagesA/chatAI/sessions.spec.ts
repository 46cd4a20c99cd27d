/*
 * Drives the chat pages in a browser: conversations are renamed, deleted and started, and agent
 * texts are drafted, published and switched. The tests act by role and visible text and read the
 * outcome from the page. Where the service's answer matters, routes refuse or rewrite it. Several
 * tests reload or reopen a page halfway, so that what they check afterwards has been loaded again.
 */
import { agree, button, expect, shown, test, told } from '../../../tests/app'

test('a conversation gets another name, and goes', async ({ open }) => {
  const page = await open('/pagesA/chatAI/group')
  const row = shown(page).getByRole('button', { name: /给新同事的欢迎语/ })
  // Measures the row afresh on each call and needs it visible, since `boundingBox` gives null
  // otherwise. With x 0 and width 390 the pointer goes from 350 to 60, leftwards, in five moves.
  const draw = async () => {
    const { x, y, width } = (await shown(page).locator('.session').first().boundingBox())!
    await page.mouse.move(x + width - 40, y + 20)
    await page.mouse.down()
    await page.mouse.move(x + 60, y + 20, { steps: 5 })
    await page.mouse.up()
  }
  await expect(row).toBeVisible()
  await draw()
  await button(page, '编辑').tap()
  await shown(page).getByPlaceholder('请输入会话名称').fill('入职欢迎')
  await button(page, '保存').tap()
  await expect(shown(page).getByRole('button', { name: /入职欢迎/ })).toBeVisible()
  await draw()
  await button(page, '删除').tap()
  await agree(page)
  await expect(shown(page).getByRole('button', { name: /入职欢迎/ })).toHaveCount(0)
  await page.reload()
  // Another conversation is awaited first: before the list is drawn, the count of zero below would
  // hold by itself.
  await expect(shown(page).getByRole('button', { name: /管理方法问答/ })).toBeVisible()
  await expect(shown(page).getByRole('button', { name: /入职欢迎/ })).toHaveCount(0)
})

test('who can’t draw a conversation aside finds what lies behind it', async ({ open }) => {
  const page = await open('/pagesA/chatAI/group')
  const rest = button(page, '显示操作').first()
  await rest.press('Enter')
  await expect(button(page, '编辑')).toBeFocused()
  // Role queries leave out what is hidden from assistive technology, so this one has to ask for
  // it.
  const remove = shown(page).getByRole('button', { name: '删除', includeHidden: true })
  await remove.press('Enter')
  const question = page.getByRole('dialog', { name: '提示，确定删除该会话吗？' })
  await expect(question).toBeFocused()
  // `dispatchEvent` skips the checks for visibility and cover that `tap` makes, so it reaches the
  // button even with a dialog open.
  await remove.dispatchEvent('click') // another question waits behind the first
  // One round for each question: cancelling the first must bring the second into focus, and only
  // after both does focus go back.
  for (const _ of [1, 2]) {
    await expect(question).toBeFocused()
    await expect(rest).toHaveCount(0)
    await question.getByRole('button', { name: '取消' }).press('Enter')
  }
  await expect(rest).toBeFocused()
})

test('a new conversation is empty even if the service refuses it, and is named after its first question', async ({
  open,
}) => {
  const page = await open('/pagesA/chatAI/group')
  await expect(shown(page).getByText('给新同事的欢迎语')).toBeVisible()
  await page.route('**/chatAI/session/add', (route) => route.abort())
  await button(page, '新对话').tap()
  await button(page, /查我待操作的任务/).tap()
  await button(page, '发送').tap()
  await expect(shown(page).locator('article')).toHaveCount(1)
  await expect(button(page, '有用')).toBeVisible()
  // Renames every listed conversation to 新对话, so the title expected below can't have come from the
  // list.
  await page.route('**/chatAI/session/list', async (route) => {
    const answer = await (await route.fetch()).json()
    for (const one of answer.data.items) one.name = '新对话'
    await route.fulfill({ json: answer })
  })
  // Listening starts before the page opens, or a quick answer could be missed.
  const listed = page.waitForEvent('requestfinished', (request) => request.url().endsWith('/session/list'))
  await page.goto('/pagesA/chatAI/group')
  await listed
  await expect(shown(page).locator('.session strong').first()).toHaveText('查我待操作的任务')
  await page.unrouteAll({ behavior: 'ignoreErrors' }) // the list may be asked for once more as the test ends
})

for (const place of ['Config', 'Preview'])
  test(`publishing leaves a text on of which only its ${place} says that it is`, async ({ open, page }) => {
    for (const one of ['Config', 'Preview']) {
      // Gives true or undefined, and JSON drops undefined: when `place` is Config, its answer has
      // `enabled: true` and that of Preview has no such field.
      const data = { published: { content: '先说结论' }, enabled: one === place || undefined }
      await page.route(`**/chatAI/userAgent${one}`, (route) => route.fulfill({ json: { statusCode: 100, data } }))
    }
    await open('/pagesA/chatAI/agentEdit?sectionKey=user-agent')
    await expect(shown(page).getByText('已启用')).toBeVisible()
    const publishing = page.waitForRequest('**/chatAI/userAgentPublish')
    await button(page, '保存并发布').tap()
    expect((await publishing).postData()).toContain('enabled=true')
  })

test('a manager publishes the company’s text from a template', async ({ open }) => {
  const page = await open('/pagesA/chatAI/settings')
  await button(page, /模板市场/).tap()
  await shown(page).locator('article').filter({ hasText: '任务与汇报规范' }).getByText('应用到企业总').tap()
  await told(page, '模板已应用到目标草稿')
  await page.getByRole('button', { name: '返回' }).last().tap()
  await button(page, /我的智能体/).tap()
  const card = shown(page).getByRole('region', { name: '企业总 AGENTS' })
  await expect(card).toContainText('配置版本：1')
  await card.getByRole('button', { name: '编辑' }).tap()
  await expect(shown(page).getByRole('textbox').first()).toHaveValue(/标题不超过 30 个字/)
  await button(page, '保存并发布').tap()
  await expect(card).toContainText('配置版本：3')
  await card.getByRole('button', { name: '停用' }).tap()
  await told(page, '已停用')
  // `toggleSection` shows its message before it refreshes, so the card may change only after the
  // toast.
  await expect(card.getByRole('button', { name: '启用' })).toBeEnabled()
})

test.describe('a member', () => {
  test.use({ phone: '13800000007' })
  test('writes his own text, and sees why the company’s are closed', async ({ open }) => {
    const page = await open('/pagesA/chatAI/myAgents')
    const closed = shown(page).getByRole('region', { name: '企业总 AGENTS' })
    await expect(closed).toContainText('企业层 AGENTS 启停仅企业主管可操作。')
    await expect(closed.getByRole('button', { name: '停用' })).toBeDisabled()
    const own = shown(page).getByRole('region', { name: '个人总 AGENTS' })
    await own.getByRole('button', { name: '编辑' }).tap()
    await shown(page).getByRole('textbox').first().fill('先说下一步')
    await button(page, '保存草稿').tap()
    await told(page, '草稿保存成功')
    // The editor is opened anew, so the text has to come from the saved draft rather than from the
    // field just filled.
    await page.goto('/pagesA/chatAI/agentEdit?sectionKey=user-agent')
    await expect(shown(page).getByRole('textbox').first()).toHaveValue('先说下一步')
    await button(page, '保存并发布').tap()
    await told(page, '保存并发布成功')
    await page.goto('/pagesA/chatAI/myAgents')
    await expect(own).toContainText('已生成')
    await own.getByText('运行态预览').tap()
    await expect(own.getByText('先说下一步').last()).toBeVisible()
  })
})
