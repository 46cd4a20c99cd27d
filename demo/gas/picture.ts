/*
 * Answers with an SVG picture made from the query: a pen stroke on white if `sign` is given,
 * otherwise one of the scenes with `text` as its caption. The caption goes through `plain` before
 * it is put into the markup.
 */
import { plain } from '../changes'

const NAME =
  '<path d="M40 150c20-60 40-70 44-20s20 20 30-10 20-30 24 0 30 20 40-6 30-20 36 4 20 10 46-10" fill="none" stroke="#1a1a1a" stroke-width="5" stroke-linecap="round"/>'
/**
 * `at` goes round these: 0 and 2 show the first, 1 and 3 the second. Coordinates are for a view of
 * 300 by 225, and the caption takes the space near the bottom.
 */
const SCENES = [
  // A valve on its pipe, and a stove.
  '<path d="M0 120h110M150 120h150" stroke="#e2b53c" stroke-width="18"/><rect x="106" y="96" width="48" height="48" rx="6" fill="#7a8794"/><rect x="92" y="70" width="76" height="14" rx="7" fill="#d9534f"/><path d="M130 84v14" stroke="#7a8794" stroke-width="10"/>',
  '<rect x="40" y="90" width="220" height="70" rx="8" fill="#39424c"/><circle cx="100" cy="122" r="22" fill="none" stroke="#9fb4c7" stroke-width="6"/><circle cx="200" cy="122" r="22" fill="none" stroke="#9fb4c7" stroke-width="6"/><path d="M92 112q8-14 16 0M192 112q8-14 16 0" stroke="#4892e1" stroke-width="4" fill="none"/><path d="M150 160v60" stroke="#e2b53c" stroke-width="12"/>',
]

/** What a fitter would have photographed, or a customer's signature. */
export const drawScene = ({ text = '', at = '0', sign }: { text?: string; at?: string; sign?: string }) =>
  new Response(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 225" width="600" height="450"><rect width="300" height="225" fill="${sign ? '#fff' : '#dfe7ee'}"/>${sign ? NAME : SCENES[Number(at) % SCENES.length]}${sign ? '' : `<text x="12" y="210" font-size="15" font-family="sans-serif" fill="#39424c">${plain(text)}</text>`}</svg>`,
    { headers: { 'content-type': 'image/svg+xml' } },
  )
