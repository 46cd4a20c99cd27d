import type { TimePreset } from '@/api/task'
import { dateOf } from '../date'
import { PRIORITIES } from './priorities'

export { formatPriority as getLevelClassName } from '../mapp/format'

export function getPriorityStr(priority?: number) {
  const { value, name } = PRIORITIES.find((one) => one.value === priority) ?? PRIORITIES[0]!
  return `${value}级：${name}`
}

const AUTO_STATUSES: Record<number, string> = { 1: '进行中', 2: '已暂停', [-1]: '被驳回' }
export const getAutoTaskStatus = (status: number) => AUTO_STATUSES[status] ?? '审批中'

const CYCLES: Record<number, string> = { 2: '每周', 3: '每月', 4: '每年' }
export const getAutoTaskCycleType = (cycleType: number) => CYCLES[cycleType] ?? '每日'

const VERBS: Record<string, number[]> = {
  删除附件: [0],
  修改: [1, 15],
  新增附件: [2],
  新增: [3],
  接收: [4, 12],
  拒收: [5, 13],
  撤销: [6],
  审核: [7],
  驳回: [8],
  确认: [9, 26],
  申诉: [10, 36],
  转发: [11],
  变更: [14],
  完成: [16],
  检查项: [17],
  审批: [18, 19],
  撤回: [20, 21, 22, 23],
  拒绝: [27],
  激活重做: [35],
  取消激活重做: [40],
}
/** Names what was done, for an entry of a task's history, by the entry's type. */
export const getOperateName = (type: number) =>
  Object.entries(VERBS).find(([, types]) => types.includes(type))?.[0] ?? ''

/** The days from today, by the `type` of a preset with a time of day. */
const DAYS = [0, 1, 2]

function momentOf({ type, time, hour }: TimePreset) {
  if (type === 3) return dateOf().add(hour ?? 0, 'hours')
  const days = DAYS[type]
  if (days !== undefined) return dateOf(`${dateOf().add(days, 'days').format()} ${time}`)
}

/**
 * Adds to each of the company's presets the moment that it stands for now. Moments that have passed can't be chosen.
 */
export const formatTimeBySetting = (presets: TimePreset[]) =>
  presets.map((preset) => {
    const moment = momentOf(preset)
    return { ...preset, showTime: moment?.format('YYYY-MM-DD HH:mm'), disabled: !!moment?.isBefore(Date.now()) }
  })

/** Turns a deadline, however the service writes it, into YYYY-MM-DD HH:mm. Empty if there is none. */
export function normalizeTaskClosingTime(value?: string | number | null) {
  const date = dateOf(String(value ?? '').trim())
  return date.year() > 1 ? date.format('YYYY-MM-DD HH:mm') : ''
}
