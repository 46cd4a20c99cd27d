// A driver's orders: four kinds, as they come to him one after the other, and what he may do with each.
import {
  type CarOrder,
  type CarOrderStatistics,
  carOrderDelete,
  getCarOrderCompletedList,
  getCarOrderIngList,
  getCarOrderNewList,
  getCarOrderUnreceivedList,
} from '@/api/carOrder'
import type { Operation } from '@/common/operations'
import { answerOf } from '@/service/request'
import { receive } from './CarOrder/operations'
import { SENDING } from './order'

export interface Action {
  text: string
  /** Takes something away. */
  isBad?: true
  /** Moves the order on. */
  isStep?: boolean
  /**
   * Made from the order it is used on, so the same action can serve many rows.
   */
  operation: (order: CarOrder) => Operation
}
const UNDERWAY = 2
/**
 * For actions that are the same whatever the order: the operation names a page and takes nothing
 * from the order, not even its id.
 */
const opens = (text: string, page: 'directionRecord' | 'direction' | 'deliver' | 'completed'): Action => ({
  text,
  operation: () => ({ page: `/pagesTransport/CarOrder/${page}` }),
})
/**
 * One object shared by the orders under way and the completed ones, so it must not be changed in
 * place.
 */
const records = opens('倒货记录', 'directionRecord')

interface Kind {
  count: keyof CarOrderStatistics
  label: string
  title: string
  empty: string
  /**
   * Typed after one of the four loaders, so the others have to take and return the same.
   */
  load: typeof getCarOrderNewList
  /**
   * A function of the order because, among orders under way, the status and the remaining weight
   * decide.
   */
  actions: (order: CarOrder) => Action[]
}
/** By the numbers that name them in the address of their list. */
export const KINDS: Kind[] = [
  {
    count: 'new',
    label: '待派车',
    title: '待派车的订单',
    empty: '暂无待派车的订单',
    load: getCarOrderNewList,
    actions: () => [
      {
        text: '删除',
        isBad: true,
        operation: ({ id }) => ({
          question: '确定删除该订单吗？',
          post: () => answerOf(carOrderDelete({ id, type: 1 }), SENDING.offline),
        }),
      },
    ],
  },
  {
    count: 'unreceived',
    label: '未接收',
    title: '待接收的订单',
    empty: '暂无待接收的订单',
    load: getCarOrderUnreceivedList,
    actions: () => [
      { text: '拒收', isBad: true, operation: () => ({ page: '/pagesTransport/rejectCarOrder' }) },
      { text: '接收', isStep: true, operation: receive },
    ],
  },
  {
    count: 'ing',
    label: '进行中',
    title: '进行中的订单',
    empty: '暂无需要我执行的订单',
    load: getCarOrderIngList,
    actions({ status, remainingWeight }) {
      // Orders with another status can be in this list too; they offer their records and nothing
      // else.
      if (status !== UNDERWAY) return [records]
      // A missing weight is turned into NaN, because `Number(null)` would be 0 and pass for an
      // empty car. Both `送货` and `完成` are offered either way, and only the step moves: `0.00`
      // makes it `完成`, while `12.5` or null makes it `送货`.
      const isEmpty = Number(remainingWeight ?? Number.NaN) === 0
      return [
        records,
        opens('倒货', 'direction'),
        { ...opens('送货', 'deliver'), isStep: !isEmpty },
        { ...opens('完成', 'completed'), isStep: isEmpty },
      ]
    },
  },
  {
    count: 'completed',
    label: '已完成',
    title: '已完成的订单',
    empty: '暂无已完成的订单',
    load: getCarOrderCompletedList,
    actions: () => [records],
  },
]
