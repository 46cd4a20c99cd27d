import type { GasOrder, OrderRow } from '@/api/vornelDigital'
import { $app } from '@/common/mapp'
import type { Card, CardLine } from '@/components/comm/card'
import { type OrderKind, pageOf } from './kinds/kind'

export const WAITING = 1
export const REJECTED = 3
export const VISITED = 4
const DONE = 5
export const TO_CORRECT = 10
/** What the fitter can go on with. */
export const isRunning = ({ orderStatus }: { orderStatus: number }) => [2, REJECTED, VISITED, 6].includes(orderStatus)

/** The work is done, whatever the office makes of it. */
export const isInstalled = (orderStatus: number) => orderStatus === DONE || orderStatus > 6

/** The service's word for no date. */
export const hasDate = (text?: string | null) => !!text && !text.startsWith('0001-01-01')
export const rejection = ({ auditFailureReason }: { auditFailureReason?: string | null }) =>
  auditFailureReason || '工单未完成'

type State = readonly [text: string, tone: Card['tone']]
const STATES: Record<number, State> = {
  [WAITING]: ['待接单', undefined],
  2: ['处理中', undefined],
  [REJECTED]: ['被驳回', 'danger'],
  [VISITED]: ['处理中', undefined],
  [DONE]: ['已完成', 'success'],
  [TO_CORRECT]: ['待整改', 'warning'],
}
/** What an order waits for; nothing is said of states that only the service knows. */
export function stateOf({ orderStatus, abnormalStatus, completionTime, clientBtnList }: GasOrder): State | undefined {
  if (clientBtnList.some(({ name }) => name === 'pay')) return ['待支付', 'warning']
  if (Number(abnormalStatus) > 0) return ['未解决', 'warning']
  // Such a state may also mean that the work was never done.
  return STATES[orderStatus] ?? (isInstalled(orderStatus) && hasDate(completionTime) ? STATES[DONE] : undefined)
}

/** An order in a list. */
export function orderCard(kind: OrderKind, row: OrderRow): Card {
  const { orderStatus, completionTime, acceptTime, abnormalStatus, abnormalStatusStr, installUser } = row
  const times: CardLine[] = [['派单时间', $app.timeFormatter(row.dispatchTime)]]
  if (hasDate(completionTime)) times.push(['完成时间', $app.timeFormatter(completionTime)])
  else if (orderStatus > WAITING) times.push(['接单时间', $app.timeFormatter(acceptTime)])
  const lines: (CardLine | false)[] = [
    kind.showsAddress === true && ['用户地址', row.detailedAddress ?? ''],
    ...times,
    !!installUser && ['安装工', installUser.name ?? ''],
    orderStatus === REJECTED && ['被驳回', rejection(row), true],
    Number(abnormalStatus) > 0 && ['未解决', abnormalStatusStr ?? '', true],
    orderStatus === TO_CORRECT && ['待整改', row.correctionReason ?? '', true],
  ]
  return {
    title: kind.titleOf(row),
    lines: lines.filter((line) => line !== false),
    page: pageOf(kind, 'detail'),
    query: { orderId: row.id },
  }
}
