// The history of contributions: everybody's own, and for leaders that of their people.
import type { ApplicationRow, HistoryFilter } from '../../src/api/scoreApply'
import { area, type Call, type PageAsked, pageInData } from '../answer'
import { type Origin, originsOf } from '../applications/origins'
import type { Application } from '../applications/samples'
import { STATES } from '../applications/steps'
import { applications, rowOf } from '../applications/store'
import { atWorkSince, personOf, staffOf } from '../people'
import { type Points, pointsOf } from '../points'
import { textOf } from '../time'

/** Whose points this person may see. */
function seen({ world, me }: Call) {
  // Only departments that this person manages count. Without any, the set holds just the person's
  // own id.
  const led = world.departments.filter(({ managerId }) => managerId === me.id)
  return new Set([me.id, ...led.flatMap(({ id }) => staffOf(world, id, atWorkSince(world))).map(({ id }) => id)])
}

type Origins = Map<string, Origin>
const [APPLICATION, TASK, REPORT, NOTHING] = [2, 4, 5, 0]
/** Where the points come from, as the app numbers it. */
function typeOf({ kind, recordId }: Points, known: Origins) {
  // An entry without a known origin gives an empty object, so businessType is undefined and the
  // kind decides.
  const { businessType } = known.get(recordId) ?? {}
  // The origin goes before the kind. A behaviour standard given while a task or report was judged
  // therefore counts as TASK or REPORT, and only one without such an origin as APPLICATION.
  if (businessType) return businessType === 1 ? TASK : REPORT
  return kind === 'behaviour' ? APPLICATION : NOTHING
}

/**
 * One row of the history. Entries that came from an application borrow its row; the others are put
 * together from the entry and its two people.
 */
function show(one: Points, known: Origins, call: Call): ApplicationRow {
  const { world } = call
  const application = applications(world).find(({ id }) => id === one.recordId)
  const scoreType = typeOf(one, known)
  // An entry that counts as an application points to itself at first, which holds only where no
  // application is found. Otherwise the next line sets the id of the real one.
  const origin = { id: one.id, scoreType, businessId: scoreType === APPLICATION ? one.id : one.recordId }
  // The order of the spreads matters: the row brings an id of its own, which must give way to that
  // of the entry, and businessId then leads back to the application.
  if (application) return { ...rowOf(application, call), ...origin, businessId: application.id }
  const user = personOf(world, one.userId)
  const by = personOf(world, one.byId)
  // An entry in the ledger has already been granted, so its status is fixed at 2. People who
  // cannot be found leave empty names and pictures.
  return {
    ...origin,
    action: one.reason,
    score: one.score,
    status: 2,
    statusStr: STATES[2]!,
    addTime: textOf(one.time),
    applyTrueName: by?.name ?? '',
    applyHeadImg: by?.headImg ?? '',
    trueName: user?.name ?? '',
    userHeadImg: user?.headImg ?? '',
  }
}

type Asked = PageAsked & Partial<Record<keyof HistoryFilter, string>>
/**
 * Filters the ledger by what was asked, but never beyond the people from seen: asking for an
 * executor outside that set gives an empty list.
 */
function found({ keyword = '', creater, executor, createTime, endTime, range = '0' }: Asked, call: Call) {
  const { world } = call
  const people = seen(call)
  // Who has applied anonymously is found by nobody else.
  const names = ({ isAnonymous, applicantId }: Application) => !isAnonymous || applicantId === call.me.id
  // For others, an anonymous application is entered with an empty string instead of its applicant.
  const by = new Map(applications(world).map((one) => [one.id, names(one) ? one.applicantId : '']))
  // This must stay ?? and not become ||. The empty string of an anonymous application has to hold,
  // since falling through to byId could give away who applied.
  const starter = ({ recordId, byId }: Points) => by.get(recordId) ?? byId
  // Range '1' keeps gains and '2' losses. Any other value, such as the default '0', has no test
  // here and lets every score through.
  const signs: Record<string, (score: number) => boolean> = { 1: (score) => score > 0, 2: (score) => score < 0 }
  return pointsOf(world, { userId: executor, from: createTime, to: endTime })
    .filter(
      ({ userId, score, reason }) => people.has(userId) && (signs[range]?.(score) ?? true) && reason.includes(keyword),
    )
    .filter((one) => !creater || starter(one) === creater)
}

export default area({
  '/score/apply/historyList': (asked: Asked, call) => {
    // Worked out once for the whole request and then shared by all rows, rather than again for
    // each of them.
    const known = originsOf(call.world)
    return pageInData(found(asked, call), asked, (one) => show(one, known, call))
  },
})
