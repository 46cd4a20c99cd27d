/*
 * Draws the emblems of medals and achievements as SVG and answers with them as images. `drawing`
 * puts a sign on a coloured shape in a grid of 24 by 24, and both the single picture and the
 * poster build on it. The poster sets that grid into an inner svg of its own, which scales it
 * without changing its coordinates. The rays are a plain string, made once when the module loads,
 * and not yet a response.
 */
import { plain } from '../changes'

/**
 * The browser may keep a picture for an hour, so a changed emblem can show its old look that long
 * at the same address. `private` keeps it out of shared caches.
 */
export const picture = (svg: string) =>
  new Response(svg, { headers: { 'content-type': 'image/svg+xml', 'cache-control': 'private, max-age=3600' } })

/**
 * 150 is the middle of the poster's 300 units, so this fits no other width.
 */
const text = (y: number, size: number, colour: string, words: string) =>
  `<text x="150" y="${y}" font-size="${size}" text-anchor="middle" fill="${colour}" font-family="sans-serif">${plain(words)}</text>`

export interface Emblem {
  /**
   * Drawn at size 8 on a disc 17 wide, which leaves room for one Chinese character or symbol.
   */
  name: string
  /** What stands on it. */
  sign: string
  /**
   * Goes into a `fill` as it is, so it has to be a colour that SVG knows.
   */
  colour: string
}
/**
 * Comes before the disc in the markup, so that the disc covers its upper ends.
 */
const RIBBON = '<path d="M7 13 4 23l4-1 2 2 3-9zm10 0 3 10-4-1-2 2-3-9z" fill="#e05a5a"/>'
const SHAPES = {
  medal: (colour: string) =>
    `${RIBBON}<circle cx="12" cy="9" r="8.5" fill="${colour}"/><circle cx="12" cy="9" r="6.8" fill="none" stroke="#fff" stroke-width=".5"/>`,
  achievement: (colour: string) =>
    `<path d="M12 .5 21 4v7c0 6-4 10.500-9 12.500C7 21.500 3 17 3 11V4z" fill="${colour}"/><path d="M12 2.700 19 5.400V11c0 4.700-3 8.300-7 10.100C8 19.300 5 15.700 5 11V5.400z" fill="none" stroke="#fff" stroke-width=".5"/>`,
}
/**
 * Follows the keys above, but a third shape needs more than a key: `drawing` and drawPoster treat
 * whatever is not a medal as an achievement.
 */
export type Shape = keyof typeof SHAPES

/**
 * The baseline differs because the disc has its centre at 9, while the shield reaches from 0.5 to
 * 23.5.
 */
const drawing = ({ sign, colour }: Emblem, shape: Shape) =>
  `${SHAPES[shape](colour)}<text x="12" y="${shape === 'medal' ? 12 : 14}" font-size="8" text-anchor="middle" fill="#fff" font-family="sans-serif">${sign}</text>`

export const drawEmblem = (emblem: Emblem, shape: Shape) =>
  picture(
    `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 24 24">${drawing(emblem, shape)}</svg>`,
  )

/** What a winner shows to friends. */
export const drawPoster = (emblem: Emblem, shape: Shape, winner: string, company: string) =>
  picture(`<svg xmlns="http://www.w3.org/2000/svg" width="600" height="760" viewBox="0 0 300 380">
<rect width="300" height="380" fill="#4892e1"/><rect x="16" y="16" width="268" height="348" rx="12" fill="#fff"/>
<svg x="90" y="44" width="120" height="120" viewBox="0 0 24 24">${drawing(emblem, shape)}</svg>
${text(206, 20, '#303133', winner)}${text(238, 14, '#606266', shape === 'medal' ? '获得奖章' : '达成成就')}
${text(272, 18, '#a35f00', emblem.name.slice(0, 14))}${text(336, 12, '#6b6e73', company)}</svg>`)

/** Rays behind the emblem in a pop-up. */
export const RAYS = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="400" viewBox="-150 -100 300 200">
<defs><radialGradient id="light"><stop offset="0" stop-color="#ffe9a8"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
<circle r="100" fill="url(#light)"/>${Array.from({ length: 12 }, (_, at) => `<path d="M-5 0 0-96 5 0z" fill="#ffd25e" opacity=".28" transform="rotate(${30 * at})"/>`).join('')}</svg>`
