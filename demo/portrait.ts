/*
 * Turns the id and name of a person into one number, which picks colours and the length of the
 * hair for a fixed SVG drawing. Nothing is random or stored, so a changed name may bring another
 * face.
 */
import type { Person } from './company'

/** A friendly face for each person: always the same one. */
export function drawPortrait({ id, name }: Person): string {
  // Starting from 7, a single sign "a" gives 7 * 31 + 97 = 314. The remainder keeps the sum small
  // enough to stay an exact integer.
  const seed = [...id, ...name].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 99991, 7)
  // Dividing by another turn for each list keeps the choices from moving in step: 314 picks place
  // 2 of the six backgrounds, and 314 / 7, cut to 44, place 2 of the three skins. A change in a
  // list's length changes many faces.
  const pick = <T>(list: T[], turn: number) => list[Math.floor(seed / turn) % list.length] as T
  const back = pick(['#cfe3fa', '#d5f0e0', '#fde5c8', '#e6dcfb', '#fbd9dc', '#d3eef3'], 1)
  const skin = pick(['#f6cfae', '#eebb94', '#fbdcc2'], 7)
  const hair = pick(['#2b2523', '#4a342a', '#6d4c3d', '#1d2a44'], 13)
  const shirt = pick(['#4892e1', '#19be6b', '#f08a5d', '#7b6cf6', '#5c6b7a'], 29)
  const long = pick([true, false], 41)
  // Later shapes cover earlier ones, so long hair comes before shoulders and head, and the fringe
  // after them.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" width="128" height="128">
<rect width="64" height="64" fill="${back}"/>
${long ? `<path d="M16 28a16 16 0 0 1 32 0v20H16z" fill="${hair}"/>` : ''}
<path d="M10 64c0-13 10-18 22-18s22 5 22 18z" fill="${shirt}"/>
<rect x="27" y="38" width="10" height="11" rx="4" fill="${skin}"/>
<circle cx="32" cy="29" r="13" fill="${skin}"/>
<path d="M18 29c-1-12 6-17 14-17s15 5 14 17c-3-2-5-6-6-9-5 3-14 4-18 2 0 3-2 6-4 7z" fill="${hair}"/>
<circle cx="27" cy="30" r="1.4" fill="#2b2523"/><circle cx="37" cy="30" r="1.4" fill="#2b2523"/>
<path d="M28 35.500q4 3 8 0" fill="none" stroke="#a05a44" stroke-width="1.400" stroke-linecap="round"/>
</svg>`
}
