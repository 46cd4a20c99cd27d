import type { Browser } from '@playwright/test'
import { expect, type Page, signIn, test } from '../../../tests/app'

const CREATOR = '13800000004' // 王建国, where the first user isn't
const EXECUTOR = '13800000006' // 李思涵
const RECEIVER = '13800000030' // 曹颖

/** On the page in front. */
const shown = (page: Page) => page.locator('.page-box:not(.away)').last()
const button = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true })
const told = (page: Page, text: string) => expect(page.getByRole('alert')).toHaveText(text)
const agree = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const row = (page: Page, label: string) =>
  shown(page).locator('.field-list .van-cell', { has: page.getByText(label, { exact: true }) })
const state = (page: Page) => row(page, '状态')

const openTask = async (page: Page, id: string) => {
  await page.goto(`/pagesTask/detail/detail?id=${id}`)
  await expect(state(page)).toBeVisible()
}
/** A colleague who looks at the same task in the same company. */
async function joinedBy(browser: Browser, page: Page, phone: string, id: string) {
  const context = await browser.newContext()
  await context.addCookies((await page.context().cookies()).filter(({ name }) => name === 'world'))
  const other = await context.newPage()
  await signIn(other, phone)
  await openTask(other, id)
  return other
}
/** Wherever the task's page offers it. */
async function press(page: Page, name: string) {
  await expect(button(page, name).or(button(page, '更多')).first()).toBeVisible()
  if (!(await button(page, name).isVisible())) await button(page, '更多').click()
  await button(page, name).click()
}
async function give(page: Page, label: string, reason: string) {
  await shown(page).getByLabel(label).fill(reason)
  await button(page, '确定').click()
}
async function choose(page: Page, label: string, option: string) {
  await shown(page).getByLabel(label).click()
  await button(page, option).click()
  await button(page, '确认').click()
}

test('a refused task is sent again; the refusal outlives a lost network and goes out once', async ({
  open,
  browser,
}) => {
  const id = 'task-toConfirm-executor'
  const page = await open()
  await openTask(page, id)
  const creator = await joinedBy(browser, page, CREATOR, id)

  await press(page, '拒收')
  const reason = shown(page).getByLabel('备注')
  await reason.fill('本周没有空档')
  await page.context().setOffline(true)
  await button(page, '确定').click()
  await told(page, '提交失败，请重试')
  await expect(reason).toHaveValue('本周没有空档')
  await page.context().setOffline(false)
  let sent = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/taskInfo/refuse')) sent += 1
  })
  await button(page, '确定').dblclick()
  await expect(state(page)).toContainText('已拒收')
  expect(sent).toBe(1)

  await expect(creator.getByRole('region', { name: '负责人拒收了任务' })).toContainText('本周没有空档')
  await press(creator, '重发')
  await choose(creator, '截止时间', '23时')
  await button(creator, '确定').click()
  await expect(state(page)).toContainText('待确认')
  await creator.context().close()
})

test('a task is handed on and received', async ({ open, browser }) => {
  const id = 'task-toConfirm-executor'
  const page = await open()
  await openTask(page, id)
  await press(page, '转发')
  await button(page, '确认').click()
  await told(page, '请选择负责人')
  await button(page, '请选择负责人').click()
  await shown(page).getByRole('tab', { name: '姓名' }).click()
  const people = shown(page).getByRole('region', { name: '姓名' })
  await people.getByText('曹颖', { exact: true }).click()
  await people.getByRole('button', { name: /^确认/ }).click()
  await button(page, '原始任务').click()
  await expect(state(page)).toContainText('待确认')
  await button(page, '返回').click()
  await expect(shown(page).getByText('曹颖')).toBeVisible()
  await button(page, '确认').click()
  await expect(state(page)).toContainText('已转发')

  const receiver = await joinedBy(browser, page, RECEIVER, id)
  await press(receiver, '接收')
  await agree(receiver)
  await expect(state(page)).toContainText('执行中')
  await receiver.context().close()
})

test('a task is suspended and started again, each on request', async ({ open, browser }) => {
  const id = 'task-running-executor'
  const page = await open()
  await openTask(page, id)
  const creator = await joinedBy(browser, page, CREATOR, id)
  await press(page, '申请挂起')
  await give(page, '备注', '等待客户资料')
  await press(creator, '同意')
  await expect(state(page)).toContainText('挂起')
  await press(page, '申请启动')
  await give(page, '备注', '资料已到')
  await press(creator, '同意启动')
  await agree(creator)
  await expect(state(page)).toContainText('执行中')
  await creator.context().close()
})

test('a withdrawal is asked for and granted', async ({ open, browser }) => {
  const id = 'task-running-creator'
  const page = await open()
  await openTask(page, id)
  const executor = await joinedBy(browser, page, EXECUTOR, id)
  await press(page, '撤回')
  await give(page, '备注', '客户取消了订单')
  await press(executor, '同意撤回')
  await agree(executor)
  await expect(executor.getByRole('heading', { name: '任务详情' })).toHaveCount(0)
  await expect(page.getByRole('heading', { name: '任务详情' })).toHaveCount(0)
  await executor.context().close()
})

test('the executor gets more time on request', async ({ open, browser }) => {
  const id = 'task-running-executor'
  const page = await open()
  await openTask(page, id)
  const creator = await joinedBy(browser, page, CREATOR, id)
  const deadline = row(page, '截止时间')
  await deadline.click()
  await button(page, '保存修改').click()
  await told(page, '截止时间不能为空')
  await choose(page, '截止时间', '23时')
  await button(page, '保存修改').click()
  await told(page, '修改类型不能为空')
  await choose(page, '修改类型', '其他原因')
  await button(page, '保存修改').click()
  await told(page, '修改原因不能为空')
  await shown(page).getByLabel('输入原因').fill('测试环境周五才就绪')
  await button(page, '保存修改').click()

  await expect(deadline).toContainText('测试环境周五才就绪')
  await press(creator, '同意修改')
  await agree(creator)
  await expect(deadline).not.toContainText('测试环境周五才就绪')
  await expect(deadline).toContainText(' 23:')
  await creator.context().close()
})
