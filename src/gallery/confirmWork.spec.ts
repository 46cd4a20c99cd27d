/*
 * Checks the popups that ask a user to confirm results: reports, medals or achievements, and
 * promotions. The gallery page starts a list of them on a tap and shows in one cell what is still
 * waiting, so a test can see whether closing, confirming or failing took an entry off. The last
 * test uses the workbench itself, where the order of requests matters.
 */
import { expect, type Page, test } from '../../tests/app'

const toast = (page: Page) => page.getByRole('alert')
const popup = (page: Page, name: string) => page.getByRole('dialog', { name })
const start = (page: Page, list: string) => page.getByText(list, { exact: true }).click()
const waiting = (page: Page) => page.locator('.van-cell').filter({ hasText: '待确认' })

test.describe('a report', () => {
  test.use({ phone: '13800000003' }) // its author

  test('that can’t be opened makes way for the next', async ({ open }) => {
    const page = await open('/gallery/confirmWork')
    await start(page, '有无法打开的')
    const report = popup(page, '工作结果确认')
    await expect(report).toContainText('确认汇报收获5贡献')
    // The entry that can't be opened is passed over without being taken off the list, so it is
    // still waiting at the end.
    await expect(waiting(page)).toHaveText('待确认unknown、report-appraised-reviewer')
    await page.emulateMedia({ reducedMotion: 'no-preference' }) // or it would close too fast for a second tap
    // Three quick taps must confirm once. A tap that hit the closing popup could send a second
    // confirmation or reach whatever comes next.
    await report.getByRole('button', { name: '确认汇报' }).click({ clickCount: 3, delay: 40 })
    await expect(report).toBeHidden()
    await expect(toast(page)).toHaveText('确认成功')
    await expect(waiting(page)).toHaveText('待确认unknown')
  })

  test('shows its points and waits while the user appeals or gives that up', async ({ open, page }) => {
    await page.route('**/report/detail', async (route) => {
      const answer = await (await route.fetch()).json()
      // The four numbers are the parts for task, basic, standard and report points, in this order;
      // the total is their sum, 10 + 2 + 3 + 5 = 20.
      await route.fulfill({ json: { ...answer, data: { ...answer.data, scoreList: [10, 2, 3, 5] } } })
    })
    await open('/gallery/confirmWork')
    await start(page, '汇报')
    const report = popup(page, '工作结果确认')
    for (const part of ['总贡献20', '任务贡献10', '汇报贡献5', '标准贡献3', '基础贡献2'])
      await expect(report.locator('dl > div').filter({ hasText: part })).toHaveCount(1)
    await expect(report.getByRole('listitem')).toHaveCount(2) // the judgement is Markdown

    // A confirmation that fails leaves the report open, which the appeal below relies on.
    await page.context().setOffline(true)
    await report.getByRole('button', { name: '确认汇报' }).click()
    await expect(toast(page)).toHaveText('网络错误')
    await page.context().setOffline(false)

    await report.getByRole('button', { name: '提出申诉' }).click()
    await page.getByLabel('理由*').waitFor()
    // Going back without an appeal settles nothing, so the report has to be there again.
    await page.getByRole('button', { name: '返回' }).click()
    await expect(report).toBeVisible()

    await report.getByRole('button', { name: '提出申诉' }).click()
    await page.getByLabel('理由*').fill('漏算了周五的任务')
    await page.getByRole('button', { name: '确定' }).click()
    // An appeal that was sent takes the report off the list, just as a confirmation would.
    await expect(waiting(page)).toHaveText('待确认无')
    await expect(report).toBeHidden()
  })
})

test('a medal stays until it is received or closed', async ({ open }) => {
  const page = await open('/gallery/confirmWork')
  await start(page, '奖章')
  const medal = popup(page, '恭喜您')
  await expect(medal).toContainText('获得“协作之星”奖章')
  await page.route('**/medal/receive', (route) => route.fulfill({ json: { statusCode: 101, msg: '奖励已发完' } }))
  await medal.getByRole('button', { name: '领取奖励' }).click()
  await expect(toast(page)).toHaveText('奖励已发完')
  await page.unroute('**/medal/receive')
  // That the button can be used again shows that the refusal left the medal open.
  await medal.getByRole('button', { name: '领取奖励' }).click()
  await expect(toast(page)).toHaveText('领取成功')
  await expect(waiting(page)).toHaveText('待确认无')

  await start(page, '成就')
  await expect(popup(page, '恭喜您')).toContainText('获得“全勤标兵Lv.2”成就')
  // Closing by going back settles the entry as well, without receiving it.
  await page.goBack()
  await expect(waiting(page)).toHaveText('待确认无')
})

test.describe('a promotion', () => {
  test.use({ deviceScaleFactor: 3, phone: '13800000003' })

  test('has a poster as sharp as the screen, to share and to save', async ({ open, page }) => {
    // Runs before the page's own scripts, so they find this `share` from the start. It opens no
    // system dialog and keeps the title and file type in a global that is read at the end.
    await page.addInitScript(() => {
      const shared: string[] = []
      const share = async ({ title, files }: ShareData) => void shared.push(`${title} ${files?.[0]?.type}`)
      Object.assign(globalThis, { shared })
      Object.defineProperty(navigator, 'share', { value: share })
    })
    await open('/gallery/confirmWork')
    // The height of the poster in CSS pixels depends on whether the promotion brings privileges:
    // 380 without them, 635 with them.
    for (const [list, height] of [
      ['无特权的晋级', 380],
      ['晋级', 635],
    ] as const) {
      await start(page, list)
      await page.getByRole('button', { name: '炫耀一下' }).click()
      const poster = page.getByAltText('晋级海报')
      await expect(poster).toBeVisible()
      const seen = await poster.evaluate(async (image: HTMLImageElement) => {
        // Makes sure the picture is ready to be drawn; without this the canvas might stay blank.
        await image.decode()
        const canvas = new OffscreenCanvas(image.naturalWidth, image.naturalHeight)
        const context = canvas.getContext('2d')!
        context.drawImage(image, 0, 0)
        // One pixel, 6 from the left edge, as red, green and blue; the slice drops its alpha.
        const colourAt = (y: number) => [...context.getImageData(6, y, 1, 1).data].slice(0, 3)
        return { size: [canvas.width, canvas.height], top: colourAt(0), middle: colourAt(600) }
      })
      // With three device pixels to a CSS pixel the poster is 400 × 3 = 1200 wide and 1140 or 1905
      // high. The two colours show that its background was drawn and not left transparent.
      expect(seen).toEqual({ size: [1200, 3 * height], top: [72, 146, 225], middle: [255, 255, 255] })

      // Waited for before the click, as the download may begin at once.
      const saved = page.waitForEvent('download')
      await page.getByRole('button', { name: '保存图片' }).click()
      expect((await saved).suggestedFilename()).toMatch(/\.png$/)
      await expect(toast(page)).toHaveText('✅ 图片已保存到相册')
      await page.getByRole('button', { name: '立即分享' }).click()
      await page.getByRole('button', { name: '微信好友' }).click()
      await expect(toast(page)).toHaveText('分享成功！')
      await page.getByRole('button', { name: '关闭预览' }).click()
      await popup(page, '恭喜晋级成功').getByRole('button', { name: '关闭' }).click()
      await expect(waiting(page)).toHaveText('待确认无')
    }
    expect(await page.evaluate(() => (globalThis as unknown as { shared: string[] }).shared)).toEqual([
      '称号晋级 image/png',
      '称号晋级 image/png',
    ])
  })

  test('is marked as seen before the workbench asks again, and isn’t shown twice', async ({ open, page }) => {
    // Notes both kinds of request in one list, as their order is what this test is about.
    const asked: string[] = []
    page.on('request', (request) => {
      const name = /changeRead|getConfirmWork/.exec(request.url())?.[0]
      if (name) asked.push(name)
    })
    let answer = () => {}
    await page.route('**/changeRead', async (route) => {
      // Holds the answer until the test calls `answer`, which is set when the request arrives
      // here.
      await new Promise<void>((done) => {
        answer = done
      })
      // A refusal, and the server itself hears nothing of the request. So it goes on listing the
      // promotion, and the page has to remember by itself that this one was shown.
      await route.fulfill({ json: { statusCode: 101, msg: '' } })
    })
    await open()
    const promotion = popup(page, '恭喜晋级成功！')
    await expect(promotion).toContainText('进取之星')
    await page.mouse.click(5, 5) // beside the card
    const report = popup(page, '工作结果确认')
    await expect(report).toBeVisible()
    // The report is already open, but the workbench must not ask again while changeRead is
    // unanswered, or it could get the promotion as still unread.
    expect(asked).toEqual(['getConfirmWork', 'changeRead'])
    answer()
    await expect.poll(() => asked).toEqual(['getConfirmWork', 'changeRead', 'getConfirmWork'])

    await report.getByRole('button', { name: '确认汇报' }).click()
    // The next popup has come by now, so the promotion would have had its chance to return.
    await expect(popup(page, '恭喜您')).toBeVisible()
    await expect(promotion).toBeHidden()
  })
})
