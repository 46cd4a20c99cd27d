// The service's own pictures.
import { area } from '../answer'

/**
 * Drawn on a field of 160 by 120 and shown at twice that size. It is served under a name ending in
 * png, so its content type has to say that it is SVG.
 */
const COMPUTER = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 120" width="320" height="240">
<rect x="14" y="8" width="132" height="84" rx="6" fill="#303133"/><rect x="20" y="14" width="120" height="72" fill="#eaf3fd"/>
<path d="M68 92h24l4 16H64z" fill="#c0c4cc"/><rect x="48" y="106" width="64" height="6" rx="3" fill="#909399"/>
<rect x="20" y="14" width="26" height="72" fill="#4892e1"/>
<path d="M58 74V56M72 74V44M86 74V50M100 74V34M114 74V42" stroke="#4892e1" stroke-width="8"/></svg>`

/**
 * The logo is only a redirect to the site's icon and has no body.
 */
export default area({
  '/app/login_logo.png': () => new Response(null, { status: 302, headers: { location: '/favicon.svg' } }),
  '/img/pc.png': () => new Response(COMPUTER, { headers: { 'content-type': 'image/svg+xml' } }),
})
