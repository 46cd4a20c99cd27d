// Writes an answer as its script says, whether somebody reads along or not.
import type { Call } from '../answer'
import { propose } from './cards'
import type { Script } from './script'
import { end, type Job, log, say, setPart, type Talk } from './talk'

const PAUSE = 30
/** However long a text is, it takes no more than so many pauses. */
const PIECES = 240
const wait = (time = PAUSE) => new Promise((done) => setTimeout(done, time))
const isStopped = ({ status }: Job) => status === -2

function* piecesOf(text: string) {
  const length = Math.max(4, Math.ceil(text.length / PIECES))
  for (let at = 0; at < text.length; at += length) yield text.slice(at, at + length)
}

export async function write(call: Call, talk: Talk, job: Job, script: Script) {
  job.status = 1
  say(talk, job, 'intent.started')
  for (const piece of piecesOf(script.reasoning ?? '')) {
    job.reasoning += piece
    await wait()
  }
  for (const summary of script.steps ?? []) {
    say(talk, job, 'loop.iteration', { summary })
    log(talk, job, 'loop.iteration', { summary })
    await wait(300)
  }
  let written = 0
  for (const textDelta of piecesOf(script.text)) {
    if (isStopped(job)) return
    job.answer += textDelta
    say(talk, job, 'part.delta', { payload: { textDelta } })
    // Who doesn't read the stream finds the text in the log.
    if (++written % 40 === 0) noteAnswer(talk, job)
    if (script.breaks && written === 20) for (const read of job.readers) read(null)
    await wait()
  }
  if (isStopped(job)) return
  noteAnswer(talk, job)
  if (script.blocks?.length)
    setPart(talk, job, { partId: `visual_${job.requestId}`, type: 'visualization', blocks: script.blocks })
  if (script.proposal) propose(call, talk, job, script.proposal)
  if (script.error) return end(talk, job, -1, script.error)
  end(talk, job, script.proposal ? 3 : 2)
}

const noteAnswer = (talk: Talk, job: Job) =>
  setPart(talk, job, { partId: `answer_${job.requestId}`, type: 'markdown', text: job.answer })
