/*
 * Follows a reviewer through the form that grades a report: points and presets that mirror each
 * other, standards, the written judgement and the AI's help with it. Each test opens a report by
 * the name in its address, and what is sent is read from the form data of the request.
 */
import { button, expect, type Page, shown, test, told } from '../../../tests/app'

const address = (name: string) => `/pagesReport/kaohe/kaohe?id=report-${name}`
const points = (page: Page) => shown(page).getByLabel('工作贡献')
const judgement = (page: Page) => shown(page).getByLabel('工作评定')
const preset = (page: Page, name: string) => button(page, name)

test('the usual grade is proposed once; the extremes want a reason; a standard that was chosen can be left out', async ({
  open,
  page,
}) => {
  await open(address('sent-reviewer'))
  // The points are proposed on opening. Once they are emptied no preset may stay pressed, and 5
  // must press 优秀.
  await expect(points(page)).toHaveValue('2')
  await points(page).fill('')
  await expect(shown(page).locator('[aria-pressed="true"]')).toHaveCount(0)
  await points(page).fill('5')
  await expect(preset(page, '优秀')).toHaveAttribute('aria-pressed', 'true')
  await preset(page, '待改进').click()
  // The mirror works the other way too: the preset fills in the points.
  await expect(points(page)).toHaveValue('1')
  await button(page, '选择标准').click()
  const standard = (name: string) => shown(page).getByRole('article').filter({ hasText: name })
  for (const name of ['主动承担职责以外', '提前完成重要任务']) await standard(name).getByRole('checkbox').check()
  await button(page, /已选择2个/).click()
  await button(page, '移除第1条标准').click()
  await button(page, '阅评').click()
  // At 1 point the form refuses to go without words, so nothing is sent until the judgement is
  // filled in.
  await told(page, '请输入评定内容')
  await judgement(page).fill('请补充数据')
  const sent = page.waitForRequest('**/report/assess')
  // Tapped twice to show that the haste does no harm; the wait for the request was set up before
  // it.
  await button(page, '阅评').dblclick()
  const form = new URLSearchParams((await sent).postData() ?? '')
  // One of the two standards was removed, and the one left makes up both keys.
  expect([...form.keys()].filter((key) => key.startsWith('standardList'))).toHaveLength(2)
  await told(page, '考核完成')

  await page.goto(address('sent-reviewer'))
  await expect(points(page)).toHaveValue('1') // and not the usual ones once more
  await expect(judgement(page)).toHaveValue('请补充数据')
})

test('the AI writes the judgement; beside words of one’s own it only offers its', async ({ open, page }) => {
  await open(address('sent-reviewer'))
  const ai = button(page, 'AI生成评定')
  const popup = page.getByRole('dialog', { name: 'AI生成评定' })
  await ai.click()
  await expect(popup).toContainText('生成进行中')
  // The field had no words of the user's, so the result is applied at once and the popup closes by
  // itself.
  await expect(popup).toBeHidden()
  await expect(shown(page).getByText('汇报内容完整').locator('visible=true')).toBeVisible()
  await button(page, '编辑').click()
  await judgement(page).fill('我的评语')
  await ai.click()
  // Now the text differs from what the AI wrote last, so the popup stays and closing it leaves the
  // user's words alone.
  await expect(popup).toContainText('生成已完成')
  await popup.getByRole('button', { name: '关闭' }).click()
  await expect(judgement(page)).toHaveValue('我的评语')

  await page.route('**/bizQuerySubmit', (route) => route.fulfill({ json: { statusCode: 101, msg: '额度不足' } }))
  await ai.click()
  await told(page, '额度不足')
  // A refusal shows the service's message and closes the popup, as there is no result to offer.
  await expect(popup).toBeHidden()
  await page.unroute('**/bizQuerySubmit')
  await ai.click()
  // Applying is the user's own decision, and it replaces 我的评语.
  await popup.getByRole('button', { name: '应用结果' }).click()
  await expect(popup).toBeHidden()
  await expect(shown(page).getByText('汇报内容完整').locator('visible=true')).toBeVisible()
})

test('the AI hears of the grade that the user has chosen', async ({ open }) => {
  const page = await open(address('sent-reviewer'))
  await preset(page, '优秀').click()
  const asked = page.waitForRequest('**/bizQuerySubmit')
  await button(page, 'AI生成评定').click()
  const form = new URLSearchParams((await asked).postData() ?? '')
  // The chosen preset reaches the request before the form itself has been sent.
  expect(JSON.parse(form.get('bizData') ?? '')).toEqual({ score: 5, judge: '优秀' })
})

test('an old message leads to no form for a report that is settled, and says so', async ({ open, page }) => {
  await open(address('confirmed-reviewer'))
  await told(page, '该汇报现在不能考核')
  // The message alone isn't enough: the form's heading must be absent as well.
  await expect(page.getByRole('heading', { name: '考核工作汇报' })).toHaveCount(0)
})
