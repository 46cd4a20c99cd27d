// The rule by which a task is issued again and again, as the app sends it and is told of it.
import { nextRun } from '../recurrence'

export interface Rule {
  /** 1 daily, 2 weekly, 3 monthly, 4 yearly */
  cycleType: number
  /** The days, joined by "|". */
  cycle: string
  sendHour: number
  sendMinute: number
  /** Hours that each issued task may take. */
  duration: number
  intervalNum: number
  /** 0 never ends, 1 after `maxExecutions`, 2 on `endDate` */
  endCondition: number
  maxExecutions: number
  startDate: string
  endDate: string
  skipSaturdays: boolean
  skipSundays: boolean
  skipHolidays: boolean
}

type Sent = { [key in keyof Rule | 'cycleData']?: unknown }

/** Forms send texts; the editor of a saved rule sends numbers, and calls the days otherwise. */
export const readRule = ({ cycleData, cycle = cycleData, ...sent }: Sent): Rule => ({
  cycleType: Number(sent.cycleType) || 1,
  cycle: String(cycle ?? ''),
  sendHour: Number(sent.sendHour) || 0,
  sendMinute: Number(sent.sendMinute) || 0,
  duration: Number(sent.duration) || 0,
  intervalNum: Math.max(1, Number(sent.intervalNum) || 1),
  endCondition: Number(sent.endCondition) || 0,
  maxExecutions: Number(sent.maxExecutions) || 1,
  startDate: String(sent.startDate ?? ''),
  endDate: String(sent.endDate ?? ''),
  skipSaturdays: String(sent.skipSaturdays) === 'true',
  skipSundays: String(sent.skipSundays) === 'true',
  skipHolidays: String(sent.skipHolidays) === 'true',
})

const daysOf = ({ cycle }: Pick<Rule, 'cycle'>) => cycle.split('|').filter(Boolean)

export function problemOf(rule: Rule) {
  if (!rule.startDate || !(rule.duration > 0)) return '请设置自动化参数'
  if (rule.cycleType !== 1 && !daysOf(rule).length) return '未选发送周期'
  if (rule.endCondition === 2 && rule.endDate < rule.startDate) return '终止日期不能早于起始日期'
}

/** When the next one is issued, after so many. */
export function nextIssue(rule: Rule, issued: number, after = Date.now()) {
  if (rule.endCondition === 1 && issued >= rule.maxExecutions) return
  const { sendHour, sendMinute, intervalNum: interval, endCondition, endDate } = rule
  return nextRun(
    {
      ...rule,
      days: daysOf(rule),
      times: [[sendHour, sendMinute]],
      interval,
      endDate: endCondition === 2 ? endDate : undefined,
    },
    after,
  )
}

/** Why it can't go on as it is. */
export function endOf(rule: Rule, issued: number) {
  if (nextIssue(rule, issued)) return
  const { endCondition, maxExecutions, endDate } = rule
  const reasons: Record<number, string> = { 1: `已发送${maxExecutions}次`, 2: `已到终止日期${endDate}` }
  return `${reasons[endCondition] ?? '没有下一次发送'}，请先修改发送规则`
}

const WEEKDAYS = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']
export const dayNames = (rule: Pick<Rule, 'cycleType' | 'cycle'>) =>
  daysOf(rule).map((day) => (rule.cycleType === 2 ? (WEEKDAYS[Number(day) - 1] ?? '') : `${day.replace('_', '月')}日`))

/** Every day, week, month or year, or every so many. */
const CYCLES: [one: string, several: string][] = [
  ['每天', '天'],
  ['每周', '周'],
  ['每月', '个月'],
  ['每年', '年'],
]
const two = (value: number) => String(value).padStart(2, '0')

/** The rule in words. */
export function wordingOf(rule: Rule) {
  const { cycleType, intervalNum, sendHour, sendMinute, endCondition, maxExecutions, endDate } = rule
  const [one, several] = CYCLES[cycleType - 1] ?? CYCLES[0]!
  const days = dayNames(rule).join('、')
  const every =
    intervalNum > 1 ? `每${intervalNum}${several}${days && `的${days}`}` : cycleType === 2 ? `每${days}` : one + days
  const skips = [rule.skipSaturdays && '周六', rule.skipSundays && '周日', rule.skipHolidays && '节假日'].filter(
    Boolean,
  )
  return [
    `${every} ${two(sendHour)}:${two(sendMinute)}`,
    skips.length && `跳过${skips.join('、')}`,
    endCondition === 1 && `共${maxExecutions}次`,
    endCondition === 2 && `至${endDate}`,
  ]
    .filter(Boolean)
    .join('，')
}
