/*
 * Plays people with phones against the demo's accounts: signing in, switching company, applying,
 * being let in, leaving, working alone. A phone keeps nothing but its token, from which `placeOf`
 * finds the world and the person for `answerTo`, so what one phone does shows in the next request
 * of another. Applying and being admitted are called directly, without a path; switching, founding
 * and leaving go through theirs. The order of lines within a test matters, since sign-in,
 * switching and admission change the same host.
 */
import { expect, test, vi } from 'vitest'
import type { PendingWork } from '../src/api/user'
import { admit, applications, apply, placeOf, signIn } from './accounts'
import { answerTo } from './areas'
import { association, idOf } from './company'
import { messagesOf } from './messages'
import { settleAll } from './organisation/handOver'
import { templates } from './performance/templates'
import { pointsOf, sum } from './points'
import { inDays, momentOf } from './time'
import { getWorld } from './world'

interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: T[]
  token: string
}
/** The phones of a demo of this test's own: each asks where it is signed in. */
function phones() {
  const demo = getWorld(crypto.randomUUID())
  const { host } = demo
  const accountOf = (phone: string) => host.accounts.find((one) => one.phone === phone)!
  function phoneOf(number: string) {
    // A refused sign-in has null as its data. The phone then holds no token and `place` finds
    // nothing, instead of the test breaking off here.
    let { token } = (signIn(host, accountOf(number)).data ?? {}) as { token: string }
    const place = () => placeOf(host, token)
    return {
      place,
      name: () => place()?.world.company.name,
      ask<T = null>(path: string, data: object = {}) {
        // The place is looked up anew for this request, so a switch, an admission or a dismissal
        // since the last one already counts.
        const answer = answerTo(path, data, { ...place()!, token, files: [], origin: '' }) as Answer<T>
        // Renewing hands out another token, which the phone must go on with; an answer without one
        // leaves the old in use.
        token = answer.token ?? token
        return answer
      },
    }
  }
  function register(phone: string) {
    // The demo tells the code in its message, as the last four characters, and registering sends
    // it back.
    const code = (answerTo('/comm/comm/sendCode', { phone, type: '0' }, call) as Answer<null>).msg.slice(-4)
    answerTo('/user/account/register', { phone, code }, call)
    return phoneOf(phone)
  }
  // For what is asked before anybody has signed in: the token is empty, and the demo's first
  // person merely fills the place that a call must name.
  const call = { world: demo, me: demo.people[0]!, token: '', files: [], origin: '' }
  return { demo, host, accountOf, phoneOf, register }
}
const [HEAD, MEMBER] = ['13800000001', '13800000006']

test('a phone stays in its company, whatever another of the same person does; a new one begins in the last', () => {
  const { demo, phoneOf } = phones()
  const [one, other] = [phoneOf(HEAD), phoneOf(HEAD)]
  one.ask('/user/userManage/switchTeam', { enterpriseId: association.id })
  one.ask('/user/token/refresh')
  // Switching wrote the association into the first phone's token and into the account. The second
  // phone's token still names the demo's company, while the third phone signs in only now and so
  // starts from the account.
  expect([one.name(), other.name(), phoneOf(HEAD).name()]).toEqual([
    association.name,
    demo.company.name,
    association.name,
  ])
})

test('a renewed token says in Beijing time until when it counts', () => {
  // The clock stands still before the world is made, so the times can be compared to the minute.
  // An hour after 23:30 is 00:30 of the next day: the date has to change too.
  vi.useFakeTimers({ now: momentOf('2027-03-01 23:30') })
  const { data } = phones().phoneOf(HEAD).ask<object>('/user/token/refresh')
  expect(data).toMatchObject({ refreshBeforeAt: '2027-03-02 00:30', serverTime: '2027-03-01 23:30' })
  vi.useRealTimers()
})

test('who is let into a second company hears of it, and stays where he is', () => {
  const { demo, host, accountOf, phoneOf } = phones()
  const other = host.worlds.find(({ company }) => company.id === association.id)!
  const member = phoneOf(MEMBER)
  const standing = () => member.ask('/user/team/applyResult').statusCode
  apply(other, accountOf(MEMBER), '李思涵')
  member.ask('/user/team/cancel')
  expect(standing()).toBe(101)
  apply(other, accountOf(MEMBER), '李思涵')
  // `apply` adds at the end of the list, so [0] is his application only as long as nobody else
  // waits at the association.
  admit(other, applications(other)[0]!)
  expect(standing()).toBe(100)
  // He works elsewhere already, so `admit` leaves `account.companyId` alone: neither the phone in
  // use nor a fresh sign-in finds itself in the association.
  expect([member.name(), phoneOf(MEMBER).name()]).toEqual([demo.company.name, demo.company.name])
  expect(messagesOf(demo, member.place()!.me)[0]?.contents).toContain('通过了您的加入申请')
})

test('an application that was decided is neither withdrawn nor reminded of: both say how', () => {
  const { host, accountOf, phoneOf } = phones()
  const other = host.worlds.find(({ company }) => company.id === association.id)!
  const member = phoneOf(MEMBER)
  // `cancel` is asked first. If it took anything away, `noticeOwner` could no longer give the same
  // answer.
  const answers = () => ['cancel', 'noticeOwner'].map((path) => member.ask(`/user/team/${path}`).msg)
  apply(other, accountOf(MEMBER), '李思涵')
  // A refused application stays in the list with its reason, whereas `admit` removes one and
  // remembers the account in `admitted`. Applying again withdraws the refused one, so [0] is then
  // the new one.
  applications(other)[0]!.refusal = '名额已满'
  expect(answers()).toEqual(Array(2).fill('您的申请已被拒绝：名额已满'))
  apply(other, accountOf(MEMBER), '李思涵')
  admit(other, applications(other)[0]!)
  expect(answers()).toEqual(Array(2).fill(`申请已通过，您已加入「${association.name}」`))
})

test('who has left his only company founds another one; his phone in a second company isn’t signed out', () => {
  const { phoneOf, accountOf, host } = phones()
  const [boss, colleague] = [phoneOf('13800000050'), phoneOf('13800000002')] // 林晓雯 is in both companies
  colleague.ask('/user/userManage/switchTeam', { enterpriseId: association.id })
  boss.ask('/user/userManage/dimission', { ids: [idOf('李思涵'), idOf('林晓雯')], remark: '合同到期' })
  expect(colleague.name()).toBe(association.name)
  // With his only record at status -1 he has no place, so `startAnew` lets him wait in the lobby.
  // The sign-in succeeds with 106, for no company and no application; with an application it would
  // be 107.
  expect(signIn(host, accountOf(MEMBER))).toMatchObject({ statusCode: 106 })
  const gone = phoneOf(MEMBER)
  expect(gone.ask('/user/team/create', { trueName: '李思涵', enterName: '晴川咖啡' }).statusCode).toBe(100)
  expect(gone.name()).toBe('晴川咖啡')
})

test('whose resignation nobody can decide on gets his answer at once', () => {
  const { host, accountOf, phoneOf, register } = phones()
  const leave = (phone: ReturnType<typeof phoneOf>) =>
    phone.ask('/user/userManage/dimissionApply', { reason: '再见', workData: '[]' })
  const newcomer = register('13900000001')
  expect(leave(newcomer).msg).toBe('账号已注销')
  // The `!` in `accountOf` checks nothing at run time, so an account that is gone does come back
  // as undefined.
  expect([newcomer.place(), accountOf('13900000001')]).toEqual([undefined, undefined])

  const founder = register('13900000002')
  founder.ask('/user/team/create', { trueName: '林小满', enterName: '晴川咖啡' })
  const founded = founder.place()!.world
  apply(founded, accountOf(MEMBER), '李思涵')
  admit(founded, applications(founded)[0]!)
  expect(leave(founder).msg).toContain('唯一的管理员')
  // A person has the id of his account in whichever company he works, so the same id names him
  // here. With him gone the founder is alone, and the request refused above goes through.
  founder.ask('/user/userManage/dimission', { ids: [idOf('李思涵')], remark: '合同到期' })
  expect(leave(founder).msg).toBe('您已离开团队')
  expect(signIn(host, accountOf('13900000002')).statusCode).toBe(106)
})

test('who is alone judges his own work and has nobody to hand it over to; of two, nobody decides on his own points', () => {
  const { accountOf, phoneOf, register } = phones()
  const founder = register('13900000001')
  founder.ask('/user/team/create', { trueName: '林小满', enterName: '晴川咖啡' })
  const { world, me } = founder.place()!
  const task = { title: '装修', score: '50', exeIds: [me.id], closingTime: inDays(2) }
  const { id } = founder.ask<{ id: string }>('/task/taskInfo/add', task).data
  expect(founder.ask('/task/taskInfo/CompleteInit', { id }).data).toMatchObject({ isNeedJudge: false })
  expect(founder.ask('/task/taskInfo/getDimissionData').data).toMatchObject({ exeTaskList: [], creTaskList: [] })

  apply(world, accountOf(MEMBER), '李思涵')
  admit(world, applications(world)[0]!)
  const member = phoneOf(MEMBER)
  // Admission left his account in the demo's company, where this phone has signed in; without the
  // switch his request for points would land there.
  member.ask('/user/userManage/switchTeam', { enterpriseId: world.company.id })
  const points = { userIds: [idOf('李思涵')], type: '1', score: '10', detail: '开业' }
  const waiting = (phone: typeof founder) => phone.ask<{ pendding: number }>('/score/apply/count').data.pendding
  for (const phone of [founder, member]) phone.ask('/score/apply/add', points)
  // Both requests are about the member. For his own, the founder is free to decide. For the
  // founder's, both are concerned and nobody else is there, so `barredFrom` bars only the member,
  // and the founder decides again: 2 and 0.
  expect([waiting(founder), waiting(member)]).toEqual([2, 0])
})

test('who is alone gets his points and his leave at once; what he writes and reviews is read by who comes first', () => {
  const { demo, accountOf, phoneOf, register } = phones()
  const founder = register('13900000001')
  founder.ask('/user/team/create', { trueName: '林小满', enterName: '晴川咖啡' })
  const { world, me } = founder.place()!
  // A copy, so that a change to it in the founded company can't reach the demo's own template.
  templates(world).push(structuredClone(templates(demo)[0]!))
  const review = { name: '', templateId: templates(world)[0]!.id, employeeIds: [me.id] }
  // Seven days from the given one: 1 to 7 and later 11 to 17, so the two leaves don't overlap.
  const goAway = (day: number) => {
    const days = { startDate: inDays(day, '09:00'), endDate: inDays(day + 6) }
    return founder.ask('/user/nonWorking/apply', { type: '2', ...days, reason: '旅行' }).msg
  }
  expect(goAway(1)).toBe('申请已通过')
  founder.ask('/score/apply/add', { userIds: [me.id], type: '1', score: '10', detail: '开业' })
  // Who applies for himself needn't confirm: `go` sets the status to 2, where `counts` holds and
  // `settle` writes the 10 points into the ledger.
  expect(sum(pointsOf(world))).toBe(10)
  founder.ask('/performance/assessment/create', { ...review, planStartTime: inDays(0), planEndTime: inDays(9) })
  const [daily] = founder.ask<{ id: string }[]>('/report/template/usingList').data
  expect(founder.ask('/report/send', { templateId: daily!.id }).msg).toBe('提交成功')
  const waiting = (phone: typeof founder) =>
    phone.ask<PendingWork>('/user/userManage/tobeOperatedList', { category: '0', limit: '99' }).rows
  // The default keeps an empty list from throwing here; the name expected next then fails instead.
  const [{ operateId: assessmentId, fromUser } = { operateId: '', fromUser: null }] = waiting(founder)
  expect(fromUser?.name).toBe('林小满')
  apply(world, accountOf(MEMBER), '李思涵')
  admit(world, applications(world)[0]!)
  settleAll(world)
  const member = phoneOf(MEMBER)
  member.ask('/user/userManage/switchTeam', { enterpriseId: world.company.id })
  founder.ask('/performance/assessment/submit', { assessmentId, nodeType: 'self', summary: '开业顺利' })
  expect(new Set(waiting(member).map(({ type }) => type))).toEqual(new Set([1, 12]))
  for (const { contents } of messagesOf(world, member.place()!.me)) expect(contents).toMatch(/^<b>.+<\/b>/)

  expect(goAway(11)).toContain('请等待审批')
  founder.ask('/user/userManage/dimission', { ids: [idOf('李思涵')], remark: '合同到期' })
  const leaves = founder.ask<{ statusStr: string }[]>('/user/nonWorking/list', { type: '1' }).data
  // The second leave had to wait while a colleague was there to approve it. His dismissal leaves
  // the founder alone again, and that decides it.
  expect(leaves.map(({ statusStr }) => statusStr)).toEqual(['已通过', '已通过'])
})
