import { shallowRef } from 'vue'
import { type CarOrder, getCarOrderDetail } from '@/api/carOrder'
import { missing } from '@/common/answer'
import { useFormPage } from '@/common/formPage'
import { usePage } from '@/platform/pages/page'
import { SENDING } from './order'

/** The form of a step with a car order, which it shows. Once the order has moved on, the step is over. */
export function useOrderForm(
  draft: object,
  {
    take,
    ...options
  }: {
    take?: (given: CarOrder) => unknown
    isShared?: boolean
    /** A step that can't be taken twice: the service refuses the second time. */
    isEdit?: true
    sending?: string
  } = {},
) {
  const { id = '' } = usePage().query
  const order = shallowRef<CarOrder>()
  let began: CarOrder['status']
  const load = () => getCarOrderDetail({ id })
  const form = useFormPage(draft, {
    ...SENDING,
    ...options,
    start: load,
    take(given) {
      order.value = given
      began ??= given.status
      return take?.(given)
    },
    async check() {
      const answer = await load()
      return answer.statusCode === 100 && answer.data.status !== began ? missing('') : answer
    },
  })
  return { id, order, form }
}
