// The plans that the demo company begins with.
import type { ScoreSetting } from '../../src/api/equipmentInspection'
import { idOf } from '../company'
import { DAY } from '../time'
import { LEVELS } from './levels'
import type { Plan, Schedule } from './record'

/** Each state is audited from "需维修" on, and each failed item is worth a note. */
const resultsOf = (itemIds: string[]) =>
  LEVELS.map(({ id: level }) => ({ level, mustAudit: level > 2, itemIds: level === 2 ? itemIds : [] }))

/**
 * Defaults for a setting that applies each time and needs no count. The 0 points are a placeholder
 * which `readScore` would refuse, so a sample should bring its own `score`.
 */
export const newScore = (given: Partial<ScoreSetting>): ScoreSetting => ({
  role: 1,
  type: 1,
  cycle: 1,
  timesType: 0,
  method: 1,
  score: 0,
  mustApprove: false,
  includeReward: false,
  levelList: [],
  ...given,
})

/** Creator, inspector, responsible person, auditor. */
type People = [creator: string, executor: string, superintendent: string, auditor?: string]
/**
 * `items` is one text, split at "；", and `days` is the plan's age. `points` is no field of a plan:
 * it is taken out and turned into `scores`.
 */
type Sample = [
  title: string,
  people: People,
  schedule: Schedule,
  items: string,
  days: number,
  more?: Partial<Plan> & { points?: Partial<ScoreSetting>[] },
]
/**
 * A daily schedule needs no days, only times.
 */
const daily = (...times: Schedule['times']): Schedule => ({ cycleType: 1, days: [], times })
/**
 * A plan's place makes its id, and the sample inspections name plans by that place: putting one in
 * between would shift them all. New ones belong at the end.
 */
const SAMPLES: Sample[] = [
  [
    '仓库消防设施周检',
    ['汪洋', '姜大卫', '汪洋', '田野'],
    { cycleType: 2, days: ['1', '4'], times: [[9, 0]] },
    '灭火器压力在绿区；消防通道没有堆物；应急照明能点亮',
    420,
    {
      ccIds: [idOf('陈志远')],
      equipmentId: 'device-2',
      placeIds: ['place-2', 'place-3'],
      points: [
        { type: 1, score: 2 },
        { type: 3, method: 2, score: 5 },
      ],
    },
  ],
  [
    '地下泵房循环泵日检',
    ['田野', '范思哲', '汪洋'],
    daily([8, 30], [16, 30]),
    '出口压力在 0.4 到 0.6 兆帕；轴承温度低于 70 度；机械密封没有滴漏；控制柜没有报警',
    450,
    {
      equipmentId: 'device-1',
      placeIds: ['place-1'],
      points: [{ type: 1, cycle: 4, times: 40, timesType: 2, score: 10 }],
    },
  ],
  [
    '配电室月度巡查',
    ['汪洋', '范思哲', '田野', '汪洋'],
    { cycleType: 3, days: ['1', '15'], times: [[10, 0]] },
    '三相电流平衡；柜内没有异味',
    200,
    { equipmentId: 'device-3', placeIds: ['place-4'] },
  ],
  [
    '机房精密空调巡检',
    ['王建国', '孙立军', '王建国', '陈志远'],
    { cycleType: 2, days: ['3'], times: [[14, 0]] },
    '回风温度在 24 度以下；冷凝水排放通畅；滤网清洁',
    90,
    { equipmentId: 'device-5', placeIds: ['place-5'], isRunning: false },
  ],
  [
    '电动叉车年度检查',
    ['汪洋', '姜大卫', '汪洋', '田野'],
    { cycleType: 4, days: ['3_15', '9_15'], times: [[9, 30]] },
    '制动有效；货叉没有裂纹',
    30,
    { equipmentId: 'device-4', placeIds: ['place-2'] },
  ],
]

/**
 * Edits write into a plan's schedule and lists. The clone gives each call its own, so that changes
 * in one world don't reach `SAMPLES` or the next world.
 */
export const planSamples = (): Plan[] =>
  structuredClone(SAMPLES).map(([title, people, schedule, items, days, { points = [], ...more } = {}], at) => {
    const id = `inspection-plan-${at + 1}`
    // Three of the people are required; where no auditor is named, the default leaves that part
    // empty.
    const [creatorId = '', executorId = '', superintendentId = '', auditorId = ''] = people.map((name = '') =>
      idOf(name),
    )
    // The first plan's text gives three items, numbered from 1. Their ids are fixed, and `results`
    // below refers to them.
    const checkItems = items.split('；').map((name, item) => {
      return { id: `${id}-item-${item + 1}`, name, mustSubmitContent: false }
    })
    // `more` comes last so that it can replace any default, as for the one plan that is paused.
    // With a lead of 60 and a duration of 240, an inspection for 09:00 is issued from 08:00 and
    // ends at 13:00.
    return {
      id,
      title,
      isRunning: true,
      createdAt: Date.now() - days * DAY,
      checkItems,
      schedule,
      lead: 60,
      duration: 240,
      since: Date.now() + 60 * 60000, // the next one is no surprise to who has just begun
      results: resultsOf(checkItems.map((one) => one.id)),
      scores: points.map((given, point) => ({ ...newScore(given), id: `${id}-score-${point + 1}` })),
      scoredAt: Date.now(),
      creatorId,
      executorId,
      superintendentId,
      auditorId,
      ccIds: [],
      equipmentId: '',
      placeIds: [],
      ...more,
    }
  })
