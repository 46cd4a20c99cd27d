import { sampleNotes } from '../notes/samples'
import { records, type World } from '../world'
import { past } from './past'
import { noteSamples } from './pastChanges'
import { seed } from './seed'
import type { Task } from './task'

export const tasks = records('tasks', (world): Task[] => {
  const samples = [...seed(), ...sampleNotes(), ...past()]
  noteSamples(world, samples)
  return samples
})

export function findTask(world: World, id: string) {
  const all = tasks(world)
  const at = all.findIndex((one) => one.id === id && !one.isNote)
  const task = all[at]
  // Frozen ones belong to all worlds. Whoever takes one up gets a copy to change.
  if (task && Object.isFrozen(task)) all[at] = structuredClone(task)
  return all[at]
}
