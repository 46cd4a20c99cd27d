/*
 * Plays the operations on a task's page as executor and as creator: the toolbar, asking for a
 * change and answering it, resuming late work, and deletion. Each test opens a prepared task that
 * is already in the state it needs. Where a test needs a record that differs from the prepared
 * one, it fetches the service's answer and alters only the fields in question before the page gets
 * it.
 */
import { agree, button, expect, shown, test, told } from '../../../tests/app'
import { more, taskPage } from '../../../tests/task'

test('the bar shows what comes next, and the rest behind a button', async ({ open, page }) => {
  await open(taskPage('task-running-executor'))
  const bar = page.getByRole('toolbar', { name: '操作' }).getByRole('button')
  // A list of texts checks number and order too, so a fourth button in the bar would fail here.
  await expect(bar).toHaveText(['完成任务', '提交进展', '更多'])
  await more(page, '关注')
  await told(page, '已关注')
  await expect(page.getByRole('img', { name: '已关注' })).toBeVisible()
  await button(page, '更多').click()
  await expect(button(page, '取消关注')).toBeVisible()
})

test('who may not change the points asks for it, and the initiator answers below the task', async ({ open, page }) => {
  await open(taskPage('task-running-executor'))
  await page.getByText('贡献点', { exact: true }).click()
  await expect(page.getByRole('heading', { name: '负责人申请修改' })).toBeVisible()

  // The other side of the story starts from its own prepared task, where the request already
  // waits; the request page opened above is never filled in.
  await page.goto(taskPage('task-changeAsked-creator'))
  const request = page.getByRole('region', { name: '负责人申请修改贡献点' })
  await expect(request).toContainText('新增了两个联调接口')
  await expect(page.getByText('变更为 18点')).toBeVisible()
  await button(page, '同意修改').click()
  await expect(page.getByText('负责人申请将任务贡献值修改为18点，您确认通过吗？')).toBeVisible()
  await agree(page)
  await expect(request).toBeHidden()
  await expect(page.getByText('变更为 18点')).toBeHidden()
})

test('a request of a kind that the service doesn’t name can be agreed to all the same', async ({ open, page }) => {
  await page.route('**/taskInfo/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    // Without its kind the request can't be put as "points to 18". The question must fall back to
    // the general wording, and the answer must still go through.
    delete answer.data.exeEditType
    await route.fulfill({ json: answer })
  })
  await open(taskPage('task-changeAsked-creator'))
  await button(page, '同意修改').click()
  await expect(page.getByText('负责人申请修改任务，您确认通过吗？')).toBeVisible()
  await agree(page)
  await expect(button(page, '同意修改')).toBeHidden()
})

test('who has asked for a change goes on with the work, and finds the request above it', async ({ open, page }) => {
  await open(taskPage('task-changeAsked-executor'))
  // Buttons that belong to the user's own request are kept out of the bar. Taking it back is
  // therefore looked for inside the request's region below.
  await expect(page.getByRole('toolbar').getByRole('button')).toHaveText(['完成任务', '提交进展', '更多'])
  const request = page.getByRole('region', { name: '负责人申请修改贡献点' })
  await button(page, '提交进展').click()
  await expect(shown(page).getByText('40小时')).toBeVisible()
  await page.goBack()
  await request.getByRole('button', { name: '撤销申请' }).click()
  await expect(request).toBeHidden()
})

// `recover` asks about the deadline only if it has passed and its mode isn't `none`. With the 2020
// date, `request` must stop at that question, while `none` must go straight on to running.
for (const mode of ['request', 'none'])
  test(`work goes on after its deadline, which can be changed first: ${mode}`, async ({ open, page }) => {
    await page.route('**/taskInfo/detail', async (route) => {
      const { data, ...answer } = await (await route.fetch()).json()
      const editPermission = { ...data.editPermission, closingTime: { canEdit: mode !== 'none', mode } }
      await route.fulfill({ json: { ...answer, data: { ...data, closingTime: '2020-01-01 18:00', editPermission } } })
    })
    await open(taskPage('task-paused-executor'))
    const resume = async () => {
      await button(page, '恢复执行').click()
      await agree(page)
    }
    await resume()
    if (mode === 'request') {
      await button(page, '修改截止时间').click()
      await expect(page.getByRole('heading', { name: '负责人申请修改' })).toBeVisible()
      await page.goBack()
      // Choosing to change the deadline has closed the question without resuming anything, so the
      // way back leads to a paused task and the question has to be raised again.
      await resume()
      await button(page, '继续执行').click()
    }
    await expect(button(page, '完成任务')).toBeVisible()
  })

test('the page of a task that is gone says so and closes', async ({ open, page }) => {
  await open(taskPage('task-toSend-creator'))
  await button(page, '撤回').click()
  await page.getByRole('button', { name: '直接删除', exact: true }).click()
  await agree(page)
  await expect(page.getByRole('heading', { name: '任务详情' })).toBeHidden()
  // Opened by its address, the deleted task can only be noticed when its details are loaded.
  await page.goto(taskPage('task-toSend-creator'))
  await told(page, /已被删除/)
  await expect(page.getByRole('heading', { name: '任务详情' })).toBeHidden()
})
