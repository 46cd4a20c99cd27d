/*
 * Turns values as the service sends them into the texts, style names and colours that templates
 * show. Dates go through momentOf first, so the functions built on it share one idea of a missing
 * date and fall back to a blank text or a neutral style. Codes are looked up in tables, with a
 * fallback for unknown ones. The period functions at the end start from the present day and share
 * rangeOf.
 */
import { type DateLike, type DateValue, dateOf, type Unit } from '../date'

type Sent = string | number | null | undefined
type Moment = DateLike | undefined

/** Undefined if the value can't be read, or is in the year 1, which is how the service writes "no date". */
function momentOf(value: Moment, format?: string) {
  // dateOf without a value means now, so a missing value is passed as an empty string, which can't
  // be read as a date.
  const date = dateOf(value || '', format)
  // The year of an unreadable date is NaN, which fails this comparison too.
  return date.year() > 1 ? date : undefined
}

/**
 * Monday comes first, matching date.weekday(), where Monday is 0 and Sunday 6.
 */
const WEEKDAYS = [...'一二三四五六日']

/** A number for the week. Neighbouring weeks differ by 1 only within the same year. */
const weekOf = (date: DateValue) => 100 * date.clone().isoWeekday(4).year() + date.week()

export function timeFormatter(value: Moment) {
  const date = momentOf(value)
  if (!date) return ' '
  const now = dateOf()
  if (date.year() !== now.year()) return date.format('YYYY-MM-DD HH:mm')
  const weekday = WEEKDAYS[date.weekday()]
  // Counts only within the same week. On a Wednesday (2), Thursday (3) gives index 2, 明天; Sunday
  // (6) gives 5, which has no entry and leads to 本周日.
  const near = ['昨天', '今天', '明天'][date.weekday() - now.weekday() + 1]
  const days: Record<number, string> = { [-1]: `上周${weekday}`, 0: near ?? `本周${weekday}`, 1: `下周${weekday}` }
  return date.format(`${days[weekOf(date) - weekOf(now)] ?? 'MM-DD'} HH:mm`)
}
export const formatTime = (value: Moment) => (value ? timeFormatter(value) : '')

/** The time left before a deadline, or the deadline that has passed. */
export function timeFormatterPlus(value: Moment) {
  const deadline = momentOf(value)
  if (!deadline) return ''
  // `true` keeps the fraction, and floor then turns one second past the deadline into -1. Whole
  // minutes would give 0, and the deadline would still seem open.
  const minutes = Math.floor(deadline.diff(dateOf(), 'minute', true))
  return minutes < 0 ? `${timeFormatter(deadline)}截止` : `剩余${overTimeFormatter(minutes)}`
}
export const formatEndTimeClass = (value: Moment) => (momentOf(value)?.isBefore(Date.now()) ? 'over_time' : 'time')

/**
 * Sorted from large to small, because the search takes the first span that the count exceeds.
 */
const SPANS = [
  { size: 43200, name: '个月', part: 1440, partName: '天' },
  { size: 1440, name: '天', part: 60, partName: '小时' },
  { size: 60, name: '小时', part: 1, partName: '分' },
]
export function overTimeFormatter(minutes: Sent) {
  const count = Number(minutes)
  const span = SPANS.find(({ size }) => count > size)
  if (!span) return minutes == null ? '' : `${minutes}分`
  // For 1500 minutes the span is a day: 1500 % 1440 is 60, which makes 1 hour, so the text is
  // 1天1小时. A rest below one part is left out.
  const rest = Math.floor((count % span.size) / span.part)
  return Math.floor(count / span.size) + span.name + (rest ? rest + span.partName : '')
}

export const formatScoreTime = (value: Moment) => momentOf(value)?.format('MM月DD日') ?? ''
export const formatHolidayTime = (month: Moment) => momentOf(month, 'YYYY-MM')?.format('YYYY年MM月') ?? ''
export function timeFormatWeek(value: Moment) {
  const date = momentOf(value)
  return date ? date.format(`YYYY-MM-DD 星期${WEEKDAYS[date.weekday()]}`) : ''
}
export function formatWeeks(day: Sent) {
  // Days count from 1 to 7. 0 leads to index -1, which holds nothing, and so to an empty text.
  const weekday = WEEKDAYS[Number(day) - 1]
  return weekday ? `周${weekday}` : ''
}

const ROLES = [
  '发起人',
  '负责人',
  '参与人',
  '审批人',
  '转发人',
  '转发任务接收人',
  '项目创建人',
  '项目责任人',
  '转发任务审批人',
  '审核人',
  '项目参与人',
  '便签共享用户',
]
/**
 * Only numbers are looked up: the string '0' gives an empty text.
 */
export const formatRole = (role: Sent) => (typeof role === 'number' && ROLES[role]) || ''

const TASK_TYPES = ['', '定时', '协作', '项目', '悬赏']
export const formatTaskType = (type: Sent) => TASK_TYPES[Number.parseInt(String(type), 10)] ?? ''

/**
 * Keys are matched without conversion, so the string '5' falls back to 'first', as does an unknown
 * number.
 */
const PRIORITIES = new Map<Sent, string>([
  [2, 'second'],
  [3, 'third'],
  [4, 'fourth'],
  [5, 'fifth'],
])
export const formatPriority = (priority: Sent) => PRIORITIES.get(priority) ?? 'first'

export const formatScore = (score: Sent) => (Number(score) > 0 ? `+${score}` : (score ?? ''))
export const formatScoreClass = (score: Sent) => (Number(score) > 0 ? 'add' : 'minus')
export const percentFormat = (fraction: Sent, suffix = '') => Math.trunc(100 * Math.abs(Number(fraction) || 0)) + suffix

/** Groups a phone number while it is typed: 138 1234 5678. */
export const phoneFormater = (text: Sent) =>
  String(text ?? '')
    .replace(/\s/g, '')
    .slice(0, 11)
    .replace(/^(.{3})(.{1,4})(.*)$/, '$1 $2 $3')
    .trim()

const STATUS_COLOURS = {
  '#04bc56': [1, 5, 9, 17, 18],
  '#4892e1': [0, 2, 3, 4, 6, 8, 10, 11, 16, 19],
  '#ff0000': [-1, 7, 12, 13, 14, 15, 20],
}
/**
 * Codes are compared strictly; a code in none of the lists gives undefined, so the caller gets no
 * colour.
 */
export const returnColor = (status: Sent) =>
  Object.entries(STATUS_COLOURS).find(([, codes]) => codes.some((code) => code === status))?.[0]

const CHART_COLOURS = [
  '#1890FF',
  '#91CB74',
  '#FAC858',
  '#EE6666',
  '#73C0DE',
  '#3CA272',
  '#FC8452',
  '#9A60B4',
  '#ea7ccc',
]
/**
 * The hex digits of a random number can be fewer than six: 0.5 is 0.8 in hex and would give only
 * '8', padded here to #800000.
 */
const anyColour = () => `#${Math.random().toString(16).slice(2, 8).padEnd(6, '0').toUpperCase()}`
export const getRandomColor = (index: number) => CHART_COLOURS[index] ?? anyColour()

/**
 * The end may be taken after the start even if startOf moves `date` itself, since both lie in the
 * same period.
 */
const rangeOf = (date: DateValue, unit: Unit, format?: string) => [
  date.startOf(unit).format(format),
  date.endOf(unit).format(format),
]
export const getCurrentWeek = () => rangeOf(dateOf(), 'week')
export const getCurrentMonth = () => rangeOf(dateOf(), 'month')
export const getThisQuarter = () => rangeOf(dateOf(), 'quarter', 'YYYY/MM/DD')
export const getThisYear = () => rangeOf(dateOf(), 'year', 'YYYY/MM/DD')

const PERIODS: Record<number, [Unit, back: number]> = {
  1: ['week', 0],
  2: ['week', 1],
  3: ['month', 0],
  4: ['month', 1],
}
/** The first and the last day of a period. `kind`: 1 this week, 2 last week, 3 this month, 4 last month. */
export function getDateRange(kind: number) {
  if (!PERIODS[kind]) return []
  const [unit, back] = PERIODS[kind]
  // Steps back first and takes the bounds afterwards. From 31 March, one month back lands on 29
  // February 2024, so the range is the whole of February.
  return rangeOf(dateOf().subtract(back, unit), unit)
}
