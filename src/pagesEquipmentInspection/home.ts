import { emit } from '@/platform/events'
import { closePage, replacePage, stack } from '@/platform/pages/stack'

const HOME = '/pagesEquipmentInspection/index'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user is on his way back to the home, and to what waits for him there. */
    'inspection-home': undefined
  }
}

/** Back to the home, where it is open beneath; else it takes the place of this page. */
export async function goHome() {
  const at = stack.findLastIndex(({ path }) => path === HOME)
  if (at < 0) return replacePage(HOME)
  emit('inspection-home')
  await Promise.all(stack.slice(at + 1).map((page) => closePage(page)))
}
