/*
 * Manages the company's dashboards and the sets in which they take turns, and loads the figures
 * that a dashboard shows. The calls under `/dataCenter/template/` list, save and delete, while
 * `getTemplateDetail` and the seven numbered queries serve the display. Each of those queries has
 * its own result type, so the caller must pick the one that fits the dashboard's kind. Lists that
 * a screen walks through are required in these types and filled by `empty`; optional figures have
 * to be checked before use.
 */
import { request } from '@/service/request'

/** Of what a dashboard tells: 1 tasks, 2 targets, 3 progress, 4 deviations, 5 goods, 6 strategy, 7 traffic lights. */
export type TemplateType = 1 | 2 | 3 | 4 | 5 | 6 | 7

/** A dashboard, or several that take turns. */
export interface ScreenEntry {
  id: string
  /**
   * Dashboards and sets come in one list and one type, so this flag tells which of the optional
   * fields to expect. It also decides which calls fit the entry: `delBigScreen` for a dashboard,
   * `delCarouselGroup` for a set.
   */
  isCarouselGroup?: boolean
  isCanDel?: boolean
  imgUrl?: string
  statisticalTime?: string
  /** Of a dashboard. */
  type?: number
  /** What the dashboard was made from. */
  screenTemplateId?: string
  screenTemplateName?: string
  templateTypeName?: string
  depName?: string
  /** Of a set. */
  groupName?: string
  itemCount?: number
  /**
   * The list and its single entries can each be null, so a set's preview has to cope with gaps.
   */
  covers?: (string | null)[] | null
}

/** The standards by which a dashboard of strategy counts. */
export type StandardKey = 'knowledgeShareStandardIds' | 'innovationStandardIds' | 'customerSatisfactionStandardIds'

export interface ScreenRecord {
  screenTemplateName: string
  /** 0 for all departments. Sent back as the service gave it, as a number or a text. */
  departmentId: number | string
  sizeType: number
  /** 0 today, 1 this week, 2 month, 3 quarter, 4 year. */
  dataType: number
  templateType: number
  /** What it was made from. */
  screenTemplateId: string
  /**
   * Holds plain ids, while `standardSelections` in the form holds objects with an `id`. A form is
   * sent with both, so a changed selection must be written to both or they disagree.
   */
  additional: Record<StandardKey, string[]>
}

/**
 * Adding and editing pass the whole form on as it is, including `departmentIndex` and the
 * summaries, which `ScreenRecord` doesn't have when a dashboard is loaded.
 */
export interface ScreenForm extends ScreenRecord {
  id: string
  /** The department's place among those that were offered. */
  departmentIndex: number
  standardSelections: Record<StandardKey, { id: string }[]>
  knowledgeShareStandardSummary: string
  innovationStandardSummary: string
  customerSatisfactionStandardSummary: string
}

export interface CarouselItem {
  id: string
  /** The dashboard that is shown. */
  screenTemplateId: string
  templateType?: number
  screenTemplateName?: string
  templateTypeName?: string
}

/**
 * The item type varies because loading and saving differ: a loaded set has items with ids and
 * names, a saved one needs just the `screenTemplateId` of each. The type doesn't strip further
 * fields at run time, so map the items before saving if they shouldn't be sent.
 */
export interface CarouselGroup<Item = CarouselItem> {
  id: string
  groupName: string
  /**
   * Means nothing without `intervalUnit`: 90 with unit 0 is 90 seconds, 2 with unit 1 is 120
   * seconds.
   */
  intervalValue: number
  /** 0 seconds, 1 minutes. */
  intervalUnit: number
  items: Item[]
}

export interface ScreenHeader {
  screenTemplateName?: string
  enterpriseName?: string
  depName?: string
  dataType?: number
}

type Id = { id: string }
/**
 * The figure queries name the dashboard `templateId`, the other calls `id`. Two types let the
 * compiler catch a mix-up.
 */
type Asked = { templateId: string }

export const getTemplateList = () => request<ScreenEntry[]>('/dataCenter/template/list', { empty: [] })
export const addBigScreen = (data: ScreenForm) => request('/dataCenter/template/add', { data })
export const editBigScreen = (data: ScreenForm) => request('/dataCenter/template/edit', { data })
export const delBigScreen = (data: Id) => request('/dataCenter/template/delete', { data })
/**
 * Every field may be missing, so a form built from this needs its own defaults. This is the record
 * for editing; `getTemplateDetail` loads the header for display from another path.
 */
export const getEnterpriseTemplateDetail = (data: Id) =>
  request<Partial<ScreenRecord>>('/dataCenter/template/detail', { data, empty: {} })
export const addCarouselGroup = (data: CarouselGroup<Pick<CarouselItem, 'screenTemplateId'>>) =>
  request('/dataCenter/template/carouselAdd', { data })
export const editCarouselGroup = (data: CarouselGroup<Pick<CarouselItem, 'screenTemplateId'>>) =>
  request('/dataCenter/template/carouselEdit', { data })
export const delCarouselGroup = (data: Id) => request('/dataCenter/template/carouselDelete', { data })
export const getCarouselGroupDetail = (data: Id) =>
  request<CarouselGroup>('/dataCenter/template/carouselDetail', { data, empty: { items: [] } })

export const getTemplateDetail = (data: Id) => request<ScreenHeader>('/dataCenter/detail', { data, empty: {} })

/** Figures for each category along an axis. */
export interface Chart {
  /**
   * Position links the two lists: with `xAxis` ['A', 'B'] and `data` [3, 5], B has 5. Either may
   * be null.
   */
  xAxis?: string[] | null
  series?: { name?: string; data?: number[] | null }[] | null
}
/** Shares of a whole, in one of the shapes that the service has for them. */
export type Shares =
  | { nameList?: string[] | null; countList?: (number | null)[] | null }
  | { legend: unknown; series: { name?: string; value?: number }[] }
  | Chart
  | { name: string; data: number }[]

export interface ScoreChange {
  remark?: string
  score?: number
  addTime?: string
}
export interface Named {
  name?: string
}

// What isn't filled here may be missing: a dashboard then goes on showing what it had, or does without.

/** Tasks and points of a department. */
export interface TaskFigures {
  nowDateStr?: string
  /** Tasks, late ones, points given and taken, each with another figure to compare. */
  count?: { total?: number; count?: number }[]
  taskList: { remark?: string; addTime?: string }[]
  scoreList: ScoreChange[]
  scoreValue: { total: number; count: number }
  taskScoreData: number[]
  dateList: string[]
  receiveList: number[]
  completeList: number[]
  dataList: number[]
  /**
   * Test the shape before reading. An array holds `name` and `data` pairs; `nameList` and
   * `countList` belong together by position; with a `legend`, each entry of `series` has a single
   * `value`, whereas in a `Chart` it has a list in `data`.
   */
  labelData?: Shares
  priorityData?: Shares
  confidenceIndicatorData?: Shares
  weekRankList: { trueName?: string; depName?: string; score?: number }[]
  commendList: {
    headImg?: string
    designName?: string
    score?: number
    depName?: string
    trueName?: string
    remark?: string
  }[]
}
export const getTemplateFirstQuery = (data: Asked) =>
  request<TaskFigures>('/dataCenter/templateFirstQuery', {
    data,
    empty: {
      taskList: [],
      scoreList: [],
      scoreValue: { total: 0, count: 0 },
      taskScoreData: [],
      dateList: [],
      receiveList: [],
      completeList: [],
      dataList: [],
      weekRankList: [],
      commendList: [],
    },
  })

export interface TargetFigures {
  nowDateStr?: string
  /** Three figures, in their order: all, done, left. */
  taskNumInfo?: Record<string, number>
  scoreInfo?: Record<string, number>
  targetCompleteRate?: Shares
  targetAlignRate?: Shares
  scoreRate?: Shares
  targetExcAnalysis?: Chart
  targetList: { name?: string; progress?: number }[]
}
export const getTemplateSecondQuery = (data: Asked) =>
  request<TargetFigures>('/dataCenter/templateSecondQuery', { data, empty: { targetList: [] } })

export interface ProgressTask {
  priority?: number
  title?: string
  score?: number
  status?: number
  progressStr?: string
  statusStr?: string
  closingTime?: string
  exeUser?: Named | null
}
export interface ProgressFigures {
  nowDateStr?: string
  scoreList: ScoreChange[]
  /**
   * `empty` has to give this object together with both lists, since reading
   * `workProgressTask.taskList` would throw if the object were missing.
   */
  workProgressTask: {
    taskList: ProgressTask[]
    exeUserTaskList: { exeUser?: Named | null; noCompleteNum?: number; completeNum?: number; score?: number }[]
    taskLabelData?: Shares
    taskPriorityData?: Shares
    taskConfidenceIndicatorData?: Shares
  }
}
export const getTemplateThirdQuery = (data: Asked) =>
  request<ProgressFigures>('/dataCenter/templateThirdQuery', {
    data,
    empty: { scoreList: [], workProgressTask: { taskList: [], exeUserTaskList: [] } },
  })

export interface DepartmentCourse {
  name?: string
  estimatedList?: number[] | null
  actualList?: number[] | null
  /**
   * Either a list of series or an object of them under keys, whose entries may be null.
   * `Object.values` reads both forms but throws on null or undefined, which the type also allows.
   */
  data?: Chart['series'] | Record<string, { name?: string; data?: number[] } | null>
}
export interface DepartmentScore {
  name?: string
  score?: number
  value?: number
}
export interface DepartmentTarget {
  name?: string
  progress?: number
  responsibleList?: Named[] | null
  lastUpdateDate?: string
}
export interface DeviationFigures {
  dateInfo: { date: string; week: string }
  keyResultList: { name?: string; progress?: number }[]
  executionDeviation: { dateList: string[]; departmentList: DepartmentCourse[] }
  scoreStatistics: Record<'reward' | 'deduction', { departmentList: DepartmentScore[] }>
  /**
   * The department's name may stand in `departmentName` or in `depName`, and both are optional.
   */
  targetProgress: { progress?: number; name?: string; departmentName?: string; depName?: string }[]
  departmentTargetList: { name?: string; list: DepartmentTarget[] }[]
}
/**
 * `departmentTargetList` starts with one group whose list is empty, unlike the other lists here,
 * so `departmentTargetList[0].list` can be read even without data.
 */
export const getTemplateFourthQuery = (data: Asked) =>
  request<DeviationFigures>('/dataCenter/templateFourthQuery', {
    data,
    empty: {
      dateInfo: { date: '', week: '' },
      keyResultList: [],
      executionDeviation: { dateList: [], departmentList: [] },
      scoreStatistics: { reward: { departmentList: [] }, deduction: { departmentList: [] } },
      targetProgress: [],
      departmentTargetList: [{ list: [] }],
    },
  })

export interface GoodsFigures {
  nowDateStr?: string
  todayReceiveMoney?: number
  monthReceivableMoney?: number
  dayReceivableMoney?: number
  totalReceivableMoney?: number
  /** Tonnes. */
  restockMonthTotal?: number
  restockData?: Chart
  sellData?: Chart
  sellTodayDetailList: { completedTime?: string; customerName?: string; arrivalWeight?: number }[]
  customerSales?: Chart
  businessManagerSaleData: { name?: string; chartData?: Chart }[]
  carNumberData?: Chart
  carByFactoryData?: Chart
  portData?: Chart
}
export const getTemplateFifthQuery = (data: Asked) =>
  request<GoodsFigures>('/dataCenter/templateFifthQuery', {
    data,
    empty: { sellTodayDetailList: [], businessManagerSaleData: [] },
  })

/**
 * Kept apart from `StrategyFigures` because these are the fields that count when the same query is
 * asked for the period before.
 */
export interface Indexes {
  healthIndex?: number
  annualCompletionRate?: number
  organizationEfficiencyIndex?: number
  personnelExecutionIndex?: number
  enterpriseCultureIndex?: number
}
export interface Contributor {
  id?: string
  headImg?: string
  name?: string
  depName?: string
  contribution?: number
}
export interface StrategyFigures extends Indexes {
  objectiveList: { name?: string; progress?: number }[]
  keyContributorsList: Contributor[]
  innovationStandardList: Contributor[]
  roiAnalysisList?: { name?: string; roi?: number }[]
  /**
   * Each list of values runs along `xAxis`. `annualCompletionRate` has no list here, so it can't
   * be drawn as a trend.
   */
  indexTrendChartData?: {
    xAxis?: string[]
    healthIndexValues?: number[]
    organizationEfficiencyIndexValues?: number[]
    personnelExecutionIndexValues?: number[]
    enterpriseCultureIndexValues?: number[]
  }
}
/** `lastCycle`: the figures of the period before, of which only the indexes count. */
export const getTemplateSixthQuery = (data: Asked & { lastCycle?: true }) =>
  request<StrategyFigures>('/dataCenter/templateSixthQuery', {
    data,
    empty: { objectiveList: [], keyContributorsList: [], innovationStandardList: [] },
  })

export interface LaneTask {
  id?: string
  title?: string
  statusText?: string
  closingTime?: string
  ownerName?: string
  lastUpdated?: string
  riskDescription?: string
  progress?: number
}
/**
 * `LightFigures` has these fields twice: directly for now, and in `yesterdayCompare` for the day
 * before. A `closedRate` of 60 against 55 there is a rise of 5. Each is optional, and subtracting
 * a missing one gives NaN.
 */
export interface Compared {
  highRiskRate?: number
  within24HoursCount?: number
  closedRate?: number
}
export interface LightFigures extends Compared {
  totalInProgress?: number
  yesterdayCompare: Compared
  periodName?: string
  warningFeed: { id?: string; message?: string; time?: string }[]
  /**
   * The three counts are separate from the lists below and may be missing while the lists are
   * filled with empty ones.
   */
  redCount?: number
  yellowCount?: number
  greenCount?: number
  redList: LaneTask[]
  yellowList: LaneTask[]
  greenList: LaneTask[]
}
/**
 * An empty `yesterdayCompare` lets its fields be read as undefined instead of throwing, so a
 * missing comparison must be told apart from 0.
 */
export const getTemplateSeventhQuery = (data: Asked) =>
  request<LightFigures>('/dataCenter/templateSeventhQuery', {
    data,
    empty: { yesterdayCompare: {}, warningFeed: [], redList: [], yellowList: [], greenList: [] },
  })
