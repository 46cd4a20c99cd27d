/*
 * Drives the outline list and its editor in a browser, from what a user taps and types to what the
 * list shows in the end. Where a save has to be refused, aborted or left without an answer, a test
 * intercepts just that request, and then checks both the message and what stands in the outline
 * afterwards. Two tests let a colleague work on the same outline in a second page. Interception
 * and counting begin right before the step they are meant for, as earlier requests would be caught
 * too. Waiting for a message usually marks that a save is through before the next step.
 */
import { agree, button, expect, lifted, loseAnswer, type Page, placeOf, shown, test, told } from '../../tests/app'

const EDITOR = '/pagesEmployeeInterview/outlineEditor?mode=edit&id=outline-1'
/**
 * Exact, since Playwright otherwise also finds names that merely contain this one. Of several
 * buttons with the same name it takes the last in the document.
 */
const choose = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().tap()
const part = (page: Page, name: string) => shown(page).getByRole('article', { name })
const partNames = (page: Page) =>
  shown(page)
    .getByRole('article')
    .evaluateAll((all) => all.map((one) => one.ariaLabel))

test('a manager writes an outline, which is stored as he goes', async ({ open }) => {
  const page = await open('/pagesEmployeeInterview/outline')
  await button(page, '新增').tap()
  await shown(page).getByLabel('大纲描述').fill('每年一次')
  // The name is still empty, so isStored can't store the basics and the sheet for the section must
  // not open.
  await button(page, '添加分组').tap()
  await told(page, '请先填写并保存大纲基础信息')
  const sent: string[] = []
  page.on('request', (request) => request.url().includes('/outline/save') && sent.push(request.url().split('/').pop()!))
  await shown(page).getByLabel('大纲名称').fill('年度沟通')
  await button(page, '添加分组').tap()
  await page.getByPlaceholder('请输入分组名称').fill('成长')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(part(page, '成长')).toContainText('当前分组暂无问题')
  // Tapping the button leaves the name field, which saves, and isStored wants the basics saved as
  // well. The second of the two waits its turn, finds nothing changed and sends nothing, so there
  // is one saveBasic.
  expect(sent).toEqual(['saveBasic', 'saveSection'])
  await page.reload()
  await expect(part(page, '成长')).toBeVisible()

  await button(page, '添加问题到分组').tap()
  await shown(page).getByLabel('问题内容').fill('最想提升什么？')
  await button(page, '单选').tap()
  // The message names the repeated option. The blanks around 技术 stay in the corrected list and
  // don't keep it from being saved.
  await shown(page).getByLabel('选项列表').fill('沟通\n\n 技术 \n沟通')
  await button(page, '保存问题').tap()
  await told(page, '选项存在重复：沟通')
  await shown(page).getByLabel('选项列表').fill('沟通\n 技术 ')
  await button(page, '保存问题').tap()
  await expect(part(page, '成长')).toContainText('1 个问题')
  await button(page, '更多：最想提升什么？').tap()
  await choose(page, '移动')
  // Moved out first, because deleting a section also deletes the questions in it.
  await choose(page, '未分组（移出分组）')
  await expect(part(page, '最想提升什么？')).toContainText('未分组')
  await button(page, '更多：成长').tap()
  await choose(page, '删除分组')
  await agree(page)
  await expect(part(page, '成长')).toHaveCount(0)

  await shown(page).getByRole('switch').tap()
  await told(page, '保存成功')
  await button(page, '保存大纲').tap()
  await expect(button(page, /^年度沟通/)).toContainText('启用')
})

test('what couldn’t be saved stays on the page, and goes out when the user saves again', async ({ open }) => {
  const page = await open('/pagesEmployeeInterview/outline')
  const [name, remark] = [shown(page).getByLabel('大纲名称'), shown(page).getByLabel('大纲描述')]
  await button(page, '新增').tap()
  await name.fill('入职沟通')
  await remark.focus()
  await told(page, '保存成功')
  await remark.fill('新的描述')
  // Leaving an emptied name puts the stored one back. The description must not be reset along with
  // it.
  await name.fill('')
  await remark.focus()
  await expect(name).toHaveValue('入职沟通')
  await expect(remark).toHaveValue('新的描述')

  // After a refusal the draft still differs from what is stored. If that alone set off a save,
  // refusals would follow each other without end, which the wait of half a second would show.
  let saves = 0
  await page.route('**/outline/saveBasic', (route) => {
    saves += 1
    return route.fulfill({ json: { statusCode: 101, msg: '暂时不能启用' } })
  })
  await shown(page).getByRole('switch').tap()
  await told(page, '暂时不能启用')
  await page.waitForTimeout(500)
  expect(saves).toBe(1) // and not one after another
  await expect(shown(page).getByRole('switch')).toBeChecked()
  await page.unrouteAll()
  // saveBasics loads the outline before it posts. Here that load fails while the save itself would
  // get through, so the message comes from the load and nothing is sent.
  await page.route('**/outline/detail', (route) => route.abort())
  await remark.fill('没有网络时写的')
  await name.focus()
  await told(page, '基础信息保存失败') // colleagues may have changed something meanwhile
  await button(page, '返回列表').tap()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await page.unrouteAll()
  await button(page, '保存大纲').tap()
  // Both the switch that was refused and the description that never went out have stayed in the
  // draft, and now arrive with one save.
  await expect(button(page, /^入职沟通.*没有网络时写的/)).toContainText('启用')
})

test('a new outline whose answer got lost goes out again only when the user saves it', async ({ open }) => {
  const page = await open('/pagesEmployeeInterview/outline')
  const [name, remark] = [shown(page).getByLabel('大纲名称'), shown(page).getByLabel('大纲描述')]
  await button(page, '新增').tap()
  await name.fill('入职沟通')
  let saves = 0
  page.on('request', (request) => {
    if (request.url().endsWith('/outline/saveBasic')) saves += 1
  })
  await loseAnswer(page, '**/outline/saveBasic')
  // Leaving the field and tapping the button ask for two saves while only one state is known. The
  // first gets no answer, which makes two possible states. The second sees that the outline may
  // exist by now and doesn't send.
  await button(page, '保存大纲').tap() // which also leaves the field
  await told(page, /可能已经成功/)
  await name.fill('入职面谈')
  await remark.focus()
  await expect(page.getByRole('alert')).toHaveCount(0)
  await button(page, '添加分组').tap()
  await told(page, '请先填写并保存大纲基础信息')
  expect(saves).toBe(1)
  await button(page, '返回列表').tap()
  await agree(page)
  // Both names begin with 入职, so a second outline under either of them would be counted. The one
  // found is the save whose answer got lost.
  await expect(button(page, /^入职/)).toHaveCount(1)
})

test('an outline whose answers lack its id isn’t made anew', async ({ open, page }) => {
  // Set before the editor opens, so the first load lacks the id too. JSON leaves out undefined,
  // and take then has to fall back on the id from the address. With an empty one, each of the
  // saves below would make another outline.
  await page.route(/outline\/(detail|saveBasic)$/, async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, id: undefined } } })
  })
  await open(EDITOR)
  for (const name of ['年初面谈', '年中面谈']) {
    await shown(page).getByLabel('大纲名称').fill(name)
    await shown(page).getByLabel('大纲描述').fill(name)
    await told(page, '保存成功')
  }
  await button(page, '返回列表').tap()
  await expect(button(page, /^年/)).toHaveCount(1)
})

test('two who edit the same outline keep what the other has changed', async ({ open, openAs }) => {
  const page = await open(EDITOR)
  const colleague = await openAs('13800000050', EDITOR)
  // The page must hold the old description before the colleague changes it. Loaded later, it would
  // have the new one from the start and the test would prove nothing.
  await expect(shown(page).getByLabel('大纲描述')).toBeVisible()
  await shown(colleague).getByLabel('大纲描述').fill('同事的描述')
  await shown(colleague).getByLabel('大纲名称').focus()
  await told(colleague, '保存成功')
  await shown(page).getByLabel('大纲名称').fill('我的名称')
  await button(page, '返回列表').tap()
  await expect(button(page, /^我的名称/)).toContainText('同事的描述')
})

test('a question that a colleague has deleted says so, and is gone from the outline', async ({ open, openAs }) => {
  const page = await open(EDITOR)
  const more = (one: Page) => shown(one).getByRole('button', { name: /^更多：/ })
  const question = shown(page).getByRole('button', { name: '更多：您对本季度自己的工作表现打几分？' })
  await expect(question).toBeVisible()
  // count doesn't wait, hence the check above that the question is visible.
  const count = await more(page).count()
  const colleague = await openAs('13800000050', EDITOR)
  await shown(colleague).getByRole('button', { name: '更多：您对本季度自己的工作表现打几分？' }).tap()
  await choose(colleague, '删除问题')
  await agree(colleague)
  // Waits until the deletion is through. The first page still shows the question, which is the
  // state this test needs.
  await expect(more(colleague)).toHaveCount(count - 1)
  await question.tap()
  await choose(page, '编辑问题')
  await told(page, '该问题已被删除')
  await expect(more(page)).toHaveCount(count - 1)
})

test('a long section is dragged past another, and back where the service refuses', async ({ open }) => {
  const page = await open(EDITOR)
  const drag = async (name: string, by: number) => {
    await expect(shown(page).getByText('本季度最有成就感')).toBeVisible() // none is folded
    const { x, y, width, height } = await placeOf(shown(page).getByRole('img', { name: `拖动${name}` }))
    await page.mouse.move(x + width / 2, y + height / 2)
    await page.mouse.down()
    await lifted(page)
    // Measured only after lifting, as the target is reckoned from where the lifted part stands.
    // The eight steps send moves in between, where a single jump would send one.
    const held = (await shown(page).locator('.lifted').boundingBox())!
    await page.mouse.move(x + width / 2, held.y + 24 + by, { steps: 8 })
    await page.mouse.up()
  }
  await drag('工作回顾', 60)
  await told(page, '排序已保存')
  const names = ['协作与支持', '工作回顾', '对团队或公司还有哪些建议？']
  expect(await partNames(page)).toEqual(names)
  // The order gets no answer, so arrange loads the outline again and the stored order comes back.
  // That takes a moment, hence the poll below.
  await page.route('**/saveContentOrder', (route) => route.abort())
  await drag('协作与支持', 60)
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect.poll(() => partNames(page)).toEqual(names)
})

test('a section and a question whose answers got lost stand in the outline', async ({ open }) => {
  const page = await open(EDITOR)
  await button(page, '添加分组').tap()
  const sheet = page.getByRole('dialog', { name: '新增分组' })
  await sheet.getByRole('textbox').fill('家庭情况')
  await loseAnswer(page, '**/outline/saveSection')
  await sheet.getByRole('button', { name: '确定' }).tap()
  await told(page, /可能已经成功/)
  await sheet.getByRole('button', { name: '取消' }).tap()
  // The save did reach the service, and change loads the outline after any failure. The section
  // has to stand there once, although the sheet was cancelled.
  await expect(part(page, '家庭情况')).toHaveCount(1)

  await button(page, '添加问题').tap()
  await shown(page).getByLabel('问题内容').fill('有什么爱好？')
  await loseAnswer(page, '**/outline/saveQuestion')
  await button(page, '保存问题').tap()
  await agree(page) // of a lost answer a form tells in a dialog
  await button(page, '取消').tap()
  await agree(page)
  // The form was left without a saved outline, so the question shows up through the load that
  // onReturn starts.
  await expect(part(page, '有什么爱好？')).toHaveCount(1)
})
