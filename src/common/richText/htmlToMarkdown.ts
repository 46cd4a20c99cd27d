/*
 * Converts HTML to Markdown, or declines to. `htmlToMarkdown` first looks for what would be
 * refused or lost while the parsed tree is untouched, then changes that tree and writes it out.
 * `blocks` and `block` call each other on the way down through paragraphs, lists and quotations;
 * `inline` and `inlineElement` do the same for running text. Writing changes the tree as well, as
 * `listItem` takes out its check box, so a tree can be written only once.
 */
import { BLOCKS, DIAGRAM, parseHtml } from './dom'

export interface Conversion {
  success: boolean
  markdown: string
  /** Why the text can't be converted, or what the conversion drops. */
  message: string
  droppedStyle: boolean
}

const REFUSED =
  'video, audio, iframe, canvas, svg, form, input:not([type="checkbox"]), select, textarea, [colspan]:not([colspan="1"]), [rowspan]:not([rowspan="1"])'
const DROPPED = '[style]:not([style=""]), [width], [height], [align], [color], u, ins, sub, sup, mark'
/** Elements that take a single line in Markdown. */
const ONE_LINE = 'td, th, h1, h2, h3, h4, h5, h6'
const MARKS: Record<string, string> = { STRONG: '**', B: '**', EM: '*', I: '*', S: '~~', DEL: '~~', STRIKE: '~~' }

const isElement = (node: Node | null): node is Element => node?.nodeType === 1
/**
 * An inline element around a block, such as a label that holds a list, counts as a block too, so
 * that `blocks` goes into it instead of squeezing the list into a line.
 */
const isBlock = (node: Node): node is Element =>
  isElement(node) && (node.matches(BLOCKS) || node.querySelector(BLOCKS) !== null)

function address(element: Element, name: string) {
  const text = element.getAttribute(name) ?? ''
  return /[\s()]/.test(text) ? `<${text}>` : text
}

function inlineElement(element: Element): string {
  const text = inline(element.childNodes)
  const mark = MARKS[element.tagName]
  // Blanks at either end stay outside the signs, since Markdown takes no mark that has a blank on
  // its inner side: an italic "a " becomes `*a* `. A text of blanks alone gets no signs.
  if (mark) return text.replace(/\S(?:.*\S)?/s, (words) => mark + words + mark)
  switch (element.tagName) {
    case 'BR':
      return '  \n'
    case 'INPUT':
      return element.hasAttribute('checked') ? '[x] ' : '[ ] '
    case 'A':
      return address(element, 'href') ? `[${text}](${address(element, 'href')})` : text
    case 'IMG':
      return address(element, 'src') && `![${element.getAttribute('alt') ?? ''}](${address(element, 'src')})`
    case 'CODE':
      return text.includes('`') ? `\`\` ${text} \`\`` : text && `\`${text}\``
  }
  return text
}

const inline = (nodes: Iterable<Node>): string =>
  [...nodes]
    .map((node) => {
      // `blocks` passes on no block, so this serves cells and headings: the breaks show `hasLines`
      // that there are several lines, and `oneLine` turns them into blanks.
      if (isBlock(node)) return `\n${inline(node.childNodes)}\n`
      return isElement(node) ? inlineElement(node) : (node.nodeValue ?? '').replace(/[\s\u200b]+/g, ' ')
    })
    .join('')

const oneLine = (element: Element) => inline(element.childNodes).replace(/\s+/g, ' ').trim()

function fence(code: string, kind = '') {
  // One tick more than the longest run in the code, and at least three, so that the code can't
  // close its own fence: a run of three gives four.
  const ticks = '`'.repeat(Math.max(3, ...[...code.matchAll(/`+/g)].map(([run]) => run.length + 1)))
  return `${ticks}${kind}\n${code}\n${ticks}`
}

function table(element: Element): string {
  const rows = [...element.querySelectorAll('tr')]
    .map((row) => [...row.children].map((cell) => oneLine(cell).replaceAll('|', '\\|')))
    .filter((row) => row.length)
  if (!rows.length) return ''
  const columns = Math.max(...rows.map((row) => row.length))
  rows.splice(1, 0, Array(columns).fill('---'))
  return rows.map((row) => `| ${[...row, ...Array(columns - row.length).fill('')].join(' | ')} |`).join('\n')
}

function listItem(item: Element, sign: string): string {
  const box = [...item.querySelectorAll('input')].find((input) => input.closest('li') === item)
  // Its sign is put in front of the text below, so `blocks` must not meet it again. The boxes of
  // nested items stay for their own turn.
  box?.remove()
  // A list follows the text before it on the next line. Anything else is a paragraph of its own, after an empty line.
  const text = (item.matches('li') ? blocks(item) : block(item)).reduce(
    (before, part) => before + (/^(-|\d+\.) /.test(part) ? '\n' : '\n\n') + part,
    '',
  )
  const mark = box ? inlineElement(box) : ''
  // Later lines are indented by the width of the sign to stay in the item, 3 blanks for `3. ` and
  // 4 for `10. `. Empty lines get none.
  return sign + mark + text.trim().replace(/\n(?=.)/g, `\n${' '.repeat(sign.length)}`)
}

function list(element: Element): string {
  const first = Number(element.getAttribute('start') ?? 1)
  return [...element.children]
    .map((item, index) => listItem(item, element.tagName === 'OL' ? `${first + index}. ` : '- '))
    .join('\n')
}

function block(element: Element): string[] {
  if (element.matches(DIAGRAM)) return [fence(element.textContent.trim(), 'mermaid')]
  switch (element.tagName) {
    case 'PRE': {
      const classes = `${element.className} ${element.querySelector('code')?.className}`
      return [fence(element.textContent.replace(/\n$/, ''), /\blang(?:uage)?-(\S+)/.exec(classes)?.[1])]
    }
    case 'UL':
    case 'OL':
      return [list(element)]
    case 'TABLE':
      return [table(element)]
    case 'HR':
      return ['---']
    case 'BLOCKQUOTE':
      return [
        blocks(element)
          .join('\n\n')
          .replace(/^(?=(.?))/gm, (_, text) => (text ? '> ' : '>')),
      ]
  }
  const level = Number(/^H([1-6])$/.exec(element.tagName)?.[1])
  return level && oneLine(element) ? [`${'#'.repeat(level)} ${oneLine(element)}`] : blocks(element)
}

/** The Markdown of each paragraph, list, table and so on in an element. */
function blocks(parent: Element): string[] {
  const found: string[] = []
  let line: Node[] = []
  const endLine = () => {
    const text = inline(line).replace(/\n +/g, '\n')
    // Two or more breaks in a row begin a new paragraph, while a single one stays a break within
    // its paragraph. Empty pieces are filtered out at the end.
    found.push(...text.split(/(?: *\n){2,}/).map((one) => one.trim()))
    line = []
  }
  for (const node of parent.childNodes) {
    if (isBlock(node)) {
      endLine()
      found.push(...block(node))
    } else line.push(node)
  }
  endLine()
  return found.filter(Boolean)
}

/** Joins neighbouring elements with the same mark. Otherwise their signs would touch, as in `**one****two**`. */
function joinMarked(body: Element) {
  // The list is fixed before the loop starts. An element that has been merged and removed has no
  // sibling any more, so its turn does nothing.
  for (const element of body.querySelectorAll('b, strong, i, em, s, del, strike'))
    while (isElement(element.nextSibling) && MARKS[element.nextSibling.tagName] === MARKS[element.tagName]) {
      element.append(...element.nextSibling.childNodes)
      element.nextSibling.remove()
    }
}

/**
 * Turns the editor's HTML into Markdown. Text with structures that Markdown can't express isn't converted.
 * `droppedStyle` tells whether styles get lost.
 */
export function htmlToMarkdown(html?: string | null): Conversion {
  const done = { success: true, markdown: '', message: '', droppedStyle: false }
  if (!html?.trim()) return done
  if (!/<[a-z].*>/is.test(html)) return { ...done, markdown: html }
  const body = parseHtml(html)
  if (body.querySelector(REFUSED)) {
    const message = '当前内容包含 Markdown 无法表达的结构（媒体、表单或合并单元格），暂不能切换为 Markdown 模式。'
    return { ...done, success: false, message }
  }
  const hasLines = (element: Element) => inline(element.childNodes).trim().includes('\n')
  const droppedStyle = !!body.querySelector(DROPPED) || [...body.querySelectorAll(ONE_LINE)].some(hasLines)
  const message = droppedStyle ? '切换会丢弃字体颜色、图片尺寸等内联样式，且无法撤销。' : ''
  // Code is read with `textContent`, which skips break elements. This has to come after the check
  // for lines, as `inline` would turn these newlines into blanks and the check would miss them.
  for (const end of body.querySelectorAll(`pre br, ${DIAGRAM} br`)) end.replaceWith('\n')
  joinMarked(body)
  return { success: true, markdown: blocks(body).join('\n\n'), message, droppedStyle }
}
