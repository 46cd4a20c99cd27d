// For how long somebody may act for the user: the same fields in the form and in the popup.
import type { Period } from '@/api/identityAuth'
import { dateOf } from '@/common/date'
import type { FormRow } from '@/common/form'

export interface PeriodDraft {
  isPermanent: boolean
  startTime: string
  endTime: string
}

const NO_TIME = '0001-01-01'
/**
 * A time that begins with the year 1 counts as no time, as do null and undefined; all become an
 * empty string, which a required date field can recognise as unfilled.
 */
const timeOf = (text?: string | null) => (text && !text.startsWith(NO_TIME) ? text : '')
/**
 * Called without an argument it gives an empty draft that isn't permanent. Only type 1 counts as
 * permanent.
 */
export const draftOf = ({ type, startTime, endTime }: Partial<Period> = {}): PeriodDraft => ({
  isPermanent: type === 1,
  startTime: timeOf(startTime),
  endTime: timeOf(endTime),
})
/**
 * The switch becomes 1 or 0. Times already entered are sent along even for a permanent
 * authorisation.
 */
export const periodOf = ({ isPermanent, startTime, endTime }: PeriodDraft): Period => ({
  type: Number(isPermanent),
  startTime,
  endTime,
})

/**
 * The rows depend on the draft, so they must be built anew when the switch changes. A start may
 * lie up to a year back.
 */
export const periodRows = ({ isPermanent }: PeriodDraft): FormRow<PeriodDraft>[] => [
  { kind: 'switch', key: 'isPermanent', label: '是否永久授权' },
  {
    kind: 'date',
    key: 'startTime',
    label: '授权开始时间',
    hint: '选择授权开始时间',
    required: '请选择授权开始时间!',
    minDate: dateOf().subtract(1, 'year').valueOf(),
    when: !isPermanent,
  },
  {
    kind: 'date',
    key: 'endTime',
    label: '授权截止时间',
    hint: '选择授权截止时间',
    required: '请选择授权截止时间!',
    when: !isPermanent,
  },
]
