import { longestFrame, result } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** Where lists stand, which call fills them, and what is to be tapped first. */
const LISTS = {
  tasks: ['/pages/task/index', 'task/taskInfo/list'],
  'tasks on the progress board': ['/pagesTeam/board/board', 'task/board/proceedList', '结果进展'],
  targets: ['/pagesTarget/index', 'objective/list'],
  notes: ['/pagesNote/folder?id=note-bag-2-2&title=机房与网络', 'note/package/getNoteList'],
  files: ['/pagesDisk/index', 'disk/folder/list'],
  'members of a team': ['/pagesA/team/index/index', 'user/userManage/list', '研发中心（18）'],
  'people of a ranking': ['/pagesRank/CustomMore?id=item-points', 'rank/custom/more', '本月排行', '总排行', '确认'],
  reviews: ['/pagesPerformance/index', 'performance/assessment/list'],
  interviews: ['/pagesEmployeeInterview/index', 'employeeInterview/task/list'],
  'past inspections': ['/pagesEquipmentInspection/index', 'equipmentInspection/task/historyList', '巡检记录'],
  'car orders': ['/pagesTransport/manage', 'transport/carOrder/restockList', '汽运单'],
  'customers to choose from': ['/pagesTransport/CommSelect?type=4', 'transport/customer/selectList'],
  'guarded objects': ['/pagesA/assuranceTask/areaStatusList', 'assuranceTask/object/list'],
  'orders of a gas fitter': ['/pagesPlugin/vornelDigital/safeOrder/index', 'safeOrder/myList'],
  'payslips of a month': ['/pagesSalary/batch/detail?id=batch-rejected', 'salary/batch/recordList'],
}

/** The few records that the demo company has come again and again, until there are a thousand. */
const withThousand = (/** @type {string} */ path) => async (/** @type {Page} */ page) => {
  const filled = page.waitForResponse(`**/${path}`)
  await page.route(`**/${path}`, async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    const lists = [answer.rows, answer.data, ...Object.values(answer.data ?? {})]
    const list = lists.find((one) => Array.isArray(one) && one.length)
    if (!list) return route.fulfill({ response })
    const few = list.splice(0).slice(0, 10) // the pictures of all people are there by the time that counts
    for (let at = 0; at < 1000; at++) list.push({ ...few[at % few.length], id: `record-${at}` })
    await route.fulfill({ response, json: { ...answer, total: 1000 } })
  })
  return filled
}

export default async function () {
  for (const [what, [address = '', path = '', ...texts]] of Object.entries(LISTS)) {
    const longest = await longestFrame(address, async (page) => {
      const filled = withThousand(path)(page)
      for (const text of texts) await page.getByText(text).click()
      await filled
    })
    result(`longest frame while scrolling 1,000 ${what}`, longest, 50)
  }
}
