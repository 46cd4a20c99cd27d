/*
 * Checks on the gallery's basics page that AI badges wait for the list of AI employees, and that a
 * picture that fails to load leaves no img element behind.
 */
import { expect, test } from '../../tests/app'

test('an AI employee bears a badge once the company’s are known; a picture that fails leaves its place empty', async ({
  open,
  page,
}) => {
  // Replaced by the promise's own `done` below; calling it lets the held request go on.
  let know = () => {}
  const known = new Promise<void>((done) => {
    know = done
  })
  await page.route('**/getAiEmployeeIds', async (route) => {
    await known
    await route.continue()
  })
  await open('/gallery/basics')
  const badges = (name: string) => page.locator('.van-cell', { hasText: name }).getByRole('img', { name: 'AI 员工' })
  await expect(page.locator('.van-cell', { hasText: '头像加载失败' }).locator('img')).toHaveCount(0)
  await expect(badges('负责人是')).toHaveCount(0)
  know()
  await expect(badges('负责人是')).toHaveCount(3)
  await expect(badges('大小')).toHaveCount(0)
})
