/*
 * Covers the pickers for people and departments, opened from the gallery's rows or by their own
 * address. Choices are made in several tabs and searches and must come back as one list, in the
 * order they were made. Other tests replace, delay or cut off the service's answers to see that
 * the lists stay right. Routes are set up before the step that sends the request concerned.
 */
import { expect, type Page, test } from '../../tests/app'

const ADDRESS = '/gallery/pickers'
const row = (page: Page, text: string) => page.getByRole('button', { name: text })
const tab = (page: Page, name: string) => page.getByRole('tab', { name })
/**
 * Exact, as one name may be part of another.
 */
const box = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true })
const search = (page: Page, key: string) => page.getByRole('textbox').fill(key)

test('people chosen in any tab and search come back in one list', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '抄送人').click()
  await box(page, '张伟').check()
  await box(page, '赵敏').check()

  await tab(page, '姓名').click()
  await page.getByRole('navigation', { name: '首字母' }).getByRole('button', { name: 'Z' }).click()
  // Chosen in the first tab, so the tabs must share one choice.
  await expect(box(page, '张伟')).toBeChecked()
  await search(page, '曹')
  await expect(page.getByRole('checkbox')).toHaveCount(1)
  await box(page, '曹颖').check()

  await tab(page, '部门').click()
  await page.getByRole('button', { name: '研发中心 18' }).click()
  // Chosen among the frequent contacts and taken back here: a person is the same one in whatever
  // list they appear.
  await box(page, '赵敏').uncheck()
  await page.getByRole('button', { name: '前端组 6' }).click()
  await box(page, '李思涵').check()
  await page.getByRole('navigation', { name: '当前部门' }).getByRole('button', { name: '研发中心' }).click()
  await expect(box(page, '王建国')).toBeVisible()
  // 张伟, 赵敏 and 曹颖 make three; without 赵敏 and with 李思涵 it is three again.
  await page.getByRole('button', { name: '确认(3)' }).click()
  await expect(row(page, '抄送人')).toHaveText('抄送人张伟、曹颖、李思涵')

  await row(page, '抄送人').click()
  // Taken back but not confirmed, so the row has to keep all three names.
  await box(page, '张伟').uncheck()
  await page.goBack()
  await expect(row(page, '抄送人')).toHaveText('抄送人张伟、曹颖、李思涵')
})

test('one person: the last tap counts', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '执行人').click()
  await tab(page, '姓名').click()
  await search(page, '任我行')
  await page.getByText('任我行外').click()
  // The second choice is made in another tab and still replaces the first, so the count stays at
  // 1.
  await tab(page, '常用联系人').click()
  await page.getByRole('radio', { name: '许晴' }).check()
  await page.getByRole('button', { name: '确认(1)' }).click()
  await expect(row(page, '执行人')).toHaveText('执行人许晴')
})

test('without frequent contacts the letter list comes first', async ({ open }) => {
  // Opened without an address first, to have a page on which the route can be set before the
  // picker asks for its contacts.
  const page = await open()
  await page.route('**/member/frequentList', (route) => route.fulfill({ json: { statusCode: 100, data: [] } }))
  await page.goto('/pagesTeam/person/person?onlyBizMember=1&bizType=4&bizId=1')
  await expect(page.getByRole('heading', { name: '选择项目成员' })).toBeVisible()
  await expect(page.getByRole('radio', { name: '蔡明' })).toBeVisible()
  await expect(page.getByRole('tab')).toHaveText(['姓名', '部门'])
})

test('a slow answer never replaces that of a later search', async ({ open }) => {
  const page = await open('/pagesTeam/person/person?type=2')
  await tab(page, '姓名').click()
  await expect(box(page, '蔡明')).toBeVisible()
  // Requests for 曹 are kept here as functions and sent on when the test calls them; others pass at
  // once.
  const held: (() => Promise<void>)[] = []
  await page.route('**/member/list', (route) => {
    // The body is URL-encoded, so the name has to be looked for in that form.
    if (route.request().postData()?.includes(encodeURIComponent('曹'))) held.push(() => route.continue())
    else route.continue()
  })
  await search(page, '曹')
  // The next search may begin only when the first request is surely on its way.
  await expect.poll(() => held.length).toBe(1)
  await search(page, '程')
  await expect(page.getByRole('checkbox')).toHaveCount(2)
  // The wait starts before the release, or the answer could slip past it.
  const late = page.waitForResponse('**/member/list')
  await held[0]!()
  await (await late).finished()
  // That nothing changes can't be awaited, so the late answer gets a moment to do its harm.
  await page.waitForTimeout(100) // it would have been shown by now
  await expect(box(page, '程诺')).toBeVisible()
})

test('without network a search can be repeated, and nothing chosen is lost', async ({ open, context }) => {
  const page = await open('/pagesTeam/person/person?type=2')
  await box(page, '张伟').check()
  await context.setOffline(true)
  await tab(page, '姓名').click()
  // Still offline: the retry fails as well and has to offer itself once more.
  await page.getByRole('button', { name: '网络错误，点击重试' }).click()
  await context.setOffline(false)
  await page.getByRole('button', { name: '网络错误，点击重试' }).click()
  await expect(box(page, '蔡明')).toBeVisible()
  await expect(page.getByRole('button', { name: '确认(1)' })).toBeVisible()
})

test('2,000 people: only those in view are drawn, and all can be reached', async ({ open }) => {
  const page = await open('/pagesTeam/person/person?type=2')
  // 20 letters with 100 people each. Ids count from 0 and names from 1, so A1 has the id A0.
  const data = [...'ABCDEFGHIJKLMNOPQRST'].map((letter) => ({
    letter,
    userList: Array.from({ length: 100 }, (_, n) => ({ id: letter + n, name: `${letter}${n + 1}`, headImg: '' })),
  }))
  await page.route('**/member/list', (route) => route.fulfill({ json: { statusCode: 100, data } }))
  await tab(page, '姓名').click()
  await box(page, 'A1').check()
  await page.getByRole('navigation', { name: '首字母' }).getByRole('button', { name: 'T' }).click()
  await box(page, 'T1').check()
  // After the jump from A to T the rows of A mustn't have piled up, while the count of 2 shows
  // that A1 remains chosen undrawn.
  expect(await page.getByRole('checkbox').count()).toBeLessThan(40)
  await expect(page.getByRole('button', { name: '确认(2)' })).toBeVisible()
})

test('departments: one, or several with everything in them', async ({ open }) => {
  const page = await open(ADDRESS)
  await row(page, '所属部门').click()
  // Confirming with nothing chosen is refused and leaves the picker open.
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alert')).toHaveText('您未选择部门信息！')
  await page.getByRole('radio', { name: '市场部' }).check()
  await page.getByRole('radio', { name: '销售部' }).check()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(row(page, '所属部门')).toHaveText('所属部门销售部')

  await row(page, '适用范围').click()
  await box(page, '研发中心').check()
  await box(page, '财务部').check()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(row(page, '适用范围')).toHaveText('适用范围研发中心、财务部')
  // Opened again, the picker starts from the present choice, and cancelling gives that same choice
  // back.
  await row(page, '适用范围').click()
  await expect(box(page, '研发中心')).toBeChecked()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(row(page, '适用范围')).toHaveText('适用范围研发中心、财务部')
})

test('a link to the department picker names the present choice', async ({ open }) => {
  const id = 6 // 测试组, inside 研发中心
  // `multiple=0` makes the choices radios, and `title` becomes the heading.
  const page = await open(`/pagesTeam/selectDep?selectedId=${id}&multiple=0&title=${encodeURIComponent('上级部门')}`)
  await expect(page.getByRole('heading', { name: '上级部门' })).toBeVisible()
  // The group lies inside another department, so the picker has to show that level without a tap.
  await expect(page.getByRole('radio', { name: '测试组' })).toBeChecked()
})
