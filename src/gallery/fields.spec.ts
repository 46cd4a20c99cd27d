/*
 * Checks the form fields one kind at a time: text, figures, speech and dates. Most tests type into
 * a field and read what it told the page from the `values` or `stored` line, which may lag behind
 * what the field itself shows. Clocks and the speech recogniser are replaced where timing matters,
 * and that has to happen before the page is opened.
 */
import { expect, test, told } from '../../tests/app'

const ADDRESS = '/gallery/fields'

test('a field tells its text when the typing pauses, and at once when it is left or confirmed', async ({
  open,
  page,
}) => {
  // Installed before the page loads, so that the pause after typing is measured by this clock and
  // passes only when the test lets it.
  await page.clock.install()
  await open(ADDRESS)
  const values = page.getByTestId('values')
  const name = page.getByLabel('名称')
  await name.fill('新的名称')
  // The clock hasn't moved since the typing, so the page still has the old name; 250 ms later it
  // has the new one.
  await expect(values).toHaveText('年度安全检查｜｜｜')
  await page.clock.runFor(250)
  await expect(values).toHaveText('新的名称｜｜｜')
  await name.fill('确认的名称')
  await name.press('Enter')
  await expect(page.getByText('确认：确认的名称')).toBeVisible()
  await page.getByLabel('备注').fill('长文本')
  // Focus moves on without the clock being run, so the remark can arrive only because its field
  // was left.
  await page.getByLabel('数量').focus()
  await expect(values).toHaveText('确认的名称｜｜长文本｜')
})

test('a stored text beyond the limit stays whole, though nothing can be added to it', async ({ open, page }) => {
  await open(ADDRESS)
  for (const field of [page.getByLabel('原标题'), page.getByLabel('原文')]) {
    // 了 is typed at the full length and must not appear. Backspace then makes room for one
    // character, which 字 takes: both expected texts end in 字 and neither holds 了.
    await field.press('End')
    await page.keyboard.type('了')
    await field.press('Backspace')
    await page.keyboard.type('字')
  }
  // Leaving the last field makes it tell its text at once.
  await page.getByLabel('数量').focus()
  await expect(page.getByTestId('stored')).toHaveText('早先可以写得更长的名字｜早先可以写得更长的说字｜')
})

test('a figure never becomes another one: the Chinese full stop is its point, a comma is refused', async ({
  open,
  page,
}) => {
  await open(ADDRESS)
  const price = page.getByRole('spinbutton', { name: '单价' })
  for (const field of [page.getByLabel('数量'), price]) {
    await field.focus()
    await page.keyboard.type('33。5')
    await expect(field).toHaveValue('33.5')
    // The 5 after the refused comma is dropped too; otherwise 33.5 would silently become 33.55.
    await page.keyboard.type(',5')
    await told(page, '请只输入数字，小数点用“.”')
    await expect(field).toHaveValue('33.5')
    await field.fill('')
    // `insertText` brings the whole text in one input event without key presses, as a paste does,
    // so a check of single keys wouldn't catch it.
    await page.keyboard.insertText('50元')
    await told(page, '请只输入数字，小数点用“.”')
  }
})

test('what is spoken is added without its last full stop; fields for numbers and for reading can not be spoken to', async ({
  open,
  page,
}) => {
  await page.addInitScript(() => {
    class Recogniser {
      static busy = false
      onresult = (_: unknown) => {}
      onend = () => {}
      start() {
        // A start before the former run has ended throws, so the page has to wait for `onend`.
        if (Recogniser.busy) throw new Error('one at a time')
        Recogniser.busy = true
      }
      stop() {
        // Words arrive 300 ms after the stop, which leaves time to act in between.
        setTimeout(() => {
          Recogniser.busy = false
          // An array of alternatives that also carries `isFinal` has the shape of the browser's
          // own result.
          this.onresult({ resultIndex: 0, results: [Object.assign([{ transcript: '，含厂区。' }], { isFinal: true })] })
          this.onend()
        }, 300)
      }
    }
    Object.assign(window, { SpeechRecognition: Recogniser })
  })
  await open(ADDRESS)
  await page.getByLabel('数量').focus()
  await expect(page.getByRole('button', { name: '语音输入' })).toHaveCount(1) // the remark's own
  await page.getByLabel('名称').focus()
  const microphone = page.getByRole('button', { name: '语音输入' }).first()
  await microphone.click()
  await expect(microphone).toHaveAttribute('aria-pressed', 'true')
  await microphone.click()
  await expect(page.getByLabel('名称')).toHaveValue('年度安全检查，含厂区')
  await expect(microphone).toHaveAttribute('aria-pressed', 'false')

  await page.getByRole('button', { name: '语音输入' }).last().click()
  const hold = page.getByRole('button', { name: '按住说话' })
  // The second press begins within the 300 ms of the first, while a new start would still throw.
  // Both must give their words, so the remark holds them twice.
  await hold.click({ delay: 50 })
  await hold.click({ delay: 400 })
  // Confirming has to wait for the words under way, and the second click must not add them again.
  // Unlike the name, the remark keeps its full stops.
  await page.getByRole('button', { name: '确定' }).dblclick() // before the last words have arrived
  await expect(page.getByLabel('备注')).toHaveValue('，含厂区。，含厂区。')
})

test('a long press on a field brings up the phone’s own menu, which pastes', async ({ open, page }) => {
  await open(ADDRESS)
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so true means that
  // the browser's menu would open.
  for (const field of [page.getByLabel('名称'), page.getByLabel('备注')])
    expect(
      await field.evaluate((one) =>
        one.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true })),
      ),
    ).toBe(true)
})

test('a date is picked from now on, or without a limit; the way back closes the picker, then the dialog', async ({
  open,
  page,
}) => {
  // From 31 March the month is turned to April, which has no 31st: the day falls back to 30, and
  // the time stays 15:04.
  await page.clock.setFixedTime('2026-03-31T15:04:00+08:00')
  await open(ADDRESS)
  await page.getByText('截止时间').click()
  await expect(page.getByRole('button', { name: '2025年' })).toHaveCount(0)
  await page.getByRole('button', { name: '04月' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByTestId('values')).toContainText('2026-04-30 15:04')
  await page.getByText('截止时间').click()
  // The way back closes the picker without leaving the page, so the next field can be opened.
  await page.goBack()
  await expect(page.getByRole('button', { name: '确认' })).toBeHidden()
  await page.getByText('入职时间').click()
  // The year is far off on the wheel. A dispatched click needs no scrolling and no visible target,
  // as a real one would.
  await page.getByRole('button', { name: '1990年' }).dispatchEvent('click') // a long way to turn
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: '入职时间 1990-03-31' })).toBeVisible()
  await page.getByText('带三个按钮的对话框').click()
  await page.getByRole('button', { name: '不再提示' }).click()
  await expect(page.getByRole('paragraph').filter({ hasText: '不再提示' })).toBeVisible()
})
