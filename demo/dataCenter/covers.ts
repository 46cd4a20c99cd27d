// A small picture of each type of dashboard, as it looks from afar.
import { picture } from '../honours/pictures'

/**
 * Moves its content along with it, so whatever is inside is placed from the corner of the box, not
 * of the picture. The short bar at the top stands for a heading.
 */
const box = (x: number, y: number, width: number, height: number, inside = '') =>
  `<g transform="translate(${x} ${y})"><rect width="${width}" height="${height}" rx="3" fill="#12294a"/><rect x="5" y="5" width="${width * 0.4}" height="3" rx="1.5" fill="#5f7fa3"/>${inside}</g>`
/**
 * Bars stand on y = 46 and grow upwards, 9 apart. Seven of them end at x = 66, within a box 70
 * wide.
 */
const bars = (heights: number[], colour = '#39a8ff') =>
  heights
    .map((one, at) => `<rect x="${7 + at * 9}" y="${46 - one}" width="5" height="${one}" rx="1" fill="${colour}"/>`)
    .join('')
const line = (points: string, colour: string) =>
  `<polyline points="${points}" fill="none" stroke="${colour}" stroke-width="2" stroke-linejoin="round"/>`
/**
 * 75.4 is the circumference for radius 12, so a share of 0.7 draws a dash of about 52.8 and leaves
 * the rest to the track beneath. The rotation makes it start at the top.
 */
const ring = (x: number, share: number, colour = '#00f2fe', y = 30) =>
  `<circle cx="${x}" cy="${y}" r="12" fill="none" stroke="#1f3b60" stroke-width="5"/><circle cx="${x}" cy="${y}" r="12" fill="none" stroke="${colour}" stroke-width="5" stroke-dasharray="${share * 75.4} 75.4" transform="rotate(-90 ${x} ${y})"/>`
/**
 * Each value lies over a track 62 wide, so widths should stay at or below that. Seven rows end at
 * y = 72, just inside a box 75 high.
 */
const rows = (widths: number[], colour = '#38d9a9') =>
  widths
    .map(
      (one, at) =>
        `<rect x="6" y="${14 + at * 9}" width="62" height="4" rx="2" fill="#1f3b60"/><rect x="6" y="${14 + at * 9}" width="${one}" height="4" rx="2" fill="${colour}"/>`,
    )
    .join('')
/**
 * Four tiles, each 34 wide and 37 apart, reach from x = 8 to 153 of the 160 available.
 */
const figures = (colours: string[]) =>
  colours
    .map((colour, at) =>
      box(8 + at * 37, 18, 34, 18, `<rect x="5" y="11" width="16" height="4" rx="1" fill="${colour}"/>`),
    )
    .join('')

/**
 * Drawn for a box about 70 wide. Covers with a box of 144 stretch it by 2 and flatten it by 0.75
 * to fit.
 */
const WAVES =
  line('6,40 18,28 30,33 42,18 54,24 68,12', '#39a8ff') + line('6,44 18,38 30,40 42,30 54,33 68,24', '#ff6b6b')
/**
 * The order matters, as coverOf picks by position. Content starts at y = 18 to stay clear of the
 * title bar.
 */
const COVERS = [
  figures(['#00f2fe', '#ff6b6b', '#38d9a9', '#ffd43b']) +
    box(8, 41, 71, 52, WAVES) +
    box(82, 41, 70, 52, rows([50, 38, 58, 24])),
  box(8, 18, 144, 34, ring(32, 0.7, '#00f2fe', 18) + ring(74, 0.4, '#38d9a9', 18) + ring(116, 0.85, '#ffd43b', 18)) +
    box(
      8,
      56,
      144,
      38,
      `<g transform="translate(4 -12)">${bars([20, 12, 26, 16, 22, 9, 18, 24, 14, 20, 26, 12, 17, 22])}</g>`,
    ),
  box(8, 18, 71, 75, ring(35, 0.6, '#ffd43b', 42)) + box(82, 18, 70, 75, rows([50, 38, 58, 24, 44, 30, 52])),
  box(8, 18, 144, 36, `<g transform="scale(2 .75)">${WAVES}</g>`) +
    box(8, 58, 71, 36, ring(20, 0.8, '#00f2fe', 20) + ring(50, 0.5, '#38d9a9', 20)) +
    box(82, 58, 70, 36, rows([40, 56])),
  figures(['#39a8ff', '#38d9a9', '#ffd43b', '#ff6b6b']) +
    box(8, 41, 71, 52, bars([30, 24, 18, 12, 8, 5, 4])) +
    box(82, 41, 70, 52, bars([26, 22, 15, 14, 9, 6, 3], '#38d9a9')),
  box(8, 18, 71, 36, ring(35, 0.84, '#00f2fe', 20)) +
    box(82, 18, 70, 36, rows([50, 38])) +
    box(8, 58, 144, 36, `<g transform="scale(2 .75)">${WAVES}</g>`),
  ['#d06d72', '#c8a25d', '#5b9b77']
    .map((colour, at) =>
      box(
        8 + at * 49,
        18,
        46,
        75,
        `<circle cx="38" cy="8" r="4" fill="${colour}"/><g transform="scale(.6 1)">${rows([50, 30, 58, 42, 20, 36, 54], colour)}</g>`,
      ),
    )
    .join(''),
]

/**
 * Types count from 1. One without a cover still gives a picture, with only the background and
 * title bar.
 */
export const coverOf = (type: number) =>
  picture(
    `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="400" viewBox="0 0 160 100"><rect width="160" height="100" fill="#0a1628"/><rect x="50" y="7" width="60" height="4" rx="2" fill="#8cc8ff"/>${COVERS[type - 1] ?? ''}</svg>`,
  )
