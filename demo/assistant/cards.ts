// What the assistant has proposed, and what becomes of it. It happens only when its user agrees.
import type { CallResult } from '../../src/api/chatParts'
import type { Call } from '../answer'
import { DAY } from '../time'
import { kept } from '../world'
import type { Proposal } from './script'
import { end, type Job, log, setPart, type Talk } from './talk'

interface Pending extends Proposal {
  talk: Talk
  job: Job
  expiresAt: number
}
const TIME = DAY / 48
/** What waits for its user, by the card's token. */
export const pending = kept('assistantProposals', () => new Map<string, Pending>())

/** Shows the card. Another one that still waits in the conversation gives way to it. */
export function propose({ world }: Call, talk: Talk, job: Job, { card, run }: Proposal) {
  for (const [token, one] of pending(world)) if (one.talk === talk) settle(world, token, 'superseded')
  const token = crypto.randomUUID()
  const expiresAt = Date.now() + TIME
  pending(world).set(token, { card, run, talk, job, expiresAt })
  const expireTime = new Date(expiresAt).toISOString()
  setPart(talk, job, { ...card, partId: `approval_${token}`, token, status: 'pending', expireTime })
}

function mark({ talk, job }: Pending, token: string, status: string, results?: CallResult[]) {
  job.parts = job.parts.map((part) => (part.token === token ? { ...part, status } : part))
  if (results)
    job.parts = [...job.parts, { partId: `result_${token}`, type: 'operation_result', token, status, results }]
  log(talk, job, results ? 'approval.resolved' : 'approval.status', { token, status, results })
}
/** The service carries it out on its own time. */
export function accept(call: Call, token: string, one: Pending) {
  mark(one, token, 'confirmed')
  setTimeout(() => {
    if (pending(call.world).get(token) !== one) return
    const results = one.run(call)
    const isDone = results.some(({ status }) => status === 'success')
    settle(call.world, token, one.card.type !== 'plan_card' ? 'confirmed' : isDone ? 'created' : 'failed', results)
  }, 500)
}
/** Says what has become of a card, and lets its answer end. */
export function settle(world: Call['world'], token: string, status: string, results?: CallResult[]) {
  const one = pending(world).get(token)
  if (!one) return
  pending(world).delete(token)
  mark(one, token, status, results)
  if (one.job.status === 3) end(one.talk, one.job, 2)
}
