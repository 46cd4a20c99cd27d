/*
 * Uses the disk as people do: browsing, rearranging folders, sharing, uploading, downloading and
 * attaching files to a comment. The helpers take the page as an argument because some tests hold
 * two, and check on one what was done on the other. Where a failure is wanted, page.route gives
 * the answer, in some tests for a single request, so that the next attempt gets through. Within a
 * test, folders and ticks carry over from step to step.
 */
import { readFileSync } from 'node:fs'
import { unzipSync } from 'fflate'
import {
  agree,
  button,
  choosePeople,
  expect,
  loseAnswer,
  type Page,
  placeOf,
  scrollTo,
  shown,
  test,
  told,
} from '../../tests/app'
import { newFile } from '../../tests/files'

const DISK = '/pagesDisk/index'
const item = (page: Page, name: string) => button(page, `打开${name}`)
async function tick(page: Page, ...names: string[]) {
  for (const name of names)
    await shown(page)
      .getByRole('checkbox', { name: `选择${name}` })
      .click()
}
const heading = (page: Page, name: string) =>
  expect(shown(page).getByRole('heading', { name, exact: true })).toBeVisible()
/**
 * Reads the visible footer buttons at once, in their order, without the waiting that expect does
 * on a locator. Comparing the whole list also shows that no further action is offered.
 */
const actions = (page: Page) => shown(page).locator('footer button:visible').allInnerTexts()
const fill = (page: Page, hint: string, text: string) => shown(page).getByPlaceholder(hint).fill(text)

test('a folder is entered, searched and left; a long one comes page by page', async ({ open }) => {
  const page = await open(DISK)
  await expect(item(page, '现场照片')).toBeVisible()
  const asked: string[] = []
  // Listens only after the first listing has arrived, so that one is not counted.
  page.on('request', (request) => request.url().endsWith('/disk/folder/list') && asked.push(request.postData() ?? ''))
  await fill(page, '请输入你要查找的文件', '照片')
  await expect(item(page, '巡检照片 001.png')).toBeVisible()
  await item(page, '现场照片').click()
  await heading(page, '现场照片')
  await expect(shown(page)).toContainText('共63项')
  await expect(shown(page).getByPlaceholder('请输入你要查找的文件')).toHaveValue('')
  // Entering the folder empties the keyword, and go() in browse.ts resets search along with it, so
  // the watcher finds both equal and asks for nothing. It is counted before the scrolling below,
  // which needs another request: 63 items at 50 a page leave 13 for the second.
  expect(asked, 'the search and the folder').toHaveLength(2)
  await scrollTo(page, item(page, '巡检照片 063.png'))
  await button(page, '返回').click()
  await heading(page, '网盘')
  // Fails one listing only, so that the retry button gets a proper answer.
  await page.route('**/disk/folder/list', (route) => route.abort(), { times: 1 })
  await item(page, '合同与协议').click()
  await button(page, '网络错误，点击重试').click()
  await expect(item(page, '历年合同')).toBeVisible()
})

test('folders are made, renamed with their colour, filled, copied and deleted', async ({ open }) => {
  const page = await open(DISK)
  await button(page, '新增').click()
  await button(page, '新建文件夹').click()
  await button(page, '提交').click()
  await told(page, '请输入名称')
  await fill(page, '请输入名称', '季度总结')
  await button(page, '#F969AA').click()
  await button(page, '提交').click()
  await tick(page, '季度总结')
  await button(page, '更多').click()
  await button(page, /修改信息/).click()
  await expect(button(page, '#F969AA')).toHaveAttribute('aria-pressed', 'true')
  await fill(page, '请输入名称', '年度总结')
  await button(page, '修改').click()
  // The same colour as the button's name, in decimal: F9 is 249, 69 is 105, AA is 170.
  await expect(item(page, '年度总结').locator('i')).toHaveCSS('color', 'rgb(249, 105, 170)')

  await tick(page, '合同与协议', '年度预算.csv')
  await button(page, '转移').click()
  await shown(page).getByRole('radio', { name: '合同与协议(2)' }).click()
  await button(page, '确定').click()
  await agree(page)
  // A refused target leaves the folder choice open, so another can be picked without ticking the
  // items again.
  await told(page, '不能放到文件夹自身或其子文件夹中')
  await shown(page).getByRole('radio', { name: '年度总结(0)' }).click()
  await button(page, '确定').click()
  await agree(page)
  await told(page, '转移成功')
  await expect(item(page, '合同与协议')).toHaveCount(0)
  await item(page, '年度总结').click()
  await tick(page, '合同与协议')
  await button(page, '复制').click()
  await shown(page).getByRole('radio', { name: '待整理(0)' }).click()
  await button(page, '确定').click()
  await agree(page)
  // Copying was begun inside 年度总结, yet ends at the top of the disk, because copy() in
  // operations.ts reports 'top'. The folder ticked next is found there.
  await heading(page, '网盘')
  await tick(page, '年度总结')
  await button(page, '删除').click()
  await agree(page)
  await told(page, '删除成功')
  // With 年度总结 the moved original is gone too; the copy must still have its nested folder and the
  // file in it.
  await item(page, '待整理').click()
  await item(page, '合同与协议').click()
  await item(page, '历年合同').click()
  await expect(item(page, '办公楼租赁合同.txt')).toBeVisible()
})

test('a colleague finds what is shared, and may do what was allowed', async ({ open, openAs }) => {
  const page = await open(DISK)
  await tick(page, '现场照片')
  expect(await actions(page)).toEqual(['下载', '共享', '删除', '复制', '更多'])
  await button(page, '共享').click()
  await button(page, '+ 添加成员').click()
  await button(page, '确认选择').click()
  // Confirming with nobody chosen is refused, and the form stays open to be filled in.
  await told(page, '请选择共享人员')
  await shown(page).getByText('下载').click()
  await button(page, '请选择人员').click()
  await choosePeople(page, '张伟')
  await button(page, '确认选择').click()
  // Only 下载 was clicked; the right to view shows up beside it.
  await expect(shown(page).getByText('可查看,可下载')).toBeVisible()
  const colleague = await openAs('13800000007', DISK)
  await button(colleague, '与我共享').click()
  await tick(colleague, '现场照片')
  expect(await actions(colleague)).toEqual(['下载', '复制'])
})

test('what a colleague may do is changed, and ends with the sharing', async ({ open, openAs }) => {
  const colleague = await openAs('13800000007', DISK)
  await button(colleague, '与我共享').click()
  await item(colleague, '合同与协议').click()
  await expect(item(colleague, '历年合同')).toBeVisible()
  // Before the change below, the colleague may look into the folder but add nothing to it.
  await expect(button(colleague, '新增')).toHaveCount(0)

  const page = await open('/pagesDisk/share?id=disk-contracts')
  await shown(page).getByText('张伟').click()
  await page.getByText('可编辑').click()
  await expect(shown(page).getByText('可查看,可下载,可编辑')).toBeVisible()
  // From here the change reaches the service but its answer does not reach the page, which must
  // still end up showing the box as checked.
  await loseAnswer(page, '**/folder/EditPermission')
  await page.getByText('可删除').click()
  await expect(page.getByRole('checkbox', { name: '可删除' })).toBeChecked() // it has arrived
  // Takes the right back again, so the list returns to the three that were there before.
  await page.getByText('可删除').click()
  await expect(shown(page).getByText('可查看,可下载,可编辑')).toBeVisible()
  // The colleague enters the folder anew before the added right is looked for.
  await button(colleague, '与我共享').click()
  await item(colleague, '合同与协议').click()
  await expect(button(colleague, '新增')).toBeVisible()

  await page.goBack()
  const { x, y } = await placeOf(shown(page).getByText('可查看,可下载,可编辑'))
  // Drags the row 200 pixels to the left, in five moves rather than one jump, before 取消共享 is
  // pressed.
  await page.mouse.move(x + 100, y)
  await page.mouse.down()
  await page.mouse.move(x - 100, y, { steps: 5 })
  await page.mouse.up()
  await button(page, '取消共享').click()
  await agree(page)
  await told(page, '取消成功')
  // This page still shows the folder from before, so only entering the next one brings out that
  // the sharing has ended.
  await item(colleague, '历年合同').click()
  await button(colleague, '文件已被删除，或不再与您共享，点击重试').click()
  await button(colleague, '与我共享').click()
  await expect(shown(colleague).getByText('这里还没有文件')).toBeVisible()
})

test('only what the disk took counts as uploaded; what would run is refused', async ({ open }) => {
  const page = await open(DISK)
  const choose = async (...names: string[]) => {
    // The wait begins before the clicks, since the event comes with the second one and would be
    // missed afterwards.
    const chooser = page.waitForEvent('filechooser')
    await button(page, '本地文件').click()
    await page.getByRole('button', { name: '文件', exact: true }).click()
    await (await chooser).setFiles(names.map((name) => newFile(name)))
  }
  await item(page, '待整理').click()
  await button(page, '新增').click()
  // One refused name holds back the whole choice: 门头.gif is not uploaded either, or the count of
  // 共1项 below would not hold.
  await choose('门头.gif', 'a#2.exe')
  await told(page, '不支持直接上传「.exe」类型文件，请打包为 zip 等压缩格式后再上传')
  // Turns down one of the two uploads that follow. Which of them asks first is open, so the
  // message may name either file.
  await page.route('**/disk/upload', (route) => route.fulfill({ json: { statusCode: 101, msg: '空间不足' } }), {
    times: 1,
  })
  await choose('门头.gif', '大厅.gif')
  await expect(page.getByRole('dialog').last()).toContainText(/1个文件没有上传(门头|大厅)\.gif：空间不足/)
  await agree(page)
  await expect(shown(page).getByText('共1项')).toBeVisible()
  await choose('仓库.docx')
  await told(page, '上传成功')
  await expect(item(page, '仓库.docx')).toBeVisible()
  await button(page, '更多').click()
  await button(page, '传输列表').click()
  // One of the two pictures and the document: neither the refused choice nor the failed upload
  // leaves a record.
  await expect(shown(page).locator('.transfer')).toHaveCount(2)
})

test('what a colleague has deleted meanwhile is no longer ticked, the rest still is', async ({ open, openAs }) => {
  const page = await open(DISK)
  await tick(page, '现场照片', '年度预算.csv')
  const other = await openAs('13800000001', DISK)
  await tick(other, '年度预算.csv')
  await button(other, '删除').click()
  await agree(other)
  await told(other, '删除成功')
  // The file that is gone is still listed and ticked here, so the request names both. It is
  // refused as a whole, after which the list is renewed and the tick on 现场照片 is kept.
  await button(page, '删除').click()
  await agree(page)
  await heading(page, '已选中1个文件')
  await expect(item(page, '年度预算.csv')).toHaveCount(0)
})

test('without its folders, a disk still takes what is moved to its top', async ({ open }) => {
  const page = await open(DISK)
  await tick(page, '年度预算.csv')
  // Refuses the folders once. The top of the disk can be chosen without them, and 展开 then gets
  // them after all.
  await page.route('**/disk/folder/topList', (route) => route.fulfill({ json: { statusCode: 102, msg: '服务繁忙' } }), {
    times: 1,
  })
  await button(page, '复制').click()
  await told(page, '服务繁忙')
  await expect(shown(page).getByRole('radio', { name: '我的网盘' })).toBeVisible()
  await button(page, /展开/).click()
  await expect(shown(page).getByRole('radio', { name: /合同与协议/ })).toBeVisible()
})

test('refused records say why', async ({ open, page }) => {
  const refusal = { statusCode: 102, msg: '您没有查看记录的权限' }
  await page.route('**/disk/operateList', (route) => route.fulfill({ json: refusal }))
  await open('/pagesDisk/record?type=2')
  await expect(button(page, `${refusal.msg}，点击重试`)).toBeVisible()
})

test('one file is downloaded as it is, several as one archive', async ({ open }) => {
  const page = await open(DISK)
  const download = async () => {
    await button(page, '下载').click()
    // Set up before the dialog is agreed to, so that the download cannot start unnoticed.
    const saved = page.waitForEvent('download')
    await agree(page)
    return saved
  }
  await tick(page, '年度预算.csv')
  expect((await download()).suggestedFilename()).toBe('年度预算.csv')
  // Adds to the tick that is still on the csv; with two items nameFor() gives the archive's common
  // name instead of a file's own.
  await tick(page, '合同与协议')
  const archive = await download()
  expect(archive.suggestedFilename()).toBe('网盘文件.zip')
  const packed = Object.keys(unzipSync(readFileSync(await archive.path())))
  expect(packed).toEqual(expect.arrayContaining(['年度预算.csv', '合同与协议/历年合同/办公楼租赁合同.txt']))
  await button(page, '全选').click()
  // The service still prepares the download, but fetching the file fails, so download() returns
  // before addTransfers().
  await page.route('**/comm/res/download*', (route) => route.abort())
  await button(page, '下载').click()
  await told(page, '保存失败')
  await button(page, '全不选').click()
  await button(page, '更多').click()
  await button(page, '传输列表').click()
  // One record from the single file and two from the archive; the failed attempt with everything
  // ticked added none.
  await expect(shown(page).locator('.transfer p')).toHaveText(['年度预算.csv', '合同与协议', '年度预算.csv'])
})

test('a comment takes files from the disk, which keeps its own', async ({ open }) => {
  const page = await open('/gallery/comments')
  await page.getByPlaceholder('请输入内容').click()
  await page.getByRole('button', { name: '附件' }).click()
  await page.getByRole('button', { name: '网盘' }).click()
  // Folders have no checkbox when files are picked for a comment, so 全选 comes to three files.
  await expect(shown(page).getByRole('checkbox', { name: '选择合同与协议' })).toHaveCount(0)
  await shown(page).getByText('新厂区远景.png').first().click()
  await button(page, '全选').click()
  await heading(page, '已选中3个文件')
  await button(page, '确认选择').click()
  await button(page, '发送').click()
  await expect(page.getByRole('article').getByRole('button', { name: '新厂区远景.png' })).toBeVisible()
  // The comment has been sent by now, and the picture must still open from the disk.
  await page.goto(DISK)
  await item(page, '新厂区远景.png').click()
  await expect(page.getByRole('img').last()).toBeVisible()
})
