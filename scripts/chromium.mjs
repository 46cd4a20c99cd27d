// Finds the Chromium that tests, pictures and measurements run in. CHROMIUM names one outside the PATH.
import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

// The first one has no window to draw, which halves the time of a test.
const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

const runs = (/** @type {string} */ file) => {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH ?? '').split(delimiter)
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(runs)
}

/** Called by itself, installs one where there is none: on Debian, as root, with a font that has Chinese. */
if (process.argv[1] === fileURLToPath(import.meta.url) && !findChromium()) {
  const canInstall = process.getuid?.() === 0 && runs('/usr/bin/apt-get')
  if (!canInstall) {
    console.error('No Chromium found. Install one, or set CHROMIUM to the path of its program.')
    process.exit(1)
  }
  const apt = (/** @type {string[]} */ ...words) =>
    execFileSync('apt-get', words, { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
  apt('update')
  apt('install', '-y', '--no-install-recommends', 'chromium-headless-shell', 'fonts-noto-cjk')
}
