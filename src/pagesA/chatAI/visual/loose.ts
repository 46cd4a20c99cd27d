export type Row = Record<string, unknown>
export const isRecord = (value: unknown): value is Row =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
export const textIn = (value: unknown) => (value == null ? '' : String(value).trim())
