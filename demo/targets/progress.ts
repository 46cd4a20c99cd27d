// How far targets have come: from the values of their key results, their weights, what others push, and linked work.
import { partDone, progressOf as projectProgressOf } from '../projects/figures'
import { projects, tasksIn } from '../projects/store'
import { tasks } from '../tasks/store'
import type { World } from '../world'
import { targets } from './store'
import type { KeyResult, Target } from './target'

const rounded = (number: number) => Math.round(number * 10000) / 10000
const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
const average = (numbers: number[]) => (numbers.length ? rounded(sum(numbers) / numbers.length) : undefined)

/** A key result with its target, whosever it is. */
export function findKeyResult(world: World, id: string) {
  const target = targets(world).find(({ keyResults }) => keyResults.some((one) => one.id === id))
  const keyResult = target?.keyResults.find((one) => one.id === id)
  return target && keyResult ? { target, keyResult } : undefined
}

/** How much one key result of another target moves this one on. */
function pushBy(
  world: World,
  id: string,
  { keyResultId, completeValue, pushValue }: KeyResult['pushes'][0],
  seen: string[],
) {
  const { target, keyResult: source } = (!seen.includes(keyResultId) && findKeyResult(world, keyResultId)) || {}
  // It lasts as long as the one target serves this key result of the other.
  if (!source || !target?.alignKeyResultIds.includes(id) || completeValue <= 0) return 0
  const reached = source.completeNum + pushedOf(world, source, seen)
  return pushValue * Math.min(1, Math.max(0, reached / completeValue))
}
/** What others push, on top of what people report. Nothing pushes itself, over however many others. */
export const pushedOf = (world: World, { id, pushes }: KeyResult, seen: string[] = []): number =>
  rounded(sum(pushes.map((push) => pushBy(world, id, push, [...seen, id]))))

/** Those that push a key result now, each with the part of it that it makes. */
export const sourcesOf = (world: World, { id, pushes, targetNum }: KeyResult) =>
  pushes.flatMap((push) => {
    const source = findKeyResult(world, push.keyResultId)
    const pushProgress = targetNum ? rounded(pushBy(world, id, push, [id]) / targetNum) : 0
    return source && pushProgress ? [{ pushProgress, targetName: source.target.name, name: source.keyResult.name }] : []
  })

/** From 0 to 1, and beyond what was wanted. */
export function progressOf(world: World, keyResult: KeyResult) {
  const { completeNum, startingValue, targetNum } = keyResult
  const reached = completeNum + pushedOf(world, keyResult)
  const way = targetNum - startingValue
  if (way) return Math.max(0, rounded((reached - startingValue) / way))
  return Number(targetNum ? reached >= targetNum : reached <= 0) // where none is wanted, one is too many
}

/** Key results count by their weights, or all the same while none has any. */
export function keyResultProgressOf(world: World, { keyResults }: Target) {
  const weights = sum(keyResults.map(({ weight }) => weight))
  const all = keyResults.map((one) => progressOf(world, one) * (weights ? one.weight / weights : 1 / keyResults.length))
  return rounded(sum(all))
}

export const tasksFor = (world: World, targetId: string) =>
  tasks(world).filter((one) => one.targetId === targetId && !one.isNote)
export const projectsFor = (world: World, targetId: string) =>
  projects(world).filter((one) => one.targetId === targetId)

/** How much of the work for the target is done; nothing where there is none. */
export const executionOf = (world: World, { id }: Target) =>
  average([
    ...tasksFor(world, id).map(partDone),
    ...projectsFor(world, id).map((one) => projectProgressOf(tasksIn(world, one.id), one)),
  ])
