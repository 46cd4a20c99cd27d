/*
 * Renders Markdown to HTML and then rewrites the finished string, in which list items that begin
 * with a box sign get check boxes. Diagrams leave the renderer as escaped text in a div of their
 * own instead of a code block.
 */
import { newMarkdown } from '../markdown'

const renderer = newMarkdown({ html: false, linkify: true, typographer: true })
const { escapeHtml } = renderer.utils

/**
 * Kept before it is replaced below, as all other languages still go through it.
 */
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
