// Measures what the app must reach on a modest phone: the CPU slowed 4 times, 10 Mbit/s. npm run bench -- tap start
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import { build, preview } from 'vite'
import { addressOf, openBrowser, signedInContext } from './browser.mjs'

/** @typedef {import('@playwright/test').Page} Page */
const BARE = `.cache/bare/${process.env.PORT ?? 'app'}`
process.env.GALLERY = '1'
await build({ logLevel: 'error' })
await build({
  root: 'bench/bare',
  configFile: false,
  logLevel: 'error',
  build: { outDir: `${process.cwd()}/${BARE}`, emptyOutDir: true },
})

/** @type {Map<string, Buffer>} */
const packed = new Map()
/** Made once, as hosts do: this process also serves what it measures. */
function pack(/** @type {string} */ folder, /** @type {string} */ path) {
  const known = packed.get(path) ?? gzipSync(readFileSync(folder + path))
  packed.set(path, known)
  return known
}

/** Hosts send scripts and styles compressed; the preview server does not by itself. */
const compressed = {
  name: 'compressed',
  configurePreviewServer(/** @type {import('vite').PreviewServer} */ server) {
    const { root, build } = server.config
    server.middlewares.use((request, response, next) => {
      const file = /^\/assets\/[\w.-]+\.(js|css)$/.exec(request.url ?? '')
      if (!file) return next()
      response.setHeader('content-encoding', 'gzip')
      response.setHeader('content-type', file[1] === 'js' ? 'text/javascript' : 'text/css')
      response.end(pack(resolve(root, build.outDir), file[0]))
    })
  },
}
const app = await preview({ preview: { port: 0 }, plugins: [compressed], logLevel: 'error' })
const bare = await preview({
  root: BARE,
  configFile: false,
  build: { outDir: '.' },
  preview: { port: 0 },
  plugins: [compressed],
  logLevel: 'error',
})
const browser = await openBrowser()
const url = addressOf(app)

async function limitNetwork(/** @type {import('@playwright/test').CDPSession} */ phone, latency = 20) {
  const speed = (10 * 1024 * 1024) / 8
  const limits = { latency, downloadThroughput: speed, uploadThroughput: speed }
  await phone.send('Network.emulateNetworkConditions', { offline: false, ...limits })
}

async function slowPage() {
  const context = await signedInContext(browser, url)
  const page = await context.newPage()
  const phone = await context.newCDPSession(page)
  await phone.send('Network.enable')
  await limitNetwork(phone)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, phone }
}

const median = (/** @type {number[]} */ values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0

/** @type {{ what: string, value: number, limit: number, unit: string }[]} */
const results = []
const result = (/** @type {string} */ what, /** @type {number} */ value, /** @type {number} */ limit, unit = 'ms') => {
  results.push({ what, value, limit, unit })
  const verdict = value <= limit ? 'reached' : 'MISSED'
  console.log(`${what}: ${Math.round(value * 10) / 10} ${unit}, to reach ${Math.round(limit * 10) / 10}: ${verdict}`)
}

/** Opens an address and answers after how many milliseconds its content stood there, and the scripts it took. */
async function start(/** @type {string} */ address, /** @type {(page: Page) => Promise<unknown>} */ ready) {
  const { page } = await slowPage()
  /** @type {string[]} */
  const scripts = []
  page.on('request', (request) => {
    if (request.resourceType() === 'script') scripts.push(new URL(request.url()).pathname)
  })
  const before = performance.now()
  await page.goto(address, { waitUntil: 'commit' })
  await ready(page)
  const time = performance.now() - before
  const kib = scripts.reduce((sum, path) => sum + (packed.get(path)?.length ?? 0), 0) / 1024
  await page.context().close()
  return { time, kib }
}

/** Looks at each frame, where Playwright's own waiting looks ever more rarely. */
const stands = (/** @type {Page} */ page, /** @type {string[]} */ ...selectors) =>
  page.waitForFunction((all) => all.every((one) => document.querySelector(one)), selectors)

/** Cards, tiles, counts and charts all stand on the workbench. */
const workbenchReady = (/** @type {Page} */ page) =>
  stands(
    page,
    '[aria-label="快捷操作入口"] .quick-tile',
    'nav .van-badge',
    '[aria-label="本周任务回顾"] [aria-label^="周一：已完成"]',
    '[aria-label="本周贡献回顾"] [aria-label^="周一：任务贡献"]',
  )

async function measureStart() {
  const bareTimes = []
  const starts = []
  for (let run = 0; run < 5; run++) {
    bareTimes.push((await start(addressOf(bare), (page) => stands(page, '.van-button'))).time)
    starts.push(await start(url, workbenchReady))
  }
  const base = median(bareTimes)
  console.log(`a bare page of the same kit: ${Math.round(base)} ms`)
  result('signed-in start until the workbench is whole', median(starts.map((one) => one.time)), 1.5 * base)
  result('scripts fetched until then, compressed', median(starts.map((one) => one.kib)), 100, 'KiB')
}

/** Taps, and answers after how many milliseconds the next page's frame stands with its title, and moves if it slides. */
const tapUntilFrame = (/** @type {import('@playwright/test').Locator} */ target) =>
  target.evaluate(
    (element) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        const front = () => [...document.querySelectorAll('.page-box:not([aria-hidden="true"])')].at(-1)
        const left = front()
        const began = performance.now()
        const look = () => {
          const frame = front()
          const stands = frame !== left && frame?.querySelector('h1, nav')?.textContent
          if (stands && frame.getAnimations().every((one) => one.currentTime)) done(performance.now() - began)
          else requestAnimationFrame(look)
        }
        if (element instanceof HTMLElement) element.click()
        look()
      }),
  )

/** Each page is seen for the first time, and the network hangs as soon as the one before it is whole. */
async function measureTap() {
  /** @type {Record<string, number[]>} */
  const tabs = { 消息: [], 我的: [], 任务: [] }
  /** @type {number[]} */
  const tasks = []
  for (let run = 0; run < 3; run++) {
    const { page, phone } = await slowPage()
    await page.goto('/')
    await workbenchReady(page)
    await limitNetwork(phone, 5000)
    for (const [name, times] of Object.entries(tabs))
      times.push(await tapUntilFrame(page.getByRole('navigation').getByRole('button', { name })))
    await limitNetwork(phone)
    const row = page.locator('.task-row .title').first()
    await row.waitFor()
    await limitNetwork(phone, 5000)
    tasks.push(await tapUntilFrame(row))
    await page.context().close()
  }
  for (const [name, times] of Object.entries(tabs)) result(`tap until the tab ${name} stands`, median(times), 120)
  result('tap on a task in the list until its page moves in', median(tasks), 120)
}

/** So many pixels a frame are a little more than a finger can make a phone's list fly. */
const FLING = 150
/** Scrolls what stands there for 300 frames, or to its end, and answers how long the longest frame took. */
const scrollThrough = (/** @type {Page} */ page, way = { left: 0, top: FLING }) =>
  page.evaluate(
    (way) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        const all = [...document.querySelectorAll('.page-box:not(.away) *')]
        const room = (/** @type {Element} */ one) =>
          way.top ? one.scrollHeight - one.clientHeight : one.scrollWidth - one.clientWidth
        const moves = (/** @type {Element} */ one) =>
          /auto|scroll/.test(getComputedStyle(one)[way.top ? 'overflowY' : 'overflowX'])
        const box = all.filter(moves).reduce((one, other) => (room(other) > room(one) ? other : one))
        let before = performance.now()
        let longest = 0
        let frames = 0
        const step = () => {
          const now = performance.now()
          longest = Math.max(longest, now - before)
          before = now
          const place = box.scrollTop + box.scrollLeft
          box.scrollBy(way)
          if (box.scrollTop + box.scrollLeft > place && frames++ < 300) requestAnimationFrame(step)
          else done(longest)
        }
        requestAnimationFrame(() => {
          before = performance.now()
          requestAnimationFrame(step)
        })
      }),
    way,
  )

/** The app fetches likely next pages soon after its start, which is no part of what follows. */
const settle = (/** @type {Page} */ page) => page.waitForTimeout(5000)

/** Opens an address three times and answers the usual longest frame: one in between may be the machine's own. */
async function longestFrame(
  /** @type {string} */ address,
  /** @type {(page: Page) => Promise<unknown>} */ ready,
  /** @type {{ left: number, top: number } | undefined} */ way = undefined,
) {
  const times = []
  for (let run = 0; run < 3; run++) {
    const { page } = await slowPage()
    const opened = ready(page)
    await page.goto(address)
    await opened
    await settle(page)
    times.push(await scrollThrough(page, way))
    await page.context().close()
  }
  return median(times)
}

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

async function measureScrolling() {
  for (const [what, [address = '', path = '', ...texts]] of Object.entries(LISTS)) {
    const longest = await longestFrame(address, async (page) => {
      const filled = withThousand(path)(page)
      for (const text of texts) await page.getByText(text).click()
      await filled
    })
    result(`longest frame while scrolling 1,000 ${what}`, longest, 50)
  }
}

/** Four lines with a value for each day of ten years. */
async function measureCharts() {
  const all = (/** @type {Page} */ page) => page.getByRole('tab', { name: '全部' }).click()
  const aside = { left: FLING, top: 0 }
  result('longest frame while scrolling charts of 3,560 days', await longestFrame('/gallery/longChart', all, aside), 50)
  result('longest frame while scrolling statistics of all days', await longestFrame('/pagesStatistics/task', all), 50)
}

/** A thousand tasks in fifty groups. */
async function measureProject() {
  const address = '/pagesProject/detail?projectId=project-big'
  const ready = (/** @type {Page} */ page) => page.getByText('北京门头测量').waitFor()
  result('longest frame while scrolling a project of 1,000 tasks', await longestFrame(address, ready), 50)
  const { page } = await slowPage()
  await page.goto(address)
  await page.getByText('责任人模式').click()
  await page.getByText('分组模式').click()
  await page.getByRole('tab', { name: '北京' }).waitFor()
  await settle(page)
  const times = await page.getByRole('tab').evaluateAll(async (tabs) => {
    const times = []
    for (const tab of tabs.slice(0, 20)) {
      const before = performance.now()
      if (tab instanceof HTMLElement) tab.click()
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
      times.push(performance.now() - before)
      await new Promise((done) => setTimeout(done, 400))
    }
    return times
  })
  result('changing to another of its 50 groups', median(times), 50)
  await page.context().close()
}

/** Sixty indicators, each with the scores of four roles, at the calibration: all can be chosen, and many be edited. */
async function measureReview() {
  const grown = async (/** @type {Page} */ page) => {
    await page.route('**/performance/assessment/detail', async (route) => {
      const response = await route.fetch()
      const answer = await response.json()
      const few = answer.data.scores
      answer.data.scores = Array.from({ length: 60 }, (_, at) => ({
        ...few[at % few.length],
        indicatorId: `indicator ${at}`,
        peerScore: 85,
      }))
      await route.fulfill({ response, json: answer })
    })
    await page.getByText('指标明细').waitFor()
  }
  const longest = await longestFrame('/pagesPerformance/detail?id=performance-4', grown)
  result('longest frame while scrolling a review of 60 indicators', longest, 50)
}

/** A hundred questions of all kinds: in an outline, and in an interview that is being written down. */
async function measureInterview() {
  const kinds = [1, 2, 3, 4, 1]
  const questions = Array.from({ length: 100 }, (_, at) => ({
    id: `question ${at}`,
    title: `第${at + 1}个问题：最近的工作中有哪些变化？`,
    questionType: kinds[at % kinds.length],
    extJson: JSON.stringify({ options: ['变好', '不变', '变差'], tip: '请举一个例子' }),
  }))
  const sections = [0, 1, 2, 3].map((at) => ({
    id: `section ${at}`,
    name: `第${at + 1}部分`,
    questions: questions.slice(25 * at, 25 * at + 25),
  }))
  const grown =
    (/** @type {string} */ path, /** @type {(data: any) => void} */ grow) => async (/** @type {Page} */ page) => {
      await page.route(`**/employeeInterview/${path}`, async (route) => {
        const response = await route.fetch()
        const answer = await response.json()
        grow(answer.data)
        await route.fulfill({ response, json: answer })
      })
      await page.getByText('第1个问题').waitFor()
    }
  const outline = grown('outline/detail', (data) => Object.assign(data, { sections, contentItems: [] }))
  const interview = grown('task/detail', (data) => {
    data.outlineSnapshotJson = JSON.stringify({ sections })
  })
  const editor = '/pagesEmployeeInterview/outlineEditor?mode=edit&id=outline-1'
  result('longest frame while scrolling an outline of 100 questions', await longestFrame(editor, outline), 50)
  const address = '/pagesEmployeeInterview/detail?id=interview-1'
  result('longest frame while scrolling its interview', await longestFrame(address, interview), 50)

  const { page } = await slowPage()
  const opened = interview(page)
  await page.goto(address)
  await opened
  await settle(page)
  const times = await page
    .getByRole('textbox')
    .nth(10)
    .evaluate(async (field) => {
      const times = []
      for (let turn = 0; turn < 60; turn++) {
        const before = performance.now()
        if (field instanceof HTMLTextAreaElement) field.value += turn % 20 ? '字' : '\n'
        field.dispatchEvent(new Event('input', { bubbles: true }))
        await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
        times.push(performance.now() - before)
        await new Promise((done) => setTimeout(done, 60))
      }
      return times
    })
  result('typing an answer there, usually', median(times), 50)
  result('typing an answer there, at worst', Math.max(...times), 100)
  await page.context().close()
}

/** All seven types take turns, a second each, while their lists and charts move by themselves. */
async function measureDashboards() {
  const longest = (/** @type {Page} */ page, /** @type {number} */ seconds) =>
    page.evaluate(
      (seconds) =>
        new Promise((/** @type {(time: number) => void} */ done) => {
          const began = performance.now()
          let before = began
          let longest = 0
          const step = () => {
            const now = performance.now()
            longest = Math.max(longest, now - before)
            before = now
            if (now - began < 1000 * seconds) requestAnimationFrame(step)
            else done(longest)
          }
          requestAnimationFrame(step)
        }),
      seconds,
    )
  for (const type of [1, 4]) {
    const { page } = await slowPage()
    await page.goto(`/pagesA/dataCenter/detail?type=${type}&id=screen-${type}`)
    await page.locator('.panel').first().waitFor()
    await settle(page)
    result(`longest frame in 10 s of a dashboard of type ${type}`, await longest(page, 10), 50)
    await page.context().close()
  }

  const { page, phone } = await slowPage()
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await phone.send('Performance.enable')
  const items = [1, 2, 3, 4, 5, 6, 7].map((type) => ({ id: `screen-${type}`, templateType: type }))
  const data = { id: 'all', groupName: '', intervalValue: 1, intervalUnit: 0, items }
  await page.route('**/dataCenter/template/carouselDetail', (route) =>
    route.fulfill({ json: { statusCode: 100, msg: '', data } }),
  )
  await page.goto('/pagesA/dataCenter/carouselDetail?id=all')
  const used = async (/** @type {number} */ rounds) => {
    await page.waitForTimeout(7000 * rounds)
    await phone.send('HeapProfiler.collectGarbage')
    const { metrics } = await phone.send('Performance.getMetrics')
    return (metrics.find(({ name }) => name === 'JSHeapUsedSize')?.value ?? 0) / 1024 / 1024
  }
  const first = await used(2)
  result('memory of a set of dashboards after 14 rounds, against after 2', await used(12), 1.2 * first, 'MiB')
  await page.context().close()
}

/** A price list of 600 items, all in the category that is open; the fitter ticks some on his way. */
async function measurePrices() {
  const address = '/pagesPlugin/vornelDigital/SelectServicePrice?installationType=6&officeId=1'
  const grown = async (/** @type {Page} */ page) => {
    await page.route('**/serviceList', async (route) => {
      const response = await route.fetch()
      const answer = await response.json()
      const few = answer.data.at(-1).serviceList
      const serviceList = Array.from({ length: 600 }, (_, at) => ({ ...few[at % few.length], id: `price ${at}` }))
      await route.fulfill({ response, json: { ...answer, data: [{ id: 'all', name: '全部', serviceList }] } })
    })
    await page.getByRole('checkbox').first().waitFor()
  }
  result('longest frame while scrolling 600 prices', await longestFrame(address, grown), 50)
  const { page } = await slowPage()
  const opened = grown(page)
  await page.goto(address)
  await opened
  await settle(page)
  const times = await page.getByRole('checkbox').evaluateAll(async (boxes) => {
    const times = []
    for (const box of boxes.slice(0, 10)) {
      const before = performance.now()
      if (box instanceof HTMLElement) box.click()
      await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
      times.push(performance.now() - before)
    }
    return times
  })
  result('ticking one of them', median(times), 50)
  await page.context().close()
}

async function measureDepartments() {
  const { page } = await slowPage()
  await page.goto('/gallery/DepartmentSelect')
  await page.getByText('五千个部门').click()
  await page.getByRole('dialog').getByRole('checkbox', { name: '第1事业部', exact: true }).waitFor()
  const times = await page.getByRole('dialog').evaluate(async (dialog) => {
    const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
    const input = /** @type {HTMLInputElement} */ (dialog.querySelector('input'))
    const search = (/** @type {string} */ text) => {
      input.value = text
      input.dispatchEvent(new Event('input'))
    }
    const tick = () => /** @type {HTMLElement} */ (dialog.querySelector('[type=checkbox]')).click()
    const times = []
    for (let turn = 0; turn < 8; turn++)
      for (const act of [() => search('班组'), tick, () => search('')]) {
        const before = performance.now()
        act()
        await drawn()
        times.push(performance.now() - before)
      }
    return times
  })
  const each = [0, 1, 2].map((deed) => median(times.filter((_, at) => at % 3 === deed)))
  result('searching or ticking among 5,000 departments', Math.max(...each), 50)
  await page.context().close()
}

/** Answers how long the longest frame took from now until nothing fits the selector any more. */
const longestWhile = (/** @type {Page} */ page, /** @type {string} */ selector) =>
  page.evaluate(
    (selector) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        let before = performance.now()
        let longest = 0
        const step = () => {
          const now = performance.now()
          longest = Math.max(longest, now - before)
          before = now
          if (document.querySelector(selector)) requestAnimationFrame(step)
          else done(longest)
        }
        requestAnimationFrame(() => {
          before = performance.now()
          requestAnimationFrame(step)
        })
      }),
    selector,
  )

/** With tables and code, from its first words to its last. */
async function measureAnswer() {
  const times = []
  for (let run = 0; run < 3; run++) {
    const { page } = await slowPage()
    await page.goto('/pagesA/chatAI/index?sessionId=talk-today')
    await page.getByText('欢迎加入').waitFor()
    await settle(page)
    await page.getByPlaceholder('请输入要发给AI智能体的内容').fill('写一篇长文')
    await page.getByRole('button', { name: '发送' }).click()
    await page.getByRole('heading', { name: '工作整理手册' }).waitFor()
    times.push(await longestWhile(page, '.chat-markdown .open'))
    await page.context().close()
  }
  result('longest frame while an answer of 20,000 characters is written', median(times), 50)
}

async function measureMemory() {
  const { page, phone } = await slowPage()
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await phone.send('Performance.enable')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/gallery/window')
  await settle(page)
  const openAndClose = async (/** @type {number} */ times) => {
    for (let turn = 0; turn < times; turn++) {
      await page.getByText('打开下一页').click()
      await page.getByRole('heading', { name: '第2页' }).waitFor()
      await page.getByRole('button', { name: '返回' }).click()
      await page.getByRole('heading', { name: '第1页' }).waitFor()
    }
    await phone.send('HeapProfiler.collectGarbage')
    const { metrics } = await phone.send('Performance.getMetrics')
    const read = (/** @type {string} */ name) => metrics.find((one) => one.name === name)?.value ?? 0
    return { heap: read('JSHeapUsedSize') / 2 ** 20, nodes: read('Nodes') }
  }
  const early = await openAndClose(20)
  const late = await openAndClose(200)
  result('memory after 220 pages, against after 20', late.heap, early.heap * 1.2, 'MiB')
  result('DOM nodes after 220 pages, against after 20', late.nodes, early.nodes, 'nodes')
  await page.context().close()
}

const measures = {
  tap: measureTap,
  scrolling: measureScrolling,
  charts: measureCharts,
  project: measureProject,
  review: measureReview,
  interview: measureInterview,
  dashboards: measureDashboards,
  prices: measurePrices,
  departments: measureDepartments,
  answer: measureAnswer,
  memory: measureMemory,
  start: measureStart,
}
const wanted = process.argv.slice(2)
for (const [name, measure] of Object.entries(measures).filter(([name]) => !wanted.length || wanted.includes(name)))
  await measure().catch((error) => {
    results.push({ what: name, value: 1, limit: 0, unit: '' })
    console.log(`${name} could not be measured: ${String(error.message).split('\n')[0]}`)
  })
await browser.close()
await Promise.all([app.close(), bare.close()])
process.exit(results.some((one) => one.value > one.limit) ? 1 : 0)
