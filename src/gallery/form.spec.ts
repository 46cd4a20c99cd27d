/*
 * Fills in, saves and publishes the gallery's form, and checks what holds it back: missing or
 * wrong values, a failed upload, a figure just refused. Faults are read from the messages under
 * the rows, answers of the page through `told`. A draft may leave rows empty that publishing
 * requires, so tests about publishing first fill the name, the level and the person in charge.
 */
import { agree, button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

const ADDRESS = '/gallery/form'
/**
 * In the order of the rows, so an index counts the rows at fault and not the rows of the form.
 */
const faults = (page: Page) => page.locator('.van-field__error-message')
const choose = async (page: Page, row: string, name: string) => {
  await button(page, row).tap()
  await choosePeople(page, name)
}

test('what is missing is named under its row, the first fault in sight; nothing is asked of rows that are away', async ({
  open,
}) => {
  const page = await open(ADDRESS)
  // This choice brings in the row for participants, which then is required as well.
  await button(page, '仅参与人可见').tap()
  // One more than the 100 allowed, to have a wrong value among the missing ones.
  await page.getByLabel('贡献点', { exact: true }).fill('101')
  await button(page, '发布').tap()
  await told(page, '请输入活动名称')
  await expect(faults(page)).toHaveText(['请输入活动名称', '请选择级别', '最多 100 点', '请选择负责人', '请选择参与人'])
  await expect(faults(page).first()).toBeInViewport()

  await page.getByPlaceholder('请输入活动名称').fill('开放日')
  await page.getByLabel('贡献点', { exact: true }).fill('-5')
  // Moving the focus away has the figure checked without another try to publish.
  await page.getByPlaceholder('请输入活动名称').focus()
  // The name is filled by now, so the level is fault 0 and the points are fault 1.
  await expect(faults(page).nth(1)).toHaveText('贡献点不能小于0')
  await page.getByLabel('贡献点', { exact: true }).fill('100')
  await button(page, /级别/).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  // The participants' row goes away and takes its fault with it, though nobody was chosen there.
  await button(page, '全部可见').tap()
  await choose(page, '请选择负责人', '赵敏')
  await expect(page.getByText('审批人赵敏')).toBeVisible()
  await expect(faults(page)).toHaveCount(0)
  await button(page, '发布').tap()
  await told(page, '发布成功')
  await expect(page.getByTestId('sent')).toContainText('"level":1')
  await page.waitForTimeout(1200) // the page waits for what follows the success
  await agree(page)
  await expect(page.getByRole('navigation')).toBeVisible()
})

// Opening the wheel takes the focus from the row, which must not count as leaving it empty.
test('a required choice is no fault while its wheel is open', async ({ open }) => {
  const page = await open(ADDRESS)
  await button(page, /级别/).tap()
  await expect(page.getByRole('button', { name: '确认' })).toBeVisible()
  await expect(faults(page)).toHaveCount(0)
})

test('several people are counted and taken away by a tap; what was stored may be left, what was typed since may not', async ({
  open,
}) => {
  const page = await open(ADDRESS)
  const title = page.getByPlaceholder('请输入活动名称')
  await title.fill('开放日')
  await button(page, /级别/).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await button(page, '仅参与人可见').tap()
  await choose(page, '请选择负责人', '赵敏')
  await choose(page, '请选择参与人', '张伟')
  await expect(page.getByText('共选1人')).toBeVisible()
  await button(page, '移除张伟').tap()
  await expect(page.getByText('共选')).toHaveCount(0)
  await button(page, '存草稿').tap()
  await told(page, '草稿“开放日”已保存')
  // Changed after the draft was stored, so the way back has to ask. Once the new name is stored
  // too, the same way back leaves without a question.
  await title.fill('家庭开放日')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.goBack()
  await button(page, '存草稿').tap()
  await told(page, '草稿“家庭开放日”已保存')
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('a picture that failed holds the form until it is sent again or taken away', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByLabel('备注').fill('现场照片')
  // The upload fails as if the network had broken off, until the routes are removed further down.
  await page.route('**/res/upload', (route) => route.abort())
  // Awaited only after the taps: the wait has to begin first, or the chooser could open unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加附件').tap()
  await page.getByRole('button', { name: '相册' }).tap()
  await (await chooser).setFiles('src/assets/tabbar/tabbar_1.svg')
  await expect(page.getByText('上传失败', { exact: true })).toBeVisible()
  await button(page, '存草稿').tap()
  await told(page, '有附件上传失败，请重试或删除')
  // From here uploads reach the service again, so the retry can succeed with the same file.
  await page.unrouteAll()
  await button(page, '重试').tap()
  await expect(page.getByRole('button', { name: /^tabbar_1/ })).toBeVisible() // stored
  await button(page, '存草稿').tap()
  await told(page, /草稿/)
})

test('a figure that was cut short isn’t sent before its writer has read why', async ({ open }) => {
  const page = await open(ADDRESS)
  // Typed key by key, so that the comma is refused on its own.
  await page.getByLabel('贡献点', { exact: true }).pressSequentially('33,5')
  await button(page, '存草稿').tap()
  await told(page, '请只输入数字，小数点用“.”')
  // Had the first tap sent the draft, the answer would have replaced the message within this time.
  // A second tap does send it.
  await page.waitForTimeout(500) // no answer of the service takes its place
  await told(page, '请只输入数字，小数点用“.”')
  await button(page, '存草稿').tap()
  await told(page, /草稿/)
})

test('a figure stays as it was typed, and holds the form beyond its ends, where its buttons stop', async ({ open }) => {
  const page = await open(ADDRESS)
  const seats = page.getByLabel('名额', { exact: true })
  await seats.fill('')
  // Key by key, the field passes through "12.0"; turned into a number there it would become 12,
  // and the last 5 would give 125.
  await seats.pressSequentially('12.05') // not cut at "12.0" on the way
  await button(page, '增加名额').tap()
  await expect(seats).toHaveValue('13.05')
  await seats.fill('880')
  await page.getByLabel('备注').focus()
  await expect(faults(page)).toHaveText('请输入1到500之间的数')
  await expect(seats).toHaveValue('880')
  await page.getByPlaceholder('请输入活动名称').fill('开放日')
  await button(page, /级别/).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await choose(page, '请选择负责人', '赵敏')
  await button(page, '发布').tap()
  await told(page, '请输入1到500之间的数')
  // From 880 the button goes to the upper end, 500, and not to 879.
  await button(page, '减少名额').tap()
  await expect(seats).toHaveValue('500')
  await expect(button(page, '增加名额')).toBeDisabled()
})

test('the line being typed stays above the bar of buttons, also once the keyboard has opened', async ({ open }) => {
  const page = await open(ADDRESS)
  const remark = page.getByLabel('备注')
  await remark.fill('一行\n'.repeat(20))
  // A lower window plays the part of the opened keyboard.
  await page.setViewportSize({ width: 390, height: 480 })
  // The distance from the lower edge of the text to that of the window; it has to be at least the
  // height of the bar.
  const below = () => remark.evaluate((area) => innerHeight - area.getBoundingClientRect().bottom)
  const bar = (await shown(page).locator('.page-foot').boundingBox())!.height
  await expect.poll(below).toBeGreaterThanOrEqual(bar)
  // Measured before the typing, to show that another line doesn't move the field.
  const place = await below()
  await page.keyboard.type('末行')
  expect(await below()).toBe(place)
})
