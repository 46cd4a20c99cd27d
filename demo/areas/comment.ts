/*
 * Keeps the comments on a record: one handler stamps visitors, one returns a page grouped by day,
 * one appends. All share a single list per world, which stays in ascending time order because
 * sending pushes to its end with a later time than the last. Paging depends on that order, as a
 * comment's time is also the cursor a caller passes as offset. Fetching a page marks its comments
 * as read by the caller.
 */
import type { CommentRow } from '../../src/api/comment'
import { area, ok, refuse } from '../answer'
import { type Comment, comments } from '../comments'
import type { Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { type MessageKind, notify } from '../messages'
import { departmentsOf, portrait } from '../people'
import { roleOf } from '../tasks/parts'
import { findTask } from '../tasks/store'
import { dayOf, textOf } from '../time'
import { tell, type World } from '../world'

/**
 * An author who has viewed their own comment does not make it read; that takes a reader with
 * another id.
 */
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
    // With times 1 to 5 and limit 2, offset 4 going forward gives 3, 2; offset 2 otherwise gives
    // 3, 4; offset 0 gives the newest, 4, 5.
    const wanted = forward === 'true' ? earlier.slice(0, count) : from ? later.slice(0, count) : later.slice(-count)
    for (const one of wanted) one.readers.add(me.id)
    // A Set keeps first appearances, so the days follow the page's own order.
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
    // Two comments in one millisecond still get distinct times: 1000 after 1000 becomes 1001.
    // Equal times would be skipped by the strict comparisons in paging.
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
    // A known task wins over the type; otherwise '1' gives 'note', and an index outside the list
    // falls back to 'task'.
    const about = findTask(world, taskId) ? 'task' : (COMMENTED[Number(type)] ?? 'task')
    const said = contents.replace(/<[^>]*>?/g, ' ').trim() // HTML, of which its words are left
    notify(world, mentioned, { about, id: taskId, text: `在评论中提到了您：${said}`, from: me })
    return ok()
  },
})
