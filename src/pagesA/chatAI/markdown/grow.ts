import type { Directive } from 'vue'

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

/** Shows HTML that grows at its end. What stands there already stays, and isn't laid out again. */
export const vGrow: Directive<HTMLElement, string> = (place, { value, oldValue }) => {
  if (value === oldValue) return
  const wanted = document.createElement('template')
  wanted.innerHTML = value
  grow(place, wanted.content)
}
