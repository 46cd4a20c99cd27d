// Figures about a person or a department in a period, as the service counts them.
import { type Empty, request } from '@/service/request'

export enum Whose {
  person = 0,
  department = 1,
}
/** Whom the figures are about, and when. */
export interface StatisticsQuery {
  userId: string
  type: Whose
  /** The first and the last day, YYYY/MM/DD. */
  startTime: string
  endTime: string
  depId: string
}

interface Counted {
  name: string
  count: number
}
const COUNTED: Empty<Counted[]> = [{ name: '', count: 0 }]

export interface TaskCounts {
  total: number
  complete: number
  ing: number
  awaitStart: number
  pause: number
  hang: number
  overdue: number
  /** Of departments only. */
  new: number
}
const NO_TASKS: TaskCounts = {
  total: 0,
  complete: 0,
  ing: 0,
  awaitStart: 0,
  pause: 0,
  hang: 0,
  overdue: 0,
  new: 0,
}

export interface TaskSummary {
  taskCount: TaskCounts
  confidenceIndicator: { greenCount: number; yellowCount: number; redCount: number }
}
export interface TaskResults {
  /** Finished in time, and late. */
  resultCount: { count: number; countList: number[] }
  /** Finished with the first deadline, with a later one, in time, and late. */
  resultRate: { count: number }[]
  /** Of all tasks: how often titles, contents, check items and deadlines were changed. */
  editCount: { count: number; countList: number[]; rate: number }
  /** The same as shares, from 0 to 1. */
  editRate: { rate: number }[]
}
export interface TaskEfficiency {
  /** Why changes were asked for. */
  taskApplyReason: Counted[]
  /** Tasks received, relayed and split, and late reviews. */
  workRate: { count: number; rate: number }[]
}
export interface TaskKinds {
  taskJudgeRate: Counted[]
  labelRate: Counted[]
  scoreRate: Counted[]
  /** From the lowest. */
  priorityRate: { count: number }[]
}
/** Day by day. */
export interface TaskCourse {
  dateList: string[]
  taskRateModel: { valList: number[] }
  receiveTaskList: number[]
  completeTaskList: number[]
}

const ofPerson =
  <Answer>(part: string, empty: Empty<Answer>) =>
  (data: StatisticsQuery) =>
    request<Answer>(`/user/statistics/${part}`, { data, empty })

export const getTaskStaDataFirst = ofPerson<TaskSummary>('getTaskStaDataFirst', {
  taskCount: NO_TASKS,
  confidenceIndicator: { greenCount: 0, yellowCount: 0, redCount: 0 },
})
export const getTaskStaDataSecond = ofPerson<TaskResults>('getTaskStaDataSecond', {
  resultCount: { count: 0, countList: [] },
  resultRate: [{ count: 0 }],
  editCount: { count: 0, countList: [], rate: 0 },
  editRate: [{ rate: 0 }],
})
export const getTaskStaDataThird = ofPerson<TaskEfficiency>('getTaskStaDataThird', {
  taskApplyReason: COUNTED,
  workRate: [{ count: 0, rate: 0 }],
})
export const getTaskStaDataFourth = ofPerson<TaskKinds>('getTaskStaDataFourth', {
  taskJudgeRate: COUNTED,
  labelRate: COUNTED,
  scoreRate: COUNTED,
  priorityRate: [{ count: 0 }],
})
export const getTaskStaDataFifth = ofPerson<TaskCourse>('getTaskStaDataFifth', {
  dateList: [],
  taskRateModel: { valList: [] },
  receiveTaskList: [],
  completeTaskList: [],
})

export interface ScoreSummary {
  /** All points, then those of tasks, reports, the base and standards. */
  countList: number[]
  rateList: { name: string; score: number }[]
  /** Rewards and deductions. */
  rapList: { score: number }[]
  dateList: string[]
  scoreRateList: number[]
  taskScoreList: number[]
  reportScoreList: number[]
  baseScoreList: number[]
  applyScoreList: number[]
}
export const getScoreStaData = ofPerson<ScoreSummary>('getScoreStaData', {
  countList: [],
  rateList: [{ name: '', score: 0 }],
  rapList: [{ score: 0 }],
  dateList: [],
  scoreRateList: [],
  taskScoreList: [],
  reportScoreList: [],
  baseScoreList: [],
  applyScoreList: [],
})

/** Among standards, what can be opened. */
export const CATEGORY = 1
/** How often the standards in a category were applied, and the categories below it. */
export interface StandardLevel {
  nameList: { id: string; name: string; type: number }[]
  countList: number[]
  /** From the top to this category. */
  routerList: { id: string; name: string }[]
}
const NO_STANDARDS: Empty<StandardLevel> = {
  nameList: [{ id: '', name: '', type: 0 }],
  countList: [],
  routerList: [{ id: '', name: '' }],
}
/** An empty `categoryId` stands for the top. */
export const getStandard = (data: StatisticsQuery & { categoryId: string }) =>
  request<StandardLevel>('/statistics/score/standard', { data, empty: NO_STANDARDS })
/** A `categoryId` of 0 stands for the top. The answers have no `routerList`. */
export const getSystemStandard = (
  data: Pick<StatisticsQuery, 'userId' | 'startTime' | 'endTime'> & { categoryId: string | number },
) => request<StandardLevel>('/statistics/score/systemStandard', { data, empty: NO_STANDARDS })

export interface StandardRecord {
  /** The category, and the behaviour in it. */
  standardName: string
  standardItemName: string
  score: number
  trueName: string
}
export const getStandardApplyRecord = (data: {
  userId: string
  depId: string | number
  startTime: string
  endTime: string
  offset: number
  limit: number
  /** One of the two. */
  categoryId?: string
  standardId?: string
}) => request<null, StandardRecord>('/statistics/score/standardApplyRecord', { data })

/** Several values for each name in `xData`. */
export interface Spread {
  xData: string[]
  yData: { name: string; value: number[] }[]
}
/** Several values for each day. */
export interface Course {
  dateList: string[]
  dataList: { name: string; dataList: number[] }[]
}
interface DepartmentAnswers {
  taskCounts: TaskCounts
  scoreCounts: { total: number; reward: number; deduct: number }
  values: { name: string; value: number }[]
  spread: Spread
  course: Course
}
const NOTHING: { [Form in keyof DepartmentAnswers]: Empty<DepartmentAnswers[Form]> } = {
  taskCounts: NO_TASKS,
  scoreCounts: { total: 0, reward: 0, deduct: 0 },
  values: [{ name: '', value: 0 }],
  spread: { xData: [], yData: [{ name: '', value: [] }] },
  course: { dateList: [], dataList: [{ name: '', dataList: [] }] },
}

/** `type` names what is asked of the department; the form of the answer depends on it. */
export type MetricQuery = Omit<StatisticsQuery, 'type'> & {
  type: string
  /** Which kinds of points count; all of them where there are none. */
  scoreType?: number[]
}
const ofDepartment =
  (path: string) =>
  <Form extends keyof DepartmentAnswers>(form: Form) =>
  (data: MetricQuery) =>
    request<DepartmentAnswers[Form]>(path, { data, empty: NOTHING[form] })
export const getDepTaskData = ofDepartment('/statistics/task/depData')
export const getDepScoreData = ofDepartment('/statistics/score/depData')

export interface ReportSummary {
  /** Sent, passed, and appealed against. */
  resultList: { count2: number }[]
  /** Sent and missing on workdays, and appealed against. */
  reportCount: { countList: number[] }
  /** The verdicts, and how many reports got each. */
  nameList: string[]
  countList: number[]
  /** The points of each day. */
  reportXList: string[]
  reportSubmitList: number[]
}
interface ReportQuery {
  /** A person (type 0) or a department (1). */
  id: string
  type: number
}
export const getReportStaData = (
  data: ReportQuery &
    Pick<StatisticsQuery, 'userId' | 'depId' | 'startTime' | 'endTime'> &
    Record<'firstYear' | 'firstMonth' | 'secondYear' | 'secondMonth', number>,
) =>
  request<ReportSummary>('/user/statistics/getReportStaData', {
    data,
    empty: {
      resultList: [{ count2: 0 }],
      reportCount: { countList: [] },
      nameList: [],
      countList: [],
      reportXList: [],
      reportSubmitList: [],
    },
  })
/** The points of two months, day by day. A month begins as YYYY/MM and ends with its last day. */
export const getReportContrast = (
  data: ReportQuery & Record<'startTime1' | 'endTime1' | 'startTime2' | 'endTime2', string>,
) =>
  request<{ scoreFirst: number[]; scoreSecond: number[] }>('/user/statistics/getReportContrast', {
    data,
    empty: { scoreFirst: [], scoreSecond: [] },
  })
