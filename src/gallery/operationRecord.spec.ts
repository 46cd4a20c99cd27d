/*
 * Opens and closes entries of an operation record and the pictures in them. The details are absent
 * until an entry is opened, so their absence is checked before and after.
 */
import { expect, test } from '../../tests/app'

test('a record opens to what was changed, with its pictures', async ({ open }) => {
  const page = await open('/gallery/operationRecord')
  const change = page.getByRole('listitem').filter({ hasText: '陈志远' })
  await expect(change).not.toContainText('截止时间')
  await change.getByText('修改了任务').click()
  await expect(change).toContainText(
    '旧截止时间:2026-05-10 18:00新截止时间:2026-05-20 18:00标签:重要2:灭火器2:灭火器压力',
  )
  // The second of the entry's pictures, so the viewer has to start at 2 / 2 and not at the first.
  await change.getByRole('button', { name: '现场照片2.jpg' }).click()
  await expect(page.getByText('2 / 2')).toBeVisible()
  await page.goBack()
  await change.getByRole('button', { name: '变更内容' }).click()
  await expect(change).not.toContainText('截止时间')

  await page.getByText('提交了审核意见').click()
  await expect(page.getByText('第3项没有结论')).toBeVisible()
  await page.getByRole('button', { name: 'AI' }).click()
  await expect(page.getByText('由“设备巡检”应用通过开放平台写入')).toBeVisible()
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByRole('switch').click()
  await expect(page.getByText('暂无记录')).toBeVisible()
})
