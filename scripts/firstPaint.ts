import type { HtmlTagDescriptor, Plugin } from 'vite'

const FONT = /url\(["']?data:font\/woff2;[^,]*base64,([^"')]+)["']?\)/g
const HOME = '/src/pages/index/index.vue'

/**
 * The launch screen is painted before anything else has arrived, and the first page is fetched together with the app,
 * in place of one after the other.
 */
export const firstPaint = (): Plugin => ({
  name: 'first-paint',
  /** Icon fonts stand in the stylesheets as text; as files of their own they keep nobody waiting. */
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(FONT, (_, text: string) => {
        const font = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(text, 'base64') })
        return `url(/${this.getFileName(font)})`
      })
    }
  },
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {}, chunk: entry }) {
      const styles: string[] = []
      const head = html.replace(/\s*<link rel="stylesheet"[^>]*>/g, (link) => {
        styles.push(link.trim())
        return ''
      })
      const chunks = Object.values(bundle).flatMap((one) => (one.type === 'chunk' ? [one] : []))
      const needed = new Set(chunks.filter((chunk) => chunk.facadeModuleId?.endsWith(HOME)))
      for (const { imports } of needed)
        for (const one of chunks) if (imports.includes(one.fileName) && one !== entry) needed.add(one)
      const tags = [...needed].flatMap<HtmlTagDescriptor>(({ fileName, viteMetadata }) => [
        { tag: 'link', attrs: { rel: 'modulepreload', crossorigin: true, href: `/${fileName}` }, injectTo: 'head' },
        ...[...(viteMetadata?.importedCss ?? [])].map<HtmlTagDescriptor>((file) => ({
          tag: 'link',
          attrs: { rel: 'stylesheet', crossorigin: true, href: `/${file}` },
          injectTo: 'body',
        })),
      ])
      return { html: head.replace('</body>', `  ${styles.join('\n    ')}\n  </body>`), tags }
    },
  },
})
