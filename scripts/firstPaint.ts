import type { Plugin } from 'vite'

const FONT = /url\(["']?data:font\/woff2;[^,]*base64,([^"')]+)["']?\)/g
/** Where the kit has older browsers ask a foreign host for its icons. */
const FOREIGN_FONT = /,\s*url\(["']?\/\/[^)]*\)\s*format\(["']woff["']\)/g
/** Has browsers that know it compile the whole file while it arrives, and not each function at its first call. */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n'

/** The launch screen is painted before anything else has arrived, and the first page soon after the app has. */
export const firstPaint = (): Plugin => ({
  name: 'first-paint',
  generateBundle: {
    order: 'post', // the comment must stay the first line
    handler(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk' && file.isEntry) {
          file.code = COMPILE_AHEAD + file.code
          const map = bundle[`${file.fileName}.map`]
          if (map?.type === 'asset') map.source = String(map.source).replace('"mappings":"', '$&;') // one line lower
        }
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
        // Icon fonts stand in the stylesheets as text; as files of their own they keep nobody waiting.
        const styles = String(file.source).replace(FOREIGN_FONT, '')
        file.source = styles.replace(FONT, (_, text: string) => {
          const font = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(text, 'base64') })
          return `url(/${this.getFileName(font)})`
        })
      }
    },
  },
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const styles: string[] = []
      const head = html.replace(/\s*<link rel="stylesheet"[^>]*>/g, (link) => {
        styles.push(link.trim())
        return ''
      })
      return head.replace('</body>', `  ${styles.join('\n    ')}\n  </body>`)
    },
  },
})
