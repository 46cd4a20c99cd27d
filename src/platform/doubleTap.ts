let last = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
let isSecond = false

addEventListener(
  'pointerdown',
  ({ timeStamp: time, clientX: x, clientY: y }) => {
    isSecond = time - last.time < 300 && Math.hypot(x - last.x, y - last.y) < 24
    last = { time, x, y }
  },
  true,
)

/** Whether the latest touch is the second half of a double tap, and meant what stood there before. */
export const isSecondTap = () => isSecond && performance.now() - last.time < 500
