import { dateOf } from '@/common/date'

export enum Cycle {
  daily = 1,
  weekly = 2,
  monthly = 3,
  yearly = 4,
}

export enum End {
  never = 0,
  /** After `maxExecutions` tasks. */
  counted = 1,
  /** On `endDate`. */
  dated = 2,
}

/** When an automated task issues the next ones. An edit of a saved task sends the whole record. */
export interface RecurrenceRule {
  cycleType: Cycle
  sendHour: number
  sendMinute: number
  /** How long each issued task may take: whole days and further hours, and both in hours. */
  day: number
  hour: number
  duration: number
  /** The rule as a sentence. */
  cycleStr: string
  /** Joined by "|": weekdays from 1, days of the month, or such as 3_15 for 15 March. */
  cycleData: string
  endCondition: End
  maxExecutions: number
  /** Only with that condition. */
  endDate?: string
  /** 1 Saturdays, 2 Sundays, 3 statutory holidays; the same as the three flags. */
  skipRules: number[]
  skipSaturdays: boolean
  skipSundays: boolean
  skipHolidays: boolean
  intervalNum: number
  startDate: string
}

export const newRule = (): RecurrenceRule => ({
  cycleType: Cycle.daily,
  sendHour: 0,
  sendMinute: 0,
  day: 0,
  hour: 0,
  duration: 0,
  cycleStr: '',
  cycleData: '',
  endCondition: End.never,
  maxExecutions: 1,
  endDate: '',
  skipRules: [],
  skipSaturdays: false,
  skipSundays: false,
  skipHolidays: false,
  intervalNum: 1,
  startDate: '',
})

/** The rule as a saved record carries it. */
export type SavedRule = Partial<Omit<RecurrenceRule, 'cycleStr' | 'cycleData'>> & {
  cycle?: string | null
  showTimeStr?: string | null
}
export const ruleOfRecord = ({ cycle, showTimeStr, ...saved }: SavedRule): RecurrenceRule => ({
  ...newRule(),
  ...saved,
  cycleData: cycle ?? '',
  cycleStr: showTimeStr ?? '',
})

const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1)
/** 29 in February, whatever the year. */
export const daysIn = (month: number) => new Date(2024, month, 0).getDate()

/** The days to choose from, by the cycle. */
export const DAYS: Record<number, string[]> = {
  1: [],
  2: upTo(7).map(String),
  3: upTo(31).map(String),
  4: upTo(12).flatMap((month) => upTo(daysIn(month)).map((day) => `${month}_${day}`)),
}
export const sortDays = (cycleType: number, days: string[]) => DAYS[cycleType]!.filter((day) => days.includes(day))

const WEEKDAYS = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']
export const nameOfDay = (cycleType: number, day: string, sign = '号') =>
  cycleType === Cycle.weekly ? WEEKDAYS[Number(day) - 1]! : day.replace('_', '月') + sign

type Derived = 'duration' | 'cycleStr' | 'cycleData' | 'skipSaturdays' | 'skipSundays' | 'skipHolidays'
/** What the editor changes. The chosen days stay with each cycle while the user looks at another. */
export interface RuleForm
  extends Omit<RecurrenceRule, Derived | 'day' | 'hour' | 'endDate' | 'intervalNum' | 'maxExecutions'> {
  days: Record<number, string[]>
  /** As typed. */
  day: number | string
  hour: number | string
  intervalNum?: number | '' | null
  maxExecutions?: number | '' | null
  endDate: string
}

/** The year 1 stands for no date. */
const dayOf = (text?: string) => (text && !text.startsWith('0001') ? text : '')

export function formOfRule(rule: RecurrenceRule): RuleForm {
  const { cycleType, sendHour, sendMinute, duration, endCondition, maxExecutions, intervalNum, startDate } = rule
  const skips = [rule.skipSaturdays, rule.skipSundays, rule.skipHolidays]
  return {
    cycleType,
    sendHour: sendHour || sendMinute ? sendHour : 9,
    sendMinute,
    day: duration > 0 ? Math.floor(duration / 24) : 0,
    hour: duration > 0 ? duration % 24 : 8,
    endCondition,
    maxExecutions,
    endDate: dayOf(rule.endDate),
    skipRules: [1, 2, 3].filter((skip) => skips[skip - 1]),
    intervalNum,
    startDate: dayOf(startDate) || dateOf().format(),
    days: { 1: [], 2: [], 3: [], 4: [], [cycleType]: sortDays(cycleType, rule.cycleData.split('|')) },
  }
}

const isCount = (typed: unknown) => Number.isInteger(typed) && Number(typed) >= 1

/** What the user has to mend first, if anything. */
export function problemOfRule(form: RuleForm): string | undefined {
  const { cycleType, endCondition, startDate, endDate } = form
  const checks: [wrong: boolean, message: string][] = [
    [!isCount(form.intervalNum), '请输入大于等于1间隔数'],
    [!startDate, '请选择起始日期'],
    [!form.sendHour && !form.sendMinute, '请选择发送时间'],
    [!(Number(form.day) > 0 || Number(form.hour) > 0), '请输入执行时长'],
    [endCondition === End.counted && !isCount(form.maxExecutions), '请输入大于等于1的执行次数'],
    [endCondition === End.dated && !endDate, '请选择结束时间'],
    [endCondition === End.dated && endDate < startDate, '终止日期不能早于起始日期'],
    [cycleType !== Cycle.daily && !form.days[cycleType]?.length, '未选发送周期'],
  ]
  return checks.find(([wrong]) => wrong)?.[1]
}

export function ruleOfForm({ days, endDate, ...form }: RuleForm): RecurrenceRule {
  const day = Math.trunc(Number(form.day) || 0)
  const hour = Math.trunc(Number(form.hour) || 0)
  const rule = {
    ...form,
    day,
    hour,
    intervalNum: Number(form.intervalNum),
    maxExecutions: Number(form.maxExecutions) || 1,
    duration: 24 * day + hour,
    cycleData: days[form.cycleType]!.join('|'),
    skipRules: [...form.skipRules],
    skipSaturdays: form.skipRules.includes(1),
    skipSundays: form.skipRules.includes(2),
    skipHolidays: form.skipRules.includes(3),
    ...(form.endCondition === End.dated && { endDate }),
  }
  return { ...rule, cycleStr: sentenceOf(rule) }
}

const CYCLES: Record<number, [each: string, every: (count: number) => string]> = {
  1: ['每天', (count) => `每${count} 天`],
  2: ['每周', (count) => `每 ${count} 周`],
  3: ['每月', (count) => `每 ${count} 个月`],
  4: ['每年', (count) => `每 ${count} 年`],
}
const SKIPS = ['周六', '周日', '法定节假日']

const dateText = (date: string) => dateOf(date).format('YYYY年M月D日')
const twoDigits = (value: number) => String(value).padStart(2, '0')

function sentenceOf(rule: Omit<RecurrenceRule, 'cycleStr'>) {
  const { cycleType, intervalNum, cycleData, day, hour, endCondition, endDate } = rule
  const [each, every] = CYCLES[cycleType]!
  const days = cycleData.split('|').map((one) => nameOfDay(cycleType, one, '日'))
  const skips = SKIPS.filter((_, index) => rule.skipRules.includes(index + 1))
  const last = skips.pop()
  return [
    `自 ${dateText(rule.startDate)} 起，`,
    intervalNum > 1 ? every(intervalNum) : each,
    cycleData && `的 ${days.join('、')}`,
    `在 ${twoDigits(rule.sendHour)}:${twoDigits(rule.sendMinute)} 发出,执行时长 `,
    day > 0 && `${day} 天`,
    hour > 0 && `${hour} 小时`,
    endCondition === End.counted && `，共执行 ${rule.maxExecutions} 次`,
    endDate && `，直到 ${dateText(endDate)} 结束`,
    last && `，跳过${skips.join('、')}${skips.length ? '和' : ''}${last}`,
  ]
    .filter(Boolean)
    .join('')
}
