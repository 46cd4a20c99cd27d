// Figures of work reports.
import type { ReportSummary } from '../../src/api/statistics'
import { area, type Call, ok } from '../answer'
import { pointsOf } from '../points'
import { GRADES, gradeOf } from '../reports/grades'
import { reports } from '../reports/store'
import { type Asked, daysOf, peopleAsked, perDay, spanOf } from '../statistics/asked'
import { dayNumber, dayOf, momentOf, weekday } from '../time'

/**
 * Noon lies well inside the day. The weekday numbers 0 to 4 count as work days, and public
 * holidays are not known here.
 */
const isWorkday = (day: string) => weekday(dayNumber(momentOf(`${day} 12:00`))) < 5
/** The points that reports brought, day by day. */
function scores({ world }: Call, ids: string[], asked: Pick<Asked, 'startTime' | 'endTime'>) {
  const points = pointsOf(world, { from: asked.startTime, to: asked.endTime })
  // Only entries of kind 'report' count, so points from behaviour standards given with a report
  // are not in these figures.
  const own = points.filter(({ kind, userId }) => kind === 'report' && ids.includes(userId))
  return perDay(
    daysOf(asked),
    own,
    ({ time }) => time,
    ({ score }) => score,
  )
}

/**
 * Starts from the reports sent in the period and narrows them down, so a report judged later still
 * belongs to the time in which it was sent.
 */
function summary(call: Call, ids: string[], asked: Asked): ReportSummary {
  const { from, to } = spanOf(asked)
  // The start belongs to the period and the end does not, so two periods that touch never share a
  // report.
  const sent = reports(call.world).filter(
    ({ senderId, createdAt }) => ids.includes(senderId) && createdAt >= from && createdAt < to,
  )
  const judged = sent.filter(({ checkedAt }) => checkedAt)
  const appealed = sent.filter(({ appeal }) => appeal)
  const daily = sent.filter(({ reportType, createdAt }) => reportType === 1 && isWorkday(dayOf(createdAt)))
  // Person and day make one key, so two daily reports by one person on the same day count once.
  const wrote = new Set(daily.map(({ senderId, createdAt }) => senderId + dayOf(createdAt)))
  const days = daysOf(asked)
  // Nobody owed a report before the company's first.
  const first = dayOf(reports(call.world).at(-1)?.createdAt ?? Date.now())
  // Every person owes one daily report for each work day. Five work days and four people make 20,
  // and with 17 written 3 are missing.
  const due = days.filter((day) => day >= first && isWorkday(day)).length * ids.length
  const grades = judged.map(({ score }) => gradeOf(score).id)
  // The three results are all sent, those judged with a grade id above 2, and those appealed. When
  // nothing was judged the names are empty, while the counts still hold a 0 for each grade.
  return {
    resultList: [sent, judged.filter(({ score }) => gradeOf(score).id > 2), appealed].map((list) => ({
      count2: list.length,
    })),
    reportCount: { countList: [wrote.size, due - wrote.size, appealed.length] },
    nameList: judged.length ? GRADES.map(({ name }) => name) : [],
    countList: GRADES.map(({ id }) => grades.filter((one) => one === id).length),
    reportXList: days,
    reportSubmitList: scores(call, ids, asked),
  }
}

type Whose = Pick<Asked, 'type'> & { id: string }
/**
 * The id may be that of a person or of a department. It is passed as both, and the flag for type
 * '1' tells peopleAsked which one is meant.
 */
const peopleOf = (call: Call, { id, type }: Whose) => peopleAsked(call, { userId: id, depId: id }, type === '1')

export default area({
  '/user/statistics/getReportStaData': (asked: Asked & Whose, call) => ok(summary(call, peopleOf(call, asked), asked)),
  '/user/statistics/getReportContrast': (
    { startTime1, endTime1, startTime2, endTime2, ...whose }: Whose & Record<string, string>,
    call,
  ) => {
    // Worked out once, so that both periods are compared for the same people.
    const ids = peopleOf(call, whose)
    // The start comes as a month and gets its first day here: '2024/05' becomes '2024/05/01'.
    const month = (startTime = '', endTime = '') => scores(call, ids, { startTime: `${startTime}/01`, endTime })
    return ok({ scoreFirst: month(startTime1, endTime1), scoreSecond: month(startTime2, endTime2) })
  },
})
