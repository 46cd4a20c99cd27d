/*
 * Plays the report area through `answerTo` as several people, and checks that what one of them
 * does shows up for the others. `as` turns a name into a function that asks a path in that
 * person's place. The tests share one host, so a report sent in the first is still there for the
 * later ones.
 */
import { expect, test } from 'vitest'
import type { Report, ReportRow } from '../../src/api/report'
import type { PendingWork } from '../../src/api/user'
import { placesOf } from '../accounts'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { pointsOf, sum } from '../points'
import { dayOf } from '../time'
import { getWorld } from '../world'

interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: T[]
  total: number
}
const host = getWorld(crypto.randomUUID()).host
/**
 * Asks from the person's first place; the name must belong to somebody who has one.
 */
function as(name: string) {
  const [place] = placesOf(host, idOf(name))
  return <T = null>(path: string, data: object = {}) =>
    answerTo(path, data, { ...place!, token: '', files: [], origin: '' }) as Answer<T>
}
const author = as('李思涵')
const reviewer = as('王建国')

test('a report goes from hand to hand, and whatever counts reports follows', () => {
  // Reads the count afresh at each call. Samples may already wait for this reviewer, so the test
  // compares with the number before, not with a fixed one.
  const waits = (ask: typeof author) => ask<{ receive: number; send: number }>('/report/count').data
  const before = waits(reviewer).receive
  expect(author('/report/send', { templateId: 'template-weekly' }).msg).toBe('请填写“一句话总结本周”')
  const setContent = [{ id: 'weekly-1', value: '联调完成' }]
  expect(author('/report/send', { templateId: 'template-weekly', setContent }).statusCode).toBe(100)
  expect(waits(reviewer).receive).toBe(before + 1)
  // Relies on the list being latest first, so that the report just sent heads it.
  const { id } = author<ReportRow>('/report/getSendList').rows[0]!
  const buttons = (ask: typeof author) =>
    ask<Report>('/report/detail', { id }).data.operateBtns?.map(({ name }) => name)
  expect([buttons(author), buttons(reviewer)]).toEqual([['cancel'], ['kaohe']])

  expect(author('/report/assess', { id, score: '5' }).statusCode).not.toBe(100)
  // Points of 0 fall under a grade that wants a reason, so they are refused without words. The 3
  // given below needs none.
  expect(reviewer('/report/assess', { id, score: '0' }).msg).toBe('请输入评定内容')
  const standardList = [{ id: 'standard-3', score: '4' }]
  expect(reviewer('/report/assess', { id, score: '3', standardList }).statusCode).toBe(100)
  expect(author('/report/cancel', { reportId: id }).msg).toBe('汇报已被考核，不能撤回')
  expect(author<{ id: string }[]>('/user/userManage/getConfirmWork').data).toMatchObject([{ id }])

  expect(reviewer('/report/editTip', { id, content: 'x' }).statusCode).not.toBe(100)
  // The reason is sent encoded, and its percent sign shows that it is decoded exactly once.
  expect(author('/report/appeal', { id, reason: encodeURIComponent('漏算 50%') }).statusCode).toBe(100)
  expect(author<Report>('/report/detail', { id }).data).toMatchObject({ status: -1, complainReason: '漏算 50%' })
  // The high limit keeps the report from slipping to a later page.
  const pending = reviewer<PendingWork>('/user/userManage/tobeOperatedList', { category: '2', limit: '99' }).rows
  expect(pending.map(({ report }) => report?.id)).toContain(id)
  // Turning the appeal down keeps the appraisal as it was, which leaves the sender free to confirm
  // it.
  expect(reviewer('/report/rejectWork', { id, reason: '已计入' }).statusCode).toBe(100)

  const today = dayOf(Date.now())
  // A function, because it has to be summed again after the confirmation.
  const total = () => sum(pointsOf(host.worlds[0]!, { userId: idOf('李思涵'), from: today }))
  const points = total()
  expect(author('/report/confirm', { id }).statusCode).toBe(100)
  // The points arrive only with the confirmation: 3 for the report and 4 for the one standard make
  // 7.
  expect(total()).toBe(points + 7)
  expect([buttons(author), buttons(reviewer)]).toEqual([[], []])
})

test('the figures of a period agree with the tasks behind them', () => {
  const id = 'report-appealed-sender'
  const me = as('陈志远')
  const asked = { reportType: '3', reportId: '' }
  const { summaryData } = me<{ summaryData: Record<string, number> }>('/report/GetTaskSummaryData', asked).data
  // Asks for pages of 5 but compares `total`. As more than 5 tasks are unfinished, a total that
  // merely counted the page would fail here.
  const behind = (summaryType: number) => me('/report/GetSummaryDetail', { ...asked, summaryType, limit: '5' }).total
  expect(summaryData).toMatchObject({ complete: behind(1), noComplete: behind(2), over: behind(3) })
  expect(summaryData.noComplete).toBeGreaterThan(5)
  expect(author('/report/detail', { id }).statusCode).toBe(100) // who leads reads what others write
  expect(as('张伟')('/report/detail', { id }).msg).toBe('您没有查看该汇报的权限')
})

// The last case expects an empty list, not a missing one: `toHaveLength` fails on null.
test.each([
  ['李思涵', 3],
  ['张伟', 2],
  ['田野', 1],
  ['任我行', 0],
])('%s may use %i templates', (name, count) =>
  expect(as(name)<object[]>('/report/template/usingList').data).toHaveLength(count),
)
