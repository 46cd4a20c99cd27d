/*
 * Opens the gallery's panels by touch and checks that they close and give back what was chosen.
 * The drop-down is tried with every way to close it named in the title, so each round begins by
 * opening it again.
 */
import { expect, test } from '../../tests/app'

test('a drop-down opens below its trigger and closes by a choice, a tap beside it or the way back', async ({
  open,
}) => {
  const page = await open('/gallery/panels')
  const trigger = page.getByRole('button', { name: '任务状态' })
  const running = page.getByRole('option', { name: '进行中' })
  await trigger.tap()
  const { y, height } = (await trigger.boundingBox())!
  // With precision 0 the two edges may differ by less than half a pixel.
  expect((await page.getByRole('option').first().boundingBox())!.y).toBeCloseTo(y + height, 0)
  // A point away from the trigger and the options.
  await page.touchscreen.tap(200, 700)
  await expect(running).toBeHidden()
  await trigger.tap()
  await page.goBack()
  await expect(running).toBeHidden()
  await trigger.tap()
  await running.tap()
  await expect(running).toBeHidden()
  // The trigger now bears the choice as its name, so it can no longer be found as 任务状态.
  await page.getByRole('button', { name: '进行中' }).tap()
  await expect(page.getByRole('option', { selected: true })).toHaveText('进行中')
})

test('the filter panel and the action grid answer and close', async ({ open }) => {
  const page = await open('/gallery/panels')
  await page.getByRole('button', { name: '筛选' }).tap()
  await page.getByLabel('关键字').fill('季度')
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('alert')).toHaveText('筛选：季度')
  await expect(page.getByLabel('关键字')).toBeHidden()
  await page.getByText('更多操作').tap()
  await page.getByRole('button', { name: '转发' }).tap()
  await expect(page.getByRole('alert')).toHaveText('第1个操作')
  // The answer alone isn't enough: the grid has to be gone before the next button can be reached.
  await expect(page.getByRole('button', { name: '转发' })).toBeHidden()
  await page.getByRole('button', { name: '项目名称' }).tap()
  await expect(page.getByRole('alert')).toHaveText('修改名称')
})
