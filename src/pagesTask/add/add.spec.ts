/*
 * Fills in the form for a new task along its many ways in: empty, from a check item, as a copy, as
 * a reward, with a project or a target. What is sent is read from the intercepted request, and
 * what the user sees from the form itself. Several tests hold back or lose an answer to fix the
 * order of events, because the form must keep what was typed when proposals arrive late and when a
 * send fails. An unfinished form can also be restored after a reload.
 */
import {
  agree,
  button,
  choosePeople,
  expect,
  loseAnswer,
  type Page,
  restore,
  shown,
  test,
  told,
} from '../../../tests/app'

const ADDRESS = '/pagesTask/add/add'
const title = (page: Page) => page.getByPlaceholder('请输入任务标题(必填)')

/**
 * Reaches the rows that the form doesn't show at first, through the menu that lists them.
 */
async function more(page: Page, entry: string) {
  await button(page, '更多').tap()
  await page.getByRole('dialog').getByRole('button', { name: entry }).tap()
}

test('a task for several people goes out once, however often its button is tapped', async ({ open }) => {
  const page = await open(ADDRESS)
  await title(page).fill('整理仓库')
  // Nobody is responsible yet, so the form refuses by itself, before the requests are counted.
  await button(page, '发布').tap()
  await told(page, '负责人不能为空！')
  await button(page, /^负责人/).tap()
  await choosePeople(page, '张伟')
  await more(page, '设置参与人')
  await choosePeople(page, '赵敏', '谢雨欣')
  const sent: string[] = []
  await page.route('**/taskInfo/add', async (route) => {
    sent.push(route.request().postData() ?? '')
    // Keeps the first request under way for 300 ms, so that the second tap falls into the time in
    // which the form is still sending.
    await new Promise((done) => setTimeout(done, 300))
    await route.continue()
  })
  await button(page, '发布').dblclick()
  await told(page, '发布成功')
  await expect(page.getByRole('navigation')).toBeVisible()
  expect(sent).toHaveLength(1)
  // The encoded form of ccUserIds[1], the second of the two participants; finding it shows that
  // the list went out beyond its first entry.
  expect(sent[0]).toContain('ccUserIds%5B1%5D')
})

test('a check item is split off: what was typed before its name arrived stays, and its list follows', async ({
  open,
}) => {
  const page = await open('/pagesTask/EditCheckItem?bizId=check-task&bizType=1&editType=1&enableDecompose=true')
  const item = page.getByRole('listitem').filter({ hasText: '采购茶歇' })
  let answer = () => {}
  const answered = new Promise<void>((done) => {
    answer = done
  })
  // Holds the details of the item back until the title has been typed; without that the answer
  // might come first and the test would prove nothing.
  await page.route('**/decomposeInit', async (route) => {
    await answered
    await route.continue()
  })
  await item.getByRole('button', { name: '更多操作' }).tap()
  await page.getByRole('button', { name: '分解', exact: true }).tap()
  await title(page).fill('采购茶歇和水果')
  answer()
  await expect(page.getByText('筹备季度经营会')).toBeVisible()
  await expect(page.getByRole('heading', { name: '分解任务' })).toBeVisible()
  await expect(title(page)).toHaveValue('采购茶歇和水果')
  await button(page, /^负责人/).tap()
  await choosePeople(page, '张伟')
  // The request arrives but its answer does not, so the form can't tell whether the task exists.
  // It says so and stays open.
  await loseAnswer(page, '**/taskInfo/decompose')
  await button(page, '发布').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect(title(page)).toHaveValue('采购茶歇和水果')
  await page.goBack()
  await agree(page)
  // The list is up to date on return, although the form never learned of its success.
  await expect(item).toContainText('分解') // it has arrived after all
})

test('a refusal and a lost network leave the form as it was; leaving it can keep it as a note', async ({ open }) => {
  const page = await open(ADDRESS)
  await title(page).fill('整理仓库')
  await page.getByPlaceholder('请输入检查项内容').fill('清点')
  await page.getByPlaceholder('请输入任务贡献点').fill('12')
  await more(page, '添加附件')
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册', exact: true }).tap()
  // The path is relative to the directory in which the tests are started.
  await (await chooser).setFiles('src/assets/tabbar/tabbar_1.svg')
  await expect(page.getByRole('button', { name: 'tabbar_1' })).toBeVisible()
  await page.route('**/taskInfo/add', (route) => route.fulfill({ json: { statusCode: 101, msg: '贡献点不足' } }))
  // Saving as a note uses the same request as publishing, so the refusal above applies to it.
  await button(page, '存便签').tap()
  await told(page, '贡献点不足')
  await page.unroute('**/taskInfo/add')
  await page.context().setOffline(true)
  await button(page, '存便签').tap()
  await told(page, '发送失败！')
  await page.context().setOffline(false)
  await expect(page.getByPlaceholder('请输入任务贡献点')).toHaveValue('12')

  await page.goBack()
  const question = page.getByRole('dialog', { name: '提示' })
  await expect(question).toContainText('您确定要退出编辑吗？')
  const request = page.waitForRequest('**/taskInfo/add')
  // Leaving offers to keep the input, and this sends the form as it stands, attachment included.
  await question.getByRole('button', { name: '存便签' }).tap()
  const sent = new URLSearchParams((await request).postData() ?? '')
  expect(Object.fromEntries(sent)).toMatchObject({
    isDraft: 'true',
    title: '整理仓库',
    'checkItems[0][name]': '清点',
    'attachs[0]': expect.stringContaining('/res/show?id='),
  })
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('what was typed for a new task outlives the app, until it is sent or given up', async ({ open, page }) => {
  // Shadows the imported helper of the same name within this test, which needs the button itself
  // to see that it is absent.
  const restore = page.getByRole('button', { name: '恢复', exact: true })
  /** Opens the form anew. What the page fills in by itself is no reason to ask. */
  async function restart() {
    // Starts to listen before the page is opened, since the answer could otherwise pass unnoticed.
    const isFilled = page.waitForResponse('**/createInit')
    await page.goto(ADDRESS)
    await isFilled
    // An absent button passes toBeHidden at once, so the page first gets time to offer it.
    await page.waitForTimeout(300)
  }
  await open(ADDRESS)
  // Nothing was typed before this restart, so there is nothing to restore.
  await restart()
  await expect(restore).toBeHidden()
  await title(page).fill('整理仓库')
  await button(page, /^负责人/).tap()
  await choosePeople(page, '张伟')
  await restart()
  await restore.tap()
  await expect(title(page)).toHaveValue('整理仓库')
  await expect(button(page, /^负责人/)).toContainText('张伟')

  // Leaving on purpose gives the input up, and the next start no longer offers it.
  await page.goBack()
  await agree(page)
  await restart()
  await expect(restore).toBeHidden()
  await title(page).fill('整理仓库')
  // The task may have been stored, so its input is not offered again: restoring it could create
  // the task twice.
  await loseAnswer(page, '**/taskInfo/add')
  await button(page, '存便签').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await restart()
  await expect(restore).toBeHidden()
  await expect(title(page)).toHaveValue('')
})

test('whom the user has taken out stays out of a form that is restored before the proposals come', async ({
  open,
  page,
}) => {
  // Already resolved, so the first load isn't held. The handler reads the variable at each
  // request, and a new promise put here later holds the next one.
  let answered = Promise.resolve()
  await page.route('**/createInit', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.defaultCCUserList = [{ id: '00000003-0000-4000-8000-000000000006', name: '李思涵' }]
    await answered
    await route.fulfill({ json: answer })
  })
  await open(ADDRESS)
  await title(page).fill('整理仓库')
  await button(page, /^参与人/).tap()
  // The proposed participant is taken out by hand, which is the choice that has to survive.
  await page.getByRole('checkbox', { name: '李思涵', exact: true }).first().uncheck()
  await button(page, /^确认/).tap()
  await expect(button(page, /^参与人/)).toHaveCount(0)
  let answer = () => {}
  answered = new Promise((done) => {
    answer = done
  })
  // The form is restored while the proposals are still held, so that they arrive last and could
  // overwrite it.
  await page.reload()
  await restore(page)
  answer()
  // Shows that the proposals have been applied; without this wait the check below could pass
  // before they had any effect.
  await expect(button(page, '10')).toBeVisible() // a proposal for the points
  await expect(button(page, /^参与人/)).toHaveCount(0)
})

test('a rule that is restored isn’t replaced by the editor that opens with the page', async ({ open }) => {
  // With this parameter the page opens the editor for the rule by itself, on a reload as well.
  const page = await open(`${ADDRESS}?newTaskType=2`)
  const editor = page.getByRole('dialog', { name: '设置自动化参数' })
  await editor.getByText('周', { exact: true }).tap()
  await editor.getByRole('button', { name: '周三' }).tap()
  await editor.getByRole('button', { name: '确定' }).tap()
  await expect(button(page, /^自动化规则/)).toContainText('周三')
  await page.reload()
  await restore(page)
  await expect(button(page, /^自动化规则/)).toContainText('周三')
  // The editor would start from its own values, so it must stay shut once a rule has been
  // restored.
  await expect(editor).toBeHidden()
})

test('a rule makes the task an automated one, which visibly leaves its project', async ({ open }) => {
  const page = await open(`${ADDRESS}?projectId=project-1&projectTitle=智慧园区&executorId=a&executorName=张伟`)
  await title(page).fill('每日巡检')
  await more(page, '设置自动化')
  await page.getByRole('dialog', { name: '设置自动化参数' }).getByRole('button', { name: '确定' }).tap()
  await told(page, '自动化任务不能关联项目，已移除所属项目')
  await expect(button(page, /^自动化规则/)).toContainText('每天在 09:00 发出')
  // An automated task keeps none of these: the project, the deadline and the preceding tasks all
  // lose their rows.
  for (const row of [/^所属项目/, /截止时间/, /^前置任务/]) await expect(button(page, row)).toHaveCount(0)
  await button(page, '发布').tap()
  await told(page, '发布成功')
})

test('a reward is published for departments, and no way leads back to its form', async ({ open }) => {
  const page = await open(`${ADDRESS}?isReward=1`)
  await title(page).fill('拍摄展厅')
  await button(page, '更多').tap()
  // A list of texts has to match in number and order, so an entry too many in the menu fails as
  // much as a missing one.
  await expect(page.getByRole('dialog').getByRole('button')).toHaveText([
    '添加附件',
    '预计工时',
    '设置自动化',
    '设置审核人',
    '设置参与人',
    '设置审核要求',
    '添加任务内容',
    '取消',
  ])
  await page.goBack()
  await button(page, '发布').tap()
  await told(page, '请选择部门')
  await button(page, /选择部门/).tap()
  await page.getByRole('checkbox', { name: '市场部' }).tap()
  await button(page, '确定').tap()
  // All three are asked of a reward and take a number.
  for (const field of ['领取人数', '每人领取次数', '执行时长']) await page.getByPlaceholder(`请输入${field}`).fill('2')
  await button(page, /撤回时间/).tap()
  await page.getByRole('button', { name: '2030年' }).tap()
  await button(page, '确认').tap()
  await button(page, '发布').tap()
  await told(page, '发布成功')
  await expect(title(page)).toHaveCount(0)
})

test('key results go with the target that they belong to', async ({ open }) => {
  const page = await open(`${ADDRESS}?objectId=target-2`)
  await page.getByRole('button', { name: '关联关键结果' }).tap()
  await page.getByRole('checkbox').first().tap()
  await button(page, '确定').tap()
  await title(page).fill('压缩图片')
  // Saves the form and returns the key results as they were sent, whatever the answer may be.
  const save = async () => {
    const request = page.waitForRequest('**/taskInfo/add')
    await button(page, '存便签').tap()
    return new URLSearchParams((await request).postData() ?? '').get('keyResultIdAry')
  }
  // Refusing each request keeps the form open, so it can be saved a second time without its
  // target.
  await page.route('**/taskInfo/add', (route) => route.fulfill({ json: { statusCode: 101, msg: '稍后再试' } }))
  expect(await save()).toBe('["target-2-key-1"]')
  await button(page, '移除目标').tap()
  await expect(page.getByText('所属目标')).toBeHidden()
  // An empty list is sent, so the key result does not outlive the target it belonged to.
  expect(await save()).toBe('[]')
})

test('a task is copied without its people, and turned into a reward', async ({ open }) => {
  const page = await open('/pagesTask/detail/detail?id=task-toConfirm-creator')
  await more(page, '复制')
  await expect(title(page)).toHaveValue('更新官网的产品参数与下载资料')
  await expect(page.getByPlaceholder('请输入检查项内容')).toHaveCount(3)
  // The row shows its prompt again: title and check items are copied, the person responsible is
  // not.
  await expect(button(page, /^负责人/)).toContainText('请选择负责人')
  await page.goBack()
  await agree(page)

  // Used twice, first with the task's details at hand and then with them refused.
  const reward = async () => {
    await button(page, '转为悬赏').tap()
    await agree(page)
  }
  await reward()
  await expect(title(page)).toHaveValue('更新官网的产品参数与下载资料')
  await expect(button(page, /选择部门/)).toBeVisible()
  await button(page, '取消').tap()
  await agree(page)
  // The form needs the details of the task to fill itself, so the reason for the refusal has to
  // reach the user.
  await page.route('**/taskInfo/detail', (route) => route.fulfill({ json: { statusCode: 102, msg: '您无权查看' } }))
  await reward()
  await told(page, '您无权查看')
})

test('in a project, only its people and tasks count', async ({ open }) => {
  const page = await open(ADDRESS)
  await button(page, /^负责人/).tap()
  // Chosen before there is a project; joining one to which this person doesn't belong clears the
  // row again.
  await choosePeople(page, '赵敏')
  await more(page, '关联项目')
  await page.getByRole('radio', { name: '移动端 2.0' }).tap()
  await button(page, /^确认选择/).tap()
  await expect(button(page, /^负责人/)).toContainText('请选择负责人')

  await button(page, /^所属项目/).tap()
  await page.getByRole('radio', { name: '智慧园区二期' }).tap()
  await button(page, /^确认选择/).tap()
  await button(page, /^前置任务/).tap()
  // Two tasks are offered, those of the project chosen just before.
  await expect(page.getByRole('article')).toHaveCount(2)
  await button(page, '二期试点仓库的设备安装').tap()
  await button(page, '确认').tap()
  await expect(shown(page).locator('.van-cell', { hasText: '前置任务' })).toContainText('二期试点仓库的设备安装')
})
