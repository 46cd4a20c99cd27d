/*
 * Takes applications for points through their life in the browser: filing, approval, confirmation,
 * deletion, appeal and renewed application. Where two roles are involved, each has a page of its
 * own, and one is checked after the other has acted, mostly without reloading, so changes have to
 * arrive by themselves. The helpers find rows by their text among the visible ones.
 */
import { agree, button, choosePeople, expect, type Page, placeOf, shown, test, told } from '../../../tests/app'

const [HEAD, LEADER] = ['13800000001', '13800000004'] // 陈志远, 王建国
/**
 * Pages left below the current one may hold rows too; only visible ones in the shown page count.
 */
const rows = (page: Page) => shown(page).getByRole('article').locator('visible=true')
const row = (page: Page, text: string) => rows(page).filter({ hasText: text })
/**
 * Drags leftwards from 20 px inside the right edge to 20 px inside the left one: a row at x 0 that
 * is 375 wide is dragged from 355 to 20. The steps yield moves in between, where a single jump
 * would give just one.
 */
async function swipe(page: Page, text: string) {
  const { x, y, width } = await placeOf(row(page, text))
  await page.mouse.move(x + width - 20, y + 10)
  await page.mouse.down()
  await page.mouse.move(x + 20, y + 10, { steps: 4 })
  await page.mouse.up()
}
async function choose(page: Page, field: string, name: string) {
  await button(page, field).tap()
  await choosePeople(page, name)
}
/**
 * Unlike a tap, `check` leaves a box that is already ticked as it is.
 */
const tick = (page: Page, behaviour: string) => row(page, behaviour).getByRole('checkbox').check()
const give = async (page: Page, reason: string) => {
  await shown(page).getByPlaceholder(/必填/).fill(reason)
  await button(page, '确定').tap()
}

test.describe('李思涵', () => {
  test.use({ phone: '13800000006' })

  test('applies by two standards, each with its own points and words; the leader sees it at once', async ({
    open,
    openAs,
  }) => {
    const page = await open('/pagesScore/apply/index?tab=my')
    // Opened before anything is filed, so that the new row has to turn up on a page already in
    // use.
    const leader = await openAs(LEADER, '/pagesScore/apply/index')
    await button(page, '申请贡献').tap()
    await tick(page, '协助其他部门解决现场问题')
    await page.getByPlaceholder('请输入关键字搜索').fill('耗时')
    // One row is left by the search, yet the button below must still count the standard ticked
    // before it.
    await expect(rows(page)).toHaveCount(1)
    await button(page, '申请贡献(已选择1个标准)').tap()
    await page.getByRole('spinbutton').fill('9')
    await page.getByPlaceholder('请输入备注').fill('周末到厂房排查网络')
    await shown(page).getByText('添加标准').tap()
    await tick(page, '参与客户接待')
    await button(page, '申请贡献(已选择2个标准)').tap()
    // Adding a standard mustn't reset the first one. The number field is matched without
    // `first()`, so there may be only one: the second standard offers none.
    await expect(page.getByRole('spinbutton')).toHaveValue('9')
    await expect(page.getByPlaceholder('请输入备注').first()).toHaveValue('周末到厂房排查网络')
    // Sent without a receiver on purpose: it has to be refused, and the form stays for another
    // try.
    await button(page, '申请').tap()
    await told(page, '奖扣对象不能为空')
    await choose(page, '选择奖扣对象', '张伟')
    // The double click tries to send twice; the count of 1 further down shows that only one
    // application was filed.
    await button(page, '申请').dblclick()
    await told(page, '申请成功，请等待审批')

    // The form has gone, and the standards with it.
    await expect(row(page, '协助其他部门解决现场问题')).toContainText('待审批')
    await expect(row(page, '参与客户接待')).toHaveCount(1)
    await expect(row(leader, '协助其他部门解决现场问题')).toContainText('+9')
  })

  test('has the points as soon as the leader has passed them, or the receiver has confirmed', async ({
    open,
    openAs,
  }) => {
    const page = await open('/pagesScore/index')
    const total = page.getByRole('region', { name: '我的贡献' }).locator('strong')
    await expect(page.getByText('总贡献').first()).toBeVisible()
    // The stored total isn't assumed: later figures are reckoned from this one. From 100 it would
    // go to 106 by the approval and to 126 by the confirmation.
    const before = Number(await total.innerText())
    const leader = await openAs(LEADER, '/pagesScore/apply/index')
    await swipe(leader, '把经验写成文档并被他人采用')
    await button(leader, '通过').tap()
    await expect(row(leader, '把经验写成文档并被他人采用')).toHaveCount(0)
    // This page hasn't been reloaded since `before` was read.
    await expect(total).toHaveText(String(before + 6))
    await expect(row(page, '把经验写成文档并被他人采用').first()).toContainText(`当前贡献: ${before + 6}`)

    await page.goto('/pagesScore/apply/detail?id=apply-10')
    await button(page, /确认/).tap()
    await agree(page)
    await expect(shown(page).getByText('已生效')).toBeVisible()
    await page.goto('/pagesScore/index')
    // The 6 from the approval and 20 more from the application just confirmed.
    await expect(total).toHaveText(String(before + 26))
  })

  test('deletes what was rejected; its page closes without a word of what is gone', async ({ open, page }) => {
    await open('/pagesScore/apply/index?tab=my')
    await button(page, '为新同事讲解工作规范').tap()
    await button(page, /删除/).tap()
    await agree(page)
    await told(page, '已删除')
    await expect(row(page, '把经验写成文档并被他人采用')).toBeVisible()
    await expect(row(page, '为新同事讲解工作规范')).toHaveCount(0)
    // Asked once more when the list is back: no message about the deleted application may have
    // taken the place of this one.
    await told(page, '已删除')
  })

  test('appeals with a reason that can be put better, until the examiner enforces it', async ({ open, openAs }) => {
    const page = await open('/pagesScore/apply/detail?id=apply-10')
    await button(page, /申诉/).tap()
    // An ampersand and a line break, which are easily lost on the way; the field must hold both
    // unchanged when the reason is edited.
    await give(page, '建议由张伟 & 我\n共同提出')
    await expect(shown(page).getByText('申诉中')).toBeVisible()
    const examiner = await openAs(HEAD, '/pagesScore/apply/detail?id=apply-10')
    await expect(shown(examiner).getByText('共同提出')).toBeVisible()
    await button(page, '修改').tap()
    await expect(page.getByPlaceholder(/必填/)).toHaveValue('建议由张伟 & 我\n共同提出')
    await give(page, '建议由张伟提出')
    await expect(shown(page).getByText('建议由张伟提出')).toBeVisible()
    // Rewording is for the one who appealed; the examiner sees the appeal without that button.
    await expect(button(examiner, '修改')).toHaveCount(0)
    await button(examiner, /强制执行/).tap()
    await give(examiner, '以评审记录为准')
    await expect(shown(page).getByText('以评审记录为准')).toBeVisible()
    // Once enforced, the appeal is over, and the applicant's open page must no longer offer one.
    await expect(button(page, /申诉/)).toHaveCount(0)
  })
})

test('a rejected application is sent again with a reason', async ({ open }) => {
  const page = await open('/pagesScore/apply/index')
  await button(page, /参加行业展会/).tap()
  await button(page, /重新申请/).tap()
  await give(page, '线索已录入客户系统')
  await expect(shown(page).getByText('待审批')).toBeVisible()
  await expect(shown(page).getByText('线索已录入客户系统')).toBeVisible()
  // Back to the list from which the detail was opened: it must have dropped the row, which is no
  // longer among those rejected.
  await page.goBack()
  await expect(row(page, '参加行业展会')).toHaveCount(0)
})
