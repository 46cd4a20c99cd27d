/*
 * Follows rewards from publishing through claiming to withdrawal, on the list and on the detail
 * page. Where two people are involved, both pages are open before the action, so what one does has
 * to appear on the other's page unasked. Refusals are partly real and partly put in by routes, and
 * the page must show the service's message and keep or restore what it displayed.
 */
import { agree, button, expect, type Page, shown, test, told } from '../../../tests/app'
import { row } from '../../../tests/task'

const LIST = '/pagesTask/reward/reward'
const detail = (id: string) => `/pagesTask/reward/rewardDetail?id=${id}`
const card = (page: Page, title: string) => shown(page).getByRole('article').filter({ hasText: title })
const MEMBER = '13800000028' // 萧然, of the department that the rewards are offered to

test('what is published is offered to its department, and to nobody else', async ({ open, openAs }) => {
  const page = await open(LIST)
  const member = await openAs(MEMBER, LIST)
  await expect(card(member, '整理产品图库')).toBeVisible()
  await button(page, '发布悬赏').tap()
  await page.getByPlaceholder('请输入任务标题(必填)').fill('拍摄展厅')
  await button(page, /选择部门/).tap()
  await page.getByRole('checkbox', { name: '市场部' }).tap()
  await button(page, '确定').tap()
  // The same 25 goes into all three fields; as a duration in hours it makes one day and one hour,
  // which is the 1天1小时 expected on the card below.
  for (const field of ['领取人数', '每人领取次数', '执行时长']) await page.getByPlaceholder(`请输入${field}`).fill('25')
  await button(page, /撤回时间/).tap()
  await page.getByRole('button', { name: '2030年' }).tap()
  await button(page, '确认').tap()
  await button(page, '发布').tap()
  await expect(card(page, '拍摄展厅')).toContainText('创建')
  await expect(card(member, '拍摄展厅')).toContainText('接收后 1天1小时截止')
  await shown(page).getByRole('tab', { name: '待领悬赏' }).tap()
  // Another reward is awaited in this tab first. Without that, the absence checked next could just
  // mean that the list had not loaded yet.
  await expect(card(page, '翻译海外客户的安装手册')).toBeVisible()
  await expect(shown(page).getByRole('tabpanel', { name: '待领悬赏' }).getByText('拍摄展厅')).toHaveCount(0)
})

test('a claim makes a task, and its publisher follows it', async ({ open, openAs }) => {
  const page = await open(detail('check-reward'))
  const member = await openAs(MEMBER, LIST)
  // The double click must yield a single claim: the publisher's count shows 1, and the member's
  // task list holds one card.
  await card(member, '整理产品图库').getByRole('button', { name: '领取悬赏' }).dblclick()
  await told(member, '领取成功，任务已开始')
  await expect(row(page, '已领取数量')).toContainText('1')
  await expect(shown(page).getByText('领取记录')).toBeVisible()
  await member.getByRole('navigation').getByRole('button', { name: '任务' }).tap()
  await expect(card(member, '整理产品图库')).toHaveCount(1)
  await button(page, /萧然/).tap()
  await expect(row(page, '负责人')).toContainText('萧然')
})

test('who may not claim a reward learns why', async ({ open }) => {
  const page = await open(detail('reward-2'))
  await page.route('**/rewardTask/get', (route) => route.fulfill({ json: { statusCode: 102, msg: '领取名额已满' } }))
  await button(page, '领取悬赏').tap()
  await told(page, '领取名额已满')
  await page.waitForTimeout(1500) // by then it would have gone
  await expect(row(page, '已领取数量')).toBeVisible()
})

test('a reward shows its own fields, and not those that are filled in with the result', async ({ open, page }) => {
  // The real answer is fetched and only its field groups are replaced, so the rest of the page
  // works on genuine data.
  await page.route('**/rewardTask/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    // The item's own type is 1 in both groups; they differ in the group's type alone, and that
    // decides whether a group is shown.
    const group = (type: number, name: string) => {
      return { id: name, type, name, itemList: [{ id: name, name, type: 1, value: '1' }] }
    }
    answer.data.customItemList = [group(1, '客户编号'), group(2, '验收编号')]
    await route.fulfill({ json: answer })
  })
  await open(detail('reward-2'))
  await expect(shown(page).getByText('客户编号').first()).toBeVisible()
  await expect(shown(page).getByText('验收编号')).toHaveCount(0)
})

test('how many rewards there may be is the service’s to say', async ({ open }) => {
  const page = await open(detail('reward-issued'))
  await row(page, '悬赏数量').tap()
  // The dialog lets the zero through, and the message that follows is the service's refusal.
  await page.getByRole('dialog').getByLabel('最多', { exact: true }).fill('0')
  await agree(page)
  await told(page, '人数和次数必须大于0')
})

test('the days of another cycle are chosen anew, and a refused department is taken back', async ({ open }) => {
  const page = await open(detail('reward-issued'))
  await row(page, '循环日期').tap()
  const days = page.getByRole('dialog', { name: '修改循环日期' })
  // Switching the kind of cycle drops the days chosen for the old one, so confirming at once is
  // refused.
  await days.getByRole('switch', { name: '每月任务' }).tap()
  await days.getByRole('button', { name: '确认' }).tap()
  await told(page, '请至少选择一个日期')
  await days.getByRole('button', { name: '14号' }).tap()
  // A second tap on the same day takes it out again, which leaves the 15th alone and makes the row
  // read 15日;.
  await days.getByRole('button', { name: '14号' }).tap()
  await days.getByRole('button', { name: '15号' }).tap()
  await days.getByRole('button', { name: '确认' }).tap()
  await expect(row(page, '循环日期')).toContainText('15日;')
  await expect(days).toBeHidden()

  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 102, msg: '部门已停用' } }))
  await row(page, '悬赏部门').tap()
  await page.getByRole('checkbox', { name: '财务部' }).tap()
  await button(page, '确定').tap()
  await told(page, '部门已停用')
  // The department was picked and confirmed, but the edit was refused, so the row must not go on
  // showing it.
  await expect(row(page, '悬赏部门')).not.toContainText('财务部')

  await button(page, '撤回').tap()
  await agree(page)
  await expect(shown(page).getByText('已撤回').first()).toBeVisible()
  await expect(button(page, '撤回')).toHaveCount(0)
})
