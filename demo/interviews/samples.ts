// Interviews of the demo company: the first user meets each state, and each part that can be his.
import type { InterviewStatus, SavedQuestion } from '../../src/api/employeeInterview'
import { idOf } from '../company'
import { HOUR, inDays, momentOf } from '../time'
import type { World } from '../world'
import { outlines, questionsOf } from './outlines'
import type { StoredInterview } from './record'

/**
 * Expands a short table into complete stored interviews. People are named in the table and turned
 * into ids, outlines are picked by number from those of the same world and copied, and every time
 * is derived from the day and the status. The samples thus stay consistent with their state on
 * whatever day the demo is started.
 */
interface Sample {
  status: InterviewStatus
  /**
   * Counted from 1: the value 1 takes the first entry of outlines(world).
   */
  outline: number
  interviewer: string
  interviewee: string
  recorders?: string[]
  observers?: string[]
  /** From today, when it is to take place. */
  day: number
  /**
   * Without a place the interview is held online.
   */
  place?: string
  /** How many of the questions are answered. */
  answered?: number
  /**
   * The interviewee's reason for rejecting the record.
   */
  rejection?: string
}
/**
 * The order gives the ids, interview-1 onwards, so a row put in between renumbers those after it.
 * An answered of 99 means all, as slice stops at the last question: 季度绩效面谈 has six.
 */
const SAMPLES: Sample[] = [
  {
    status: 3,
    outline: 1,
    interviewer: '陈志远',
    interviewee: '王建国',
    recorders: ['林晓雯'],
    observers: ['潘悦'],
    day: -1,
    place: '总部 3 楼 洽谈室 A',
    answered: 2,
  },
  {
    status: 4,
    outline: 1,
    interviewer: '潘悦',
    interviewee: '陈志远',
    day: -1,
    place: '总部 5 楼会议室',
    answered: 99,
  },
  { status: 1, outline: 1, interviewer: '陈志远', interviewee: '谢雨欣', day: 5, place: '总部 3 楼 洽谈室 B' },
  { status: 2, outline: 1, interviewer: '陈志远', interviewee: '董明哲', recorders: ['林晓雯'], day: 2 },
  {
    status: 3,
    outline: 2,
    interviewer: '王建国',
    interviewee: '吴佳怡',
    recorders: ['陈志远'],
    day: -1,
    answered: 1,
    rejection: '入职时间写错了，应为上个月 15 日，请更正后再提交。',
  },
  { status: 4, outline: 2, interviewer: '陈志远', interviewee: '黄子轩', observers: ['王建国'], day: -2, answered: 99 },
  { status: 5, outline: 1, interviewer: '陈志远', interviewee: '薛宝珍', day: -9, answered: 99 },
  { status: 5, outline: 1, interviewer: '潘悦', interviewee: '陈志远', day: -90, answered: 99 },
]
const TEXTS = [
  '带队完成了支付改版，上线两周零故障，客户投诉下降了一半。',
  '移动端性能优化延期两周，主要是测试机型不足，已申请补充设备。',
  '希望每月安排一次跨部门的技术分享。',
]

/**
 * One option takes the first, several take the first two, stars give a rating of 4. A text is
 * chosen by the question's place among all questions: at 5 gives 5 % 3 = 2, the third text.
 */
function answerOf({ questionType, extJson }: SavedQuestion, at: number) {
  const { options = [] } = extJson ? JSON.parse(extJson) : {}
  if (questionType === 2) return options[0]
  if (questionType === 3) return options.slice(0, 2)
  return questionType === 4 ? 4 : TEXTS[at % TEXTS.length]
}

export const interviewSamples = (world: World) =>
  SAMPLES.map(
    ({ status, outline: number, day, place = '', answered = 0, rejection, ...people }, at): StoredInterview => {
      const outline = outlines(world)[number - 1]!
      const planStartTime = inDays(day, '15:00')
      // The time of a step, in hours after the planned start, or 0 if the status has not got that
      // far. At status 4 a 15:00 interview was started at 15:00 and submitted at 16:00, and its
      // confirmedAt is 0.
      const since = (state: number, hours: number) => (status >= state ? momentOf(planStartTime) + hours * HOUR : 0)
      // Three days before the interview, but counted from now if it is still to come, so that no
      // creation time lies in the future. One planned in five days was created three days ago.
      const createdAt = Math.min(Date.now(), momentOf(planStartTime)) - 72 * HOUR
      const interviewerId = idOf(people.interviewer)
      // changedAt skips the zeros and takes the latest step reached: two hours after the planned
      // start for status 5, one for 4, half an hour for 3. Statuses 1 and 2 fall back to
      // createdAt.
      return {
        id: `interview-${at + 1}`,
        name: `${outline.name}-${people.interviewee}`,
        status,
        outline: { id: outline.id, name: outline.name, items: structuredClone(outline.items) },
        planStartTime,
        interviewType: place ? 'offline' : 'online',
        location: place || '会议号 882 310 456',
        interviewerId,
        intervieweeId: idOf(people.interviewee),
        recorderIds: (people.recorders ?? []).map(idOf),
        observerIds: (people.observers ?? []).map(idOf),
        creatorId: interviewerId,
        createdAt,
        startedAt: since(3, 0),
        submittedAt: since(4, 1),
        confirmedAt: since(5, 2),
        changedAt: since(5, 2) || since(4, 1) || since(3, 0.5) || createdAt,
        rejection: rejection ? { status: '面谈对象驳回', reason: rejection, time: since(3, 2) } : undefined,
        answers: questionsOf(outline)
          .slice(0, answered)
          .map((question, index) => ({
            questionId: question.id,
            title: question.title,
            answer: answerOf(question, index),
          })),
        notes: answered ? { [interviewerId]: '状态不错，下次重点聊聊晋升意愿。' } : {},
      }
    },
  )
