import { expect, test } from '../../tests/app'

const ADDRESS = '/gallery/fields'

test('a field tells its text when the typing pauses, and at once when it is left or confirmed', async ({
  open,
  page,
}) => {
  await page.clock.install()
  await open(ADDRESS)
  const values = page.getByTestId('values')
  const name = page.getByLabel('名称')
  await name.fill('新的名称')
  await expect(values).toHaveText('年度安全检查｜｜｜')
  await page.clock.runFor(250)
  await expect(values).toHaveText('新的名称｜｜｜')
  await name.fill('确认的名称')
  await name.press('Enter')
  await expect(page.getByText('确认：确认的名称')).toBeVisible()
  await page.getByLabel('备注').fill('长文本')
  await page.getByLabel('数量').focus()
  await expect(values).toHaveText('确认的名称｜｜长文本｜')
})

test('what is spoken is added without its last full stop; a field for numbers can not be spoken to', async ({
  open,
  page,
}) => {
  await page.addInitScript(() => {
    class Recogniser {
      onresult = (_: unknown) => {}
      onend = () => {}
      start() {
        setTimeout(() => {
          this.onresult({ resultIndex: 0, results: [Object.assign([{ transcript: '，含厂区。' }], { isFinal: true })] })
          this.onend()
        }, 50)
      }
      stop() {}
    }
    Object.assign(window, { SpeechRecognition: Recogniser })
  })
  await open(ADDRESS)
  await page.getByLabel('数量').focus()
  await expect(page.getByRole('button', { name: '语音输入' })).toHaveCount(1) // the remark's own
  await page.getByLabel('名称').focus()
  await page.getByRole('button', { name: '语音输入' }).first().click()
  await expect(page.getByLabel('名称')).toHaveValue('年度安全检查，含厂区')
})

test('a date is picked from now on; the way back closes the picker, then the dialog', async ({ open, page }) => {
  await page.clock.setFixedTime('2026-03-31T15:04:00+08:00')
  await open(ADDRESS)
  await page.getByText('截止时间').click()
  await expect(page.getByRole('button', { name: '2025年' })).toHaveCount(0)
  await page.getByRole('button', { name: '04月' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByTestId('values')).toContainText('2026-04-30 15:04')
  await page.getByText('截止时间').click()
  await page.goBack()
  await expect(page.getByRole('button', { name: '确认' })).toBeHidden()
  await page.getByText('带三个按钮的对话框').click()
  await page.getByRole('button', { name: '不再提示' }).click()
  await expect(page.getByRole('paragraph').filter({ hasText: '不再提示' })).toBeVisible()
})
