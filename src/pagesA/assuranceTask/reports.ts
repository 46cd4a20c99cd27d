/*
 * Turns a report into the label and value pairs of a card, with a contribution pair only when the
 * report carries one.
 */
import type { Feedback } from '@/api/assuranceTask'
import type { CardLine } from '@/components/comm/card'
import { amount } from './submission'
import { formatAssuranceTaskDateTime, text } from './texts'

/** What every list says of a report. */
export function reportLines({ levelText, contribution, createTime }: Feedback): CardLine[] {
  // A contribution without a value reads as 0.00.
  const brought: CardLine = [contribution?.displayLabel, amount(contribution?.displayValue)]
  return [
    [text('feedbackLevelLabel'), levelText],
    ...(contribution ? [brought] : []),
    [text('feedbackCreateTimeLabel'), formatAssuranceTaskDateTime(createTime)],
  ]
}
