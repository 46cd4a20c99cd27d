// From an application to its end: every step changes the record, is written down, and told to whom it concerns.
import type { LeaveType } from '../../src/api/holiday'
import { area, type Call, ok, refuse, stop } from '../answer'
import { edited, note, plain } from '../changes'
import { attach } from '../files'
import { faultOf, hoursBetween, hoursOf, STANDARD } from '../holidays/hours'
import { hoursLeft, type Leave, leaveFor, leaves, TYPES } from '../holidays/leaves'
import { notify } from '../messages'
import { findApprovers } from '../organisation/handOver'
import { leads, superiorOf } from '../people'
import { dayNumber, momentOf } from '../time'
import type { World } from '../world'

type Length = Record<'day' | 'hour', string>
interface Sent {
  id: string
  reason?: string
  type?: string
  content?: string
  attachs?: string[]
  duration?: Length
}

const tell = ({ world, me }: Call, to: string, { id }: Leave, text: string) =>
  notify(world, [to], { about: 'leave', id, text, from: me })

/** The hours between these dates, or the call ends with what is wrong with them. */
function hoursFor(world: World, userId: string, { id, type, startDate, endDate }: Omit<Partial<Leave>, 'hours'>) {
  // Dates that are missing or make no sense are left to `faultOf`, whose text ends the call before
  // any overlap is looked for.
  const [from, to] = [momentOf(startDate), momentOf(endDate)]
  const fault = faultOf(from, to)
  if (fault) stop(fault)
  const taken = leaves(world).find((one) => {
    // Two periods meet when each starts before the other ends. One that ends at noon does not meet
    // one that starts at noon, as both comparisons are strict.
    const meets = one.startDate < (endDate ?? '') && one.endDate > (startDate ?? '')
    // The application's own id is left out, or changing its dates would collide with its old ones.
    // Rejected and withdrawn applications have a negative status and leave their time free again.
    return meets && one.id !== id && one.userId === userId && one.status >= 0
  })
  if (taken) stop(`与已有的${TYPES[taken.type]}申请（${taken.startDate} 至 ${taken.endDate}）时间重叠`)
  return hoursBetween(from, to, type ?? 1)
}
/** Who approves may change the length, but not beyond a working day for each day. */
function checkFits({ startDate, endDate }: Pick<Leave, 'startDate' | 'endDate'>, hours: number) {
  // Both the first and the last day count: from the 3rd to the 5th is 5 - 3 + 1 = 3 days, hence at
  // most three times the standard hours.
  const days = dayNumber(momentOf(endDate)) - dayNumber(momentOf(startDate)) + 1
  if (hours > days * STANDARD) stop(`时长不能超过${days}天`)
}
/** Nobody takes more time off than overtime has brought, besides what this application had taken. */
function checkLength(world: World, userId: string, type: LeaveType, hours: number, had = 0) {
  // Written as a negation so that NaN, from a length that is no number, is refused along with 0
  // and less.
  if (!(hours > 0)) stop(type === 1 ? '所选时间内没有加班时长' : '所选时间内没有工作时间')
  // `had` gives back what this application already takes from the balance. With 2 hours left and 6
  // already taken by it, 8 are allowed and 9 are not; a new application has taken nothing yet.
  if (type === 3 && hours > hoursLeft(world, userId) + had) stop('可调休天数不足')
}

function apply(
  { type: sent, startDate, endDate, reason = '', attachs = [], duration }: Sent & Partial<Leave>,
  call: Call,
) {
  const { world, me } = call
  const type = Number(sent) as LeaveType
  // A missing type becomes NaN, which is no key of TYPES, so it is refused here like any unknown
  // number.
  if (!(type in TYPES)) return refuse('请选择申请类型')
  if (!reason.trim()) return refuse('请输入申请原因')
  // Runs even when a leader states their own length, since it also checks the dates and looks for
  // overlaps.
  const counted = hoursFor(world, me.id, { type, startDate, endDate })
  // Only someone who leads others may state the length; for everybody else the counted hours hold
  // and a sent length is ignored.
  const hours = leads(world, me) && duration ? hoursOf(duration) : counted
  checkLength(world, me.id, type, hours)
  const leave: Leave = {
    id: crypto.randomUUID(),
    userId: me.id,
    auditorId: superiorOf(world, me.id),
    type,
    status: 0,
    startDate: startDate ?? '',
    endDate: endDate ?? '',
    hours,
    reason,
    time: Date.now(),
    decidedAt: 0,
  }
  leaves(world).unshift(leave)
  attach(world, leave.id, attachs)
  note(call, leave.id, { action: '申请', title: `提交了${TYPES[type]}申请` })
  tell(call, leave.auditorId, leave, `提交了${TYPES[type]}申请，请审批`)
  // Must come after the application is stored, as it looks through the world for work that needs
  // an approver. The answer below reads the status only afterwards, because the application may
  // have been passed by then.
  findApprovers(world)
  return ok(null, leave.status ? '申请已通过' : '申请成功，请等待审批')
}

/** What a button does; only who is offered it may do it. */
const step =
  (names: string[], act: (leave: Leave, sent: Sent, call: Call) => { msg: string; title?: string; isOwn?: true }) =>
  (sent: Sent, call: Call) => {
    // Ends the call unless one of these buttons is offered to the caller. The action runs next and
    // the note last, so an action that stops leaves neither a note nor a message.
    const leave = leaveFor(call, sent.id, names)
    const { msg, title, isOwn } = act(leave, sent, call)
    // An action without a title is neither noted nor told here; editing writes its own note with
    // the old and new value.
    if (title) {
      // Drops the first character, so that '已通过' in the answer becomes the action '通过' in the
      // note.
      note(call, leave.id, { action: msg.slice(1), title })
      // The applicant's own steps are told to the approver, all others to the applicant. Only the
      // first '了' is replaced: '评定了加班申请' becomes '评定了您的加班申请'.
      tell(call, isOwn ? leave.auditorId : leave.userId, leave, isOwn ? title : title.replace('了', '了您的'))
    }
    return ok(null, msg)
  }
/**
 * Marks the application as decided. The time set here is what turns the message about it from a
 * request to the approver into an answer for the applicant.
 */
const decide = (leave: Leave, change: Partial<Leave>) => Object.assign(leave, change, { decidedAt: Date.now() })

export default area({
  '/user/nonWorking/apply': apply,
  '/user/nonWorking/pass': step(['pass'], (leave, { duration }, { world }) => {
    // The approver may correct the length; otherwise the applied hours stand. Either way both
    // checks run again, as the balance can have changed since the application.
    const hours = duration ? hoursOf(duration) : leave.hours
    checkFits(leave, hours)
    checkLength(world, leave.userId, leave.type, hours, leave.hours)
    decide(leave, { status: 1, hours })
    return { msg: '已通过', title: `通过了${TYPES[leave.type]}申请` }
  }),
  '/user/nonWorking/overrule': step(['overrule'], (leave, { reason = '', attachs = [] }, { world }) => {
    // The reason for a rejection is decoded first, while the one for a rating below is taken as it
    // comes. Blank text ends the call before anything is stored.
    const answer = decodeURIComponent(reason).trim() || stop('请输入理由')
    decide(leave, { status: -1, answer })
    attach(world, leave.id, attachs)
    return { msg: '已驳回', title: `驳回了${TYPES[leave.type]}申请：${plain(answer)}` }
  }),
  '/user/nonWorking/judge': step(['judge'], (leave, { reason = '', attachs = [], duration }, { world }) => {
    const answer = reason.trim() || stop('请输入原因')
    const granted = duration ? hoursOf(duration) : 0
    // No length means 0 hours granted, which is allowed. The negated test stops negative numbers
    // and NaN alike.
    if (!(granted >= 0)) stop('请输入获得的调休日')
    decide(leave, { status: 2, answer, granted })
    attach(world, leave.id, attachs)
    return { msg: '已评定', title: `评定了加班申请，获得 ${granted} 小时调休` }
  }),
  '/user/nonWorking/cancel': step(['cancel', 'cancelApply'], (leave) => {
    leave.status = -2
    return { msg: '已撤销', title: `撤销了${TYPES[leave.type]}申请`, isOwn: true }
  }),
  '/user/nonWorking/edit': step(['edit'], (leave, { type, content = '' }, call) => {
    // The type tells which field is edited: '4' the reason, '2' the period. Other types end the
    // call.
    if (type === '4') {
      if (!content.trim()) stop('请输入申请原因')
      // Noted before the new text is stored, since the note needs the old one.
      note(call, leave.id, edited('申请原因', leave.reason, content))
      leave.reason = content
      return { msg: '修改成功' }
    }
    if (type !== '2') stop('不支持的修改')
    // Both dates come in one text, divided by '|'. A missing part becomes empty and is left to the
    // date check.
    const [startDate = '', endDate = ''] = content.split('|')
    // Spreading the application hands over its id and type, so it does not collide with itself and
    // its hours are counted by the same rule as before.
    const hours = hoursFor(call.world, leave.userId, { ...leave, startDate, endDate })
    checkLength(call.world, leave.userId, leave.type, hours, leave.hours)
    note(call, leave.id, edited('时间', `${leave.startDate} 至 ${leave.endDate}`, `${startDate} 至 ${endDate}`))
    // Stored only after all checks and the note, so a refused change leaves the old period whole.
    // The hours are counted anew and replace any length that was stated before.
    Object.assign(leave, { startDate, endDate, hours })
    return { msg: '修改成功' }
  }),
})
