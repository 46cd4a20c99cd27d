/*
 * Takes the form for completing and judging a task through its whole course, from the executor's
 * result to the checker's verdict and the record of both. Some tests run against stored tasks,
 * others replace an answer with page.route to get fields, refusals or changed numbers that they
 * can count on. What recurs is that a failed send leaves the input in place, so that a second tap
 * on the button can send it again.
 */
import type { Locator } from '@playwright/test'
import { button, expect, type Page, test, told } from '../../../tests/app'
import { ask, CHECKER, state, taskPage } from '../../../tests/task'

const confirm = (page: Page) => button(page, '确定')
/**
 * The tests use type 1 for completing a task and type 2 for judging one.
 */
const form = (id: string, type: 1 | 2) => `/pagesTask/CompleteAndJudge/index?taskId=${id}&type=${type}`

/** A task that the user has given to himself. */
async function addOwnTask(page: Page, more: Record<string, string>) {
  // The user's own id is read from a task that he executes, so that the new task can name him as
  // its executor.
  const own = (await ask(page, 'detail', { id: 'task-running-executor' })).data.exeUser.id
  const task = { title: '整理样品间', closingTime: '2099-01-01 18:00', 'exeIds[0]': own, score: '10', ...more }
  return (await ask(page, 'add', task)).data.id
}

const picture = (name: string) => {
  const buffer = Buffer.from('R0lGODlhAQABAPAAAP8AAAAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  return { name, mimeType: 'image/gif', buffer }
}
async function addPicture(page: Page, place: Locator, name: string) {
  // The wait starts before the taps, since a chooser that opened earlier would be missed.
  const chooser = page.waitForEvent('filechooser')
  await place.getByRole('button', { name: '添加附件' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles([picture(name)])
  // For a.gif the pattern lets one space stand before the extension, in case the button's name has
  // one there.
  await expect(place.getByRole('button', { name: new RegExp(`^${name.replace('.', '\\s?.')}`) })).toBeVisible() // stored
}

test('a task is completed, judged with standards, and finished for both people', async ({ open, openAs }) => {
  const address = taskPage('task-running-executor')
  const executor = await open(address)
  // Both people have the task open from the start, and neither page is reloaded during the test.
  const checker = await openAs(CHECKER, address)

  await button(executor, '完成任务').click()
  await executor.getByLabel('结果说明').fill('已联系 3 家猎头，100%+1 到岗')
  await executor.getByLabel('交付数量').fill('3')
  await executor.getByText('需要复查').click()
  await confirm(executor).click()
  await told(executor, '提交成功！')
  await expect(state(executor)).toContainText('待审核')

  // This page was opened before the task was completed, so the button has to appear on it by
  // itself.
  await button(checker, '审核').click()
  await expect(checker.getByRole('heading', { name: '审核任务' })).toBeVisible()
  await expect(checker.getByLabel('结果说明')).toHaveValue('已联系 3 家猎头，100%+1 到岗')
  await expect(checker.getByRole('checkbox', { name: '需要复查' })).toBeChecked()
  await expect(checker.getByLabel('贡献点')).toHaveValue('25.00')
  await checker.getByRole('button', { name: '卓越', exact: true }).click()
  // The level raises the points from 25.00 to 30.00, which is 1.2 times as much.
  await expect(checker.getByLabel('贡献点')).toHaveValue('30.00')
  await checker.getByRole('button', { name: '卓越等级要求' }).click()
  await expect(checker.getByText('结果明显超出预期')).toBeVisible()
  // Going back closes the requirements and leaves the form with its chosen level standing.
  await checker.goBack()
  // The comment is still empty, and this level demands one, so nothing is judged yet.
  await confirm(checker).click()
  await told(checker, '请完善必填项')
  await expect(checker.getByText('评语不能为空')).toBeVisible()
  await checker.getByLabel('评语').fill('渠道选得准')

  await checker.getByRole('button', { name: '选择标准' }).click()
  await checker.getByRole('article').filter({ hasText: '提前完成重要任务' }).getByRole('checkbox').check()
  await checker.getByRole('button', { name: '申请贡献(已选择1个标准)' }).click()
  await expect(checker.getByRole('spinbutton')).toHaveValue('8')
  // The standard proposes 8 points; the checker lowers them to 6, and the record below has to show
  // his number.
  await checker.getByRole('spinbutton').fill('6')
  await checker.getByLabel('完成值').first().fill('80')
  await confirm(checker).click()
  await told(checker, '审核完成')

  for (const page of [executor, checker]) await expect(state(page)).toContainText('已完成')
  await executor.getByRole('tab', { name: '执行记录' }).click()
  // The record is opened for its details: the 30 points of the level, the 6 of the standard, and
  // the key result going from 60 to the 80 typed above.
  await executor.getByText('审核通过了任务：卓越，30点').click()
  await expect(executor.getByText('行为标准：提前完成重要任务，6点')).toBeVisible()
  await expect(executor.getByText('关键结果：新签 30 家年度合同客户，60→80%')).toBeVisible()
})

test('results are checked by the rules of their fields; a refusal and a lost network keep them', async ({
  open,
  page,
}) => {
  // What the five fields have in common; each one adds its type and the rule that it is tested
  // for.
  const field = { groupId: 'group', value: '', placeholder: '请输入' }
  const itemList = [
    { ...field, id: 'result', type: 1, title: '结果', required: true },
    { ...field, id: 'note', type: 1, title: '说明', lengthLimit: true, maxLength: 20 },
    { ...field, id: 'count', type: 3, title: '数量', numberLimit: true, minNumber: 1, maxNumber: 10 },
    { ...field, id: 'next', type: 5, title: '后续', required: true, data: [{ text: '归档', value: 0 }] },
    { ...field, id: 'files', type: 6, title: '照片', required: true, attachs: [] },
  ]
  const data = { isNeedJudge: true, resultCustomItemList: [{ id: 'group', name: '成果', type: 2, itemList }] }
  await page.route('**/CompleteInit', (route) => route.fulfill({ json: { statusCode: 100, data } }))
  await open(form('task-1', 1))
  // With fields of its own the form shows no general remark, and the single button for attachments
  // belongs to the field for pictures.
  await expect(page.getByLabel('备注')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '添加附件' })).toHaveCount(1)

  const faults = page.locator('.van-field__error-message')
  // One character more than maxLength allows; the fault shows while typing, before anything is
  // sent.
  await page.getByLabel('说明').fill('字'.repeat(21))
  await expect(faults).toHaveText(['说明输入长度不能超过20个字符'])
  await page.getByLabel('数量').fill('11')
  await expect(faults.last()).toHaveText('数量的值大小应在1~10之间')
  // The count isn't required, yet an empty one still breaks its range, as the list of faults below
  // shows.
  await page.getByLabel('数量').fill('')
  await confirm(page).click()
  await told(page, '请完善必填项')
  await expect(faults).toHaveText([
    '结果不能为空',
    '说明输入长度不能超过20个字符',
    '数量的值大小应在1~10之间',
    '后续不能为空',
    '照片不能为空',
  ])

  await page.getByLabel('结果').fill('全部到位')
  // The note may be empty, unlike the count, so its fault goes away.
  await page.getByLabel('说明').fill('')
  // The upper bound itself is allowed.
  await page.getByLabel('数量').fill('10')
  await page.getByText('归档').click()
  const results = page.getByRole('region', { name: '成果' })
  await addPicture(page, results, 'a.gif')
  await addPicture(page, results, 'b.gif')
  // Takes away a.gif, so that one of the two pictures is left to be sent.
  await results.getByRole('button', { name: '删除' }).first().click()
  await expect(faults).toHaveCount(0)

  const refusal = { json: { statusCode: 101, msg: '任务已暂停' } }
  // Refuses one request and then steps aside; the next attempt meets the lost network instead.
  await page.route('**/taskInfo/complete', (route) => route.fulfill(refusal), { times: 1 })
  const sending = page.waitForRequest('**/taskInfo/complete')
  await confirm(page).click()
  await told(page, '任务已暂停')
  const sent = Object.fromEntries(new URLSearchParams((await sending).postData() ?? ''))
  // A choice goes out as a JSON list of values. The chosen one is 0, which must not be taken for
  // no choice.
  expect(sent).toMatchObject({
    reason: '',
    'customItem[0][itemList][0][value]': '全部到位',
    'customItem[0][itemList][2][value]': '10',
    'customItem[0][itemList][3][value]': '[0]',
  })
  // Exactly one entry, so the deleted picture is not sent along.
  expect(JSON.parse(sent['customItem[0][itemList][4][value]']!)).toEqual([expect.stringContaining('id=')])

  await page.context().setOffline(true)
  await confirm(page).click()
  await told(page, '提交失败，请重试')
  await page.context().setOffline(false)
  await expect(page.getByLabel('结果')).toHaveValue('全部到位')
  await expect(results).toContainText('b.gif')
  // The input has not been sent successfully, so leaving has to ask first.
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
})

test('a task that demands a text or an attachment says so', async ({ open }) => {
  const page = await open(taskPage('task-running-executor'))
  // A checker is borrowed from the stored task, because a task without one is judged as soon as it
  // is completed.
  const checkerId = (await ask(page, 'detail', { id: 'task-running-executor' })).data.setChecker.id
  await page.goto(form(await addOwnTask(page, { checkerId, completeAttachment: 'true' }), 1))
  await expect(page.getByText('需要将完成结果在备注中输入或者上传附件。')).toBeVisible()
  await confirm(page).click()
  await told(page, '请填写备注或上传附件')
  // The remark stays empty: an attachment alone meets the demand.
  await addPicture(page, page.locator('form'), 'a.gif')
  await confirm(page).click()
  await told(page, '提交成功！')
})

test('without a checker, completing a task judges it at once', async ({ open }) => {
  const page = await open(taskPage('task-running-executor'))
  // No checkerId is passed, so the form for completing also asks for the points.
  await page.goto(form(await addOwnTask(page, {}), 1))
  const points = page.getByLabel('贡献点')
  await expect(points).toHaveValue('10.00')
  await expect(page.getByRole('heading', { name: '完成任务' })).toBeVisible()
  await points.fill('')
  await confirm(page).click()
  await expect(page.getByText('贡献点不能为空')).toBeVisible()
  // The level is worth 8.00 of the 10 points and overwrites what was typed. The second round
  // proves that a tap does so even when it changes no choice.
  for (const typed of ['7', '9']) {
    await points.fill(typed)
    await page.getByRole('button', { name: '合格' }).click() // the second time it is chosen already
    await expect(points).toHaveValue('8.00')
  }
  await page.goBack()
  // Declines to leave, after which the same form can still be sent.
  await page.getByRole('button', { name: '取消' }).click()
  await confirm(page).click()
  await told(page, '审核完成')
})

test('a form that could not load is not sent, and loads at a tap', async ({ open, page }) => {
  const refusal = { json: { statusCode: 101, msg: '审核人正在变更' } }
  // The first load alone is refused, so the retry gets the stored task.
  await page.route('**/judgeInit', (route) => route.fulfill(refusal), { times: 1 })
  await open(form('task-inReview-checker', 2))
  await told(page, '审核人正在变更')
  await expect(confirm(page)).toBeDisabled()
  await page.getByRole('button', { name: '加载失败，点击重试' }).click()
  await expect(page.getByLabel('贡献点')).toHaveValue('16.00')
  await expect(confirm(page)).toBeEnabled()
})

test('a judge’s decision goes out as he saw it, also the second time; untouched key results as they are by now', async ({
  open,
  page,
}) => {
  // Both are read anew at each judgeInit, so assigning them later changes what the next request is
  // told.
  let [completeNum, score] = [60, 10]
  await page.route('**/judgeInit', async (route) => {
    const answer = await (await route.fetch()).json()
    const keyResult = (id: string) => ({ id, name: id, initNum: 0, targetNum: 100, unit: '%', completeNum })
    const target = { id: 'target-1', name: '增长', keyResultList: [keyResult('key-1'), keyResult('key-2')] }
    await route.fulfill({ json: { ...answer, data: { ...answer.data, score, target } } })
  })
  await open(form('task-inReview-checker', 2))
  await page.getByRole('button', { name: '待改进' }).click()
  await page.getByLabel('评语').fill('点位不清')
  // Changes the second key result and leaves the first as it was loaded.
  await page.getByLabel('完成值').last().fill('90')
  // Kept as the judge saw it, to be compared with what is sent after the score has changed.
  const points = await page.getByLabel('贡献点').inputValue()
  const judged = async () => {
    const sending = page.waitForRequest('**/auditComplete')
    await confirm(page).click()
    return Object.fromEntries(new URLSearchParams((await sending).postData() ?? ''))
  }
  const refusal = { json: { statusCode: 101, msg: '系统繁忙' } }
  await page.route('**/auditComplete', (route) => route.fulfill(refusal), { times: 1 })
  // From here the server knows other numbers than the open form. The untouched key result has to
  // go out as 70 instead of 60, the edited one stays 90, and the points must not follow the score
  // from 10 to 40.
  completeNum = 70
  score = 40
  const first = await judged()
  await told(page, '系统繁忙')
  expect(first).toMatchObject({
    score: points,
    'keyResultCompleteNumList[0][value]': '70',
    'keyResultCompleteNumList[1][value]': '90',
  })
  // The refused attempt must leave no trace in the form: the second request equals the first in
  // every field.
  expect(await judged()).toEqual(first)
  await told(page, '审核完成')
})
