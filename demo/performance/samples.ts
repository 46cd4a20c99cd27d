// Reviews of the demo company, one at each step.
import type { StepType } from '../../src/api/performance'
import { note } from '../changes'
import { idOf } from '../company'
import { DAY, dayOf, lately } from '../time'
import type { World } from '../world'
import { newReview } from './newReview'
import type { Review, Sheet } from './record'
import { templates } from './templates'
import { withLibrary } from './templateViews'

interface Sample {
  employee: string
  examiner: string
  /**
   * Counts from 1: it picks the template at number - 1 and the name in NAME, whose first entry is
   * there only to fill place 0.
   */
  template: number
  /** Where it stands; without it, the result is there. */
  at?: StepType
  /**
   * How many days ago the review started.
   */
  days: number
  isCancelled?: true
  /** Why the employee doesn't agree with the result. */
  appeal?: string
}
/** The first user meets each step that can be his: employee, superior, examiner. */
const SAMPLES: Sample[] = [
  { employee: '陈志远', examiner: '潘悦', template: 2, at: 'self', days: 3 },
  { employee: '林晓雯', examiner: '潘悦', template: 1, at: 'supervisor', days: 4 },
  { employee: '张伟', examiner: '陈志远', template: 1, at: 'peer', days: 5 },
  { employee: '王建国', examiner: '陈志远', template: 2, at: 'calibration', days: 6 },
  { employee: '陈志远', examiner: '潘悦', template: 1, at: 'result', days: 8 },
  { employee: '陈志远', examiner: '潘悦', template: 2, days: 5.1 },
  {
    employee: '刘洋',
    examiner: '陈志远',
    template: 1,
    days: 6.1,
    appeal: '支付改版延期是因为需求在开发中途变更，不应计入“重点项目按期交付”的扣分，请重新核对。',
  },
  { employee: '黄子轩', examiner: '陈志远', template: 1, at: 'supervisor', days: 9, isCancelled: true },
]
const NAME = ['', '第三季度绩效考核', '年度绩效考核']
/**
 * A 0 means that the sheet gets no marks at all. For calibration this matters, because marks on
 * that sheet would replace what the roles gave.
 */
const BASE: Record<StepType, number> = { self: 90, peer: 86, supervisor: 84, calibration: 0, result: 0 }
const WORDS: Record<StepType, string> = {
  self: '重点项目按计划交付，季度目标基本达成；跨部门协作上还可以更主动。',
  peer: '配合默契，问题响应很快。',
  supervisor: '业绩稳定，方案考虑周全。下季度希望承担更多新人辅导工作。',
  calibration: '',
  result: '',
}

function sheetOf({ template, employeeId }: Review, type: StepType, byId: string, submittedAt: number): Sheet {
  const all = template.dimensions.flatMap(({ indicators }) => indicators)
  // Takes the last two characters of both ids as numbers, so ids have to end in digits. The scores
  // differ between people but are the same on each start.
  const turn = Number(byId.slice(-2)) + Number(employeeId.slice(-2))
  const marks = all.map(({ indicatorId }, at) => {
    // Lies between 2 below and 6 above the base. For self with turn 5, the second indicator gets
    // 90 + (5 + 3) % 9 - 2 = 96.
    const score = BASE[type] + ((turn + 3 * at) % 9) - 2
    return [indicatorId, { score, comment: type === 'peer' && !at ? WORDS.peer : '' }] as const
  })
  const summary = type === 'peer' ? '' : WORDS[type]
  return { type, byId, marks: BASE[type] ? Object.fromEntries(marks) : {}, summary, submittedAt }
}

export const reviewSamples = (world: World) =>
  SAMPLES.map(({ employee, examiner, template: number, at, days, appeal, isCancelled }, index): Review => {
    const template = withLibrary(world, templates(world)[number - 1]!)
    const startedAt = lately(days)
    const review = newReview(world, template, {
      id: `performance-${index + 1}`,
      name: NAME[number]!,
      employeeId: idOf(employee),
      creatorId: idOf(examiner),
      examinerId: idOf(examiner),
      startedAt,
      planStartTime: `${dayOf(startedAt)} 09:00`,
      planEndTime: `${dayOf(startedAt + 20 * DAY)} 18:00`,
    })
    const { steps } = review
    // An index equal to the number of steps means that the review is over. A step named in a
    // sample has to exist in its review.
    review.at = at ? steps.findIndex(({ type }) => type === at) : steps.length
    const done = steps.slice(0, review.at)
    // Spreads the steps evenly between the start and now, in rising order. With three done, they
    // fall at 1/5, 2/5 and 3/5 of that time, which leaves 4/5 for the quick colleague below.
    const timeOf = (step: number) => startedAt + ((Date.now() - startedAt) * (step + 1)) / (done.length + 2)
    review.sheets = done.flatMap(({ type, peopleIds }, step) =>
      peopleIds.map((byId) => sheetOf(review, type, byId, timeOf(step))),
    )
    // One colleague has been quicker than the others.
    const [first] = steps[review.at]?.type === 'peer' ? steps[review.at]!.peopleIds : []
    if (first) review.sheets.push(sheetOf(review, 'peer', first, timeOf(done.length)))
    if (done.some(({ type }) => type === 'calibration')) {
      review.adjustments.supervisorTotalCalibrationAdjust = 2
      review.note = '与同职级横向对比后，上级评分略微上调。'
    }
    // The last change is the last finished step, or the start if nothing is done yet.
    review.changedAt = done.length ? timeOf(done.length - 1) : startedAt
    if (!at) review.completedAt = review.changedAt
    // Its time is now, after completedAt, so it counts as the appeal against this result and no
    // second one can be made.
    if (appeal) review.appeals = [{ id: `appeal-${index + 1}`, reason: appeal, time: Date.now(), isClosed: false }]
    review.isCancelled = !!isCancelled
    const me = world.people.find(({ id }) => id === review.examinerId)!
    // Dated back to the start, so that the history agrees with the review's own times.
    note({ world, me }, review.id, { action: '发起', title: '发起了考核', time: startedAt })
    return review
  })
