// Takes an inspection from state to state.
import type { InspectionReason } from '../../src/api/equipmentInspection'
import { type Call, ok, refuse } from '../answer'
import { note, plain } from '../changes'
import { attach } from '../files'
import { notify } from '../messages'
import { isProblem } from './levels'
import { type Inspection, Status } from './record'
import { award } from './scores'
import { mayTake, personIn, STATES, STEPS } from './steps'
import { inspectionFor, isAudited } from './store'

export interface Said {
  id: string
  reason?: string
  attachs?: string[]
}

const turnOf = (one: Inspection) => {
  const part = STATES[one.status]?.[1]
  return part && personIn(one, part)
}
/**
 * Those who have a part in it hear of a step, and whose turn it is, or was until then; who has audited a fault, that it is
 * repaired.
 */
export function tellOthers({ world, me }: Pick<Call, 'world' | 'me'>, one: Inspection, did: string, before?: string) {
  const waited = turnOf(one)
  const isRepaired = one.status === Status.finished && isProblem(one)
  const audited = isRepaired && isAudited(world, one) && personIn(one, 'auditor')
  const to = [one.executorId, one.superintendentId, ...[waited, before, audited].flatMap((id) => id || [])]
  for (const id of new Set(to)) {
    const text = `${did}「${plain(one.title)}」${id === waited ? '，等待您处理' : ''}`
    notify(world, [id], { about: 'inspectionTask', id: one.id, text, from: me })
  }
}

/** What a step says and attaches, kept under an id of its own: the step may be taken again. */
export function write({ world }: Pick<Call, 'world'>, one: Inspection, text: string, attachs: string[] = []) {
  const filesId = `${one.id} ${crypto.randomUUID()}`
  attach(world, filesId, attachs)
  return { text, filesId }
}

/** A new inspection of the same: what was reported counts no longer. */
function startAgain(one: Inspection) {
  Object.assign(one, { level: 0, report: undefined, submittedAt: undefined })
  for (const item of one.items) delete item.pass
}

export function arrive(one: Inspection, status: number, reason?: Inspection['reason']) {
  Object.assign(one, { status, reason, changedAt: Date.now() })
  if (status === Status.running) startAgain(one)
}

function keptReason({ reason }: Inspection, name?: InspectionReason) {
  return name && reason ? { ...reason, name } : undefined
}

const taking =
  ({ writes, keeps, renews, to, did, ...step }: (typeof STEPS)[string]) =>
  ({ id, reason = '', attachs }: Said, call: Call) => {
    const one = inspectionFor(call, id)
    if (!mayTake(one, call.me, step)) return refuse('当前任务状态已变更，请刷新后重试')
    const text = decodeURIComponent(reason).trim()
    if (text.length > 500) return refuse('备注不能超过500字')
    const written = writes && { ...write(call, one, text, attachs), name: writes }
    const before = turnOf(one)
    const accepts = one.status === Status.toConfirm && step.path === 'confirmResult'
    arrive(one, typeof to === 'number' ? to : to(one), written ?? keptReason(one, keeps))
    if (renews) one.endAt = Math.max(one.endAt, Date.now() + one.endAt - one.time)
    const said = written && (text || attachs?.length)
    const content = said ? [{ editType: 1, remark: plain(text) }] : undefined
    note(call, id, { action: step.title, title: did, type: said ? 3 : 1, content, stepId: written?.filesId })
    tellOthers(call, one, did, before)
    if (accepts) {
      one.acceptedAt = Date.now()
      award(call.world, one, 'accepted')
    }
    return ok(null, '操作成功')
  }

/** All endpoints but the one that takes an inspection's results. */
export const moves = Object.fromEntries(
  Object.values(STEPS)
    .filter(({ path }) => path !== 'submit')
    .map((step) => [`/equipmentInspection/task/${step.path}`, taking(step)]),
)
