// Copied text may be pasted anywhere, so it must not contain the sign-in token.
import { withoutToken } from '../mapp/pictures'
import { parseHtml } from './dom'

/** Removes the sign-in token from all addresses in a text. */
export function dropTokens(text: ParentNode) {
  for (const name of ['src', 'href', 'poster', 'data-address'])
    for (const element of text.querySelectorAll(`[${name}]`))
      element.setAttribute(name, withoutToken(element.getAttribute(name)!))
}

export function forClipboard(html: string) {
  const body = parseHtml(html)
  dropTokens(body)
  return body.innerHTML
}

/**
 * Copies what is selected in the box, without the token. Only addresses of pictures and the like have one: any other
 * selection is left to the browser.
 */
export function copySelection(event: ClipboardEvent, box: HTMLElement) {
  const selection = document.getSelection()
  if (!event.clipboardData || !selection?.rangeCount) return
  const range = selection.getRangeAt(0)
  const copied = document.createElement('div')
  copied.append(range.cloneContents())
  if (!copied.querySelector('[src]')) return
  // Cells and list items need the elements around them, which the selected range doesn't contain.
  const { commonAncestorContainer: place } = range
  let around = place instanceof Element ? place : place.parentElement
  for (; around && around !== box && box.contains(around); around = around.parentElement) {
    const frame = around.cloneNode() as Element
    frame.append(...copied.childNodes)
    copied.append(frame)
  }
  event.clipboardData.setData('text/html', forClipboard(copied.innerHTML))
  event.clipboardData.setData('text/plain', String(selection))
  event.preventDefault()
}
