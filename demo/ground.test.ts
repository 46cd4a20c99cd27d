/*
 * Tests the rules that the demo's areas share: one handler for each path, one owner for each
 * record name, harmless form keys, points, membership of companies, staff lists and the separation
 * of visitors. Worlds are fetched by name, and the same name leads to the same records again, so
 * the tests use different names to keep out of each other's way. Where a test needs the answer to
 * a request, it goes through `answerTo` with a person's place, as built in `ask`.
 */
import { expect, test, vi } from 'vitest'
import type { UserRecord } from '../src/api/user'
import { addAccount, placesOf, signIn } from './accounts'
import { type Area, area, type Call } from './answer'
import { answerTo, handlersOf } from './areas'
import { idOf } from './company'
import { readForm } from './form'
import { staffOf } from './people'
import { givePoints, pointsOf, sum, takePoints } from './points'
import { dayNumber, dayOf, startOf } from './time'
import { getWorld } from './world'

interface Answer<T> {
  statusCode: number
  data: T
  total: number
}
/** What the service answers somebody where he or she works now. */
function ask<T>(account: string, path: string, data: object = {}) {
  // Looked up anew for each call, so that after founding or switching a company the next call acts
  // in the new one.
  const [place] = placesOf(getWorld('ground').host, account)
  // `satisfies` checks what is sent; the type of the answer is only asserted, so a wrong `T` shows
  // up in the expectations at best.
  return answerTo(path, data, { ...place!, token: '', files: [], origin: '' } satisfies Call) as Answer<T>
}

test('two areas that answer the same path are both named', () => {
  const areas = (...paths: string[]) =>
    paths.map((path, at): [string, ReturnType<typeof area>] => [`${at}.ts`, area({ [path]: () => 1 })])
  // The areas are named by position, 0.ts, 1.ts and so on, which is how the message below can be
  // foretold.
  expect(handlersOf(areas('/a/b', '/a/c')).size).toBe(2)
  // `/A/B` differs from `/a/b` in case alone and still clashes. The message quotes the later
  // spelling.
  expect(() => handlersOf(areas('/a/b', '/a/c', '/A/B'))).toThrow('/A/B is answered by both 0.ts and 2.ts')
})

test('nothing is kept under a name that another file uses too', () => {
  const files = import.meta.glob<string>('./**/*.ts', { query: '?raw', import: 'default', eager: true })
  // Takes the name from lines such as `export const leaves = records('leaves', ...`. The part
  // before the equals sign may hold no slash or asterisk, which passes over comments, and type
  // arguments may stand before the bracket.
  const names = Object.values(files).flatMap((text) =>
    [...text.matchAll(/^[^/*]+ = (?:records|kept|keptByHost)\b[^(]*\(\s*'(\w+)'/gm)].map(([, name]) => name),
  )
  // Without this, a pattern that no longer matches the sources would find no names and let the
  // next check pass.
  expect(names.length).toBeGreaterThan(50)
  // Keeps a name that has occurred before: of a, b, a the last one remains, since its first index
  // is 0 and its own is 2.
  expect(names.filter((name, at) => names.indexOf(name) < at)).toEqual([])
})

test('no key of a form reaches what all objects share', () => {
  // Followed blindly, the first two keys would lead to `Object.prototype` and set `admin` there.
  const form = readForm('__proto__[admin]=1&constructor[prototype][admin]=1&ids[0]=a&ids[1]=b&person[name]=c')
  // A new object inherits from `Object.prototype`, so a stray `admin` would be visible here.
  expect({}).not.toHaveProperty('admin')
  expect(form).toMatchObject({ ids: ['a', 'b'], person: { name: 'c' } })
})

test('points are summed by person and day, and what a record brought can be taken back', () => {
  const world = getWorld('points')
  const userId = idOf('李思涵')
  const today = dayOf(Date.now())
  const total = () => sum(pointsOf(world, { userId }))
  // The person may have points already, so only the difference counts.
  const before = total()
  const given = { userId, kind: 'task', reason: '', recordId: 'task-1' } as const
  // In floating point 0.1 + 0.2 is 0.30000000000000004, so the exact 0.3 expected below needs a
  // rounded sum. The addition to `before` isn't rounded, hence `toBeCloseTo` there.
  givePoints(world, { ...given, score: 0.1 })
  givePoints(world, { ...given, score: 0.2 })
  givePoints(world, { ...given, score: 50, recordId: 'task-2', userId: idOf('张伟') })
  expect(total()).toBeCloseTo(before + 0.3, 2)
  expect(sum(pointsOf(world, { userId, from: today, to: today }))).toBe(0.3)
  // Takes back both entries of this record at once.
  takePoints(world, 'task-1')
  expect(total()).toBe(before)
  const yesterday = dayOf(startOf(dayNumber(Date.now()) - 1))
  // Each call opens a world of its own under a random name, so equality shows that the points of a
  // past day don't depend on chance.
  const ofDay = () => pointsOf(getWorld(crypto.randomUUID()), { from: yesterday, to: yesterday })
  expect(ofDay()).toEqual(ofDay())
})

test('who founds a company is alone in it, its administrator, and unchanged elsewhere', () => {
  const { host } = getWorld('ground')
  const [founder, member] = [addAccount(host, '13900000001'), idOf('张伟')]
  expect(signIn(host, founder).statusCode).toBe(106)
  // Once with an account that is new, once with a member of an existing company: both must end up
  // as administrators of what they founded.
  for (const [id, enterName] of [
    [founder.id, '晴川咖啡'],
    [member, '城南书店'],
  ] as const) {
    expect(ask(id, '/user/team/create', { trueName: '林小满', enterName }).statusCode).toBe(100)
    const { enterprise, dataPermission } = ask<UserRecord>(id, '/user/userManage/getProfile').data
    expect(enterprise).toBe(enterName)
    expect(dataPermission).toContainEqual({ name: 'Console_Operate_Admin', value: 2 })
    // `toMatchObject` also compares the length of lists, so this allows one group with one person
    // in it.
    expect(ask(id, '/enterprise/member/list', { groupBy: '1' }).data).toMatchObject([{ userList: [{ id }] }])
    for (const list of ['task/taskInfo/list', 'score/standard/list', 'project/list'])
      expect(ask(id, `/${list}`, { planStatus: '2' }).total).toBe(0)
  }
  const [{ id: enterpriseId }] = ask<[{ id: string }]>(member, '/user/userManage/getTeamList').data
  // Back in the earlier company, the name given when founding must not have replaced the old one,
  // nor may the administrator's rights have come along.
  ask(member, '/user/userManage/switchTeam', { enterpriseId })
  expect(ask<UserRecord>(member, '/user/userManage/getProfile').data).toMatchObject({
    trueName: '张伟',
    depList: [{ id: 4, name: '前端组' }],
    isManager: false,
  })
})

/** Every record that can be reached from one, except frozen ones and the bytes of files, which are only replaced. */
function within(value: unknown, found = new Set<unknown>()) {
  // `found` is the result and also ends the walk where records refer to each other in a circle.
  if (typeof value !== 'object' || !value || found.has(value)) return found
  if (ArrayBuffer.isView(value) || Object.isFrozen(value)) return found
  found.add(value)
  // Only the values of a map are followed, not its keys.
  const parts = value instanceof Map || value instanceof Set ? [...value.values()] : Object.values(value)
  for (const part of parts) within(part, found)
  return found
}

test('what a visitor changes, no other visitor finds changed', () => {
  vi.spyOn(console, 'warn').mockReturnValue() // where the demo shows crash reports
  const files = import.meta.glob<Area>('./{areas,later}/*.ts', { import: 'default', eager: true })
  const paths = Object.values(files).flatMap(({ handlers }) => Object.keys(handlers))
  // Both visitors are the same person and ask the same paths, so that equal sets of records come
  // into being in two hosts.
  const [one, other] = ['one', 'other'].map((name) => {
    const { host } = getWorld(name)
    const [place] = placesOf(host, idOf('陈志远'))
    // Each area makes its records when it is first asked; what it then misses in an empty form doesn't matter here.
    for (const path of paths) {
      try {
        // A handler can fail at once or by a rejected promise; the `try` catches the first, the
        // `catch` here the second. Nothing is awaited.
        Promise.resolve(answerTo(path, {}, { ...place!, token: '', files: [], origin: '' })).catch(() => {})
      } catch {}
    }
    return within(host)
  })
  // Too small a set would mean that the walk missed the records, and the comparison below would
  // prove nothing.
  expect(one!.size).toBeGreaterThan(10000)
  // Compares by identity: equal contents are fine, but one object found in both hosts would carry
  // changes across.
  expect([...one!].filter((value) => other!.has(value))).toEqual([])
}, 30000)

test('departments hold those below them; who is frozen is found nowhere and can’t sign in', () => {
  const world = getWorld('staff')
  // Takes the department as text or as a number; both are tried below.
  const names = (department: unknown) => staffOf(world, department).map(({ name }) => name)
  expect(names('3')).toEqual(expect.arrayContaining(['王建国', '李思涵', '梁静']))
  const person = world.people.find(({ name }) => name === '梁静')!
  person.status = 2
  expect(names(3)).not.toContain('梁静')
  expect(signIn(world.host, person.account)).toMatchObject({ statusCode: 101, data: null })
})
