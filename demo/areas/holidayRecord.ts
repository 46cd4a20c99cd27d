// Applications for overtime, leave and time off, as lists, forms and their own page read them.
import type { LeaveDetail, LeaveRow } from '../../src/api/holiday'
import { area, type Call, find, ok, type PageAsked, pageInData } from '../answer'
import { lengthOf, STANDARD } from '../holidays/hours'
import { buttonsFor, hoursLeft, type Leave, leaveFor, leaves, TYPES } from '../holidays/leaves'
import { leads, peopleOf, personOf, superiorOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * The negative states need quotes to be keys, but a numeric status still finds them, since object
 * keys are text.
 */
const STATES = { 0: '待审批', 1: '已通过', 2: '已评定', '-1': '已驳回', '-2': '已撤销' }

/**
 * The row depends on who asks: the buttons are those this caller may use, so the same application
 * can look different to applicant and approver.
 */
function rowOf(leave: Leave, { world, me }: Call): LeaveRow {
  const { id, userId, type, status, startDate, endDate, hours, reason, time } = leave
  // Someone who can no longer be found gets an empty name and picture, so old applications can
  // still be listed.
  const { name = '', headImg = '' } = personOf(world, userId) ?? {}
  const words = { typeStr: TYPES[type], statusStr: STATES[status], addTime: textOf(time) }
  const applied = { id, type, status, startDate, endDate, reason, duration: lengthOf(hours) }
  return { ...applied, ...words, userName: name, headImg, operateBtns: buttonsFor(leave, me) }
}
/**
 * Extends the row with the people concerned and the approver's words.
 */
function detailOf(leave: Leave, call: Call): LeaveDetail {
  const { status, answer = '', userId, auditorId, trusteeId } = leave
  const [user, auditor, trustee] = [userId, auditorId, trusteeId].map((id) => personOf(call.world, id))
  const judge = { reason: status === 2 ? answer : '' }
  // The record has one field for what the approver wrote, and the status tells what it was: at 2
  // the reason for a rating, at -1 that for a rejection. In any other state both come out empty.
  const told = { judge, overruleReason: status === -1 ? answer : '' }
  // The page reads approvers as a list, though an application has one. It is empty when that
  // person cannot be found.
  return { ...rowOf(leave, call), ...told, user, trustee, auditorList: auditor ? [auditor] : [] }
}

/** How much time off a rating brings for each hour. */
const RATES = { 优秀: 1.5, 良好: 1.2, 合格: 1, 待改进: 0.5 }

/**
 * Newest first. `toSorted` gives a new array, so the stored order is left alone.
 */
const sorted = (world: World) => leaves(world).toSorted((one, other) => other.time - one.time)

export default area({
  '/user/nonWorking/list': ({ type, ...asked }: PageAsked & { type: string }, call) => {
    // Type '2' asks for what the caller approves; any other type gives the caller's own
    // applications.
    const isMine = ({ userId, auditorId }: Leave) => (type === '2' ? auditorId : userId) === call.me.id
    return pageInData(sorted(call.world).filter(isMine), asked, (one) => rowOf(one, call))
  },
  '/user/nonWorking/detail': ({ id }: { id: string }, call) => ok(detailOf(find(leaves(call.world), id), call), ''),
  '/user/nonWorking/init': ({ id, action }: Record<string, string>, call) => {
    const { world, me } = call
    if (action === 'judge') {
      // Asks for the same 'judge' button as the step that stores the rating, so the form opens
      // only for those whose rating would be accepted.
      const { hours, startDate, endDate } = leaveFor(call, id, ['judge'])
      // Works out what each rating would bring before it is chosen: 4 hours of overtime give 6
      // hours off at the rate 1.5 and 2 hours at 0.5.
      const judgeRate = Object.entries(RATES).map(([name, rate]) => ({ name, duration: lengthOf(hours * rate) }))
      return ok({ judgeRate, dateRange: `${startDate} 至 ${endDate}`, standardDuration: STANDARD }, '')
    }
    // The hours left, in days with one decimal: 1.25 becomes 12.5, rounds to 13 and shows as 1.3.
    // It is meant for showing, as an application is checked against the exact hours.
    const days = Math.round((hoursLeft(world, me.id) / STANDARD) * 10) / 10
    // Goes through `peopleOf` with a list of one, because the form expects a list of managers.
    const managerList = peopleOf(world, [superiorOf(world, me.id)])
    return ok({ managerList, validExtraDay: days, isAuditSelf: leads(world, me), standardDuration: STANDARD }, '')
  },
})
