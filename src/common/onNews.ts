import { useDebounceFn } from '@vueuse/core'
import { getCurrentInstance } from 'vue'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { BusinessType } from './businessUpdate'

/** The service tells of each change to these. */
const FOLLOWED = [BusinessType.task, BusinessType.note, BusinessType.project, BusinessType.target, BusinessType.report]

/**
 * Runs when the user has had news of anything else, while he looks at the page: of what colleagues do with orders,
 * inspections and the like nothing but a message tells.
 */
export function onNews(catchUp: () => unknown) {
  if (!getCurrentInstance()) return // nobody looks at what is no page, such as a test
  const page = usePage()
  const soon = useDebounceFn(() => page.isShown() && catchUp(), 300)
  useEvent('updateBusinessData', ({ businessType }) => {
    if (!FOLLOWED.includes(Number(businessType))) soon()
  })
  useEvent('reconnected', soon)
}
