/*
 * Awards medals in a browser and follows them to those who receive them, checking both what the
 * pages show and what is sent to the service. Requests are watched or answered through listeners
 * and routes, which must be in place before the click that causes them. The helpers below find a
 * medal's tile, the award button, the reason and a chooser by their visible texts. Most of what is
 * tested concerns repeated taps, lost answers and choices left over from another medal.
 */
import { button, choosePeople, expect, loseAnswer, type Page, shown, test, told } from '../../tests/app'

const popup = (page: Page, name: string) => page.getByRole('dialog', { name })
/**
 * The pattern is anchored at the start, so a button that merely mentions the medal further on
 * doesn't match. 团队 may stand before the name, with or without a space.
 */
const tile = (page: Page, name: string) => button(page, new RegExp(`^(团队)? ?${name}`))
const award = (page: Page) => button(page, '立即颁发')
const reason = (page: Page) => page.getByPlaceholder('请输入颁发原因')
async function choosePerson(page: Page, row: string, name: string) {
  await button(page, row).click()
  await choosePeople(page, name)
}

test('a medal goes to a colleague once, who receives it on the workbench and shares its picture', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesMedal/index')
  const sent: string[] = []
  page.on('request', (request) => request.url().endsWith('/medal/publish') && sent.push(request.postData() ?? ''))

  await button(page, '颁发').click()
  await tile(page, '沟通桥梁').click()
  await choosePerson(page, '请选择颁发对象', '许晴')
  // Two quick clicks must make one award. The requests are counted only after the page has
  // changed, when a second one would have been noted.
  await award(page).dblclick()
  await told(page, '颁发成功')
  await expect(page.getByRole('heading', { name: '奖章', exact: true })).toBeVisible()
  expect(sent).toHaveLength(1)

  const colleague = await openAs('13800000033')
  const medal = popup(colleague, '恭喜您')
  await expect(medal).toContainText('获得“沟通桥梁”奖章')
  await medal.getByRole('button', { name: '领取奖励' }).click()
  await told(colleague, '领取成功')
  await expect(medal).toBeHidden()

  await colleague.evaluate(() => {
    const share = async ({ title, files }: ShareData) => {
      document.title = `${title} ${files?.[0]?.type}`
    }
    Object.defineProperty(navigator, 'share', { value: share })
  })
  await colleague.getByRole('button', { name: /^点亮/ }).click()
  await tile(colleague, '沟通桥梁').click()
  await popup(colleague, '沟通桥梁').getByRole('button', { name: '分享好友' }).click()
  await expect(colleague.getByAltText('要分享的图片')).toBeInViewport()
  await colleague.getByRole('button', { name: '微信好友' }).click()
  await told(colleague, '分享成功！')
  await expect(colleague).toHaveTitle('获得奖章 image/svg+xml')
  await expect(popup(colleague, '沟通桥梁')).toBeVisible()
})

test('an award whose answer was lost can be received by another tap; the page tells once it has come', async ({
  open,
  page,
}) => {
  await open('/pagesMedal/index')
  // An open dialog can hide the page behind it from the accessibility tree. With includeHidden the
  // region is counted all the same, so a count of 0 means that it is really gone.
  const waiting = shown(page).getByRole('region', { name: '待领取', includeHidden: true })
  await waiting.getByRole('button').click()
  const receive = popup(page, '恭喜您').getByRole('button', { name: '领取奖励' })
  // This request is cut off before it reaches the service, so the medal must still be waiting
  // afterwards. The second attempt loses its answer instead, and there the region has to
  // disappear.
  await page.route('**/medal/receive', (route) => route.abort(), { times: 1 })
  await receive.click()
  await told(page, /没有收到回复/)
  await expect(waiting).toHaveCount(1)
  await loseAnswer(page, '**/medal/receive')
  await receive.click()
  await expect(waiting).toHaveCount(0)
})

test('what is sent is what the page shows, whatever was chosen for another medal', async ({ open, page }) => {
  // Holds the form fields of the latest award. The route only reads them and passes the request on
  // with fallback, so the award still takes place.
  let sent = new URLSearchParams()
  await page.route('**/medal/publish', (route) => {
    sent = new URLSearchParams(route.request().postData() ?? '')
    return route.fallback()
  })
  await open('/pagesMedal/publish')
  await choosePerson(page, '请选择颁发对象', '赵敏')
  await reason(page).fill('季度冠军')
  await button(page, '更多奖章').click()
  await shown(page).getByRole('tab', { name: '团队荣誉' }).click()
  await tile(page, '优秀团队').click()
  await expect(tile(page, '优秀团队')).toHaveAttribute('aria-pressed', 'true')
  // A reason typed by hand survives the change of medal.
  await expect(reason(page)).toHaveValue('季度冠军')

  // The person chosen before doesn't count for a team medal, so the page asks for departments.
  await award(page).click()
  await told(page, '请选择颁发部门！')
  await button(page, '请选择颁发部门').click()
  await page.getByRole('checkbox', { name: '市场部' }).check()
  await page.getByRole('button', { name: '确定' }).click()
  await tile(page, '优秀团队').click() // once more: the departments stay
  await reason(page).fill('')
  await award(page).click()
  await told(page, '请输入颁发原因')
  await reason(page).fill('季度冠军')
  await award(page).click()
  await told(page, '颁发成功')
  // The exact list of keys shows that 赵敏, chosen for the first medal, is not sent along with the
  // department.
  expect([...sent.keys()]).toEqual(['medalId', 'noticeType', 'remark', 'depIds[0]'])
})

test('the proposed reason is that of the chosen medal', async ({ open, page }) => {
  await open('/pagesMedal/publish')
  await tile(page, '沟通桥梁').click()
  await expect(reason(page)).toHaveValue('让两个部门第一次坐到同一张桌子旁。')
  await tile(page, '暖心同事').click()
  await expect(tile(page, '沟通桥梁')).toHaveAttribute('aria-pressed', 'false')
  // A proposal nobody has touched gives way to that of the next medal.
  await expect(reason(page)).toHaveValue('同事遇到困难时，总是第一个伸出手。')
})

test('who may not award finds no way to it; an award that is gone says so', async ({ openAs }) => {
  const page = await openAs('13800000008', '/pagesMedal/index')
  // Waiting for a tile first makes sure that the page has loaded; before that, the missing button
  // would prove nothing.
  await expect(tile(page, '协作之星')).toBeVisible()
  await expect(button(page, '颁发')).toHaveCount(0)
  await page.goto('/pagesMedal/noticeDetail?id=gone')
  await told(page, '该奖章已被收回')
})

test('without its first medals the page still leads to all others', async ({ open, page }) => {
  const json = { statusCode: 101, msg: '服务繁忙' }
  // Only the first request for medals fails. The page behind 更多奖章 asks again and gets its list.
  await page.route('**/medal/getList', (route) => route.fulfill({ json }), { times: 1 })
  await open('/pagesMedal/publish')
  await told(page, '服务繁忙')
  await button(page, '更多奖章').click()
  await tile(page, '沟通桥梁').click()
  await expect(tile(page, '沟通桥梁')).toHaveAttribute('aria-pressed', 'true')
})
