/*
 * Drives dictation with a fake recogniser, then checks that text typed after the dictated words
 * survives a step back in the history and ends up in the form field.
 */
import { expect, test } from '../../../tests/app'

test('what was typed right before going back comes back too', async ({ open, page }) => {
  await page.addInitScript(() => {
    // This fake answers inside start() itself, so onresult has to be assigned before start() is
    // called; stop() ends the session at once through onend.
    class Recogniser {
      onresult = (_: object) => {}
      onend = () => {}
      start() {
        this.onresult({ resultIndex: 0, results: [Object.assign([{ transcript: '明天上午开会' }], { isFinal: true })] })
      }
      stop() {
        this.onend()
      }
    }
    Object.assign(window, { SpeechRecognition: Recogniser, webkitSpeechRecognition: Recogniser })
  })
  await open('/gallery/fields')
  await page.getByRole('button', { name: '语音输入' }).click()
  await page.getByRole('button', { name: '按住说话' }).click()
  await page.getByRole('button', { name: '明天上午开会' }).click()
  await expect(page.getByPlaceholder('请输入内容')).toBeFocused()
  await page.keyboard.type('，请带图纸')
  await page.goBack()
  await expect(page.getByRole('button', { name: '明天上午开会，请带图纸' })).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByLabel('备注')).toHaveValue('明天上午开会，请带图纸')
})
