/*
 * Opens the pop-ups named in POPUPS one after another, checks that each lies within the screen,
 * and closes it with a step back in the browser's history before the next is opened.
 */
import { expect, shown, test } from '../../tests/app'

const POPUPS =
  '日期 月份 时间段 选项 优先级 周期 部门 更多 筛选 提问 批量增加 语音 分享 改文字 改选项 状态 请选择月份和日期'

test('every pop-up stands whole on the screen, though its host moves with its tab, and closes by the back', async ({
  open,
}) => {
  test.slow()
  const page = await open('/gallery/popups')
  for (const name of POPUPS.split(' ')) {
    await shown(page).getByText(name, { exact: true }).click()
    // Some hosts show a listbox in an overlay instead of a .van-popup, so both are looked for.
    const popup = page.locator('.van-popup:visible, .van-overlay:visible > [role=listbox]').last()
    await expect(popup, name).toBeInViewport({ ratio: 0.99 })
    await page.goBack()
    await expect(popup, name).toBeHidden()
  }
})
