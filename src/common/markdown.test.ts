/*
 * Checks the exact HTML that the renderer gives for missing text, raw tags, emphasis beside
 * Chinese characters, single line breaks, bare addresses and script links.
 */
import { expect, test } from 'vitest'
import { markdownToHtml } from './markdown'

test.each([
  [undefined, ''],
  ['**好** <b onclick="x()">', '<p><strong>好</strong> &lt;b onclick=“x()”&gt;</p>\n'],
  ['**注意：**请回复', '<p><strong>注意：</strong>请回复</p>\n'],
  ['很好\n继续努力', '<p>很好<br>\n继续努力</p>\n'],
  ['见https://a.cn/b，谢谢', '<p>见<a href="https://a.cn/b">https://a.cn/b</a>，谢谢</p>\n'],
  ['[x](javascript:alert)', '<p>[x](javascript:alert)</p>\n'],
])('%s becomes %s', (text, html) => {
  expect(markdownToHtml(text)).toBe(html)
})
