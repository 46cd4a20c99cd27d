/*
 * Turns a piece of pending work into what its row shows and the page that it opens. `shownOf`
 * chooses by type: reports and score applications are read from the record they carry, and the
 * rest goes through a table of pages. Opening is returned as a function, so nothing navigates
 * until the row calls it.
 */
import type { PendingWork } from '@/api/user'
import { isMe } from '@/common/isMe'
import { $app } from '@/common/mapp'
import type { PagePath } from '@/platform/pages/options'
import { openPage } from '@/platform/pages/stack'

/** How a row reads that is not a task. */
export interface Shown {
  person?: { name: string; headImg: string }
  /** What it is, where the title doesn't say it. */
  kind?: string
  title: string
  late?: boolean
  score?: number
  state?: { text: string; colour?: string }
  about: string
  time?: string
  action?: string
  /**
   * Absent where the work has no page, so a caller has to check for it before calling.
   */
  open?: () => unknown
}

const BLUE = '#549ff6'
const RED = '#ff5555'
const TEAL = '#58c4bd'
/**
 * Shared by the statuses of reports and of score applications. A number without an entry, such as
 * 4, gives undefined, which the optional `colour` allows.
 */
const COLOURS: Record<number, string> = { 0: BLUE, 1: TEAL, 2: BLUE, 3: BLUE, [-1]: RED, [-2]: RED, [-3]: RED }

const REPORT_TYPES: Record<number, string> = { 1: '日报', 2: '周报' }
/** Until the result is confirmed, who appraises a report goes on with that. */
const UNCONFIRMED = [0, 1, -1]

function reportOf({ fromUser }: PendingWork, report: NonNullable<PendingWork['report']>): Shown {
  const { id, status, executeCount, checkCount, tomorrowWorkCount } = report
  // Both must hold: with status 2 even the checker gets the detail page. The choice is made when
  // the row is built, and `open` keeps to it until the row is built again.
  const appraises = UNCONFIRMED.includes(status) && isMe(report.checkUserId)
  return {
    person: fromUser,
    title: (fromUser?.name ?? '') + (REPORT_TYPES[report.reportType] ?? '月报'),
    state: { text: report.statusStr, colour: COLOURS[status] },
    about: `执行工作 ${executeCount || 0}　检查工作 ${checkCount || 0}　明日工作 ${tomorrowWorkCount || 0}`,
    time: report.createTime,
    open: () => (appraises ? $app.toReportKaohe(id) : $app.toReportDetail(id)),
  }
}

/**
 * The page is opened with the id of the application itself, not with the `operateId` of the work
 * around it.
 */
function applicationOf({ id, user, ...applied }: NonNullable<PendingWork['scoreApply']>): Shown {
  return {
    person: user,
    title: applied.action,
    score: applied.score,
    state: { text: applied.statusStr, colour: COLOURS[applied.status] },
    about: user?.name ? `对象 ${user.name}` : '',
    time: applied.addTime,
    open: () => $app.toScoreApplyDetail(id),
  }
}

/** The page of each kind, and the key under which it takes the record's id. */
const PAGES: Record<number | string, [path: PagePath, key?: string]> = {
  3: ['/pagesProject/detail', 'projectId'],
  4: ['/pagesProject/taskDetail', 'taskId'],
  5: ['/pagesTask/detail/autoDetail', 'id'],
  6: ['/pagesTeam/holiday/detail', 'id'],
  7: ['/pagesScore/basicIdentity/apply/detail', 'applyId'],
  8: ['/pagesWelfare/apply/detail', 'applyId'],
  9: ['/pagesEquipmentInspection/taskDetail', 'taskId'],
  11: ['/pagesEmployeeInterview/detail', 'id'],
  12: ['/pagesPerformance/detail', 'id'],
  '13 feedback': ['/pagesA/assuranceTask/feedbackList'],
  '13 task': ['/pagesA/assuranceTask/taskSubmit', 'taskId'],
  15: ['/pagesTarget/evaluationDetail', 'evaluationId'],
}

function otherOf(work: PendingWork): Shown {
  const { type, typeStr, fromUser, remark, timeClass, action, operateId, assuranceTaskTargetType } = work
  // The key with the target is tried first, then the type alone: type 13 with target `task` finds
  // `13 task`, while type 3 without a target misses `3 undefined` and finds 3. The empty array at
  // the end leaves `path` undefined, and so the row gets no `open`.
  const [path, key] = PAGES[`${type} ${assuranceTaskTargetType}`] ?? PAGES[type] ?? []
  return {
    person: fromUser,
    kind: `【${typeStr || '其他'}】`,
    title: remark ?? '',
    late: timeClass === 'over_time',
    about: fromUser?.name ?? '',
    action,
    open: path ? () => openPage(path, key ? { [key]: operateId } : {}) : undefined,
  }
}

/**
 * The record is checked along with the type. A type 1 that comes without its `report` falls
 * through to `otherOf`, where the table has no page for 1 or 2, so the row is shown but can't be
 * opened.
 */
export function shownOf(work: PendingWork): Shown {
  const { type, report, scoreApply } = work
  if (type === 1 && report) return reportOf(work, report)
  if (type === 2 && scoreApply) return applicationOf(scoreApply)
  return otherOf(work)
}
