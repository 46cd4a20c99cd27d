// What lists and pages say of a review in words.
import type { AssessmentRow } from '@/api/performance'
import { isGiven, scoreText } from './numbers'

/** Of one piece, whatever the line has room for. */
const unbroken = (time: string) => time.replaceAll('-', '-\u2060').replace(' ', '\u00a0')
/** The planned period. */
export const rangeText = ({ planStartTime, planEndTime }: Pick<AssessmentRow, 'planStartTime' | 'planEndTime'>) =>
  [planStartTime, planEndTime].flatMap((time) => (time ? unbroken(time) : [])).join(' ~ ') || '-'

/** Colleagues score beside this order: it says nothing of them. */
const ORDER = ['self', 'supervisor', 'calibration', 'result']
const typeOf = ({ currentNodeType }: AssessmentRow) => (currentNodeType ?? '').toLowerCase()
const isPast = (row: AssessmentRow, step: string) => ORDER.indexOf(typeOf(row)) > ORDER.indexOf(step)

function progressOf(row: AssessmentRow, step: 'self' | 'supervisor') {
  const score = row[`${step}Score`]
  if (typeOf(row) === step) return '进行中'
  if (isGiven(score)) return `${scoreText(score)}分`
  return isPast(row, step) ? '已完成' : '待开始'
}
export const selfProgress = (row: AssessmentRow) =>
  row.enableSelfEvaluation === false ? '未启用' : progressOf(row, 'self')
export const supervisorProgress = (row: AssessmentRow) =>
  typeOf(row) === 'self' ? '待开始' : progressOf(row, 'supervisor')
