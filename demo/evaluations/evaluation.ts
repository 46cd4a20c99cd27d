// How somebody has reached the targets of a period: scored by the member, then the leader, and last by the head.
import type { Person } from '../company'
import { departmentOf, personOf } from '../people'
import { records, type World } from '../world'
import type { Evaluation } from './record'
import { evaluationSamples } from './samples'

export const [SELF, LEADER, HEAD, DONE] = [1, 2, 3, 4]
export const STEPS = ['员工自评', '主管评分', '最终确认']

export const evaluations = records('evaluations', (): Evaluation[] => evaluationSamples())

const headOf = ({ departments }: World) => departments[0]?.managerId ?? ''
/** Whom the member reports to: the manager of the department or, for one, of that above it. */
function leaderOf(world: World, userId: string) {
  const person = world.people.find(({ id }) => id === userId)
  let department = departmentOf(world, person?.departmentIds[0])
  while (department && (department.managerId === userId || !department.managerId))
    department = departmentOf(world, department.parentId)
  return department?.managerId ?? ''
}

/** Whose turn each step is; nobody's where it is left out: the head judges once, and nobody himself twice. */
export function judgeOf(world: World, { userId, judges = {} }: Evaluation, order: number) {
  if (order === SELF) return userId
  const head = judges[HEAD] ?? headOf(world)
  if (order === HEAD) return head === userId || head === judges[LEADER] ? '' : head
  const successor = judges[LEADER]
  if (successor) return successor
  const leader = leaderOf(world, userId)
  return leader === head ? '' : leader
}
export const turnOf = (world: World, evaluation: Evaluation) =>
  evaluation.at < DONE ? judgeOf(world, evaluation, evaluation.at) : ''
export const waitsFor = (world: World, me: Person) => (evaluation: Evaluation) => turnOf(world, evaluation) === me.id

/** The next step that somebody takes. */
export const nextOf = (world: World, evaluation: Evaluation) =>
  [LEADER, HEAD].find((order) => order > evaluation.at && judgeOf(world, evaluation, order)) ?? DONE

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
  [SELF, LEADER, HEAD].map((order) => judgeOf(world, evaluation, order)).filter((id) => personOf(world, id))
