import type { Call } from '../answer'
import { type Entry, note, plain } from '../changes'
import { attach } from '../files'
import { records } from '../world'
import { findKeyResult } from './progress'
import type { KeyResult, Target } from './target'
import { tellTargets } from './tell'

/** Ends every change of a target; `aboveId` is one that it stood below until now. */
export function saved(
  call: Pick<Call, 'world' | 'me'>,
  { id }: Pick<Target, 'id'>,
  entry: Partial<Entry>,
  aboveId = '',
) {
  note(call, id, entry)
  tellTargets(call, id, aboveId)
}

/** What somebody has reported of a key result; its files are attached to the id. */
export interface Report {
  id: string
  targetId: string
  keyResultId: string
  byId: string
  time: number
  text: string
  remark: string
}
/** Latest first. */
export const reports = records<Report>('targetReports')

type Reached = { completeNum: number; confidence?: number; remark?: string; attachs?: string[] }
/** Takes over what a key result has come to, in place of what it had. */
export function report(
  call: Call,
  keyResultId: string,
  { completeNum, confidence, remark = '', attachs = [] }: Reached,
) {
  const { world, me } = call
  const found = findKeyResult(world, keyResultId)
  if (!found) return
  const { target, keyResult } = found
  const change = `${keyResult.completeNum}${keyResult.unit} → ${completeNum}${keyResult.unit}`
  const text = completeNum === keyResult.completeNum ? '' : `完成值：${change}`
  const id = crypto.randomUUID()
  const now: Partial<KeyResult> = {
    completeNum,
    updatedAt: Date.now(),
    ...(confidence !== undefined && { confidence }),
  }
  Object.assign(keyResult, now)
  reports(world).unshift({ id, targetId: target.id, keyResultId, byId: me.id, time: Date.now(), text, remark })
  attach(world, id, attachs)
  saved(call, target, {
    action: '更新进度',
    title: `更新了关键结果「${plain(keyResult.name)}」`,
    content: [{ remark: text }],
  })
}
