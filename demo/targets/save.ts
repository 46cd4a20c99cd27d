import type { Call } from '../answer'
import { type Entry, note, plain } from '../changes'
import { attach } from '../files'
import { records } from '../world'
import { findKeyResult } from './progress'
import { targets } from './store'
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
/** Latest first. The samples agree with what their key results have come to. */
export const reports = records<Report>('targetReports', (world) =>
  targets(world)
    .flatMap(({ id: targetId, creatorId: byId, keyResults }) =>
      keyResults
        .filter(({ updatedAt, completeNum, startingValue }) => updatedAt && completeNum !== startingValue)
        .map(({ id: keyResultId, updatedAt: time, ...one }) => {
          const text = changeOf(one.startingValue, one.completeNum, one.unit)
          return { id: `${keyResultId}-report`, targetId, keyResultId, byId, time, text, remark: '' }
        }),
    )
    .sort((one, other) => other.time - one.time),
)
const changeOf = (before: number, after: number, unit: string) => `完成值：${before}${unit} → ${after}${unit}`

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
  const earlier = reports(world) // the samples are made from the key results as they were
  const text = completeNum === keyResult.completeNum ? '' : changeOf(keyResult.completeNum, completeNum, keyResult.unit)
  const id = crypto.randomUUID()
  const now: Partial<KeyResult> = {
    completeNum,
    updatedAt: Date.now(),
    ...(confidence !== undefined && { confidence }),
  }
  Object.assign(keyResult, now)
  earlier.unshift({ id, targetId: target.id, keyResultId, byId: me.id, time: Date.now(), text, remark })
  attach(world, id, attachs)
  saved(call, target, {
    action: '更新进度',
    title: `更新了关键结果「${plain(keyResult.name)}」`,
    content: [{ remark: text }],
  })
}
