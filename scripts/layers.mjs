// Refuses imports that run upwards or into another feature's pages, files that would open as pages though they are none,
// and circles in the demo service. Part of `npm run check`; tests may look anywhere.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path/posix'
import { fileURLToPath } from 'node:url'

/** From the ground up. Whatever else lies in src/ stands above them all, such as the files that start the app. */
const LAYERS = ['assets', 'platform', 'service', 'api', 'store', 'common', 'components', 'pages', 'gallery', 'router']
const IMPORT = /\b(?:from|import)\s*\(?\s*'([^']+)'/g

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

/** The code files below a folder, each with those that it imports. */
function read(/** @type {string} */ folder) {
  const root = fileURLToPath(new URL(`../${folder}/`, import.meta.url))
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' }).map((file) => file.replaceAll('\\', '/'))
  const imported = (/** @type {string} */ file) =>
    [...readFileSync(root + file, 'utf8').matchAll(IMPORT)].flatMap(([, address = '']) => {
      if (!/^(@\/|\.)/.test(address)) return []
      return address.startsWith('.') ? join(dirname(file), address) : address.slice(2)
    })
  return new Map(files.filter(isCode).map((file) => [file, imported(file)]))
}

const table = readFileSync(new URL('../src/router/pages.ts', import.meta.url), 'utf8')
/** Whatever lies outside of `components/` opens as a page. */
const isStray = (/** @type {string} */ file) =>
  /^pages.*\.vue$/.test(file) && !file.includes('/components/') && !table.includes(`'/${file.slice(0, -4)}'`)

const demo = read('demo')
const seen = new Set()
/** @type {(file: string, way?: string[]) => string[]} */
function circles(file, way = []) {
  const at = way.indexOf(file)
  if (at >= 0) return [`demo/ has a circle of imports: ${[...way.slice(at), file].join(' → ')}`]
  if (seen.has(file)) return []
  seen.add(file)
  return (demo.get(`${file}.ts`) ?? []).flatMap((one) => circles(one, [...way, file]))
}

const src = read('src')
const faults = [
  ...[...src].flatMap(([file, imported]) =>
    imported.flatMap((to) => {
      const why = fault(file, to)
      return why ? [`src/${file} imports ${to}, ${why}`] : []
    }),
  ),
  ...[...src.keys()]
    .filter(isStray)
    .map((file) => `src/${file} is no page of src/router/pages.ts: parts of pages lie in components/`),
  // One import can close many circles.
  ...[...demo.keys()].flatMap((file) => circles(file.replace(/\.ts$/, ''))).slice(0, 1),
]
for (const one of faults) console.error(one)
process.exit(faults.length ? 1 : 0)
