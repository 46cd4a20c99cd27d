/*
 * Tests the page that sends a report: what keeps it from going out, what survives a failed
 * sending, a reload or a changed list, and how an earlier report is sent again. Requests are cut
 * off or their answers altered so that lists fail, change or stay empty on purpose. The helpers
 * find a part of the form by the name of its region, and the boxes within it.
 */
import { agree, button, expect, type Page, restore, shown, test, told } from '../../../tests/app'

const address = (template: string) => `/pagesReport/send/send?templateId=template-${template}`
const part = (page: Page, name: string) => shown(page).getByRole('region', { name })
const ticks = (page: Page, name: string) => part(page, name).getByRole('checkbox')
const send = (page: Page) => button(page, '确认提交').click()

test('a required answer and a demanded plan are asked for; nothing that was typed or ticked is lost', async ({
  open,
  page,
}) => {
  await open(address('monthly'))
  // Plan and answer are both missing here. The plan is checked first; the unanswered question is
  // named only once something is ticked.
  await send(page)
  await expect(page.getByRole('dialog')).toContainText('请勾选您的下月工作计划!')
  await agree(page)
  await ticks(page, '下月计划').nth(1).click()
  await send(page)
  await told(page, '请填写“本月经营情况”')

  await shown(page).getByLabel('本月经营情况').fill('签约额完成计划')
  // The failed sending must leave the form as it was. It is then left and opened anew, where the
  // draft can be restored and sent.
  await page.context().setOffline(true)
  await send(page)
  await told(page, '网络错误')
  await page.context().setOffline(false)
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(address('monthly'))
  await restore(page)
  await expect(ticks(page, '下月计划').nth(1)).toBeChecked()
  await send(page)
  await told(page, '提交成功')
  await expect(page.getByRole('heading', { name: '工作汇报 - 写汇报' })).toBeVisible()
  // One step back reaches the page with the navigation, not the form that was already sent.
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('a daily report proposes what has moved today; a changed list keeps what the user has said of it', async ({
  open,
  page,
}) => {
  await page.route('**/taskInfo/progressList', async (route) => {
    // Takes the service's real answer and alters only the progress: the first two tasks have moved
    // by 0.2, the other two by 0, so just the first two are proposed.
    const answer = await (await route.fetch()).json()
    const data = answer.data.map((one: object, at: number) => ({ ...one, taskProgressChange: at < 2 ? 0.2 : 0 }))
    await route.fulfill({ json: { ...answer, data: data.slice(0, 4) } })
  })
  // This list fails at first, so that loading it again later can be shown to leave the ticks of
  // the other list alone.
  await page.route('**/taskInfo/checkList', (route) => route.abort())
  await open(address('daily'))
  const done = ticks(page, '执行工作')
  // Four tasks come with five boxes; `slice(1)` drops the first, which isn't a task's. Hence
  // `nth(1)` below is the first task and `nth(4)` the fourth.
  const states = () => done.evaluateAll((boxes: HTMLInputElement[]) => boxes.slice(1).map(({ checked }) => checked))
  await expect.poll(states).toEqual([true, true, false, false])
  await done.nth(1).click()
  await done.nth(4).click()
  await page.unroute('**/taskInfo/checkList')
  await part(page, '检查工作').getByRole('button', { name: /重试/ }).click()
  await expect(ticks(page, '检查工作').first()).toBeVisible()

  // Waiting starts before the clicks that make the list load anew. What the user said outweighs
  // the proposal: the first task stays unticked and the fourth ticked, which gives false, true,
  // false, true.
  const again = page.waitForResponse('**/taskInfo/progressList')
  await part(page, '执行工作').getByRole('article').nth(1).getByRole('button').first().click()
  await button(page, '更多').click()
  await button(page, '关注').click() // changes the task, and with it the lists
  await again
  await page.goBack()
  await expect.poll(states).toEqual([false, true, false, true])

  const sent = page.waitForRequest('**/report/send')
  await send(page)
  await expect(page.getByRole('dialog')).toContainText('您确定不勾选明日计划吗?')
  await agree(page)
  const form = new URLSearchParams((await sent).postData() ?? '')
  // Two tasks are ticked, one by proposal and one by the user, and each gives a key of its own.
  expect([...form.keys()].filter((key) => key.startsWith('executeTaskIds'))).toHaveLength(2)
})

test('a daily report that says nothing isn’t sent', async ({ open, page }) => {
  // A success without data stands for an empty list, so nothing can be ticked or proposed.
  const nothing = { json: { statusCode: 100, msg: '', data: null } }
  for (const name of ['progressList', 'checkList', 'futureList'])
    await page.route(`**/taskInfo/${name}`, (route) => route.fulfill(nothing))
  await open(address('daily'))
  await expect(part(page, '执行工作')).toContainText('没有执行中的工作')
  await send(page)
  await expect(page.getByRole('dialog')).toContainText('汇报内容不能为空')
  await agree(page)
  await shown(page).getByRole('radio', { name: '充实' }).click() // whose value is 0
  await send(page)
  // Now that there is content, the dialog is the question about the missing plan, which the user
  // may pass over.
  await agree(page)
  await told(page, '提交成功')
})

test('a report can be sent again with all that was in it, but not before it is known', async ({ open, page }) => {
  // Cut off at first, so that the button can be seen disabled while the earlier report isn't
  // there.
  await page.route('**/report/detail', (route) => route.abort())
  await open('/pagesReport/send/send?id=report-appealed-sender')
  await expect(button(page, '再次发送')).toBeDisabled()
  await page.unroute('**/report/detail')
  await button(page, /重试/).click()
  await expect(shown(page).getByLabel('一句话总结本周')).toHaveValue('二期试点按期上线')
  await expect(shown(page).getByRole('radio', { name: '符合预期' })).toBeChecked()
  await expect(shown(page).getByRole('checkbox', { name: '研发中心' })).toBeChecked()
  await button(page, '再次发送').click()
  await agree(page)
  await told(page, '提交成功')
})

test('what was answered to other questions than the template has by now doesn’t come back', async ({ open, page }) => {
  await open(address('monthly'))
  const answer = shown(page).getByLabel('本月经营情况')
  await answer.fill('签约额完成计划')
  await answer.blur()
  await page.reload()
  await restore(page)
  await expect(answer).toHaveValue('签约额完成计划')
  await page.route('**/report/sendInit', async (route) => {
    const sent = await (await route.fetch()).json()
    // Takes the last question away, so that the draft no longer fits the template.
    sent.data.customContentList.pop()
    await route.fulfill({ json: sent })
  })
  await page.reload()
  // The enabled button shows that the page has loaded; only then does a missing dialog mean that
  // no restoring is offered.
  await expect(button(page, '确认提交')).toBeEnabled()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(answer).toHaveValue('')
})
