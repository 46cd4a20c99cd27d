export interface Place {
  top: number
  height: number
}

const middle = ({ top, height }: Place) => top + height / 2

/** Returns the index at which the dragged row would land. It passes another row once their middles have met. */
export function targetOf(places: Place[], from: number, offset: number) {
  const held = middle(places[from]!) + offset
  return places.filter((place, index) => index !== from && middle(place) <= held).length
}

interface Drag {
  places: Place[]
  from: number
  to: number
  offset: number
}

/** Returns how far a row is moved from its place while it, or another one, is dragged. */
export function shiftOf({ places, from, to, offset }: Drag, index: number, margin: number) {
  if (index === from) return offset
  const step = places[from]!.height + margin
  if (index > from && index <= to) return -step
  if (index < from && index >= to) return step
  return 0
}
