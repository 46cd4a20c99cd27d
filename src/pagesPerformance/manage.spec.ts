/*
 * Walks through the performance pages in a browser as managers use them: keeping indicators,
 * building templates and starting reviews. Each test opens an address and finds its way by the
 * texts on the screen, so a changed wording breaks it. Several tests replace or abort a call to
 * the service to see what the page does then. They also count on templates, indicators and people
 * that exist beforehand, such as template-1.
 */
import { agree, button, choosePeople, expect, shown, test, told } from '../../tests/app'

// Every stage needs the one before it: the category takes the indicator, the indicator goes into
// the template, and the template brings the employee for whom the review is started. A second
// account then has to find that review in its own list.
test('a manager keeps an indicator, builds a template of it and starts a review with it', async ({ open, openAs }) => {
  const page = await open('/pagesPerformance/index?tab=indicator')
  await button(page, '分类管理').tap()
  await button(page, '新增分类').tap()
  await page.getByPlaceholder('请输入分类名称').fill('创新指标')
  await page.getByRole('button', { name: '保存' }).tap()
  await told(page, '保存成功')
  await expect(shown(page).getByText('创新指标')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).tap()

  await button(page, '新建指标').tap()
  // Tapped while the form is still empty, to see that a name is asked for. The same button saves
  // it further down.
  await button(page, '创建指标').tap()
  await told(page, '请输入指标名称')
  await shown(page).getByPlaceholder('请输入指标名称').fill('改进提案')
  await shown(page).getByPlaceholder('请输入指标权重').fill('40')
  await shown(page).getByPlaceholder('请输入指标标准').fill('每季度一项')
  await button(page, /所属分类/).tap()
  await page.getByRole('button', { name: '创新指标' }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await button(page, '创建指标').tap()
  await told(page, '保存成功')
  // The weight was typed as 40; the card writes it with two decimals.
  await expect(button(page, /改进提案.*创新指标.*40.00%/)).toBeVisible()

  await shown(page).getByRole('tab', { name: '绩效表管理' }).tap()
  await button(page, '新建绩效表').tap()
  await shown(page).getByPlaceholder('请输入绩效表标题').fill('创新绩效表')
  await button(page, '添加').tap()
  await choosePeople(page, '周启明')
  await button(page, '下一步').tap()
  await button(page, '+ 从指标库选择').tap()
  await button(page, '下一步').tap()
  // The row from the library has no indicator yet, so saving is refused and the way leads one step
  // back to choose one.
  await button(page, '保存').tap()
  await told(page, '请选择指标')
  await button(page, '上一步').tap()
  await button(page, '选择指标').tap()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('提案')
  await shown(page).getByRole('radio', { name: '改进提案' }).check()
  await button(page, '确定').tap()
  await button(page, '下一步').tap()
  // Without a network the save has to fail with a message and keep what was filled in: the second
  // attempt succeeds with nothing typed again.
  await page.context().setOffline(true)
  await button(page, '保存').tap()
  await told(page, '提交失败，请重试')
  await page.context().setOffline(false)
  await button(page, '保存').tap()
  await told(page, /保存成功/)

  await button(page, /创新绩效表/).tap()
  await expect(shown(page).getByText('改进提案')).toBeVisible()
  // The template is enabled before a review is started with it, since one that is off isn't kept
  // as the choice there, as the next test shows.
  await button(page, '启用').tap()
  await expect(page.getByText('确认启用绩效表"创新绩效表"吗？')).toBeVisible()
  await agree(page)
  await told(page, '已启用')
  await button(page, '发起考核').tap()
  await expect(shown(page).getByText('周启明')).toBeVisible()
  // This title is what the employee's list is searched for below.
  await shown(page).getByPlaceholder('不填默认模板名称-绩效考核').fill('创新季')
  await button(page, '提交发起').tap()
  await told(page, '已为1名员工发起考核')

  const employee = await openAs('13800000003', '/pagesPerformance/index')
  await button(employee, /创新季/).tap()
  await expect(shown(employee).getByText('改进提案')).toBeVisible()
  await expect(button(employee, '提交自评')).toBeVisible()
})

test('in place of a template that is off the first one stands there, and each brings its own people', async ({
  open,
}) => {
  const page = await open('/pagesPerformance/create?templateId=template-3')
  const choose = async (name: string) => {
    // The chooser is opened by the name of the template that stands there, so this helper works
    // only while 季度绩效表 is the chosen one.
    await button(page, '季度绩效表').tap()
    await shown(page).getByPlaceholder('请输入关键字搜索').fill(name)
    await shown(page).getByRole('radio', { name, exact: true }).check()
    await button(page, '确定').tap()
  }
  await expect(shown(page).getByText('黄子轩')).toBeVisible()
  // When the details of the new template can't be loaded, the people of the former one must go all
  // the same. Once the route is lifted, the retry brings the new template's own.
  await page.route('**/template/detail', (route) => route.abort())
  await choose('管理层年度绩效表')
  await expect(shown(page).getByText('黄子轩')).toHaveCount(0)
  await expect(button(page, /点击重试/)).toBeVisible()
  await page.unrouteAll()
  await button(page, /点击重试/).tap()
  await expect(shown(page).getByText('林晓雯')).toBeVisible()
})

test('people whom the template has brought are nothing typed', async ({ open }) => {
  const page = await open('/pagesPerformance/create')
  await expect(shown(page).getByText('黄子轩')).toBeVisible()
  // Nothing answers a question here, so the navigation appears only if leaving isn't held up by
  // one about unsaved input.
  await page.goBack()
  await expect(page.getByRole('navigation')).toBeVisible()
})

test('on the way through a template only what is in sight is checked, and an older one keeps its longer term', async ({
  open,
  page,
}) => {
  // The real answer is fetched and only appealDays is changed, so the rest of the form is what the
  // service has.
  await page.route('**/template/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.process.appealDays = 45
    await route.fulfill({ json: answer })
  })
  await open('/pagesPerformance/templateEdit?id=template-1')
  await button(page, '下一步').tap()
  // 150 is outside the range of 1 to 100. The step is then left by the button of 考核流程, and the
  // mistake is reported only on saving.
  await shown(page).getByLabel('分值', { exact: true }).first().fill('150')
  await button(page, /考核流程/).tap()
  await button(page, '保存').tap()
  await told(page, '维度"工作业绩"的分值须在1到100之间')
  await button(page, '上一步').tap()
  await shown(page).getByLabel('分值', { exact: true }).first().fill('60')
  await button(page, '下一步').tap()
  const days = shown(page).getByLabel('申诉期限(天)', { exact: true })
  await expect(days).toHaveValue('45')
  // The 45 days that were loaded are the most the field takes here: 46 falls back to 45, while 45
  // itself can still be saved.
  await days.fill('46')
  await expect(days).toHaveValue('45')
  await button(page, '保存').tap()
  await told(page, /保存成功/)
})

test('a template that the service refuses for now gives no empty form, and can be asked for again', async ({
  open,
  page,
}) => {
  // This is a complete answer with a status of refusal, unlike the aborted requests in other
  // tests, where no answer comes at all.
  const refusal = { statusCode: 102, msg: '系统繁忙', data: null }
  await page.route('**/template/detail', (route) => route.fulfill({ json: refusal }))
  await open('/pagesPerformance/templateEdit?id=template-1')
  const again = button(page, /点击重试/)
  await expect(again).toBeVisible()
  await expect(shown(page).getByPlaceholder('请输入绩效表标题')).toHaveCount(0)
  await page.unrouteAll()
  await again.tap()
  await expect(shown(page).getByPlaceholder('请输入绩效表标题')).toHaveValue('季度绩效表')
})

test('an indicator is edited as the list has it, also without the categories', async ({ open, page }) => {
  // With the categories out of reach, the list of indicators still has to load and an indicator
  // still has to be saved.
  await page.route('**/indicatorCategory/list', (route) => route.abort())
  await open('/pagesPerformance/index?tab=indicator')
  await button(page, /^季度目标达成率/).tap()
  await expect(shown(page).getByPlaceholder('请输入指标标准')).toHaveValue(/每低于目标/)
  await shown(page).getByPlaceholder('请输入指标权重').fill('35')
  await button(page, '保存指标').tap()
  await told(page, '保存成功')
  await expect(button(page, /^季度目标达成率.*35.00%/)).toBeVisible()
  // Opened a second time to see that the list hands over the new weight and not the row it had
  // before the change.
  await button(page, /^季度目标达成率/).tap()
  await expect(shown(page).getByPlaceholder('请输入指标权重')).toHaveValue('35')
  // The row handed over by the list doesn't survive a reload, so the page can only send the user
  // back to the list.
  await page.reload()
  await told(page, '请从指标列表重新打开')
})

// Both have the template open before either saves. One changes the title, the other a dimension's
// score, and both changes must be there at the end. A save that wrote back untouched fields as
// they were loaded would fail here.
test('two managers change one template, and neither undoes what the other has done', async ({ open, openAs }) => {
  const address = '/pagesPerformance/templateEdit?id=template-1'
  const page = await open(address)
  const colleague = await openAs('13800000050', address)
  await shown(page).getByPlaceholder('请输入绩效表标题').fill('季度绩效表（新）')
  for (const one of [page, colleague]) await button(one, '下一步').tap()
  await shown(colleague).getByLabel('分值', { exact: true }).first().fill('55')
  // The colleague saves first, so the page that saves second still holds the old score.
  for (const one of [colleague, page]) {
    await button(one, '下一步').tap()
    await button(one, '保存').tap()
    await told(one, /保存成功/)
  }
  // Opened afresh, so that the values checked come from the service and not from the form that was
  // just filled in.
  await page.goto(address)
  await expect(shown(page).getByPlaceholder('请输入绩效表标题')).toHaveValue('季度绩效表（新）')
  await button(page, '下一步').tap()
  await expect(shown(page).getByLabel('分值', { exact: true }).first()).toHaveValue('55')
})
