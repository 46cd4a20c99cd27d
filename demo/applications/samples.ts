// The applications that the demo begins with: one in each state for the first user, and for a colleague.
import { idOf } from '../company'
import { sampleStandards } from '../standards'
import { lately } from '../time'

/** A request for points for one person, or against one, as the service keeps it. */
export interface Application {
  id: string
  serialNum: string
  /** Whom it is about. */
  userId: string
  applicantId: string
  /** Who decides. */
  examinerId: string
  /** Without one, `detail` says what the points are for. */
  standardId: string
  score: number
  /** 0 waits, 1 passed and to be confirmed, 2 in force, 3 appealed, -1 rejected, -2 archived, -3 enforced. */
  status: number
  time: number
  decidedAt: number
  detail: string
  /** Why it was rejected, or what the appeal says. */
  tip: string
  force: string
  isAnonymous: boolean
  notifiedIds: string[]
  /** What was sent with it. Several people's applications share their files. */
  filesId: string
  apiKeyName: string
}

/** What isn't known of an application when it begins. */
export const UNKNOWN = {
  standardId: '',
  status: 0,
  decidedAt: 0,
  tip: '',
  force: '',
  isAnonymous: false,
  notifiedIds: [],
  filesId: '',
  apiKeyName: '',
} satisfies Partial<Application>

/** The points of applications in force, and of those that were enforced, count. */
export const counts = ({ status }: Application) => status === 2 || status === -3

type Sample = [when: number, status: number, applicant: string, user: string, examiner: string, score: number]
const [ME, COLLEAGUE] = ['陈志远', '李思涵']
/** For what, in words or by the number of a standard; and what was said of it since. */
const SAMPLES: [...Sample, reason: string | number, more?: Partial<Application>][] = [
  [2.1, 2, ME, ME, '林晓雯', 15, '协助客服部处理紧急投诉'],
  [5.1, 2, ME, ME, '林晓雯', 8, '为新同事讲解代码规范', { notifiedIds: [idOf(COLLEAGUE)] }],
  [0.3, 0, '马超群', '马超群', ME, 30, '修复支付页偶发的重复扣款问题'],
  [
    1.2,
    3,
    '汪洋',
    '姜大卫',
    ME,
    -5,
    '未按规定完成仓库消防设施周检',
    { tip: '当天消防柜正在更换，物业锁了门。\n更换后已于次日补检，记录见巡检系统。' },
  ],
  [
    1.1,
    -1,
    ME,
    '沈悦',
    '邓超',
    25,
    '参加行业展会并带回二十条有效线索，协助销售部在两周内完成全部回访',
    { tip: '线索还没有录入客户系统，请补充后重新申请。' },
  ],
  [0.5, 1, '林晓雯', ME, '潘悦', 8, '完成新员工带教并通过考核'],
  [3.1, -2, '薛宝珍', ME, '潘悦', -3, 5, { tip: '当天在外地出差，已提前向会议组织人请假。' }],
  [4.1, -3, '薛宝珍', ME, '潘悦', -2, 4, { tip: '汇报当晚已写好。', force: '系统记录的提交时间晚于截止时间两小时。' }],
  [0.4, 0, COLLEAGUE, COLLEAGUE, '王建国', 6, 8, { detail: '把组件库的使用说明写成文档，\n测试组与产品部已在使用。' }],
  [1.3, 1, '王建国', COLLEAGUE, '陈志远', 20, 13],
  [1.4, -1, COLLEAGUE, '张伟', '王建国', 5, 9, { tip: '请说明讲解的是哪一项规范。' }],
  [2.3, 3, '王建国', COLLEAGUE, '赵敏', -3, 5, { tip: '会议通知里没有我的名字。' }],
  [6.1, 2, '刘洋', COLLEAGUE, '王建国', 10, 7, { isAnonymous: true }],
]

export const sampleApplications = SAMPLES.map(([when, status, applicant, user, examiner, score, reason, more], at) => {
  const time = lately(when)
  const application: Application = {
    ...UNKNOWN,
    id: `apply-${at + 1}`,
    serialNum: `GX${String(at + 1).padStart(6, '0')}`,
    userId: idOf(user),
    applicantId: idOf(applicant),
    examinerId: idOf(examiner),
    standardId: typeof reason === 'number' ? sampleStandards[reason - 1]!.id : '',
    score,
    status,
    time,
    decidedAt: status ? time + 10 * 60000 : 0,
    detail: typeof reason === 'string' ? reason : '',
    ...more,
  }
  return application
})
