// Work reports as lists and their own page read them, and wherever else they are counted.
import type { ReportCounts, ReportFilter } from '../../src/api/report'
import type { ReportTemplate } from '../../src/api/reportTemplate'
import { area, type Call, find, ok, type PageAsked, page, refuse, stop } from '../answer'
import type { Waiting } from '../area'
import type { Person } from '../company'
import type { Sent } from '../messages'
import { hasLeft, nameOf, peopleOf, personOf, replaced } from '../people'
import { GRADES, gradeOf } from '../reports/grades'
import { type Report, reports } from '../reports/store'
import { KINDS, reviewersOf, type Template, templates, titleOf, usableBy } from '../reports/templates'
import { maySee, periodAsked, recordOf, rowOf, stepsFor } from '../reports/views'
import { summaryOf, summaryTasks, workOf } from '../reports/work'
import { dayOf, textOf } from '../time'
import type { World } from '../world'

/**
 * These three take the person first and the report second, so the lists, the history and the
 * counts can share them.
 */
const isSentBy = (me: Person) => (report: Report) => report.senderId === me.id
const isReadBy = (me: Person) => (report: Report) => report.reviewerIds.includes(me.id)
const isCopiedTo = (me: Person) => (report: Report) => report.ccIds.includes(me.id)

/**
 * Makes a handler out of one such relation. The person is known only once a call comes in, so the
 * relation is handed over unapplied and given call.me here.
 */
const list = (isWanted: (me: Person) => (report: Report) => boolean) => (asked: PageAsked, call: Call) =>
  page(reports(call.world).filter(isWanted(call.me)), asked, (report) => rowOf(report, call))

/** What each condition of the history asks of a report; days come as JSON. */
const FILTERS: { [name in ReportFilter['name']]: (report: Report, value: string, me: Person) => boolean } = {
  sender: ({ senderId }, value) => senderId === value,
  checker: ({ reviewerIds }, value) => reviewerIds.includes(value),
  sendTime: ({ createdAt }, value) => isWithin(createdAt, value),
  // A report without an appraisal has no day to compare. Without the first check its 0 would count
  // as a day in 1970, and an open start of the period would let it through.
  judgeTime: ({ checkedAt }, value) => checkedAt > 0 && isWithin(checkedAt, value),
  achieveType: (report, value, me) => (value === '1' ? isReadBy(me) : isCopiedTo(me))(report),
  // At status 0 nobody has appraised the report yet, so its score must not be read as a grade.
  judgeLevel: ({ status, score }, value) => status !== 0 && String(gradeOf(score).id) === value,
}
/**
 * Takes the period as a JSON list of two days, both included. Days are compared as text, which
 * follows the calendar only while dayOf writes year, month and day in that order and with leading
 * zeros.
 */
function isWithin(time: number, days: string) {
  const [from = '', to = ''] = JSON.parse(days)
  return dayOf(time) >= from && dayOf(time) <= to
}

interface Searched extends PageAsked {
  keyWord?: string
  filters?: { name: ReportFilter['name']; value: string }[]
}
/**
 * A report must have been sent by, reviewed by or copied to the person asking; one of the three is
 * enough. After that the keyword and the conditions narrow the list, and here every condition must
 * hold. The keyword is looked for in the author's name and the title joined together, and an empty
 * one matches everything. A condition whose name is not in FILTERS matches no report, so the list
 * comes back empty.
 */
function history({ keyWord = '', filters = [], ...asked }: Searched, call: Call) {
  const { world, me } = call
  const found = reports(world)
    .filter((report) => [isSentBy, isReadBy, isCopiedTo].some((isOf) => isOf(me)(report)))
    .filter((report) => (nameOf(world, report.senderId) + report.title).includes(keyWord))
    .filter((report) => filters.every(({ name, value }) => FILTERS[name]?.(report, value, me)))
  return page(found, asked, (report) => rowOf(report, call))
}

/**
 * Fits a stored template to whoever is about to write: the reviewers are worked out for that
 * person and the title for the present moment. The stored items go out under the name
 * customContentList.
 */
function templateOf({ items, ...template }: Template, { world, me }: Call): ReportTemplate {
  const reviewerList = peopleOf(world, reviewersOf(world, me, template.reportType))
  const reportTitle = titleOf(template.reportType, Date.now())
  return { ...template, reportTitle, reviewerList, customContentList: items }
}

/** Whoever can go on with a report. A second thought about an appraisal waits for nobody, nor does a leaver's report. */
const waitsFor = (report: Report, me: Person) =>
  stepsFor(report, me.id).some((name) => !['cancel', 'edit'].includes(name))
/**
 * Both sides of a report are in here, those who review it and the author who has to go on with it.
 * Callers tell them apart by the sender.
 */
const waiting = (world: World, me: Person) =>
  reports(world).filter((report) => waitsFor(report, me) && !hasLeft(world, report.senderId))

/**
 * Turns one waiting report into an entry for the list of pending work. The entry is a review if
 * somebody else wrote the report, and otherwise a matter of the author's own.
 */
function work(report: Report, call: Pick<Call, 'world' | 'me'>): Waiting {
  const { world, me } = call
  const { id, reportType, senderId, reviewerIds, createdAt, checkedAt } = report
  const isReview = senderId !== me.id
  // The callers of work have only world and me, and the cast hides that from the compiler. So
  // rowOf must not come to need anything else of the call for these fields.
  const { status, statusStr, executeCount = 0, checkCount = 0, tomorrowWorkCount = 0 } = rowOf(report, call as Call)
  // A reviewer is named as the one who checks; an author sees the first reviewer instead, or an
  // empty text if there is none.
  const checkUserId = isReview ? me.id : (reviewerIds[0] ?? '')
  const counts = { executeCount, checkCount, tomorrowWorkCount }
  return {
    time: checkedAt || createdAt,
    isReview,
    work: {
      type: 1,
      typeStr: '',
      operateId: '',
      remark: '',
      action: '',
      timeClass: 'time',
      fromUser: personOf(world, senderId)!,
      report: { id, reportType, createTime: textOf(createdAt), status, statusStr, checkUserId, ...counts },
    },
  }
}

/** What the reviewers and the authors of the samples have been told. */
const told = (world: World) =>
  reports(world)
    .filter(({ status }) => status !== 2)
    .map(({ id, reportType, senderId, reviewerIds, status, createdAt, checkedAt }): Sent => {
      // The time is that of the appraisal once there is one, and of the sending before that.
      const about = { about: 'report', id, time: checkedAt || createdAt } as const
      const [from, name] = [nameOf(world, senderId), KINDS[reportType]]
      // At status 1 the author is the one to act, so the message goes there in the name of the
      // first reviewer. The statuses 0 and -1 fall through to the message for the reviewers; 2 was
      // filtered out above.
      if (status === 1)
        return {
          ...about,
          to: [senderId],
          text: `考核了您的${name}，请确认`,
          from: nameOf(world, reviewerIds[0]),
        }
      return { ...about, to: reviewerIds, text: `提交了${name}，请审阅`, from, operator: 7 }
    })

/**
 * Either an existing report or just a kind of report. A reportId takes precedence over the
 * reportType beside it.
 */
type Period = { reportType: string; reportId?: string }
/** The period of a report that was sent, or the present one of who is writing. */
const askedFor = ({ reportType, reportId }: Period, call: Call) =>
  reportId
    ? periodAsked(findReport(reportId, call))
    : { reportType: Number(reportType), senderId: call.me.id, time: Date.now() }

/**
 * Looks the report up first and checks the permission second. The detail page and the summaries of
 * a sent report both come through here, so knowing an id is not enough to read either.
 */
function findReport(id: string, call: Call) {
  const report = find(reports(call.world), id, '该汇报已被撤回')
  return maySee(report, call) ? report : stop('您没有查看该汇报的权限')
}

export default area(
  {
    '/report/template/usingList': (_, call) => ok(usableBy(call.world, call.me).map((one) => templateOf(one, call))),
    '/report/sendInit': ({ templateId }: { templateId?: string }, call) => {
      const template = find(templates(call.world), templateId, '汇报模板已停用')
      // The comparison is by object and not by id, so usableBy has to hand out the stored
      // templates themselves; copies would make every template look forbidden.
      if (!usableBy(call.world, call.me).includes(template)) return refuse('您不能使用该汇报模板')
      return ok(templateOf(template, call))
    },
    '/report/getReceiveList': list(isReadBy),
    '/report/getSendList': list(isSentBy),
    '/report/getHistoryReport': history,
    '/report/detail': ({ id }: { id: string }, call) => ok(recordOf(findReport(id, call), call)),
    '/report/config': () => ok({ judgeLevelLabels: GRADES.map(({ id, name }) => ({ id, name })) }),
    '/report/count': (_, { world, me }) => {
      // What waits for me is split by author: of five waiting reports with two of my own, send is
      // 2 and receive is 3.
      const own = waiting(world, me).filter(isSentBy(me)).length
      return ok({ send: own, receive: waiting(world, me).length - own, pending: 0 } satisfies ReportCounts)
    },
    '/report/GetTaskSummaryData': (asked: Period, call) =>
      ok({ summaryData: summaryOf(call.world, askedFor(asked, call)) }),
    '/report/GetSummaryDetail': ({ summaryType, ...asked }: Period & PageAsked & { summaryType: string }, call) =>
      page(summaryTasks(call.world, call.me, askedFor(asked, call), Number(summaryType)), asked),
    '/task/taskInfo/progressList': (_, call) => ok(workOf(call, 'done')),
    '/task/taskInfo/checkList': (_, call) => ok(workOf(call, 'checked')),
    '/task/taskInfo/futureList': (_, call) => ok(workOf(call, 'planned')),
  },
  {
    // The same selection feeds this list and the numbers of '/report/count', so the two agree.
    pending: (world, me) => waiting(world, me).map((report) => work(report, { world, me })),
    // An appraised report asks its author for an answer until it is confirmed or appealed against,
    // either of which moves it away from status 1.
    questions: (world, me) =>
      reports(world)
        .filter(({ status, senderId }) => status === 1 && senderId === me.id)
        .map(({ id, checkedAt }) => ({ id, type: 1, businessId: id, time: checkedAt })),
    // What a reviewer would leave undone: reports not yet appraised, and those under appeal.
    // Reports by people who have left are skipped here just as they are in waiting.
    unfinished: (world, { id }) =>
      reports(world)
        .filter(({ status, reviewerIds }) => (status === 0 || status === -1) && reviewerIds.includes(id))
        .filter(({ senderId }) => !hasLeft(world, senderId))
        .map((report) => ({
          about: 'report',
          id: report.id,
          title: `${nameOf(world, report.senderId)}的${KINDS[report.reportType]}`,
          except: [report.senderId],
          // Writes the new list into the stored report itself, so the list of received reports
          // follows at once. The author stands under except, as nobody should come to review their
          // own report.
          give: (to) => (report.reviewerIds = replaced(report.reviewerIds, id, to)),
        })),
    messages: told,
  },
)
