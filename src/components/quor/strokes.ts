import type { PointGroup } from 'signature_pad'

const move = (strokes: PointGroup[], to: (x: number, y: number) => { x: number; y: number }) =>
  strokes.map((stroke) => ({
    ...stroke,
    points: stroke.points.map((point) => ({ ...point, ...to(point.x, point.y) })),
  }))

/** Turns strokes upright that were written sideways, down the screen. `toSideways` does the opposite. */
export const toUpright = (strokes: PointGroup[], width: number) => move(strokes, (x, y) => ({ x: y, y: width - x }))
export const toSideways = (strokes: PointGroup[], width: number) => move(strokes, (x, y) => ({ x: width - y, y: x }))

/** Half the thickest stroke. */
const EDGE = 5
/** Makes strokes smaller if they would reach beyond a canvas of this size. */
export function toFit(strokes: PointGroup[], width: number, height: number) {
  const points = strokes.flatMap((stroke) => stroke.points)
  const [right, bottom] = [Math.max(...points.map(({ x }) => x)), Math.max(...points.map(({ y }) => y))]
  const scale = Math.min(1, (width - EDGE) / Math.max(right, EDGE), (height - EDGE) / Math.max(bottom, EDGE))
  return move(strokes, (x, y) => ({ x: x * scale, y: y * scale }))
}
