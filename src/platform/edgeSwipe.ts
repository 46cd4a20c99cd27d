import { isIos } from './device'

const EDGE = 24
const FAR = 60

/** Drawn upon, dragged, or scrolled away from its start: it has the finger to itself. */
const keepsFinger = (one: Element | null): boolean =>
  !!one && (one.scrollLeft > 0 || getComputedStyle(one).touchAction === 'none' || keepsFinger(one.parentElement))

/** Something has moved with the finger. What dims a page only holds it. */
const isTaken = ({ defaultPrevented, target }: TouchEvent) =>
  defaultPrevented && !(target as Element).matches('.van-overlay')

/** An iPhone has no key that goes back: its users swipe from the left edge, which the shell leaves to the app. */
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
  const first = { capture: true, passive: true } // some parts keep their touches to themselves
  addEventListener('touchstart', begin, first)
  addEventListener('touchmove', follow, first)
  addEventListener('touchend', end, first)
}
