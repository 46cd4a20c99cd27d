// What a member holds goes to colleagues when the member leaves, and so does whatever reaches him or her later.
import type { Call } from '../answer'
import type { Unfinished } from '../area'
import { isFollowed, note, plain, tellChange } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { atWork, superiorsOf } from '../people'
import { shared } from '../shares'
import { kept, type World } from '../world'

const KINDS = ['toDo', 'toCheck', 'note'] as const
/** Whom those who have left had named, for each of these kinds. */
export const receivers = kept('receivers', () => new Map<string, string[]>())

export const unfinishedOf = (world: World, person: Person) => shared('unfinished').flatMap((ask) => ask(world, person))
/** Of one kind, as the leaver's own lists show it: each record once. */
export function heldAs(world: World, person: Person, kind: Unfinished['kind']) {
  const own = unfinishedOf(world, person).filter((one) => one.kind === kind)
  const rows = own.map(({ id, title, priority = 3, type = 0 }) => ({ id, title, priority, type }))
  return [...new Map(rows.map((row) => [row.id, row])).values()]
}

/** Whoever was named, or the nearest superior, or else an administrator. */
export function successorOf(world: World, person: Person, { kind, except = [] }: Partial<Unfinished> = {}) {
  const present = atWork(world).filter(({ id }) => id !== person.id && !except.includes(id))
  const chosen = kind && receivers(world).get(person.id)?.[KINDS.indexOf(kind)]
  const wanted = [chosen, ...superiorsOf(world, person)]
  const [first] = wanted.flatMap((id) => present.find((one) => one.id === id) ?? [])
  return first ?? present.find(({ roleIds }) => roleIds.includes('role-admin')) ?? present[0]
}

/** Gives everything that this person still holds to others, and tells them. */
export function handOver(by: Pick<Call, 'world' | 'me'>, person: Person) {
  const { world } = by
  const told = new Set<string>()
  for (const one of unfinishedOf(world, person)) {
    const successor = successorOf(world, person, one)
    if (!successor) continue
    one.give(successor.id)
    const { about, id, title, operator } = one
    if (told.has(id + successor.id)) continue
    told.add(id + successor.id)
    note(by, id, { action: '移交', title: `${plain(person.name)}离职，移交给了${plain(successor.name)}` })
    const module = about === 'notePackage' ? 'package' : about
    if (isFollowed(module)) tellChange(by, module, id)
    notify(world, [successor.id], {
      about,
      id,
      text: `离职，将「${plain(title)}」移交给了您`,
      from: person.name,
      operator,
    })
  }
}
/** Lets nothing lie with those who have left. */
export function handOverAll(world: World) {
  for (const me of world.people) if (me.status === -1) handOver({ world, me }, me)
}
