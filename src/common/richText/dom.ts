/** Reads HTML without running it or loading its pictures. */
export const parseHtml = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

/** A diagram in Mermaid's notation, as its text. */
export const DIAGRAM = 'div[class*="markdown-mermaid"]'
/** The class of its picture. */
export const DRAWING = 'markdown-mermaid-image'

/** What stands in lines of its own. */
export const BLOCKS =
  'address, article, aside, blockquote, center, dd, details, div, dl, dt, figcaption, figure, footer, h1, h2, h3, h4, h5, h6, header, hr, li, main, ol, p, pre, section, summary, table, ul'
