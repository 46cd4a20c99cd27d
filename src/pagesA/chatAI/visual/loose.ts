export type Row = Record<string, unknown>
export const isRecord = (value: unknown): value is Row =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
export const textIn = (value: unknown) => (value == null ? '' : String(value).trim())
/** What people read of a value: of records, their names. */
export function wordsIn(value: unknown): string {
  if (Array.isArray(value)) return value.map(wordsIn).filter(Boolean).join('、')
  return isRecord(value) ? textIn(value.name || value.title || value.content) : textIn(value)
}
