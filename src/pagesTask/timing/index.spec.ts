/*
 * Drives the pages of recurring tasks through a browser: setting one up, changing its rule and
 * terms, running it at once, and having it refused, sent again and deleted. Most steps run against
 * the service that the test app answers with; routes step in where a refusal or a special record
 * is needed. Two tests watch what is saved, one by counting requests and one by reading the
 * request's body.
 */
import { agree, button, choosePeople, expect, type Page, placeOf, shown, test, told } from '../../../tests/app'
import { row } from '../../../tests/task'

const item = (page: Page, title: string) => shown(page).getByRole('article').filter({ hasText: title })
const detail = (id: string) => `/pagesTask/detail/autoDetail?id=${id}`

test('a recurring task is set up, listed with its next run, and changed in place', async ({ open }) => {
  const page = await open('/pagesTask/timing/index')
  await button(page, '新建自动化任务').tap()
  const rule = page.getByRole('dialog', { name: '设置自动化参数' })
  await rule.getByRole('radio', { name: '周' }).tap()
  for (const day of ['周二', '周五']) await rule.getByRole('button', { name: day }).tap()
  await rule.getByRole('button', { name: '确定' }).tap()
  await page.getByPlaceholder('请输入任务标题(必填)').fill('检查会议室投影')
  await button(page, /^负责人/).tap()
  await choosePeople(page, '张伟')
  await button(page, '发布').tap()
  await told(page, '发布成功')
  // The steps above pick days but no time, so 09:00 is what the dialog starts with. The pattern
  // wants the rule and the date of the next run in the same row.
  await expect(item(page, '检查会议室投影')).toContainText(/每周二、周五 09:00.*下次发送：\d{4}-\d\d-\d\d 09:00/)

  await button(page, '检查会议室投影').tap()
  await row(page, '发送规则').tap()
  await rule.getByRole('radio', { name: '天' }).tap()
  // The route answers in place of the service, so nothing is stored and the row must go on showing
  // the weekly rule.
  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 102, msg: '规则过于频繁' } }))
  await rule.getByRole('button', { name: '确定' }).tap()
  await told(page, '规则过于频繁')
  await expect(row(page, '发送规则')).toContainText('每周二、周五')
  await expect(rule.getByRole('radio', { name: '天' })).toBeChecked() // to be mended, not set anew
  await rule.getByRole('button', { name: '取消' }).tap()
  await row(page, '发送规则').tap()
  await expect(rule.getByRole('radio', { name: '周' })).toBeChecked() // what was given up is no rule
  await rule.getByRole('radio', { name: '天' }).tap()
  // Has to come before the next tap, or the daily rule would be refused again.
  await page.unroute('**/singleEdit')
  await rule.getByRole('button', { name: '确定' }).tap()
  await expect(row(page, '发送规则')).toContainText('每天 09:00')
})

test('the department of a reward is ticked when it is chosen anew, and saved only where it is another', async ({
  open,
  page,
}) => {
  // Shared by both routes below: the detail is answered with these values laid over the real ones,
  // and saving changes the name here, so that a later load shows the new department.
  const given = { type: 1, isEdit: true, rewardDepName: '市场部' }
  await page.route('**/autoTask/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, ...given } } })
  })
  // Choosing 财务部 instead of 市场部 makes this 1. Confirming 财务部 a second time must leave it there.
  let saved = 0
  await page.route('**/autoTask/singleEdit', (route) => {
    saved += 1
    given.rewardDepName = '财务部'
    return route.fulfill({ json: { statusCode: 100, msg: '修改成功' } })
  })
  await open(detail('auto-task-2'))
  const department = shown(page).getByRole('radio', { name: '财务部' })
  await row(page, '悬赏部门').tap()
  await department.check()
  await button(page, '确定').tap()
  await expect(row(page, '悬赏部门')).toContainText('财务部')
  await row(page, '悬赏部门').tap()
  await expect(department).toBeChecked()
  await button(page, '确定').tap()
  await expect(row(page, '悬赏部门')).toContainText('财务部')
  expect(saved).toBe(1)
})

test('what runs at once is a task like others', async ({ open }) => {
  const page = await open(detail('auto-task-2'))
  await button(page, '立即执行').tap()
  await agree(page)
  await told(page, '已派发任务')
  await page.goto('/pages/task/index')
  await expect(item(page, '每日核对库存差异').first()).toContainText('待确认')
})

test('who has set up a task follows its refusal, sends it again and deletes it', async ({ open, openAs }) => {
  const approver = await open('/pagesTask/timing/index')
  // Both pages stay open side by side. Neither is reloaded below, so each has to follow by itself
  // what the other one does.
  const creator = await openAs('13800000055', detail('auto-task-1')) // 汪洋
  await button(approver, '每周数据备份检查').tap()
  await button(approver, '审批中').first().tap()
  await expect(approver.getByRole('dialog')).toContainText('审批提示待陈志远审批')
  await agree(approver)
  await button(approver, '审批不通过').tap()
  await shown(approver).getByRole('textbox').fill('每天检查一次更稳妥')
  await button(approver, '确定').tap()
  await expect(shown(approver).getByText('被驳回')).toBeVisible()
  await expect(button(approver, '审批不通过')).toHaveCount(0)

  await expect(shown(creator).getByText('被驳回')).toBeVisible()
  await button(creator, '重发').tap()
  await agree(creator)
  await expect(shown(approver).getByText('审批中').first()).toBeVisible()
  await button(creator, '删除').tap()
  await agree(creator)
  await told(approver, '该自动化任务已被删除')
  // Waiting for another row first makes sure that the list is there. On a page still empty, the
  // count of 0 below would pass at once.
  await expect(item(approver, '每日核对库存差异')).toBeVisible()
  await expect(item(approver, '每周数据备份检查')).toHaveCount(0)
})

test('while a filter is on, rows offer nothing', async ({ open }) => {
  const page = await open('/pagesTask/timing/index')
  // Drags from 20 pixels inside the right edge to 20 inside the left one. In a row 390 wide that
  // starts at 0, this goes from 370 to 20, in four moves instead of one jump.
  const swipe = async () => {
    const { x, y, width } = await placeOf(item(page, '整理上月差旅报销单据'))
    await page.mouse.move(x + width - 20, y + 20)
    await page.mouse.down()
    await page.mouse.move(x + 20, y + 20, { steps: 4 })
    await page.mouse.up()
  }
  await swipe()
  await button(page, '启用').tap()
  await agree(page)
  // Once enabled, the task also passes the filter for 进行中, so its row is still there for the
  // second swipe.
  await expect(item(page, '整理上月差旅报销单据')).toContainText('下次发送')
  await button(page, '筛选').tap()
  await button(page, /^状态/).tap()
  await page.getByRole('button', { name: '进行中' }).tap()
  await button(page, '确认').tap()
  await button(page, '确定').tap()
  // The filter has taken effect only when this row is gone; swiping earlier would test the
  // unfiltered list.
  await expect(item(page, '每周数据备份检查')).toHaveCount(0)
  await swipe()
  await expect(button(page, '停用')).toHaveCount(0)
})

test('the terms of what issues rewards are changed together, and a refused one is taken back', async ({ open }) => {
  const page = await open(detail('auto-task-4'))
  await row(page, '悬赏人数').tap()
  await page.getByRole('spinbutton').or(page.getByPlaceholder('请输入内容')).first().fill('8')
  // The wait starts before the tap, because a request sent earlier would not be noticed.
  const request = page.waitForRequest('**/singleEdit')
  await button(page, '确定').tap()
  const sent = Object.fromEntries(new URLSearchParams((await request).postData() ?? ''))
  // Compares the whole body: count goes along although only the number of people was changed.
  expect(sent).toEqual({ id: 'auto-task-4', type: '45', content: '{"count":1,"peopleNumber":8}' })
  await expect(row(page, '悬赏人数')).toContainText('8人')

  await page.route('**/singleEdit', (route) => route.fulfill({ json: { statusCode: 102, msg: '您没有权限' } }))
  const needed = shown(page).getByRole('switch', { name: '结果要求' })
  await needed.tap()
  await told(page, '您没有权限')
  // The tap was refused, so the switch has to stand at off again.
  await expect(needed).not.toBeChecked()
})
