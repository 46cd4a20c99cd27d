// Inspections, from the moment that a plan issues them until all is in order.
import { area, type Call, ok, page } from '../answer'
import { passTime } from '../inspection/clock'
import { isWanted, type Wanted } from '../inspection/filter'
import { heldBy } from '../inspection/leavers'
import { isProblem } from '../inspection/levels'
import { moves } from '../inspection/moves'
import { type Inspection, Status } from '../inspection/record'
import { isOpen, waitsFor } from '../inspection/steps'
import { inspections, involved, sees } from '../inspection/store'
import { type Asked, start, submit, wantedBy } from '../inspection/submit'
import { detailOf, rowOf } from '../inspection/views'
import { pendingOf } from '../inspection/waiting'
import { sampleMessages } from '../samples'
import { dayNumber } from '../time'

/**
 * Builds the handler of a list from its own condition. What the caller may see is checked first,
 * so a condition can only narrow the list and need not deal with rights itself.
 */
const listBy =
  <Given extends Wanted>(fits: (one: Inspection, call: Call, asked: Given) => unknown) =>
  (asked: Given, call: Call) => {
    const { world, me } = call
    const wanted = inspections(world).filter((one) => sees(one, world, me) && fits(one, call, asked))
    return page(wanted, asked, (one) => rowOf(world, one))
  }

/** What a list's filter calls the states. Any other code finds all. */
const FILTERS: Record<string, number[]> = {
  1: [Status.running],
  2: [Status.inAudit],
  3: [Status.toConfirm],
  4: [Status.refusalAppealed, Status.resultAppealed],
}
interface TaskWanted extends Wanted {
  issue?: string
  isCC?: string
  planId?: string
}
/**
 * Each filter that is not set lets everything through. An issue that is missing, empty or '0'
 * becomes NaN or 0 and is skipped, while '2' keeps only inspections of level 2.
 */
const isMeant = (one: Inspection, asked: TaskWanted) =>
  isWanted(one, asked) &&
  (FILTERS[asked.status ?? '']?.includes(one.status) ?? true) &&
  (!Number(asked.issue) || one.level === Number(asked.issue))

const isToInspect = ({ status }: Inspection) => status === Status.running

/**
 * The lists for pending and handling divide open work by whose turn it is: pending holds what
 * waits for the caller but is no longer to be inspected, handling what waits for someone else. For
 * handling, `ccIds` is emptied before asking who is involved, so having only been sent a copy does
 * not put an inspection there.
 */
export default area(
  {
    // Without a state, the home asks for what is to be done, or goes on.
    '/equipmentInspection/task/list': listBy((one, { me }, asked: TaskWanted) => {
      // Answered before the other filters, so a state, level or keyword sent along has no effect
      // on the list of copies.
      if (asked.isCC === 'true') return isOpen(one) && one.ccIds.includes(me.id)
      // An empty state differs from a missing one: '' finds inspections in every state, while
      // undefined leaves only the running ones.
      return isMeant(one, asked) && (asked.status !== undefined || isToInspect(one))
    }),
    '/equipmentInspection/task/pendingList': listBy((one, { me }) => waitsFor(one, me) && !isToInspect(one)),
    '/equipmentInspection/task/handlingList': listBy(
      (one, { me }) => isOpen(one) && !waitsFor(one, me) && involved({ ...one, ccIds: [] }).includes(me.id),
    ),
    '/equipmentInspection/task/historyList': listBy((one, _, asked: TaskWanted) => {
      // An inspection counts as history as soon as it has a level, even while it is still open.
      const isOver = !!one.level || !isOpen(one)
      // Asking for one plan replaces that condition, so all its inspections appear, those not yet
      // inspected included.
      return isMeant(one, asked) && (asked.planId ? one.planId === asked.planId : isOver)
    }),
    '/equipmentInspection/task/statistics': (_, { world, me }) => {
      // The figures count only what the caller may see, so two people can get different numbers.
      const seen = inspections(world).filter((one) => sees(one, world, me))
      // Both figures for today start from here. Inspections with a level count as inspected; those
      // without count as missing only while open, so one that closed without a level is in
      // neither. The abnormal figure covers all days.
      const today = seen.filter(({ time }) => dayNumber(time) === dayNumber(Date.now()))
      return ok({
        todayNoInspection: today.filter((one) => isOpen(one) && !one.level).length,
        todayInspection: today.filter(({ level }) => level).length,
        abnormal: seen.filter((one) => isOpen(one) && isProblem(one)).length,
      })
    },
    '/equipmentInspection/task/detail': (asked: Asked, call) =>
      ok(detailOf(call, wantedBy(asked, call), !!asked.scanId)),
    '/equipmentInspection/task/submitInit': start,
    '/equipmentInspection/task/submit': submit,
    ...moves,
  },
  {
    pending: (world, me) => pendingOf({ world, me }),
    // With nothing waiting the count is -1, not 0.
    counts: (world, me) => ({ EquipmentInspection: pendingOf({ world, me }).length || -1 }),
    messages: sampleMessages(
      [0.5, 'inspectionTask', 'inspection-task-1', '「地下泵房循环泵日检」已超过截止时间，请尽快巡检'],
      [3.3, 'inspectionPlan', 'inspection-plan-1', '您已加入巡检计划「仓库消防设施周检」'],
    ),
    unfinished: heldBy,
    // Lets the inspections catch up with the passing of time.
    tick: (world) => passTime(world),
  },
)
