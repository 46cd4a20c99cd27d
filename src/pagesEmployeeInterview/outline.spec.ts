import { agree, button, expect, lifted, type Page, placeOf, shown, test, told } from '../../tests/app'

const EDITOR = '/pagesEmployeeInterview/outlineEditor?mode=edit&id=outline-1'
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
  await button(page, '添加分组').tap()
  await told(page, '请先填写并保存大纲基础信息')
  const sent: string[] = []
  page.on('request', (request) => request.url().includes('/outline/save') && sent.push(request.url().split('/').pop()!))
  await shown(page).getByLabel('大纲名称').fill('年度沟通')
  await button(page, '添加分组').tap()
  await page.getByPlaceholder('请输入分组名称').fill('成长')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(part(page, '成长')).toContainText('当前分组暂无问题')
  expect(sent).toEqual(['saveBasic', 'saveSection'])

  await button(page, '添加问题到分组').tap()
  await shown(page).getByLabel('问题内容').fill('最想提升什么？')
  await button(page, '单选').tap()
  await shown(page).getByLabel('选项列表').fill('沟通\n\n 技术 \n沟通')
  await button(page, '保存问题').tap()
  await told(page, '选项存在重复：沟通')
  await shown(page).getByLabel('选项列表').fill('沟通\n 技术 ')
  await button(page, '保存问题').tap()
  await expect(part(page, '成长')).toContainText('1 个问题')
  await button(page, '更多：最想提升什么？').tap()
  await choose(page, '移动')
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

test('a refused name, an emptied one and a step back lose nothing else', async ({ open }) => {
  const page = await open(EDITOR)
  const [name, remark] = [shown(page).getByLabel('大纲名称'), shown(page).getByLabel('大纲描述')]
  await remark.fill('新的描述')
  await name.fill('')
  await remark.focus()
  await expect(name).toHaveValue('季度绩效面谈')
  await expect(remark).toHaveValue('新的描述')
  await name.fill('离职面谈')
  await remark.focus()
  await told(page, '已有同名的面谈大纲')
  await page.getByRole('button', { name: '返回', exact: true }).tap()
  await expect(page.getByText('放弃已输入的内容？')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await expect(name).toHaveValue('离职面谈')
  await page.reload()
  await expect(name).toHaveValue('离职面谈')
  await expect(remark).toHaveValue('新的描述')
})

test('two who edit the same outline keep what the other has changed', async ({ open, openAs }) => {
  const page = await open(EDITOR)
  const colleague = await openAs('13800000050', EDITOR)
  await expect(shown(page).getByLabel('大纲描述')).toBeVisible()
  await shown(colleague).getByLabel('大纲描述').fill('同事的描述')
  await shown(colleague).getByLabel('大纲名称').focus()
  await told(colleague, '保存成功')
  await shown(page).getByLabel('大纲名称').fill('我的名称')
  await button(page, '返回列表').tap()
  await expect(button(page, /^我的名称/)).toContainText('同事的描述')
})

test('a long section is dragged past another, and back where the service refuses', async ({ open }) => {
  const page = await open(EDITOR)
  const drag = async (name: string, by: number) => {
    await expect(shown(page).getByText('本季度最有成就感')).toBeVisible() // none is folded
    const { x, y, width, height } = await placeOf(shown(page).getByRole('img', { name: `拖动${name}` }))
    await page.mouse.move(x + width / 2, y + height / 2)
    await page.mouse.down()
    await lifted(page)
    const held = (await shown(page).locator('.lifted').boundingBox())!
    await page.mouse.move(x + width / 2, held.y + 24 + by, { steps: 8 })
    await page.mouse.up()
  }
  await drag('工作回顾', 60)
  await told(page, '排序已保存')
  const names = ['协作与支持', '工作回顾', '对团队或公司还有哪些建议？']
  expect(await partNames(page)).toEqual(names)
  await page.route('**/saveContentOrder', (route) => route.abort())
  await drag('协作与支持', 60)
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect.poll(() => partNames(page)).toEqual(names)
})
