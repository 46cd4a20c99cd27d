// The pages of the app's table, for the other scripts.
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const source = fileURLToPath(new URL('../src/', import.meta.url))
const table = readFileSync(`${source}router/pages.ts`, 'utf8')

export const routes = [...table.matchAll(/path: '([^']+)'/g)].map((match) => match[1] ?? '')

/** The page's address with the example query that its file names in a line such as <!-- look: ?id=1 -->. */
export function exampleOf(/** @type {string} */ route) {
  const file = `${source}${route.slice(1)}.vue`
  if (!existsSync(file)) return route // it has a query of its own
  const text = readFileSync(file, 'utf8')
  return route + (/<!-- look: (\S+) -->/.exec(text)?.[1] ?? '')
}
