/*
 * Drives the report pages in a browser, from writing a report to searching the history. Where two
 * people are involved, `openAs` opens a second page, and what one does is checked on the other's
 * page without reloading it. The steps of a test build on each other, so their order matters.
 * Requests are recorded or answered by the test where the screen alone can't show what was asked,
 * or where a refusal has to be produced.
 */
import { agree, button, choosePeople, expect, type Page, shown, tab, test, told } from '../../tests/app'
import { newFile } from '../../tests/files'

const AUTHOR = '13800000006' // 李思涵
const REVIEWER = '13800000004' // 王建国
/**
 * Takes the first match, so a text that fits several articles doesn't make the locator ambiguous;
 * a count of 0 still means that no article fits.
 */
const row = (page: Page, title: string | RegExp) => shown(page).getByRole('article').filter({ hasText: title }).first()

/** Gives the reason that a step asks for. */
async function explain(page: Page, label: string, reason: string) {
  await shown(page).getByLabel(label).fill(reason)
  await button(page, '确定').click()
}

test.describe('a weekly report', () => {
  test.use({ phone: AUTHOR })

  test('with every kind of item is sent once, appraised, appealed against and confirmed; both follow', async ({
    open,
    openAs,
  }) => {
    test.slow()
    // The reviewer's list is open before the report exists, so finding the report there later
    // shows that an open list follows.
    const reviewer = await openAs(REVIEWER, '/pagesReport/report')
    await tab(reviewer, '看汇报').click()
    const page = await open('/pagesReport/report')
    await button(page, /^周报/).click()

    await shown(page).getByLabel('一句话总结本周').fill('联调完成')
    await shown(page).getByLabel('重点事项的进展').fill('第一行\n第二行')
    await shown(page).getByLabel('拜访客户数').fill('3')
    await shown(page).getByRole('radio', { name: '超出预期' }).click()
    for (const name of ['研发中心', '销售部']) await shown(page).getByRole('checkbox', { name }).click()
    // Waiting has to begin before the clicks that open the chooser, else the event could pass
    // unheard. The promise is awaited only when the file is handed over.
    const chooser = page.waitForEvent('filechooser')
    await shown(page).getByRole('button', { name: '添加附件' }).first().click()
    await page.getByText('相册').click()
    await (await chooser).setFiles(newFile('现场.gif'))
    await expect(shown(page).getByText('现场', { exact: true })).toBeVisible()
    await button(page, '选择抄送成员').click()
    await choosePeople(page, '曹颖')

    await shown(page).getByRole('checkbox', { name: '全选' }).click()
    // All is ticked, then the box at index 1 is unticked again. Visiting a task's page and coming
    // back must leave this one unticked and the next one ticked.
    const plan = shown(page).getByRole('region', { name: '下周计划' })
    await plan.getByRole('checkbox').nth(1).click()
    await plan.getByRole('article').first().getByRole('button').first().click()
    await expect(shown(page).getByText('基本信息')).toBeVisible()
    await page.goBack()
    await expect(plan.getByRole('checkbox').nth(1)).not.toBeChecked()
    await expect(plan.getByRole('checkbox').nth(2)).toBeChecked()

    await button(page, '确认提交').dblclick()
    await told(page, '提交成功')
    await expect(page.getByRole('heading', { name: '工作汇报 - 写汇报' })).toBeVisible()
    await tab(page, '看汇报').click()
    await tab(page, '我发送的').click()
    // One element must carry both the name and the kind of report. The count of 1 also shows that
    // the double click above sent one report, not two.
    await expect(
      shown(page)
        .getByText('李思涵')
        .and(page.getByText(/当周工作周报/)),
    ).toHaveCount(1)

    const received = row(reviewer, /李思涵.*周报/)
    await expect(received).toContainText('待考核')
    await received.getByRole('button').first().click()
    // `exact` asks for each answer as the whole text of an element; the attachment 现场.gif is shown
    // by its name without the ending.
    for (const answer of ['联调完成', '第一行\n第二行', '超出预期', '研发中心 销售部', '现场'])
      await expect(shown(reviewer).getByText(answer, { exact: true }).first()).toBeVisible()
    await button(reviewer, '考核').click()
    await button(reviewer, '良好').click()
    await button(reviewer, '阅评').click()
    await told(reviewer, '考核完成')
    await expect(shown(reviewer)).toContainText('经领导审核为良好')

    // This list was opened before the appraisal and isn't reloaded, so the new state has to reach
    // it by itself.
    const sent = row(page, /李思涵.*周报/)
    await expect(sent).toContainText('待确认')
    await sent.getByRole('button').first().click()
    await button(page, '申诉').click()
    await explain(page, '理由*', '漏算了 50% 的工作')
    await expect(shown(reviewer).getByText('漏算了 50% 的工作')).toBeVisible()
    // The appeal is already visible here, so the missing button isn't just that of a page still
    // catching up: only the side that appealed may change the appeal.
    await expect(button(reviewer, '修改')).toHaveCount(0)
    await expect(button(page, '修改')).toBeVisible()
    await button(reviewer, '驳回申诉').click()
    await explain(reviewer, '原因*', '已经计入')
    await button(page, '确认结果').click()
    await agree(page)
    await told(page, '确认成功')
    // Once the result is confirmed, the reviewer's open page gains the mark and loses its toolbar,
    // as no step is left.
    await expect(shown(reviewer).getByRole('img', { name: '已确认' })).toBeVisible()
    await expect(shown(reviewer).getByRole('toolbar')).toHaveCount(0)
  })
})

test('what nobody has appraised can be recalled, and then nobody comes to it any more', async ({ open, openAs }) => {
  const page = await open('/pagesReport/report')
  await tab(page, '看汇报').click()
  // Opened before the recall, so that this person is looking at the report at the moment it
  // disappears.
  const reviewer = await openAs('13800000050', '/pagesReport/detail/detail?id=report-sent-sender')
  await expect(shown(reviewer).getByText('今日小结')).toBeVisible()
  await tab(page, '我发送的').click()
  await row(page, '待考核').getByRole('button').first().click()
  await button(page, '撤回').click()
  await agree(page)
  await told(page, '撤回成功')
  await expect(page.getByRole('heading', { name: '工作汇报 - 看汇报' })).toBeVisible()
  await expect(row(page, '待考核')).toHaveCount(0)
  // The open page has to tell of the recall and then leave the report, without anything being
  // clicked on it.
  await told(reviewer, '该汇报已被撤回')
  await expect(reviewer.getByRole('heading', { name: '工作汇报详情' })).toHaveCount(0)
})

test('the history is asked for what was typed and chosen, until all of it is reset', async ({ open, page }) => {
  const asked: Record<string, string>[] = []
  // Keeps the form fields of each request by name, as the screen can't show which filters were
  // sent.
  page.on('request', (request) => {
    if (request.url().endsWith('/getHistoryReport'))
      asked.push(Object.fromEntries(new URLSearchParams(request.postData() ?? '')))
  })
  await open('/pagesReport/report')
  await tab(page, '历史汇报').click()
  await expect(row(page, '李思涵')).toBeVisible()
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('周报')
  // Typing alone narrows the list; no button is pressed for the keyword.
  await expect(row(page, '日报')).toHaveCount(0)
  await button(page, '筛选').click()
  await shown(page).getByRole('button', { name: '评定结果' }).click()
  await button(page, '良好').click()
  await button(page, '确认').click()
  await button(page, '确定').click()
  await expect(shown(page).getByRole('article')).toHaveCount(1)
  await expect(row(page, '周启明')).toBeVisible()
  // Read after the list has settled on one article, so the last request is the one with both
  // conditions. `toMatchObject` leaves further fields unchecked.
  expect(asked.at(-1)).toMatchObject({ keyWord: '周报', 'filters[0][name]': 'judgeLevel', 'filters[0][value]': '4' })

  // Leaving the tab and coming back must keep keyword and filter, so there is still one article.
  await tab(page, '写汇报').click()
  await tab(page, '历史汇报').click()
  await expect(shown(page).getByRole('article')).toHaveCount(1)
  await button(page, '筛选').click()
  await button(page, '重置').click()
  await expect(row(page, '日报')).toBeVisible()
  await expect(shown(page).getByPlaceholder('请输入关键字搜索')).toHaveValue('')
})

test('templates that are refused can be asked for again, where they would stand', async ({ open, page }) => {
  const path = '**/report/template/usingList'
  // The request itself succeeds and only `statusCode` refuses, so the service's own message has to
  // appear on the button.
  await page.route(path, (route) => route.fulfill({ json: { statusCode: 101, msg: '服务繁忙' } }))
  await open('/pagesReport/report')
  const again = shown(page).getByRole('button', { name: /服务繁忙/ })
  await expect(again).toBeVisible()
  // Has to go before the click, else the second try would be refused too.
  await page.unroute(path)
  await again.click()
  await expect(button(page, /^部门月报/)).toBeVisible()
})
