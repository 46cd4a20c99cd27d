import type { KeyResultRecord, Report } from '@/api/keyResult'

/** In some targets, what people report is added to what is reached; in the others it takes its place. */
export const isAdded = (keyResultProgressUpdateMode?: string | number) => Number(keyResultProgressUpdateMode) === 2

/** What a report of this key result starts from. */
export const reportOf = ({ id, completeNum, confidence, remark }: KeyResultRecord, adds: boolean): Report => ({
  id,
  completeNum: adds ? 0 : (completeNum ?? ''),
  confidence: confidence ?? 0,
  remark: remark ?? '',
})

/** What the user has changed, by key result. */
export type Typed = Record<string, Partial<Report>>
export const typedIn = (reports: Report[], given: Report[]): Typed =>
  Object.fromEntries(
    reports.flatMap((report, at) => {
      const before = Object.values(given[at] ?? {})
      const changed = Object.entries(report).filter(([, value], place) => value !== before[place])
      return changed.length ? [[report.id, Object.fromEntries(changed)]] : []
    }),
  )
