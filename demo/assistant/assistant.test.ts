/*
 * Plays the assistant through its routes, as a client would: a question goes out as a stream, and
 * the session's detail, log and result are then compared with it. Each test starts from its own
 * company and session, so none sees what another has asked or created. Status codes tell success
 * from refusal, and whatever a confirmed card causes is polled for, since it happens a little
 * later.
 */
import { expect, test } from 'vitest'
import type { ReplayItem } from '../../src/api/chatAI'
import type { SessionEvent } from '../../src/api/chatParts'
import { company } from '../played'

/**
 * HEAD owns each session, MEMBER is the outsider who must not get at it.
 */
const [HEAD, MEMBER] = ['陈志远', '张伟'] as const

function assistant() {
  const played = company()
  const { ask } = played
  const { sessionId } = ask<{ sessionId: string }>(HEAD, '/chatAI/session/add').data
  const detail = (name: string = HEAD) =>
    ask<{ records: ReplayItem[]; name: string }>(name, '/chatAI/session/detail', { sessionId })
  const events = () =>
    ask<{ events: SessionEvent[] }>(HEAD, '/chatAI/realtimePull', { sessionId, cursor: 0, take: 500 }).data.events
  return {
    ...played,
    sessionId,
    detail,
    events,
    /** What its stream says, whole. */
    async say(question: string) {
      // The other routes give parsed data, this one a Response, hence the cast.
      const answer = ask(HEAD, '/chatAI/stream', { question, sessionId }) as unknown as Response
      // Resolves when the stream has ended, so after say the answer is complete.
      const text = await answer.text()
      // Each frame is one line, and slice(6) cuts off "data: " before its JSON.
      return text.match(/^data: .*$/gm)!.map((line) => JSON.parse(line.slice(6)))
    },
  }
}

test('stream, result, log and replay tell of the same answer, and its asker alone hears of it', async () => {
  const { ask, say, detail, events } = assistant()
  const frames = await say('你会什么')
  const { requestId } = frames[0]
  const streamed = frames.map(({ payload }) => payload?.textDelta ?? '').join('')
  // The last upsert counts, as it has to hold the whole text and not a piece.
  const logged = events().findLast(({ eventName }) => eventName === 'part.upsert')?.payload.part?.text
  const result = ask<{ answer: string }>(HEAD, '/chatAI/result', { requestId })
  const { records, name } = detail().data
  expect([logged, result.data.answer, records[0]?.message?.answer]).toEqual([streamed, streamed, streamed])
  // The session has taken its name from the first question.
  expect([result.statusCode, name]).toEqual([100, '你会什么'])
  expect([detail(MEMBER).statusCode, ask(MEMBER, '/chatAI/result', { requestId }).statusCode]).toEqual([102, 101])
})

test('an answer goes on without readers until it is stopped', async () => {
  const { ask, say, detail } = assistant()
  // Not awaited, because the answer has to be still running for the next steps.
  const reading = say('写一篇长文')
  const id = () => detail().data.records[0]!.requestId!
  const status = () => ask(HEAD, '/chatAI/result', { requestId: id() }).statusCode
  // 103 is what a running answer gives, so this must come before the stop.
  expect(status()).toBe(103)
  ask(HEAD, '/chatAI/stop', { requestId: id() })
  // Can be awaited only now: the stop is what ends the stream early.
  const last = (await reading).at(-1)
  expect([status(), last.payload.messageStatus]).toEqual([100, -2])
})

// Pairs of a question and what its answer must match. Where two wordings are allowed, the test
// holds whether or not the sample company has such tasks.
test.each([
  ['给张伟派一个核对合同的任务', /「核对合同」，由 \*\*张伟/],
  ['派一个任务：甲', /「甲」，由 \*\*陈志远/],
  ['给王建国派个任务，核对合同', /「核对合同」，由 \*\*王建国/],
  ['给张伟和李思涵派一个任务：核对合同', /只能由一位同事负责/],
  ['给王不在派一个任务：核对合同', /没有您说的这位/],
  ['给张伟派一个任务', /请同时说明任务的内容/],
  ['张伟的任务有哪些', /^(张伟有|没有查到张伟)/],
  ['王不在的任务有哪些', /没有您说的这位/],
  ['查我待操作的任务', /^您现在/],
  ['分析张伟的贡献', /只能查询您本人/],
  ['张伟派给我的任务有哪些', /^(张伟有|没有查到张伟)/],
  ['把核对合同任务的截止时间改到周五', /不能改动已有的内容/],
])('%s: it does that, or says that it can’t', async (question, answer) => {
  const { say, detail } = assistant()
  await say(question)
  expect(detail().data.records[0]?.message?.answer).toMatch(answer)
})

test.each([
  ['记一个便签：预订会议室', '/note/note/searchList', { keyWord: '预订会议室' }],
  ['创建一个目标：签下三家新客户', '/objective/list', { group: 2, key: '签下三家新客户' }],
])('%s: it is there once its asker has agreed', async (question, path, search) => {
  const { ask, say, detail } = assistant()
  await say(question)
  // Compared before and after, so samples that match the search as well do no harm.
  const found = () => ask<object[]>(HEAD, path, { ...search, pageIndex: 1 }).data.length
  const before = found()
  ask(HEAD, '/chatAI/approval/confirm', { token: detail().data.records[0]!.message!.parts!.at(-1)!.token })
  await expect.poll(found).toBe(before + 1)
})

test('what is proposed happens once, to its asker alone, and by the rules of its area', async () => {
  const { ask, say, detail, told } = assistant()
  await say('给张伟派一个任务：核对合同')
  const parts = () => detail().data.records[0]!.message!.parts!
  const { token } = parts().find(({ type }) => type === 'approval_card')!
  const confirm = (name: string) => ask(name, '/chatAI/approval/confirm', { token }).statusCode
  // The second consent is still accepted, as the card waits until its proposal is carried out half
  // a second later.
  expect([confirm(MEMBER), confirm(HEAD), confirm(HEAD)]).toEqual([101, 100, 100])
  await expect.poll(() => parts().at(-1)?.results?.[0]?.status).toBe('success')
  // Two consents, yet one message: the work was done once.
  expect(told(MEMBER).filter((text) => text.includes('核对合同'))).toHaveLength(1)
  // By now the card is settled and its token unknown.
  expect(confirm(HEAD)).toBe(101)
})
