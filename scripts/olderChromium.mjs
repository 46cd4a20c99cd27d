// Unpacks an older Chromium into an empty folder outside the checkout, to see the app as an older phone shows it:
//   node scripts/olderChromium.mjs 92.0.0 /tmp/chromium-92
//   CHROMIUM=/tmp/chromium-92/chromium npm run look -- /pagesTask/label/label
// The package has 92.0.0 and 103.0.0 among others. It is no dependency of the app.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'

const [version, folder] = process.argv.slice(2)
if (!version || !folder) throw new Error('Give a version and a folder.')
mkdirSync(folder, { recursive: true })
const run = (/** @type {string} */ command, /** @type {string[]} */ ...words) =>
  execFileSync(command, words, { cwd: folder, encoding: 'utf8' }).trim()

run('tar', 'xzf', run('npm', 'pack', '--silent', `@sparticuz/chromium@${version}`))
for (const name of ['chromium', 'swiftshader.tar']) {
  const packed = readFileSync(join(folder, 'package', 'bin', `${name}.br`))
  writeFileSync(join(folder, name), brotliDecompressSync(packed), { mode: 0o755 })
}
mkdirSync(join(folder, 'swiftshader'), { recursive: true })
run('tar', 'xf', 'swiftshader.tar', '-C', 'swiftshader')
