// Photographs for the samples: real pictures, painted dot by dot.
import { crc32, deflateSync } from 'node:zlib'

const WIDTH = 480
const HEIGHT = 360
type Colour = [red: number, green: number, blue: number]

/**
 * Four bytes, highest first, as PNG wants its lengths, sizes and checksums.
 */
const number = (value: number) => {
  const bytes = Buffer.alloc(4)
  bytes.writeUInt32BE(value)
  return bytes
}
/**
 * The length counts the content alone, while the checksum covers the name as well, so the two are
 * taken from different buffers.
 */
function chunk(name: string, content: Buffer) {
  const named = Buffer.concat([Buffer.from(name), content])
  return Buffer.concat([number(content.length), named, number(crc32(named))])
}
const mix = (one: Colour, other: Colour, part: number) =>
  one.map((value, at) => Math.round(value + (other[at]! - value) * part))

/** Hills under an evening sky. Each `turn` has its own. */
export function paint(turn: number) {
  const sky: [Colour, Colour] = [
    [70 + ((turn * 37) % 90), 130, 210 - ((turn * 23) % 70)],
    [255, 214, 170],
  ]
  // Each row begins with one extra byte, left at zero by `alloc` to mean an unfiltered row: 480 *
  // 3 + 1 = 1441 bytes.
  const dots = Buffer.alloc((WIDTH * 3 + 1) * HEIGHT)
  for (let y = 0; y < HEIGHT; y++)
    for (let x = 0; x < WIDTH; x++) {
      // The two waves keep the ridge between 176 and 284, well inside the height of 360.
      const hill = 230 + 40 * Math.sin(x / 70 + turn) + 14 * Math.sin(x / 23 + turn * 2)
      const isSun = Math.hypot(x - 90 - ((turn * 61) % 300), y - 110) < 34
      // The hill is asked for first, so it hides the sun where they overlap.
      const colour = y > hill ? [40, 96 + (y - hill) / 4, 84] : isSun ? [255, 244, 214] : mix(...sky, y / HEIGHT)
      dots.set(colour, y * (WIDTH * 3 + 1) + 1 + x * 3)
    }
  const head = Buffer.concat([number(WIDTH), number(HEIGHT), Buffer.from([8, 2, 0, 0, 0])])
  const parts = [chunk('IHDR', head), chunk('IDAT', deflateSync(dots)), chunk('IEND', Buffer.alloc(0))]
  return new Uint8Array(Buffer.concat([Buffer.from('89504e470d0a1a0a', 'hex'), ...parts]))
}
