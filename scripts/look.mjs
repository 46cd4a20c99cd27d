// Leaves a picture of each page in look/ and prints the errors that the page had:
//   npm run look -- /pagesTask/add/add "/pagesTask/detail/detail?id=1"
// Without an address it takes every page. WIDTH and HEIGHT change the screen, 390 x 844 by default.
import { mkdirSync } from 'node:fs'
import { openBrowser, serve, signedInContext } from './browser.mjs'
import { exampleOf, routes } from './pages.mjs'

const given = process.argv.slice(2)
const addresses = (given.length ? given : routes).map(exampleOf)
const server = await serve()
const browser = await openBrowser()
mkdirSync('look', { recursive: true })

async function look(/** @type {string} */ address) {
  const context = await signedInContext(browser, server.url)
  const page = await context.newPage()
  await page.setViewportSize({ width: Number(process.env.WIDTH ?? 390), height: Number(process.env.HEIGHT ?? 844) })
  const errors = /** @type {string[]} */ ([])
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)))
  page.on('console', (message) => ['error', 'warning'].includes(message.type()) && errors.push(message.text()))
  await page.goto(address)
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(400)
  const file = `look/${address.slice(1).replace(/\W+/g, '-') || 'start'}.png`
  await page.screenshot({ path: file })
  console.log([file, ...errors.map((error) => `  ${error}`)].join('\n'))
  await context.close()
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
