import { useSwipe } from '@vueuse/core'
import { nextTick, type Ref, watch } from 'vue'

/** Whether the finger moves something aside by itself there, such as a row with buttons behind it. */
function isTaken(touched: EventTarget | null, panel: Element | null) {
  for (let one = touched as Element | null; one && one !== panel; one = one.parentElement) {
    const { touchAction, overflowX } = getComputedStyle(one)
    if (/pan-y|none/.test(touchAction)) return true
    if (/auto|scroll/.test(overflowX) && one.scrollWidth > one.clientWidth) return true
  }
  return false
}

const STEPS: Record<string, number> = { left: 1, right: -1 }

/**
 * Tabs on a page that scrolls as a whole: what stands above their names scrolls away, the names stay. `top` marks where
 * they begin, `panel` holds what the chosen one shows. A finger on that leads to the next tab.
 */
export function useScrolledTabs<Name>(
  { top, panel }: Record<'top' | 'panel', Readonly<Ref<HTMLElement | null>>>,
  names: () => Name[],
  current: () => Name,
  choose: (name: Name) => unknown,
) {
  const places = new Map<Name, number>()
  /** Each is found where it was left, and never with its beginning out of sight when it is first seen. */
  watch(current, async (now, before) => {
    const page = top.value?.closest('.page-body')
    if (!page || !top.value) return
    places.set(before, page.scrollTop)
    const begin = top.value.offsetTop
    const isAway = page.scrollTop >= begin
    await nextTick()
    if (isAway) page.scrollTop = Math.max(begin, places.get(now) ?? 0)
  })

  let isFree = true
  useSwipe(panel, {
    threshold: 80,
    onSwipeStart({ target }) {
      isFree = !isTaken(target, panel.value)
    },
    onSwipeEnd(_, direction) {
      const all = names()
      const next = all[all.indexOf(current()) + (STEPS[direction] ?? 0)]
      if (isFree && next !== undefined) choose(next)
    },
  })
}
