/*
 * Checks the form that sets a task's checker, opened from the detail page's rows. The first test
 * saves a new person with points and reopens the form; the second confirms without a change and
 * expects no edit to be sent.
 */
import { button, choosePeople, expect, shown, test } from '../../../tests/app'
import { CREATOR, row, taskPage } from '../../../tests/task'

test.use({ phone: CREATOR })

test('the checker, the kind of check and its points are chosen together', async ({ open }) => {
  const page = await open(taskPage('task-inReview-checker-process'))
  const checker = row(page, '审核人')
  await checker.click()
  await expect(button(page, /审核类型/)).toContainText('过程检查')
  await button(page, '陈志远').click()
  await choosePeople(page, '曹颖')
  await shown(page).getByLabel('贡献点').fill('5')
  await button(page, '确定').click()
  await expect(checker).toContainText('曹颖')

  // Opening the form again shows whether it starts from the saved values.
  await checker.click()
  await expect(button(page, '曹颖')).toBeVisible()
  await expect(shown(page).getByLabel('贡献点')).toHaveValue('5')
})

test('who looks at a delegation and changes nothing leaves it as it is', async ({ page, open }) => {
  await page.route('**/taskInfo/detail', async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    // The delegation is written into the real answer, so the task itself stays unchanged in the
    // service.
    answer.data.delegateChecker = { id: 'delegate', name: '孙磊', headImg: '', delegateType: 3 }
    await route.fulfill({ response, json: answer })
  })
  const edits: string[] = []
  page.on('request', (request) => request.url().endsWith('/singleEdit') && edits.push(request.url()))
  await open(taskPage('task-inReview-checker-process'))
  const delegate = row(page, '委托审核：')
  await delegate.click()
  await expect(button(page, '孙磊')).toBeVisible()
  await button(page, '确定').click()
  // Being back on the task shows that the form has finished; comparing the edits earlier could
  // miss a late request.
  await expect(delegate).toBeInViewport()
  expect(edits).toEqual([])
})
