import MarkdownIt, { type MarkdownItOptions } from 'markdown-it'

const CHINESE = /\p{Script=Han}/u

/**
 * Makes a Markdown renderer for Chinese, which has no spaces: by the usual rules, the asterisks of `**注意：**请` would be
 * shown as they are.
 */
export function newMarkdown(options: MarkdownItOptions) {
  const renderer = new MarkdownIt(options)
  renderer.inline.State = class extends renderer.inline.State {
    override scanDelims(start: number, canSplitWord: boolean) {
      const found = super.scanDelims(start, canSplitWord)
      const before = this.src[start - 1] ?? ' '
      const after = this.src[start + found.length] ?? ' '
      if (canSplitWord && CHINESE.test(after) && before.trim()) found.can_close = true
      if (canSplitWord && CHINESE.test(before) && after.trim()) found.can_open = true
      return found
    }
  }
  return renderer
}

const renderer = newMarkdown({ html: false, linkify: true, typographer: true, breaks: true })

export const markdownToHtml = (text?: string | null) => renderer.render(text ?? '')
