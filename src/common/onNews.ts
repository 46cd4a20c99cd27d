import { useDebounceFn } from '@vueuse/core'
import { getCurrentInstance } from 'vue'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { BusinessType } from './businessUpdate'

/** The service reports each change of these records, and their pages follow with `onBusinessUpdate`. */
const FOLLOWED = [BusinessType.task, BusinessType.note, BusinessType.project, BusinessType.target, BusinessType.report]

/**
 * Calls `catchUp` when a message arrives while the user looks at the page, and after a lost connection. Changes of
 * orders, inspections and the like are reported only by such messages.
 */
export function onNews(catchUp: () => unknown) {
  if (!getCurrentInstance()) return // outside of a component there is no page, as in some tests
  const page = usePage()
  const soon = useDebounceFn(() => page.isShown() && catchUp(), 300)
  useEvent('updateBusinessData', ({ businessType }) => {
    if (!FOLLOWED.includes(Number(businessType))) soon()
  })
  useEvent('reconnected', soon)
}
