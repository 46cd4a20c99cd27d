/*
 * Checks the rules behind the duty pages: loading and filling texts, scan routing, what stops a
 * task, how a month is read, dates and colours. A new app is set up before each test and a fake
 * service answers the requests, so `text` gives empty words until a test has loaded a config. Most
 * tests call the plain functions, while the scan test opens pages and looks at the stack.
 */
import { beforeEach, expect, test } from 'vitest'
import type { DutySlot, DutyTaskDetail } from '@/api/assuranceTask'
import { routeAssuranceTaskQrCode } from '@/common/assuranceQrCode'
import { openPage, topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { fakeService, freshApp, lateAnswer } from '../../../tests/service'
import { daysOf, peopleOf } from './slots'
import { draftOf, faultOf } from './submission'
import {
  earliestAssuranceTaskTime,
  formatAssuranceTaskDate,
  formatAssuranceTaskDateTime,
  loadAssuranceTaskClientConfig,
  text,
} from './texts'
import { objectReportTone, ownReportTone, statusTone } from './tones'

/**
 * The first template holds `{0}` twice, so a filling that stops after one place would show.
 */
const textMap = { taskPhotoRequiredTemplate: '{0}: {0} $&', taskResultRequiredTemplate: 'tick {0}' }
beforeEach(async () => {
  await freshApp()
})

test('texts are asked for once by pages that open together, again after a failure, and anew in another team', async () => {
  // The fake reads this variable when it is asked, so the same path can fail first and succeed
  // later.
  let answer: object = { statusCode: 101, msg: '' }
  const asked = fakeService({ '/assuranceTask/config/client': () => answer })
  expect(await loadAssuranceTaskClientConfig()).toBe('加载配置失败')
  answer = { statusCode: 100, data: { textMap } }
  expect(await Promise.all([loadAssuranceTaskClientConfig(), loadAssuranceTaskClientConfig()])).toEqual(['', ''])
  // One request for the failure and one for the two loads that ran together.
  expect(asked).toHaveLength(2)
  expect(text('taskPhotoRequiredTemplate', '$1')).toBe('$1: $1 $&')
  expect(text('taskNotFound')).toBe('')
  // Configs are kept by team and user, so with another enterpriseId the loaded one is no longer
  // found and the text is empty.
  store.account.setUserInfo({ userId: 'user-1', enterpriseId: 'company-2' } as typeof store.userInfo)
  expect(text('taskResultRequiredTemplate', 1)).toBe('')
})

test('a code that is read too late opens nothing over the page that the user has gone on to', async () => {
  const late = lateAnswer()
  fakeService({ '/assuranceTask/qrcode/resolve': late.answer })
  // Not awaited yet, because its answer is given only after the other page has opened.
  const routed = routeAssuranceTaskQrCode('a code', true)
  await openPage('/pagesA/assuranceTask/schedule')
  late.give({ statusCode: 100, data: { targetType: 'objectStatus', objectId: 'pump' } })
  await routed
  // A further turn of the event loop lets a late navigation show itself before the stack is read.
  await new Promise((done) => setTimeout(done))
  expect(topPage()?.path).toBe('/pagesA/assuranceTask/schedule')
})

test('the first item that lacks its tick or its photos stops a task', async () => {
  fakeService({ '/assuranceTask/config/client': { statusCode: 100, data: { textMap } } })
  await loadAssuranceTaskClientConfig()
  const items = [{ id: 'a', needPhoto: true, minPhotoCount: 2 }, { id: 'b' }, { id: 'c', needPhoto: true }]
  // One photo each: too few for `a`, which needs two, enough for `c`, which names no minimum, and
  // not needed for `b`.
  const checkItems = items.map((item) => ({ ...item, photoResources: [{ url: '/1' }] }))
  const task = { id: 'task', btnList: [], checkItems, attachments: [] } as unknown as DutyTaskDetail
  const draft = draftOf(task)
  Object.assign(draft.checked, { b: true, c: true })
  expect(faultOf(task, draft)).toEqual({ at: 0, why: 'tick 1' })
  draft.checked.a = true
  expect(faultOf(task, draft)).toMatchObject({ at: 0, why: expect.stringContaining('1: 1') })
  // The same photo twice makes two, which meets the minimum of `a`.
  draft.photos.a = [...draft.photos.a!, ...draft.photos.a!]
  expect(faultOf(task, draft)).toBeUndefined()
  // A missing minimum counts as one, so an empty list stops the third item: index 2, called 3 in
  // the text.
  draft.photos.c = []
  expect(faultOf(task, draft)).toMatchObject({ at: 2, why: expect.stringContaining('3: 3') })
})

test('a month is read day by day, with those who are on duty now', () => {
  const gone = { id: 'x', userName: '旧人', isCurrent: false }
  const slots: DutySlot[] = [
    { id: '1', dutyDate: '2025-03-02', assignments: [gone, { id: 'y', userName: '甲' }, { id: 'z', userName: '乙' }] },
    { id: '2', dutyDate: '2025-03-01', assignments: [gone] },
    { id: '3', assignments: null },
    { id: '4', dutyDate: '2025-03-01T08:00:00' },
  ]
  // Each day becomes its name followed by one text of names for each of its slots.
  const read = daysOf(slots).map(([day, own]) => [day, ...own.map(peopleOf)])
  // Slots 2 and 4 share a day because the time is cut off, and `--` sorts before digits.
  expect(read).toEqual([
    ['--', '--'],
    ['2025-03-01', '--', '--'],
    ['2025-03-02', '甲、乙'],
  ])
})

test.each([
  ['2025-03-01T08:30:15', '2025-03-01', '2025-03-01 08:30'],
  ['2025-3-1', '2025-3-1', '2025-3-1'],
  ['', '--', '--'],
])('%j reads as %s and %s', (value, date, time) => {
  // Dates are cut by length and not parsed, so `2025-3-1` comes back as it is.
  expect([formatAssuranceTaskDate(value), formatAssuranceTaskDateTime(value)]).toEqual([date, time])
})

test('the earliest deadline is found wherever it stands', () => {
  // Both forms are brought to a space between day and time before sorting, so the `T` doesn't
  // decide the order.
  expect(earliestAssuranceTaskTime([undefined, '2025-03-01T18:00:00', '2025-03-01 08:30', ''])).toBe('2025-03-01 08:30')
  expect(earliestAssuranceTaskTime([null])).toBe('--')
})

const [GREEN, BLUE, ORANGE] = ['#32b377', '#4892e1', '#ff9900']
test.each([
  ['已完成，待回访', GREEN, GREEN],
  ['处理中', ORANGE, ORANGE],
  ['待确认', BLUE, ORANGE],
  ['已受理', BLUE, BLUE],
])('a report that is %s has its colour in each list', (status, own, atObject) => {
  // The first status holds both 完成 and 待, and is green because the finished words are tested
  // first. 待确认 differs between the lists, as only the one at the object counts 待 as under way.
  expect([ownReportTone(status), objectReportTone(status)]).toEqual([own, atObject])
})

test('all states of a task have a colour', () => {
  // 1 has no entry of its own and takes the fallback colour.
  expect([1, 2, 4, 5, 6, 7].map(statusTone)).toEqual(['#3182e6', '#2c9c69', '#2c9c69', '#e98b22', '#2c9c69', '#e98b22'])
})
