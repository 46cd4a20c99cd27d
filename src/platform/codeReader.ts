// A worker, as the page's content policy forbids WebAssembly. Engines before 97 can't allow it without `eval`.
import { prepareZXingModule, type ReadInputBarcodeFormat, readBarcodes } from 'zxing-wasm/reader'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'

export type FoundCode = { format: string; text: string }

prepareZXingModule({ overrides: { locateFile: () => reader } })
const formats: ReadInputBarcodeFormat[] = ['QRCode', 'DataMatrix', 'EAN13', 'EAN8', 'UPCA', 'Code128']

/** Answers each picture with the codes in it, or with undefined if the reader couldn't be loaded. */
addEventListener('message', async ({ data }: MessageEvent<ImageData>) => {
  const codes = await readBarcodes(data, { formats }).catch(() => undefined)
  postMessage(codes?.map(({ format, text }): FoundCode => ({ format, text })))
})
