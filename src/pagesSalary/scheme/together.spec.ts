/*
 * Plays out two ways in which saving a scheme could lose or double something: two people saving
 * the same one, and a save whose answer never arrives. Both tests work on one stored scheme and
 * open it anew at the end, so that they judge what was stored and not what a page still holds.
 * Items are found by the name they show at that moment.
 */
import { button, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'

const SCHEME = '/pagesSalary/scheme/edit?id=scheme-1'
const item = (page: Page, name: string) => shown(page).getByRole('region').filter({ hasText: name })
/** A field of a salary item, which opens for it. */
async function field(page: Page, name: string, label: string) {
  // Clicked only when it is closed, so a second field of the same item can be asked for without
  // toggling it.
  const head = item(page, name).getByRole('button', { name }).first()
  if ((await head.getAttribute('aria-expanded')) === 'false') await head.click()
  return item(page, name).getByLabel(label, { exact: true })
}

test('two people change one pay scheme, and neither undoes what the other has done', async ({ open, openAs }) => {
  const page = await open(SCHEME)
  const other = await openAs('13800000046', SCHEME)
  // Typed but not saved: this page still rests on the scheme as it was before the other one's
  // save.
  await (await field(page, '岗位津贴', '固定金额')).fill('900')

  await (await field(other, '加班费', '公式')).fill('{Basic} / 160')
  await button(other, '保存').click()
  await told(other, '方案已保存')

  // Found by the old name, since the item bears the new one only after this.
  await (await field(page, '岗位津贴', '名称')).fill('岗位补贴')
  await button(page, '保存').click()
  await told(page, '方案已保存')

  await other.goto(SCHEME)
  await expect(await field(other, '岗位补贴', '固定金额')).toHaveValue('900')
  await expect(await field(other, '加班费', '公式')).toHaveValue('{Basic} / 160')
})

test('an item whose scheme was saved without an answer isn’t added a second time', async ({ open }) => {
  const page = await open(SCHEME)
  await button(page, '添加工资项').click()
  for (const [label, text] of [
    ['Code', 'Heat'],
    ['名称', '高温补贴'],
    ['固定金额', '50.0'],
  ])
    await shown(page).getByLabel(label!, { exact: true }).fill(text!)
  // Set up after the page has loaded and just before saving, so that it is the save whose answer
  // gets lost.
  await loseAnswer(page, '**/scheme/edit')
  await button(page, '保存').click()
  await told(page, /可能已经成功/)
  // The same page saves again without reloading, as a user would who can't tell whether it worked.
  await button(page, '保存').click()
  await told(page, '方案已保存')
  await page.goto(SCHEME)
  await expect(item(page, '高温补贴')).toHaveCount(1)
})
