import { getCurrentInstance } from 'vue'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow } from '@/platform/pages/page'

/**
 * Runs whenever the user comes back to the page, from another one or from another app, and when what
 * he has done may have changed what stands there.
 */
export function onReturn(catchUp: () => unknown) {
  if (!getCurrentInstance()) return // nobody returns to what is no page, such as a test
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
