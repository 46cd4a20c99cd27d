// What reviews measure, and how they run.
import { departmentIdOf, idOf } from '../company'
import { lately } from '../time'
import { records, type World } from '../world'
import { indicators } from './library'
import type { StoredIndicator, StoredStep, StoredTemplate } from './record'

/**
 * Weight and days are null for a step that bears no score or has no deadline.
 */
type Step = [StoredStep['type'], name: string, executorType: string, weight: number | null, days: number | null]
/**
 * The order here becomes the order of every stepList. The weights add up to 100: 20, 20 and 60.
 */
const STEPS: Step[] = [
  ['self', '员工自评', 'employee', 20, 7],
  ['peer', '同级评价', 'peer', 20, 10],
  ['supervisor', '上级评价', 'directSupervisor', 60, 14],
  ['calibration', '绩效校准', 'examiner', null, null],
  ['result', '结果确认', 'employee', null, null],
]
/**
 * A step that is left out stays in the list with enabled false, so all five come back each time.
 * Its weight isn't spread over the others: without peer, self keeps 20 and supervisor 60.
 * Reminders need a deadline, so calibration and result get an empty list.
 */
const stepsWithout = (...left: StoredStep['type'][]) =>
  STEPS.map(
    ([type, name, executorType, scoreWeight, deadlineDays]): StoredStep => ({
      type,
      name,
      executorType,
      scoreWeight,
      deadlineDays,
      required: type === 'supervisor' || type === 'result',
      enabled: !left.includes(type),
      reminders: deadlineDays ? ['1day'] : [],
    }),
  )
/**
 * Highest first, since sort is taken from the place: 优秀 gets 1, 不合格 gets 5.
 */
const GRADES = [
  ['优秀', 90],
  ['良好', 80],
  ['合格', 70],
  ['待提升', 60],
  ['不合格', 0],
] as const

/**
 * Names in staff are parted by single spaces, since the text is split at each one. An empty
 * department means none.
 */
interface Sample {
  title: string
  department: string
  cycle: number
  staff: string
  /** A dimension's name and score, and the numbers of its indicators in the library. */
  dimensions: [name: string, score: number, indicators: number[]][]
  /**
   * Steps to be switched off; when absent, all five are enabled.
   */
  leftOut?: StoredStep['type'][]
  confirm: string
  status?: 0 | 1
}
/**
 * Within each sample the scores of the dimensions add up to 100, as in 70, 20 and 10.
 */
const SAMPLES: Sample[] = [
  {
    title: '季度绩效表',
    department: '研发中心',
    cycle: 2,
    staff: '李思涵 张伟 刘洋 黄子轩',
    dimensions: [
      ['工作业绩', 70, [1, 2, 3]],
      ['能力与协作', 20, [4, 5]],
      ['价值观', 10, [6, 7]],
    ],
    confirm: 'signature',
  },
  {
    title: '管理层年度绩效表',
    department: '总经办',
    cycle: 3,
    staff: '林晓雯 王建国',
    dimensions: [
      ['年度目标', 80, [1, 2]],
      ['团队建设', 20, [5]],
    ],
    leftOut: ['peer'],
    confirm: 'manual',
  },
  {
    title: '试用期转正评价表',
    department: '',
    cycle: 5,
    staff: '夏天',
    dimensions: [['试用期表现', 100, [3, 4, 5]]],
    leftOut: ['peer', 'calibration'],
    confirm: 'auto',
    status: 0,
  },
]

/**
 * Ids follow the place in SAMPLES, so a sample put in front renumbers those after it. An empty
 * department stays an empty string and is never looked up. No weight is given to fromLibrary here,
 * so each indicator starts with that of the library.
 */
export const templates = records<StoredTemplate>('performanceTemplates', (world) =>
  SAMPLES.map(({ title, department, cycle, staff, dimensions, leftOut = [], confirm, status = 1 }, at) => ({
    id: `template-${at + 1}`,
    status,
    updatedAt: lately(3 * at + 5),
    title,
    cycleType: cycle,
    departmentId: department && String(departmentIdOf(department)),
    employeeIds: staff.split(' ').map(idOf),
    dimensions: dimensions.map(([name, score, numbers], index) => ({
      id: `dimension-${at + 1}-${index + 1}`,
      name,
      score,
      indicators: numbers.map((number, place) => fromLibrary(world, `indicator-${number}`, place + 1)),
    })),
    process: {
      stepList: stepsWithout(...leftOut),
      calibrationRules: ['scoreRange', 'distribution'],
      resultConfirmType: confirm,
      appealDays: 7,
      gradeSettings: GRADES.map(([name, score], index) => ({ name, score, sort: index + 1 })),
    },
  })),
)

/** An indicator of the library within a template, which gives it a weight of its own. */
export function fromLibrary(world: World, id: string, sort: number, weight?: number): StoredIndicator {
  // An unknown id still yields an indicator, with empty texts. The weight given wins even if it is
  // 0, then that of the library, then 0.
  const known = indicators(world).find((one) => one.id === id)
  return {
    sourceType: 'library',
    indicatorId: id,
    indicatorName: known?.name ?? '',
    indicatorType: known?.indicatorType ?? '',
    standard: known?.standard ?? '',
    remark: known?.remark ?? '',
    weight: weight ?? known?.weight ?? 0,
    sort,
  }
}
