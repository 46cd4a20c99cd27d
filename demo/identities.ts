// Certifications that members ask for, such as for a post. Passed ones count on the growth route.
import { idOf } from './company'
import { storeFile } from './files'
import { lately } from './time'
import { records, type World } from './world'

export interface Identity {
  id: string
  userId: string
  auditorId: string
  /** What is certified, such as a post, and which. */
  typeName: string
  name: string
  /** 0 waits, 1 passed, 2 rejected. */
  status: 0 | 1 | 2
  time: number
  reason: string
  rebuttal: string
}

/**
 * The place in SAMPLES makes the id, so the second sample is identity-2, the record that the
 * stored file names. Reordering them would hang the results on another request.
 */
type Sample = [user: string, name: string, status: Identity['status'], when: number, reason: string, rebuttal?: string]
const SAMPLES: Sample[] = [
  ['陈志远', '中级专员', 1, 5.3, '附上任职满三年的证明。'],
  ['朱婷婷', '中级专员', 0, 1.5, '已完成后端组全部上岗课程，考试成绩见附件。\n申请认证中级专员。'],
  ['李思涵', '中级专员', 2, 2.4, '入职满两年，独立负责移动端。', '还缺一次部门内的专题分享。'],
]
const RESULT = '课程,成绩\n接口设计,92\n数据库,88\n线上故障处理,95\n'

/**
 * Building the samples also stores the file that the second one mentions, so the two appear
 * together.
 */
export const identities = records('identities', (world: World) => {
  storeFile(world, {
    id: 'identity-result',
    name: '上岗考试成绩单.csv',
    type: 'text/csv',
    bytes: new TextEncoder().encode(RESULT),
    ownerId: idOf('朱婷婷'),
    recordId: 'identity-2',
  })
  return SAMPLES.map(([user, name, status, when, reason, rebuttal = ''], at): Identity => {
    // 陈志远 audits the others' requests; his own goes to somebody else, so that nobody audits
    // himself.
    const auditorId = idOf(user === '陈志远' ? '潘悦' : '陈志远')
    const id = `identity-${at + 1}`
    return {
      id,
      userId: idOf(user),
      auditorId,
      typeName: '岗位',
      name,
      status,
      time: lately(when),
      reason,
      rebuttal,
    }
  })
})

/**
 * Both names must match exactly. One passed request is enough, whatever became of other requests
 * for the same thing.
 */
export const isCertified = (world: World, userId: string, typeName: string, name: string) =>
  identities(world).some(
    (one) => one.status === 1 && one.userId === userId && one.typeName === typeName && one.name === name,
  )
