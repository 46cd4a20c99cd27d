/*
 * Holds back the list of work until the key results have their number, then compares where a later
 * tab stands before and after the held number arrives.
 */
import { expect, tab, test } from '../../tests/app'

test('a count that comes late pushes no tab from under the finger', async ({ open, page }) => {
  let answer = () => {}
  const asked = new Promise<void>((done) => {
    answer = done
  })
  await page.route('**/objective/executeList', (route) => asked.then(() => route.continue()))
  await open('/pagesTarget/detail?targetId=target-1')
  await expect(tab(page, '关键结果(3)')).toBeVisible()
  const before = await tab(page, '概况').boundingBox()
  answer()
  await expect(tab(page, '执行(3)')).toBeVisible()
  expect(await tab(page, '概况').boundingBox()).toEqual(before)
})
