let last = Promise.resolve()

/** Kept when it is one's turn to draw: one after the other, a frame each, so that the page never stands still for long. */
export function turnToDraw() {
  last = last.then(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))))
  return last
}
