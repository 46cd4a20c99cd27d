import { useSwipe } from '@vueuse/core'
import { nextTick, type Ref, watch } from 'vue'

/** Returns whether a finger moves something else sideways there, such as a row with buttons behind it. */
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
 * For tabs on a page that scrolls as a whole: the content above them scrolls away, but their names stay in sight. `top`
 * is where the tabs begin, and `panel` holds the content of the chosen tab. A swipe on `panel` leads to the next tab.
 */
export function useScrolledTabs<Name>(
  { top, panel }: Record<'top' | 'panel', Readonly<Ref<HTMLElement | null>>>,
  names: () => Name[],
  current: () => Name,
  choose: (name: Name) => unknown,
) {
  const places = new Map<Name, number>()
  /** Scrolls each tab to where the user has left it, and a tab that he hasn't seen yet to its beginning. */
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
