/*
 * Checks the conversion between HTML and Markdown in both directions, along with the warnings and
 * refusals of `htmlToMarkdown`. The functions are called directly, with no page or component
 * around them.
 */
import { expect, test } from 'vitest'
import { htmlToMarkdown } from './htmlToMarkdown'
import { markdownToHtml } from './markdownToHtml'

test.each([
  ['paragraphs and lines', '<p>一</p>\n<p>二<br>三</p><div><br></div><div>四</div>', '一\n\n二  \n三\n\n四'],
  [
    'marked words',
    '<p><b>注意：</b>请 <i>a </i>b<s>c</s><code>d*e*</code> <b>f</b><strong>g</strong></p>',
    '**注意：**请 *a* b~~c~~`d*e*` **fg**',
  ],
  [
    'links and pictures in a list',
    '<ul><li><a href="https://a.cn">文档</a></li><li>图<img src="/a(1.png" alt="图像"></li></ul>',
    '- [文档](https://a.cn)\n- 图![图像](</a(1.png>)',
  ],
  [
    'lists in lists, in their places',
    '<ol start="3"><li><p>a</p><ul><li>b<li>c</ul></li><li>d</li></ol><p>e</p><ul><li>f</li></ul>',
    '3. a\n   - b\n   - c\n4. d\n\ne\n\n- f',
  ],
  [
    'check boxes',
    '<ul><li><label><input type="checkbox" checked> a</label><ul><li><input type=checkbox>b</li></ul></li><li><input type="checkbox"><p>c</p><p>d</p></li></ul>',
    '- [x] a\n  - [ ] b\n- [ ] c\n\n  d',
  ],
  ['code', '<pre><code class="language-js">if (a) {\n  b()\n}\n</code></pre>', '```js\nif (a) {\n  b()\n}\n```'],
  ['a diagram', '<div class="markdown-mermaid">graph TD\n  A--&gt;B</div>', '```mermaid\ngraph TD\n  A-->B\n```'],
  ['a quotation', '<blockquote><p>a</p><p>b</p></blockquote><h2>c</h2>', '> a\n>\n> b\n\n## c'],
  [
    'a table',
    '<table><tr><td>a|b</td><td>c</td></tr><tr><td><p>1</p></td></tr></table>',
    '| a\\|b | c |\n| --- | --- |\n| 1 |  |',
  ],
])('%s become Markdown and come back', (_, html, markdown) => {
  expect(htmlToMarkdown(html)).toEqual({ success: true, markdown, message: '', droppedStyle: false })
  // Only the Markdown has to survive the round trip. The HTML may come back different, as two
  // neighbouring bold elements return as a single one.
  expect(htmlToMarkdown(markdownToHtml(markdown)).markdown).toBe(markdown)
})

// A text of blanks becomes empty. A lone "<" before a blank begins no tag, so that text counts as
// Markdown already and is returned as it is.
test.each(['', ' \n', '**a** < b'])('%j has no tag to turn', (text) => {
  expect(htmlToMarkdown(text).markdown).toBe(text.trim())
})

// Each row has the HTML, whether it is converted, and a part of the message. An empty part means
// that no style is dropped, as with a rowspan of 1, which merges nothing.
test.each([
  ['<p style="color: red">a</p>', true, '切换会丢弃'],
  ['<p><u>a</u></p>', true, '切换会丢弃'],
  ['<table><tr><td>a<br>b</td></tr></table>', true, '切换会丢弃'],
  ['<table><tr><td rowspan="1">a</td></tr></table>', true, ''],
  ['<table><tr><td colspan="2">a</td></tr></table>', false, '无法表达'],
  ['<p>a<video src="a.mp4"></video></p>', false, '无法表达'],
  ['<input type="text">', false, '无法表达'],
])('%s: %s %s', (html, success, message) => {
  const done = htmlToMarkdown(html)
  expect(done).toMatchObject({ success, droppedStyle: success && message !== '' })
  expect(done.message).toContain(message)
  expect(done.markdown).toContain(success ? 'a' : '')
})

test('a task list is one that holds check boxes', () => {
  // The paragraph in the middle keeps the two lists apart, so that the second can show that a list
  // without boxes isn't marked. The nested list has to follow the label, not sit in it.
  const html = markdownToHtml('- [X] a\n  1. b\n- c\n\n`x`\n\n- d\n\n<b> 2*(3+4)*5')
  expect(html).toContain('<ul class="contains-task-list">\n<li class="task-list-item">')
  expect(html).toContain('disabled checked> a</label>\n<ol>\n<li>b</li>')
  expect(html).toContain('<ul>\n<li>d</li>')
  expect(html).toContain('&lt;b&gt; 2*(3+4)*5')
})
