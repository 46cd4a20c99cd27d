/*
 * Follows goods from the member's claim to the decision on it, through the pages as a user sees
 * them. One side claims, pays and reads the history; the other passes or rejects, also when a
 * request or its answer is lost on the way. The remaining tests cover goods that can't be claimed,
 * comments, and parts of the page that fail to load. Network failures are set up just before the
 * step they are meant to hit.
 */
import { agree, button, expect, loseAnswer, type Page, shown, tab, test, told } from '../../tests/app'

const MEMBER = '13800000006' // 李思涵
const row = (page: Page, text: string) => shown(page).getByRole('article').filter({ hasText: text, visible: true })
const balance = (page: Page) => shown(page).locator('header strong')

test.describe('李思涵', () => {
  test.use({ phone: MEMBER })

  test('pays for what she claims, once; limits, balance and history follow', async ({ open }) => {
    const page = await open('/pagesWelfare/index?bottomTab=goldCoin')
    // Waits until the figure has loaded, since `innerText` below reads just once and doesn't
    // retry.
    await expect(balance(page)).toHaveText(/^\d+\.\d\d$/)
    const before = Number(await balance(page).innerText())
    await tab(page, '商城福利').tap()
    await row(page, '下午茶券').getByRole('button', { name: '立即兑换' }).tap()
    // The second click must not claim again: the balance below may fall by 15 only once, and the
    // limit must read 1 of 1.
    await button(page, '确定').dblclick()
    await told(page, '申请成功，请等待审批')
    await expect(row(page, '下午茶券')).toContainText('每日限购1/ 1')
    await expect(row(page, '下午茶券').getByRole('button', { name: '立即兑换' })).toBeDisabled()
    await tab(page, '金币管理').tap()
    // `toFixed` keeps the two decimals that the page shows, so 100.00 becomes 85.00.
    await expect(balance(page)).toHaveText((before - 15).toFixed(2))
    await tab(page, '领取历史').tap()
    await expect(row(page, '下午茶券').first()).toContainText('待审批')
  })
})

test('a claim among the pending work is rejected with a reason, and the member has the coins back', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesTeam/work/work?tab=4')
  await row(page, '肩颈理疗一次').getByRole('button', { name: '【福利申请】' }).tap()
  await button(page, '驳回').tap()
  await shown(page).getByPlaceholder('请输入备注').fill('本周已订满 & 请改期')
  await button(page, '确定').tap()
  await told(page, '已驳回')
  await expect(shown(page).getByText('驳回了申请')).toBeVisible()
  // Once decided, the claim offers no further decision.
  await expect(button(page, '通过')).toHaveCount(0)

  // The refund is looked up as the member, in a page opened under her own number.
  const member = await openAs(MEMBER, '/pagesWelfare/index?bottomTab=goldCoin')
  await expect(row(member, '福利「肩颈理疗一次」未通过，退回金币')).toContainText('120')
})

test('a rejection that never arrived is simply sent again', async ({ open, page }) => {
  await open('/pagesWelfare/apply/reject?applyId=welfare-apply-2')
  await shown(page).getByPlaceholder('请输入备注').fill('名额已满')
  // Only the first request is cut off. The second goes through without any further step here.
  await page.route('**/welfare/noPass', (route) => route.abort(), { times: 1 })
  await button(page, '确定').tap()
  // A missing answer doesn't tell whether the rejection was carried out, so the message leaves it
  // open. The form stays, and the same button sends it again.
  await told(page, /可能已经成功/)
  await button(page, '确定').tap()
  await told(page, '已驳回')
})

test('a rejection that comes too late says so, and the claim beneath shows what was decided', async ({ open }) => {
  const page = await open('/pagesWelfare/index?bottomTab=wait')
  await row(page, '年度体检套餐').tap()
  await button(page, '驳回').tap()
  await shown(page).getByPlaceholder('请输入备注').fill('名额已满')
  // Unlike an aborted request, this one takes effect and only its answer is missing. That is why
  // the second attempt below finds the claim already handled.
  await loseAnswer(page, '**/welfare/noPass')
  await button(page, '确定').tap()
  await told(page, /可能已经成功/)
  await button(page, '确定').tap()
  await told(page, '该申请已处理，或您没有此操作的权限')
  // Going back raises a question, which has to be agreed to before the claim appears again.
  await page.goBack()
  await agree(page)
  // Exactly one entry, although the rejection was sent twice.
  await expect(shown(page).getByText('驳回了申请')).toHaveCount(1)
  await expect(button(page, '驳回')).toHaveCount(0)
})

test('whoever may decide passes a claim, which leaves the list of those that wait', async ({ open }) => {
  const page = await open('/pagesWelfare/index?bottomTab=wait')
  await row(page, '年度体检套餐').tap()
  await button(page, '通过').tap()
  await agree(page)
  await expect(shown(page).getByText('通过了申请')).toBeVisible()
  await page.goBack()
  // This row shows that the list has loaded. Without it, the count of 0 below would also hold for
  // a list that is still empty.
  await expect(row(page, '肩颈理疗一次')).toBeVisible()
  await expect(row(page, '年度体检套餐')).toHaveCount(0)
})

test('goods out of reach say what is missing; a comment is sent once it says something', async ({ open }) => {
  const page = await open('/pagesWelfare/detail?goodsId=welfare-7')
  for (const why of ['(贡献不足)', '(未达到)']) await expect(shown(page).getByText(why).first()).toBeVisible()
  await expect(button(page, '立即兑换')).toBeDisabled()
  const text = shown(page).getByPlaceholder('说点什么')
  // Enter on the empty field sends nothing and asks for a text instead.
  await text.press('Enter')
  await told(page, '请输入评论内容！')
  await text.fill('坐着很舒服')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  // Declining keeps the page and the text, so Enter can still send it.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await text.press('Enter')
  await expect(row(page, '坐着很舒服')).toContainText('陈志远')
  await expect(text).toHaveValue('')
})

test('without network no balance is made up, and each part loads by itself', async ({ open, page }) => {
  // Both failures must be in place before the page opens, as it loads these parts at once.
  await page.route('**/welfare/category/list', (route) => route.abort())
  await page.route('**/welfare/config', (route) => route.abort())
  await open('/pagesWelfare/index?bottomTab=goldCoin')
  await expect(row(page, '日报').first()).toBeVisible()
  // Checked after the row above has come, when the page has had time to show a wrong figure.
  await expect(shown(page).getByText('0.00')).toHaveCount(0)
  // The failures are lifted one by one: the balance recovers while the categories still can't
  // load, and these need a retry of their own.
  await page.unroute('**/welfare/config')
  await button(page, '加载失败，点击重试').tap()
  await expect(balance(page)).toHaveText(/^\d+\.\d\d$/)
  await page.unroute('**/welfare/category/list')
  await tab(page, '商城福利').tap()
  await button(page, '加载失败，点击重试').tap()
  await expect(row(page, '下午茶券')).toBeVisible()
})
