import { button, choosePeople, expect, shown, test } from '../../../tests/app'
import { CREATOR, row, taskPage } from '../../../tests/task'

test.use({ phone: CREATOR })

test('the checker, the kind of check and its points are chosen together', async ({ open }) => {
  const page = await open(taskPage('task-inReview-checker-process'))
  const checker = row(page, '审核人')
  await checker.click()
  await expect(shown(page).getByLabel('审核类型')).toHaveValue('过程检查')
  await button(page, '陈志远').click()
  await choosePeople(page, '曹颖')
  await shown(page).getByLabel('贡献点').fill('5')
  await button(page, '确定').click()
  await expect(checker).toContainText('曹颖')

  await checker.click()
  await expect(button(page, '曹颖')).toBeVisible()
  await expect(shown(page).getByLabel('贡献点')).toHaveValue('5')
})
