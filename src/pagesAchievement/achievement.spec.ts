/*
 * Follows one medal across two pages: receiving it lifts the collector achievement from Lv.1 at
 * 80% to Lv.2, which is then received as well. Each step builds on the one before, so their order
 * matters.
 */
import type { Locator } from '@playwright/test'
import { button, expect, type Page, placeOf, shown, test, told } from '../../tests/app'

const popup = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name })
/**
 * Serves the medal and the achievement alike, as both are handed over in a dialog of the same
 * name.
 */
const receive = async (page: Page) => {
  await popup(page, '恭喜您').getByRole('button', { name: '领取奖励' }).click()
  await told(page, '领取成功')
}
/** Draws a finger from the right to the left. */
async function turnLeaf(leaf: Locator) {
  const { x, y, width, height } = await placeOf(leaf)
  const finger = await leaf.page().context().newCDPSession(leaf.page())
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at.map((part) => ({ x: x + part * width, y: y + 0.6 * height })),
    })
  // The numbers are fractions of the width: on a leaf 300 wide at x = 20, the finger lands at 290
  // and its last move ends at 50. touchEnd gets none, which leaves its list of touch points empty.
  await touch('touchStart', 0.9)
  for (const part of [0.7, 0.4, 0.1]) await touch('touchMove', part)
  await touch('touchEnd')
}

test('a medal that was received raises an achievement by a level, which is received in its turn', async ({ open }) => {
  const page = await open('/pagesAchievement/index')
  const wall = shown(page)
  await wall.getByRole('tab', { name: '荣誉' }).click()
  const collector = button(page, /^奖章收藏家/)
  await expect(collector).toHaveText(/Lv\.1\s*80%/)

  await page.goto('/pagesMedal/index')
  await wall.getByRole('region', { name: '待领取' }).getByRole('button').click()
  await receive(page)
  await expect(wall.getByRole('region', { name: '待领取' })).toHaveCount(0)

  await page.goto('/pagesAchievement/index')
  await wall.getByRole('tab', { name: '荣誉' }).click()
  await collector.click()
  await expect(popup(page, '恭喜您')).toContainText('获得“奖章收藏家Lv.2”成就')
  await receive(page)
  // Receiving leaves the 工作 tab selected, so 荣誉 has to be chosen again below.
  await expect(wall.getByRole('tab', { name: '工作' })).toHaveAttribute('aria-selected', 'true')

  await wall.getByRole('tab', { name: '荣誉' }).click()
  await collector.click()
  const levels = popup(page, '奖章收藏家 Lv.2')
  await expect(levels.getByRole('button', { name: '分享好友' })).toBeVisible()
  await turnLeaf(levels)
  await expect(popup(page, '奖章收藏家 Lv.3')).toContainText('领取 12 枚奖章')
  await expect(page.getByRole('button', { name: '分享好友' })).toHaveCount(0)
})
