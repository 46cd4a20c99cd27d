/*
 * Sets up the form page for a step with a car order: loads the order by the id in the page's
 * address, keeps it for display and passes it to the caller's `take`.
 */
import { shallowRef } from 'vue'
import { type CarOrder, getCarOrderDetail } from '@/api/carOrder'
import { useFormPage } from '@/common/formPage'
import { usePage } from '@/platform/pages/page'
import { SENDING } from './order'

/** The form of a step with a car order, which it shows. */
export function useOrderForm(
  draft: object,
  { take, ...options }: { take?: (given: CarOrder) => unknown; isShared?: boolean; sending?: string } = {},
) {
  const { id = '' } = usePage().query
  const order = shallowRef<CarOrder>()
  // `options` comes after `SENDING`, so a caller's own `sending` text wins.
  const form = useFormPage(draft, {
    ...SENDING,
    ...options,
    start: () => getCarOrderDetail({ id }),
    take(given) {
      // Set before the caller's `take` runs, which may therefore read `order` already.
      order.value = given
      return take?.(given)
    },
  })
  return { id, order, form }
}
