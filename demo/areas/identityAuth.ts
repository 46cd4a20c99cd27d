// Whom people let act for them in the web console.
import type { Authorisation } from '../../src/api/identityAuth'
import { area, type Call, find, ok, type PageAsked, page, remove, stop } from '../answer'
import { entriesOf, note, recordsOf } from '../changes'
import { idOf, type Person } from '../company'
import { chosenPerson, personOf } from '../people'
import { DAY, inDays, momentOf, textOf } from '../time'
import { records, type World } from '../world'

/**
 * The stored form. show strips both ids before an entry goes out and puts the represented person's
 * partner, looked up by userId, in their place.
 */
interface Kept {
  id: string
  /** Who is represented, and by whom. */
  ownerId: string
  userId: string
  /**
   * 1 runs without a time limit and may hold NO_TIME in both times; 0 needs a real start and end,
   * which readPeriod enforces.
   */
  type: 0 | 1
  startTime: string
  endTime: string
  addTime: string
  remark: string
}
const NO_TIME = '0001-01-01'
/**
 * Each owner has a log of their own, so the record list needs no further filter to show just the
 * caller's entries.
 */
const logOf = ({ id }: Pick<Person, 'id'>) => `identityAuth-${id}`

/** To whom, from when until when; without times for good. Oldest first. */
const SAMPLES: [name: string, from?: number, until?: number][] = [['王建国', -40, -33], ['潘悦'], ['林晓雯', -2, 5]]
const authorisations = records('identityAuth', (world): Kept[] => {
  const owner = world.people.find(({ id }) => id === idOf('陈志远'))
  const samples = SAMPLES.map(([name, from, until], at): Kept => {
    // The samples lie four days apart: with three of them the first is dated 12 days back, the
    // second 8 and the last 4.
    const time = Date.now() - (SAMPLES.length - at) * 4 * DAY
    if (owner) note({ world, me: owner }, logOf(owner), { action: '新增', title: `授权给${name}`, time })
    return {
      id: `identityAuth-${at + 1}`,
      ownerId: idOf('陈志远'),
      userId: idOf(name),
      type: from === undefined ? 1 : 0,
      startTime: from === undefined ? NO_TIME : inDays(from, '09:00'),
      endTime: until === undefined ? NO_TIME : inDays(until),
      addTime: textOf(time),
      remark: '',
    }
  })
  // Turned round to newest first, the order that add keeps by putting new entries at the front.
  return samples.reverse()
})
/**
 * Finding an entry through this list limits detail, edit and delete to what the caller owns. The
 * array is a new one but holds the stored objects, so a change to an entry lasts, while adding and
 * removing must go to authorisations(world).
 */
const ownOf = ({ world, me }: Call) => authorisations(world).filter(({ ownerId }) => ownerId === me.id)
const show = (world: World, { userId, ownerId, ...one }: Kept): Authorisation => ({
  ...one,
  userInfo: personOf(world, userId),
})

type Sent = Partial<Record<'id' | 'userId' | 'type' | 'authType' | 'startTime' | 'endTime' | 'remark', string>>
/**
 * authType wins when both it and type are sent. '1' fills missing times with NO_TIME; anything
 * else needs both times, and the end must be strictly later, so equal times are turned down.
 */
function readPeriod({ type, authType = type, startTime, endTime }: Sent): Pick<Kept, 'type' | 'startTime' | 'endTime'> {
  if (authType === '1') return { type: 1, startTime: startTime || NO_TIME, endTime: endTime || NO_TIME }
  if (!startTime || !endTime) return stop('请选择授权期限')
  if (momentOf(startTime) >= momentOf(endTime)) return stop('授权截止时间必须晚于开始时间')
  return { type: 0, startTime, endTime }
}
const nameOf = ({ world }: Call, { userId }: Kept) => personOf(world, userId)?.name ?? ''

export default area({
  '/secretary/identityAuth/list': (asked: PageAsked, call) => page(ownOf(call), asked, (one) => show(call.world, one)),
  '/secretary/identityAuth/detail': ({ id }: Sent, call) => ok(show(call.world, find(ownOf(call), id))),
  '/secretary/identityAuth/add': (sent: Sent, call) => {
    const { world, me } = call
    const { userId = '', remark = '' } = sent
    if (userId === me.id) stop('不能授权给自己')
    chosenPerson(world, userId, '该成员不存在')
    const addTime = textOf(Date.now())
    // readPeriod runs while the object is being built, so a bad period ends the request before the
    // entry is stored or logged.
    const added = { id: crypto.randomUUID(), ownerId: me.id, userId, addTime, remark, ...readPeriod(sent) }
    authorisations(world).unshift(added)
    note(call, logOf(me), { action: '新增', title: `授权给${nameOf(call, added)}` })
    return ok(null, '授权成功')
  },
  '/secretary/identityAuth/edit': (sent: Sent, call) => {
    // The period is read before Object.assign writes into the stored entry, so a refused one
    // leaves the entry as it was.
    const own = Object.assign(find(ownOf(call), sent.id), readPeriod(sent))
    note(call, logOf(call.me), { action: '修改', title: `修改了给${nameOf(call, own)}的授权` })
    return ok(null, '修改成功')
  },
  '/secretary/identityAuth/delete': ({ id }: Sent, call) => {
    const own = find(ownOf(call), id)
    // Removed from the full store, since taking it out of the filtered copy would change nothing.
    remove(authorisations(call.world), own)
    note(call, logOf(call.me), { action: '删除', title: `结束了给${nameOf(call, own)}的授权` })
    return ok(null, '删除成功')
  },
  '/secretary/identityAuth/recordList': (asked: PageAsked, call) => {
    authorisations(call.world) // the samples write theirs down
    // recordsOf takes a list, so each entry goes in alone and its single record is taken out
    // again.
    return page(entriesOf(call.world, logOf(call.me)), asked, (entry) => recordsOf(call, [entry])[0])
  },
})
