// What people do with evaluations.
import { type Call, find, ok, refuse, stop } from '../answer'
import { tellChange } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { atWork, atWorkSince, nameOf, need, staffOf } from '../people'
import type { World } from '../world'
import { evaluations, HEAD, involved, judgeOf, judgesOf, LEADER, nextOf, SELF, turnOf, waitsFor } from './evaluation'
import type { Evaluation } from './record'
import { periodLabel } from './views'

/** The right to start them. */
export const MANAGE = 'Console_Operate_Admin'

/** Everybody below this person, whatever has become of them. */
export const teamOf = (world: World, me: Person) =>
  world.departments
    .filter(({ managerId }) => managerId === me.id)
    .flatMap(({ id }) => staffOf(world, id, atWorkSince(world)))

/** Tells whoever is next, or the member that it is done; the open lists of all who have a part in it follow. */
function passOn({ world, me }: Pick<Call, 'world' | 'me'>, evaluation: Evaluation) {
  // Read from the evaluation as it stands now, so callers must move `at` before they call this. An
  // empty answer means that no step is left, and the message then goes to the member.
  const next = turnOf(evaluation)
  const member = nameOf(world, evaluation.userId)
  const text = next
    ? `${member}${periodLabel(evaluation)}的目标评价需要您评分`
    : `您${periodLabel(evaluation)}的目标评价已完成`
  notify(world, [next || evaluation.userId], { about: 'target', id: evaluation.id, text, from: me, operator: 2 })
  tellChange({ world, me }, 'target', evaluation.id, { to: involved(world, evaluation) })
}

export type Named = { evaluationId: string }
/** One that this person has a part in, or the call ends. */
export function known({ evaluationId }: Named, { world, me }: Call) {
  const evaluation = find(evaluations(world), evaluationId, '该评价不存在或已被删除')
  // Besides the judges, a manager sees the evaluations of the staff below, even where another
  // person judges them. Somebody whose step is skipped gains nothing from that step.
  const sees =
    involved(world, evaluation).includes(me.id) || teamOf(world, me).some(({ id }) => id === evaluation.userId)
  return sees ? evaluation : stop('您没有查看该评价的权限')
}

export function submit(sent: Named & { nodeOrder: string; score: string; comment: string }, call: Call) {
  const evaluation = known(sent, call)
  const order = Number(sent.nodeOrder)
  // An empty score becomes null, not the 0 that `Number('')` would give. Only the head may leave
  // it out; `scoresOf` then falls back on the leader's score, or else on the member's.
  const score = sent.score === '' ? null : Number(sent.score)
  // Catches a page that is out of date: the step must still be the one due, and due from this
  // person.
  if (evaluation.at !== order || !waitsFor(call.me)(evaluation)) return refuse('该节点已处理，请刷新后查看')
  if (score === null && order !== HEAD) return refuse('请先评分')
  // Asked as a negation so that text which isn't a number is refused too: NaN fails both
  // comparisons.
  if (score !== null && !(score >= 0 && score <= 100)) return refuse('评分必须在0-100分之间')
  evaluation.given[order] = { byId: call.me.id, time: Date.now(), score, comment: sent.comment }
  // `nextOf` is worked out before `at` is overwritten. Without a leader's step, a member's own
  // score moves it from 1 to 3; without a head either, to 4.
  Object.assign(evaluation, { at: nextOf(evaluation), returned: '', changedAt: Date.now() })
  passOn(call, evaluation)
  return ok(null, '提交成功')
}

export function sendBack({ reason, ...sent }: Named & { reason: string }, call: Call) {
  const { me } = call
  const evaluation = known(sent, call)
  // Without a leader's step there is nobody to send it back to, and `judgeOf` gives an empty
  // string.
  const mayReturn = evaluation.at === HEAD && waitsFor(me)(evaluation) && judgeOf(evaluation, LEADER)
  if (!mayReturn) return refuse('该评价当前不能退回')
  if (!reason.trim()) return refuse('请填写退回原因')
  // The leader's earlier score stays in `given` until the next `submit` replaces it.
  Object.assign(evaluation, { at: LEADER, returned: reason.trim(), changedAt: Date.now() })
  passOn(call, evaluation)
  return ok(null, '已退回')
}

interface Form {
  startDate: string
  endDate: string
  employeeIds?: string[]
  ignoreEmployeeIds?: string[]
  remark: string
}
export function generate(
  { startDate: from, endDate: to, employeeIds, ignoreEmployeeIds = [], remark }: Form,
  call: Call,
) {
  const { world } = call
  need(call, MANAGE, '暂无发起评价权限')
  if (!from || !to || from > to) return refuse('请选择评价时间范围')
  const all = evaluations(world)
  // Only the very same two days count as a repeat, so a month and the quarter around it can both
  // be evaluated.
  const isKnown = (userId: string) => all.some((one) => one.userId === userId && one.from === from && one.to === to)
  // A list of members decides alone: it can name external people, and `ignoreEmployeeIds` is then
  // not looked at.
  const wanted = atWork(world).filter(({ id, isExternal }) =>
    employeeIds ? employeeIds.includes(id) : !isExternal && !ignoreEmployeeIds.includes(id),
  )
  const added = wanted
    .filter(({ id }) => !isKnown(id))
    .map(({ id: userId }): Evaluation => {
      const id = crypto.randomUUID()
      const judges = judgesOf(world, userId)
      return { id, userId, from, to, remark, at: SELF, judges, given: {}, returned: '', changedAt: Date.now() }
    })
  if (!added.length) return refuse('所选成员在该时间范围内已有评价')
  // They must be in the list before anybody is told, so that whoever follows the message finds
  // them.
  all.unshift(...added)
  for (const one of added) passOn(call, one)
  return ok(null, `已为${added.length}名成员发起评价`)
}
