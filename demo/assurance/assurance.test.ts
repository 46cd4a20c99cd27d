/*
 * Plays the duty part of the demo through its endpoints and its schedule functions: tasks, swapped
 * shifts, people who leave, daily planning and reports. What one person sends with ask is checked
 * in the reply and again where it should show up later, such as messages, points, lists or events.
 * Tests that depend on the time replace Date alone and move it by hand, and the real clock returns
 * after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { DutySlot, DutyTaskDetail, QrCodeTarget, SwapPreview } from '../../src/api/assuranceTask'
import { idOf } from '../company'
import { messagesOf } from '../messages'
import { company } from '../played'
import { pointsOf, sum } from '../points'
import { publications } from '../publications'
import { shared } from '../shares'
import { DAY, dayOf, momentOf } from '../time'
import { contentOf, OBJECTS } from './objects'
import { isOnDuty, maySwap, monthAfter, onDuty, relieve, slotsOf, slotView } from './schedule'
import { isOpen, planToday, tasks } from './tasks'
import { stateOf } from './views'

const ME = '陈志远'
/**
 * Both codes are valid, so a scan of GARAGE is turned down for being the wrong object, not for
 * being unknown.
 */
const [POWER, GARAGE] = OBJECTS
afterEach(() => vi.useRealTimers())

test('a task begins with a scan of its own object and ends with all items and photos', () => {
  const { world, ask } = company()
  const claim = (step: string, data: object) => ask(ME, `/assuranceTask/claim/${step}`, data)
  const scan = (content: string) => ask<QrCodeTarget>(ME, '/assuranceTask/qrcode/resolve', { content })
  const detail = () => ask<DutyTaskDetail>(ME, '/assuranceTask/claim/taskDetail', { id: 'assurance-2' }).data
  const today = () => claim('todayTaskList', { offset: 0, limit: 50 }).rows.map(({ id }) => id)

  expect(today()[0]).toBe('assurance-2')
  // The content has to match as a whole. Encoded, each "|" becomes "%7C", and no object bears such
  // a code.
  expect(scan(encodeURIComponent(contentOf(POWER!))).msg).toBe('二维码无效或已停用')
  const { data } = scan(contentOf(POWER!))
  expect(data).toMatchObject({ targetType: 'task', taskId: 'assurance-2' })

  const start = (scanContent?: string) => claim('startTask', { id: 'assurance-2', scanContent }).msg
  expect(start()).toBe('请扫描本任务保障对象的二维码')
  expect(start(contentOf(GARAGE!))).toBe('请扫描本任务保障对象的二维码')
  expect(start(contentOf(POWER!))).toBe('任务已开始')
  // The scan is the right one again, so it is the state of the task that refuses a second start.
  expect(start(contentOf(POWER!))).toBe('任务已经开始，请刷新后继续')
  expect(detail().btnList.map(({ name }) => name)).toEqual(['submit'])

  const checkItems = detail().checkItems.map(({ id }) => ({ id, resultType: 1, photoUrls: ['/a?id=1'] }))
  const submit = (items: object[]) =>
    claim('submitTask', { id: 'assurance-2', submitRemark: '正常', checkItems: items })
  // Without its first entry the list leaves item 1 unconfirmed, and the message counts items from
  // 1.
  expect(submit(checkItems.slice(1)).msg).toBe('第 1 项检查未确认')
  // One photo each is enough for items 1 and 2, so the complaint is about the third.
  expect(submit(checkItems).msg).toBe('第 3 项至少需要 2 张照片')
  const proven = checkItems.map((item) => ({ ...item, photoUrls: ['/a?id=1', '/a?id=2'] }))
  expect(submit(proven).msg).toBe('任务已完成')
  expect(detail()).toMatchObject({ status: 4, submitRemark: '正常', progressPercent: 100 })
  // The task that headed the list before it was done has now sunk to its end.
  expect(today().slice(-2)).toContain('assurance-2')
  const userId = world.people.find(({ name }) => name === ME)!.id
  expect(
    sum(pointsOf(world, { userId, from: dayOf(Date.now()) }).filter((one) => one.recordId === 'assurance-2')),
  ).toBe(3)
  expect(submit(proven).msg).toBe('任务已完成，请刷新后查看')
})

test('a shift goes to a colleague, whose other shift is told first, and he hears of it', () => {
  const { ask, world } = company()
  // Next month's shifts are all still to come, so none is refused for having ended, whatever day
  // the test runs on.
  const month = monthAfter(dayOf(Date.now()).slice(0, 7))
  const slots = (who: string) => ask<DutySlot[]>(who, '/assuranceTask/schedule/calendar', { month }).data
  // A swap button shows that the asker is on duty now. The plan is fixed too, because he also
  // belongs to the staff of the night shift.
  const [slot] = slots(ME).filter(({ btnList, planName }) => btnList?.length && planName === '东门岗值班')
  const scheduleId = slot!.id
  const people = ask<{ id: string; name: string }[]>(ME, '/assuranceTask/shift/dutyUserSelectList', { scheduleId }).data
  const swap = (person: { id: string }, who = ME) => {
    const asked = { scheduleId, assignmentId: slot!.assignments![0]!.id, memberUserId: person.id }
    return {
      preview: ask<SwapPreview>(who, '/assuranceTask/schedule/swapPreview', asked),
      // A function, so that nothing is handed over until it is called, while the preview is asked
      // for at once.
      confirm: () => ask(who, '/assuranceTask/schedule/swapConfirm', asked),
    }
  }
  // The gate has two shifts a day with one person each, so of the three colleagues just the one on
  // the other shift has a conflict.
  const conflicts = people.map((one) => swap(one).preview.data.conflictText)
  expect(conflicts.filter(Boolean)).toHaveLength(1)
  const next = people[conflicts.indexOf('')]!
  // The colleague isn't on duty yet, and only somebody who is may hand the shift over.
  expect(swap(next, next.name).preview.msg).toBe('该班次不能换班，请刷新后查看')
  expect(swap(next).confirm().statusCode).toBe(100)
  const [message] = messagesOf(world, world.people.find(({ id }) => id === next.id)!)
  expect(message).toMatchObject({ senderName: ME, contents: expect.stringContaining('换给了您') })
  const mine = slots(next.name).find(({ id }) => id === scheduleId)
  // handOver keeps the former duty with isCurrent false and adds a new one, so the current ones
  // must be picked out.
  expect(mine?.assignments?.filter(({ isCurrent }) => isCurrent).map(({ userName }) => userName)).toEqual([next.name])
  expect(mine?.btnList).toHaveLength(1)
  // The same request fails now, as the asker no longer holds the shift.
  expect(swap(next).confirm().statusCode).toBe(101)
})

test('nobody is at two places at once, nor who takes over from a leaver: he is told his shifts, and has started no task', () => {
  const { ask, told, world } = company()
  const month = dayOf(Date.now()).slice(0, 7)
  const all = () => [month, monthAfter(month)].flatMap((one) => slotsOf(world, one))
  const gone = '姜大卫'
  // Plans both months while he still works here, so that there are shifts to take from him.
  all()
  const task = tasks(world).find(({ id }) => id === 'assurance-9')! // which he has begun
  ask('潘悦', '/user/userManage/dimission', { ids: [idOf(gone)], remark: '合同到期' })
  // Looks at current duties only, so a shift that has already been passed on is not passed on
  // twice.
  relieve(world)
  const taken = all().filter(({ duties }) => duties.some((one) => one.userId === idOf(gone) && !one.isCurrent))
  expect(taken.length).toBeGreaterThan(4)
  for (const slot of taken) {
    const [{ userId } = { userId: '' }] = onDuty(slot)
    const name = world.people.find(({ id }) => id === userId)!.name
    expect(told(name).join()).toContain(`${slot.day} ${slot.shift}`)
  }
  // The night shift begins before the late one at the gate has ended.
  for (const night of all().filter(({ shift }) => shift.startsWith('夜班'))) {
    // 20:00-08:00 and 16:00-24:00 share four hours. One person is on the staff of both plans, so
    // busyAt has to keep him out of one of them, in planning as well as in finding a successor.
    const late = all().find(({ day, shift }) => day === night.day && shift.startsWith('晚班'))!
    expect(onDuty(night).some(({ userId }) => isOnDuty(late, userId))).toBe(false)
  }
  const call = { world, me: world.people[0]!, token: '', files: [], origin: '' }
  const events = stateOf(OBJECTS.find(({ id }) => id === task.objectId)!, call).dynamicRows ?? []
  // What he began stays among the events of the object under his own name.
  expect(events.map(({ content }) => content)).toContain(`${gone}：${task.title}`)
})

test('each day brings its own tasks, and leaves behind what was missed on another', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { world, ask } = company()
  const today = () => {
    const asked = { offset: 0, limit: 50 }
    return ask<null>(ME, '/assuranceTask/claim/todayTaskList', asked).rows.map(({ id }) => id)
  }
  const friday = today()
  vi.setSystemTime(momentOf('2030-03-04 08:00'))
  planToday(world)
  // The second call must add nothing, or the list would be longer than Friday's.
  planToday(world)
  expect(today()).toHaveLength(friday.length)
  // Monday's tasks have ids of their own, so nothing left over from Friday is listed again.
  expect(today().filter((id) => friday.includes(id))).toEqual([])
  expect(
    tasks(world)
      .filter(({ id }) => today().includes(id))
      .every(isOpen),
  ).toBe(true)
})

test('a night shift can be handed over until its end the next morning, an early one until the afternoon', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-10 15:59') })
  const { world } = company()
  const all = slotsOf(world, '2030-03')
  const night = all.find(({ shift }) => shift.startsWith('夜班'))!
  const early = all.find(({ shift, day }) => shift.startsWith('早班') && day === night.day)!
  // Moves the clock first, then asks on behalf of whoever holds the shift, since the swap right
  // and the status both depend on the present time.
  const at = (slot: typeof night, time: number) => {
    vi.setSystemTime(time)
    const [{ userId } = { userId: '' }] = onDuty(slot)
    return [maySwap(slot, userId), slotView(slot, { world, me: { id: userId } }).statusText]
  }
  const day = momentOf(`${night.day} 00:00`)
  expect(at(night, momentOf(`${dayOf(day + DAY)} 07:59`))).toEqual([true, '值班中'])
  // The end 08:00 is earlier than the start 20:00, so hoursOf moves it to the next day. A shift
  // has ended at that very minute, no longer at 07:59.
  expect(at(night, momentOf(`${dayOf(day + DAY)} 08:00`))).toEqual([false, '已结束'])
  expect(at(early, momentOf(`${night.day} 15:59`))).toEqual([true, '值班中'])
  expect(at(early, momentOf(`${night.day} 16:00`))).toEqual([false, '已结束'])
})

test('a report on any object reaches who answers for it, with its level and its type, and comes to an end', () => {
  const { ask, told, world } = company()
  const given = { objectId: 'guarded-4', content: '2 号泵漏水', level: 3, feedbackTaskTypeCode: 'safety' }
  ask(ME, '/assuranceTask/exception/create', given)
  expect(told('汪洋')[0]).toBe('上报了仓库消防泵房的异常')
  // Level 3 is the third of LEVELS, as levels count from 1, and the code "safety" is shown by its
  // label.
  expect(publications(world).at(-1)?.contents).toBe('2 号泵漏水\n异常等级：严重\n反馈类型：安全隐患')

  vi.useFakeTimers({ toFake: ['Date'] })
  const state = () => ask<null>(ME, '/assuranceTask/exception/myList', { offset: 0, limit: 1 }).rows[0]
  // Each round checks the state before the clock moves on six minutes and the ticks run. The
  // fourth round shows that a finished report stays finished and doesn't go on to 已关闭, the next in
  // PROGRESS.
  for (const statusText of ['待处理', '处理中', '已完成', '已完成']) {
    expect(state()).toMatchObject({ statusText })
    vi.setSystemTime(Date.now() + 6 * 60000)
    for (const tick of shared('tick')) tick(world)
  }
  // The report was of level 3 and brings as many points once it is done.
  expect(state()).toMatchObject({ contribution: { displayValue: 3 } })
  expect(pointsOf(world, { userId: idOf(ME) }).map(({ reason }) => reason)).toContain('上报异常「2 号泵漏水」')
})
