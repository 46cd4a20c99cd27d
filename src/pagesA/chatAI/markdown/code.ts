/**
 * Turns code of whatever language into HTML with coloured, numbered lines. `codeHtml` splits the
 * code and `colour` scans each line with one pattern joined from KINDS, escaping both the matches
 * and the text between them. Nothing is carried from line to line, so a comment or string that
 * spans several is recognised only by what each line shows.
 */
const WORDS = `abstract and as assert async await boolean break case catch class const continue def default del delete do
elif else enum export extends false final finally fn for from func function global if impl implements import in instanceof
int interface is lambda let match new nil None not null or package pass private protected public raise return select self
SELECT FROM WHERE JOIN LEFT INNER ON GROUP ORDER BY INSERT INTO VALUES UPDATE SET DELETE CREATE TABLE AND OR NOT NULL LIMIT
static string struct super switch this throw true True False try type typeof undefined use var void while with yield`

/** Of any language: what is a comment, a text, a word of the language or a number. */
const KINDS = {
  comment: /(?<!:)\/\/.*|\/\*.*?(?:\*\/|$)|^\s*\*(?:\s.*|\/)?$|(?<!\S)(?:#|--)\s.*/,
  text: /"(?:\\.|[^"\\])*"|'(?:\\.|[^'\\])*'|`(?:\\.|[^`\\])*`/,
  word: new RegExp(`\\b(?:${WORDS.split(/\s+/).join('|')})\\b`),
  number: /\b\d[\w.]*/,
}
/**
 * The leftmost match wins, and at the same place the order of KINDS decides: in `"// a"` the quote
 * comes first, so it is a text. `matchAll` throws without the `g` flag.
 */
const ANY = new RegExp(
  Object.entries(KINDS)
    .map(([kind, { source }]) => `(?<${kind}>${source})`)
    .join('|'),
  'g',
)

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
/**
 * One pass over all signs, so the `&` of a fresh `&lt;` isn't escaped again.
 */
export const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (sign) => ENTITIES[sign]!)

function colour(line: string) {
  let html = ''
  let end = 0
  for (const { 0: found, index, groups } of line.matchAll(ANY)) {
    // Each kind has a group, but only the one that matched is defined.
    const kind = Object.entries(groups ?? {}).find(([, text]) => text !== undefined)?.[0]
    html += `${escapeHtml(line.slice(end, index))}<span class="code-${kind}">${escapeHtml(found)}</span>`
    end = index + found.length
  }
  return html + escapeHtml(line.slice(end))
}

/** A block of code with its numbered lines; `index` says which one to copy. */
export function codeHtml(code: string, language: string, index: number) {
  // Blank lines, also the one after the final line break, are dropped and take no number. The
  // index leads to the block's `codes`, which still has them.
  const lines = code.split('\n').filter((line) => line.trim())
  const copy = `<a class="chat-copy-btn" role="button" tabindex="0" data-code-index="${index}">复制代码</a>`
  const head = `<div class="code-head"><span>${escapeHtml(language) || 'code'}</span>${copy}</div>`
  return `<div class="chat-code">${head}<ol>${lines.map((line) => `<li>${colour(line)}</li>`).join('')}</ol></div>`
}
