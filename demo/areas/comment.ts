import type { CommentRow } from '../../src/api/comment'
import { area, ok, refuse } from '../answer'
import { idOf, type Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { type MessageKind, notify } from '../messages'
import { departmentsOf, portrait } from '../people'
import { roleOf } from '../tasks/parts'
import { findTask } from '../tasks/store'
import { dayOf, textOf } from '../time'
import { records, tell, type World } from '../world'

interface Comment {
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

function seed(): Comment[] {
  const authors = AUTHORS.map(idOf)
  const day = 24 * 3600000
  const thread = (recordId: string, count: number) =>
    Array.from({ length: count }, (_, index) => ({
      id: `${recordId}-comment-${index + 1}`,
      time: Date.now() - (count - index) * (day / 4),
      recordId,
      type: '0',
      authorId: authors[index % authors.length] ?? '',
      contents: TALK[index % TALK.length] ?? '',
      readers: new Set(index < count - 1 ? authors : []),
      visitors: new Set(index < count - 1 ? authors : []),
    }))
  return [...thread('task-1', 24), ...thread('task-2', 3)]
}
const comments = records('comments', seed)

export const hasUnread = (world: World, recordId: string, me: Person) =>
  comments(world).some((one) => one.recordId === recordId && one.authorId !== me.id && !one.visitors.has(me.id))

function row({ id, time, recordId, authorId, contents, readers }: Comment, world: World, me: Person): CommentRow {
  const author = world.people.find((one) => one.id === authorId)
  const [department] = author ? departmentsOf(world, author) : []
  return {
    mId: id,
    timeStamp: time,
    userId: authorId,
    headImg: portrait(author ?? { id: authorId }),
    trueName: author?.name ?? '',
    role: roleOf(findTask(world, recordId), authorId),
    departmentName: department?.name ?? '',
    isMySelf: authorId === me.id,
    isRead: [...readers].some((reader) => reader !== authorId),
    contents,
    attachs: attachmentsOf(world, id, me),
    addTime: textOf(time),
  }
}

/** What is commented on, as the app numbers it. */
const COMMENTED: MessageKind[] = ['task', 'note', 'projectTask', 'leave']

interface Wanted {
  taskId: string
  type: string
  offset: string
  forward: string
  limit: string
}

export default area({
  '/message/notice/tipRead': ({ id }: { id: string }, { world, me }) => {
    for (const one of comments(world)) if (one.recordId === id) one.visitors.add(me.id)
    return ok()
  },
  '/task/taskInfo/taskNotice': ({ taskId, type, offset, forward, limit }: Wanted, { world, me }) => {
    const all = comments(world).filter((one) => one.recordId === taskId && one.type === type)
    const from = Number(offset)
    const earlier = all.filter((one) => one.time < from).reverse()
    const later = all.filter((one) => one.time > from)
    const count = Number(limit)
    const wanted = forward === 'true' ? earlier.slice(0, count) : from ? later.slice(0, count) : later.slice(-count)
    for (const one of wanted) one.readers.add(me.id)
    const days = [...new Set(wanted.map((one) => dayOf(one.time)))]
    const groups = days.map((day) => ({
      sendList: wanted.filter((one) => dayOf(one.time) === day).map((one) => row(one, world, me)),
    }))
    return ok(groups, '', { total: all.length })
  },
  '/task/taskInfo/sendTaskNotice': (
    {
      taskId,
      type,
      content,
      attachs,
      atUserId,
    }: Record<'taskId' | 'type' | 'content' | 'attachs' | 'atUserId', string>,
    { world, me },
  ) => {
    const contents = decodeURIComponent(content)
    if (!contents.trim() && !attachs) return refuse('请输入评论内容')
    const id = crypto.randomUUID()
    const time = Math.max(Date.now(), (comments(world).at(-1)?.time ?? 0) + 1)
    comments(world).push({
      id,
      time,
      recordId: taskId,
      type,
      authorId: me.id,
      contents,
      readers: new Set(),
      visitors: new Set(),
    })
    attach(world, id, attachs ? JSON.parse(attachs) : [])
    tell(world, 'sendtasknotice', { businessId: taskId, type })
    const mentioned = JSON.parse(atUserId || '[]') as string[]
    const about = findTask(world, taskId) ? 'task' : (COMMENTED[Number(type)] ?? 'task')
    const said = contents.replace(/<[^>]*>?/g, ' ').trim() // HTML, of which its words are left
    notify(world, mentioned, { about, id: taskId, text: `在评论中提到了您：${said}`, from: me })
    return ok()
  },
})
