let last = Promise.resolve()

/**
 * Resolves when the caller may draw its part of the page. Each caller gets a frame, so that the page doesn't freeze.
 */
export function turnToDraw() {
  last = last.then(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))))
  return last
}
