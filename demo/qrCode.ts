// A text as a QR code, in a picture that phones can save.
import { crc32, deflateSync } from 'node:zlib'
import { encode } from 'uqr'

const SCALE = 8
const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])

const number = (value: number) => {
  const bytes = Buffer.alloc(4)
  bytes.writeUInt32BE(value)
  return bytes
}
function chunk(name: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(name), data])
  return Buffer.concat([number(data.length), body, number(crc32(body))])
}

export function qrCode(text: string) {
  const { data, size } = encode(text, { border: 2 })
  const side = number(size * SCALE)
  const lines = data.flatMap((cells) => {
    const pixels = cells.flatMap((isDark) => Array<number>(SCALE).fill(isDark ? 0 : 255))
    return Array<Buffer>(SCALE).fill(Buffer.from([0, ...pixels])) // each line begins with its filter: none
  })
  const png = [
    SIGNATURE,
    chunk('IHDR', Buffer.concat([side, side, Buffer.from([8, 0, 0, 0, 0])])), // shades of grey, a byte each
    chunk('IDAT', deflateSync(Buffer.concat(lines))),
    chunk('IEND', Buffer.alloc(0)),
  ]
  return new Response(new Uint8Array(Buffer.concat(png)), { headers: { 'content-type': 'image/png' } })
}
