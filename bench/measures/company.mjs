/*
 * Measures how long heavy jobs keep the page's main thread busy: each entry of the table gets
 * three runs, a fresh page for each, and their median is held against its limit. An entry may name
 * a call whose answer is enlarged on its way to the page, and an act to perform once the page is
 * open. The act, or else the arrival of that answer, gives the moment from which long tasks are
 * added up. All these times come from the page's own clock, so they can be compared.
 */
import { median, result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** The few records that the demo company has come again and again. */
const many = (/** @type {object[]} */ few, /** @type {number} */ count) =>
  Array.from({ length: count }, (_, at) => ({ ...few[at % few.length], id: `record-${at}` }))

const tapped = (/** @type {Page} */ page, /** @type {string | RegExp} */ name) =>
  page
    .getByRole('button', { name })
    .first()
    .evaluate((button) => {
      // The click gets a task of its own, so that the moment is read and handed back before the
      // button's handlers begin to block.
      setTimeout(() => button.dispatchEvent(new MouseEvent('click', { bubbles: true })))
      return performance.now()
    })

/** @type {Record<string, { limit: number, address: string, path?: string, grow?: (data: any) => void, act?: (page: Page) => Promise<number | void> }>} */
const MEASURES = {
  'a search among 20,000 members': {
    limit: 500,
    address: '/pagesA/team/search',
    path: 'department/search',
    grow(data) {
      data.userList = many(data.userList, 20_000)
      data.depList = many(data.depList, 1500)
    },
    act: (page) => page.getByPlaceholder('请输入关键字搜索').press('Enter'),
  },
  'a form about 300 key results': {
    limit: 1500,
    address: '/pagesTarget/keyResult/batchAddProgress?targetId=target-1',
    path: 'keyResult/list',
    // splice(0) empties the list and hands over its old records, so the same array ends up with
    // just the 300 copies.
    grow: (list) => list.push(...many(list.splice(0), 300)),
  },
  'adding 500 check items at once': {
    limit: 1000,
    address: '/pagesTask/add/add',
    async act(page) {
      await page.getByRole('button', { name: '批量增加' }).click()
      const items = Array.from({ length: 500 }, (_, at) => `第${at + 1}项要检查的东西`)
      await page.getByPlaceholder('请输入检查项，每个检查项以换行结束').fill(items.join('\n'))
      await settle(page)
      return tapped(page, '保存')
    },
  },
  'removing one of 3,000 people': {
    limit: 100,
    address: '/pagesPerformance/create?templateId=template-1',
    path: 'template/detail',
    grow({ basic }) {
      basic.employees = many(basic.employees, 3000)
    },
    async act(page) {
      await settle(page)
      return tapped(page, /^移除/)
    },
  },
}

/** For how long the page answers no tap, in all, from a moment on until it rests. */
const blockedSince = (/** @type {Page} */ page, /** @type {number} */ moment) =>
  page.evaluate(
    (moment) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        let blocked = 0
        let end = performance.now()
        const watcher = new PerformanceObserver((list) => {
          for (const { startTime, duration } of list.getEntries()) {
            // Buffered entries reach back to before the moment: with a moment of 200, a task from
            // 100 to 180 is dropped, while one from 180 to 300 counts with its full 120 ms.
            if (startTime + duration < moment) continue
            blocked += duration
            end = startTime + duration
          }
        })
        watcher.observe({ type: 'longtask', buffered: true })
        // Rest means more than a second since the last long task: if that ended at 2400, the first
        // look after 3400 answers.
        const look = () => (performance.now() > end + 1000 ? done(blocked) : setTimeout(look, 200))
        setTimeout(look, 200)
      }),
    moment,
  )

export default async function () {
  for (const [what, { limit, address, path, grow, act }] of Object.entries(MEASURES)) {
    const times = []
    for (let run = 0; run < 3; run++) {
      const { page } = await slowPage()
      // Listening starts before the page is opened, or an early answer would be missed.
      const came = path && page.waitForResponse(`**/${path}`)
      if (path)
        await page.route(`**/${path}`, async (route) => {
          const response = await route.fetch()
          const answer = await response.json()
          grow?.(answer.data)
          await route.fulfill({ response, json: answer })
        })
      await page.goto(address)
      const moment = await act?.(page)
      // Awaited after the act, because the act itself may send the call; without a path there is
      // nothing to wait for.
      await came
      const arrival = () =>
        page.evaluate((path) => {
          const all = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith(path))
          return /** @type {PerformanceResourceTiming} */ (all.at(-1)).responseEnd
        }, path ?? '')
      // An act that answers no moment, such as pressing Enter, leaves the count to start where the
      // latest matching response ended.
      times.push(await blockedSince(page, moment ?? (await arrival())))
      await page.context().close()
    }
    result(`blocked by ${what}`, median(times), limit)
  }
}
