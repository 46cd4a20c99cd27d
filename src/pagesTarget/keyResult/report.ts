import type { KeyResultRecord, Report } from '@/api/keyResult'

/** In some targets, what people report is added to what is reached; in the others it takes its place. */
export const isAdded = (keyResultProgressUpdateMode?: string | number) => Number(keyResultProgressUpdateMode) === 2

/** What a report of this key result starts from. Who only reports a figure leaves the confidence as it is. */
export const reportOf = ({ id, completeNum, confidence, remark }: KeyResultRecord, adds: boolean): Report => ({
  id,
  completeNum: adds ? 0 : (completeNum ?? ''),
  confidence: confidence ?? 0,
  remark: remark ?? '',
})
