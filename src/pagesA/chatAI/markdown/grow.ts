import type { Directive } from 'vue'
import { holdPictures } from './pictures'

const isSame = (one: Node, other: Node) => one.isEqualNode(other)
const bare = (one: Node) => one.cloneNode()

function grow(place: Node, wanted: Node) {
  const held = [...place.childNodes]
  const next = [...wanted.childNodes]
  let same = 0
  while (held[same] && next[same] && isSame(held[same]!, next[same]!)) same++
  const [changed, other] = [held[same], next[same]]
  if (changed instanceof Element && other && isSame(bare(changed), bare(other))) {
    grow(changed, other)
    same++
  }
  for (const gone of held.slice(same)) place.removeChild(gone)
  for (const one of next.slice(same)) place.appendChild(one)
}

interface Shown {
  html: string
  /** Addresses of strangers' pictures that the user wants to see. */
  asked: string[]
}

/** Shows HTML that grows at its end. What stands there already stays, and isn't laid out again. */
export const vGrow: Directive<HTMLElement, Shown> = (place, { value: { html, asked }, oldValue }) => {
  if (html === oldValue?.html && asked === oldValue.asked) return
  const wanted = document.createElement('template') // nothing in it is fetched
  wanted.innerHTML = html
  holdPictures(wanted.content, asked)
  grow(place, wanted.content)
}
