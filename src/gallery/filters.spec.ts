/*
 * Fills the filter panel field by field, closes it unconfirmed, then opens it again and confirms.
 * Choices must survive the closing, yet reach the result only by the confirmation.
 */
import { choosePeople, expect, shown, test } from '../../tests/app'

test('each kind of field can be chosen and cleared; what was chosen waits while the panel is closed', async ({
  open,
}) => {
  const page = await open('/gallery/filters')
  const front = shown(page)
  // Names match in part, so once a department is chosen 清除所属部门 matches too; `first` picks one of
  // them.
  const field = (title: string) => front.getByRole('button', { name: title }).first()
  const confirm = () => front.getByRole('button', { name: /^确(认|定)/ }).last()
  const result = front.getByRole('status')
  await field('筛选').click()

  await field('所属部门').click()
  await front.getByText('市场部', { exact: true }).click()
  await confirm().click()
  await expect(field('所属部门')).toContainText('市场部')
  await field('参与人').click()
  await choosePeople(page, '曹颖', '蔡明')
  await field('开始时间').click()
  await front.getByRole('button', { name: '确认' }).click()
  await front.getByPlaceholder('请输入客户名称').fill('华成仪表')

  // Left without confirming: the result mustn't know the choices yet, though the panel still holds
  // them.
  await page.goBack()
  await expect(result).not.toContainText('曹颖')
  await field('筛选').click()
  await front.getByRole('button', { name: '清除所属部门' }).click()
  await confirm().click()
  await expect(result).toContainText('曹颖')
  await expect(result).toContainText('蔡明')
  await expect(result).toContainText('"customer": "华成仪表"')
  await expect(result).toContainText(/"begin": "\d{4}-\d\d-\d\d"/)
  // A cleared field stays in the result as an empty list instead of vanishing.
  await expect(result).toContainText('"department": []')
})
