/*
 * Checks the closing words of each task row in the gallery, and that taps on its inner parts open
 * the task.
 */
import { expect, test, told } from '../../tests/app'

test('a row says how its task stands', async ({ open }) => {
  const page = await open('/gallery/taskRows')
  // Each pattern ends with $, so nothing may follow the state. The first allows two readings
  // because time passes while the page loads.
  const texts = {
    登录流程改版联调: /\+20.*剩余(2天23小时|3天)\s*45%$/,
    每周抽查客服通话录音: /-3.*超期1天1小时\s*待审核$/,
    整理下周经营例会的议题清单: /2027-03-02 08:30 发送\s*待发送$/,
    给实习生准备欢迎礼包: /截止\s*已完成$/,
    '与华东、华南、华北': /浮动\+1000000.*筹备办公室.*等待负责人确认$/,
    '没有负责人，也没有截止时间': /没有截止时间挂起$/,
  }
  for (const [title, text] of Object.entries(texts))
    await expect(page.getByRole('article').filter({ hasText: title })).toHaveText(text)
})

test('a tap anywhere on a row opens its task', async ({ open }) => {
  const page = await open('/gallery/taskRows')
  const places = {
    整理下周经营例会的议题清单: '.ai-avatar',
    每周抽查客服通话录音: '.score',
    登录流程改版联调: '.van-progress',
  }
  for (const [title, place] of Object.entries(places)) {
    const part = page.getByRole('article').filter({ hasText: title }).locator(place)
    const { x, y, width, height } = (await part.boundingBox())!
    // A tap at a position hits whatever lies on top there, as a finger would, so a part that
    // swallowed it would be noticed.
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await told(page, `打开${title}`)
  }
})
