// Which pages of the table have a file. `npm run pages` lists the ones that are still missing.
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const source = fileURLToPath(new URL('../src/', import.meta.url))
const table = readFileSync(`${source}router/pages.ts`, 'utf8')
const files = new Set(readdirSync(source, { recursive: true }).map((file) => `/${String(file).replaceAll('\\', '/')}`))

export const routes = [...table.matchAll(/path: '([^']+)'/g)].map((match) => match[1] ?? '')
export const built = routes.filter((route) => files.has(`${route}.vue`))

/** The page's address with the example query that its file names in a line such as <!-- look: ?id=1 -->. */
export function exampleOf(/** @type {string} */ route) {
  if (!files.has(`${route}.vue`)) return route // it has a query of its own
  const text = readFileSync(`${source}${route.slice(1)}.vue`, 'utf8')
  return route + (/<!-- look: (\S+) -->/.exec(text)?.[1] ?? '')
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const missing = routes.filter((route) => !built.includes(route))
  for (const route of missing) console.log(route)
  console.log(`${built.length} of ${routes.length} pages are built, ${missing.length} are missing`)
}
