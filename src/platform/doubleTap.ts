// People tap twice, and by then something else may lie under the finger: what the second tap means is already done.
const QUICK = 500
const NEAR = 24
const CONTROL = 'a, button, input, label, select, summary, textarea, [role="button"], [role="option"], [role="tab"]'
/** Each page has an arrow of its own, and all mean the same. A wheel turns beneath the finger that taps it on. */
const SAME = ['.nav-bar [aria-label="返回"]', '.van-picker-column']

let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0, control: '' as Element | string | null, words: '' }
let isSecond = false

function lyingAt(x: number, y: number) {
  const hit = document.elementFromPoint(x, y)
  const same = SAME.find((one) => hit?.closest(one))
  if (same) return { control: same, words: '' }
  const control = hit?.closest(CONTROL) ?? hit
  const name = control?.getAttribute('aria-label') ?? control?.textContent ?? ''
  // What the first tap has opened isn't meant to close again.
  const isOpen = control?.matches('details[open] > summary') || control?.getAttribute('aria-expanded')
  return { control, words: `${name} ${isOpen}` }
}

addEventListener(
  'click',
  (event) => {
    const { detail, timeStamp: time, clientX: x, clientY: y } = event
    // Keys, and what a label passes on to its field, come without a finger.
    isSecond = detail > 0 && time - last.time < QUICK && Math.hypot(x - last.x, y - last.y) < NEAR
    if (!detail) return
    const now = isSecond ? lyingAt(last.x, last.y) : last
    if (now.control !== last.control || now.words !== last.words) {
      last.time = time // nor has anybody read it who taps a third time
      event.stopImmediatePropagation()
      event.preventDefault()
    } else last = { time, x, y, ...lyingAt(x, y) }
  },
  true,
)

/** Whether the tap under way follows another on the same spot, too quickly to mean what has changed since. */
export const isSecondTap = () => isSecond
