import { type Call, find, ok, refuse, remove } from '../answer'
import { plain } from '../changes'
import { attach } from '../files'
import { notify } from '../messages'
import { nameOf } from '../people'
import { givePoints } from '../points'
import type { World } from '../world'
import { type Application, counts } from './samples'
import { mayTake, STEPS, type Step } from './steps'
import { actionOf, applications, speakerOf, standardOf } from './store'

interface Given {
  id: string
  reason?: string
  attachs?: string[]
}

type By = Pick<Call, 'world' | 'me'>
/** From now on the points stand in the ledger, and those hear of it who were to. */
function settle(one: Application, { world, me }: By) {
  const { id, userId, score, notifiedIds } = one
  const [reason, standard] = [actionOf(world, one), standardOf(world, one)]
  givePoints(world, { userId, score, kind: 'behaviour', reason, recordId: id, standard, byId: one.applicantId })
  const text = `通报：${plain(nameOf(world, userId))} ${score}点「${plain(reason)}」`
  notify(world, notifiedIds, { about: 'application', id, text, from: me })
}

/** One step of an application. Only who it is granted to may take it, and the others concerned hear of it. */
export const take =
  (step: Step) =>
  ({ id, reason = '', attachs = [] }: Given, call: Call) => {
    const { world, me } = call
    const one = find(applications(world), id, '该申请不存在或已被删除')
    if (!mayTake(step, one, me)) return refuse('该申请的状态已变化，请刷新后再试')
    const text = decodeURIComponent(reason).trim()
    if (step.keeps && !text) return refuse('原因不能为空')

    if (step.keeps === 'detail') Object.assign(one, { detail: [one.detail, text].filter(Boolean).join('\n'), tip: '' })
    else if (step.keeps) one[step.keeps] = text
    attach(world, `${id}-reasons`, attachs)
    go(step, one, call)
    return ok(null, `已${step.title}`)
  }

function go(step: Step, one: Application, { world, me }: By) {
  // Whoever has asked for points needn't confirm them.
  one.status = step.to === 1 && one.applicantId === one.userId ? 2 : step.to
  if (step.by === 'examinerId') one.decidedAt = Date.now()
  if (!step.says) remove(applications(world), one)
  else {
    const others = [one.applicantId, one.userId, one.examinerId].filter((other) => other !== me.id)
    const told = `${step.says}「${plain(actionOf(world, one))}」`
    notify(world, others, { about: 'application', id: one.id, text: told, from: speakerOf(one, me) })
  }
  if (counts(one)) settle(one, { world, me })
}
/** Whom it is about is alone: nobody else is there to decide, or to answer an appeal. */
export function passAlone(world: World, one: Application) {
  const me = world.people.find(({ id }) => id === one.userId)
  const step = { 0: STEPS.pass, 3: STEPS.filed }[one.status]
  if (me && step) go(step, one, { world, me })
}

/** Whoever gave a reason may put it better: 4 that of a rejection, 5 that of an appeal. */
export function editTip({ id, type, reason = '', attachs = [] }: Given & { type: string }, { world, me }: Call) {
  const one = find(applications(world), id)
  if (one[type === '4' ? 'examinerId' : 'userId'] !== me.id) return refuse('您不能修改该原因')
  if (!reason.trim()) return refuse('原因不能为空')
  one.tip = reason
  attach(world, `${id}-reasons`, attachs)
  return ok(null, '修改成功')
}
