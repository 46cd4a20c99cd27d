import { BLOCKS, parseHtml } from './dom'

const MARKS = /<\/?[a-z][^>]*>|&(#\d+|[a-z]+);/i

const TAGS =
  /<\/?(a|b|blockquote|br|code|div|em|font|h[1-6]|hr|i|img|li|ol|p|pre|s|span|strong|table|u|ul)(\s[^<>]*)?\/?>/i
/** Whether a text is HTML. One that was typed, such as "a<b", isn't. */
export const isHtml = (text?: string | null) => TAGS.test(text ?? '')

/** The words of a text, which may be HTML. Any run of blanks and line breaks becomes a single blank. */
export function plainText(text: string) {
  if (!MARKS.test(text)) return text.replace(/\s+/g, ' ').trim()
  const body = parseHtml(text)
  for (const block of body.querySelectorAll(`${BLOCKS}, br`)) block.after(' ')
  return body.textContent.replace(/\s+/g, ' ').trim()
}
