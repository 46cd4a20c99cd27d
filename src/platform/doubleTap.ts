// Drops the second of two quick taps if something else lies under the finger by then. The user has meant what lay there
// before, and the first tap has already reached that.
const QUICK = 500
const NEAR = 24
const CONTROL = 'a, button, input, label, select, summary, textarea, [role="button"], [role="option"], [role="tab"]'
/**
 * These take a second tap although the element under the finger has changed. Each page has a back arrow of its own, but
 * all mean the same. The wheel of a picker turns while the user taps.
 */
const SAME = ['.nav-bar [aria-label="返回"]', '.van-picker-column']

let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0, control: '' as Element | string | null, words: '' }
let isSecond = false

function lyingAt(x: number, y: number) {
  const hit = document.elementFromPoint(x, y)
  const same = SAME.find((one) => hit?.closest(one))
  if (same) return { control: same, words: '' }
  const control = hit?.closest(CONTROL) ?? hit
  const name = control?.getAttribute('aria-label') ?? control?.textContent ?? ''
  // Tells whether the control has been opened by the first tap: the second one must not close it again.
  const isOpen = control?.matches('details[open] > summary') || control?.getAttribute('aria-expanded')
  return { control, words: `${name} ${isOpen}` }
}

addEventListener(
  'click',
  (event) => {
    const { detail, timeStamp: time, clientX: x, clientY: y } = event
    // `detail` is 0 for a click that no finger has made: by a key, or passed on from a label to its field.
    isSecond = detail > 0 && time - last.time < QUICK && Math.hypot(x - last.x, y - last.y) < NEAR
    if (!detail) return
    const now = isSecond ? lyingAt(last.x, last.y) : last
    if (now.control !== last.control || now.words !== last.words) {
      last.time = time // a third quick tap is dropped as well
      event.stopImmediatePropagation()
      event.preventDefault()
    } else last = { time, x, y, ...lyingAt(x, y) }
  },
  true,
)

/** Returns whether the user has just tapped twice on the same spot, too quickly to read what has changed between. */
export const isSecondTap = () => isSecond
