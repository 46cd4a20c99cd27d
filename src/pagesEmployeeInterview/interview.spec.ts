import { button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

const [RECORDER, EMPLOYEE, HR] = ['13800000002', '13800000004', '13800000050']
const detail = (id: number) => `/pagesEmployeeInterview/detail?id=interview-${id}`
const answer = (page: Page, title: string) => shown(page).getByRole('textbox', { name: title })
const saved = (page: Page) => expect(shown(page).getByRole('status')).toHaveText('已自动保存')

const PROUD = '本季度最有成就感的一件事是什么？'
const IDEAS = '对团队或公司还有哪些建议？'

test('two write down the same interview at the same time, and nothing of either is lost', async ({ open, openAs }) => {
  const page = await open(detail(1))
  const recorder = await openAs(RECORDER, detail(1))
  await expect(answer(recorder, IDEAS)).toBeVisible()
  await expect(shown(recorder).getByText('提示：')).toHaveCount(0)
  await expect(shown(recorder).getByText('面谈笔记')).toHaveCount(0)

  for (const [one, words] of [
    [page, '面谈官第一句。'],
    [recorder, '记录员第一句。'],
  ] as const) {
    await answer(one, IDEAS).focus()
    await answer(one, IDEAS).pressSequentially(words, { delay: 30 })
  }
  await answer(page, IDEAS).pressSequentially('面谈官第二句。', { delay: 30 })
  await answer(recorder, IDEAS).pressSequentially('记录员第二句。', { delay: 30 })
  for (const one of [page, recorder]) await shown(one).getByRole('radio', { name: '偏少' }).check()
  await saved(page)
  await shown(recorder).getByRole('radio', { name: '偏多' }).check() // of two choices the later one counts
  await answer(page, '面谈笔记').fill('只给自己看')
  await saved(page)
  await saved(recorder)

  await expect(async () => {
    await page.reload()
    const text = await answer(page, IDEAS).inputValue()
    expect(text.split('\n').sort()).toEqual(['记录员第一句。记录员第二句。', '面谈官第一句。面谈官第二句。'])
    await expect(shown(page).getByRole('radio', { name: '偏多' })).toBeChecked({ timeout: 500 })
  }).toPass()
  await expect(answer(page, '面谈笔记')).toHaveValue('只给自己看')
})

test('what was typed outlives a lost network, a reload and a back', async ({ open }) => {
  const page = await open('/pagesEmployeeInterview/index')
  await button(page, /^季度绩效面谈-王建国/).tap()
  await expect(answer(page, PROUD)).toBeVisible()
  await page.route('**/employeeInterview/task/**', (route) => route.abort())
  await answer(page, PROUD).fill('断网时写下的')
  await expect(shown(page).getByRole('status')).toHaveText('自动保存失败')
  await page.unroute('**/employeeInterview/task/**')
  await saved(page) // by itself

  await page.route('**/employeeInterview/task/saveContent', (route) => route.abort())
  await answer(page, PROUD).fill('刷新前写下的')
  await page.reload()
  await expect(answer(page, PROUD)).toHaveValue('刷新前写下的')
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page.getByText('还有内容没有保存成功')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '继续填写' }).tap()
  await page.unroute('**/employeeInterview/task/saveContent')
  await answer(page, IDEAS).fill('马上返回')
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(answer(page, PROUD)).toHaveCount(0)
  await page.goto(detail(1))
  await expect(answer(page, IDEAS)).toHaveValue('马上返回')
  await expect(answer(page, PROUD)).toHaveValue('刷新前写下的')
})

test('what a recorder typed without network waits until he may write again', async ({ open, openAs }) => {
  const page = await open(detail(1))
  const recorder = await openAs(RECORDER, detail(1))
  await recorder.route('**/task/saveContent', (route) => route.abort())
  await answer(recorder, IDEAS).fill('写在地铁里')
  await expect(shown(recorder).getByRole('status')).toHaveText('自动保存失败')
  await button(page, '退回上一步').tap()
  await shown(page).getByLabel('退回原因').fill('改期')
  await button(page, '执行退回').tap()
  await recorder.reload()
  await shown(recorder).getByRole('tab', { name: '问答展示' }).tap()
  await expect(shown(recorder).getByRole('region', { name: '没有存入记录的内容' })).toContainText('写在地铁里')
  await button(page, '开始面谈').tap()
  await told(page, '面谈已开始')
  await recorder.unroute('**/task/saveContent')
  await recorder.reload()
  await expect(answer(recorder, IDEAS)).toHaveValue('写在地铁里')
  await saved(recorder)
  await page.reload()
  await expect(answer(page, IDEAS)).toHaveValue('写在地铁里')
})

test('the interview is submitted, rejected, submitted again and confirmed as it was read', async ({ open, openAs }) => {
  const page = await open(detail(1))
  await shown(page).getByRole('tab', { name: '任务信息' }).tap()
  await button(page, '提交记录').tap()
  await told(page, '必填问题未完成：您对本季度自己的工作表现打几分？')
  await expect(shown(page).getByText('您对本季度自己的工作表现打几分？')).toBeInViewport()
  await shown(page).getByRole('radiogroup', { name: '您对本季度' }).getByRole('radio').nth(3).tap()
  await shown(page).getByRole('radio', { name: '合适', exact: true }).check()
  await button(page, '提交记录').tap()
  await told(page, '提交成功')

  const employee = await openAs(EMPLOYEE, '/pagesTeam/work/work')
  await button(employee, /【员工面谈】/)
    .first()
    .tap()
  await button(employee, '驳回').tap()
  await button(employee, '提交驳回').tap()
  await told(employee, '请输入驳回原因')
  await shown(employee).getByRole('textbox').fill('日期有误')
  await button(employee, '提交驳回').tap()
  await expect(shown(employee).getByText('驳回原因：日期有误')).toBeVisible()

  await page.reload()
  await expect(shown(page).getByText('驳回原因：日期有误')).toBeVisible()
  await page.route('**/task/detail', (route) => route.abort())
  await button(page, '提交记录').tap()
  await told(page, '网络错误') // nothing was sent, so nothing may have arrived
  await page.unrouteAll()
  await button(page, '提交记录').tap()
  await told(page, '提交成功')
  await employee.reload()
  await expect(button(employee, '确认')).toBeVisible()
  await answer(page, IDEAS).fill('悄悄写上') // nothing stood there when he read it
  await saved(page)
  await button(employee, '确认').tap()
  await told(employee, '内容刚刚有变动，请核对后再操作')
  await expect(shown(employee).getByText('悄悄写上')).toBeVisible()
  await button(employee, '确认').tap()
  await told(employee, '确认成功')
  await expect(shown(employee).getByRole('toolbar')).toHaveCount(0)
})

test('a manager plans an interview, tells the employee and hands it over', async ({ open, openAs }) => {
  const page = await open('/pagesEmployeeInterview/index')
  await button(page, '发起面谈').tap()
  await button(page, '请先选择面谈对象').tap()
  await told(page, '请先选择面谈对象')
  await button(page, '提交发起').tap()
  await told(page, '请选择面谈对象')
  await button(page, '请选择面谈对象').tap()
  await choosePeople(page, '李思涵')
  await button(page, '请选择可用的面谈大纲').tap()
  await shown(page).getByRole('radio', { name: '试用期转正面谈' }).check()
  await button(page, '确定').tap()
  await button(page, '请选择面谈官').tap()
  await choosePeople(page, '陈志远')
  await button(page, '提交发起').tap()
  await told(page, '发起成功')
  await button(page, /试用期转正面谈-面谈/).tap()

  await button(page, '编辑').tap()
  await shown(page).getByLabel('地点/方式说明').fill('3 楼')
  await button(page, '保存').tap()
  await expect(shown(page).getByRole('region', { name: '任务信息' }).getByText('3 楼')).toBeVisible()
  await button(page, '选择记录员').tap()
  await choosePeople(page, '林晓雯')
  await told(page, '保存成功')
  await expect(button(page, '选择记录员')).toContainText('林晓雯')

  await button(page, '通知面谈对象').tap()
  await told(page, '已通知面谈对象')
  await button(page, '更多').tap()
  await page.getByRole('button', { name: '转交面谈官' }).last().tap()
  await button(page, '请选择新面谈官').tap()
  await choosePeople(page, '潘悦')
  await shown(page).getByLabel('转交原因').fill('出差')
  await button(page, '执行转交').tap()
  await told(page, '转交成功')
  await expect(shown(page).getByRole('toolbar')).toHaveCount(0)
  const next = await openAs(HR, '/pagesEmployeeInterview/index')
  await button(next, /试用期转正面谈-面谈/).tap()
  await button(next, '开始面谈').tap()
  await expect(answer(next, '未来半年希望在哪些方面成长？')).toBeVisible()
})

test('a plan that is changed on two phones keeps what either has changed, and whom either has added', async ({
  open,
  openAs,
}) => {
  const page = await open(detail(3))
  const other = await openAs('13800000001', detail(3))
  for (const one of [page, other]) await button(one, '编辑').tap()
  await shown(page).getByLabel('地点/方式说明').fill('5 楼')
  await shown(other).getByLabel('任务名称').fill('转正前面谈')
  for (const one of [other, page]) {
    await button(one, '保存').tap()
    await told(one, /成功|已/)
  }
  const facts = shown(page).getByRole('region', { name: '任务信息' }).last()
  await expect(facts).toContainText('转正前面谈')
  await expect(facts).toContainText('5 楼')

  for (const one of [page, other]) await button(one, '选择记录员').tap()
  await choosePeople(other, '林晓雯')
  await expect(button(other, '选择记录员')).toContainText('林晓雯')
  await choosePeople(page, '王建国')
  await expect(button(page, '选择记录员')).toContainText('王建国')
  await expect(button(page, '选择记录员')).toContainText('林晓雯')
})
