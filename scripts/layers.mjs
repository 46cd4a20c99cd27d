// Refuses imports that run upwards or into another feature's pages. Part of `npm run check`; tests may look anywhere.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path/posix'
import { fileURLToPath } from 'node:url'

/** From the ground up. Whatever else lies in src/ stands above them all, such as the files that start the app. */
const LAYERS = ['assets', 'platform', 'service', 'api', 'store', 'common', 'components', 'pages', 'gallery', 'router']
const IMPORT = /\b(?:from|import)\s*\(?\s*'([^']+)'/g

const source = fileURLToPath(new URL('../src/', import.meta.url))
const isCode = (/** @type {string} */ file) => /(?<!\.(test|spec|d))\.ts$|\.vue$/.test(file)
function layer(/** @type {string} */ file) {
  const at = LAYERS.indexOf(file.startsWith('pages') ? 'pages' : (file.split('/')[0] ?? ''))
  return at < 0 ? LAYERS.length : at
}
/** `pagesTask`, or one of the tabs in `pages`. */
const feature = (/** @type {string} */ file) => /^(pages\/\w+|pages\w+)\//.exec(file)?.[1]

function fault(/** @type {string} */ from, /** @type {string} */ to) {
  if (layer(to) > layer(from)) return 'which lies above it'
  if (feature(from) && feature(to) && feature(from) !== feature(to)) return "which is another feature's"
}

const faults = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .map((file) => file.replaceAll('\\', '/'))
  .filter(isCode)
  .flatMap((file) =>
    [...readFileSync(source + file, 'utf8').matchAll(IMPORT)].flatMap(([, address = '']) => {
      if (!/^(@\/|\.)/.test(address)) return []
      const to = address.startsWith('.') ? join(dirname(file), address) : address.slice(2)
      const why = fault(file, to)
      return why ? [`src/${file} imports ${to}, ${why}`] : []
    }),
  )
for (const one of faults) console.error(one)
process.exit(faults.length ? 1 : 0)
