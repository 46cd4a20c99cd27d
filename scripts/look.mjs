// Leaves a picture of each page in look/ and prints the errors that the page had:
//   npm run look -- /pagesTask/add/add "/pagesTask/detail/detail?id=1"
// Without an address it takes every page. WIDTH and HEIGHT change the screen, 390 x 844 by default.
import { mkdirSync } from 'node:fs'
import { openBrowser, serve, takePicture } from './browser.mjs'
import { exampleOf, routes } from './pages.mjs'

const given = process.argv.slice(2)
const addresses = (given.length ? given : routes).map(exampleOf)
const server = await serve()
const browser = await openBrowser()
mkdirSync('look', { recursive: true })

async function look(/** @type {string} */ address) {
  const file = `look/${address.slice(1).replace(/\W+/g, '-') || 'start'}.png`
  const errors = await takePicture(browser, server.url, { address }, { path: file })
  console.log([file, ...errors.map((error) => `  ${error}`)].join('\n'))
}

const waiting = [...addresses]
const worker = async () => {
  for (let address = waiting.shift(); address; address = waiting.shift())
    await look(address).catch((error) => console.log(`${address}\n  ${error}`))
}
await Promise.all([worker(), worker(), worker(), worker()])
await browser.close()
await server.close()
process.exit()
