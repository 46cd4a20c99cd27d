// Files to choose in a test. They lie on the disk, as a user's do: a large one that is handed over as data takes a busy
// machine half a minute.
import { writeFileSync } from 'node:fs'
import { test } from '@playwright/test'

const DOT = Buffer.from('R0lGODlhAQABAPAAAP8AAAAAACwAAAAAAQABAAACAkQBADs=', 'base64')

/** The path of a new file; without content, that of a picture of one dot. */
export function newFile(name: string, content: string | Buffer = DOT) {
  const path = test.info().outputPath(name)
  writeFileSync(path, content)
  return path
}

/** A picture of 12 MB, more than the app sends as it is. Most of it lies behind the few dots and costs no time to draw. */
export function largePicture(name: string) {
  const content = Buffer.alloc(12 * 1024 * 1024)
  content.write('BM')
  const header = { 2: content.length, 10: 54, 14: 40, 18: 20, 22: 20, 26: 1 + (24 << 16) }
  for (const [at, value] of Object.entries(header)) content.writeUInt32LE(value, Number(at))
  return newFile(name, content)
}
