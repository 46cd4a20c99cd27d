// The stamps that the app puts on reports.
import { area } from '../answer'

/**
 * The keys are part of the address: checking is served as status_checking.png. Renaming one
 * changes the path that pages have to ask for.
 */
const STAMPS = {
  checking: ['待考核', '#4892e1'],
  checked: ['已考核', '#04bc56'],
  confirm: ['已确认', '#4892e1'],
  appeal: ['申诉中', '#ff0000'],
}
/**
 * Expects the pair in this order, text and then colour. The white band is drawn after the circles,
 * so that it covers them behind the text.
 */
const draw = ([text, colour]: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200"><g fill="none" stroke="${colour}" transform="rotate(-18 50 50)"><circle cx="50" cy="50" r="45" stroke-width="3"/><circle cx="50" cy="50" r="39"/><path d="M4 36h92M4 64h92" stroke-width="2"/><path fill="#fff" stroke="none" d="M2 37h96v26H2z"/><text x="50" y="58" font-family="sans-serif" font-size="22" font-weight="bold" text-anchor="middle" fill="${colour}" stroke="none">${text}</text></g></svg>`

/**
 * The paths end in .png although the content is SVG, so the content type has to say so for the
 * picture to show.
 */
export default area(
  Object.fromEntries(
    Object.entries(STAMPS).map(([name, stamp]) => [
      `/static/img/stamp/status_${name}.png`,
      () => new Response(draw(stamp), { headers: { 'content-type': 'image/svg+xml' } }),
    ]),
  ),
)
