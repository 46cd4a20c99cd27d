// Puts into words how far the AI has got with a piece of work that a page has requested.
import type { TraceEvent } from './trace'

export interface BusinessRuntimeState {
  /** The request has been sent, and isn't answered yet. */
  loading: boolean
  /** The page asks for the result again and again. */
  polling: boolean
  /** The status code of the last answer: 100 success, 102 and 103 still at work, 105 failed. */
  statusCode: number | string
  /** Plain text, Markdown or HTML. */
  result: string
  requestEvents: TraceEvent[]
  lifecycleStatus: string
  settlementStatus: string
  traceErrorMessage: string
}
/** The part of the state that a page has. */
type Known = Partial<BusinessRuntimeState> | null

export const createDefaultBusinessRuntimeState = (): BusinessRuntimeState => ({
  loading: false,
  polling: false,
  statusCode: 0,
  result: '',
  requestEvents: [],
  lifecycleStatus: '',
  settlementStatus: '',
  traceErrorMessage: '',
})
export const normalizeBusinessRuntimeState = <State extends Known>(state?: State) => ({
  ...createDefaultBusinessRuntimeState(),
  ...state,
})

type Class = 'error' | 'running' | 'success' | 'pending'
/** The first row whose condition holds gives the text and the class. */
const STATUSES: [text: string, name: Class, isTrue: (state: BusinessRuntimeState) => unknown][] = [
  ['异常', 'error', ({ traceErrorMessage }) => traceErrorMessage],
  ['失败', 'error', (state) => lifecycle(state) === 'failed' || code(state) === 105 || settlement(state) === 'failed'],
  ['已停止', 'pending', (state) => lifecycle(state) === 'stopped'],
  ['进行中', 'running', (state) => [102, 103].includes(code(state)) || state.loading || state.polling],
  [
    '已完成',
    'success',
    (state) =>
      state.result ||
      code(state) === 100 ||
      ['succeeded', 'success'].includes(lifecycle(state)) ||
      ['settled', 'reconciled'].includes(settlement(state)),
  ],
]
const code = ({ statusCode }: BusinessRuntimeState) => Number(statusCode)
const lifecycle = ({ lifecycleStatus }: BusinessRuntimeState) => String(lifecycleStatus ?? '').toLowerCase()
const settlement = ({ settlementStatus }: BusinessRuntimeState) => String(settlementStatus ?? '').toLowerCase()

function statusOf(known?: Known) {
  const state = normalizeBusinessRuntimeState(known)
  return STATUSES.find(([, , isTrue]) => isTrue(state)) ?? (['待开始', 'pending'] as const)
}
export const getBusinessStatusClass = (state?: Known): Class => statusOf(state)[1]
export const getBusinessStatusText = (state?: Known, action = '处理') => action + statusOf(state)[0]

export function getBusinessDisplayResult(known?: Known, pending = 'AI正在思考中，请稍候...', empty = '暂无结果') {
  const { result, traceErrorMessage } = normalizeBusinessRuntimeState(known)
  return result || traceErrorMessage || (getBusinessStatusClass(known) === 'running' ? pending : empty)
}
