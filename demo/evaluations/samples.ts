/*
 * Builds the first evaluations, all about the current month, from short tuples; `judges` is left
 * for the caller to settle, since that takes a world's departments.
 */
import { idOf } from '../company'
import { DAY, dayOf, HOUR } from '../time'
import type { Evaluation, Given } from './record'

type Said = [by: string, score: number, comment: string]
/** One for each state, and for each part that the first user can have in one. */
const SAMPLES: [member: string, at: number, said: Said[], returned?: string][] = [
  [
    '许晴',
    3,
    [
      ['许晴', 90, '华东区新签进度略慢，续签超出预期。'],
      ['邓超', 88, '续签工作扎实，新签需要更早铺垫。\n下月重点跟进三家战略客户。'],
    ],
  ],
  ['陈志远', 1, []],
  ['傅国强', 2, [['傅国强', 85, '完成了负责区域的续签。']]],
  [
    '李思涵',
    2,
    [
      ['李思涵', 95, '主要页面的打开时间已达标。'],
      ['王建国', 96, '同意自评。'],
    ],
    '请补充页面打开时间的测量依据后重新评分',
  ],
  [
    '蒋欣妍',
    4,
    [
      ['蒋欣妍', 92, '满意度稳步提升。'],
      ['卢俊', 90, '回访及时。'],
      ['陈志远', 91, ''],
    ],
  ],
  ['萧然', 1, []],
]

export const evaluationSamples = () =>
  SAMPLES.map(([member, at, said, returned = ''], index): Omit<Evaluation, 'judges'> => {
    const changedAt = Date.now() - (index + 1) * 3 * HOUR
    const given = said.map(([by, score, comment], step): [number, Given] => {
      // Steps lie a day apart and the last falls on `changedAt`: of three, the first was two days
      // earlier.
      const time = changedAt - (said.length - 1 - step) * DAY
      // The position gives the step, so what was said must start with the member's own score and
      // leave no gap.
      return [step + 1, { byId: idOf(by), time, score, comment }]
    })
    const month = dayOf(Date.now()).slice(0, 7)
    return {
      id: `evaluation-${index + 1}`,
      userId: idOf(member),
      from: `${month}-01`,
      to: lastDayOf(month),
      remark: '',
      at,
      given: Object.fromEntries(given),
      returned,
      changedAt,
    }
  })

/** Of a month such as 2026-05. */
export function lastDayOf(month: string) {
  // `Date.UTC` counts months from 0, so `number` already means the following month, whose day 0 is
  // the last of this one: 2026-05 gives 31.
  const [year, number] = month.split('-').map(Number) as [number, number]
  return `${month}-${new Date(Date.UTC(year, number, 0)).getUTCDate()}`
}
