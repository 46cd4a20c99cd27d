/*
 * Takes one review through its life with two users on the same target: refused while a part is
 * missing, kept while offline, sent, read by the colleague and changed by its author. The steps
 * build on each other, so their order matters.
 */
import { button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

const TARGET = '/pagesTarget/detail?targetId=target-1'
const OWNER = '13800000027' // 董明哲
const reviews = async (page: Page) => shown(page).getByRole('tab', { name: /^复盘/ }).tap()

test('a review with its files is written once, read by all, and changed by its author alone', async ({
  open,
  openAs,
}) => {
  const colleague = await openAs(OWNER, TARGET)
  const page = await open(TARGET)
  await reviews(page)
  await button(page, '复盘').tap()
  await page.getByLabel('价值与收获').fill('新签客户 & 老客户\n都超过预期')
  await page.getByLabel('不足与改进方法').fill('响应偏慢')
  await button(page, '提交').tap()
  await told(page, '请输入改进计划')
  await page.getByLabel('改进计划').fill('增设值班')
  await button(page, /^请选择参与人/).tap()
  await choosePeople(page, '张伟')
  // The failed attempt must leave the form filled, since it is sent again below without typing
  // anything anew.
  await page.context().setOffline(true)
  await button(page, '提交').tap()
  await told(page, '网络异常，请稍后重试')
  await page.context().setOffline(false)
  // Two quick taps may create only one review; the count of 1 in the tab's title shows it.
  await button(page, '提交').dblclick()
  await told(page, '提交成功')
  await expect(shown(page).getByRole('tab', { name: '复盘(1)' })).toBeVisible()

  await reviews(colleague)
  await expect(shown(colleague).getByText('新签客户 & 老客户')).toBeVisible()
  await button(colleague, '陈志远').tap()
  await expect(colleague.getByRole('heading', { name: '复盘详情' })).toBeVisible()
  await expect(shown(colleague).getByText('增设值班')).toBeVisible()
  await expect(button(colleague, '确认修改')).toBeHidden()

  await button(page, '陈志远').tap()
  await page.getByLabel('改进计划').fill('增设周末值班')
  await button(page, '确认修改').tap()
  await told(page, '修改成功')
  await expect(shown(page).getByText('增设周末值班')).toBeVisible()
})
