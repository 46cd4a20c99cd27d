import { $app } from '@/common/mapp'
import { dropTokens } from '@/common/richText/copying'
import { DIAGRAM, parseHtml } from '@/common/richText/dom'
import { sanitizeHtml } from '@/common/sanitize'
import { madeId } from '@/service/ids'

const FIXED = `${DIAGRAM}, iframe, video, audio, canvas, svg, math, object, embed, form, select, textarea, button`
const CARD = '[class^="kept-"]'
/**
 * What the cards stand for, for as long as the app runs, as a card may be copied into another text. Nobody can guess a
 * card's class, or a text could pull in parts of others.
 */
const kept = new Map<string, string>()
const cardsIn = (body: HTMLElement) => [...body.querySelectorAll(CARD)].filter((one) => kept.has(one.className))

const BLANK = '<div><br></div>'
export const isBlank = (element: Element | null) =>
  element?.tagName === 'DIV' && !element.textContent.trim() && !element.querySelector('img, input, hr, table')

/** Takes stored HTML into the editor. What can't be written there stands as a card. */
export function toEditor(html: string): string {
  const body = parseHtml(html)
  for (const element of body.querySelectorAll(FIXED)) {
    if (!body.contains(element)) continue // went with the one around it
    const diagram = element.matches(DIAGRAM)
    const card = body.ownerDocument.createElement(diagram ? 'div' : 'span')
    card.className = `kept-${madeId()}`
    kept.set(card.className, element.outerHTML)
    card.textContent = diagram ? element.textContent.trim() : '［嵌入内容］'
    element.replaceWith(card)
  }
  // Without a line there, nobody could write before or after them.
  const [before, after] = [body.firstElementChild, body.lastElementChild].map((one) => one?.matches(`table, ${CARD}`))
  return (before ? BLANK : '') + body.innerHTML + (after ? BLANK : '')
}

/** Everything that enters the editor, pasted or loaded, goes this way. */
export function toFragment(html: string): DocumentFragment {
  const body = parseHtml(sanitizeHtml(html))
  for (const card of cardsIn(body)) card.setAttribute('contenteditable', 'false')
  dropTokens(body)
  for (const picture of body.querySelectorAll('img')) {
    // The service's pictures show with the user's token, which is never stored.
    picture.dataset.address ??= picture.getAttribute('src') ?? ''
    picture.setAttribute('src', $app.imgFormat(picture.dataset.address))
  }
  const fragment = document.createDocumentFragment()
  fragment.append(...body.childNodes)
  return fragment
}

/** What the editor holds, as it is stored. */
export function fromEditor(html: string): string {
  const body = parseHtml(html)
  while (isBlank(body.firstElementChild)) body.firstElementChild?.remove()
  while (isBlank(body.lastElementChild)) body.lastElementChild?.remove()
  for (const card of cardsIn(body)) card.outerHTML = kept.get(card.className)!
  for (const picture of body.querySelectorAll('img[data-address]')) {
    picture.setAttribute('src', picture.getAttribute('data-address') ?? '')
    picture.removeAttribute('data-address')
  }
  return body.innerHTML
}
