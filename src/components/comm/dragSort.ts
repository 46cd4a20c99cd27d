export interface Place {
  top: number
  height: number
}

const middle = ({ top, height }: Place) => top + height / 2

/** Where the row would land: a row that it passes gives way once their middles have met. */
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

/** How far a row stands from its own place while another one, or itself, is dragged. */
export function shiftOf({ places, from, to, offset }: Drag, index: number, margin: number) {
  if (index === from) return offset
  const step = places[from]!.height + margin
  if (index > from && index <= to) return -step
  if (index < from && index >= to) return step
  return 0
}
