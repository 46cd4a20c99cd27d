import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'

/** A text as a QR code: `image` is a picture that phones can save, `svg` one to put into a page. */
export async function qrCode(text: string) {
  const { prepareZXingModule, writeBarcode } = await import('zxing-wasm/writer')
  const wasm = await readFile(createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm'))
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasm).buffer } })
  return writeBarcode(text, { format: 'QRCode', scale: 8 })
}
