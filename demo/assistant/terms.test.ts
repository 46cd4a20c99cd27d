/*
 * Checks that a task asked for in plain words becomes a card with the right name, deadline, points
 * and checker, or a refusal that gives its reason and proposes nothing. The cases all go through
 * propose under a fixed clock, because days such as 周五 are reckoned from today.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { company } from '../played'
import { momentOf } from '../time'
import { proposeTask } from './proposals'

// From here 周五 is 5 March, 周一 has passed and means 8 March, and 2月1日 falls into 2028.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2027-03-03 10:00') })) // a Wednesday
afterEach(() => vi.useRealTimers())

function propose(question: string) {
  const { world } = company()
  const me = world.people.find((one) => one.name === '陈志远')!
  return proposeTask({ world, me, token: '', files: [], origin: '' }, question)
}

/**
 * The executor is the same in all accepted cases. The checker is the asker unless the question
 * names another.
 */
const WHO = '由张伟负责，审核人：'
test.each<[question: string, name: string, dueAt: string, score: number, checker: string]>([
  ['给张伟派一个任务：核对合同', '核对合同', '2027-03-06 18:00', 5, '陈志远'],
  ['给张伟派一个任务：核对合同，周五前完成，8点贡献，由王建国审核', '核对合同', '2027-03-05 18:00', 8, '王建国'],
  ['给张伟派一个任务：周一下午3点前核对合同', '核对合同', '2027-03-08 15:00', 5, '陈志远'],
  ['给张伟派一个任务：准备周五的会议，三天内，贡献点12', '准备周五的会议', '2027-03-06 18:00', 12, '陈志远'],
  ['给张伟派个任务，核对合同，截止时间：2月1日', '核对合同', '2028-02-01 18:00', 5, '陈志远'],
  ['派一个任务：核对合同，由张伟负责，周五前交，8分', '核对合同', '2027-03-05 18:00', 8, '陈志远'],
  ['给张伟派一个统计贡献点的任务', '统计贡献点', '2027-03-06 18:00', 5, '陈志远'],
])('%s: the card says so', (question, name, dueAt, score, checker) => {
  const { proposal, text } = propose(question)
  expect(text).toContain('请核对后确认')
  expect(JSON.parse((proposal!.card.items!.at(-1) as { value: string }).value)).toMatchObject({
    ...{ name, dueAt, score },
    remark: WHO + checker,
  })
})

test.each([
  ['给张伟派一个任务：核对合同，等客户回来前完成', '我没有看懂「等客户回来前完成」'],
  ['给张伟派一个任务：核对合同，贡献点多给一些', '我没有看懂「贡献点多给一些」'],
  ['给张伟派一个任务：核对合同，今天9点前完成', '2027-03-03 09:00 已经过去'],
  ['给张伟派一个任务：核对合同，请王不在审核', '公司里没有「王不在」'],
])('%s: it says that it can’t', (question, why) => {
  const { proposal, text } = propose(question)
  expect([text.slice(0, why.length), proposal]).toEqual([why, undefined])
})
