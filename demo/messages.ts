// The messages that people receive.
import type { Call } from './answer'
import { plain } from './changes'
import { type Person, people } from './company'
import { KINDS, type Message } from './message'
import { settingsOf } from './settings'
import { shared } from './shares'
import { HOUR, textOf } from './time'
import { records, tell, type World } from './world'

export type { Message, MessageKind, Sent } from './message'

export interface Received {
  id: string
  userId: string
  category: number
  noticeType: number
  assuranceTaskTargetType?: string
  businessId: string
  senderName: string
  contents: string
  operator: number
  time: number
  isRead: boolean
  place?: string
  receipt?: Message['receipt']
}

/**
 * An entry of KINDS is taken apart by position: assuranceTask gives category 13, noticeType 32 and
 * the target 'task', while entries of two numbers leave the target undefined. A sender's name is
 * put before the text in bold, so a text from somebody should read on from the name.
 */
function contentOf({ about, id: businessId, text, from = '', operator = 0, ...more }: Message) {
  const [category, noticeType, ...target] = KINDS[about]
  const senderName = typeof from === 'string' ? from : from.name
  const contents = senderName ? `<b>${plain(senderName)}</b> ${text}` : text
  const { place, receipt } = more
  const assuranceTaskTargetType = target.at(0)
  return { category, noticeType, assuranceTaskTargetType, businessId, senderName, contents, operator, place, receipt }
}

/** Everybody's, latest first. */
export const messages = records('messages', (world): Received[] => {
  // Each contributor is asked with this world. Unless an entry says otherwise, it counts as read
  // once it is over two hours old.
  const all = shared('messages').flatMap((ask) => ask(world))
  const everybody = people.map(({ id }) => id) // whoever comes later has received none of them
  return all
    .sort((one, other) => other.time - one.time)
    .flatMap(({ to = everybody, time, isRead = time < Date.now() - 2 * HOUR, ...message }, at) => {
      const content = contentOf(message)
      return to.map((userId) => {
        // The id is made of the receiver's place among the people and the message's place after
        // sorting, both from 1: the first person's latest is message-1-1. The likes pick out the
        // first person's copies by the start 'message-1-', so this form must stay.
        const id = `message-${everybody.indexOf(userId) + 1}-${at + 1}`
        return { ...content, id, userId, time, isRead }
      })
    })
})
/**
 * These are the stored records themselves, not copies, so marking one as read lasts.
 */
export const messagesOf = (world: World, { id }: Person) => messages(world).filter((one) => one.userId === id)

/** Puts a message into people's lists, and lets them know: `notify(world, [id], { about: 'report', id, text })`. */
export function notify(world: World, userIds: string[], message: Message) {
  const content = { ...contentOf(message), time: Date.now(), isRead: false }
  // False where the sender is another system or nobody, and then no receiver is dropped below.
  const senderId = typeof message.from === 'object' && message.from.id
  // Doubles, empty ids and the sender fall out: ['a', 'a', '', 'me'] sent by 'me' leaves ['a'].
  const to = [...new Set(userIds)].filter((id) => id && id !== senderId)
  // New ones go in front, which keeps the list latest first, and they are in before anybody is
  // told to look.
  messages(world).unshift(...to.map((userId) => ({ ...content, id: crypto.randomUUID(), userId })))
  const event = { businessType: 0, module: 'notice', eventId: crypto.randomUUID() }
  // Only the event is held back by the hours; the message itself is already in everyone's list.
  // Those about a task are announced at any hour.
  const hears = (id: string) => message.about === 'task' || hearsNow(world, id)
  tell(world, 'updatebusinessdata', event, to.filter(hears))
}

/** Who wasn't among these people before hears of it: `welcome(call, before, now, { about: 'project', id, text })`. */
export const welcome = (
  { world, me }: Pick<Call, 'world' | 'me'>,
  before: string[],
  now: string[],
  message: Omit<Message, 'from'>,
) => {
  // From ['a', 'b'] to ['b', 'c'] only 'c' is told.
  const added = now.filter((id) => !before.includes(id))
  notify(world, added, { ...message, from: me })
}

/** Outside the hours that they prefer, people find the other messages only when they look. */
function hearsNow(world: World, userId: string) {
  const me = world.people.find(({ id }) => id === userId)
  // Without a preference the range is 0 to 24, the whole day. The end is not included: 9 to 18
  // lasts until 17:59.
  const [from = 0, to = 24] = (me && settingsOf(world, me).noticeDuration) ?? []
  const hour = Number(textOf(Date.now()).slice(11, 13))
  return hour >= from && hour < to
}

/** The user has read these. */
export function read({ world, me }: Pick<Call, 'world' | 'me'>, list: Received[]) {
  // Those already read are skipped, so opening a message again sends no second receipt.
  for (const one of list.filter(({ isRead }) => !isRead)) {
    one.isRead = true
    if (!one.receipt) continue
    const { to, text } = one.receipt
    notify(world, [to], { about: 'task', id: one.businessId, text, from: me })
  }
}
