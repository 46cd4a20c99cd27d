/*
 * Exercises the task form fields of one gallery page: priority pickers, split points, the points
 * calculator and the key results of a target. The tests act through visible buttons and read what
 * the page reports afterwards.
 */
import { expect, test } from '../../tests/app'

const ADDRESS = '/gallery/taskFields'

test('a picker of priorities begins at the present one, and offers all to filters', async ({ open, page }) => {
  await open(ADDRESS)
  await page.getByText('优先级', { exact: true }).click()
  const selected = page.locator('.van-picker-column__item--selected')
  await expect(selected).toHaveText('优先级3：普通')
  await page.getByRole('button', { name: '优先级5：最高' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByText('优先级', { exact: true }).click()
  // The confirmed priority is where the picker begins next time.
  await expect(selected).toHaveText('优先级5：最高')
  await page.goBack()
  await page.getByText('筛选优先级').click()
  await page.getByRole('button', { name: '确认' }).click()
  // Confirming the filter's picker untouched gives all priorities.
  await expect(page.getByText('全部优先级')).toBeVisible()
})

test('split points explain themselves without opening the row beneath', async ({ open, page }) => {
  await open(ADDRESS)
  await page.getByRole('button', { name: '+10' }).click()
  await expect(page.getByRole('dialog')).toContainText('原始贡献点：10点\n已分解贡献点：4点\n剩余贡献点：6点')
  // This text would appear if the tap had reached the row as well.
  await expect(page.getByText('打开任务')).toHaveCount(0)
})

test('the calculator proposes points from hours, then from a cost, and starts afresh', async ({ open, page }) => {
  await open(ADDRESS)
  const row = page.getByText('智能计算', { exact: true })
  const take = page.getByRole('button', { name: '确定' })
  await row.click()
  await expect(page.getByText('预计可设置贡献点 18')).toBeVisible() // 1 hour, difficulty 1.2, priority 1.5
  await page.getByRole('button', { name: '简单' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await row.click()
  // The cancelled choice of 简单 is forgotten: the calculator opens with 困难 again.
  await expect(page.getByRole('button', { name: '困难' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByLabel('预计工时').fill('8')
  // One hour gave 18, which is 10 × 1.2 × 1.5, so eight hours give 144.
  await expect(page.getByText('预计可设置贡献点 144')).toBeVisible()
  await take.click()
  await expect(page.getByText('144 点，难度 3，8 小时')).toBeVisible()
  await row.click()
  await page.getByRole('tab', { name: '按成本计算' }).click()
  await page.getByLabel('预计成本').fill('250')
  await take.click()
  // A cost of 250 gives 7.5 points, or 3 for every 100. The hours are back at 1 although 8 were
  // taken before, since each opening starts afresh.
  await expect(page.getByText('7.5 点，难度 3，1 小时')).toBeVisible()
})

test('without rates from its page the calculator loads them once, and tries again after a failure', async ({
  open,
  page,
}) => {
  let asked = 0
  const tool = {
    workingScore: 5,
    difficultyList: [{ name: '普通', value: 1 }],
    priorityList: [1, 1, 1].map((value) => ({ value })),
  }
  // The first request breaks off and the second brings the rates.
  await page.route('**/task/taskInfo/createInit', (route) =>
    ++asked === 1 ? route.abort() : route.fulfill({ json: { statusCode: 100, data: { tool } } }),
  )
  await open(ADDRESS)
  // Each pair holds the proposed points and the requests made so far. The failed load leaves 0
  // points, the next opening asks again, and the third uses the loaded rates, so the count stays
  // at 2.
  for (const [score, calls] of [
    [0, 1],
    [30, 2],
    [30, 2],
  ]) {
    await page.getByText('按公司设置计算').click()
    await expect(page.getByText(`预计可设置贡献点 ${score}`)).toBeVisible()
    await page.getByRole('button', { name: '取消' }).click()
    // The closing sheet must be gone before the next round, or its button could be mistaken for
    // that of the new one.
    await expect(page.getByRole('button', { name: '取消' })).toBeHidden()
    expect(asked).toBe(calls)
  }
})

test('key results of the target are chosen and removed; removing the target leaves them unsaid', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  const told = page.getByRole('status')
  await page.getByRole('button', { name: '关联关键结果' }).click()
  const first = page.getByRole('checkbox', { name: '新签 30 家年度合同客户' })
  await expect(first).toBeChecked()
  await page.getByRole('checkbox', { name: '老客户续约率达到 92%' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The first key result was already chosen, so ticking the second reports both.
  await expect(told).toHaveText('关键结果：target-1-key-1、target-1-key-2')
  await page.getByRole('button', { name: '断开新签 30 家年度合同客户' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  // Cancelling the question keeps the key result, with its progress still on show.
  await expect(page.getByText('87.50%')).toBeVisible()
  await page.getByRole('button', { name: '断开新签 30 家年度合同客户' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(told).toHaveText('关键结果：target-1-key-2')
  await page.getByRole('button', { name: '移除目标' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // The report names just the missing target and says nothing of key results, though the remaining
  // one disappears from the page.
  await expect(told).toHaveText('目标：无')
  await expect(page.getByText('关键结果：老客户续约率达到 92%')).toHaveCount(0)
})
