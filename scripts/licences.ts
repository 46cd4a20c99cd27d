import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** Android leaves out files whose names begin with a dot, as the build's own does. */
export const LICENCES = 'licenses.md'
/** What reaches the app by a worker or as a font, where the build doesn't look. */
const MORE = ['zxing-wasm', 'font-awesome', '@iconify-json/ri', '@iconify-json/material-symbols']

function noticeOf(name: string) {
  const folder = `node_modules/${name}`
  const files = readdirSync(folder)
  const read = (wanted: RegExp) =>
    files.filter((file) => wanted.test(file)).map((file) => readFileSync(`${folder}/${file}`, 'utf8'))
  const [{ version, license }] = read(/^package\.json$/).map((text) => JSON.parse(text))
  const sets = read(/^info\.json$/).map((text) => JSON.parse(text)) // of icons, with their authors
  const authors = sets.map(({ name, author, license }) => `${name} by ${author.name}: ${license.url}`)
  const told = read(/^README\.md$/).flatMap((text) => text.split(/^## /m).filter((part) => /^licenses?\n/i.test(part)))
  const words = [...authors, ...told, ...read(/^license/i)].map((text) => text.replace(/^licenses?\n/i, '').trim())
  return [`## ${name} - ${version} (${license})`, ...words].join('\n\n')
}

/** Adds to the build's list of licences what it doesn't find. */
export const licences = (): Plugin => ({
  name: 'licences',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const list = bundle[LICENCES]
      if (list?.type !== 'asset') throw new Error(`The build has written no ${LICENCES}`)
      list.source = `${[String(list.source).trim(), ...MORE.map(noticeOf)].join('\n\n')}\n`
    },
  },
})
