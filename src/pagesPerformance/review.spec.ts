/*
 * Plays performance reviews through the running app in a browser, as the people who take part in
 * them. `open` brings up a page for the test's own user, and `openAs` another one for a second
 * phone number, so that what one person hands in can be checked on the other's screen. Lookups go
 * through `shown`, `card` and `edit`, and `told` waits for the message that the app gives.
 * Failures are staged by catching calls to the service, which has to be set up before the tap or
 * the visit that sends them. Some tests cancel a review that others score, so a test needs the
 * data as it stood before the others ran.
 */
import {
  agree,
  button,
  choosePeople,
  expect,
  loseAnswer,
  type Page,
  shown,
  test,
  told,
  writeSignature,
} from '../../tests/app'

/**
 * Users are picked by phone number: as the first argument of `openAs`, or as the `phone` option
 * for a whole group. Names and numbers are matched by position, so both lists must keep the same
 * order.
 */
const [XIAOWEN, COLLEAGUE, LIUYANG, EXAMINER] = ['13800000002', '13800000009', '13800000008', '13800000050']
const detail = (id: number) => `/pagesPerformance/detail?id=performance-${id}`
/**
 * `hasText` matches a part of the card's text. A text that stands in two cards finds both, and a
 * tap on such a locator fails instead of choosing one.
 */
const card = (page: Page, text: string) => shown(page).getByRole('article').filter({ hasText: text })
/**
 * The pattern takes a sheet whose name begins with 编辑, so it serves the sheet of an indicator and
 * that of the summary alike. A locator is looked up anew on each use, which is why one kept in a
 * variable still works after the sheet was closed and reopened.
 */
const edit = (page: Page) => page.getByRole('dialog', { name: /^编辑/ })

test('the superior scores, without losing a word, and hands the review on to the examiner', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesPerformance/index')
  await button(page, /林晓雯/).tap()
  await card(page, '季度目标达成率').getByRole('button', { name: /编辑/ }).tap()
  const score = edit(page).getByLabel('上级得分', { exact: true })
  await score.fill('150')
  await expect(score).toHaveValue('100') // the most that it can be
  // One decimal is kept: 88.54 becomes 88.5, and the card writes it with two decimals as 88.50.
  await score.fill('88.54')
  await edit(page).getByPlaceholder('请输入备注').fill('超额完成')
  // Without a network the save fails, but the sheet has to stay open with its input. The second
  // tap on 确定 therefore sends the same score and note without any retyping.
  await page.context().setOffline(true)
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await told(page, '网络错误')
  await page.context().setOffline(false)
  await expect(edit(page).getByPlaceholder('请输入备注')).toHaveValue('超额完成')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await told(page, '保存成功')
  await expect(card(page, '季度目标达成率')).toContainText('88.50')

  await card(page, '重点项目按期交付').getByRole('checkbox').tap()
  await card(page, '专业能力').getByRole('checkbox').tap()
  await button(page, '批量修改').tap()
  // Two cards are ticked, but just the first field is filled. The second indicator must come out
  // of the batch unscored, shown as '-' and not as 0.00.
  await shown(page).getByLabel('上级得分', { exact: true }).first().fill('90')
  await button(page, '保存').tap()
  await told(page, '保存成功')
  await expect(card(page, '重点项目按期交付')).toContainText('90.00')
  await expect(card(page, '专业能力').getByRole('button', { name: /编辑/ })).toContainText('-') // nobody has scored it

  await button(page, '编辑上级总结').tap()
  await edit(page).getByPlaceholder('请输入总结').fill('稳步提升')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await expect(shown(page).getByText('稳步提升')).toBeVisible()

  // The first tap leads to the page where the step is handed in, the second hands it in. Nothing
  // is typed in between: the scores and the summary saved above are input enough.
  await button(page, '提交评价').tap()
  await button(page, '提交评价').tap()
  await told(page, '提交成功')
  await expect(button(page, '提交评价')).toHaveCount(0)

  // The examiner comes in by the notice among his work, not by the address of the review, so this
  // also checks that the notice leads there. The button for the calibration shows that the
  // superior's step is over.
  const examiner = await openAs(EXAMINER, '/pagesTeam/work/work')
  await button(examiner, /【绩效考核】/)
    .first()
    .tap()
  await expect(button(examiner, '提交校准')).toBeVisible()
  await expect(shown(examiner).getByText('稳步提升')).toBeVisible()
})

test('a sheet asks before a back drops what was typed, closes at once by its button, and begins anew', async ({
  open,
}) => {
  const page = await open(detail(2))
  const summary = edit(page).getByPlaceholder('请输入总结')
  await button(page, '编辑上级总结').tap()
  // An untouched sheet closes on a back without a question. The same step with text in the field,
  // further down, has to ask first.
  await page.goBack() // nothing was typed
  await expect(edit(page)).toHaveCount(0)
  await button(page, '编辑上级总结').tap()
  await summary.fill('稳步提升')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // Two dialogs are open now, the sheet and the question above it, and both have a 取消. `last`
  // picks the question, whose 取消 keeps the sheet and its text.
  await page.getByRole('dialog').last().getByRole('button', { name: '取消' }).tap()
  await expect(summary).toHaveValue('稳步提升')
  // This 取消 belongs to the sheet itself. It drops the text without asking, and the sheet must then
  // open empty.
  await edit(page).getByRole('button', { name: '取消' }).tap()
  await expect(edit(page)).toHaveCount(0)
  await button(page, '编辑上级总结').tap()
  await expect(summary).toHaveValue('')
})

test('a score that may have arrived can be changed, but not taken back', async ({ open }) => {
  const page = await open(detail(2))
  await card(page, '季度目标达成率').getByRole('checkbox').tap()
  await button(page, '批量修改').tap()
  const score = shown(page).getByLabel('上级得分', { exact: true })
  await score.fill('90')
  // The answer is lost after the tap, so the app can't know whether 90 was stored and says that it
  // may have been.
  await loseAnswer(page, '**/draftSave')
  await button(page, '保存').tap()
  await told(page, /可能已经成功/)
  // An emptied field would leave a possibly stored 90 in place while the screen shows no score. So
  // the app insists on a score, and 85 then replaces whatever arrived.
  await score.fill('')
  await button(page, '保存').tap()
  await told(page, '请输入评分')
  await score.fill('85')
  await button(page, '保存').tap()
  await expect(card(page, '季度目标达成率')).toContainText('85.00')
})

test('a score that was refused can be taken back, and the note goes out alone', async ({ open, page }) => {
  await open(detail(2))
  await card(page, '季度目标达成率').getByRole('button', { name: /编辑/ }).tap()
  // The refusal comes as an ordinary response whose body holds the `statusCode`, so the app has to
  // read the body to notice it. With `times: 1` the next save reaches the service again.
  const refusal = { json: { statusCode: 102, msg: '评分暂停' } }
  await page.route('**/draftSave', (route) => route.fulfill(refusal), { times: 1 })
  const save = edit(page).getByRole('button', { name: '确定' })
  const score = edit(page).getByLabel('上级得分', { exact: true })
  await score.fill('90')
  await save.tap()
  await told(page, '评分暂停')
  // After a clear refusal nothing was stored, so the score may be emptied again. The note is then
  // enough for a save, unlike in the test before, where the outcome was unknown.
  await score.fill('')
  await edit(page).getByPlaceholder('请输入备注').fill('待补充材料')
  await save.tap()
  await told(page, '保存成功')
})

test('a summary that is taken back after a lost answer is taken back in the review, too', async ({ open }) => {
  const page = await open(detail(2))
  await button(page, '编辑上级总结').tap()
  const summary = edit(page).getByPlaceholder('请输入总结')
  await summary.fill('稳步提升')
  await loseAnswer(page, '**/draftSave')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await told(page, /可能已经成功/)
  // The review behind the sheet shows the text although the answer to the save was lost.
  await expect(shown(page).getByText('稳步提升')).toBeVisible()
  // An empty summary has to be sent like any other text here. If it were skipped as no input, the
  // review would keep the summary that had already arrived.
  await summary.fill('')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await told(page, '保存成功')
  await expect(edit(page)).toHaveCount(0)
  await expect(shown(page).getByText('稳步提升')).toHaveCount(0)
})

test('the calibration begins with what is there, and takes points away', async ({ open, openAs }) => {
  const page = await open(detail(4))
  await button(page, '提交校准').tap()
  // Opening the calibration and handing it in untouched is refused; the adjustments shown at the
  // start don't count as input.
  await button(page, '提交校准').tap()
  await told(page, '请至少填写一项评分、说明、总结或签名后再提交')
  // One tap takes one point away, starting from nothing, so the result reads -1. The sign comes
  // from the number itself, as a plus is added for values above 0 alone.
  await button(page, '减少上级总分调整').tap()
  await shown(page).getByPlaceholder('请输入校准说明').fill('横向对比')
  await button(page, '提交校准').tap()
  await told(page, '提交成功')
  await expect(shown(page).getByText('上级：-1')).toBeVisible()
  const employee = await openAs('13800000004', detail(4))
  await expect(button(employee, '确认结果')).toBeVisible()
})

test('a signature alone doesn’t hand in a step in which nothing was given', async ({ open, page }) => {
  // The request still goes to the service and one field of its answer is changed, so the rest of
  // the review is real. The route must stand before the page is opened, because the review is read
  // then. The flag gives the button its name with 签名.
  await page.route('**/assessment/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.requiresSignature = true
    await route.fulfill({ json: answer })
  })
  await open('/pagesPerformance/submit?id=performance-4')
  await button(page, '签名并提交校准').tap()
  await told(page, '请至少填写一项评分、说明、总结或签名后再提交')
})

test.describe('a colleague', () => {
  test.use({ phone: COLLEAGUE })
  test('evaluates, and learns nothing of the others; superiors read on when the service is busy', async ({
    open,
    openAs,
  }) => {
    const page = await open(detail(3))
    // The colleague sees that there is a self-evaluation step, but not the score given in it.
    await expect(shown(page).getByText('员工自评')).toBeVisible()
    await expect(shown(page).getByText('自评得分')).toHaveCount(0)
    await button(page, '提交评价').tap()
    const scores = shown(page).getByLabel('评分', { exact: true })
    // Fields 0 to 4 get 80 and field 6 gets 90.5, so field 5 stays empty. A gap among the
    // indicators must not hold up the step.
    for (let at = 0; at < 5; at++) await scores.nth(at).fill('80')
    await shown(page).getByPlaceholder('可选').nth(6).fill('还不熟悉')
    await scores.nth(6).fill('90.5')
    await shown(page).getByPlaceholder('可选').first().fill('很可靠')
    await button(page, '提交评价').tap()
    await told(page, '提交成功')
    await expect(shown(page).getByText('很可靠')).toBeVisible()
    await expect(button(page, '提交评价')).toHaveCount(0)

    const examiner = await openAs('13800000001', detail(7))
    await button(examiner, '详情').tap()
    await expect(shown(examiner).getByText('共 4 人参与评价')).toBeVisible()
    await expect(shown(examiner).getByRole('region', { name: '张伟的评价' })).toContainText('配合默契')

    const refusal = { statusCode: 102, msg: '系统繁忙', data: null }
    // Set up after the details were opened, so the review has been read once already. Going back
    // reads it again and fails: the message appears, and the result read before must stay on the
    // screen.
    await examiner.route('**/assessment/detail', (route) => route.fulfill({ json: refusal }))
    await examiner.getByRole('button', { name: '返回' }).tap()
    await told(examiner, '系统繁忙')
    await expect(shown(examiner).getByText('最终得分')).toBeVisible()
  })
})

test('the employee signs his result; the signature is there for everybody', async ({ open, openAs }) => {
  const page = await open(detail(5))
  await button(page, '确认结果').tap()
  await expect(shown(page).getByText('最终得分')).toBeVisible()
  // The button first asks for the signature. Once the picture is there, the same button hands in
  // the result.
  await button(page, '签名并确认结果').tap()
  await writeSignature(page)
  await expect(shown(page).getByAltText('签名')).toBeVisible()
  await button(page, '签名并确认结果').tap()
  await told(page, '提交成功')
  await expect(shown(page).getByText('已完成', { exact: true })).toBeVisible()
  const examiner = await openAs(EXAMINER, detail(5))
  const picture = shown(examiner).getByAltText('签名')
  // An image with an alternative text is found even if its picture fails to load. `naturalWidth`
  // stays 0 until the picture has loaded, so it is polled until it is above 0.
  await expect.poll(() => picture.evaluate((one: HTMLImageElement) => one.naturalWidth)).toBeGreaterThan(0)
})

test('an appeal is answered by another result, with the calibration that was there', async ({ open, openAs }) => {
  const page = await open(detail(7))
  await button(page, '处理申诉').tap()
  await expect(shown(page).getByText('支付改版延期')).toBeVisible()
  await button(page, '修改校准分并再次提交').tap()
  // The form starts from the stored adjustment of 2, not from 0. One tap on the plus makes it 3,
  // which the review later shows as +3.
  await expect(shown(page).getByLabel('上级总分调整', { exact: true })).toHaveValue('2')
  await button(page, '增加上级总分调整').tap()
  // A changed score alone doesn't answer an appeal; the explanation is required. The refusal keeps
  // the adjustment, or +3 could not appear below.
  await button(page, '确认处理').tap()
  await told(page, '请填写处理说明')
  await shown(page).getByPlaceholder('请输入处理说明').fill('已重新核对')
  await button(page, '确认处理').tap()
  await told(page, '处理成功')
  await expect(shown(page).getByText('上级：+3')).toBeVisible()
  const employee = await openAs(LIUYANG, detail(7))
  await expect(button(employee, '确认结果')).toBeVisible()
})

test('the employee appeals once', async ({ open }) => {
  const page = await open(detail(6))
  await button(page, '发起申诉').tap()
  await button(page, '提交申诉').tap()
  await told(page, '请填写申诉理由')
  await shown(page).getByPlaceholder('请详细描述您的申诉理由').fill('请重新核对')
  await button(page, '提交申诉').tap()
  await told(page, '申诉已提交')
  await expect(shown(page).getByText('最终得分')).toBeVisible()
  await expect(button(page, '发起申诉')).toHaveCount(0)
})

test('a cancelled review says so to everybody', async ({ open, openAs, page: phone }) => {
  // The first reading of the review is made to fail, so that the page offers to load again.
  // `unrouteAll` on the opened page lifts the block, which works because `open` uses the same page
  // as the fixture called `phone` here.
  await phone.route('**/assessment/detail', (route) => route.abort())
  const page = await open(detail(3))
  const again = button(page, '重新加载')
  await expect(again).toBeVisible()
  await page.unrouteAll()
  await again.tap()
  await button(page, '取消考核').tap()
  await expect(page.getByText('确认取消考核“第三季度绩效考核”吗？')).toBeVisible()
  await agree(page)
  await told(page, '考核已取消')
  await expect(shown(page).getByText('该考核已取消，流程已终止。')).toBeVisible()
  const colleague = await openAs(COLLEAGUE, detail(3))
  await expect(shown(colleague).getByText('该考核已取消，流程已终止。')).toBeVisible()
  await expect(button(colleague, '提交评价')).toHaveCount(0)
})

test('the home shows the reviews of one person, and the library to those who keep it', async ({ open, openAs }) => {
  const page = await open('/pagesPerformance/index?tab=template')
  await expect(shown(page).getByRole('tab', { name: '绩效表管理', selected: true })).toBeVisible()
  await button(page, '停用').tap()
  await expect(button(page, /试用期转正评价表/)).toBeVisible()
  await expect(button(page, /季度绩效表/)).toHaveCount(0)
  await shown(page).getByRole('tab', { name: '执行中考核' }).tap()
  // The `^` keeps out 清除被考核人, which holds the same word further in.
  await button(page, /^被考核人/)
    .first()
    .tap()
  await choosePeople(page, '张伟')
  // The list narrows to one review for the chosen person and returns to five when the choice is
  // cleared.
  await expect(button(page, /自评进度/)).toHaveCount(1)
  await button(page, '清除被考核人').tap()
  await expect(button(page, /自评进度/)).toHaveCount(5)

  // The address asks for the library, but an employee without the right to it gets his own
  // reviews: two tabs and no button to start a review.
  const employee = await openAs(XIAOWEN, '/pagesPerformance/index?tab=template')
  await expect(button(employee, /林晓雯/)).toBeVisible()
  await expect(shown(employee).getByRole('tab')).toHaveCount(2)
  await expect(button(employee, '发起考核')).toHaveCount(0)
})

test('scores for a review that was cancelled meanwhile stay, and the service says why', async ({
  open,
  openAs,
  page,
}) => {
  await page.routeWebSocket('**/hub/**', () => {}) // this phone hears of no change by itself
  await open(detail(2))
  await shown(page).getByRole('checkbox', { name: '全选' }).tap()
  await button(page, '批量修改').tap()
  const score = shown(page).getByLabel('上级得分', { exact: true }).first()
  // The sheet in the first test turns 150 into 100, whereas this batch field lets 101 through to
  // be refused. As a refusal stores nothing, the field may be emptied afterwards.
  await score.fill('101')
  await button(page, '保存').tap()
  await told(page, '评分必须在0-100分之间') // the service decides how much may be given
  await score.fill('')
  await button(page, '保存').tap()
  await told(page, '请至少填写一项评分或备注') // what is neither scored nor noted isn't sent
  await score.fill('90')
  // The examiner cancels while 90 is typed but not saved. With its socket muted, this phone still
  // shows the review as open, so the save is what brings the news.
  const examiner = await openAs(EXAMINER, detail(2))
  await button(examiner, '取消考核').tap()
  await agree(examiner)
  await told(examiner, '考核已取消')
  await button(page, '保存').tap()
  await told(page, '当前考核状态已变更，请刷新后重试')
  await expect(score).toHaveValue('90')
  // The refused score still counts as unsaved input, so going back asks first. The review must
  // then be read anew, since no message over the socket could have told of the cancellation.
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await agree(page)
  await expect(shown(page).getByText('该考核已取消，流程已终止。')).toBeVisible()
})

test('so does a single score', async ({ open, openAs, page }) => {
  await page.routeWebSocket('**/hub/**', () => {})
  await open(detail(2))
  await card(page, '季度目标达成率').getByRole('button', { name: /编辑/ }).tap()
  const score = edit(page).getByLabel('上级得分', { exact: true })
  await score.fill('88')
  const examiner = await openAs(EXAMINER, detail(2))
  await button(examiner, '取消考核').tap()
  await agree(examiner)
  await told(examiner, '考核已取消')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await told(page, '当前考核状态已变更，请刷新后重试')
  // The review behind the sheet has been read again after the refusal, while the sheet stays open
  // above it with the score still in its field.
  await expect(shown(page).getByText('该考核已取消，流程已终止。')).toBeVisible()
  await expect(score).toHaveValue('88')
  await edit(page).getByRole('button', { name: '取消' }).tap()
  await expect(edit(page)).toHaveCount(0)
})

test('whoever leaves while a summary is being saved knows that it may arrive, and finds it once', async ({
  open,
  page,
}) => {
  // Entering by the list leaves a page to go back to, which the second `goBack` below needs.
  await open('/pagesPerformance/index')
  await button(page, /林晓雯/).tap()
  let answer = () => {}
  // The function given to a promise runs at once, so `answer` already holds the real release when
  // the route is set up. Until then it is an empty function, to satisfy the type checker.
  const held = new Promise<void>((done) => {
    answer = done
  })
  await page.route('**/draftSave', async (route) => {
    // The service gets the request and answers first; just the way back to the app is held. So the
    // summary is stored while the app still waits.
    const response = await route.fetch()
    await held
    await route.fulfill({ response })
  })
  await button(page, '编辑上级总结').tap()
  const summary = edit(page).getByPlaceholder('请输入总结')
  await summary.fill('稳步提升')
  await edit(page).getByRole('button', { name: '确定' }).tap()
  await page.goBack()
  await expect(page.getByText('正在提交，内容可能已经送达。')).toBeVisible()
  await page.getByRole('button', { name: '离开' }).tap()
  // 离开 closed the sheet, and this second step leaves the review for the list. The answer is
  // released after that, so the message has to appear on a page that didn't send the request.
  await page.goBack()
  await expect(button(page, '发起考核')).toBeVisible()
  answer()
  await told(page, /保存成功/)
  await button(page, /林晓雯/).tap()
  // A text found twice would fail this check, so it also proves that the summary stands there
  // once.
  await expect(shown(page).getByText('稳步提升')).toBeVisible()
  await expect(edit(page)).toHaveCount(0)
})
