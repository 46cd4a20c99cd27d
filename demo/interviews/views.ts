// Interviews as the app shows them: to each person what is for him.
import type { Interview, InterviewRow, Participant } from '../../src/api/employeeInterview'
import type { Person } from '../company'
import { nameOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { STATUSES } from './interviews'
import { sectionsOf } from './outlines'
import type { StoredInterview } from './record'

/**
 * Turns stored interviews into the rows and details that the app receives, without changing them.
 * A detail is the row plus the full record, with buttons, edit flags and note chosen for the
 * person who looks. The buttons and flags only mirror the checks made in moves.ts and plan.ts, so
 * a change to the allowed states has to be made on both sides.
 */
export const interviewRow = (world: World, interview: StoredInterview): InterviewRow => ({
  id: interview.id,
  name: interview.name,
  status: interview.status,
  statusStr: STATUSES[interview.status],
  intervieweeName: nameOf(world, interview.intervieweeId),
  interviewerName: nameOf(world, interview.interviewerId),
  outlineName: interview.outline.name,
  planStartTime: interview.planStartTime,
  updateTime: textOf(interview.changedAt),
})

type Buttons = Record<string, string>
/**
 * By status, what the interviewer can do. The entries follow the states that led is given:
 * transfer in 1 to 3, back in 2 to 4, notify in 1 and 2. Status 5 has no entry and yields no
 * buttons.
 */
const LEADING: Record<number, Buttons> = {
  1: { notify: '通知', transfer: '转交面谈官' },
  2: { start: '开始面谈', notify: '提醒', back: '退回上一步', transfer: '转交面谈官' },
  3: { submit: '提交记录', back: '退回上一步', transfer: '转交面谈官' },
  4: { back: '退回上一步' },
}
/**
 * The first matching part decides, so an interviewer who is also a recorder gets just the
 * interviewer's buttons. Observers get none.
 */
function buttonsOf({ status, interviewerId, intervieweeId, recorderIds }: StoredInterview, { id }: Person): Buttons {
  if (id === interviewerId) return LEADING[status] ?? {}
  if (id === intervieweeId && status === 4) return { confirmPass: '确认', confirmReject: '驳回' }
  return recorderIds.includes(id) && status === 3 ? { submit: '提交记录' } : {}
}

function participantsOf(world: World, interview: StoredInterview): Participant[] {
  const { interviewerId, intervieweeId, recorderIds, observerIds } = interview
  // The position of a list gives the roleType: interviewer 1, interviewee 2, recorder 3, observer
  // 4. Somebody with two parts is listed once for each.
  return [[interviewerId], [intervieweeId], recorderIds, observerIds].flatMap((ids, at) =>
    ids.map((userId) => ({ userId, userName: nameOf(world, userId), roleType: at + 1 })),
  )
}

/**
 * 0 means that the step has not happened, and is shown as an empty text instead of a date.
 */
const timeText = (time: number) => (time ? textOf(time) : '')

export function interviewDetail(world: World, interview: StoredInterview, me: Person): Interview {
  const { status, outline, rejection, answers, notes, interviewerId } = interview
  const leads = me.id === interviewerId
  // Statuses 1 and 2, as in update and updateBasic.
  const mayPlan = leads && status < 3
  // One status longer, as updateRole also accepts 3.
  const mayInvite = leads && status < 4
  // Only the reader's own note is passed on: a recorder sees the shared answers but not what the
  // interviewer noted for himself.
  const note = notes[me.id] ?? ''
  // contentJson stays empty until there are answers or a note by this reader. The outline snapshot
  // comes from the interview's own copy, so it shows the questions as they were when planned.
  return {
    ...interviewRow(world, interview),
    outlineId: outline.id,
    createTime: textOf(interview.createdAt),
    startTime: timeText(interview.startedAt),
    submitTime: timeText(interview.submittedAt),
    confirmTime: timeText(interview.confirmedAt),
    latestRejectStatusText: rejection?.status ?? '',
    latestRejectTime: rejection ? textOf(rejection.time) : '',
    latestRejectReason: rejection?.reason ?? '',
    interviewType: interview.interviewType,
    interviewTypeStr: interview.interviewType === 'online' ? '线上面谈' : '线下面谈',
    location: interview.location,
    interviewerId,
    participants: participantsOf(world, interview),
    btnList: Object.entries(buttonsOf(interview, me)).map(([name, title]) => ({ name, title })),
    canEditBasicInfo: mayPlan,
    canEditInterviewee: mayPlan,
    canEditRecorders: mayInvite,
    canEditObservers: mayInvite,
    contentJson: answers.length || note ? JSON.stringify({ summary: '', note, score: null, answers }) : '',
    outlineSnapshotJson: JSON.stringify({ ...outline, contentItems: outline.items, sections: sectionsOf(outline) }),
  }
}
