// Exceptions that people have reported, latest first.
import { idOf } from '../company'
import { HOUR } from '../time'
import { records } from '../world'
import { OBJECTS } from './objects'

export interface Report {
  id: string
  objectId: string
  reporterId: string
  type: string
  /** From 1. */
  level: number
  content: string
  time: number
  /** An index of `PROGRESS`. */
  progress: number
  /** What it has brought. */
  score: number
  /** Something has happened since the reporter last looked. */
  isNews: boolean
}
export const PROGRESS = ['待处理', '处理中', '已完成', '已关闭']
export const DONE = 2

type Sample = [
  object: number,
  reporter: string,
  type: string,
  level: number,
  content: string,
  hours: number,
  state: number,
]
const SAMPLES: Sample[] = [
  [3, '陈志远', 'device', 2, '三号机柜风扇有异响，温度比平时高 4 度', 20, 1],
  [5, '姜大卫', 'environment', 1, '岗亭门前积水', 26, 0],
  [2, '陈志远', 'safety', 3, '道闸起落杆松动，有砸车风险', 50, 2],
  [4, '范思哲', 'safety', 2, '泵房应急灯不亮', 75, 2],
  [1, '陈志远', 'environment', 1, '电缆沟盖板缺一块', 120, 3],
]
export const feedbacks = records('assuranceFeedbacks', () =>
  SAMPLES.map(([object, reporter, type, level, content, hours, progress], at): Report => {
    const score = progress === DONE ? level : 0
    const about = { objectId: OBJECTS[object - 1]!.id, reporterId: idOf(reporter), type, level, content }
    return { ...about, id: `duty-report-${at + 1}`, time: Date.now() - hours * HOUR, progress, score, isNews: !at }
  }),
)
