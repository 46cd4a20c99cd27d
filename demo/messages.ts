// The messages that people receive.
import type { Call } from './answer'
import { plain } from './changes'
import type { Person } from './company'
import { settingsOf } from './settings'
import { shared } from './shares'
import { HOUR, textOf } from './time'
import { records, tell, type World } from './world'

/** What a message can be about: the category that lists it, and the number by which the app finds the record's page. */
const KINDS = {
  task: [1, 1],
  projectTask: [3, 10],
  autoTask: [1, 4],
  report: [2, 2],
  project: [3, 3],
  application: [4, 6],
  standard: [4, 7],
  identity: [4, 20],
  publication: [5, 5],
  note: [5, 8],
  notePackage: [5, 9],
  leave: [5, 17],
  salary: [5, 34],
  medal: [6, 13],
  like: [9, 12],
  target: [10, 18],
  achievement: [11, 21],
  welfare: [12, 14],
  inspectionPlan: [13, 22],
  inspectionTask: [13, 23],
  carOrder: [14, 24],
  safeOrder: [15, 25],
  platform: [16, 33],
} as const
export type MessageKind = keyof typeof KINDS

export interface Message {
  about: MessageKind
  /** The record's. */
  id: string
  /** HTML; before it stands the sender's name. */
  text: string
  /** A colleague, or another system. */
  from?: string
  /** What has happened, where the record's page depends on it. */
  operator?: number
  /** Who is told when it has been read. */
  receiptTo?: string
}
/** One that was received before anybody looked, by everybody unless it says by whom. */
export interface Sent extends Message {
  to?: string[]
  time: number
  isRead?: boolean
}

export interface Received {
  id: string
  userId: string
  category: number
  noticeType: number
  businessId: string
  senderName: string
  contents: string
  operator: number
  time: number
  isRead: boolean
  receiptTo?: string
}

function contentOf({ about, id: businessId, text, from = '', operator = 0, receiptTo }: Message) {
  const [category, noticeType] = KINDS[about]
  const contents = from ? `<b>${plain(from)}</b> ${text}` : text
  return { category, noticeType, businessId, senderName: from, contents, operator, receiptTo }
}

/** Everybody's, latest first. */
export const messages = records('messages', (world): Received[] => {
  const all = shared('messages').flatMap((ask) => ask(world))
  const everybody = world.people.map(({ id }) => id)
  return all
    .sort((one, other) => other.time - one.time)
    .flatMap(({ to = everybody, time, isRead = time < Date.now() - 2 * HOUR, ...message }, at) => {
      const content = contentOf(message)
      return to.map((userId) => {
        const id = `message-${everybody.indexOf(userId) + 1}-${at + 1}`
        return { ...content, id, userId, time, isRead }
      })
    })
})
export const messagesOf = (world: World, { id }: Person) => messages(world).filter((one) => one.userId === id)

/** Puts a message into people's lists, and lets them know: `notify(world, [id], { about: 'report', id, text })`. */
export function notify(world: World, userIds: string[], message: Message) {
  const content = { ...contentOf(message), time: Date.now(), isRead: false }
  const to = [...new Set(userIds)].filter(Boolean)
  messages(world).unshift(...to.map((userId) => ({ ...content, id: crypto.randomUUID(), userId })))
  const event = { businessType: 0, module: 'notice', eventId: crypto.randomUUID() }
  const hears = (id: string) => message.about === 'task' || hearsNow(world, id)
  tell(world, 'updatebusinessdata', event, to.filter(hears))
}

/** Outside the hours that they prefer, people find the other messages only when they look. */
function hearsNow(world: World, userId: string) {
  const me = world.people.find(({ id }) => id === userId)
  const [from = 0, to = 24] = (me && settingsOf(world, me).noticeDuration) ?? []
  const hour = Number(textOf(Date.now()).slice(11, 13))
  return hour >= from && hour < to
}

/** The user has read these. */
export function read({ world, me }: Pick<Call, 'world' | 'me'>, list: Received[]) {
  for (const one of list.filter(({ isRead }) => !isRead)) {
    one.isRead = true
    const receipt = { about: 'task', id: one.businessId, text: '已查看您的提醒', from: me.name } as const
    if (one.receiptTo) notify(world, [one.receiptTo], receipt)
  }
}
