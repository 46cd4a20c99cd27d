/*
 * Tests the form from filling to sending, mostly through plain functions and without rendering a
 * page. formOf supplies a form that passes the checks of an ordinary task, and the cases change
 * just what they are about. Two tables run problemOf and bodyOf over the kinds of task. The later
 * tests replace the service, the action sheet and the clock to control when answers arrive and
 * what time it is.
 */
import { expect, test, vi } from 'vitest'
import type { TaskDefaults } from '@/api/task'
import { newRule } from '@/components/task/recurrence'
import { sheets } from '@/platform/dialogs'
import { fakeService, lateAnswer } from '../../../tests/service'
import { bodyOf } from './body'
import { problemOf } from './checks'
import { editTime, setTime } from './edits'
import { kindOf, type TaskForm, useForm } from './form'
import { textsOf } from './opening'
import { keepMembers } from './project'

const person = (id: string) => ({ id, name: id, img: '' })
const project = { id: 'project-1', title: '智慧园区', groupId: '', groupName: '' }
const items = (...names: string[]) => names.map((name) => ({ name }))
/**
 * The duration has a fraction to show that the body truncates it, and cycleStr is filled because
 * problemOf takes an empty one for a rule not yet set.
 */
const rule = { ...newRule(), cycleStr: '每天', cycleData: '1|3', duration: 8.5, startDate: '2026-01-01' }
/**
 * Each call makes a fresh form, so no case sees the changes of another. Changes are assigned last
 * and win over the filled-in values.
 */
const formOf = (changes: Partial<TaskForm> = {}) => {
  const filled = { title: '盘点', executor: [person('a')], closingTime: '2026-05-01 18:00' }
  return Object.assign(useForm().form, filled, changes)
}

test('the page never fills in over what the user has entered', () => {
  const { form, fill } = useForm()
  fill({ title: '检查项', priority: 4, executor: [person('a')] })
  form.title = '我的标题'
  // Priority and executor still hold what the first fill put there, so they are replaced; the
  // title has been edited since and stays.
  fill({ title: '迟到的标题', priority: 5, executor: [person('b')] })
  expect(form).toMatchObject({ title: '我的标题', priority: 5, executor: [{ id: 'b' }] })
})

test('a copied automated task keeps its labels', () => {
  const labels = [{ id: 'l', name: '重点', color: '' }]
  // Without userLabels the plain labels are taken, and a score that comes as an object is reduced
  // to its number.
  expect(textsOf({ title: '盘点', labels, score: { score: 5 } })).toMatchObject({ labels, score: 5 })
})

test('what is missing is told, the first thing first', () => {
  const both = { contentRequire: true, checkItemRequire: true }
  const isReward = true
  // Where a row has several gaps, it expects the message of the earliest check: a blank title wins
  // over a missing executor. The third and fourth entries are the company's wishes and the draft
  // flag, which default to none and false in the loop.
  const cases: [Partial<TaskForm>, string | undefined, TaskDefaults?, isDraft?: boolean][] = [
    [{}, undefined],
    [{ title: ' ', executor: [] }, '任务标题不能为空', {}, true],
    [{ executor: [] }, '任务内容不能为空', both],
    [{ executor: [], closingTime: '' }, undefined, both, true],
    [{ executor: [], closingTime: '', project }, undefined, both],
    [{ checkItems: items('甲', '', '乙', ' ', '甲') }, '已存在同名检查项:甲', {}, true],
    [{ content: '<p>', parentId: 'task-1' }, '检查项不能为空', both],
    [{ content: '<p>' }, undefined, both],
    [{ executor: [] }, '负责人不能为空！'],
    [{ closingTime: '' }, '截止时间不能为空'],
    [{ closingTime: '', recurs: true }, '请设置自动化参数'],
    [{ closingTime: '', recurs: true, rule }, undefined],
    [{ isReward, executor: [], closingTime: '' }, '请选择部门', {}, true],
    [{ isReward, executor: [], closingTime: '', departments: [{ id: 'd', title: '' }] }, undefined],
  ]
  for (const [changes, problem, wanted = {}, isDraft = false] of cases)
    expect(problemOf(formOf(changes), wanted, isDraft), JSON.stringify(changes)).toBe(problem)
})

test('each kind of task has its own keys', () => {
  const NOBODY = '00000000-0000-0000-0000-000000000000'
  // Also used for the automated case, where the form still holds these links but the body must
  // leave them out.
  const links = {
    parentId: 'task-1',
    parentItemId: 'item-1',
    preTasks: [{ id: 'p', title: '' }],
    sendTime: '2026-04-01 08:00',
  }
  // The last case adds recurs to this, and then cancelHours '12' takes the place of the moment in
  // cancelTime, and the rule's duration that of '4'.
  const reward = {
    isReward: true,
    departments: [{ id: 'd', title: '' }],
    duration: '4',
    cancelTime: '2026-04-01 08:00',
  }
  const target = { id: 't', name: '', keyResultProgress: 0 }
  const keyResult = { id: 'k', name: '', progress: 0 }
  const cases: [Partial<TaskForm>, kind: string, has: object, lacks: string[]][] = [
    [
      { content: '<b>100%</b>', checkItems: items('甲', ' '), target, keyResults: [keyResult] },
      'ordinary',
      {
        ...{ contents: '%3Cb%3E100%25%3C%2Fb%3E', checkItems: items('甲'), checkerId: NOBODY, parentId: NOBODY },
        ...{ exeIds: ['a'], targetId: 't', keyResultIdAry: '["k"]', preTaskIds: [], preTaskId: '' },
      },
      ['planId', 'sendTime', 'decomposeCheckItemId', 'cycleType', 'rewardDepIds'],
    ],
    [
      links,
      'subtask',
      { parentId: 'task-1', decomposeCheckItemId: 'item-1', preTaskId: 'p', sendTime: '2026-04-01 08:00' },
      ['planId'],
    ],
    [
      { ...links, project },
      'project',
      { planId: 'project-1', parentId: 'task-1', decomposeCheckItemId: 'item-1' },
      ['groupId'],
    ],
    [
      { ...links, project, recurs: true, rule },
      'automated',
      { cycleType: 1, cycle: '1|3', duration: 8, exeIds: ['a'] },
      ['closingTime', 'sendTime', 'parentId', 'planId', 'preTaskIds'],
    ],
    [
      { ...reward, rewardedId: 'task-2', timesEach: '2', peopleNumber: '3' },
      'reward',
      {
        ...{ rewardDepIds: '["d"]', duration: '4', cancelTime: '2026-04-01 08:00', fromId: 'task-2', count: '2' },
        ...{ peopleNumber: '3', intervalNum: 1, maxExecutions: 1, startDate: '' },
      },
      ['exeIds', 'targetId', 'closingTime', 'cycleType'],
    ],
    [
      { ...reward, recurs: true, rule, cancelHours: '12' },
      'reward',
      { cancelTime: '12', duration: 8, cycle: '1|3' },
      [],
    ],
  ]
  for (const [changes, kind, has, lacks] of cases) {
    const form = formOf(changes)
    const body = bodyOf(form, false)
    expect(kindOf(form)).toBe(kind)
    expect(body).toMatchObject(has)
    // expect.anything() matches all but null and undefined, so a key that is present with the
    // value undefined, as sendTime is when empty, still counts as lacking.
    for (const key of lacks) expect(body, kind).not.toHaveProperty(key, expect.anything())
  }
})

test('a deadline stays after the sending', () => {
  const times = { sendTime: '', closingTime: '2026-05-01 18:00', cancelTime: '' }
  expect(setTime(times, 'sendTime', '2026-05-01 23:30')).toContain('已自动改为2个小时后')
  expect(times.closingTime).toBe('2026-05-02 01:30')
  // The sending now stands at 23:30, so 20:00 on the same day is refused and the moved deadline of
  // 01:30 remains.
  expect(setTime(times, 'closingTime', '2026-05-01 20:00')).toBe('截止时间应大于发送时间！')
  expect(times.closingTime).toBe('2026-05-02 01:30')
})

test('people outside the project go, unless the user has chosen others meanwhile', async () => {
  const late = lateAnswer()
  // The answers go out in the order of the requests: an empty list for the executor, a refusal for
  // the checker, and one held back for the participants.
  const answers: unknown[] = [{ statusCode: 100, data: [] }, { statusCode: 101 }, late.answer()]
  const calls = fakeService({ '/project/memberCheck': () => answers.shift() })
  const form = formOf({ project, checker: [person('b')], participants: [person('c'), person('d')] })
  const checked = keepMembers(form)
  // Waits until the third request is out. Its answer is still pending, which leaves room to change
  // the participants in between.
  await expect.poll(() => calls.length).toBe(3)
  expect(form.executor).toEqual([])
  expect(form.checker).toHaveLength(1) // a refusal says nothing of the person
  // A new list while the check is under way. The answer concerns the old one, so applying it would
  // drop e, whom nobody has asked about.
  form.participants = [...form.participants, person('e')]
  late.give({ statusCode: 100, data: ['c'] })
  await checked
  expect(form.participants).toHaveLength(3)

  // Two answers are enough this time, for the executor is already empty: the checker is refused
  // again, and the participants are cut down to c.
  answers.push({ statusCode: 101 }, { statusCode: 100, data: ['c'] })
  await keepMembers(form)
  expect(form.participants).toEqual([person('c')])
})

test('the user’s own quick times come first, past ones out of reach', async () => {
  // Months count from zero, so this is 1 May 2026 at 10:00. The 09:00 preset is then past and
  // disabled, while the other comes out as 18:00 on 2 May.
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 10) })
  const closingTime = [
    { type: 0, time: '09:00', name: '上班前' },
    { type: 1, time: '18:00', name: '明天下班前' },
  ]
  const form = formOf({ quickTimes: { closingTime } })
  const ask = vi.fn()
  const choose = async (at: number) => {
    const chosen = editTime('closingTime')(form, { ask, save: vi.fn(), show: vi.fn() })
    // The sheet is already open here although nothing has been awaited, because an async function
    // runs synchronously up to its first await.
    const { actions, answer } = sheets[0]!
    answer(at)
    await chosen
    return actions
  }
  expect(await choose(1)).toMatchObject([
    { disabled: true },
    { name: expect.stringMatching(/^明天下班前/), disabled: false },
    {},
  ])
  expect(form.closingTime).toBe('2026-05-02 18:00')
  // A negative index stands for a sheet closed without a choice: neither a time nor the date
  // dialog follows.
  await choose(-1)
  expect(ask).not.toHaveBeenCalled()
  // Index 2 is the entry after both presets, which opens the date dialog with the deadline chosen
  // before.
  await choose(2)
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ kind: 'date', value: '2026-05-02 18:00' }))
  vi.useRealTimers()
})
