/*
 * Checks that Markdown read while it grows ends as the same HTML as when read at once, and that
 * half-written marks never show. The growing tests hand each result back in, a Reading to `read`
 * and the pieces to `cut`, because both reuse earlier work only when the new text begins with the
 * old. TEXT serves the reading and the cutting tests alike.
 */
import { expect, test } from 'vitest'
import { type Reading, read, readLine, repairMarkdownTables } from './blocks'
import { cut } from './pieces'

const TEXT = `# 标题
第一段**重点：**在这里

- 一
- 二

  \`\`\`py
  # 注释
  print("<b>")
  \`\`\`

结果如下：| 名称 | 数量 |
| --- | --- |
| a | 1 |

\`\`\`
x = 1

y | z | 2
\`\`\``

const htmlOf = ({ blocks }: Reading) => blocks.map(({ html }) => html).join('')

test('text that grows letter by letter reads as if it had come at once, and keeps what stands', () => {
  let reading: Reading | undefined
  let kept = 0
  for (let end = 1; end <= TEXT.length; end++) {
    // The last step passes false, so the final block is drawn as written, without guessing at
    // marks still to be closed.
    const next = read(TEXT.slice(0, end), reading, end < TEXT.length)
    // `includes` compares by identity: a block drawn anew with equal HTML doesn't count as kept.
    kept += next.blocks.filter((block) => reading?.blocks.includes(block)).length
    reading = next
  }
  expect(htmlOf(reading!)).toBe(htmlOf(read(TEXT)))
  // Blocks that stand are counted again at each letter, so this asks for more than one kept block
  // per step on average.
  expect(kept).toBeGreaterThan(TEXT.length)
  // This text doesn't begin with the previous one, so no old block may remain.
  expect(read('别的', reading).blocks).toHaveLength(1)
})

test.each([
  ['甲\n\n| 名称 | 数', '<p>甲</p>\n'],
  ['甲\n\n| 名称 |\n| --', '<p>甲</p>\n'],
  ['这是**重', '<p>这是<strong>重</strong></p>\n'],
  ['这是**', '<p>这是</p>\n'],
  ['`甲` **乙**丙', '<p><code>甲</code> <strong>乙</strong>丙</p>\n'],
])('%j, while it is written, shows no marks', (text, expected) => {
  const open = read(text, undefined, true)
  expect(htmlOf(open)).toBe(expected)
  // The hidden part is still in `open`, so reading the same text again as finished brings it back.
  expect(htmlOf(read(text, open))).toBe(htmlOf(read(text)))
})

test('rows of a table and powers in code are shown as they come', () => {
  expect(htmlOf(read('| a |\n| - |\n| 1', undefined, true))).toContain('<td>1</td>')
  // Outside code, the lone `**` would be given a partner and the code would end in `2**`.
  expect(read('```py\nx ** 2', undefined, true).blocks[0]?.codes).toEqual(['x ** 2'])
})

test('it shows tables and code, which can be copied as written', () => {
  const { blocks } = read(TEXT)
  const html = htmlOf({ blocks, text: '', open: '' })
  expect(html).toContain('<p>结果如下：</p>')
  expect(html).toContain('<th>名称</th>')
  expect(html).toContain('<span class="code-comment"># 注释</span>')
  // The list's indentation is gone, but the blank line stays, though the numbered lines on show
  // leave it out.
  expect(blocks.flatMap(({ codes }) => codes)).toEqual(['# 注释\nprint("<b>")\n', 'x = 1\n\ny | z | 2\n'])
})

test.each([
  ['甲：| a | b |\n| --- | --- |', '甲：\n| a | b |\n| --- | --- |'],
  // A table without a pipe in front keeps its first column.
  ['a | b | c\n--- | --- | ---', 'a | b | c\n--- | --- | ---'],
  ['甲 | 乙 | 丙', '甲 | 乙 | 丙'],
])('%j', (text, repaired) => {
  expect(repairMarkdownTables(text)).toBe(repaired)
})

test('what only looks like a tag stays among the words', () => {
  expect(readLine('List<String> 怎么排序')).toBe('List&lt;String&gt; 怎么排序')
})

test('a long text reads the same in pieces, and what is written already stays in them', () => {
  // The inner fences are shorter than the outer one and must not close it, or a cut could fall
  // before 甲 or 乙, inside the code.
  const code = '````md\n```\n\n甲\n```\n\n乙\n````'
  const text = Array.from({ length: 40 }, (_, at) => `## ${at}\n\n${TEXT}\n\n- 一\n\n  二\n\n- 三\n\n${code}`).join(
    '\n\n',
  )
  const pieces = cut(text)
  expect(pieces.length).toBeGreaterThan(5)
  expect(pieces.map((piece) => htmlOf(read(piece))).join('')).toBe(htmlOf(read(text)))
  let grown: string[] = []
  for (let end = 1; end < text.length; end += 97) {
    grown = cut(text.slice(0, end), grown)
    // The last piece may still grow, so only those before it must already be final.
    expect(pieces.slice(0, grown.length - 1)).toEqual(grown.slice(0, -1))
  }
  expect(cut(text, grown)).toEqual(pieces)
  expect(cut('别的', grown)).toEqual(['别的'])
})
