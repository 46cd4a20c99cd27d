// How the figures of key results read.
import type { KeyResultRecord } from '@/api/keyResult'

/** Without what sums of decimals leave behind. */
export const plain = (figure: number) => Number(figure.toFixed(6))

/** 0.125 reads 12.50. */
export const percent = (fraction?: number | null) => (100 * (fraction ?? 0)).toFixed(2)

type Reached = Pick<KeyResultRecord, 'completeNum' | 'intelligentCompleteNum'>
/** What people have reported, and what others have pushed on top. */
export const reachedOf = ({ completeNum, intelligentCompleteNum }: Reached) =>
  plain((Number(completeNum) || 0) + (Number(intelligentCompleteNum) || 0))

type Measured = Pick<KeyResultRecord, 'unit' | 'targetNum' | 'startingValue'> & Reached
/** The figures of a key result by their names; where it started only if that is above 0. */
export function figuresOf(keyResult: Measured, reached = '完成值') {
  const { unit, targetNum, startingValue } = keyResult
  const figures: [label: string, value: number | false][] = [
    ['目标值', targetNum ?? 0],
    ['起始值', (startingValue ?? 0) > 0 && Number(startingValue)],
    [reached, !!reached && reachedOf(keyResult)],
  ]
  return figures.flatMap(([label, value]) => (value === false ? [] : { label, text: `${value}${unit ?? ''}` }))
}

/** The service's word for never. */
export const hasTime = (time?: string | null) => !!time && !time.startsWith('0001-01-01')
