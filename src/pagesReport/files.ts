import type { ReportFile } from '@/api/report'
import type { ListedFile } from '@/api/res'

/** A report's files as `<upload-and-display>` shows them. An address alone will do. */
export const filesOf = (files: ReportFile[]): ListedFile[] =>
  files.map((file, at) => ({
    id: file.url,
    fileName: `附件${at + 1}`,
    thumbnail: `${file.url}&min=1`,
    fileSizeStr: String(file.fileSize ?? ''),
    mySelf: true,
    ...file,
  }))

/** Those in a stored answer, which only knows their addresses, as a list or as JSON. */
export function filesAt(value: unknown): ListedFile[] {
  try {
    const addresses: unknown = typeof value === 'object' ? value : JSON.parse(String(value))
    return Array.isArray(addresses) ? filesOf(addresses.map((url) => ({ url: String(url) }))) : []
  } catch {
    return []
  }
}
