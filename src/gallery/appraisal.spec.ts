/*
 * Drives the gallery page of the appraisal form and its picker of standards, and compares what the
 * form reports to its host. The page prints that report as JSON, which `told` reads. The form
 * starts with three standards, and the counts and positions below rest on that.
 */
import { choosePeople, expect, type Page, test } from '../../tests/app'

/**
 * Reads the text once and does not wait for a later state. After a step that takes time, wait for
 * something visible first, or poll.
 */
const told = async (page: Page) => JSON.parse((await page.getByTestId('told').textContent()) ?? '')
const standard = (page: Page, active: string) => page.getByRole('article').filter({ hasText: active })
/**
 * The count is part of the button's name, so the click also proves how many standards are chosen.
 */
const confirm = (page: Page, count: number) =>
  page.getByRole('button', { name: `申请贡献(已选择${count}个标准)` }).click()

test('another choice of standards keeps the points of those that stay, also of those that a search hides', async ({
  open,
}) => {
  const page = await open('/gallery/appraisal')
  await page.getByRole('button', { name: '同一问题在一个季度之内重复出现' }).click()
  await standard(page, '主动承担职责以外的紧急工作').getByRole('checkbox').uncheck()
  // Checking it again puts it behind the other two, which is why standard-1 comes third below,
  // still with its 4 points.
  await standard(page, '主动承担职责以外的紧急工作').getByRole('checkbox').check()
  await page.getByPlaceholder('请输入关键字搜索').fill('专利')
  // Waits until the search has narrowed the list, before something in it is checked.
  await expect(page.getByRole('article')).toHaveCount(1)
  await standard(page, '取得专利').getByRole('checkbox').check()
  await page.getByPlaceholder('请输入关键字搜索').fill('回访')
  await standard(page, '客户回访').getByRole('checkbox').check()
  // Three from the start and one from each search make five, though the last search hides some of
  // them.
  await confirm(page, 5)
  await expect(page.getByText('贡献标准/创新提案/取得专利或软件著作权')).toBeVisible()
  expect((await told(page)).standardList).toEqual([
    { id: 'standard-2', score: 5 },
    { id: 'standard-16', score: -2 },
    { id: 'standard-1', score: 4 },
    { id: 'standard-14', score: 50 },
    { id: 'standard-20', score: 2 },
  ])
})

test('points can be typed below zero', async ({ open }) => {
  const page = await open('/gallery/appraisal')
  // The second number input belongs to the third standard in the report, so the two indexes
  // differ.
  const points = page.getByRole('spinbutton').nth(1)
  await points.clear()
  // Typing key by key passes through a lone minus sign, which the input has to bear; `fill` would
  // skip that state.
  await points.pressSequentially('-3')
  await expect(points).toHaveValue('-3')
  expect((await told(page)).standardList[2]).toEqual({ id: 'standard-16', score: -3 })
})

test('each standard can be taken off again, the last one too', async ({ open }) => {
  const page = await open('/gallery/appraisal')
  // The standards move up after each removal, so the first button is there until none is left.
  for (const left of [2, 1, 0]) {
    await page.getByRole('button', { name: '移除第1条标准' }).click()
    expect((await told(page)).standardList).toHaveLength(left)
  }
  await expect(page.getByText('行为标准通报')).toHaveCount(0)
})

test('the picker answers with one standard at least', async ({ open }) => {
  const page = await open('/gallery/appraisal')
  // Leaves one of the three, so that unchecking it in the picker empties the choice.
  for (const _ of [1, 2]) await page.getByRole('button', { name: '移除第1条标准' }).click()
  await page.getByRole('button', { name: /^贡献标准\// }).click()
  await page.getByRole('article').getByRole('checkbox', { checked: true }).uncheck()
  await page.getByRole('button', { name: '申请贡献' }).click()
  await expect(page.getByRole('alert')).toHaveText('请选择标准！')
  // Leaving the picker after the refusal must keep the standard that the form had.
  await page.goBack()
  expect((await told(page)).standardList).toHaveLength(1)
})

test('members are told of the standards, and key results take a new value', async ({ open }) => {
  const page = await open('/gallery/appraisal')
  const form = page.getByRole('region', { name: '审核任务' })
  await form.getByRole('button', { name: '选择通报成员' }).click()
  await choosePeople(page, '赵敏', '李思涵')
  await form.getByRole('button', { name: '移除赵敏' }).click()
  await expect(form.getByRole('button', { name: '移除李思涵' })).toBeVisible()
  await expect(form.getByRole('button', { name: '移除赵敏' })).toHaveCount(0)
  await form.getByLabel('完成值').first().fill('15.5')
  // The tap elsewhere takes the focus from the input, and polling gives the new value time to
  // reach the report.
  await form.getByText('所属目标').click()
  await expect.poll(async () => (await told(page)).keyResultCompleteNumList[0].value).toBe('15.5')
  // Arrays are compared by length too, so exactly one of the two people remains. The untouched key
  // result keeps its number, while the typed one is text.
  expect(await told(page)).toMatchObject({
    relationStandardCCIds: [expect.any(String)],
    keyResultCompleteNumList: [{ id: 'key-1' }, { id: 'key-2', value: 1280000 }],
  })
  await expect(page.getByRole('region', { name: '评定项目' }).getByText('行为标准通报')).toHaveCount(0)
})
