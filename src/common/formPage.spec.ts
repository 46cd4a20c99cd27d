/*
 * Drives one form in a browser, from the tap on 保存 to what the user reads when the answer comes
 * late, gets lost or the request can't go out. The tests hold the route, go offline or lose the
 * answer, and then look at dialogs, notices and the title field. Opening the form again shows
 * whether the text was dropped.
 */
import { agree, button, expect, loseAnswer, type Page, shown, test, told } from '../../tests/app'

const BAG = '/pagesNote/addBag'
const title = (page: Page) => shown(page).getByPlaceholder('请输入便签包名称(必填)')
const question = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })
const faults = (page: Page) => shown(page).locator('.van-field__error-message')

test('a send without answer holds nobody; who has left is told what became of it', async ({ open }) => {
  const page = await open(BAG)
  let answer = (_: object) => {}
  await page.route('**/package/add', async (route) => {
    // The request hangs here until the test calls `answer`, which each request replaces with its
    // own.
    const json = await new Promise<object>((done) => (answer = done))
    await route.fulfill({ json })
  })
  const send = async () => {
    await title(page).fill('展会资料')
    await button(page, '保存').tap()
    await expect(page.getByRole('status')).toHaveText('正在保存...')
    await page.goBack()
  }
  const asked = question(page, '内容可能已经送达')
  await send()
  await asked.getByRole('button', { name: '继续等待' }).click()
  await expect(page.getByRole('status')).toHaveText('正在保存...')
  // The second back brings the question up again; the answer that comes now closes it, and the
  // refused text stays in the form.
  await page.goBack()
  answer({ statusCode: 101, msg: '名称已被使用' }) // nothing is left to ask
  await told(page, '名称已被使用')
  await expect(asked).toBeHidden()
  await expect(title(page)).toHaveValue('展会资料')

  for (const [json, outcome] of [
    [{ statusCode: 101, msg: '名称已被使用' }, '名称已被使用'],
    [{ statusCode: 100, msg: '添加成功' }, '：添加成功'],
  ] as const) {
    await send()
    await asked.getByRole('button', { name: '离开' }).click()
    await expect(page.getByRole('navigation')).toBeVisible()
    answer(json)
    // The outcome may come as a notice or in a dialog; `first` keeps the locator to one element if
    // both match.
    await expect(page.getByRole('alert').or(question(page, outcome)).first()).toContainText(outcome)
    await page.goto(BAG)
    await expect(title(page)).toHaveValue('')
  }
})

test('after a lost answer the text stays, goes out again with the next tap, and isn’t dropped without a question', async ({
  open,
}) => {
  const page = await open(BAG)
  await title(page).fill('展会资料')
  await page.context().setOffline(true)
  await button(page, '保存').tap()
  await told(page, '提交失败，请重试')
  // The browser must be online before the loop, or the taps would fail unsent and be told in the
  // other words.
  await page.context().setOffline(false)
  for (let times = 0; times < 2; times++) {
    await loseAnswer(page, '**/package/add')
    await button(page, '保存').tap()
    await told(page, '没有收到回复，可能已经成功，请核实')
  }
  await page.goBack()
  await question(page, '放弃已输入的内容？').getByRole('button', { name: '取消' }).click()
  await expect(title(page)).toHaveValue('展会资料')
  await page.goBack()
  await agree(page)
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(BAG)
  await expect(title(page)).toHaveValue('')
})

test('a tap that comes with the form itself doesn’t send it', async ({ page, open }) => {
  await page.addInitScript(() => {
    const waiting = setInterval(() => {
      const confirm = document.querySelector<HTMLElement>('.form-page .van-button--primary')
      if (!confirm) return
      clearInterval(waiting)
      confirm.click()
      document.title = 'tapped'
    })
  })
  await open(BAG)
  await expect(page).toHaveTitle('tapped')
  await button(page, '保存').click({ trial: true }) // it takes taps by now
  // The early click would have marked the empty title as missing. That the tap below does so shows
  // that the first one was ignored.
  await expect(faults(page)).toHaveCount(0)
  await button(page, '保存').tap()
  await expect(faults(page)).toHaveCount(1)
})
