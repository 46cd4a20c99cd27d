export const COLUMNS = 4

const rowOf = (place: number) => Math.floor(place / COLUMNS)
const within = (value: number, last: number) => Math.min(Math.max(Math.floor(value), 0), last)

/** Where a tile would land that has been dragged by so many cells across and down. */
export function targetOf(from: number, count: number, across: number, down: number) {
  const column = within((from % COLUMNS) + 0.5 + across, COLUMNS - 1)
  const row = within(rowOf(from) + 0.5 + down, rowOf(count - 1))
  return Math.min(row * COLUMNS + column, count - 1)
}

/** By how many cells a tile gives way while another one is dragged. */
export function shiftOf(place: number, { from, to }: { from: number; to: number }) {
  const way = place > from && place <= to ? -1 : place < from && place >= to ? 1 : 0
  return { across: ((place + way) % COLUMNS) - (place % COLUMNS), down: rowOf(place + way) - rowOf(place) }
}
