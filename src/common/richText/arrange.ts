/*
 * Parses the HTML, rewrites it in steps and returns it as text. Pictures in the text get their
 * addresses before the diagrams are replaced, so a drawn diagram, which is given its address
 * separately, isn't formatted twice.
 */
import { imgFormat } from '../mapp/pictures'
import { DIAGRAM, DRAWING, parseHtml } from './dom'

interface Arrangement {
  /** The addresses of the pictures that replace the diagrams, in the same order. Empty diagrams have no picture. */
  drawn: string[]
  scrollTable: boolean
  tagStyle: Record<string, string>
}

const SOURCE = 'Mermaid 图表源码（当前端暂不支持图表渲染）：\n'

/** Prepares sanitised HTML for the screen. */
export function arrange(html: string, { drawn, scrollTable, tagStyle }: Arrangement): string {
  const body = parseHtml(html)
  const make = (tag: string, className: string) => Object.assign(body.ownerDocument.createElement(tag), { className })

  for (const picture of body.querySelectorAll('img'))
    picture.setAttribute('src', imgFormat(picture.getAttribute('src') ?? ''))
  for (const code of body.querySelectorAll('pre')) code.className = `markdown-code-block ${code.className}`.trim()

  // The iterator advances only for diagrams with a source. With the sources 'A', '' and 'B', the
  // second picture therefore goes to 'B'. Once the pictures run out, the source is shown as text.
  const addresses = drawn.values()
  for (const diagram of body.querySelectorAll(DIAGRAM)) {
    const source = diagram.textContent.trim()
    const address = source && addresses.next().value
    const shown = address ? make('img', DRAWING) : make('div', 'markdown-mermaid-source')
    if (address) Object.assign(shown, { src: imgFormat(address), alt: 'Mermaid 图表' })
    else shown.textContent = SOURCE + source
    diagram.replaceWith(shown)
  }
  // Later declarations win: the reset comes first, then the tag's style, then the element's own.
  for (const [tag, style] of Object.entries(tagStyle))
    for (const element of body.querySelectorAll<HTMLElement>(tag))
      element.style.cssText = `all: revert; ${style}; ${element.style.cssText}`
  for (const table of scrollTable ? body.querySelectorAll('table') : []) {
    const frame = make('div', 'table-frame')
    // The frame must take the table's place before the table moves into it, or that place would be
    // lost.
    table.replaceWith(frame)
    frame.append(table)
  }
  return body.innerHTML
}
