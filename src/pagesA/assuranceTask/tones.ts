// The colours by which people on duty tell states apart.
import type { DutyTask } from '@/api/assuranceTask'

const [GREEN, BLUE, ORANGE] = ['#32b377', '#4892e1', '#ff9900']

const isDone = ({ progressPercent }: DutyTask) => Number(progressPercent) >= 100
export const kindTone = (task: DutyTask) => (isDone(task) ? GREEN : BLUE)
export const taskTone = (task: DutyTask) => (isDone(task) ? GREEN : ORANGE)

/** `busy`: what a report that is under way says of itself. */
const reportTone = (busy: RegExp) => (status?: string) =>
  /关闭|完成/.test(status ?? '') ? GREEN : busy.test(status ?? '') ? ORANGE : BLUE
export const ownReportTone = reportTone(/处理/)
export const objectReportTone = reportTone(/处理|待/)

const BY_STATUS: Record<number, string> = { 2: '#2c9c69', 4: '#2c9c69', 5: '#e98b22', 6: '#2c9c69', 7: '#e98b22' }
export const statusTone = (status?: number) => BY_STATUS[Number(status)] ?? '#3182e6'
