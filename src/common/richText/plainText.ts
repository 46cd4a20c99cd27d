import { BLOCKS, parseHtml } from './dom'

const MARKS = /<\/?[a-z][^>]*>|&(#\d+|[a-z]+);/i

/** What a text says to its reader, whether it came as HTML or not: blanks and line breaks make no difference. */
export function plainText(text: string) {
  if (!MARKS.test(text)) return text.replace(/\s+/g, ' ').trim()
  const body = parseHtml(text)
  for (const block of body.querySelectorAll(`${BLOCKS}, br`)) block.after(' ')
  return body.textContent.replace(/\s+/g, ' ').trim()
}
