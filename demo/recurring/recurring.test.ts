/*
 * Plays automated tasks and rewards through the service's own paths, as named colleagues would use
 * them. Each test founds a company, adds a record, and follows it through runs, approval or claims
 * by what the answers say. Time isn't waited for: a test moves `nextAt` to the present and calls
 * `issueDue`, or runs the task by hand. The steps within a test build on each other, so their
 * order matters.
 */
import { expect, test } from 'vitest'
import type { AutoTaskRecord } from '../../src/api/autoTask'
import type { RewardTaskRecord } from '../../src/api/rewardTask'
import { formEncode } from '../../src/service/form'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { readForm } from '../form'
import { inDays } from '../time'
import { getWorld } from '../world'
import { autoTasks, issueDue } from './autoTasks'

interface Answer {
  statusCode: number
  msg: string
  data: never
  rows: { id: string; title: string; nextSendTimeStr: string }[]
}
/** A company of its own, in which people ask the service. */
function company() {
  // A new random key gives each test a world of its own, so that counts and lists don't mix.
  const world = getWorld(crypto.randomUUID())
  const ask = (name: string, path: string, data: object = {}) => {
    const me = world.people.find((one) => one.name === name)!
    // The data is encoded and read back as a form, so that numbers and lists reach the service in
    // the shape the app would send.
    return answerTo(`/task/${path}`, readForm(formEncode(data)), {
      world,
      me,
      token: '',
      files: [],
      origin: '',
    }) as Answer
  }
  const titles = (name: string) => ask(name, 'taskInfo/list', { offset: 0, limit: 200 }).rows.map(({ title }) => title)
  return { world, ask, titles }
}

const daily = { cycleType: 1, cycle: '', sendHour: 9, sendMinute: 0, duration: 8, startDate: inDays(0).slice(0, 10) }
/**
 * Whatever a test passes comes last and replaces these values.
 */
const give = (more: object = {}) => ({ title: '核对班车路线', score: 5, exeIds: [idOf('李思涵')], ...daily, ...more })

test('an automated task runs at its time and when it is wanted, until it has ended or is stopped', () => {
  const { world, ask, titles } = company()
  const { id } = ask('陈志远', 'autoTask/add', give({ endCondition: 1, maxExecutions: 2 })).data as { id: string }
  const detail = () => ask('陈志远', 'autoTask/detail', { id }).data as AutoTaskRecord
  const issued = () => titles('李思涵').filter((title) => title === '核对班车路线').length
  expect(detail()).toMatchObject({ status: 1, canEdit: true, showTimeStr: '每天 09:00，共2次' })
  // The next run is still to come, so nothing is issued.
  issueDue(world)
  expect(issued()).toBe(0)

  // The newest task stands first in the store, as adding puts it in front.
  autoTasks(world)[0]!.nextAt = Date.now()
  issueDue(world)
  // Asked twice, it issues once: the first run has already moved `nextAt` on to a later day.
  issueDue(world)
  expect(issued()).toBe(1)
  // 李思涵 carries the task out but didn't set it up, and may not run it.
  expect(ask('李思涵', 'autoTask/executeTask', { id }).statusCode).toBe(101)
  ask('陈志远', 'autoTask/disableTask', { id })
  expect(detail()).toMatchObject({ status: 2, nextSendTimeStr: '' })
  ask('陈志远', 'autoTask/enableTask', { id })
  expect(detail().nextSendTimeStr).toMatch(/ 09:00$/)
  // A run by hand doesn't raise `runs`, so of the two planned ones, one is still left.
  ask('陈志远', 'autoTask/executeTask', { id })
  expect([issued(), detail().nextSendTimeStr]).toEqual([2, expect.stringMatching(/ 09:00$/)]) // it was none of the two
  autoTasks(world)[0]!.nextAt = Date.now()
  issueDue(world)
  // Three tasks: two planned and one by hand. The second planned run reaches the maximum, no next
  // moment is found, and the task stops itself at 2.
  expect([issued(), detail().nextSendTimeStr, detail().status]).toEqual([3, '', 2])
  expect(ask('陈志远', 'autoTask/enableTask', { id }).msg).toBe('已发送2次，请先修改发送规则')
})

test('what needs approval waits for it, and goes back with the reason', () => {
  const { ask, titles } = company()
  // 50 points are above what may be given without approval here, so the task starts at 0 with 王建国
  // as its approver.
  const { id } = ask('陈志远', 'autoTask/add', give({ score: 50, exeIds: [idOf('赵敏')] })).data as { id: string }
  const detail = () => ask('陈志远', 'autoTask/detail', { id }).data as AutoTaskRecord
  expect(detail()).toMatchObject({
    status: 0,
    executorList: [{ auditStatus: 0, waitAuditorList: [{ name: '王建国' }] }],
  })
  // A reason of blanks counts as none.
  expect(ask('王建国', 'autoTask/overrule', { id, reason: ' ' }).msg).toBe('原因不能为空')
  ask('王建国', 'autoTask/overrule', { id, reason: '每周一次即可' })
  expect(detail().status).toBe(-1)
  // Submitted again and passed, the task is run by hand, which shows that it is active without
  // waiting for nine o'clock.
  ask('陈志远', 'autoTask/repeat', { id })
  ask('王建国', 'autoTask/pass', { id })
  ask('陈志远', 'autoTask/executeTask', { id })
  expect(titles('赵敏')).toContain('核对班车路线')
})

test('a reward is claimed by those it is offered to, as often as it says, and each hears why not', () => {
  const { ask, titles } = company()
  // Two people of department 8 may claim it, once each.
  const offer = {
    ...{ title: '拍摄展厅', score: 20, rewardDepIds: '["8"]', peopleNumber: 2, count: 1, duration: 50 },
    ...{ cancelTime: inDays(1), checkItems: [{ name: '全景' }] },
  }
  // Refused for its past `cancelTime`, while everything else in the offer is in order.
  expect(ask('陈志远', 'rewardTask/add', { ...offer, cancelTime: inDays(-1) }).msg).toBe('撤回时间必须晚于当前时间')
  const { id } = ask('陈志远', 'rewardTask/add', offer).data as { id: string }
  const claim = (name: string) => ask(name, 'rewardTask/get', { id }).msg
  // The claims go from case to case: the author, someone of another department, a first claim, and
  // a second by the same person.
  expect(claim('陈志远')).toBe('不能领取自己发布的悬赏')
  expect(claim('李思涵')).toBe('您不在悬赏部门内')
  expect(claim('萧然')).toBe('领取成功，任务已开始')
  expect(claim('萧然')).toBe('每人最多领取1次')
  expect(titles('萧然')).toContain('拍摄展厅')
  // This takes the second of two places, so 曹颖 finds none left although she has claimed nothing
  // herself.
  claim('程诺')
  expect(claim('曹颖')).toBe('该悬赏已领完')
  // The latest claim comes first in the list.
  expect(ask('陈志远', 'rewardTask/detail', { id }).data as RewardTaskRecord).toMatchObject({
    ...{ getCount: 2, statusStr: '已领完', operateBtns: [] },
    getRecordList: [{ name: '程诺', progress: 0 }, { name: '萧然' }],
  })
})

test('a recurring reward lives with the automated tasks; what it issues shares its cycle', () => {
  const { ask } = company()
  // Here `cancelTime` is a number of hours, and the empty `exeIds` replaces the executor from
  // `give`, as a reward has none.
  const terms = { rewardDepIds: '["8"]', peopleNumber: 1, count: 1, cancelTime: '12', exeIds: [] }
  // The cycle makes `addReward` pass the form on, so the id is that of an automated task.
  const { id } = ask('陈志远', 'rewardTask/add', give({ ...terms, cycleType: 2, cycle: '1|3' })).data as { id: string }
  ask('陈志远', 'autoTask/executeTask', { id })
  const [reward] = ask('萧然', 'rewardTask/waitList').data as { id: string; title: string }[]
  const detail = () => ask('陈志远', 'rewardTask/detail', { id: reward!.id }).data as RewardTaskRecord
  expect(detail()).toMatchObject({ title: '核对班车路线', cycleType: 2, cycleTypeList: ['周一', '周三'], duration: 8 })
  // The edit is made on the issued reward: `extra` 3 makes the cycle monthly, and '1|15' are then
  // days of the month. The automated task that issued it shows the same change.
  ask('陈志远', 'rewardTask/singleEdit', { id: reward!.id, type: 12, content: '1|15', extra: 3 })
  expect(detail().cycleTypeList).toEqual(['1日', '15日'])
  expect((ask('陈志远', 'autoTask/detail', { id }).data as AutoTaskRecord).showTimeStr).toBe('每月1日、15日 09:00')
})
