import { type Person, people } from './company'

/** Everything the service knows, once for each browser, so that nobody's changes disturb another's. */
export interface World {
  name: string
  people: Person[]
  /** Who is signed in with which token. */
  tokens: Map<string, string>
  /** The records of each area, made on first use. */
  records: Map<string, unknown>
  /** The open live connections. */
  listeners: Set<{ userId: string; send: (message: object) => void }>
}

// Kept outside the module, so that a change of the service's code while it runs loses nobody's records.
const kept = globalThis as { demoWorlds?: Map<string, World> }
kept.demoWorlds ??= new Map()
const worlds = kept.demoWorlds

export function getWorld(name: string): World {
  let world = worlds.get(name)
  if (!world) {
    world = { name, people: structuredClone(people), tokens: new Map(), records: new Map(), listeners: new Set() }
    worlds.set(name, world)
  }
  return world
}

/** Declares an area's records: `const tasks = records('tasks', () => [...])`, then `tasks(world)`. */
export const records =
  <T>(name: string, seed: (world: World) => T) =>
  (world: World): T => {
    if (!world.records.has(name)) world.records.set(name, seed(world))
    return world.records.get(name) as T
  }

/** Calls a method of the live connections of these people, or of everybody. */
export function tell(
  world: World,
  target: 'updatebusinessdata' | 'sendtasknotice',
  argument: object,
  userIds?: string[],
) {
  for (const listener of world.listeners)
    if (!userIds || userIds.includes(listener.userId)) listener.send({ type: 1, target, arguments: [argument] })
}
