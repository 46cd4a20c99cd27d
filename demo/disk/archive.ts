import { zipSync } from 'fflate'

/** A ZIP archive. Paths name the folders around each file. Of several files with one path, the later ones get a number. */
export function pack(files: { path: string; bytes: Uint8Array }[]) {
  const packed: Record<string, Uint8Array> = {}
  for (const { path, bytes } of files) {
    let name = path
    for (let at = 2; Object.hasOwn(packed, name); at++) name = path.replace(/(\.[^./]*)?$/, ` (${at})$1`)
    packed[name] = bytes
  }
  return zipSync(packed)
}
