import { useElementVisibility, useEventListener, useRafFn } from '@vueuse/core'
import { type MaybeRefOrGetter, toValue, watch } from 'vue'

/** How far the content moves in a second. */
const PIXELS = 20
const AFTER_FINGER = 3000
const BACK = 1000

/**
 * Scrolls a box slowly to the end of its content and then starts again, for people who only look at the screen. A
 * finger can scroll the box as well, and the movement goes on from there. It stops while the box is out of sight.
 */
export function useDrift(
  box: MaybeRefOrGetter<HTMLElement | null>,
  { aside = false, end = 800 }: { aside?: boolean; end?: number } = {},
) {
  /** The scroll position with its fraction, which the browser may drop. Undefined if it must be read again. */
  let place: number | undefined
  let restsUntil = 0
  let isHeld = false
  let isOver = false

  function rest(milliseconds: number) {
    restsUntil = performance.now() + milliseconds
    place = undefined
  }
  const roomIn = (element: HTMLElement) =>
    aside ? element.scrollWidth - element.clientWidth : element.scrollHeight - element.clientHeight
  const go = (element: HTMLElement, to: number, behavior?: 'smooth') =>
    element.scrollTo({ [aside ? 'left' : 'top']: to, behavior })

  const { pause, resume } = useRafFn(
    ({ delta }) => {
      const element = toValue(box)
      if (!element || isHeld || performance.now() < restsUntil) return
      const room = roomIn(element)
      if (room < 1) return
      if (isOver) {
        isOver = false
        go(element, 0, 'smooth')
        return rest(BACK)
      }
      const found = aside ? element.scrollLeft : element.scrollTop
      place ??= found
      if (Math.abs(found - place) > 2) return rest(AFTER_FINGER)
      place = Math.min(room, place + (PIXELS * Math.min(delta, 100)) / 1000)
      go(element, place)
      isOver = place === room
      if (isOver) rest(end)
    },
    { fpsLimit: 30, immediate: false },
  )
  watch(
    useElementVisibility(box),
    (isSeen) => {
      if (!isSeen) return pause()
      rest(end) // time to read the beginning
      resume()
    },
    { immediate: true },
  )

  useEventListener(
    box,
    'touchstart',
    (event) => {
      isHeld = true
      isOver = false
      if (aside && roomIn(event.currentTarget as HTMLElement)) event.stopPropagation() // else its parent would move too
    },
    { passive: true },
  )
  useEventListener(
    box,
    ['touchend', 'touchcancel'],
    () => {
      isHeld = false
      rest(AFTER_FINGER)
    },
    { passive: true },
  )
}
