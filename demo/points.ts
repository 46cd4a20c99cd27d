// One ledger of contribution points: whatever the app says of somebody's points is a sum over it.
import type { Bulletin } from '../src/api/message'
import { type Application, counts, sampleApplications } from './applications/samples'
import type { Points } from './ledger'
import { cents } from './numbers'
import { personOf } from './people'
import { pastPoints } from './pointsPast'
import { type Report, reports } from './reports/store'
import { sampleStandards } from './standards'
import { tasks } from './tasks/store'
import type { Task } from './tasks/task'
import { DAY, dayNumber, dayOf, momentOf, startOf, textOf, weekday } from './time'
import { records, type World } from './world'

export type { Points } from './ledger'

const ofTask = ({ id, title, executorId, creatorId, checkerId, score1, completedAt }: Task): Points => {
  const about = { kind: 'task', reason: title, recordId: id, byId: checkerId || creatorId } as const
  return { id, userId: executorId, time: completedAt, score: score1, ...about }
}
const ofReport = ({ id, title, senderId, checkerId, score, confirmedAt }: Report): Points => {
  const about = { kind: 'report', reason: title, recordId: id, byId: checkerId } as const
  return { id, userId: senderId, time: confirmedAt, score, ...about }
}
const ofApplication = ({ id, userId, decidedAt: time, score, detail, standardId }: Application): Points => {
  const standard = structuredClone(sampleStandards.find((one) => one.id === standardId))
  const reason = standard?.active ?? detail
  return { id, userId, time, score, kind: 'behaviour', reason, recordId: id, standard }
}
const ledger = records('points', (world) => {
  const judged = tasks(world).filter(({ status, executorId }) => status === 3 && executorId)
  const confirmed = reports(world).filter(({ status, id }) => status === 2 && !id.startsWith('past-'))
  const applied = structuredClone(sampleApplications.filter(counts))
  return [...judged.map(ofTask), ...confirmed.map(ofReport), ...applied.map(ofApplication), ...pastPoints()].sort(
    (one, other) => other.time - one.time,
  )
})

/** Writes points down: `givePoints(world, { userId, score, kind: 'report', reason: '周报', recordId: report.id })`. */
export function givePoints(
  world: World,
  { time = Date.now(), ...given }: Omit<Points, 'time' | 'id'> & { time?: number },
) {
  const all = ledger(world)
  const earlier = all.findIndex((one) => one.time <= time)
  all.splice(earlier < 0 ? all.length : earlier, 0, { ...given, id: crypto.randomUUID(), time })
}
/** What a record has brought is taken back, all of it or one kind, for instance before it is judged anew. */
export const takePoints = (world: World, recordId: string, kind?: Points['kind']) => {
  const all = ledger(world)
  for (const one of all.filter((points) => points.recordId === recordId && (!kind || points.kind === kind)))
    all.splice(all.indexOf(one), 1)
}

interface Wanted {
  userId?: string
  /** YYYY-MM-DD, both included. */
  from?: string
  to?: string
}
/** The entries of the ledger, latest first. */
export function pointsOf(world: World, { userId, from = '', to = '' }: Wanted = {}) {
  const own = userId ? ledger(world).filter((one) => one.userId === userId) : ledger(world)
  const begin = from ? momentOf(`${from} 00:00`) : 0
  const end = to ? momentOf(`${to} 00:00`) + DAY : Number.POSITIVE_INFINITY
  return own.filter(({ time }) => time >= begin && time < end)
}
export const sum = (list: Points[]) => cents(list.reduce((total, { score }) => total + score, 0))

/** From Monday until today. */
export function thisWeek() {
  const today = dayNumber(Date.now())
  return Array.from({ length: 7 }, (_, day) => dayOf(startOf(today - weekday(today) + day)))
}

/** What everybody is told: whom a standard has brought points, or cost them. */
export const bulletinsOf = (world: World) =>
  ledger(world)
    .filter(({ kind }) => kind === 'behaviour')
    .map(({ id, userId, time, reason, score }): Bulletin => {
      const person = personOf(world, userId)
      const about = { truename: person?.name ?? '', userHeadImg: person?.headImg ?? '' }
      return { id, action: reason, score, addTime: textOf(time), ...about }
    })
