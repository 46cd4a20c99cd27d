// A worker: what the page's policy forbids, and engines before 97 can't be allowed singly, is free here.
import { prepareZXingModule, type ReadInputBarcodeFormat, readBarcodes } from 'zxing-wasm/reader'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'

export type FoundCode = { format: string; text: string }

prepareZXingModule({ overrides: { locateFile: () => reader } })
const formats: ReadInputBarcodeFormat[] = ['QRCode', 'DataMatrix', 'EAN13', 'EAN8', 'UPCA', 'Code128']

/** Answers each picture with its codes, or with nothing when the reader couldn't be loaded. */
addEventListener('message', async ({ data }: MessageEvent<ImageData>) => {
  const codes = await readBarcodes(data, { formats }).catch(() => undefined)
  postMessage(codes?.map(({ format, text }): FoundCode => ({ format, text })))
})
