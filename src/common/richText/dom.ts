/** Reads HTML without running it or loading its pictures. */
export const parseHtml = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

/** Selects the diagrams. Their text is in Mermaid's notation. */
export const DIAGRAM = 'div[class*="markdown-mermaid"]'
/** The class of the picture that replaces a diagram. */
export const DRAWING = 'markdown-mermaid-image'

/** Selects elements that begin a new line. */
export const BLOCKS =
  'address, article, aside, blockquote, center, dd, details, div, dl, dt, figcaption, figure, footer, h1, h2, h3, h4, h5, h6, header, hr, li, main, ol, p, pre, section, summary, table, ul'
