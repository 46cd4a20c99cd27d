import { isIos } from './device'

const EDGE = 24
const FAR = 60

/** Returns whether an element uses the swipe itself, as it is drawn upon, dragged, or scrolled away from its start. */
const keepsFinger = (one: Element | null): boolean =>
  !!one && (one.scrollLeft > 0 || getComputedStyle(one).touchAction === 'none' || keepsFinger(one.parentElement))

/** Returns whether something has moved with the finger. A pop-up's dimmed area only keeps the page from moving. */
const isTaken = ({ defaultPrevented, target }: TouchEvent) =>
  defaultPrevented && !(target as Element).matches('.van-overlay')

/** Calls the handler when the user of an iPhone swipes from the left edge, to go back. The shell doesn't do that. */
export function onEdgeSwipe(handler: () => void) {
  if (!isIos()) return
  let start: Touch | undefined
  let move: TouchEvent | undefined
  const follow = (event: TouchEvent) => {
    if (move && isTaken(move)) start = undefined
    move = event
  }
  const begin = (event: TouchEvent) => {
    const [touch, another] = event.touches
    move = undefined
    start = touch && !another && touch.clientX < EDGE && !keepsFinger(event.target as Element) ? touch : undefined
  }
  const end = (event: TouchEvent) => {
    follow(event)
    const [touch] = event.changedTouches
    if (!start || !touch) return
    const way = touch.clientX - start.clientX
    if (way > FAR && Math.abs(touch.clientY - start.clientY) < way / 2) handler()
    start = undefined
  }
  const first = { capture: true, passive: true } // some parts stop the propagation of touches
  addEventListener('touchstart', begin, first)
  addEventListener('touchmove', follow, first)
  addEventListener('touchend', end, first)
}
