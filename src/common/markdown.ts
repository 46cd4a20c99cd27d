import MarkdownIt from 'markdown-it'

const renderer = new MarkdownIt({ html: false, linkify: true, typographer: true })

export const markdownToHtml = (text?: string | null) => renderer.render(text ?? '')
