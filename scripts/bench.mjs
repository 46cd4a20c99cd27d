// Measures what the app must reach. Each file in bench/measures is one measure: npm run bench -- tap start
import { readdirSync } from 'node:fs'
import { app, bare, browser, results } from '../bench/phone.mjs'

const all = readdirSync('bench/measures').map((file) => file.replace('.mjs', ''))
const wanted = process.argv.slice(2)
for (const name of wanted.length ? wanted : all) {
  const { default: measure } = await import(`../bench/measures/${name}.mjs`)
  await measure().catch((/** @type {Error} */ error) => {
    results.push({ what: name, value: 1, limit: 0, unit: '' })
    console.log(`${name} could not be measured: ${error.message.split('\n')[0]}`)
  })
}
await browser.close()
await Promise.all([app.close(), bare.close()])
process.exit(results.some((one) => one.value > one.limit) ? 1 : 0)
