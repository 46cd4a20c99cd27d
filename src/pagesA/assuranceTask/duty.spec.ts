/*
 * Drives the duty pages in a browser: carrying out tasks, reporting exceptions and handing over
 * shifts. A drawn canvas replaces the camera, so that scans run through the page's own reader, and
 * the network is cut or answers are dropped to see what the user is told and what stays filled in.
 * Some tests open a second user's page to see how the same record looks from the other side. The
 * helpers look at the page shown at the time.
 */
import type { Locator } from '@playwright/test'
import {
  button,
  expect,
  loseAnswer,
  type Page,
  placeOf,
  restore,
  scrollTo,
  shown,
  test,
  told,
} from '../../../tests/app'
import { newFile } from '../../../tests/files'

const HOME = '/pagesA/assuranceTask/index'
const taskPage = (id: number) => `/pagesA/assuranceTask/taskSubmit?taskId=assurance-${id}`
/**
 * The digit is appended to a fixed BZ-00, so this fits the numbers 1 to 9.
 */
const codeOf = (number: number, name: string) => `assuranceTask|object|BZ-00${number}|${name}`
const POWER = codeOf(1, '一号配电房')

/** From now on the phone's camera sees this code. */
const show = (page: Page, code: string) =>
  page.evaluate(async (code) => {
    const image = Object.assign(new Image(), { src: `/res/comm/comm/qrCode?text=${encodeURIComponent(code)}` })
    // Without this wait the first frames could be drawn before the image is there.
    await image.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 480 })
    const context = canvas.getContext('2d')!
    // The code is 400 px wide on a canvas of 480, which leaves a white margin of 40 px on each
    // side for the reader to find its edges.
    context.fillStyle = 'white'
    context.fillRect(0, 0, 480, 480)
    // A canvas stream gives a new frame when something is drawn, so the same picture is drawn
    // again every 50 ms.
    setInterval(() => context.drawImage(image, 40, 40, 400, 400), 50)
    // Holds for the document that is loaded now: a reload or goto brings the real camera back. A
    // later call replaces the code shown.
    navigator.mediaDevices.getUserMedia = async () => canvas.captureStream()
  }, code)

async function addPhotos(page: Page, ...names: string[]) {
  // Awaited after the taps, but begun before them, as the chooser opens during the second one.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加附件').first().tap()
  await page.getByRole('button', { name: '相册', exact: true }).tap()
  await (await chooser).setFiles(names.map((name) => newFile(name)))
}
const items = (page: Page) => shown(page).getByRole('checkbox')

test('a task begins with the scan of its object, and is done on the home once all is proven', async ({ open }) => {
  const page = await open(HOME)
  await expect(button(page, /配电房开班巡查.*待开始/)).toBeVisible()
  await show(page, POWER)
  await button(page, /^扫码/).tap()
  await button(page, '提交任务').tap()
  // The checks are asked for before the photos, and one photo is too few for item 3.
  await told(page, '请确认第 1 项检查')
  for (const item of await items(page).all()) await item.check()
  await addPhotos(page, '门.gif')
  // The delete button appears once the photo is attached; submitting earlier would test a draft
  // without it.
  await expect(button(page, '删除')).toHaveCount(1)
  await button(page, '提交任务').tap()
  await told(page, '第 3 项的照片数量不足')
  await addPhotos(page, '窗.gif')
  await expect(button(page, '删除')).toHaveCount(2)
  await shown(page)
    .getByPlaceholder(/现场还有什么/)
    .fill('门锁偏紧')

  await page.context().setOffline(true)
  await button(page, '提交任务').tap()
  await told(page, '提交失败，内容已保留，请检查网络后重试')
  await page.context().setOffline(false)
  // Submitted without filling in anything again, so the ticks, photos and remark must have
  // outlived the failure.
  await button(page, '提交任务').tap()
  await told(page, '任务已完成')
  await button(page, /配电房开班巡查.*已完成/).tap()
  await expect(shown(page).getByPlaceholder(/现场还有什么/)).toHaveValue('门锁偏紧')
  await expect(button(page, /^窗/)).toBeVisible()
  await expect(items(page).first()).toBeDisabled()
})

test("another object's code starts no task", async ({ open }) => {
  const page = await open(taskPage(2))
  // A readable code of the right form, but of object 2, while the task belongs to object 1.
  await show(page, codeOf(2, '地下车库出入口'))
  const start = async () => {
    await button(page, '开始任务').tap()
    await page.getByRole('button', { name: '去扫码' }).tap()
  }
  await start()
  await told(page, '请扫描本任务保障对象的二维码')
  await expect(items(page).first()).toBeDisabled()
  await show(page, POWER)
  await start()
  await told(page, '任务已开始')
  await expect(items(page).first()).toBeEnabled()
})

test('a task that can’t be started without network stays in sight', async ({ open }) => {
  const page = await open(taskPage(3))
  await expect(items(page).first()).toBeVisible()
  // Neither the start nor the question for the task's state gets through. The page then has to
  // keep the task it already shows.
  await page.context().setOffline(true)
  await button(page, '开始任务').tap()
  await told(page, '任务开始失败，请检查网络后重试')
  await expect(items(page).first()).toBeVisible()
  await page.context().setOffline(false)
  // The start itself may count although its answer is missing: the page asks for the task again,
  // finds it begun and enables the items.
  await loseAnswer(page, '**/claim/startTask')
  await button(page, '开始任务').tap()
  await expect(items(page).first()).toBeEnabled()
})

test('what was ticked and written on a round outlives a notice, a reload and the way back', async ({ open }) => {
  const page = await open(taskPage(4))
  await items(page).first().check()
  await shown(page)
    .getByPlaceholder(/现场还有什么/)
    .fill('道闸异响')
  // Confirming the notice fetches the task anew, which must not touch the draft.
  await button(page, '已知晓未按时开始').tap()
  await told(page, '已确认提醒')
  await expect(button(page, '已知晓未按时开始')).toHaveCount(0)
  await expect(items(page).first()).toBeChecked()
  await page.reload()
  await restore(page)
  await expect(shown(page).getByPlaceholder(/现场还有什么/)).toHaveValue('道闸异响')
  await page.getByRole('button', { name: '返回' }).tap()
  // Waits until the page has really been left before the task is opened afresh.
  await expect(page.getByRole('navigation')).toBeVisible()
  await page.goto(taskPage(4))
  await restore(page)
  await expect(items(page).first()).toBeChecked()
  await expect(shown(page).getByPlaceholder(/现场还有什么/)).toHaveValue('道闸异响')
})

test('a task goes on from another way in, and shows that it is done although the answer was lost', async ({ open }) => {
  // With the scanned code and autoStart=1 in the address the task starts while it loads, without a
  // question or a camera.
  const page = await open(`${taskPage(1)}&scanContent=${encodeURIComponent(POWER)}&autoStart=1`)
  await items(page).first().check()
  await page.goto(HOME)
  // This way in carries no scanned code. The draft is found all the same, as it is kept under the
  // task's id.
  await button(page, /配电房夜间值守/).tap()
  await restore(page)
  await expect(items(page).first()).toBeChecked()
  for (const item of await items(page).all()) await item.check()
  await addPhotos(page, '监控.gif')
  await expect(button(page, '删除')).toHaveCount(1)
  // Here the request doesn't reach the service, further down just the answer is missing. The page
  // can't tell one from the other and uses the same words, but in the second case it then finds
  // the task completed.
  await page.route('**/claim/submitTask', (route) => route.abort(), { times: 1 })
  await button(page, '提交任务').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await loseAnswer(page, '**/claim/submitTask')
  await button(page, '提交任务').tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect(shown(page).getByText('完成时间')).toBeVisible()
  await expect(button(page, '提交任务')).toHaveCount(0)
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(button(page, /配电房夜间值守.*已完成/)).toBeVisible()
})

test('a task that the other phone has finished still shows what was written on this one', async ({ open, openAs }) => {
  const page = await open(taskPage(1))
  const remark = (one: Page) => shown(one).getByPlaceholder(/现场还有什么/)
  const other = await openAs('13800000001', taskPage(1))
  // Both pages are filled in completely before either submits, so that the second submission meets
  // a finished task.
  for (const one of [page, other]) {
    for (const item of await items(one).all()) await item.check()
    await addPhotos(one, '监控.gif')
    await expect(button(one, '删除')).toHaveCount(1)
  }
  await remark(page).fill('二号摄像头模糊')
  await remark(other).fill('一切正常')
  await button(other, '提交任务').tap()
  await told(other, '任务已完成')
  await button(page, '提交任务').tap()
  await told(page, '任务已完成，请刷新后查看')
  // The field shows the remark that the service has. The one typed here differs, so it is shown
  // beside it instead of being lost.
  await expect(remark(page)).toHaveValue('一切正常')
  await expect(shown(page).getByText('二号摄像头模糊')).toBeVisible()
})

test("an object's tasks follow what happens to them", async ({ open }) => {
  const page = await open(HOME)
  await show(page, codeOf(2, '地下车库出入口'))
  await button(page, /^扫码/).tap()
  const row = shown(page).getByRole('article').filter({ hasText: '车库出入口巡查' })
  // The object was scanned just before, so the task opens with its submit button and no further
  // scan.
  await row.getByRole('button', { name: '去执行' }).tap()
  await expect(button(page, '提交任务')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).tap()
  // The list was loaded before the task began, so this needs a fresh load on the way back.
  await expect(row).toContainText('进行中')
  await row.getByRole('button', { name: '去执行' }).tap()
  await expect(button(page, '提交任务')).toBeVisible()
})

test('an exception shows among the own reports and in the state of its object', async ({ open }) => {
  const page = await open(HOME)
  await button(page, /^我的上报/).tap()
  await button(page, '上报异常').tap()
  await button(page, /^仓库消防泵房/).tap()
  await expect(button(page, /反馈类型/)).toContainText('安全隐患')
  await button(page, '上报异常').tap()
  await told(page, '请填写异常描述')
  await shown(page)
    .getByPlaceholder(/请描述异常/)
    .fill('2 号泵漏水 & 报警')
  await button(page, '严重').tap()
  await button(page, '上报异常').tap()
  await told(page, '上报成功')
  await expect(shown(page).getByRole('article').first()).toContainText(/仓库消防泵房.*待处理.*2 号泵漏水 & 报警.*严重/)
  await page.getByRole('button', { name: '返回' }).tap()
  await button(page, /^区域状态/).tap()
  await shown(page).getByPlaceholder('搜索对象名称或编号').fill('泵房')
  await page.keyboard.press('Enter')
  // Waits for the search to take effect, so that the tap meets the one object left.
  await expect(button(page, /BZ-00/)).toHaveCount(1)
  await button(page, /仓库消防泵房/).tap()
  await expect(shown(page).getByText('2 号泵漏水 & 报警', { exact: true })).toBeVisible()
})

test('without its texts a page offers to load them again', async ({ open, page: phone }) => {
  // Set before the page opens, since the texts are asked for while it loads.
  await phone.route('**/config/client', (route) => route.abort())
  const page = await open('/pagesA/assuranceTask/feedbackCreate?objectId=guarded-1')
  const again = button(page, /点击重试/)
  await expect(again).toBeVisible()
  await page.unrouteAll()
  await again.tap()
  await expect(button(page, '上报异常')).toBeVisible()
})

test('the buttons for the month stay under the finger', async ({ open }) => {
  const page = await open('/pagesA/assuranceTask/schedule')
  const previous = button(page, '上个月')
  await expect(shown(page).getByText('东门岗值班').first()).toBeVisible()
  const place = await placeOf(previous)
  await previous.tap()
  // Measured right after the tap and once more when the shifts are visible, so that neither the
  // loading nor the new list may move the button.
  expect(await placeOf(previous)).toEqual(place)
  await expect(shown(page).getByText('东门岗值班').first()).toBeVisible()
  expect(await placeOf(previous)).toEqual(place)
})

/** Who takes turns at the east gate, beside the first user. */
const GATE: Record<string, string> = { 姜大卫: '13800000058', 田野: '13800000056', 范思哲: '13800000059' }

/** The first day that has such words, as it reads. */
async function dayWith(page: Page, words: string) {
  const list = await shown(page).getByRole('main').innerText()
  // The lookahead cuts before each date without removing it, so a piece begins with its own date.
  // Where no day has the words, the answer is an empty string.
  return list.split(/(?=\d{4}-\d\d-\d\d)/).find((day) => day.includes(words)) ?? ''
}

/** Opens a shift. Those who may take it over come a moment later. */
async function openShift(page: Page, shift: Locator) {
  // Listening starts before the tap, or a quick response would be missed.
  const colleagues = page.waitForResponse('**/dutyUserSelectList')
  await shift.tap()
  await (await colleagues).finished()
}

test('a shift goes to a colleague, and a preview tells what speaks against it', async ({ open, openAs }) => {
  const page = await open('/pagesA/assuranceTask/schedule')
  await button(page, '下个月').tap()
  const own = button(page, /^东门岗值班.*值班人：陈志远/).first()
  await expect(own).toBeVisible()
  // The line break and 换班 require a shift that he can still hand over, not just his name on some
  // day.
  const text = await dayWith(page, '值班人：陈志远\n换班')
  const date = text.slice(0, 10)
  // Someone who already has a turn at the gate that day, so that the preview has an objection to
  // show.
  const busy = Object.keys(GATE).find((name) => text.includes(name)) ?? ''
  await openShift(page, own)
  const form = page.getByRole('region', { name: '换班' })
  const confirm = form.getByRole('button', { name: '确认换班' })
  await confirm.tap()
  await told(page, '请选择接班人')
  await form.getByText('请选择接班人').tap()
  await page.getByRole('button', { name: busy }).tap()
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await form.getByRole('button', { name: '预览' }).tap()
  await expect(form.getByRole('status')).toContainText(`${busy}当天已有东门岗值班`)
  // The objection doesn't block the swap. Offline it fails and keeps the chosen colleague, so the
  // next tap goes through.
  await page.context().setOffline(true)
  await confirm.tap()
  await told(page, '换班失败，请检查网络后重试')
  await page.context().setOffline(false)
  await confirm.tap()
  await told(page, `已换班给${busy}`)
  // Three parts mean that the name occurs twice that day: in the shift the colleague had, and in
  // the one taken over.
  await expect.poll(async () => (await dayWith(page, date)).split(`值班人：${busy}`)).toHaveLength(3)

  const colleague = await openAs(GATE[busy]!, '/pagesTeam/notice/notice?type=13')
  await shown(colleague).getByText('换给了您').tap()
  await expect(shown(colleague).getByText('保障任务 → 值班表')).toBeVisible()
  await colleague.goto('/pagesA/assuranceTask/schedule')
  await button(colleague, '下个月').tap()
  // On the colleague's own page both shifts also offer 换班, so the longer text occurs twice.
  await expect.poll(async () => (await dayWith(colleague, date)).split(`值班人：${busy}\n换班`)).toHaveLength(3)
})

test('a shift whose answer got lost shows that it has gone, and to whom, also to who stays on duty', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesA/assuranceTask/schedule')
  const partner = await openAs('13800000055', '/pagesA/assuranceTask/schedule')
  const form = (one: Page) => one.getByRole('region', { name: '换班' })
  const choose = async (one: Page) => {
    await form(one).getByText('请选择接班人').tap()
    await one.getByRole('button', { name: '孙立军' }).last().tap()
    await one.getByRole('button', { name: '确认', exact: true }).tap()
  }
  // Both open the same shift and choose the same colleague before either confirms, so the second
  // confirmation rests on an outdated view.
  for (const one of [page, partner]) {
    await button(one, '下个月').tap()
    const shift = button(one, /^机房夜间值守.*陈志远、汪洋/).first()
    await scrollTo(one, shift)
    await openShift(one, shift)
    await choose(one)
  }
  await loseAnswer(page, '**/schedule/swapConfirm')
  await form(page).getByRole('button', { name: '确认换班' }).tap()
  await told(page, '没有收到回复，可能已经成功，请核实')
  await expect(form(page)).toContainText('汪洋、孙立军')
  // He is no longer on this shift, so the form just shows who is and offers nothing more.
  await expect(form(page).getByRole('button')).toHaveCount(0)

  await form(partner).getByRole('button', { name: '确认换班' }).tap()
  // 孙立军 is on the shift by now and can't take it a second time.
  await told(partner, '该同事不能接这个班')
  await expect(form(partner)).toContainText('汪洋、孙立军')
  // The partner is still on duty, so his form stays usable, with the names brought up to date and
  // his choice kept.
  await expect(form(partner).getByRole('button', { name: '接班人' })).toContainText('孙立军')
})
