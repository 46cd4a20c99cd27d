// Icons that no set has, in the same manner: 24 x 24, lines 2 wide.
import svgpath from 'svgpath'

// Width and outline of each letter, 10 high.
const LETTERS: Record<string, [width: number, outline: string]> = {
  A: [7, 'M2.4 0h2.2L7 10H5l-.45-2h-2.1L2 10H0zm.5 6h1.2L3.5 2.9z'],
  C: [6, 'M2 0h2a2 2 0 0 1 2 2v1H4V2H2v6h2V7h2v1a2 2 0 0 1-2 2H2a2 2 0 0 1-2-2V2a2 2 0 0 1 2-2z'],
  E: [5, 'M0 0h5v2H2v2h2.6v2H2v2h3v2H0z'],
  I: [2, 'M0 0h2v10H0z'],
  L: [5, 'M0 0h2v8h3v2H0z'],
  M: [8, 'M0 0h2l2 4 2-4h2v10H6V4.2L4.7 6.8H3.3L2 4.2V10H0z'],
  O: [7, 'M2 0h3a2 2 0 0 1 2 2v6a2 2 0 0 1-2 2H2a2 2 0 0 1-2-2V2a2 2 0 0 1 2-2zm0 2v6h3V2z'],
  P: [6, 'M0 0h4a2 2 0 0 1 2 2v2.5a2 2 0 0 1-2 2H2V10H0zm2 2v2.5h2V2z'],
  R: [6, 'M0 0h4a2 2 0 0 1 2 2v2.2a2 2 0 0 1-1.3 1.9L6.1 10H4L2.7 6.2H2V10H0zm2 2v2.3h2V2z'],
  S: [
    6,
    'M2 0h2a2 2 0 0 1 2 2v.8H4V2H2v2h2a2 2 0 0 1 2 2v2a2 2 0 0 1-2 2H2a2 2 0 0 1-2-2v-.8h2V8h2V6H2a2 2 0 0 1-2-2V2a2 2 0 0 1 2-2z',
  ],
}
const GAP = 1.4

/** Two or three letters, in the middle of the icon. */
export function word(text: string) {
  // Each letter must have an entry in `LETTERS`. Another one, a small letter included, gives
  // undefined and throws as soon as its width is read.
  const letters = [...text].map((letter) => LETTERS[letter]!)
  // Starting the sum at `-GAP` leaves one gap fewer than letters. For "AI" that is 7 + 1.4 + 2 =
  // 10.4, so x starts at 6.8 and the word ends at 17.2, with 6.8 free on either side.
  let x = 12 - letters.reduce((sum, [width]) => sum + width + GAP, -GAP) / 2
  return letters
    .map(([width, outline]) => {
      // Letters are 10 high, so 7 down leaves 7 above and below in the 24.
      const placed = svgpath(outline).translate(x, 7).toString()
      // Moves on for the next letter, so the outlines must be placed from left to right.
      x += width + GAP
      return placed
    })
    .join('')
}

export const feishu =
  'M6 3.5h8.2c1.7 1.7 2.9 3.8 3.5 6c-1.9.4-3.3 1.4-4.9 3C11.1 9.2 8.9 6.2 6 3.5z' +
  'M22.5 10.6c-3.6-1.5-6.3-.2-8.7 2.7c-.9 1-1.7 1.7-2.6 2.2c2.6 1.1 5.2 1.1 7.3-.6c1.8-1.5 2.3-3.2 4-4.3z' +
  'M1.5 8c4 4.5 8.7 8 13.3 9c1.2.2 2.2.2 3.2 0c-2 2.6-4.8 4-8.2 4c-3.2 0-6-1-8.3-2.7z'

/**
 * A circle of radius 1.6 around the point, in two halves, because an arc that ends where it starts
 * draws nothing.
 */
const dot = (x: number, y: number) => `M${x - 1.6} ${y}a1.6 1.6 0 1 1 3.2 0a1.6 1.6 0 1 1-3.2 0z`

/**
 * The four dots lie 3.2 above, right of, below and left of the point 18.2, 17.1.
 */
export const wecom =
  'M19 10.5A9 8 0 1 0 3.1 15.64L2.6 20.6L7.2 18.1A9 8 0 0 0 13.08 18.02L12.39 16.14A7 6 0 1 1 17 10.5z' +
  dot(18.2, 13.9) +
  dot(21.4, 17.1) +
  dot(18.2, 20.3) +
  dot(15, 17.1)

/**
 * The small rectangles run against the direction of the outer outline, which is what leaves them
 * open when the shape is filled.
 */
export const yonyou =
  'M5 3h14v15.5a2 2 0 0 1-2 2h-2.5v-2H17V15h-4v5h-2v-5H7c0 2.5-.6 4.5-1.8 6.2l-1.7-1.1C4.5 18.5 5 16.7 5 14z' +
  'M7 5v3h4V5zM13 5v3h4V5zM7 10v3h4v-3zM13 10v3h4v-3z'
