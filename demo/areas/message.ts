/*
 * Answers the calls of the message pages: category list, paged lists, marking as read, likes,
 * details and publishing. Reading starts from messagesOf for the caller, so a message id is looked
 * up among his own messages. Records are tied together by businessId: a publication, the copies
 * sent to its receivers and its likes share it. Publishing stores the text once and notifies each
 * reader with a copy, and the detail page later joins the two again to show who has read it. Likes
 * and read marks change the shared world in place.
 */
import type { LikeDetail, Message, MessageCategory, MessageDays, MessageDetail } from '../../src/api/message'
import { area, type Call, find, ok, refuse } from '../answer'
import { plain } from '../changes'
import type { Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { fansOf } from '../likes'
import { messages, messagesOf, notify, type Received, read } from '../messages'
import { named, need, personOf, portrait, rightOf } from '../people'
import { bulletinsOf } from '../points'
import { publications } from '../publications'
import { dayNumber, textOf } from '../time'
import type { World } from '../world'

/**
 * Category numbers that need their own handling. The first is filled from the bulletins, the
 * second is gathered from the other messages, and the third holds notices about likes, whose text
 * is not the liked message itself.
 */
const [BULLETINS, LIKED, LIKES_OF_ME] = [7, 8, 9]
/** The kinds of message that are good news: published ones, contributions, medals, welfare and achievements. */
const LIKEABLE = [5, 6, 7, 13, 14, 20, 21]
/**
 * Decided by noticeType, which is a different number from the category that the lists filter by.
 */
const canLike = ({ noticeType }: Received) => LIKEABLE.includes(noticeType)

/**
 * A difference of day numbers, not of elapsed hours: 0 is today and 1 is yesterday, so a message
 * from shortly before midnight is already yesterday's shortly after it.
 */
const daysAgo = (time: number) => dayNumber(Date.now()) - dayNumber(time)
const unread = (list: Received[]) => list.filter((one) => !one.isRead).length

/**
 * Liked messages are found by looking through the caller's whole list, whatever their category. A
 * liked message therefore shows up both under its own category and under LIKED, and leaves the
 * latter as soon as the like is withdrawn.
 */
function listed(world: World, me: Person, type: number) {
  const all = messagesOf(world, me)
  if (type !== LIKED) return all.filter((one) => one.category === type)
  return all.filter((one) => canLike(one) && fansOf(world, one.businessId).has(me.id))
}

function row(message: Received, world: World, me: Person): Message {
  // Names the fields that must stay out of the row, since the rest is spread into it. The time
  // goes out as text instead, cut to the time of day for today and yesterday and without the year
  // for older messages.
  const { category, time, receipt, place, ...more } = message
  // A message holds its sender's name, not an id, so the person has to be looked up. When nobody
  // is found the row still goes out, with an empty portrait and id.
  const sender = named(world, message.senderName)
  const fans = fansOf(world, message.businessId)
  return {
    ...more,
    isGood: fans.has(me.id),
    goodCount: fans.size,
    isShowBtn: canLike(message),
    displayPosition: canLike(message),
    addTime: textOf(time).slice(daysAgo(time) < 2 ? 11 : 5),
    senderHeadImg: sender ? portrait(sender) : '',
    senderId: sender?.id ?? '',
  }
}

/** A message as it reads, without its markup. */
const words = ({ contents }: Received) =>
  contents
    .replaceAll('<br>', '\n')
    .replace(/<[^>]+>/g, '')
    .replaceAll('&lt;', '<')
    .replaceAll('&amp;', '&')

/** What a record whose page no message opens has told somebody, the latest first, and where it is found. */
function told(world: World, me: Person, id: string): MessageDetail | undefined {
  // Relies on messagesOf giving the latest first. The latest message becomes the title and the
  // earlier ones follow in the body with their times. As only the caller's messages are searched,
  // somebody who was told nothing gets undefined, which ends in a refusal.
  const [latest, ...earlier] = messagesOf(world, me).filter((one) => one.businessId === id)
  if (!latest) return
  const author = named(world, latest.senderName)
  return {
    title: words(latest),
    contents: [
      `请在${latest.place ?? '工作台的“待确认”、“待审核”或“更多”'}中打开。`,
      ...earlier.map((one) => `\n${textOf(one.time)}\n${words(one)}`),
    ].join('\n'),
    trueName: latest.senderName,
    headImg: author ? portrait(author) : '',
    creatorId: author?.id ?? '',
    userIds: '',
    attachmentList: [],
  }
}

/**
 * Tries the publications first. An id without one belongs to some other record, and told then
 * makes a page from the messages about it.
 */
function detail(world: World, me: Person, id: string): MessageDetail | undefined {
  const found = publications(world).find((one) => one.id === id)
  if (!found) return told(world, me, id)
  // Here the messages of everybody are needed, not just the caller's: each receiver has his own
  // copy with his own isRead.
  const sent = messages(world).filter((one) => one.businessId === id)
  const author = named(world, found.author)
  // A publication opens for its author and for those who hold a message about it. Anyone else gets
  // undefined, the same answer as for an unknown id.
  if (author !== me && !sent.some((one) => one.userId === me.id)) return
  // Without a stored reader list, everybody who got a copy counts as a reader. With one, the
  // author's own copy drops out unless he chose himself.
  const { readerIds = sent.map(({ userId }) => userId) } = found
  const receivers = sent
    .filter(({ userId }) => readerIds.includes(userId))
    .flatMap(({ userId, isRead }) => {
      // Receivers who are no longer among the people are left out by the empty list that flatMap
      // swallows.
      const person = personOf(world, userId)
      return person ? { ...person, isRead } : []
    })
  // The receivers travel as JSON text in userIds, each with the read mark of his copy.
  return {
    title: found.title,
    contents: found.contents,
    trueName: found.author,
    headImg: author ? portrait(author) : '',
    creatorId: author?.id ?? '',
    userIds: author ? JSON.stringify(receivers) : '',
    attachmentList: attachmentsOf(world, id, me).map((file) => ({ ...file, size: file.fileSizeStr })),
  }
}

/**
 * Searching the caller's own list means that another person's message id counts as not found.
 */
const own = ({ world, me }: Call, id: string) => find(messagesOf(world, me), id, '消息不存在')
/**
 * Builds the handlers for both giving and withdrawing a like, so the two share the same checks.
 */
const like =
  (good: boolean) =>
  ({ id }: { id: string }, call: Call) => {
    const { world, me } = call
    const message = own(call, id)
    if (!canLike(message)) return refuse('该消息不能点赞')
    // Likes hang on businessId, so they are shared by the copies of a message. Nothing is written
    // back below: the code counts on fansOf handing out the stored set.
    const fans = fansOf(world, message.businessId)
    if (!good) fans.delete(me.id)
    else {
      fans.add(me.id)
      // The like stands even if the sender can't be found; there is just nobody to thank then.
      const sender = named(world, message.senderName)
      const thanks = { about: 'like', id: message.businessId, text: '赞了您发布的消息', from: me } as const
      if (sender) notify(world, [sender.id], thanks)
    }
    return ok(null, good ? '点赞成功' : '已取消点赞')
  }

export default area(
  {
    '/message/notice/getCount': (_, { world, me }) => ok(null, '', { url: `notice|${unread(messagesOf(world, me))}` }),
    '/message/notice/init': (_, { world, me }) => ok({ allowPublish: rightOf(world, me, 'Message_Publish') > 0 }),
    '/message/notice/getNoticeType': (_, { world, me }) => {
      const [bulletin] = bulletinsOf(world)
      // Categories run from 1 to 16, hence the index plus one.
      const categories = Array.from({ length: 16 }, (_, index): MessageCategory => {
        const type = index + 1
        // Bulletins don't come from the messages, so they have no unread count, and the first one
        // supplies the text and time.
        if (type === BULLETINS)
          return { type, count: 0, content: bulletin?.action ?? '', addTime: bulletin?.addTime ?? '' }
        const list = listed(world, me, type)
        const [latest] = list
        // These messages are already counted under their own categories, so counting them here
        // would show them twice.
        const count = type === LIKED ? 0 : unread(list)
        // The early date is a placeholder that sorts below real times, which moves empty
        // categories to the end of the list.
        return { type, count, content: latest?.contents ?? '', addTime: latest ? textOf(latest.time) : '0001-01-01' }
      })
      // Comparing as text works because the times begin with the year; swapping the operands puts
      // the latest first.
      return ok(categories.sort((one, other) => other.addTime.localeCompare(one.addTime)))
    },
    '/message/notice/getNoticeList': ({ type, page }: { type: string; page: string }, { world, me }) => {
      const all = listed(world, me, Number(type))
      // Pages count from 1 and hold ten: page 3 starts at 20 and takes the messages at 20 to 29.
      const from = (Number(page) - 1) * 10
      const wanted = all.slice(from, from + 10)
      // Splits the ten messages of this page by age, not the whole list, so a group may be empty
      // on one page and filled on the next.
      const of = (fits: (days: number) => boolean) =>
        wanted.filter((one) => fits(daysAgo(one.time))).map((one) => row(one, world, me))
      return ok({
        todayNotice: of((days) => days < 1),
        yesterdayNotice: of((days) => days === 1),
        earlierNotice: of((days) => days > 1),
        count: all.length,
      } satisfies MessageDays)
    },
    '/message/notice/read': ({ id }: { id: string }, call) => {
      read(call, [own(call, id)])
      return ok()
    },
    '/message/notice/updateStatus': (_, call) => {
      read(call, messagesOf(call.world, call.me))
      return ok(null, '已全部标记为已读')
    },
    '/message/notice/addGood': like(true),
    '/message/notice/cancelGood': like(false),
    '/message/notice/addGoodDetail': ({ id }: { id: string }, call) => {
      const { world, me } = call
      const message = own(call, id)
      // The id may belong to a notice about a like, whose text is only the thanks. The message
      // that was liked has the same businessId in another category, and its words make the better
      // title.
      const liked = messagesOf(world, me).find(
        (one) => one.businessId === message.businessId && one.category !== LIKES_OF_ME,
      )
      // Going through the people rather than the fans gives their order and leaves out fans who
      // are no longer among them.
      const fans = world.people.filter((one) => fansOf(world, message.businessId).has(one.id))
      return ok({
        title: words(liked ?? message),
        userList: fans.map((one) => ({ name: one.name, headImg: portrait(one) })),
      } satisfies LikeDetail)
    },
    '/message/notice/detail': ({ id }: { id: string }, { world, me }) => {
      const found = detail(world, me, id)
      return found ? ok(found) : refuse('消息不存在或您无权查看')
    },
    '/message/notice/send': (
      { title, userIds, contents, attachment }: Record<'title' | 'userIds' | 'contents' | 'attachment', string>,
      call,
    ) => {
      const { world, me } = call
      need(call, 'Message_Publish', '您没有发布消息的权限')
      // The publication and the notices about it share this id, which is how detail finds the
      // copies again.
      const message = { about: 'publication', id: crypto.randomUUID() } as const
      const written = { title, contents: decodeURIComponent(contents), author: me.name, time: Date.now() }
      // The JSON is parsed before anything is stored, so malformed lists throw without leaving
      // half a publication behind.
      const readerIds: string[] = JSON.parse(userIds)
      attach(world, message.id, JSON.parse(attachment))
      // Its author finds it among his own messages, and there who has read it.
      notify(world, [...readerIds, me.id], { ...message, text: plain(title), from: me.name })
      publications(world).push({ ...message, ...written, readerIds })
      // The author's own copy is marked as read at once, or his own message would raise his unread
      // count. This has to follow notify, which creates the copy.
      read(
        call,
        messagesOf(world, me).filter(({ businessId }) => businessId === message.id),
      )
      return ok(null, '发布成功')
    },
  },
  {
    // Turns the stored publications into message entries, with the title stripped of its markup.
    messages: (world) =>
      publications(world).map(({ id, about, title, author, time }) => ({
        about,
        id,
        text: plain(title),
        from: author,
        time,
      })),
  },
)
