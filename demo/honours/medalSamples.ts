// The medals that the demo company begins with, and who has won them in its past.
import { chance } from '../chance'
import { aiEmployeeIds, departmentIdOf, idOf, people } from '../company'
import { DAY, HOUR } from '../time'
import { doneTasks, judgedReports } from './conditions'
import type { Award, Medal } from './medal'

type Look = [sign: string, colour: string, remark: string]
/**
 * Defaults come first and `more` is spread last, so a key given there wins even when its value is
 * undefined: `tells: undefined` of medal-idea takes away the 1, where leaving the key out would
 * keep it.
 */
const medal = (
  id: string,
  typeId: string,
  name: string,
  [sign, colour, remark]: Look,
  more: Partial<Medal> = {},
): Medal => ({ id, typeId, name, sign, colour, remark, tells: 1, score: 10, ...more })

/**
 * The order counts: pastAwards draws its winners, issuers and dates by a medal's position here. A
 * medal put in between shifts those of the medals after it.
 */
export const sampleMedals = () => [
  medal('medal-1', 'team', '协作之星', ['★', '#f0a020', '主动帮助其他部门解决问题，得到三位以上同事的点赞。']),
  medal('medal-2', 'team', '攻坚先锋', ['攻', '#d9534f', '在期限紧、难度大的任务中顶住压力，按时交付。'], {
    tells: 2,
    score: 20,
  }),
  medal('medal-3', 'team', '服务之星', ['♥', '#e8708e', '客户满意度连续三个月排名第一。'], { tells: 3 }),
  medal('medal-bridge', 'team', '沟通桥梁', ['桥', '#2a9d8f', '让两个部门第一次坐到同一张桌子旁。']),
  medal('medal-warmth', 'team', '暖心同事', ['暖', '#e07a5f', '同事遇到困难时，总是第一个伸出手。'], { score: 5 }),
  medal('medal-guard', 'team', '质量卫士', ['质', '#6d597a', '在交付前发现并拦下了严重的缺陷。'], { score: 15 }),
  medal('medal-diligent', 'work', '勤勉之星', ['勤', '#3f8fd8', '日复一日，把每件小事做好。'], {
    conditions: [judgedReports(60), doneTasks(30)],
  }),
  medal('medal-versatile', 'work', '全能先锋', ['全', '#7b6cf6', '至少在一个方面远远走在前面。'], {
    conditions: [doneTasks(150), judgedReports(300)],
    enough: 1,
    score: 50,
  }),
  medal('medal-marathon', 'work', '长跑者', ['跑', '#1f9d6b', ''], { conditions: [judgedReports(365)], score: 0 }),
  medal('medal-idea', 'growth', '金点子', ['✦', '#e2a400', '提出的改进建议被采纳，并且看得见成效。'], {
    tells: undefined,
    score: 0,
  }),
  medal('medal-learner', 'growth', '学习标兵', ['学', '#3a86c8', '一年内取得两项以上的专业认证。']),
  medal('medal-mentor', 'growth', '最佳导师', ['师', '#5c7cba', '带教的新同事全部按期通过考核。'], {
    tells: 4,
    toldIds: [idOf('潘悦'), idOf('杜鹃')],
    achievementIds: ['achievement-popular'],
  }),
  medal('medal-team', 'department', '优秀团队', ['队', '#2f7cf6', '季度目标全部完成，并且没有一次延期。'], {
    isDepartment: true,
    score: 5,
  }),
  medal(
    'medal-safety',
    'department',
    '年度安全生产与消防管理先进集体（仓储物流与客户服务条线）',
    ['安', '#1f9d6b', '全年没有安全事故，演练全部达标。'],
    { isDepartment: true, tells: 0, score: 0 },
  ),
]

/**
 * Chosen by `at % 3`, so the number of names and that 3 have to change together.
 */
const ISSUERS = ['董明哲', '王建国', '潘悦'].map(idOf)
/**
 * A medal listed here goes to the members of that department instead of to winners by chance.
 */
const TEAMS: Record<string, string> = { 'medal-team': '前端组', 'medal-safety': '仓储物流部' }
/** Some months in which everybody has won something, by chance. The first people's own awards are named below. */
function pastAwards(medals: Medal[]): Award[] {
  // `number` below counts places in this list, without the AI employees, not in `people`.
  const staff = people.filter(({ id }) => !aiEmployeeIds.includes(id))
  // The first rule that fits decides. Of the medals with conditions, medal-diligent goes to
  // everybody here, medal-versatile to the first person, and medal-marathon to nobody, so that it
  // stays open. What these people have really done is not measured.
  const hasWon = ({ id, conditions }: Medal, at: number, number: number) => {
    if (conditions) return id === 'medal-diligent' || (id === 'medal-versatile' && !number)
    if (TEAMS[id]) return staff[number]!.departmentIds.includes(departmentIdOf(TEAMS[id]))
    // The first three are left out, as sampleAwards names their awards one by one.
    return number > 2 && chance(at, number) < 0.25
  }
  return medals.flatMap((one, at) =>
    staff.flatMap(({ id: userId }, number) => {
      if (!hasWon(one, at, number)) return []
      const { id: medalId, remark, conditions } = one
      // An empty issuer stands for the service, and textTo words the message accordingly.
      // Otherwise the position decides: medal-bridge, at 3, gets the first issuer again.
      const issuerId = conditions ? '' : ISSUERS[at % 3]!
      // A draw of 0.5 gives 6 + 50 = 56 days ago. At least 6 days keep these awards out of
      // awardMessages, which goes back 5. The third argument asks for another draw than the one in
      // hasWon, where winners by chance lie below 0.25.
      const time = Date.now() - (6 + Math.floor(100 * chance(at, number, 1))) * DAY
      const id = `past-${medalId}-${number + 1}`
      return [{ id, medalId, userId, issuerId, remark, time, isReceived: true, isSeen: true }]
    }),
  )
}
/**
 * Received and seen unless `more` says otherwise, since it is spread last.
 */
const won = (
  id: string,
  medalId: string,
  winner: string,
  issuer: string,
  hours: number,
  more: Partial<Award> = {},
) => ({
  id,
  medalId,
  userId: idOf(winner),
  issuerId: idOf(issuer),
  remark: '',
  time: Date.now() - hours * HOUR,
  isReceived: true,
  isSeen: true,
  ...more,
})
const REASON = '连续两周协助销售部完成大客户现场演示，三位同事点名感谢。'
/**
 * The first award still waits to be received and seen, the second only to be received. Sorting
 * puts the latest first, which showMedal relies on when it takes the first award for the date.
 */
export const sampleAwards = (medals: Medal[]): Award[] =>
  [
    won('award-1', 'medal-1', '周启明', '董明哲', 2, { remark: REASON, isReceived: false, isSeen: false }),
    won('award-2', 'medal-1', '陈志远', '董明哲', 30, { remark: REASON, isReceived: false }),
    won('award-3', 'medal-2', '陈志远', '林晓雯', 100, { remark: '三天内恢复了停摆的发货系统。' }),
    won('award-4', 'medal-2', '陈志远', '林晓雯', 900),
    won('award-5', 'medal-idea', '周启明', '陈志远', 200),
    ...pastAwards(medals),
  ].sort((one, other) => other.time - one.time)
