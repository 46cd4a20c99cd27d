import { getCurrentInstance } from 'vue'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow } from '@/platform/pages/page'

/**
 * Calls `catchUp` whenever the user comes back to the page, from another page or from another app. Also calls it after
 * the event `outdated`, when something that he did may have changed what the page shows.
 */
export function onReturn(catchUp: () => unknown) {
  if (!getCurrentInstance()) return // outside of a component there is no page, as in some tests
  let away = false
  onPageHide(() => {
    away = true
  })
  onPageShow(() => {
    if (away) catchUp()
    away = false
  })
  useEvent('outdated', () => away || catchUp())
}
