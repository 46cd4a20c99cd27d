import { nextTick, onMounted, onUnmounted, type Ref } from 'vue'

/**
 * For a list that grows at both ends in whatever scrolls around it: who stands at its end stays there, also while the
 * keyboard opens or the list comes out of a hidden tab; who reads further up keeps the place. While there is something in
 * `kept`, its beginning doesn't leave the screen for what is new below it.
 */
export function useFollowedEnd(
  list: Readonly<Ref<HTMLElement | null>>,
  kept: () => HTMLElement | null | undefined = () => null,
) {
  let scroller: HTMLElement | undefined
  let following = true
  let top = 0
  let height = 0
  const isShown = () => !!list.value?.offsetHeight
  function toEnd() {
    if (!isShown() || !scroller) return
    const start = kept()?.offsetTop ?? scroller.scrollHeight
    scroller.scrollTo(0, Math.max(scroller.scrollTop, start))
  }
  const sizes = new ResizeObserver(() => following && toEnd())

  function noteScroll() {
    if (!scroller || !isShown()) return
    const { scrollTop, scrollHeight, clientHeight } = scroller
    // Where the list has changed, something above has folded, and nobody has scrolled.
    const isHis = scrollTop < top && scrollHeight === height
    following = scrollHeight - scrollTop - clientHeight < 40 || (following && !isHis)
    top = scrollTop
    height = scrollHeight
  }
  onMounted(() => {
    for (let one = list.value; one && !scroller; one = one.parentElement) {
      sizes.observe(one)
      if (/auto|scroll/.test(getComputedStyle(one).overflowY)) scroller = one
    }
    scroller?.addEventListener('scroll', noteScroll, { passive: true })
  })
  onUnmounted(() => {
    sizes.disconnect()
    scroller?.removeEventListener('scroll', noteScroll)
  })

  return {
    follow: () => {
      following = true
      toEnd()
    },
    /** Puts something in above what is read, without moving that. */
    async keepPlace(change: () => void) {
      const below = scroller ? scroller.scrollHeight - scroller.scrollTop : 0
      change()
      await nextTick()
      scroller?.scrollTo(0, scroller.scrollHeight - below)
    },
  }
}
