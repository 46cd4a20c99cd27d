/*
 * Takes the verification form through its whole course: missing fields, a lost answer, a refusal
 * with its reason, a second attempt and the final display. The steps build on each other, since
 * what one load shows depends on what was sent before it. A second test covers a failed load and
 * leaving with unsaved input.
 */
import { expect, loseAnswer, type Page, test, told } from '../../../tests/app'

const ADDRESS = '/pagesTeam/authentic/index'
const toast = (page: Page) => page.getByRole('alert')
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const DOT = Buffer.from('R0lGODlhAQABAPAAAP8AAAAAACwAAAAAAQABAAACAkQBADs=', 'base64')

async function addPicture(page: Page, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await button(page, name).click()
  await page.getByText('相册').click()
  await (await chooser).setFiles({ name: '证件.gif', mimeType: 'image/gif', buffer: DOT })
  // The button is renamed once it holds a picture, so this waits for one upload before the next
  // begins.
  await expect(button(page, `查看${name}`)).toBeVisible()
}

test('a company is verified, at the second attempt', async ({ open }) => {
  const page = await open(ADDRESS)
  const submit = button(page, '提交')
  await page.getByLabel('企业全称').fill('沃辰智能科技有限公司')
  await page.getByLabel('认证人员姓名').fill('陈志远')
  await page.getByLabel('认证人员身份证号').fill('11010519491231002X')
  await page.getByLabel('认证人员手机号码').fill('13800000001')
  await submit.click()
  await expect(page.getByText('请输入营业执照注册号')).toBeVisible()
  await expect(page.getByText('请上传身份证人像面照片', { exact: true })).toBeVisible()

  const licence = page.getByLabel('营业执照注册号')
  // Four characters pass the form itself; the service refuses them later, as it wants 15 or 18.
  // The number filled in at the second attempt has 18.
  await licence.fill('9111')
  for (const name of ['上传营业执照', '身份证国徽面照片', '身份证人像面照片']) await addPicture(page, name)
  await loseAnswer(page, '**/authentication/Add')
  await submit.click()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect(licence).toHaveValue('9111')
  await page.goto(ADDRESS)
  // The page was opened anew, so the value comes from the service: the form had arrived although
  // its answer was lost.
  await expect(licence).toHaveValue('9111')
  await expect(licence).not.toBeEditable()
  await expect(submit).toBeHidden()
  await page.reload()
  await expect(page.getByText('失败原因：营业执照注册号应为15位或18位')).toBeVisible()
  await button(page, '重新认证').click()
  await licence.fill('91110105MA01ABCD2X')
  await submit.click()
  await expect(toast(page)).toHaveText('提交成功，请等待审核')
  await expect(submit).toBeHidden()
  await page.reload()
  await expect(licence).toHaveValue('91110105MA01ABCD2X')
  await page.reload()
  await expect(page.getByText('91110105MA01ABCD2X')).toBeVisible()
  await expect(page.getByText('认证人员姓名')).toHaveCount(0)
})

test('a form that didn’t load can’t be sent, and what was typed is given up only on request', async ({
  open,
  page,
}) => {
  // Only the first request is cut off, so the retry gets through.
  await page.route('**/authentication/info', (route) => route.abort(), { times: 1 })
  await open(ADDRESS)
  const again = button(page, '加载失败，点击重试')
  await expect(again).toBeVisible()
  await expect(button(page, '提交')).toHaveCount(0)
  await again.click()
  const name = page.getByLabel('企业全称')
  await name.fill('沃辰智能')
  await page.goBack()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await button(page, '取消').click()
  await expect(name).toHaveValue('沃辰智能')
})
