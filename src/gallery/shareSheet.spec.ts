/*
 * Replaces the browser's share function with one that records its calls, then shares a poster, a
 * bare title and an unreadable picture from the gallery page.
 */
import { expect, test } from '../../tests/app'

test('a poster goes to the phone’s sheet; who leaves that can try again', async ({ open, page }) => {
  await page.addInitScript(() => {
    const shared: string[] = []
    const share = async ({ title, files }: ShareData) => {
      shared.push([title, ...(files ?? []).map((file) => file.type)].join(' '))
      // Browsers report a share sheet that the user left as an AbortError. Only the first call
      // fails, so the sheet must stay open for a second try, which succeeds.
      if (shared.length === 1) throw new DOMException('left', 'AbortError')
    }
    Object.assign(globalThis, { shared })
    Object.defineProperty(navigator, 'share', { value: share })
  })
  const shared = () => page.evaluate(() => (globalThis as unknown as { shared: string[] }).shared)
  const friends = page.getByRole('button', { name: '微信好友' })
  await open('/gallery/shareSheet')

  await page.getByText('海报', { exact: true }).click()
  await expect(page.getByAltText('要分享的图片')).toBeInViewport()
  await friends.click()
  await expect.poll(shared).toEqual(['称号晋级 image/png'])
  await expect(friends).toBeVisible()
  await friends.click()
  await expect(page.getByText('分享成功！')).toBeVisible()
  await expect(friends).toBeHidden()

  await page.getByText('只有标题').click()
  await page.getByRole('button', { name: 'QQ' }).click()
  await expect(friends).toBeHidden()
  await page.getByText('无法读取的图片').click()
  await friends.click()
  await expect(page.getByText('图片加载失败，请重试')).toBeVisible()
  // Both tries with the poster are recorded, then the title without a file type. The unreadable
  // picture adds no entry, because it failed before the share function was called.
  expect(await shared()).toEqual(['称号晋级 image/png', '称号晋级 image/png', '称号晋级'])
})
