/*
 * Plays a user choosing the quick tiles of the workbench, against the rules in useQuickEntries:
 * the limit of eight, saving in turn, and going back to what the service holds. Some answers of
 * the service are changed, held back or refused through page.route, which has to be set up before
 * the page asks for them. The tests start from eight chosen tiles, so counts such as 9 and 6
 * follow from the taps made.
 */
import { expect, lifted, type Page, placeOf, test } from '../../../tests/app'

const chosen = (page: Page) => page.getByRole('region', { name: '快捷应用' }).getByRole('listitem')
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** Without the gas utility's application, whose fitters need more tiles than others. */
const limited = (page: Page) =>
  page.route('**/user/userManage/getProfile', async (route) => {
    // The service's own answer is fetched and loses one entry of appList, so the rest of the
    // profile stays real.
    const response = await route.fetch()
    const answer = await response.json()
    answer.data.appList = answer.data.appList.filter((one: string) => one !== 'App_VornelDigital')
    await route.fulfill({ response, json: answer })
  })

test('the choice for the workbench: removed, added, dragged, and kept', async ({ page, open }) => {
  await limited(page)
  await open()
  await button(page, '更多').click()
  await button(page, '编辑').click()
  await button(page, '添加网盘').click()
  await expect(page.getByRole('alert')).toHaveText('最多可添加8个选项，请删除一个快捷应用后重试')
  // With eight tiles chosen, add() only shows its message. Removing one leaves seven, so the same
  // tap now brings the list back to eight.
  await button(page, '移除便签').click()
  await button(page, '添加网盘').click()
  await expect(chosen(page).last()).toContainText('网盘')

  // Both places are measured before the finger goes down, because the tiles shift while one is
  // dragged.
  const [first, third] = [await placeOf(chosen(page).first()), await placeOf(chosen(page).nth(2))]
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x = 0) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: first.y + 40 }] : [] })
  await touch('touchStart', first.x + 20)
  await lifted(page)
  await touch('touchMove', first.x + 30)
  await touch('touchMove', third.x + 20)
  await touch('touchEnd')
  await expect(chosen(page).nth(2)).toContainText('待确认')

  await page.goBack()
  const tiles = page.getByRole('region', { name: '快捷操作入口' }).getByRole('button')
  await expect(tiles.nth(1)).toContainText('待审核') // the first is the way to this choice
  await expect(tiles.nth(3)).toContainText('待确认')
  await expect(tiles.last()).toContainText('网盘')
})

test('fitters of the gas utility may choose more than eight', async ({ open }) => {
  const page = await open('/pagesTeam/sort/index')
  await button(page, '编辑').click()
  await button(page, '添加安全装置加装').click()
  await expect(chosen(page)).toHaveCount(9)
  await expect(chosen(page).last()).toContainText('安全装置加装')
})

test('changes are saved one after the other, and a refused one is taken back', async ({ page, open }) => {
  const saved: string[] = []
  let give = () => {}
  await page.route('**/user/userManage/SetIconButton', async (route) => {
    saved.push(new URLSearchParams(route.request().postData() ?? '').toString())
    // The first request waits here until give() is called, the second goes through, and from the
    // third on the service refuses.
    if (saved.length === 1)
      await new Promise<void>((done) => {
        give = done
      })
    if (saved.length < 3) await route.continue()
    else await route.fulfill({ json: { statusCode: 101, msg: '管理员已锁定快捷入口' } })
  })
  await open('/pagesTeam/sort/index')
  await button(page, '编辑').click()
  await button(page, '移除便签').click()
  await button(page, '移除写汇报').click()
  // Two tiles are gone from the screen, but save() sends the second change only when the first has
  // been answered.
  expect(saved).toHaveLength(1)
  give()
  await expect.poll(() => saved.length).toBe(2)

  await button(page, '移除悬赏任务').click()
  await expect(page.getByRole('alert')).toHaveText('管理员已锁定快捷入口')
  // Eight less the two saved removals is six: the refused third one has put its tile back in its
  // old place.
  await expect(chosen(page)).toHaveCount(6)
  await expect(chosen(page).nth(3)).toContainText('悬赏任务')
})

test('without network there is something to load again, in place of no entries', async ({ page, open }) => {
  // Only the first request fails, so that the retry can succeed.
  await page.route('**/user/userManage/GetIconButtonList', (route) => route.abort(), { times: 1 })
  await open('/pagesTeam/sort/index')
  await page.getByRole('button', { name: '网络错误，点击重试' }).click()
  await expect(chosen(page)).toHaveCount(8)
})
