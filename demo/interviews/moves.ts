// An interview goes from state to state.
import type { InterviewStatus } from '../../src/api/employeeInterview'
import { type Call, ok, refuse, stop } from '../answer'
import type { Person } from '../company'
import { chosenPerson } from '../people'
import type { World } from '../world'
import { checkRoles, interviews, known, led, STATUSES, tell, whenOf } from './interviews'
import { questionsOf } from './outlines'
import type { OfTask } from './plan'
import type { StoredInterview } from './record'

/**
 * Carries an interview through its statuses, from planned (1) to confirmed (5), and back again
 * when it is rejected or returned. A step looks the interview up through led or known, which also
 * turn away whoever may not take it, and checks the status it starts from. Then move changes the
 * stored interview in place and tell informs those concerned. Because move writes into the shared
 * object, whatever depends on the old status has to be read before it is called.
 */
type Named = { id: string }
const isPending = (interview: StoredInterview, ...states: InterviewStatus[]) =>
  states.includes(interview.status) || stop('面谈状态已变更，请刷新后重试')
/**
 * Returns the same stored object it was given, so callers can go on using the result. What is in
 * more is applied last.
 */
const move = (interview: StoredInterview, status: InterviewStatus, more: Partial<StoredInterview> = {}) =>
  Object.assign(interview, { status, changedAt: Date.now() }, more)

/**
 * Serves both the first notice and later reminders. From status 1 the interview moves to 2; from 2
 * neither status nor changedAt is touched and only the message goes out.
 */
export function remind({ id }: Named, call: Call) {
  const interview = led(id, call, 1, 2)
  // Has to be read before move, which sets the status of this same object to 2. Read afterwards,
  // every first invitation would be worded as a reminder.
  const isFirst = interview.status === 1
  if (isFirst) move(interview, 2)
  tell(call, interview, [interview.intervieweeId], `${isFirst ? '邀请您' : '提醒您'}${whenOf(interview)}参加面谈`)
  return ok(null, isFirst ? '已通知面谈对象' : '已发送提醒')
}
export function start({ id }: Named, call: Call) {
  // Only status 2 is accepted, so the interviewee has to be notified before the interview can
  // begin.
  const interview = move(led(id, call, 2), 3, { startedAt: Date.now() })
  const { intervieweeId, recorderIds, observerIds } = interview
  tell(call, interview, [intervieweeId, ...recorderIds, ...observerIds], '开始了面谈')
  return ok(null, '面谈已开始')
}

interface Written extends OfTask {
  contentJson: string
}
interface Content {
  note?: string
  answers?: { questionId: string; answer: unknown }[]
}
function read(contentJson: string): Content {
  try {
    return JSON.parse(contentJson)
  } catch {
    return stop('面谈内容格式错误')
  }
}
/** Takes over all answers, as they were sent. The note is the interviewer's own. */
function write({ taskId, contentJson }: Written, call: Call, ...states: InterviewStatus[]) {
  const interview = known(taskId, call)
  const leads = interview.interviewerId === call.me.id
  if (!leads && !interview.recorderIds.includes(call.me.id)) return stop('只有面谈官和记录员可以填写面谈内容')
  isPending(interview, ...states)
  // A missing note or answers list counts as empty, and the answers replace the stored list as a
  // whole. Callers therefore have to send all of them each time.
  const { note = '', answers = [] } = read(contentJson)
  // Kept under the writer's id, so after a transfer the former interviewer's note stays his and
  // the new one starts without any.
  if (leads) interview.notes[call.me.id] = note
  Object.assign(interview, { answers, changedAt: Date.now() })
  return { interview, answers }
}
export function saveContent(given: Written, call: Call) {
  // Status 4 is allowed too: the content can still be corrected while it waits for confirmation,
  // without a step back.
  write(given, call, 3, 4)
  return ok(null, '已保存')
}

/**
 * The answers are taken over before the required questions are checked, so a refusal leaves the
 * status at 3 but the answers already in the interview.
 */
export function submit(given: Written, call: Call) {
  const { interview, answers } = write(given, call, 3)
  const isGiven = ({ id }: Named) => {
    const answer = answers.find(({ questionId }) => questionId === id)?.answer
    // An empty list is truthy, so a choice of several needs its length checked. Otherwise anything
    // falsy, such as no text or 0 stars, counts as unanswered.
    return Array.isArray(answer) ? answer.length > 0 : !!answer
  }
  const open = questionsOf(interview.outline).find((one) => one.isRequired && !isGiven(one))
  if (open) return refuse(`必填问题未完成：${open.title}`)
  move(interview, 4, { submittedAt: Date.now() })
  tell(call, interview, [interview.intervieweeId], '请您确认面谈记录')
  return ok(null, '提交成功')
}

type Reasoned = OfTask & { reason: string }
/**
 * A reason of blanks alone counts as none. The result is the trimmed text.
 */
const reasonOf = (reason = '', what = '原因') => reason.trim() || stop(`请输入${what}`)

/**
 * isPass arrives as text: exactly 'true' confirms, anything else is a rejection and needs a
 * reason.
 */
export function confirm({ taskId, isPass, reason }: Reasoned & { isPass: string }, call: Call) {
  const interview = known(taskId, call)
  if (interview.intervieweeId !== call.me.id) return refuse('只有面谈对象可以确认面谈记录')
  isPending(interview, 4)
  const { interviewerId, recorderIds } = interview
  if (isPass === 'true') {
    move(interview, 5, { confirmedAt: Date.now(), rejection: undefined })
    tell(call, interview, [interviewerId], '确认了面谈记录')
    return ok(null, '确认成功')
  }
  const rejection = { status: '面谈对象驳回', reason: reasonOf(reason, '驳回原因'), time: Date.now() }
  // Back to 3 for another submission. The reason was checked one line earlier, so a missing one
  // leaves the interview as it was.
  move(interview, 3, { rejection, submittedAt: 0 })
  tell(call, interview, [interviewerId, ...recorderIds], `驳回了面谈记录（${rejection.reason}）`)
  return ok(null, '驳回成功')
}

/** What was written down with somebody who has left stands without being confirmed. */
export function endUnconfirmed(world: World, { id }: Person) {
  // Statuses below 3 need no change here, since isOver already counts them as over once the
  // interviewee has left.
  for (const one of interviews(world))
    if (one.intervieweeId === id && one.status === 4) move(one, 5, { confirmedAt: Date.now() })
}

export function back({ taskId, reason }: Reasoned, call: Call) {
  const interview = led(taskId, call, 2, 3, 4)
  // One step down: 4 becomes 3, 3 becomes 2, 2 becomes 1. Status 1 is not let in by led, so this
  // never reaches 0.
  const before = interview.status - 1
  const rejection = { status: `退回至${STATUSES[before]}`, reason: reasonOf(reason, '退回原因'), time: Date.now() }
  // Going from 4 to 3 keeps startedAt, as the interview did begin; from 3 to 2 it is cleared, to
  // be set again by start.
  move(interview, before as InterviewStatus, {
    rejection,
    submittedAt: 0,
    startedAt: before < 3 ? 0 : interview.startedAt,
  })
  tell(call, interview, [interview.intervieweeId, ...interview.recorderIds], `退回了面谈（${rejection.reason}）`)
  return ok(null, '退回成功')
}

export function transfer({ taskId, newInterviewerId, reason }: Reasoned & { newInterviewerId: string }, call: Call) {
  const interview = led(taskId, call, 1, 2, 3)
  const text = reasonOf(reason, '转交原因')
  if (newInterviewerId === interview.interviewerId) return refuse('您已经是面谈官')
  chosenPerson(call.world, newInterviewerId, '请选择新面谈官')
  // Tried on a copy, so a clash with the interviewee leaves the stored interview unchanged.
  checkRoles({ ...interview, interviewerId: newInterviewerId })
  // The status stays; move is used for the new changedAt.
  move(interview, interview.status, { interviewerId: newInterviewerId })
  tell(call, interview, [newInterviewerId], `请您接手面谈（${text}）`)
  return ok(null, '转交成功')
}
