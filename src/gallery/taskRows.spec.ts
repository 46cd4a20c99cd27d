import { expect, test } from '../../tests/app'

test('a row says how its task stands', async ({ open }) => {
  const page = await open('/gallery/taskRows')
  const texts = {
    登录流程改版联调: /\+20.*剩余2天23小时\s*45%$/,
    每周抽查客服通话录音: /-3.*超期1天1小时\s*待审核$/,
    整理下周经营例会的议题清单: /2027-03-02 08:30 发送\s*待发送$/,
    给实习生准备欢迎礼包: /截止\s*已完成$/,
    '与华东、华南、华北': /浮动\+1000000.*筹备办公室.*等待负责人确认$/,
    '没有负责人，也没有截止时间': /没有截止时间挂起$/,
  }
  for (const [title, text] of Object.entries(texts))
    await expect(page.getByRole('article').filter({ hasText: title })).toHaveText(text)
})
