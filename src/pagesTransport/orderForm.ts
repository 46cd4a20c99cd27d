import { shallowRef } from 'vue'
import { type CarOrder, getCarOrderDetail } from '@/api/carOrder'
import { useFormPage } from '@/common/formPage'
import type { PagePath } from '@/platform/pages/options'
import { usePage } from '@/platform/pages/page'
import { SENDING } from './order'

/** The form of a step with a car order, which it shows. */
export function useOrderForm(
  draft: object,
  {
    take,
    foundAt,
    ...options
  }: {
    take?: (given: CarOrder) => unknown
    isShared?: boolean
    /** A step that can't be taken twice: the service refuses the second time. */
    isEdit?: true
    /** The page that lists for an order what the step makes. */
    foundAt?: PagePath
    sending?: string
  } = {},
) {
  const { id = '' } = usePage().query
  const order = shallowRef<CarOrder>()
  const load = () => getCarOrderDetail({ id })
  const form = useFormPage(draft, {
    ...SENDING,
    ...options,
    foundAt: foundAt && { page: foundAt, query: { id } },
    start: load,
    take(given) {
      order.value = given
      return take?.(given)
    },
  })
  return { id, order, form }
}
