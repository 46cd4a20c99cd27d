// Refuses what the oldest web views that the app supports don't know. Part of `npm run check`. Newer parts of the
// language itself are refused by TypeScript's "lib", newer syntax is rewritten by the build.
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** What is too new, and what to write in its place. */
const ANYWHERE = /** @type {[RegExp, string][]} */ ([
  [/:has\(/, 'a class on the element itself, or `.field ~ .buttons`'],
  [/\b(color-mix|light-dark|oklab|oklch)\(/, 'a colour of app.css'],
  [/\d([dsl]v[hw]|cq[whib]|r?lh)\b/, '`vh`, `%` or `em`'],
  [/\bstructuredClone\(/, '`{ ...record }`'],
  [/\bAbortSignal\.any\(/, 'one AbortController that all of them abort'],
  [/\bURL\.(canParse|parse)\(/, '`new URL(...)` within a try'],
  [/\.roundRect\(/, '`arcTo` for each corner'],
  [/\bscrollend\b/, '`scroll`, and a moment without it'],
  [/\.(checkVisibility|showPicker|showPopover|startViewTransition)\(/, 'what pages did before'],
])
const STYLES = /** @type {[RegExp, string][]} */ ([
  [/(?<![\w-])(translate|rotate|scale):/, '`transform: translate(...)`'],
  [/(justify-content|align-\w+): *(start|end)\b/, '`flex-start` or `flex-end`, which grids know too'],
  [/@(layer|container|scope|starting-style)\b/, 'plain rules and `@media`'],
  [/(?<!\S)&/, 'each rule by itself, none within another'],
  [/@media[^{]*[<>]/, '`(max-width: ...)`'],
  [/contain-intrinsic-(width|height|size: *auto)/, '`contain-intrinsic-size` with a length'],
  [/\bsubgrid\b|:user-(in)?valid|field-sizing/, 'what pages did before'],
])

const root = fileURLToPath(new URL('../', import.meta.url))
const sources = readdirSync(`${root}src`, { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.(test|spec|d))\.(ts|vue|css)$/.test(file))
  .map((file) => `src/${file}`)

const faults = ['index.html', 'node_modules/vant/lib/index.css', ...sources].flatMap((file) => {
  let inStyles = file.endsWith('.css')
  let isAsked = false // within `@supports`, which older phones pass over
  return readFileSync(root + file, 'utf8')
    .split('\n')
    .flatMap((line, at) => {
      if (line.trim().startsWith('<style')) inStyles = true
      isAsked = line.startsWith('@supports') || (isAsked && line !== '}')
      if (isAsked) return []
      const rules = inStyles ? [...ANYWHERE, ...STYLES] : ANYWHERE
      return rules.flatMap(([pattern, instead]) => {
        const [found] = pattern.exec(line) ?? []
        return found ? [`${file}:${at + 1}  Older phones don't know "${found.trim()}". Write ${instead}.`] : []
      })
    })
})
for (const one of faults) console.error(one)
process.exit(faults.length ? 1 : 0)
