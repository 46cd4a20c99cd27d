/*
 * Runs the interview pages in the browser as several people, each on a page of his own. The first
 * tests are about automatic saving: whose answer stays, what is loaded before a save, and what
 * becomes of text that couldn't be sent or was typed meanwhile. The later ones follow interviews
 * through planning, handing over, submission and confirmation. Requests are delayed, failed or
 * altered by routes, and the tests wait for the status line or a notice before they go on.
 */
import { button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

const [RECORDER, EMPLOYEE, HR] = ['13800000002', '13800000004', '13800000050']
const detail = (id: number) => `/pagesEmployeeInterview/detail?id=interview-${id}`
const answer = (page: Page, title: string) => shown(page).getByRole('textbox', { name: title })
const saved = (page: Page) => expect(shown(page).getByRole('status')).toHaveText('已自动保存')

const PROUD = '本季度最有成就感的一件事是什么？'
const IDEAS = '对团队或公司还有哪些建议？'

test('two write down the same interview: each keeps the other’s answers, and of the same one the later stays', async ({
  open,
  openAs,
}) => {
  const page = await open(detail(1))
  const recorder = await openAs(RECORDER, detail(1))
  // The field has to be there first: a count of 0 would also hold on a page that hasn't loaded
  // yet.
  await expect(answer(recorder, IDEAS)).toBeVisible()
  await expect(shown(recorder).getByText('提示：')).toHaveCount(0)
  await expect(shown(recorder).getByText('面谈笔记')).toHaveCount(0)

  await answer(page, '面谈笔记').fill('只给自己看')
  await answer(page, PROUD).fill('面谈官写下的')
  await shown(page).getByRole('radio', { name: '偏少' }).check()
  await saved(page)
  // Left in the field without a blur while the recorder answers the same question, and emptied
  // again below.
  await answer(page, IDEAS).fill('错')
  await page.waitForTimeout(300) // a field tells its text once the user pauses
  await answer(recorder, IDEAS).fill('记录员写下的')
  await shown(recorder).getByRole('radio', { name: '偏多' }).check()
  await saved(recorder)
  // This page wasn't reloaded, so the interviewer's answer has come with a load of its own.
  await expect(answer(recorder, PROUD)).toHaveValue('面谈官写下的')
  await answer(page, IDEAS).fill('') // as it was, so nothing of his own
  // A save sends the whole content, so this small change to the note would wipe out the recorder's
  // answers if they weren't taken in first.
  await answer(page, '面谈笔记').fill('只给自己看。')
  await answer(page, '面谈笔记').blur()
  await saved(page)

  for (const one of [page, recorder]) {
    await one.reload()
    await expect(answer(one, PROUD)).toHaveValue('面谈官写下的')
    await expect(answer(one, IDEAS)).toHaveValue('记录员写下的')
    // The recorder chose after the interviewer's '偏少', so his choice stays for both.
    await expect(shown(one).getByRole('radio', { name: '偏多' })).toBeChecked()
  }
  await expect(answer(page, '面谈笔记')).toHaveValue('只给自己看。')
})

test('the private note goes out as the interviewer has it, whatever a recorder’s older save has made of it', async ({
  open,
  openAs,
}) => {
  const noteSentBy = async (page: Page) => {
    let loads = 0
    await page.route('**/task/detail', async (route) => {
      const answer = await (await route.fetch()).json()
      // Each load gets a note with its own number, so the note in the save tells which load it was
      // taken from.
      const note = `笔记${++loads}`
      answer.data.contentJson = JSON.stringify({ ...JSON.parse(answer.data.contentJson), note })
      await route.fulfill({ json: answer })
    })
    await page.reload()
    // Waiting begins before the choice is made, or a quick save could go by unseen.
    const sent = page.waitForRequest('**/saveContent')
    await shown(page).getByRole('radio', { name: '偏少' }).check()
    return JSON.parse(new URLSearchParams((await sent).postData()!).get('contentJson')!).note
  }
  // The interviewer keeps the note of the first load, whatever later ones bring.
  expect(await noteSentBy(await open(detail(1)))).toBe('笔记1')
  const recorder = await openAs(RECORDER, detail(1))
  await shown(recorder).getByRole('radio', { name: '合适', exact: true }).check()
  await saved(recorder)
  expect(await noteSentBy(recorder)).toBe('笔记2') // as just loaded
})

test('what couldn’t be saved stays in its field, and goes with the next save', async ({ open, openAs }) => {
  const page = await open(detail(1))
  const sent: string[] = []
  page.on('request', (request) => request.url().endsWith('/saveContent') && sent.push(request.postData()!))
  await saved(page)
  // Only loads fail here; a save could still get through, but must not be tried without a load
  // before it.
  await page.route('**/task/detail', (route) => route.abort())
  await answer(page, PROUD).fill('断网时写下的')
  await answer(page, PROUD).blur()
  await told(page, '自动保存失败')
  expect(sent).toEqual([]) // colleagues may have written meanwhile
  await page.unrouteAll()
  // Leaving asks because the text isn't stored yet; cancelling keeps the page, and the text for
  // the next save.
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()

  // While a request is under way, all that follows waits for it together.
  let arrive = () => {}
  const arrived = new Promise<void>((done) => {
    arrive = done
  })
  // The first save hangs until `arrive` is called; later ones pass at once.
  await page.route('**/saveContent', (route) => arrived.then(() => route.continue()), { times: 1 })
  await shown(page).getByRole('radio', { name: '偏少' }).check()
  await expect.poll(() => sent.length).toBe(1)
  await answer(page, IDEAS).fill('保存途中写下的')
  await shown(page).getByRole('radio', { name: '偏多' }).check()
  await expect(shown(page).getByRole('status')).toHaveText('自动保存中...')
  arrive()
  await saved(page)
  // One save hung, and a single further one took both changes made meanwhile.
  expect(sent).toHaveLength(2)
  // A blank at the end is trimmed before comparing, so there is nothing new to send.
  await answer(page, IDEAS).fill('保存途中写下的 ')
  await answer(page, IDEAS).blur()
  await saved(page)
  expect(sent).toHaveLength(2)

  const recorder = await openAs(RECORDER, detail(1))
  await expect(answer(recorder, PROUD)).toHaveValue('断网时写下的')
  await expect(answer(recorder, IDEAS)).toHaveValue('保存途中写下的')
  await expect(shown(recorder).getByRole('radio', { name: '偏多' })).toBeChecked()
})

test('a line that is begun while a load is under way stays', async ({ open }) => {
  const page = await open(detail(1))
  await answer(page, PROUD).fill('第一行')
  await answer(page, PROUD).blur()
  await saved(page)
  let arrive = () => {}
  const arrived = new Promise<void>((done) => {
    arrive = done
  })
  // The load that goes before the save hangs, so its answer, still '第一行', arrives after the new
  // line has been typed.
  await page.route('**/task/detail', (route) => arrived.then(() => route.continue()), { times: 1 })
  await shown(page).getByRole('radio', { name: '偏少' }).check()
  await answer(page, PROUD).focus()
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await page.waitForTimeout(300) // a field tells its text once the user pauses
  arrive()
  await saved(page)
  await expect(answer(page, PROUD)).toHaveValue('第一行\n')
})

test('the interview is submitted, rejected, submitted again and confirmed as it was read', async ({ open, openAs }) => {
  const page = await open(detail(1))
  // Submitting from another tab means that the open question also has to be brought into view.
  await shown(page).getByRole('tab', { name: '任务信息' }).tap()
  await button(page, '提交记录').tap()
  await told(page, '必填问题未完成：您对本季度自己的工作表现打几分？')
  await expect(shown(page).getByText('您对本季度自己的工作表现打几分？')).toBeInViewport()
  // Counted from 0, so this is the fourth star.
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
  await told(page, '提交失败') // nothing was sent, so nothing may have arrived
  await page.unrouteAll()
  await button(page, '提交记录').tap()
  await told(page, '提交成功')
  await employee.reload()
  await expect(button(employee, '确认')).toBeVisible()
  // Typed without a blur, and the employee confirms before it is saved.
  await answer(page, IDEAS).fill('来不及保存的')
  await button(employee, '确认').tap()
  await told(employee, '确认成功')
  await expect(shown(employee).getByRole('toolbar')).toHaveCount(0)
  // The blur brings on a save, which finds the interview already confirmed: the page shows the new
  // state but leaves the text in its field.
  await answer(page, IDEAS).blur()
  await told(page, /已变更/)
  await expect(shown(page).getByLabel('状态')).toHaveText('已确认')
  await expect(answer(page, IDEAS)).toHaveValue('来不及保存的')
})

test('a manager plans an interview, tells the employee and hands it over', async ({ open, openAs }) => {
  const page = await open('/pagesEmployeeInterview/index')
  await button(page, '发起面谈').tap()
  // An outline can't be chosen before the employee is; afterwards the button reads '请选择可用的面谈大纲'.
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
  // No 保存 follows here: choosing a recorder stores him at once.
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
  // Whoever has handed the interview over can no longer act on it; the new interviewer starts it
  // from his own list.
  await expect(shown(page).getByRole('toolbar')).toHaveCount(0)
  const next = await openAs(HR, '/pagesEmployeeInterview/index')
  await button(next, /试用期转正面谈-面谈/).tap()
  await button(next, '开始面谈').tap()
  await expect(answer(next, '未来半年希望在哪些方面成长？')).toBeVisible()
})

test('a plan that is changed on two phones keeps what either has changed', async ({ open, openAs }) => {
  const page = await open(detail(3))
  const other = await openAs('13800000001', detail(3))
  // Both forms are open before either is saved, so each holds the other's field as it was.
  for (const one of [page, other]) await button(one, '编辑').tap()
  await shown(page).getByLabel('地点/方式说明').fill('5 楼')
  await shown(other).getByLabel('任务名称').fill('转正前面谈')
  // The first page saves last, with the old task name still in its form; that name must not
  // replace the new one.
  for (const one of [other, page]) {
    await button(one, '保存').tap()
    await told(one, /成功|已/)
  }
  const facts = shown(page).getByRole('region', { name: '任务信息' }).last()
  await expect(facts).toContainText('转正前面谈')
  await expect(facts).toContainText('5 楼')
})
