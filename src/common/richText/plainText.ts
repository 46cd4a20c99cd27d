import { BLOCKS, parseHtml } from './dom'

const MARKS = /<\/?[a-z][^>]*>|&(#\d+|[a-z]+);/i

const TAGS =
  /<\/?(a|b|blockquote|br|code|div|em|font|h[1-6]|hr|i|img|li|ol|p|pre|s|span|strong|table|u|ul)(\s[^<>]*)?\/?>/i
/** Whether a text came as HTML. One that was typed, such as "a<b", stands as it is. */
export const isHtml = (text?: string | null) => TAGS.test(text ?? '')

/** What a text says to its reader, whether it came as HTML or not: blanks and line breaks make no difference. */
export function plainText(text: string) {
  if (!MARKS.test(text)) return text.replace(/\s+/g, ' ').trim()
  const body = parseHtml(text)
  for (const block of body.querySelectorAll(`${BLOCKS}, br`)) block.after(' ')
  return body.textContent.replace(/\s+/g, ' ').trim()
}
