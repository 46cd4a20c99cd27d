import MarkdownIt from 'markdown-it'

const renderer = new MarkdownIt({ html: false, linkify: true, typographer: true })
const { escapeHtml } = renderer.utils

const CHINESE = /\p{Script=Han}/u
/** Chinese has no spaces, without which a mark beside punctuation, as in **注意：**请, would stay as it is typed. */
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

const { fence } = renderer.renderer.rules
renderer.renderer.rules.fence = (tokens, index, ...more) => {
  const { info, content } = tokens[index]!
  if (info.trim().toLowerCase() !== 'mermaid') return fence!(tokens, index, ...more)
  return `<div class="markdown-mermaid">${escapeHtml(content)}</div>\n`
}

/** Turns list items that begin with [ ] or [x] into check boxes. */
export const renderTaskListItems = (html: string) =>
  html
    .replace(/<li>(\s*<p>|)\s*\[([ xX])\]\s*(.*?)(?=\s*(?:<\/p>|<\/li>|<[uo]l\b))/gs, (_, start, mark, text) => {
      const box = `<input class="task-list-item-checkbox" type="checkbox" disabled${mark === ' ' ? '' : ' checked'}>`
      return `<li class="task-list-item">${start}<label class="task-list-label">${box} ${text}</label>`
    })
    .replace(/<ul>(?=(?:(?!<\/ul>).)*?task-list-item)/gs, '<ul class="contains-task-list">')

export const markdownToHtml = (markdown?: string | null) => renderTaskListItems(renderer.render(markdown ?? ''))
