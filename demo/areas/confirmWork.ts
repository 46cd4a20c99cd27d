// What people have to acknowledge: appraised reports, promotions, medals and achievements.
import type { Achievement } from '../../src/api/achievement'
import type { Medal } from '../../src/api/medal'
import type { ReportResult } from '../../src/api/report'
import type { TitleChange } from '../../src/api/title'
import type { ConfirmWork } from '../../src/api/workbench'
import { area, type Call, ok, refuse } from '../answer'
import { records, type World } from '../world'
import { reasons } from './refuse'

/**
 * The markup has to be encoded, because a bare # in a colour would end the data URL there.
 */
const emblem = (sign: string, colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 24 24"><path d="M7 13 4 23l4-1 2 2 3-9zm10 0 3 10-4-1-2 2-3-9z" fill="#e05a5a"/><circle cx="12" cy="9" r="8.5" fill="${colour}"/><circle cx="12" cy="9" r="6.8" fill="none" stroke="#fff" stroke-width=".5"/><text x="12" y="12" font-size="8" text-anchor="middle" fill="#fff">${sign}</text></svg>`,
  )}`

/**
 * The defaults describe a report still to be confirmed, and whatever is passed in more replaces
 * them. Nothing computes score, so it has to be kept equal to the sum of scoreList by hand: 10 + 2
 * + 3 + 5 = 20.
 */
const report = (id: string, more: Partial<ReportResult> = {}): ReportResult => ({
  id,
  status: 1,
  sender: { name: '周启明' },
  scoreList: [10, 2, 3, 5],
  score: 20,
  workResult: '优秀',
  workJudge: '本周按计划完成了三个重点事项，数据翔实。\n下周请把客户反馈也写进汇报。',
  ...more,
})
/**
 * The third one starts with status 2, so confirming it is refused.
 */
const appraised = records('appraisedReports', () => [
  report('appraised-1'),
  report('appraised-2', { score: 8, scoreList: [5, 1, 0, 2], workResult: '良好', workJudge: '' }),
  report('appraised-3', { status: 2 }),
])

/**
 * The keys are what the waiting items of type 3 carry as businessId.
 */
const PROMOTIONS: Record<string, TitleChange> = {
  'promotion-1': {
    beforeLevel: 2,
    titleLevel: 3,
    title: '进取之星',
    rightsScore: 50,
    rightsGoldCoin: 100,
    rightsWelfareList: [{ name: '带薪休假半天' }],
  },
  'promotion-2': {
    beforeLevel: 1,
    titleLevel: 2,
    title: '初露锋芒',
    rightsScore: 0,
    rightsGoldCoin: 0,
    rightsWelfareList: [],
  },
}

/**
 * Each award has two ids: details and the waiting list use id, while receiving looks it up by
 * receiveId. A receiveStatus of 1 can be claimed, 2 has been.
 */
const awards = records('gainedAwards', (): [Medal, Achievement] => [
  {
    id: 'medal-1',
    name: '协作之星',
    imgUrl: emblem('★', '#f0a020'),
    remark: '主动帮助其他部门解决问题，得到三位以上同事的点赞。',
    receiveStatus: 1,
    receiveId: 'award-1',
  },
  {
    id: 'achievement-1',
    name: '全勤标兵',
    imgUrl: emblem('勤', '#3f8fd8'),
    remark: '连续三个月全勤。',
    receiveStatus: 1,
    receiveId: 'award-2',
    currentLevel: 2,
  },
])

/**
 * Adds whose item it is and when it becomes visible; both are stripped before the answer is sent.
 * Without a userId it matches nobody.
 */
type Waiting = ConfirmWork & { userId?: string; from: number }
const waiting = records('confirmWork', ({ people }) => {
  /** Some things are only decided on minutes after the company has been opened. */
  const item = (phone: string, type: number, id: string, minutes = 0): Waiting => ({
    id,
    type,
    businessId: id,
    userId: people.find((one) => one.phone === phone)?.id,
    from: Date.now() + minutes * 60000,
  })
  // The same promotion waits for two people, so an id alone does not identify an entry.
  return [
    item('13800000001', 3, 'promotion-1', 3),
    item('13800000003', 3, 'promotion-1'),
    item('13800000003', 1, 'appraised-1'),
    item('13800000003', 2, 'medal-1'),
    item('13800000003', 4, 'achievement-1'),
  ]
})
/**
 * Takes one person's entry out of the shared list in place. Where there is none, nothing happens,
 * so finishing twice does no harm.
 */
function finish(world: World, userId: string, id: string) {
  const list = waiting(world)
  const at = list.findIndex((one) => one.userId === userId && one.id === id)
  if (at >= 0) list.splice(at, 1)
}

const showAward = ({ id }: { id: string }, { world }: Call) => {
  const award = awards(world).find((one) => one.id === id)
  return award ? ok(award) : refuse('该荣誉不存在')
}
/**
 * An unknown receiveId and an award already received end in the same refusal, since both fail the
 * comparison with 1. The waiting entry is then finished by the award's id, not by the receiveId
 * that came in.
 */
const receiveAward = ({ id }: { id: string }, { world, me }: Call) => {
  const award = awards(world).find((one) => one.receiveId === id)
  if (award?.receiveStatus !== 1) return refuse('没有可领取的奖励')
  award.receiveStatus = 2
  finish(world, me.id, award.id)
  return ok(null, '领取成功')
}

export default area({
  '/user/userManage/getConfirmWork': (_, { world, me }) => {
    // An appealed report keeps its entry in the waiting list and is merely left out of the answer.
    const appealed = reasons(world).flatMap(({ path, id }) => (path === '/report/appeal' ? id : []))
    // The time is compared on each request, so an item due in three minutes turns up by itself at
    // the first request after that, without a timer.
    const mine = waiting(world).filter(
      ({ userId, from, id }) => userId === me.id && from <= Date.now() && !appealed.includes(id),
    )
    return ok(mine.map(({ id, type, businessId }): ConfirmWork => ({ id, type, businessId })))
  },

  '/report/detail': ({ id }: { id: string }, { world }) => {
    const found = appraised(world).find((one) => one.id === id)
    return found ? ok(found) : refuse('汇报不存在或已被删除')
  },
  '/report/confirm': ({ id }: { id: string }, { world, me }) => {
    // Only status 1 passes, which covers both a missing report and one confirmed before.
    const found = appraised(world).find((one) => one.id === id)
    if (found?.status !== 1) return refuse('该汇报无需确认')
    found.status = 2
    finish(world, me.id, id)
    return ok(null, '确认成功')
  },

  '/score/title/changeDetail': ({ changeId }: { changeId: string }) =>
    PROMOTIONS[changeId] ? ok(PROMOTIONS[changeId]) : refuse('晋级记录不存在'),
  '/score/title/changeRead': ({ changeId }: { changeId: string }, { world, me }) => {
    // Having read the change is all it takes; there is no status to check or set.
    finish(world, me.id, changeId)
    return ok()
  },

  '/medal/detail': showAward,
  '/medal/receive': receiveAward,
  '/achievement/detail': showAward,
  '/achievement/receive': receiveAward,
})
