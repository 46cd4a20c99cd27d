/*
 * Follows applications for points through the demo's paths, from the request to the ledger and the
 * figures drawn from it. `ask` acts as whoever is named, without sign-in or token. The tests share
 * one world, and what one leaves behind is there for the next, so they look for an id or compare
 * with the score before.
 */
import { expect, test } from 'vitest'
import type { BoardData, ContributionRecord, TrendPoint, WeekSummary } from '../../src/api/contribution'
import type { UserRecord } from '../../src/api/user'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { dayOf } from '../time'
import { getWorld } from '../world'

const world = getWorld('applications')
interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: ContributionRecord[]
}
function ask<T = null>(name: string, path: string, data: object = {}) {
  const me = world.people.find(({ id }) => id === idOf(name))!
  return answerTo(path, data, { world, me, token: '', files: [], origin: '' }) as Answer<T>
}
const apply = (score: string, standard = 'standard-1') =>
  ask('李思涵', '/score/apply/add', { type: '0', userIds: [idOf('张伟')], standardList: [{ id: standard, score }] })

// Scores arrive as texts. 0 and 11 lie just outside the range, 无 is no number, and 10 is the upper
// end that still passes.
test.each([
  ['0', 101],
  ['11', 101],
  ['无', 101],
  ['10', 100],
])('%s points by a standard of 1 to 10 are answered with %i', (score, code) => {
  expect(apply(score).statusCode).toBe(code)
})

test('an application that waits can be taken back by its applicant alone, and waits for the examiner alone', () => {
  apply('3')
  // `newApplication` puts a new one at the front, so the first entry is the one just made.
  const [{ id }] = ask<[{ id: string }]>('李思涵', '/score/apply/myList').data
  const waits = (name: string) =>
    ask<{ id: string }[]>(name, '/score/apply/pendingList', { limit: '99' }).data.some((one) => one.id === id)
  expect(['李思涵', '张伟', '王建国'].filter(waits)).toEqual(['王建国'])
  const take = (name: string) => ask(name, '/score/apply/Delete', { id }).statusCode
  // Evaluated from left to right: the examiner's attempt is refused, the applicant's removes the
  // record, and only then is the examiner's list read again.
  expect([take('王建国'), take('李思涵'), waits('王建国')]).toEqual([101, 100, false])
})

test('an application takes its steps by the hands of those concerned, and then counts everywhere alike', () => {
  apply('7')
  const [{ id }] = ask<[{ id: string }]>('李思涵', '/score/apply/myList').data
  const step = (name: string, path: string) => ask(name, `/score/apply/${path}`, { id, reason: '理由' }).statusCode
  expect(step('李思涵', 'audit')).toBe(101)
  expect(step('王建国', 'audit')).toBe(100)
  expect(step('王建国', 'audit')).toBe(101)
  expect(step('张伟', 'complain')).toBe(100)
  // Read just before `force`: an application that is passed or appealed doesn't count yet, so the
  // 7 points must appear between the two readings.
  const before = ask<UserRecord>('张伟', '/user/userManage/getProfile').data.score
  expect(step('王建国', 'force')).toBe(100)

  const { score, weekScore } = ask<UserRecord>('张伟', '/user/userManage/getProfile').data
  expect(score).toBeCloseTo(before + 7)
  const { weekAdd, weekReduce } = ask<WeekSummary>('张伟', '/score/myScore/getScoreData').data
  expect(weekAdd - weekReduce).toBeCloseTo(weekScore!)
  const [latest] = ask('张伟', '/score/scoringDetail/getList').rows
  expect(latest).toMatchObject({ score: 7, afterScore: score })
  const day = dayOf(Date.now())
  // The range begins long before the first record, so its total has to equal the whole score.
  const { itemList } = ask<BoardData>('张伟', '/score/score/boardData', { dt: '2000-01-01', dt1: day }).data
  expect(itemList[0]).toEqual({ name: '总贡献', value: score })
  const { sRecordList } = ask<{ sRecordList: TrendPoint[] }>('张伟', '/score/myScore/getScoreByTime', { val: '0' }).data
  expect(sRecordList.reduce((sum, { sumScore }) => sum + sumScore, 0)).toBeCloseTo(score)
})
