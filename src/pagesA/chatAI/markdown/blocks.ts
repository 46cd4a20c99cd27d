// Reads Markdown that grows at its end: only the last of its blocks is read anew.
import { newMarkdown } from '@/common/markdown'
import { sanitizeHtml } from '@/common/sanitize'
import { codeHtml, escapeHtml } from './code'

export interface Block {
  html: string
  /** The code in it, as it was written. */
  codes: string[]
}
export interface Reading {
  text: string
  blocks: Block[]
  /** The source of the last block, to which more may come. */
  open: string
}

const markdown = newMarkdown({ html: true })
type Tokens = ReturnType<typeof markdown.parse>

markdown.renderer.rules.fence = (tokens, at, _, env) => {
  const { info, content } = tokens[at]!
  const { codes } = env as { codes: string[] }
  return codeHtml(content, info.trim().split(/\s+/)[0] ?? '', codes.push(content) - 1)
}
markdown.renderer.rules.table_open = () => '<div class="table-frame"><table>'
markdown.renderer.rules.table_close = () => '</table></div>'

/** Of `List<String>`, what looks like a tag belongs to the words. */
const isTag = (name: string) => !(document.createElement(name) instanceof HTMLUnknownElement)
const withWords = (html: string) =>
  html.replace(/<\/?([a-z][\w-]*)[^>]*>/gi, (tag, name) => (isTag(name) ? tag : escapeHtml(tag)))
for (const rule of ['html_inline', 'html_block'])
  markdown.renderer.rules[rule] = (tokens, at) => withWords(tokens[at]!.content)

const SEPARATOR = /^\s*\|(\s*:?-+:?\s*\|)+\s*(:?-+:?\s*)?$/
/** Gives a table that begins behind other words a line of its own. */
export function repairMarkdownTables(text: string): string {
  if (!text.includes('|')) return text
  const lines = text.split('\n')
  let isCode = false
  return lines
    .map((line, at) => {
      if (line.trimStart().startsWith('```')) isCode = !isCode
      const start = line.indexOf('|')
      const before = line.slice(0, start).trimEnd()
      const isGlued = !isCode && start > 0 && before && line.includes('|', start + 1)
      return isGlued && SEPARATOR.test(lines[at + 1] ?? '') ? `${before}\n${line.slice(start)}` : line
    })
    .join('\n')
}

const hasHtml = (tokens: Tokens): boolean =>
  tokens.some(({ type, children }) => type.startsWith('html_') || (children && hasHtml(children)))

function draw(tokens: Tokens): Block {
  const codes: string[] = []
  const html = markdown.renderer.render(tokens, markdown.options, { codes })
  // Everything else is written here, and safe. Cleaning takes longer than all the rest.
  return { codes, html: hasHtml(tokens) ? sanitizeHtml(html) : html }
}

/** The tokens of each block that stands by itself. */
function separate(tokens: Tokens) {
  const blocks: Tokens[] = []
  let depth = 0
  for (const token of tokens) {
    if (depth || token.nesting < 0) blocks.at(-1)?.push(token)
    else blocks.push([token])
    depth += token.nesting
  }
  return blocks
}

/** The first lines of a table that can't be read as one yet. */
const BEGUN_TABLE = /(?<!^\|.*\n)^\|.*(\n[\s:|-]*)?$(?![\s\S])/m

/** As it is going to look: marks that wait for their other half would stand there as typed, and jump. */
function foreseen(source: string) {
  const fences = source.match(/^\s*```/gm) ?? []
  if (fences.length % 2) return source
  const text = source.replace(BEGUN_TABLE, '')
  const lastLine = text.slice(text.lastIndexOf('\n') + 1)
  if (lastLine.split('**').length % 2) return text
  return lastLine.endsWith('**') ? text.slice(0, -2) : `${text.trimEnd()}**`
}

/** `isOpen` says that there is more to come. */
export function read(text: string, before?: Reading, isOpen = false): Reading {
  const grown = before && text.startsWith(before.text) ? before : { text: '', blocks: [], open: '' }
  const source = repairMarkdownTables(grown.open + text.slice(grown.text.length).replaceAll('\r', ''))
  const found = separate(markdown.parse(isOpen ? foreseen(source) : source, {}))
  const [line = 0] = found.at(-1)?.[0]?.map ?? []
  return {
    text,
    blocks: [...grown.blocks.slice(0, -1), ...found.map(draw)],
    open: source.split('\n').slice(line).join('\n'),
  }
}

export const readLine = (text: string) => sanitizeHtml(markdown.renderInline(text))
