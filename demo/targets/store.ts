import { find } from '../answer'
import { records, type World } from '../world'
import { pastTargets, sampleTargets } from './samples'

/** Latest first. */
export const targets = records('targets', () => [...sampleTargets(), ...pastTargets()])

export const findTarget = (world: World, id: unknown) => find(targets(world), id, '该目标已被删除')

/** Those that stand below a target. */
export const childrenOf = (world: World, targetId: string) =>
  targets(world).filter(({ alignId }) => alignId === targetId)
/** A target with all above it: what it would be a circle to put below it. */
export function lineOf(world: World, targetId: string, seen: string[] = []): string[] {
  const target = targets(world).find(({ id }) => id === targetId)
  return !target || seen.includes(targetId) ? seen : lineOf(world, target.alignId, [...seen, targetId])
}
