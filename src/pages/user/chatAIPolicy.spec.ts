/*
 * Drives the page of AI assistant preferences in a browser: from its defaults through refused
 * input and a failed save to a stored state that a reload brings back. The second test wants the
 * save button disabled while the preferences couldn't be loaded, so that defaults can't overwrite
 * them, and a retry to bring them in.
 */
import { expect, test } from '../../../tests/app'

test('the preferences are kept, and only sound ones', async ({ open }) => {
  const page = await open('/pages/user/chatAIPolicy')
  const toast = page.getByRole('alert')
  const limit = page.getByLabel('批量操作阈值')
  const save = page.getByRole('button', { name: '保存' })
  const sent: (string | null)[] = []
  // Registered before the first save, so that the empty list further down proves that no wrong
  // value left the page.
  page.on('request', (request) => request.url().endsWith('/profile/update') && sent.push(request.postData()))
  await expect(limit).toHaveValue('10')
  await expect(page.getByLabel('每次审批卡确认（推荐）')).toBeChecked()

  await page.getByText('按会话授权自动执行', { exact: true }).click()
  await page.getByRole('switch').click()
  for (const wrong of ['0', '1001', '']) {
    await limit.fill(wrong)
    await save.click()
    await expect(toast).toHaveText('批量阈值需为 1-1000 之间的整数')
  }
  expect(sent).toEqual([])
  // The fraction is cut off, neither rounded nor refused: 25.9 reads 25 after the reload.
  await limit.fill('25.9')
  await page.context().setOffline(true)
  await save.click()
  await expect(toast).toHaveText('保存失败')
  await page.context().setOffline(false)
  // Nothing is filled in again: the failed save has to leave the input as it was.
  await save.click()
  await expect(toast).toHaveText('已保存')

  await page.reload()
  await expect(limit).toHaveValue('25')
  await expect(page.getByLabel('按会话授权自动执行', { exact: true })).toBeChecked()
  await expect(page.getByRole('switch')).toBeChecked()
})

test('preferences that could not be loaded, or were refused, are not stored over', async ({ open, page }) => {
  await page.route('**/chatAI/profile/get', (route) => route.fulfill({ json: { statusCode: 101, msg: '系统繁忙' } }))
  await open('/pages/user/chatAIPolicy')
  await expect(page.getByRole('button', { name: '保存' })).toBeDisabled()
  await page.unrouteAll()
  await page.getByRole('button', { name: '加载失败，点击重试' }).click()
  await expect(page.getByLabel('批量操作阈值')).toHaveValue('10')
})
