// How applications for overtime, leave and time off read.
import type { Duration, LeaveType } from '@/api/holiday'

/** By the service's number of the type. */
export const TYPES: Record<LeaveType, { word: string; colour: string; icon: string }> = {
  1: { word: '加班', colour: '#52ca6a', icon: 'clock' },
  2: { word: '请假', colour: '#11c9d1', icon: 'leave' },
  3: { word: '调休', colour: '#fddb80', icon: 'refresh' },
}
/**
 * A number outside the table gives an empty word.
 */
export const wordOf = (type: LeaveType) => TYPES[type]?.word ?? ''

const COLOURS: Record<number, string> = { 0: '#549ff6', 1: '#3ec1c9', 2: '#52ca6a' }
/**
 * Every status not listed, such as -1, gets the red.
 */
export const colourOf = (status: number) => COLOURS[status] ?? '#f55'

/**
 * A missing end leaves no separator behind: a start alone reads as just that start.
 */
export const spanOf = (start = '', end = '', between = ' 至 ') => [start, end].filter(Boolean).join(between)

/**
 * Zero parts are left out: 0 days and 2 hours read 2小时, and no length at all gives an empty text.
 */
export const lengthText = (length?: Partial<Duration> | null) =>
  [length?.day && `${length.day}天`, length?.hour && `${length.hour}小时`].filter(Boolean).join('')
