// How somebody has reached the targets of a period: scored by the member, then the leader, and last by the head.
import type { Person } from '../company'
import { personOf, superiorOf } from '../people'
import { records, type World } from '../world'
import type { Evaluation } from './record'
import { evaluationSamples } from './samples'

export const [SELF, LEADER, HEAD, DONE] = [1, 2, 3, 4]
export const STEPS = ['员工自评', '主管评分', '最终确认']

export const evaluations = records('evaluations', (world): Evaluation[] =>
  evaluationSamples().map((one) => ({ ...one, judges: judgesOf(world, one.userId) })),
)

/** Whose turn each step is, settled as the evaluation begins. */
export function judgesOf(world: Pick<World, 'people' | 'departments'>, userId: string): Evaluation['judges'] {
  const head = world.departments[0]?.managerId ?? ''
  const leader = superiorOf(world, userId)
  return { [SELF]: userId, [LEADER]: leader === head ? '' : leader, [HEAD]: head === userId ? '' : head }
}
/** Nobody where the step is left out: each judges once. */
export const judgeOf = ({ judges }: Evaluation, order: number) =>
  (order === HEAD && judges[HEAD] === judges[LEADER] ? '' : judges[order]) ?? ''
export const turnOf = (evaluation: Evaluation) => (evaluation.at < DONE ? judgeOf(evaluation, evaluation.at) : '')
export const waitsFor = (me: Person) => (evaluation: Evaluation) => turnOf(evaluation) === me.id

/** The next step that somebody takes. */
export const nextOf = (evaluation: Evaluation) =>
  [LEADER, HEAD].find((order) => order > evaluation.at && judgeOf(evaluation, order)) ?? DONE

export function scoresOf({ at, given }: Evaluation) {
  const [self, leader, head] = [SELF, LEADER, HEAD].map((order) => given[order]?.score ?? null)
  return { selfScore: self!, managerScore: leader!, finalScore: at === DONE ? (head ?? leader ?? self ?? null) : null }
}

/** The colours of the app's codes: 1 blue, 2 and 3 orange, 4 red, 5 green. */
export const STATUSES = ['待员工自评', '待主管评分', '待最终确认', '已退回', '已完成'].map((label, at) => ({
  label,
  value: at + 1,
}))
export const statusOf = ({ at, returned }: Evaluation) => (returned ? 4 : at === DONE ? 5 : at)

/** Those who see it: everybody who has a part in it. */
export const involved = (world: World, evaluation: Evaluation) =>
  [SELF, LEADER, HEAD].map((order) => judgeOf(evaluation, order)).filter((id) => personOf(world, id))
