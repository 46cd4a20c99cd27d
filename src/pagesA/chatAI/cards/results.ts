/*
 * Gives the words and the colour name for a single call and for a whole proposal. For the whole,
 * `overall` first reduces the calls and the proposal's status to one key, which `OVERALL` then
 * puts into words. The calls weigh more than the status, except that a cancelled proposal stays
 * cancelled.
 */
import type { CallResult, ChatPart } from '@/api/chatParts'

type Shown = [text: string, colour: string]
const CALLS: Record<string, Shown> = {
  success: ['成功', 'good'],
  failed_retryable: ['可重试', 'warning'],
  failed_final: ['失败', 'bad'],
  unknown: ['结果未知', 'hint'],
  skipped_invalid: ['已跳过', 'hint'],
  skipped_cancelled: ['已取消', 'hint'],
}
/**
 * A status that isn't listed is shown as it came, without a colour.
 */
export const callStatus = ({ status = '' }: CallResult): Shown => CALLS[status] ?? [status, '']

const OVERALL: Record<string, Shown> = {
  success: ['全部成功', 'good'],
  partial: ['部分成功', 'warning'],
  pending: ['部分待重试', 'warning'],
  failed: ['执行失败', 'bad'],
  unknown: ['结果待核实', 'hint'],
  confirmed: ['结果待核实', 'hint'],
  cancelled: ['已取消', 'hint'],
}
/** The first of these calls says how the whole has gone. */
const WORST: Record<string, string> = {
  failed_final: 'failed',
  skipped_invalid: 'failed',
  failed_retryable: 'pending',
  unknown: 'unknown',
}
function overall({ status = '', results }: ChatPart) {
  const all = (results ?? []).map((one) => one.status ?? '')
  // The order of the keys in `WORST` decides: with both `failed_retryable` and `failed_final`
  // among the calls, the whole has failed.
  const worst = Object.keys(WORST).find((one) => all.includes(one))
  if (status === 'cancelled') return status
  if (worst) return WORST[worst]!
  if (all.includes('success')) return all.every((one) => one === 'success') ? 'success' : 'partial'
  // `every` is true for an empty list, so the length is asked first. Otherwise a proposal without
  // calls would read as cancelled.
  return all.length && all.every((one) => one === 'skipped_cancelled') ? 'cancelled' : status
}
export const overallStatus = (part: ChatPart): Shown => OVERALL[overall(part)] ?? ['结果待核实', '']
