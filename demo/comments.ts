// What people say to each other about a record.
import { idOf, type Person } from './company'
import { DAY } from './time'
import { records, type World } from './world'

export interface Comment {
  id: string
  time: number
  recordId: string
  type: string
  authorId: string
  contents: string
  readers: Set<string>
  /** Who has been to the comments since. */
  visitors: Set<string>
}

const AUTHORS = ['陈志远', '李思涵', '张伟', '王建国']
const TALK = [
  '请大家先看一下需求文档，有问题在这里提。',
  '已经看过了，整体没问题，登录流程那一段还要再细化。',
  '登录流程的原型我今天下班前补上。',
  '原型已更新，<b>重点看第三页</b>。',
  '收到，我这边周三开始联调。',
  '测试环境的数据准备好了吗？',
  '准备好了，账号发在群里。',
  '联调时发现两个问题：\n1. 附件超过 10MB 时没有提示；\n2. 退回上一页后，填写的内容丢失。',
  '第一个已修复，第二个正在查。',
  '辛苦了，明天上午十点过一遍进度。',
  '第二个也修复了，请重新验证。',
  '验证通过。',
]

/**
 * Builds two threads with comments six hours apart: of 24, the first is six days old and the last
 * six hours. Authors and texts repeat in turn.
 */
function seed(): Comment[] {
  const authors = AUTHORS.map(idOf)
  const thread = (recordId: string, count: number) =>
    Array.from({ length: count }, (_, index) => ({
      id: `${recordId}-comment-${index + 1}`,
      time: Date.now() - (count - index) * (DAY / 4),
      recordId,
      type: '0',
      authorId: authors[index % authors.length] ?? '',
      contents: TALK[index % TALK.length] ?? '',
      readers: new Set(index < count - 1 ? authors : []),
      visitors: new Set(index < count - 1 ? authors : []),
    }))
  // The last comment of each thread has no readers or visitors, so it is unread for everybody but
  // its author.
  return [...thread('task-1', 24), ...thread('task-2', 3)]
}
export const comments = records('comments', seed)

/**
 * One's own comments never count as unread. The test goes by visitors, not readers, so somebody
 * outside the four sample authors finds the whole thread unread at first.
 */
export const hasUnread = (world: World, recordId: string, me: Person) =>
  comments(world).some((one) => one.recordId === recordId && one.authorId !== me.id && !one.visitors.has(me.id))
