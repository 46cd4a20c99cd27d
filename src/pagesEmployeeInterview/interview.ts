// What the pages read from an interview.
import type { Interview, InterviewType, SubmitterRole } from '@/api/employeeInterview'
import type { MemberPick } from '@/common/ask'
import { dateOf } from '@/common/date'
import { isMe } from '@/common/isMe'

export const INTERVIEWER = 1
export const INTERVIEWEE = 2
export const RECORDER = 3
export const OBSERVER = 4

export const peopleIn = ({ participants }: Interview, role: number): MemberPick[] =>
  participants.flatMap(({ userId, userName, roleType }) =>
    roleType === role && userId ? [{ id: userId, name: userName ?? '', img: '' }] : [],
  )
export const nameOf = (interview: Interview, role: number, given?: string | null) =>
  given || peopleIn(interview, role).find(({ name }) => name)?.name || '-'
/** In which part the user writes the answers down: who has both leads the interview. */
export const submitterRole = (interview: Interview) =>
  ([INTERVIEWER, RECORDER] as SubmitterRole[]).find((role) => peopleIn(interview, role).some(({ id }) => isMe(id)))
/** The tips and the private note are for the interviewer. */
export const leads = ({ interviewerId }: Interview) => isMe(interviewerId)

/** Services write "no time" as a day long ago. */
export const isTime = (text?: string | null): text is string => !!text && dateOf(text).year() > 1900

export const INTERVIEW_TYPES: { value: InterviewType; label: string }[] = [
  { value: 'offline', label: '线下面谈' },
  { value: 'online', label: '线上面谈' },
]
export const typeOf = (given: unknown): InterviewType =>
  ['2', 'online', '线上'].includes(
    String(given ?? '')
      .trim()
      .toLowerCase(),
  )
    ? 'online'
    : 'offline'

/** The colour of its state. */
export const toneOf = (status: unknown) => (({ 4: 'warning', 5: 'success' }) as const)[Number(status)]

export function timelineOf(interview: Interview) {
  const { statusStr, latestRejectStatusText: rejected } = interview
  const steps: [label: string | false | null | undefined, time?: string | null][] = [
    ['任务创建', interview.createTime],
    ['面谈时间', interview.planStartTime],
    ['开始面谈', interview.startTime],
    ['记录提交', interview.submitTime],
    ['结果确认', interview.confirmTime],
    [rejected, interview.latestRejectTime],
    [statusStr && `当前状态：${statusStr}`, interview.updateTime],
  ]
  return steps.flatMap(([label, time]) => (label && isTime(time) ? [{ label, time }] : []))
}
