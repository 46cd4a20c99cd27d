/*
 * Tries the label page in its two uses: on a saved task, where each tick is a request of its own,
 * and from a form, which receives the choice on leaving. A chosen label appears twice, among the
 * chosen and in its group, so the tests count the copies and pick one with `first` or `last`.
 * Personal labels are changed through a menu that opens on a long press.
 */
import type { Locator } from '@playwright/test'
import { button, expect, placeOf, shown, test } from '../../../tests/app'
import { row, taskPage } from '../../../tests/task'

const OF_TASK = '/pagesTask/label/label?id=task-1&category=1'

/** Rests a finger on it, and lifts it once the menu is open. */
async function hold(label: Locator) {
  const page = label.page()
  const { x, y, width, height } = await placeOf(label)
  // The touch is sent through a browser debugging session, as start and end must be separate for
  // the finger to rest. It lands in the middle of the label.
  const finger = await page.context().newCDPSession(page)
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await expect(page.getByText('编辑', { exact: true })).toBeVisible()
  // An end of touch carries no points, since no finger is left on the screen.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('on a saved record each tick is saved at once; one that the service refuses is taken back', async ({
  open,
  page,
}) => {
  await open(OF_TASK)
  const label = page.getByRole('button', { name: '重点客户' })
  // Listening starts before the click, so that the request can't slip by.
  const posted = page.waitForRequest('**/settings/label/select')
  const place = await placeOf(label)
  await label.click()
  expect((await posted).postData()).toBe('id=label-1-1&businessId=task-1&category=1')
  await expect(page.getByText('标签已添加')).toBeVisible()
  await expect(label).toHaveCount(2) // also among the chosen
  expect(await placeOf(label.last())).toEqual(place) // the next tap still hits what it was meant for
  // Taking the label back removes its copy among the chosen. The attribute check below relies on
  // that, as it accepts only a single match.
  await label.first().click()
  await expect(page.getByText('标签已取消')).toBeVisible()
  await expect(label).toHaveAttribute('aria-pressed', 'false')

  await page.route('**/settings/label/select', (route) =>
    route.fulfill({ json: { statusCode: 101, msg: '任务已归档' } }),
  )
  // The tick is refused by the altered answer, so the label must end up unpressed again, as it was
  // before the tap.
  await label.click()
  await expect(page.getByText('任务已归档')).toBeVisible()
  await expect(label).toHaveAttribute('aria-pressed', 'false')
})

test('a form gets the whole choice back when the user leaves', async ({ open, page }) => {
  await open('/gallery/taskFields')
  await page.getByText('标签', { exact: true }).click()
  const chosen = page.getByRole('button', { name: '重点客户' })
  await expect(chosen.last()).toHaveAttribute('aria-pressed', 'true')
  // One label is dropped and another added, so the form must take over the whole choice and not
  // just what was new.
  await chosen.first().click()
  await page.getByRole('button', { name: '现场支持' }).click()
  await page.goBack()
  await expect(shown(page).getByText('现场支持')).toBeVisible()
  await expect(page.getByText('季度复盘时要用到的资料')).toBeVisible()
  await expect(page.getByText('重点客户')).toHaveCount(0)
})

test('a personal label is added, renamed and deleted, also where it is chosen', async ({ open, page }) => {
  await open(OF_TASK)
  const input = page.getByPlaceholder('请输入标签内容')
  const confirm = page.getByRole('dialog').getByRole('button', { name: '确定' })
  await page.getByRole('button', { name: '新增个人标签' }).click()
  await confirm.click()
  await expect(page.getByText('标签内容不能为空')).toBeVisible()
  await input.fill('出差')
  await confirm.click()
  const trip = page.getByRole('button', { name: '出差' })
  await expect(trip).toHaveAttribute('aria-pressed', 'false')
  await trip.click()
  await expect(trip).toHaveCount(2)

  await hold(trip.last())
  await page.getByText('编辑', { exact: true }).click()
  await expect(input).toHaveValue('出差')
  await input.fill('长途出差')
  await confirm.click()
  const renamed = page.getByRole('button', { name: '长途出差' })
  // Both copies must take the new name, the chosen one as well as the one in the group.
  await expect(renamed).toHaveCount(2)

  await hold(renamed.last())
  await page.getByText('删除', { exact: true }).click()
  await confirm.click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(renamed).toHaveCount(0)
})

test('who goes back before a label is saved finds it on the task all the same', async ({ open, page }) => {
  await open(taskPage('task-1'))
  await row(page, '标签').click()
  // `answer` lets the save go on. It is filled in at once, because a promise runs its function
  // while it is being made.
  let answer = () => {}
  const held = new Promise<void>((done) => {
    answer = done
  })
  await page.route('**/label/select', async (route) => {
    await held
    await route.continue()
  })
  await button(page, '重点客户').click()
  // The order is the point here: the task is loaded again while the save is still held, so that
  // answer can't contain the label yet. Only then is the save let through, and the row must still
  // come to show it.
  const loaded = page.waitForResponse('**/taskInfo/detail')
  await page.goBack()
  await loaded
  answer()
  await expect(page.getByText('标签已添加')).toBeVisible()
  await expect(row(page, '标签')).toContainText('重点客户')
})
