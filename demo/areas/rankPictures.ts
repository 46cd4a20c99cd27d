// The pictures of the places, as the service keeps them.
import { area } from '../answer'
import { picture } from '../honours/pictures'

/**
 * The position in this list is the place less one: the first colour makes medal1.png, the third
 * medal3.png.
 */
const COLOURS = ['#efb339', '#9aa7b8', '#c98a5a']
/**
 * Here at counts from zero, hence the 1 added for the number on the medal.
 */
const medal = (colour: string, at: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 24 24"><path d="M8 1h8l-2 7h-4z" fill="#e05a5a"/><circle cx="12" cy="15" r="8" fill="${colour}"/><circle cx="12" cy="15" r="6" fill="none" stroke="#fff" stroke-width=".7"/><text x="12" y="18.200" font-size="9" text-anchor="middle" fill="#fff" font-weight="bold" font-family="sans-serif">${at + 1}</text></svg>`
const crown = (colour: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 24 24"><path d="m2 7 5 5 5-8 5 8 5-5-2 12H4z" fill="${colour}" stroke="#fff" stroke-linejoin="round"/></svg>`
const ribbon = (colour: string, at: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 60 22"><rect x="6" y="1" width="48" height="20" rx="10" fill="${colour}" stroke="#fff" stroke-width="2"/><text x="30" y="15.500" font-size="12" text-anchor="middle" fill="#fff" font-weight="bold" font-family="sans-serif">NO.${at + 1}</text></svg>`
const nobody =
  '<svg xmlns="http://www.w3.org/2000/svg" width="120" height="150" viewBox="0 0 60 75"><circle cx="30" cy="30" r="28" fill="#eef1f5" stroke="#d5dbe3" stroke-dasharray="4 3"/><circle cx="30" cy="24" r="8" fill="#c9d1db"/><path d="M14 46c1-10 8-14 16-14s15 4 16 14z" fill="#c9d1db"/><text x="30" y="71" font-size="9" text-anchor="middle" fill="#6b6e73" font-family="sans-serif">虚位以待</text></svg>'

/**
 * The names become part of the crown paths, and the order matters as well: the ribbons take these
 * colours by position. For no2.png, at is 1, which picks the red '#fb8867'. There must be at least
 * as many entries here as in COLOURS, since the lookup asserts that a colour is found.
 */
const CROWNS = { golden: '#f5b921', red: '#fb8867', blue: '#4abbf9' }
const places = COLOURS.flatMap((colour, at) => [
  [`/static/img/medal${at + 1}.png`, medal(colour, at)],
  [`/static/img/no${at + 1}.png`, ribbon(Object.values(CROWNS)[at]!, at)],
])
/**
 * Crowns are addressed by colour name and not by place, as in golden_crown.png.
 */
const crowns = Object.entries(CROWNS).map(([name, colour]) => [`/static/img/${name}_crown.png`, crown(colour)])
const all: Record<string, string> = {
  ...Object.fromEntries([...places, ...crowns]),
  '/static/img/rank/rank_empty1.png': nobody,
}

/**
 * The drawings are made once, when the module loads; each path gets a handler that wraps its
 * finished text anew for every request.
 */
export default area(Object.fromEntries(Object.entries(all).map(([path, svg]) => [path, () => picture(svg)])))
