/*
 * Drives the gallery page of the tree picker in a browser: departments, types and folders, chosen
 * singly or severally. Each test opens the page afresh and taps the row that opens one variant;
 * the helpers then look inside the dialog, so equal texts on the page behind don't interfere.
 */
import { expect, type Page, test } from '../../tests/app'

const ADDRESS = '/gallery/DepartmentSelect'
const dialog = (page: Page) => page.getByRole('dialog')
/**
 * Without `exact`, a name matches as a substring, and 公共资料 would also find 公共资料-1.
 */
const box = (page: Page, name: string) => dialog(page).getByRole('checkbox', { name, exact: true })
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true })

test('what was not confirmed is gone the next time', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByText('多选部门').click()
  await box(page, '前端组').check()
  // `indeterminate` exists only as a property of the element, not as an attribute, so it is read
  // as one.
  await expect(box(page, '研发中心')).toHaveJSProperty('indeterminate', true)
  // Going back leaves the dialog without confirming.
  await page.goBack()
  await page.getByText('多选部门').click()
  await expect(box(page, '前端组')).not.toBeChecked()
  await box(page, '研发中心').check()
  await expect(box(page, '前端组')).toBeChecked()
  await button(page, '确定').click()
  // A department checked as a whole is shown by its own name, not by those of its children.
  await expect(page.getByRole('button', { name: '多选部门 研发中心' })).toBeVisible()
})

test('a search shows the path of what it finds, and can be cleared', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByText('单选部门').click()
  await dialog(page).getByPlaceholder('请输入部门名称').fill('测试')
  await expect(dialog(page).getByRole('radio')).toHaveCount(3)
  await dialog(page).getByText('沃辰智能科技有限公司 / 研发中心 / 测试组').click()
  await dialog(page).getByPlaceholder('请输入部门名称').fill('没有的部门')
  await expect(dialog(page).getByText('未找到匹配数据')).toBeVisible()
  // Clearing brings the tree back, where the branch has to be opened before the choice made in the
  // search can be seen.
  await button(page, '清空').click()
  await button(page, '展开研发中心').click()
  await expect(dialog(page).getByRole('radio', { name: '测试组' })).toBeChecked()
})

test('types are chosen one by one, also when the host takes over every tap', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByText('多选类型').click()
  await box(page, '工作态度').check()
  // The text may stand in more than one place, and an assertion on several matches would fail
  // without `first()`.
  await expect(page.getByText('工作态度', { exact: true }).first()).toBeVisible()
  await expect(box(page, '主动担当')).not.toBeChecked()
  await expect(box(page, '停用的类型')).toBeDisabled()
  await button(page, '重置').click()
  await expect(box(page, '工作态度')).not.toBeChecked()
})

test('folders load when they are opened', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByText('选择文件夹').click()
  await box(page, '公共资料').check()
  await button(page, '展开公共资料').click()
  // The parent was checked before its children were loaded, so they have to arrive checked.
  await expect(box(page, '公共资料-2')).toBeChecked()
  await box(page, '公共资料-1').uncheck()
  await expect(box(page, '公共资料')).toHaveJSProperty('indeterminate', true)
  await button(page, '展开空文件夹').click()
  // A folder that turns out empty loses its button, while the refused one below keeps it, so that
  // it can be opened again.
  await expect(button(page, '展开空文件夹')).toHaveCount(0)
  await button(page, '展开无权限文件夹').click()
  await expect(page.getByRole('alert')).toHaveText('您没有权限查看该文件夹')
  await expect(button(page, '展开无权限文件夹')).toBeVisible()
})

test('a refusal is told and can be tried again', async ({ open }) => {
  const page = await open(ADDRESS)
  // The route is set before the tap that opens the picker, so that its request meets the refusal.
  // The HTTP status stays 200; the refusal stands in the body.
  await page.route('**/department/tree', (route) => route.fulfill({ json: { statusCode: 101, msg: '没有权限' } }))
  await page.getByText('单选部门').click()
  await expect(page.getByRole('alert')).toHaveText('没有权限')
  // The retry would get the same refusal if the route stayed.
  await page.unroute('**/department/tree')
  await button(page, '加载失败，点击重试').click()
  await expect(dialog(page).getByRole('radio', { name: '总经办' })).toBeVisible()
})

test('among 5,000 departments each is found with its path', async ({ open }) => {
  const page = await open(ADDRESS)
  await page.getByText('五千个部门').click()
  await dialog(page).getByPlaceholder('请输入部门名称').fill('第24班组')
  await expect(dialog(page).getByText('第1事业部 / 第1中心 / 第24班组')).toBeVisible()
})
