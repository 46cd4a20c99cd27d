// The editor takes a table for lines like any others and would take its cells apart.
import type Squire from 'squire-rte'
import { BLOCKS } from '@/common/richText/dom'

export const elementOf = (node: Node | null) => (node instanceof HTMLElement ? node : (node?.parentElement ?? null))
const cellOf = (node: Node | null) => elementOf(node)?.closest('td, th')

/** Whether the caret stands in a cell's own text, around which no list can be made. */
export const isInCell = (squire: Squire) =>
  !!elementOf(squire.getSelection().startContainer)?.closest('td, th, p, div, li')?.matches('td, th')

/** Whether deleting from here would reach into a cell, or out of one. */
function crossesCell(root: Node, node: Node, offset: number, way: 'previousSibling' | 'nextSibling') {
  const back = way === 'previousSibling'
  const inside = node.childNodes[back ? offset - 1 : offset]
  if (inside ? inside.nodeName !== 'BR' : offset !== (back ? 0 : (node.nodeValue ?? '').length)) return false
  for (let at: Node | null = node; at && at !== root; at = at.parentNode) {
    if (/^T[DH]$/.test(at.nodeName)) return true
    const beside = at[way]
    if (beside && beside.nodeName !== 'BR') return beside.nodeName === 'TABLE'
  }
  return false
}

export function keepCells(event: KeyboardEvent) {
  const selection = document.getSelection()
  const { key } = event
  if (!selection?.anchorNode || event.ctrlKey || event.metaKey) return
  const { anchorNode, anchorOffset, focusNode, isCollapsed } = selection
  const way = { Backspace: 'previousSibling', Delete: 'nextSibling' }[key] as
    | 'previousSibling'
    | 'nextSibling'
    | undefined
  const apart = isCollapsed
    ? way && crossesCell(event.target as Node, anchorNode, anchorOffset, way)
    : (way || key === 'Enter' || key.length === 1) && cellOf(anchorNode) !== cellOf(focusNode)
  if (apart) event.preventDefault()
}

/** In a cell only the lines of what is pasted are kept. */
export function pasteIntoCell(squire: Squire, event: CustomEvent<{ fragment?: DocumentFragment }>) {
  const range = squire.getSelection()
  const { fragment } = event.detail
  if (!fragment || !cellOf(range.startContainer)) return
  event.preventDefault()
  for (const block of fragment.querySelectorAll(`${BLOCKS}, tbody, tr, td, th`))
    block.replaceWith(...(block.previousSibling ? [document.createElement('br')] : []), ...block.childNodes)
  if (cellOf(range.startContainer) === cellOf(range.endContainer)) range.deleteContents()
  range.insertNode(fragment)
  range.collapse(false)
  queueMicrotask(() => squire.setSelection(range)) // after the editor has set its own
}
