import { $app } from '@/common/mapp'
import { DIAGRAM, parseHtml } from '@/common/richText/dom'
import { sanitizeHtml } from '@/common/sanitize'

const FIXED = `${DIAGRAM}, iframe, video, audio, canvas, svg, math, object, embed, form, select, textarea, button`
const CARD = '[class^="kept-"]'
/** What the cards stand for, for as long as the app runs, as a card may be copied into another text. */
const kept: string[] = []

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
    card.className = `kept-${kept.push(element.outerHTML) - 1}`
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
  for (const card of body.querySelectorAll(CARD)) card.setAttribute('contenteditable', 'false')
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
  for (const card of body.querySelectorAll(CARD))
    card.outerHTML = kept[Number(card.className.slice(5))] ?? card.innerHTML
  for (const picture of body.querySelectorAll('img[data-address]')) {
    picture.setAttribute('src', picture.getAttribute('data-address') ?? '')
    picture.removeAttribute('data-address')
  }
  return body.innerHTML
}
