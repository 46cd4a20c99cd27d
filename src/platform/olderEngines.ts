// Adds what the app or its packages call and the oldest engines lack. Imported before everything else.
type Order = (one: unknown, other: unknown) => number
type Test = (value: unknown, at: number, all: unknown[]) => unknown

/**
 * Leaves alone what the engine already has. The added members aren't enumerable, so a `for...in`
 * over an array doesn't list them.
 */
function add(where: object, members: Record<string, unknown>) {
  for (const [name, value] of Object.entries(members))
    if (!(name in where)) Object.defineProperty(where, name, { value, configurable: true, writable: true })
}

add(Object, { hasOwn: (record: object, name: PropertyKey) => !!Object.getOwnPropertyDescriptor(record, name) })
add(Array.prototype, {
  // Ends at -1 if nothing matches or the array is empty; `findLast` then reads index -1, which
  // gives undefined.
  findLastIndex(this: unknown[], test: Test) {
    let at = this.length - 1
    while (at >= 0 && !test(this[at], at, this)) at--
    return at
  },
  findLast(this: unknown[], test: Test) {
    return this[this.findLastIndex(test)]
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
  toSorted(this: unknown[], order?: Order) {
    return [...this].sort(order)
  },
  toSpliced(this: unknown[], ...change: [number, number, ...unknown[]]) {
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
  // A negative index counts from the end: `[2, 3, 1].with(-1, 4)` replaces index 2 and gives `[2,
  // 3, 4]`.
  with(this: unknown[], at: number, value: unknown) {
    return this.map((old, index) => (index === (at < 0 ? at + this.length : at) ? value : old))
  },
})
add(AbortSignal, {
  timeout(time: number) {
    const stopper = new AbortController()
    setTimeout(() => stopper.abort(), time)
    return stopper.signal
  },
})

if (!('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, inert: boolean) {
      this.toggleAttribute('inert', !!inert)
      // An engine without `inert` leaves the focus inside, where typing would still reach the
      // field.
      leave(document.activeElement)
    },
  })
  const leave = (element: unknown) => element instanceof HTMLElement && element.closest('[inert]') && element.blur()
  // Catches focus that arrives later, by key or by script.
  addEventListener('focusin', ({ target }) => leave(target))
  const style = document.createElement('style')
  // Children are listed too, because one with a `pointer-events` of its own would not inherit the
  // value.
  style.textContent = '[inert], [inert] * { pointer-events: none !important }'
  document.head.append(style)
}
