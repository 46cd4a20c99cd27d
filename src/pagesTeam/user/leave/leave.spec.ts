/*
 * Follows a user who leaves the company: he names who takes over his work, writes his notes,
 * applies, and may withdraw. The first test goes through the form's demands in the order in which
 * they are made, then reopens the page to see what the service has kept. The others open the lists
 * of work from the form, and apply as a user who has no work to hand over.
 */
import { choosePeople, expect, loseAnswer, type Page, test, told } from '../../../../tests/app'

const ADDRESS = '/pagesTeam/user/leave/leave'
const NOBODY = '00000000-0000-0000-0000-000000000000'
const toast = (page: Page) => page.getByRole('alert')
const button = (page: Page, name: string) => page.getByRole('button', { name })

/**
 * The row is found by what it shows, which is the chosen person's name once there is one. That is
 * why a second choice for the same row looks for 陈志远.
 */
async function choose(page: Page, row: string, name: string) {
  await button(page, row).click()
  await choosePeople(page, name)
}

test('who leaves names a colleague for each kind of work, and may think again', async ({ open }) => {
  const page = await open(ADDRESS)
  const apply = button(page, '提交申请')
  await apply.click()
  await expect(toast(page)).toHaveText('请先选择执行任务移交人后，再进行提交!')
  await choose(page, '请选择执行任务移交人', '陈志远')
  await apply.click()
  await expect(toast(page)).toHaveText('执行任务移交人不能选择自己!')
  await choose(page, '陈志远', '张伟')
  await apply.click()
  await expect(toast(page)).toHaveText('请先选择检查任务移交人后，再进行提交!')
  // The form names one missing thing at a time, so the next demand appears only after the one
  // before is met.
  await choose(page, '请选择检查任务移交人', '赵敏')
  await choose(page, '请选择便签移交人', '林晓雯')
  await apply.click()
  await expect(toast(page)).toHaveText('请输入工作心得!')
  const notes = page.getByLabel('工作心得')
  await notes.fill('客户资料在网盘的交接目录里')
  await page.context().setOffline(true)
  await apply.click()
  await expect(toast(page)).toHaveText('提交失败！')
  await page.context().setOffline(false)
  await apply.click()
  await expect(toast(page)).toHaveText('提交成功!')
  await expect(apply).toBeHidden()

  // Opened afresh, the page shows the notes as the service holds them, and no longer lets them be
  // changed.
  await page.goto(ADDRESS)
  await expect(notes).toHaveValue('客户资料在网盘的交接目录里')
  await expect(notes).not.toBeEditable()
  await expect(button(page, '移交人')).toHaveCount(0)
  await button(page, '撤销申请').click()
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('撤销成功!')
  await expect(notes).toBeHidden()
  // After the withdrawal a new visit finds an empty form, not the old notes.
  await page.goto(ADDRESS)
  await expect(apply).toBeEnabled()
  await expect(notes).toHaveValue('')
})

test('the list opens what has a page of its own', async ({ open }) => {
  const page = await open(ADDRESS)
  await button(page, '执行任务(查看详情)').click()
  await expect(page.getByText('离职交接 - 执行工作')).toBeVisible()
  // The tap must lead nowhere: the next line still finds its entry in the same list.
  await page.getByText('翻译海外客户的安装手册').click() // a reward task has none
  await page.getByText('登录流程改版联调').click()
  await expect(page.getByText('联调短信验证码与图形验证')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('离职交接 - 执行工作')).toBeVisible()
})

test.describe('without any work', () => {
  test.use({ phone: '13800000020' })

  test('the notes alone are sent', async ({ open, page }) => {
    await open(ADDRESS)
    await page.getByLabel('工作心得').fill('感谢大家')
    const sent = page.waitForRequest('**/dimissionApply')
    await button(page, '提交申请').click()
    const { workData } = (await sent).postDataJSON()
    // workData is JSON text inside a JSON body, hence the second parse. With nobody named, the
    // types 1, 2 and 3 are still sent, each with NOBODY as its user.
    expect(JSON.parse(workData)).toEqual([1, 2, 3].map((type) => ({ type, userId: NOBODY })))
    await expect(toast(page)).toHaveText('提交成功!')
  })

  test('whether a withdrawal has arrived without an answer, the form shows', async ({ open }) => {
    const page = await open(ADDRESS)
    await page.getByLabel('工作心得').fill('感谢大家')
    await button(page, '提交申请').click()
    await expect(toast(page)).toHaveText('提交成功!')
    await page.goto(ADDRESS)
    await loseAnswer(page, '**/userManage/cancel')
    await button(page, '撤销申请').click()
    await button(page, '确定').click()
    await told(page, /可能已经成功/)
    // The form in place of the application shows that the withdrawal did reach the service.
    await expect(button(page, '提交申请')).toBeEnabled()
  })
})
