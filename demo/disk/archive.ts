import { crc32 } from 'node:zlib'

export interface Packed {
  /** With the folders around it. */
  path: string
  bytes: Uint8Array
}

const UTF8 = 0x0800

/** Of several files with one name, the later ones get a number. */
function apart(files: Packed[]) {
  const taken = new Set<string>()
  return files.map(({ path, bytes }) => {
    let name = path
    for (let at = 2; taken.has(name); at++) name = path.replace(/(\.[^./]*)?$/, ` (${at})$1`)
    taken.add(name)
    return { path: name, bytes }
  })
}

function header(signature: number, sizes: [size: 2 | 4, value: number][]) {
  const bytes = Buffer.alloc(4 + sizes.reduce((sum, [size]) => sum + size, 0))
  let at = bytes.writeUInt32LE(signature)
  for (const [size, value] of sizes) at = bytes.writeUIntLE(value, at, size)
  return bytes
}

/** A ZIP archive, as people's phones and computers open it. Nothing in it is made smaller. */
export function pack(files: Packed[]) {
  const contents: Buffer[] = []
  const directory: Buffer[] = []
  let offset = 0
  for (const { path, bytes } of apart(files)) {
    const name = Buffer.from(path)
    const about: [2 | 4, number][] = [
      [2, 20],
      [2, UTF8],
      [2, 0],
      [4, 0x00210000], // 1980, before which the format knows no days
      [4, crc32(bytes)],
      [4, bytes.length],
      [4, bytes.length],
      [2, name.length],
      [2, 0],
    ]
    const content = Buffer.concat([header(0x04034b50, about), name, bytes])
    contents.push(content)
    directory.push(header(0x02014b50, [[2, 20], ...about, [2, 0], [2, 0], [2, 0], [4, 0], [4, offset]]), name)
    offset += content.length
  }
  const size = directory.reduce((sum, { length }) => sum + length, 0)
  const end = header(0x06054b50, [
    [2, 0],
    [2, 0],
    [2, files.length],
    [2, files.length],
    [4, size],
    [4, offset],
    [2, 0],
  ])
  return new Uint8Array(Buffer.concat([...contents, ...directory, end]))
}
