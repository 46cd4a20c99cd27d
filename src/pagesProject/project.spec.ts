/*
 * Drives the project pages in a browser as one or more people, by the roles, labels and
 * placeholders that they see, and checks the messages and what is left on the page. Refusals and
 * lost answers are staged by routes, which must stand before the tap that sends the request and go
 * before the service itself is to answer again. Several tests change the project that they open,
 * and their later steps build on the earlier ones. Ids such as project-4 and the counts on the
 * tabs rest on prepared data, so a change there can break expectations here.
 */
import {
  agree,
  button,
  choosePeople,
  expect,
  lifted,
  loseAnswer,
  type Page,
  placeOf,
  shown,
  tab,
  test,
  told,
} from '../../tests/app'
import { EXECUTOR, nextYear, row } from '../../tests/task'

const LEADER = '13800000050' // 潘悦
const DETAIL = '/pagesProject/detail?projectId='
/**
 * A part of the title is enough, as `hasText` looks for it anywhere in the card.
 */
const card = (page: Page, title: string) => shown(page).getByRole('article').filter({ hasText: title })
async function menu(page: Page, name: string) {
  await button(page, '更多').click()
  await button(page, name).click()
}
/** Answers in the place of the service. */
const answer = (page: Page, path: string, statusCode: number, msg: string) =>
  page.route(`**/project/${path}`, (route) => route.fulfill({ json: { statusCode, msg, data: null } }))

test('a project is made once, however often the button is tapped, and found by its state', async ({ open }) => {
  const page = await open('/pagesProject/index')
  await button(page, '新建项目').click()
  await shown(page).getByPlaceholder('请输入项目标题(必填)').fill('展厅二期')
  await button(page, '发布').click()
  // The title alone isn't enough: the first try is turned down for want of an end, so nothing has
  // been made yet.
  await told(page, '请选择截止时间')
  await button(page, /截止时间/).click()
  // A day of next year lies ahead whenever the test runs.
  await button(page, `${nextYear}年`).click()
  await button(page, '确认').click()
  // This is why the project stands at '待分解' in the end.
  await shown(page).getByRole('switch', { name: '是否需要负责人分解' }).click()
  // The second tap follows at once, without waiting for the first to be answered. The single card
  // below proves that it made no second project.
  await button(page, '发布').dblclick()
  await told(page, '创建成功')
  await tab(page, '待执行(2)').click()
  await expect(card(page, '展厅二期')).toHaveCount(1)
  await button(page, /展厅二期/).click()
  await expect(shown(page).getByText('待分解')).toBeVisible()
})

test('projects are searched and filtered on all tabs at once', async ({ open }) => {
  const page = await open('/pagesProject/index')
  // Hidden cards are left out, so that those of the other tabs can't count as found.
  const found = shown(page).getByRole('article').filter({ visible: true })
  await tab(page, '已结束').click()
  await button(page, '筛选').click()
  await button(page, /^负责人/).click()
  await choosePeople(page, '赵敏')
  await button(page, '确定').click()
  // A single pattern also demands a single card: with two of them the locator would be ambiguous
  // and the step would fail.
  await expect(found).toHaveText(/年会筹备/)
  await button(page, '筛选').click()
  await button(page, '重置').click()
  await expect(button(page, /^负责人/)).not.toContainText('赵敏')
  await page.goBack() // without a yes, the list stays as it was asked for
  await expect(found).toHaveText(/年会筹备/)
  // The keyword comes on top of the chosen person: nothing on this tab meets both.
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('改造')
  await expect(shown(page).getByText('没有记录').filter({ visible: true })).toBeVisible()
  // The other tab was never searched by itself, yet a card that doesn't fit is gone from it as
  // well.
  await tab(page, '进行中(2)').click()
  await expect(card(page, '移动端 2.0')).toHaveCount(0)
})

test('a start by force says what could not go out; mended and sent, it is an ordinary task', async ({ open }) => {
  const page = await open(`${DETAIL}project-4`)
  await menu(page, '强制执行')
  // Without a reason nothing is sent; the dialog stays open for the next try.
  await button(page, '确定').click()
  await told(page, '请输入原因！')
  await shown(page).getByPlaceholder('请输入原因').fill('提前搬迁')
  await button(page, '确定').click()
  // Two tasks stay behind for different reasons: one waits for another task, one has nobody to do
  // it.
  await expect(card(page, '签订装修合同')).toContainText('前置任务「比选装修供应商」还没有完成')
  await expect(card(page, '清点并打包')).toContainText('没有设置负责人')

  // Giving the second task a person takes its obstacle away, so it can be sent by hand.
  await button(page, '清点并打包各部门的资料').click()
  await row(page, '负责人').click()
  await choosePeople(page, '张伟')
  await expect(row(page, '负责人')).toContainText('张伟')
  await button(page, '发送').click()
  await agree(page)
  await expect(row(page, '状态')).toContainText('待确认')
  await page.goBack()
  // The list behind must have learnt the new state without being opened anew.
  await expect(card(page, '清点并打包')).toContainText('待确认')
})

test('a start by force whose answer was lost is sent again, and the service says that it is over', async ({ open }) => {
  const page = await open(`${DETAIL}project-4`)
  await menu(page, '强制执行')
  const reason = shown(page).getByPlaceholder('请输入原因')
  await reason.fill('提前搬迁')
  // Stands before the tap. The start itself goes through and only its answer is lost, which is why
  // the second try meets a changed state.
  await loseAnswer(page, '**/project/mustStart')
  await button(page, '确定').click()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await button(page, '确定').click()
  await told(page, '状态已有变化，或您没有此操作的权限')
  // What was typed outlasts both the lost answer and the refusal.
  await expect(reason).toHaveValue('提前搬迁')
  await button(page, '取消').click()
  // No success was ever told, but the page behind shows what the start has done.
  await expect(card(page, '签订装修合同')).toContainText('前置任务「比选装修供应商」还没有完成')
})

test('what a colleague changes shows at once', async ({ open, openAs }) => {
  const page = await open(`${DETAIL}project-4`)
  // Two people look at the same project. The first page isn't touched from here on, so what
  // changes on it comes from the other one's steps.
  const leader = await openAs(LEADER, `${DETAIL}project-4`)
  await button(leader, '操作把机房的服务器迁到新办公区').click()
  // `exact` is needed, as a name is otherwise found within longer ones too.
  await leader.getByRole('button', { name: '通过', exact: true }).click()
  await agree(leader)
  await expect(card(page, '把机房的服务器')).toContainText('已通过')
  await menu(leader, '确认分解完成')
  await agree(leader)
  await expect(shown(page).getByText('待执行')).toBeVisible()
})

test('a deleted project closes the pages of its tasks too', async ({ open, openAs }) => {
  const page = await open(`${DETAIL}project-4`)
  // The page open here is that of a task, not of the project which is about to go.
  const leader = await openAs(LEADER, '/pagesProject/taskDetail?taskId=plan-task-8')
  await expect(row(leader, '所属项目')).toContainText('新办公区搬迁')
  // Begins to listen before the deletion and is awaited after it; begun later, it could come too
  // late for a message that soon fades.
  const closing = told(leader, '所属项目已被删除')
  await menu(page, '删除项目')
  await agree(page)
  await closing
  await expect(leader.getByRole('navigation')).toBeVisible()
})

test('a new task takes over what its group stands for', async ({ open }) => {
  const page = await open(`${DETAIL}project-4`)
  const add = async (name: string | RegExp) => {
    await tab(page, name).click()
    await button(page, /新建任务/).click()
  }
  // The form for a task asks before it is left, hence the yes.
  const leave = async () => {
    await page.goBack()
    await agree(page)
  }
  // The group of all tasks stands for nobody, so only the project is filled in and the row '审核人'
  // isn't there.
  await add('全部任务(5)')
  await expect(button(page, /^所属项目/)).toContainText('新办公区搬迁')
  await expect(button(page, /^审核人/)).toHaveCount(0)
  await leave()
  // In this view a group stands for a person, who becomes the '审核人' of the new task.
  await add('潘悦(5)')
  await expect(button(page, /^审核人/)).toContainText('潘悦')
  await leave()
  await button(page, '责任人模式').click()
  await shown(page)
    .getByRole('option', { name: /^分组模式/ })
    .click()
  // In the view by groups the same step fills in the group instead.
  await add('装修(2)')
  await expect(button(page, /^所属分组/)).toContainText('装修')
})

test('a refused change shows the old value; a lost one is told, and what was typed stays', async ({ open, page }) => {
  await open('/pagesProject/survey?projectId=project-1')
  await answer(page, 'singleEdit', 101, '总贡献已被财务锁定')
  const locked = shown(page).getByRole('switch', { name: '是否锁定项目总贡献点' })
  await locked.click()
  await told(page, '总贡献已被财务锁定')
  // The switch falls back to what the service last held.
  await expect(locked).not.toBeChecked()
  await row(page, '项目标题').click()
  await shown(page).getByPlaceholder('请输入项目标题').fill('智慧园区三期')
  await button(page, '确定').click()
  await expect(shown(page).getByPlaceholder('请输入项目标题')).toHaveValue('智慧园区三期')
  // A staged answer comes even without network, so the route has to go before the connection does;
  // otherwise the refusal would be heard again.
  await page.unroute('**/project/singleEdit')
  await page.context().setOffline(true)
  await button(page, '确定').click()
  await told(page, '修改失败，请重试')
  await page.context().setOffline(false)
  // The third tap sends the title that has stood in the field since the first, without its being
  // typed again.
  await button(page, '确定').click()
  await expect(row(page, '项目标题')).toContainText('智慧园区三期')

  await row(page, '项目状态').click()
  await button(page, '失控').click()
  await button(page, '保存').click()
  await expect(row(page, '项目状态')).toContainText('失控')
})

test('a refused file or target is as it was; files of the network disk are taken', async ({ open, page }) => {
  await open('/pagesProject/survey?projectId=project-1')
  const file = button(page, /新厂区远景/)
  await button(page, '添加附件').click()
  await page.getByRole('button', { name: '网盘' }).click()
  await shown(page).getByText('新厂区远景.png').first().click()
  await button(page, '确认选择').click()
  await told(page, '上传成功')
  // Set up only after the upload, so that just the deletion is refused.
  await page.route('**/res/delete', (route) => route.fulfill({ json: { statusCode: 101, msg: '附件已归档' } }))
  await button(page, '删除').click()
  await told(page, '附件已归档')
  await expect(file).toBeVisible()
  // Taking the target away is a single change of the project, so it is refused on the same path as
  // the switch and the title above.
  await answer(page, 'singleEdit', 101, '目标已锁定')
  await button(page, '移除目标').click()
  await agree(page)
  await told(page, '目标已锁定')
  await expect(button(page, '移除目标')).toBeVisible()
})

test('a project begun from a target is left without a question, as nothing was typed', async ({ open }) => {
  const page = await open('/pagesProject/create?objectId=target-2')
  // Waits until the target is in the form: it came with the address of the page and must not count
  // as something typed.
  await expect(button(page, '移除目标')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('groups are named, sorted away and kept as they were when the service refuses', async ({ open, page }) => {
  await open('/pagesProject/group?projectId=project-1')
  const field = shown(page).getByPlaceholder('请输入分组名称')
  await button(page, /新增分组/).click()
  // This name is taken. After the refusal the field keeps both text and keyboard, so it can be
  // mended on the spot.
  await field.fill('验收')
  await field.press('Enter')
  await told(page, '分组名称已存在')
  await expect(field).toBeFocused()
  await expect(field).toHaveValue('验收')
  // `save` trims the name, so the group is called '质保'.
  await field.fill(' 质保 ')
  await field.press('Enter')
  await button(page, '编辑分组质保').click()
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  // Blanks are trimmed to nothing. For a group that exists this brings the old name back, and
  // nothing is sent.
  await shown(page).getByRole('textbox').fill('  ')
  await shown(page).getByRole('textbox').press('Enter')
  await told(page, '请输入分组名称！')
  await expect(shown(page).getByRole('textbox')).toHaveValue('质保')
  // An unchanged name just ends the writing, without a request.
  await shown(page).getByRole('textbox').press('Enter')
  await button(page, '编辑分组实施').click()
  await page.getByRole('button', { name: '删除', exact: true }).click()
  await agree(page)
  await expect(button(page, '编辑分组实施')).toHaveCount(0)

  // The group is made although no answer comes, so it can be found and deleted below.
  await loseAnswer(page, '**/project/group/add')
  await button(page, /新增分组/).click()
  await field.fill('移交')
  await field.press('Enter')
  await told(page, '没有收到回复，可能已经成功，请核实')
  await button(page, '编辑分组移交').click() // leaves the field, which doesn't send it once more
  await page.getByRole('button', { name: '删除', exact: true }).click()
  await agree(page)
  await expect(button(page, '编辑分组移交')).toHaveCount(0)
  await expect(field).toHaveValue('移交')
  // An empty name for a new group drops the draft without a message.
  await field.fill('')
  await field.press('Enter')

  await answer(page, 'group/move', 101, '分组已变化')
  const names = shown(page).locator('.drag-sort .name')
  // Both places are taken before the drag, while the rows still stand still.
  const [from, to] = [await placeOf(names.nth(0)), await placeOf(names.nth(2))]
  await page.mouse.move(from.x + 20, from.y + 10)
  await page.mouse.down()
  await lifted(page)
  // Several steps give the page pointer moves on the way, not one jump to the end.
  await page.mouse.move(to.x + 20, to.y + 30, { steps: 5 })
  await page.mouse.up()
  await told(page, '分组已变化')
  // `sort` shows the new order at once, so the old one proves that it was put back after the
  // refusal.
  await expect(names).toHaveText(['需求', '验收', '质保'])
})

test('of two names for a group the later one stays; the name of one that is gone can be given to a new one', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesProject/group?projectId=project-1')
  const colleague = await openAs('13800000004', '/pagesProject/group?projectId=project-1') // 王建国
  const edit = async (one: Page, group: string, step: string) => {
    await button(one, `编辑分组${group}`).click()
    await one.getByRole('button', { name: step, exact: true }).click()
  }
  // Both begin from the name '实施', as the second page hasn't heard of the first change. The
  // service takes both.
  for (const [one, name] of [[colleague, '施工'] as const, [page, '安装与调试'] as const]) {
    await edit(one, '实施', '编辑')
    await shown(one).getByRole('textbox').fill(name)
    await shown(one).getByRole('textbox').press('Enter')
    await told(one, '操作成功')
  }
  // The colleague still sees his own, older name, but the group is deleted by its id.
  await edit(colleague, '施工', '删除')
  await agree(colleague)
  await expect(button(colleague, '编辑分组施工')).toHaveCount(0)

  const field = shown(page).getByRole('textbox')
  await edit(page, '安装与调试', '编辑')
  await field.fill('调试')
  await field.press('Enter')
  // The refusal makes the page load the groups again. The renamed one is no longer among them,
  // while the draft stays.
  await told(page, '分组不存在或已被删除')
  await expect(field).toHaveValue('调试')
  // With no group left to rename, the same draft now adds one. The name has just been refused, so
  // it takes Enter to send it again.
  await field.press('Enter')
  await expect(button(page, '编辑分组调试')).toBeVisible()
})

test('the rest of a project that ends by force moves to another one', async ({ open, page }) => {
  await open(`${DETAIL}project-1`)
  await menu(page, '强制结束')
  await shown(page).getByLabel('原因').fill('合并到搬迁项目')
  await button(page, '转其它项目').click()
  await button(page, '提交').click()
  await told(page, '请选择项目')
  // The short time limits let a vain try end soon, so that the whole step can be repeated until
  // the list opens.
  await expect(async () => {
    // A tap does nothing until the projects have come.
    if (!(await page.getByRole('dialog').isVisible())) await button(page, /选择项目/).click({ timeout: 1000 })
    await expect(button(page, /^新办公区搬迁/)).toBeVisible({ timeout: 1000 })
  }).toPass()
  // The project that ends isn't offered as the place for its own rest.
  await expect(button(page, '智慧园区二期')).toHaveCount(0)
  await button(page, /^新办公区搬迁/).click()
  await button(page, '确认').click()
  await button(page, '提交').click()
  await agree(page)
  await expect(shown(page).getByText('待评定')).toBeVisible()
})

test('a project is judged once, however often the button is tapped', async ({ open, page }) => {
  const sent: string[] = []
  // Listens from before the page opens, and gathers the bodies of the judging requests alone.
  page.on('request', (request) => request.url().endsWith('/project/judge') && sent.push(request.postData() ?? ''))
  await open('/pagesProject/judge?projectId=project-5')
  await shown(page).getByLabel('备注').fill('体系运行良好')
  await button(page, '选择标准').click()
  // `card` finds any article by its text, here a standard.
  await card(page, '主动承担职责以外的紧急工作').getByRole('checkbox').check()
  await button(page, /^申请贡献/).click()
  await button(page, '确定').dblclick()
  await told(page, '评定成功')
  // Counting waits until the page has closed, which gives a second request the time to show up.
  await expect(page.getByRole('navigation')).toBeVisible()
  expect(sent).toHaveLength(1)
  // The body is a form with nested names, so the score comes back as text.
  expect(new URLSearchParams(sent[0]).get('standardList[0][score]')).toBe('10')
})

test('without network the page says so and can load again; a refused project closes', async ({ open, page }) => {
  // An aborted request stands for a dead network: the page stays and offers another try. The
  // answer 101 further down is a refusal, after which it closes.
  await page.route('**/project/detail', (route) => route.abort())
  await open(`${DETAIL}project-1`)
  await expect(button(page, '加载出错，点击重试')).toBeVisible()
  await page.unroute('**/project/detail')
  await button(page, '加载出错，点击重试').click()
  await expect(card(page, '智慧园区二期需求评审')).toBeVisible()
  await answer(page, 'detail', 101, '您没有查看该项目的权限')
  // The route outlives the reload, which makes the page ask once more.
  await page.reload()
  await told(page, '您没有查看该项目的权限')
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('figures that find no network each say which they are', async ({ open, page }) => {
  // One pattern covers all four sources of the figures, as their paths differ only between 'get'
  // and 'Sta'.
  await page.route(/project\/get\w+Sta$/, (route) => route.abort())
  await open('/pagesProject/statistics?projectId=project-5')
  // Several figures may share a source and so its text; the first of them is enough.
  for (const name of ['任务贡献统计', '燃尽图', '燃起图', '成员任务统计'])
    await expect(button(page, new RegExp(`^${name}加载失败`)).first()).toBeVisible()
})

test('a task that a colleague sends gives way to its ordinary page', async ({ open, openAs }) => {
  const page = await open('/pagesProject/taskDetail?taskId=plan-task-3')
  await expect(page.getByRole('heading', { name: '项目任务详情' })).toBeVisible()
  const colleague = await openAs(EXECUTOR, '/pagesProject/taskDetail?taskId=plan-task-3')
  await button(colleague, '发送').click()
  await agree(colleague)
  // '任务详情' is also part of '项目任务详情', so without `exact` this would pass before the page had
  // changed.
  await expect(page.getByRole('heading', { name: '任务详情', exact: true })).toBeVisible()
})

test('a search that finds no network doesn’t show other tasks as its hits', async ({ open, page }) => {
  await open(`${DETAIL}project-1`)
  await expect(shown(page).getByRole('article').first()).toBeVisible()
  // The tasks are there already; only the search is cut off. They answered another keyword, so
  // `load` clears them and the button takes their place.
  await page.route('**/getPlanTask', (route) => route.abort())
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('设备')
  await expect(button(page, /任务加载失败/)).toBeVisible()
  await page.unrouteAll()
  // The keyword is still in its field, so the new try asks for the same search.
  await button(page, /任务加载失败/).click()
  await expect(shown(page).getByRole('article').first()).toBeVisible()
})
