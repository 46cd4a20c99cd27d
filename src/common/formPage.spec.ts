import { agree, button, expect, loseAnswer, type Page, shown, test, told } from '../../tests/app'

const BAG = '/pagesNote/addBag'
const KEPT = '已恢复您上次未提交的内容'
const UNHEARD = '没有收到回复，可能已经成功，请核实'
const title = (page: Page) => shown(page).getByPlaceholder('请输入便签包名称(必填)')
const question = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })

test('what was typed outlives the sign-in, on its own form alone, until it is sent or given up', async ({ open }) => {
  const page = await open(BAG)
  const token = await page.evaluate(() => localStorage.getItem('app_token'))
  await title(page).fill('展会资料')
  await page.route('**/package/add', (route) => route.fulfill({ json: { statusCode: 99, msg: '登录已过期' } }))
  await button(page, '保存').tap()
  await expect(page.getByText('同意')).toBeVisible()
  await page.unrouteAll()
  await page.evaluate((token) => localStorage.setItem('app_token', token!), token)

  await page.goto(`${BAG}?id=other`)
  await expect(title(page)).toHaveValue('')
  await page.route('**/userManage/getProfile', async (route) => {
    const answer = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...answer.data, enterpriseId: 'other-company' } } })
  })
  await page.goto(BAG)
  await expect(title(page)).toHaveValue('')
  await page.unrouteAll()
  await page.goto(BAG)
  await told(page, KEPT)
  await expect(title(page)).toHaveValue('展会资料')
  await title(page).fill('展会资料和合同')
  await title(page).blur()
  await page.reload()
  await expect(title(page)).toHaveValue('展会资料和合同')
  await button(page, '保存').tap()
  await expect(page.getByRole('navigation')).toBeVisible()

  await page.goto(BAG)
  await title(page).fill('别的')
  await page.goBack()
  await agree(page)
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(BAG)
  await expect(title(page)).toHaveValue('')
})

test('passwords and codes never stay on the phone', async ({ open }) => {
  const page = await open('/pagesTeam/user/pwd')
  await shown(page).locator('input').first().fill('secret-1')
  await shown(page).locator('input').last().fill('secret-2')
  await page.waitForTimeout(500)
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('secret')
})

test('where the record has changed since, the user decides between it and what he had typed', async ({ open }) => {
  const page = await open('/pagesA/team/editDep?id=4')
  const name = shown(page).getByLabel('部门名称')
  const before = await name.inputValue()
  await name.fill('华东销售部')
  await name.blur()
  await page.reload()
  await expect(name).toHaveValue('华东销售部')
  await page.route('**/department/**', async (route) => {
    const answer = await route.fetch()
    await route.fulfill({ body: (await answer.text()).replaceAll(before, '区域销售部') })
  })
  await page.reload()
  const asked = question(page, '现在：区域销售部')
  await asked.getByRole('button', { name: '恢复', exact: true }).click()
  await expect(name).toHaveValue('华东销售部')
  await page.reload()
  await expect(name).toHaveValue('华东销售部') // he has answered
  await expect(asked).toBeHidden()
})

test('a send without answer holds nobody; who has left is told what became of it', async ({ open }) => {
  const page = await open(BAG)
  let answer = (_: object) => {}
  await page.route('**/package/add', async (route) => {
    const json = await new Promise<object>((done) => (answer = done))
    await route.fulfill({ json })
  })
  const send = async () => {
    await title(page).fill('展会资料')
    await button(page, '保存').tap()
    await expect(page.getByRole('status')).toHaveText('正在保存...')
    await page.goBack()
  }
  const asked = question(page, '内容可能已经送达')
  await send()
  await asked.getByRole('button', { name: '继续等待' }).click()
  await expect(page.getByRole('status')).toHaveText('正在保存...')
  await page.goBack()
  answer({ statusCode: 101, msg: '名称已被使用' }) // nothing is left to ask
  await told(page, '名称已被使用')
  await expect(asked).toBeHidden()
  await expect(title(page)).toHaveValue('展会资料')

  await send()
  await asked.getByRole('button', { name: '离开' }).click()
  await expect(page.getByRole('navigation')).toBeVisible()
  answer({ statusCode: 101, msg: '名称已被使用' })
  await expect(question(page, '名称已被使用')).toContainText('您填写的内容已保留')
  await page.goto(BAG)
  await question(page, '恢复您填写的内容').getByRole('button', { name: '恢复', exact: true }).click()
  await expect(title(page)).toHaveValue('展会资料')

  await send()
  await asked.getByRole('button', { name: '离开' }).click()
  await expect(page.getByRole('navigation')).toBeVisible()
  answer({ statusCode: 100, msg: '添加成功' })
  await told(page, /：添加成功$/)
  await page.goto(BAG)
  await expect(title(page)).toHaveValue('')
})

test('what may have arrived is sent again only on request; who looks first finds his text, and can give it up', async ({
  open,
}) => {
  const page = await open(BAG)
  await title(page).fill('展会资料')
  await page.context().setOffline(true)
  await button(page, '保存').tap()
  await told(page, '提交失败，请重试')
  await page.context().setOffline(false)
  await loseAnswer(page, '**/package/add')
  await button(page, '保存').tap()
  await told(page, UNHEARD)
  await button(page, '保存').tap()
  await question(page, '再次提交可能会重复').getByRole('button', { name: '先去查看' }).click()
  await expect(shown(page).getByRole('heading', { name: '便签', exact: true })).toBeVisible()
  await page.goto(BAG)
  const restoring = question(page, '可能已经成功。恢复您填写的内容')
  await restoring.getByRole('button', { name: '恢复', exact: true }).click()
  await expect(title(page)).toHaveValue('展会资料')
  await expect(shown(page).getByRole('status')).toHaveText('上次提交还没有收到回复，可能已经成功')
  await page.goBack() // unasked: the words wait
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(BAG)
  await restoring.getByRole('button', { name: '不恢复' }).click()
  await page.goto(BAG)
  await expect(title(page)).toHaveValue('')
  await expect(restoring).toBeHidden()
})
