import { nextTick, onMounted, onUnmounted, type Ref } from 'vue'

/**
 * For a list that grows at both ends, inside any element that scrolls. A user at its end stays there when something is
 * added, when the keyboard opens, or when the list's tab is shown again. A user who reads further up keeps his place.
 * If `kept` returns an element, its beginning stays on the screen, however much is added below it.
 */
export function useFollowedEnd(
  list: Readonly<Ref<HTMLElement | null>>,
  kept: () => HTMLElement | null | undefined = () => null,
) {
  let scroller: HTMLElement | undefined
  let following = true
  let isHeld = false
  let top = 0
  let height = 0
  const isShown = () => !!list.value?.offsetHeight
  function toEnd() {
    if (!isShown() || !scroller) return
    const start = kept()?.offsetTop ?? scroller.scrollHeight
    scroller.scrollTo(0, Math.max(scroller.scrollTop, start))
    top = scroller.scrollTop
    height = scroller.scrollHeight
  }
  const sizes = new ResizeObserver(() => following && toEnd())

  function noteScroll() {
    if (!scroller || !isShown()) return
    const { scrollTop, scrollHeight, clientHeight } = scroller
    const below = scrollHeight - scrollTop - clientHeight
    if (below < 2) following = true
    else if (scrollTop >= top) following ||= below < 40
    // Without a finger on it, a list whose height has changed may have moved up because something above was folded.
    else if (isHeld || scrollHeight === height) following = false
    top = scrollTop
    height = scrollHeight
  }
  const noteTouch = ({ touches }: TouchEvent) => {
    if (touches.length) isHeld = true
    // A busy phone may report a finger's scrolling only after the finger has left the screen.
    else requestAnimationFrame(() => (isHeld = false))
  }
  const TOUCHES = ['touchmove', 'touchend', 'touchcancel'] as const
  onMounted(() => {
    for (let one = list.value; one && !scroller; one = one.parentElement) {
      sizes.observe(one)
      if (/auto|scroll/.test(getComputedStyle(one).overflowY)) scroller = one
    }
    scroller?.addEventListener('scroll', noteScroll, { passive: true })
    for (const name of TOUCHES) scroller?.addEventListener(name, noteTouch, { passive: true })
  })
  onUnmounted(() => {
    sizes.disconnect()
    scroller?.removeEventListener('scroll', noteScroll)
    for (const name of TOUCHES) scroller?.removeEventListener(name, noteTouch)
  })

  return {
    follow: () => {
      following = true
      toEnd()
    },
    /** Runs a change that adds rows above, without moving the text that the user reads. */
    async keepPlace(change: () => void) {
      const below = scroller ? scroller.scrollHeight - scroller.scrollTop : 0
      change()
      await nextTick()
      scroller?.scrollTo(0, scroller.scrollHeight - below)
    },
  }
}
