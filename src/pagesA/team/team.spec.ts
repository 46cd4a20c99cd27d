/*
 * Plays through the team pages in a browser, from the tree of departments to a member's card and
 * its single fields. Elements are looked up on the page that is shown, by role and name. Where two
 * administrators get in each other's way, openAs supplies a second session, and both are brought
 * to the same state before either acts. Other tests withhold, replace or lose answers to see what
 * the pages do then. The steps within a test build on each other, so their order matters.
 */
import { agree, button, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'

const TREE = '/pagesA/team/index/index'
const LIU = '13800000008'
/**
 * Pads the number to twelve digits to make a member's id, so card(8) ends in 000000000008.
 */
const card = (number: number) => `/pagesA/team/user?id=00000003-0000-4000-8000-${String(number).padStart(12, '0')}`
const row = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name })
const tick = (page: Page, name: string) => shown(page).getByRole('checkbox', { name: `选择${name}` })
const trail = (page: Page) => shown(page).getByRole('navigation', { name: '当前部门' })

/** Opens a department in the page's tree of departments. */
async function chooseDepartment(page: Page, name: string) {
  await shown(page).getByPlaceholder('请输入部门名称').fill(name)
  // The name is anchored at the start only, as the label may go on after it.
  await shown(page)
    .getByRole('checkbox', { name: new RegExp(`^${name}`) })
    .click()
  await button(page, /^确[定认]/).click()
}

test('a department is added, renamed and deleted, and the pickers know', async ({ open }) => {
  const page = await open(TREE)
  await row(page, /^研发中心/).click()
  await expect(row(page, /^前端组/)).toBeVisible()
  // Applications stand in the list of the company alone, so they are gone one level down and are
  // looked for again at the end.
  await expect(row(page, '离职申请')).toBeHidden()

  await button(page, '添加部门').click()
  await button(page, '确认添加').click()
  await told(page, '部门名称不能为空')
  await shown(page).getByLabel('部门名称').fill('算法组')
  await button(page, '确认添加').click()
  await told(page, '添加成功')
  const busy = { json: { statusCode: 101, msg: '系统繁忙' } }
  // With times: 1 just the next request is refused; later ones reach the service again.
  await page.route('**/department/getInfo', (route) => route.fulfill(busy), { times: 1 })
  await row(page, /^算法组（0）/).click()
  await told(page, '系统繁忙') // it opens all the same, without its manager
  await expect(shown(page).getByText('该部门下没有成员或子部门')).toBeVisible()

  await button(page, '编辑部门').click()
  await shown(page).getByLabel('部门名称').fill('智能算法组')
  await button(page, '保存修改').click()
  // Saving has led back to the department above, where the renamed one is opened from the list.
  await row(page, /^智能算法组/).click()

  await button(page, '添加部门').click()
  await shown(page).getByText('上级部门').click()
  // A department added from inside another one has that one as its parent already.
  await expect(shown(page).getByRole('radio', { name: '智能算法组' })).toBeChecked()
  await button(page, '取消').click()
  await page.goBack()

  await button(page, '编辑部门').click()
  // This name is typed but not saved, so the question about deleting must still use the stored
  // one.
  await shown(page).getByLabel('部门名称').fill('别的名字')
  await shown(page).getByText('删除部门').click()
  await expect(page.getByRole('dialog')).toContainText('您确定删除部门【智能算法组】吗？')
  await agree(page)
  await expect(row(page, /^测试组/)).toBeVisible()
  await expect(row(page, /算法组/)).toHaveCount(0)

  await trail(page).getByRole('button', { name: '沃辰智能' }).click()
  await expect(row(page, '离职申请（2）')).toBeVisible()
})

test('a department that arrived without an answer is seen; of one that a colleague has deleted the service says so', async ({
  open,
  openAs,
}) => {
  const page = await open(TREE)
  await button(page, '添加部门').click()
  await shown(page).getByLabel('部门名称').fill('算法组')
  // The service does its work here and only the answer is lost. That is why the new department can
  // be opened below although the page could not confirm it.
  await loseAnswer(page, '**/department/add')
  await button(page, '确认添加').click()
  await told(page, /没有收到回复/)
  await page.goBack()
  await agree(page)

  const colleague = await openAs('13800000050', TREE) // 潘悦
  // Both sessions have the form open before the colleague deletes, so the save further down comes
  // from a form that knows nothing of it.
  for (const one of [page, colleague]) {
    await row(one, /^算法组/).click()
    await button(one, '编辑部门').click()
    await expect(shown(one).getByLabel('部门名称')).toHaveValue('算法组')
  }
  await shown(colleague).getByText('删除部门').click()
  await agree(colleague)
  await told(colleague, '删除成功')
  await shown(page).getByLabel('部门名称').fill('智能算法组')
  await button(page, '保存修改').click()
  // Either wording will do, as long as the refusal comes from the service.
  await told(page, /不存在|已删除/)
})

test('members found by department or name are moved together', async ({ open }) => {
  const page = await open(TREE)
  await row(page, '输入部门或者人员名称搜索').click()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('测试组')
  await row(page, '测试组').click()
  await tick(page, '罗丹').click()
  await tick(page, '郑凯').click()
  await button(page, '批量转移').click()
  await button(page, '确认转移').click()
  await told(page, '部门不能为空')
  await row(page, '请选择部门').click()
  await chooseDepartment(page, '市场部')
  await button(page, '确认转移').click()
  await told(page, '已转移2名成员')
  // Whoever wasn't ticked is still in the department, which shows that the list was loaded again
  // and not just emptied.
  await expect(tick(page, '梁静')).toBeVisible()
  await expect(tick(page, '罗丹')).toHaveCount(0)

  await tick(page, '梁静').click()
  await row(page, /^梁静/).click()
  await row(page, /邮箱/).click()
  await page.getByRole('dialog').getByRole('textbox').fill('liangjing@demo.localhost')
  await agree(page)
  await expect(row(page, /liangjing@demo/)).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0) // it has been saved
  await page.goBack()
  // The tick was set before the card was opened and has to outlast both the visit and the change
  // of address. The deletion that follows needs it to have somebody chosen.
  await expect(tick(page, '梁静')).toBeChecked()
  await button(page, '批量删除').click()
  await agree(page)
  await told(page, '删除成功')
  await expect(tick(page, '梁静')).toHaveCount(0)
})

test('where one of those who are ticked has gone meanwhile, only he is no longer ticked', async ({ open, openAs }) => {
  // Two sessions search for the same department, so that each holds its own list and its own
  // ticks.
  const pages = [await open(TREE), await openAs('13800000050', TREE)] // 潘悦
  for (const page of pages) {
    await row(page, '输入部门或者人员名称搜索').click()
    await shown(page).getByPlaceholder('请输入关键字搜索').fill('测试组')
    await row(page, '测试组').click()
  }
  const [page, colleague] = pages as [Page, Page]
  const remove = async (one: Page) => {
    await button(one, '批量删除').click()
    await agree(one)
  }
  for (const name of ['罗丹', '郑凯']) await tick(page, name).click()
  // The colleague deletes one of the two whom the first session has ticked; that session still
  // shows him.
  await tick(colleague, '罗丹').click()
  await remove(colleague)
  await told(colleague, '删除成功')

  await button(page, '批量转移').click()
  await row(page, '请选择部门').click()
  await chooseDepartment(page, '市场部')
  await button(page, '确认转移').click()
  // One missing member refuses the whole move, so the other one hasn't been moved either and can
  // be expected in the list below.
  await told(page, /该成员不存在/)
  await page.goBack()
  await agree(page)
  await expect(tick(page, '罗丹')).toHaveCount(0)
  await expect(tick(page, '郑凯')).toBeChecked()

  // Now the last ticked member goes as well, and this time it is the bulk deletion that meets
  // somebody who is gone.
  await tick(colleague, '郑凯').click()
  await remove(colleague)
  await told(colleague, '删除成功')
  await remove(page)
  await told(page, /该成员不存在/)
  await expect(tick(page, '郑凯')).toHaveCount(0)
})

test('a frozen member is out at once, and in again when unfrozen', async ({ open, openAs }) => {
  const page = await open(card(8))
  // The member is signed in before being frozen, so that the loss of a running session can be
  // seen.
  const member = await openAs(LIU)
  await row(page, /工作状态/).click()
  await page.getByText('冻结', { exact: true }).click()
  await expect(page.getByRole('dialog')).toContainText('您确定将【刘洋】冻结？')
  await agree(page)
  await expect(row(page, /工作状态\s*冻结/)).toBeVisible()
  // Nothing was done on the member's own page: it has gone to the sign-in form by itself.
  await expect(member.getByPlaceholder('请输入手机号')).toBeVisible()
  // Signs in by a bare request, which leaves the member's page alone and tells the status
  // directly.
  const signIn = async () => {
    const form = { u: LIU, p: 'e10adc3949ba59abbe56e057f20f883e', isCodeLogin: 'false' }
    return (await (await member.request.post('/api/user/account/login', { form })).json()).statusCode
  }
  expect(await signIn()).not.toBe(100)

  await row(page, /工作状态/).click()
  await page.getByText('解冻', { exact: true }).click()
  await agree(page)
  await expect(row(page, /工作状态\s*在职/)).toBeVisible()
  expect(await signIn()).toBe(100)
})

test('a member whom two administrators freeze at once stays frozen', async ({ open, openAs }) => {
  const pages = [await open(card(8)), await openAs('13800000050', card(8))] // 潘悦
  // Both questions are open before either is answered, so the second answer rests on a status that
  // is no longer true.
  for (const page of pages) {
    await row(page, /工作状态/).click()
    await page.getByText('冻结', { exact: true }).click()
    await expect(page.getByRole('dialog')).toContainText('您确定将【刘洋】冻结？')
  }
  for (const page of pages) {
    await agree(page)
    await expect(row(page, /工作状态\s*冻结/)).toBeVisible()
  }
  // The second session learns that the work was done already. A second call would have unfrozen
  // the member.
  await told(pages[1]!, '该成员已冻结')
  // The reload asks the service, as the page alone could show a state that was never stored.
  await pages[0]!.reload()
  await expect(row(pages[0]!, /工作状态\s*冻结/)).toBeVisible()
})

test('each field of a member is saved by itself, and a refused address can be mended', async ({ open }) => {
  const page = await open(card(8))
  await row(page, /邮箱/).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('textbox').fill('刘洋')
  await agree(page)
  await told(page, '邮箱格式不正确')
  // The dialog stays open with the refused text in it, so it can be corrected instead of typed
  // again.
  await expect(dialog.getByRole('textbox')).toHaveValue('刘洋')
  await dialog.getByRole('textbox').fill('liuyang@demo.localhost')
  await agree(page)
  await expect(row(page, /liuyang@demo/)).toBeVisible()

  await row(page, /平台角色/).click()
  await shown(page).getByLabel('系统管理员').click()
  await button(page, '确定').click()
  await expect(row(page, /普通成员、系统管理员/)).toBeVisible()

  await row(page, /工作状态/).click()
  await page.getByText('离职', { exact: true }).click()
  await agree(page)
  await told(page, '离职评定内容不能为空')
  await dialog.getByRole('textbox').fill('去了别的城市')
  await agree(page)
  await expect(row(page, /工作状态\s*离职/)).toBeVisible()
  // Deleting is offered now that the member has been dismissed; before, the status had other
  // steps.
  await row(page, /工作状态/).click()
  await page.getByText('删除', { exact: true }).click()
  await dialog.getByRole('textbox').fill('重复的账号')
  await agree(page)
  // With the member gone, the card closes too.
  await expect(page.getByText('用户信息')).toBeHidden()
})

test('roles that the list does not show stay with the member', async ({ open, page }) => {
  // The real answer is fetched and passed on without role-member, a role that the member holds.
  await page.route('**/getRolesByName', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({
      json: { ...answer, data: answer.data.filter(({ id }: { id: string }) => id !== 'role-member') },
    })
  })
  await open(card(8))
  await row(page, /平台角色/).click()
  await shown(page).getByLabel('系统管理员').click()
  await button(page, '确定').click()
  // The hidden role must still be among those saved, since the card sends the full set of ids each
  // time.
  await expect(row(page, /普通成员、系统管理员/)).toBeVisible()
})

test('of two departments opened quickly the second stands; without network the page can be tried again', async ({
  open,
  page,
}) => {
  await open(TREE)
  await row(page, /^研发中心/).click()
  await expect(row(page, /^前端组/)).toBeVisible()
  let letGo = () => {}
  // The executor runs at once, so letGo holds the real resolver before the route below can wait on
  // it.
  const held = new Promise<void>((done) => {
    letGo = done
  })
  await page.route('**/userManage/list', async (route) => {
    // Holds back the members of one department. The & after the number keeps 40 and the like from
    // matching.
    if (route.request().postData()?.includes('departmentId=4&')) await held
    await route.continue()
  })
  await row(page, /^前端组/).click()
  // Goes back up while the members of the first department are still awaited.
  await trail(page).getByRole('button', { name: '研发中心' }).click()
  await expect(row(page, /^王建国/)).toBeVisible()
  letGo()
  // Waits until the held handler has finished, so the old request has been sent on before the list
  // is checked again.
  await page.unrouteAll({ behavior: 'wait' })
  await expect(row(page, /^王建国/)).toBeVisible()
  // The late members belong to a department that is no longer open and must not appear in this
  // one.
  await expect(row(page, /^李思涵/)).toHaveCount(0)

  await page.context().setOffline(true)
  await row(page, /^前端组/).click()
  await row(page, /部门列表加载失败/).waitFor()
  await page.context().setOffline(false)
  // The message is itself the button that loads again. Once back online it brings both the members
  // and the manager's label.
  await row(page, /部门列表加载失败/).click()
  await expect(row(page, /^李思涵/)).toContainText('部门主管')
})

test.describe('who is no administrator', () => {
  // Signs in as a user without the administrator's right, for this group alone.
  test.use({ phone: '13800000006' })
  test('is refused in words, and offered nothing', async ({ open }) => {
    const page = await open(TREE)
    await expect(row(page, /您不是管理员，没有团队管理的权限/)).toBeVisible()
    // Neither the rows for applications nor the button for adding may show, as the refusal would
    // be all that they lead to.
    await expect(row(page, /申请/)).toHaveCount(0)
    await expect(button(page, '添加部门')).toHaveCount(0)
  })
})
