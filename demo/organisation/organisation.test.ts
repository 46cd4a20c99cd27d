/*
 * Checks how members and departments are managed, by sending requests as named people and reading
 * the answers. The cases cover refusals, leaving, freezing, joining, moving and the figures of the
 * past. Each test names a company of its own, and getWorld with the same name gives access to the
 * same world behind the answers. Many tests read a state, act, and read it again, so the order of
 * their lines matters.
 */
import { expect, test, vi } from 'vitest'
import type { JoinApplication } from '../../src/api/memberApplication'
import type { MemberRecord } from '../../src/api/organisation'
import type { HandOver } from '../../src/api/user'
import { addAccount, decideDue, placesOf, signIn } from '../accounts'
import { answerTo } from '../areas'
import { departmentIdOf, idOf } from '../company'
import { messagesOf } from '../messages'
import { DAY, dayOf } from '../time'
import { getWorld } from '../world'

/**
 * In these tests 100 means that the request succeeded and 101 mostly that it was refused, with the
 * reason in msg. Signing in and asking for the result of an application have further codes.
 */
interface Answer<T> {
  statusCode: number
  msg: string
  data: T
}
/** What the service answers somebody, by name or id, in a company of this test's own. */
const companyOf = (test: string) => {
  const { host } = getWorld(test)
  return <T = unknown>(name: string, path: string, data: object = {}) => {
    // Names of the demo people are turned into ids; anything else, such as newcomer-1 or late, is
    // taken as an id already. The place is looked up anew for each request, so a change of
    // membership counts from the next one on.
    const [place] = placesOf(host, idOf(name) || name)
    return answerTo(path, data, { ...place!, token: '', files: [], origin: '' }) as Answer<T>
  }
}
const RESEARCH = departmentIdOf('研发中心')
/**
 * The fields an edit needs in any case; the tests add a parent and whatever they change.
 */
const edit = { depId: String(RESEARCH), name: '研发中心' }

// The rows share one company, which works because a refused request leaves nothing changed for the
// next. Two of them try to hang a department below itself, once directly and once through its own
// subdepartment.
test.each([
  ['李思涵', '/enterprise/department/getTreeList', { id: '0' }, '您不是管理员'],
  ['陈志远', '/enterprise/department/edit', { ...edit, parentId: String(RESEARCH) }, '自身或其下级'],
  ['陈志远', '/enterprise/department/edit', { ...edit, parentId: String(departmentIdOf('前端组')) }, '自身或其下级'],
  ['陈志远', '/enterprise/department/delete', { id: String(RESEARCH) }, '还有子部门'],
  ['陈志远', '/enterprise/department/delete', { id: String(departmentIdOf('前端组')) }, '还有成员'],
  ['陈志远', '/user/userManage/freeze', { id: idOf('陈志远') }, '不能对自己'],
])('%s is refused %s %j', (name, path, data, why) => {
  expect(companyOf('refusals')(name, path, data)).toMatchObject({ statusCode: 101, msg: expect.stringContaining(why) })
})

// The receivers are named in the order tasks, checks, notes. For 谢雨欣 the list is 宋佳 唐诗韵 宋佳, so her
// notes go to the third name; for 孙立军 the running tasks go to the first, 马超群.
test.each([
  ['谢雨欣', 'dimission-1', 'noteList', '宋佳'],
  ['孙立军', 'dimission-2', 'exeTaskList', '马超群'],
] as const)('%s leaves, and what he or she held belongs to who was named', (name, id, list, receiver) => {
  const ask = companyOf(`${name} leaves`)
  const held = (who: string) => ask<HandOver>(who, '/task/taskInfo/getDimissionData').data[list]
  // Must not be empty, or the comparisons below would hold without anything being handed over.
  const own = held(name)
  expect(own).not.toEqual([])
  const before = held(receiver)
  expect(ask('陈志远', '/user/userManage/dimissionApplyPass', { id, remark: '交接清楚' }).statusCode).toBe(100)
  // The length shows that nothing was lost or doubled, the next line that the very same rows
  // arrived.
  expect(held(receiver)).toHaveLength(before.length + own.length)
  expect(held(receiver)).toEqual(expect.arrayContaining(own))
  // Whoever has left can't be dismissed a second time, nor sign in again.
  expect(ask('陈志远', '/user/userManage/dimission', { ids: [idOf(name)], remark: '再次' }).statusCode).toBe(101)
  const { host } = getWorld(`${name} leaves`)
  expect(signIn(host, host.accounts.find((one) => one.id === idOf(name))!).statusCode).not.toBe(100)
})

test('who is frozen is shut out until unfrozen', () => {
  const ask = companyOf('freezing')
  const { host } = getWorld('freezing')
  // The same request freezes and unfreezes, depending on the present state, so the second call
  // below lets him in again.
  const freeze = () => ask('陈志远', '/user/userManage/freeze', { id: idOf('刘洋') })
  const comesIn = () => placesOf(host, idOf('刘洋')).length > 0
  freeze()
  expect(comesIn()).toBe(false)
  // Being shut out doesn't hide the member: administrators still get the record, now with status
  // 2.
  const card = ask<MemberRecord>('陈志远', '/user/userManage/getUserInfo', { memberId: idOf('刘洋') })
  expect(card.data).toMatchObject({ status: 2, trueName: '刘洋' })
  freeze()
  expect(comesIn()).toBe(true)
})

test('an invitation leads into its department, once an administrator agrees', () => {
  const ask = companyOf('inviting')
  const { host, company } = getWorld('inviting')
  const place = { company: company.id, department: String(departmentIdOf('前端组')) }
  // The name and phone in the form say who applies, not the person sending the request.
  ask('陈志远', '/comm/comm/join', { ...place, name: '白露', phone: '13711112222' })
  const { rows } = ask('陈志远', '/user/userManage/tempUserList') as unknown as { rows: JoinApplication[] }
  const application = rows.find(({ trueName }) => trueName === '白露')!
  // Until somebody agrees, the applicant's first place is not in this company. Without this check,
  // the test would also pass if joining needed no consent.
  expect(placesOf(host, application.userId)[0]?.world.company.id).not.toBe(company.id)
  // The ids travel as JSON text within the data, not as a list.
  ask('陈志远', '/user/userManage/tempUserPass', { ids: JSON.stringify([application.id]) })
  expect(placesOf(host, application.userId)[0]).toMatchObject({
    world: { company },
    me: { name: '白露', departmentIds: [departmentIdOf('前端组')] },
  })
})

test('who is rejected reads the reason', () => {
  const ask = companyOf('rejecting')
  const reason = '岗位已招满'
  ask('陈志远', '/user/userManage/tempUserNoPass', { ids: '["application-1"]', reason })
  // The applicant is no demo person and is therefore addressed by id.
  expect(ask('newcomer-1', '/user/team/applyResult')).toMatchObject({ statusCode: 102, data: { reason } })
})

test.each(['freeze', 'dimission'])('%s changes no figure of the past, and open work stays in sight', (path) => {
  const ask = companyOf(`figures ${path}`)
  const department = String(departmentIdOf('前端组'))
  // The period ends yesterday, so what the request itself causes today lies outside it. These
  // queries write dates with slashes, hence the replacement.
  const days = { startTime: '2020/01/01', endTime: dayOf(Date.now() - DAY).replaceAll('-', '/') }
  const whose = { userId: '', depId: department, ...days }
  // A function, because the same four queries run once before and once after the change.
  const figures = () => [
    ask<{ complete: number }>('陈志远', '/statistics/task/depData', { ...whose, type: 'count' }).data.complete,
    ask('陈志远', '/statistics/score/depData', { ...whose, type: 'count' }).data,
    ask('陈志远', '/rank/personTotalRank', days).data,
    ask('陈志远', '/rank/depTotalRank', days).data,
  ]
  // Gives the number of tasks in each column of the board, so a task that changed columns would
  // show as well.
  const open = () =>
    ask<{ taskList: { id: string }[] }[]>('陈志远', '/task/board/query', {
      ...{ queryType: '1', depId: department, timeFilter: '0', order: '0' },
    }).data.flatMap(({ taskList }) => taskList.length)
  const [before, tasks] = [figures(), open()]
  // Freezing takes a single id, dismissing a list of ids and a remark.
  const given = path === 'freeze' ? { id: idOf('李思涵') } : { ids: [idOf('李思涵')], remark: '合同到期' }
  expect(ask('陈志远', `/user/userManage/${path}`, given).statusCode).toBe(100)
  expect(figures()).toEqual(before)
  if (path === 'freeze') expect(open()).toEqual(tasks) // a leaver's are with colleagues by now
})

test('a manager who moves manages the old department no longer, whatever is edited there later', () => {
  const ask = companyOf('moving')
  // He manages 研发中心 and goes to 市场部 alone, so move has to clear him as manager of the department
  // he is no longer in.
  const departments = JSON.stringify([String(departmentIdOf('市场部'))])
  ask('陈志远', '/user/userManage/singleEdit', { id: idOf('王建国'), type: '1', content: departments })
  const shown = ask<{ managerId: string }>('陈志远', '/enterprise/department/getInfo', { id: edit.depId }).data
  expect(shown.managerId).toBe('')
  // Sends back the manager exactly as it was read, now an empty id within a list. The edit must
  // accept that and not bring the old manager back.
  const changed = { ...edit, name: '技术中心', parentId: '1', managerId: [shown.managerId] }
  expect(ask('陈志远', '/enterprise/department/edit', changed).statusCode).toBe(100)
  const card = ask<MemberRecord>('陈志远', '/user/userManage/getUserInfo', { memberId: idOf('王建国') }).data
  expect(card).toMatchObject({ depName: '市场部', isManager: false })
})

test('an administrator who is signed in decides on newcomers and is reminded; else the company does', () => {
  // Time stands still from here on and moves only through minutes, so the waiting takes no real
  // time.
  vi.useFakeTimers({ now: Date.now() })
  const ask = companyOf('newcomers')
  const world = getWorld('newcomers')
  const account = addAccount(world.host, '13712345678', { id: 'late', name: '白露' })
  const result = () => ask('late', '/user/team/applyResult').statusCode
  // Advancing the clock decides nothing by itself, so decideDue is called each time. With a count
  // of 0 it runs at the same moment as before.
  const minutes = (count: number) => {
    vi.advanceTimersByTime(count * 60000)
    decideDue(world)
  }
  signIn(world.host, world.host.accounts[0]!)
  ask('late', '/user/team/join', { trueName: '白露', enterName: world.company.name })
  ask('late', '/user/team/noticeOwner')
  expect(messagesOf(world, world.people[0]!)[0]?.contents).toContain('白露')
  // Five minutes pass while an administrator is signed in, and the application is still open:
  // signing in gives 107 and the result 101.
  minutes(5)
  expect([signIn(world.host, account).statusCode, result()]).toEqual([107, 101])
  // Without tokens nobody is signed in any more. The next run decides at once, with no further
  // minute passing, and the result becomes 100.
  world.host.tokens.clear()
  minutes(0)
  expect(result()).toBe(100)
  // Gives the real clock back to whatever runs after this test.
  vi.useRealTimers()
})
