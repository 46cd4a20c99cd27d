// What a member holds goes to colleagues when the member leaves, and so does whatever reaches him or her later.
import type { Call } from '../answer'
import type { Unfinished } from '../area'
import { isFollowed, note, plain, tellChange } from '../changes'
import { nobody, type Person } from '../company'
import { type MessageKind, notify } from '../messages'
import { atWork, nameOf, superiorOf } from '../people'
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

/** Whoever was named, or else the superior. */
function successorOf(world: World, { id }: Person, { kind, except = [] }: Unfinished) {
  const chosen = kind && receivers(world).get(id)?.[KINDS.indexOf(kind)]
  const isPresent = atWork(world).some((one) => one.id === chosen && one.id !== id && !except.includes(one.id))
  return isPresent ? chosen : superiorOf(world, id, except)
}

/** Gives what this person still holds to others, and tells them. */
export function handOver(by: Pick<Call, 'world' | 'me'>, person: Person, held = unfinishedOf(by.world, person)) {
  const { world } = by
  const why = person.status === 2 ? '已冻结' : '离职'
  const told = new Set<string>()
  for (const one of held) {
    const successorId = successorOf(world, person, one)
    if (!successorId) {
      one.pass?.()
      continue
    }
    one.give(successorId)
    const { about, id, title, operator } = one
    if (told.has(id + successorId)) continue
    told.add(id + successorId)
    note(by, id, { action: '移交', title: `${plain(person.name)}${why}，移交给了${plain(nameOf(world, successorId))}` })
    const module = about === 'notePackage' ? 'package' : about
    if (isFollowed(module)) tellChange(by, module, id)
    const text = `${why}，将「${plain(title)}」移交给了您`
    notify(world, [successorId], { about, id, text, from: person.name, operator })
  }
}
/** What was only for somebody who has left ends, the rest goes to others. */
export function settle(by: Pick<Call, 'world' | 'me'>, person: Person) {
  for (const end of shared('ends')) end(by.world, person)
  handOver(by, person)
}
/** What always waits for somebody. Of other records, parts may be nobody's. */
const DECIDED: MessageKind[] = ['application', 'leave', 'identity', 'platform', 'report']
/** What somebody applies for who is alone passes at once; what he writes or reviews finds its reader when there is one. */
export function findApprovers(world: World) {
  if (world.hasSamples) return // the demo company was never that small
  for (const { about, id, title, except, operator, give, pass } of unfinishedOf(world, nobody)) {
    const approverId = DECIDED.includes(about) && superiorOf(world, '', except)
    if (!approverId) {
      pass?.()
      continue
    }
    give(approverId)
    const from = nameOf(world, except?.[0])
    notify(world, [approverId], { about, id, text: `请您处理「${plain(title)}」`, from, operator })
  }
}
/** Lets nothing lie with those who have left, or with nobody. */
export function settleAll(world: World) {
  findApprovers(world)
  for (const me of world.people) if (me.status === -1) settle({ world, me }, me)
}
