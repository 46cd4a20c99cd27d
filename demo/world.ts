import {
  type Account,
  association,
  type Company,
  company,
  type Department,
  departments,
  type Person,
  people,
} from './company'
import { HOUR } from './time'

/** One company: its people and everything else that the service knows of it. */
export interface World {
  host: Host
  company: Company
  departments: Department[]
  people: Person[]
  /** What each area keeps, made on first use. */
  kept: Map<string, unknown>
  /** Only the demo company begins with records. */
  hasSamples: boolean
}

/** Somebody's phone, in the company that was chosen on it. */
export interface SignIn {
  userId: string
  companyId: string
}

/** What companies share. Every browser has a host of its own, so that nobody's changes disturb another's. */
export interface Host {
  name: string
  accounts: Account[]
  /** Who is signed in with which token. */
  tokens: Map<string, SignIn>
  /** The open live connections. */
  listeners: Set<{ userId: string; send: (message: object) => void }>
  /** The demo company first. */
  worlds: World[]
  /** When the demo began, when time last passed in it, and when somebody last asked. */
  since: number
  ticked: number
  usedAt: number
}

/** Where those are who have no company yet. */
const LOBBY: Company = { id: '00000000-0000-0000-0000-000000000000', name: '', shortName: '', eId: '' }
export const isLobby = ({ company }: World) => company.id === LOBBY.id

export function addWorld(host: Host, given: Pick<World, 'company' | 'departments' | 'people'>, hasSamples = false) {
  const world = { host, ...given, kept: new Map(), hasSamples }
  host.worlds.push(world)
  return world
}

function newHost(name: string): Host {
  const staff = structuredClone(people)
  const host: Host = {
    name,
    accounts: staff.map(({ account }) => account),
    tokens: new Map(),
    listeners: new Set(),
    worlds: [],
    since: Date.now(),
    ticked: 0,
    usedAt: 0,
  }
  addWorld(host, { company: { ...company }, departments: structuredClone(departments), people: staff }, true)
  const management = staff.filter(({ departmentIds }) => departmentIds.includes(departments[1]!.id))
  const other = foundCompany(host, { ...association }, management[0]!.id)
  other.people = management.map((person) => ({ ...person, departmentIds: [1] }))
  addWorld(host, { company: { ...LOBBY }, departments: [], people: [] })
  return host
}

/** A new company begins with nobody and nothing. */
export const foundCompany = (host: Host, founded: Company, managerId: string) =>
  addWorld(host, {
    company: founded,
    departments: [{ id: 1, name: founded.name, parentId: 0, managerId }],
    people: [],
  })

// Kept outside the module, so that a change of the service's code while it runs loses nobody's records.
const keptHosts = globalThis as { demoHosts?: Map<string, Host> }
keptHosts.demoHosts ??= new Map()
const hosts = keptHosts.demoHosts

/** All that are looked at. */
export const liveHosts = () => [...hosts.values()].filter(({ listeners }) => listeners.size)
export function getHost(name: string): Host {
  const host = hosts.get(name) ?? newHost(name)
  host.usedAt = Date.now()
  hosts.set(name, host)
  return host
}
/** Each browser's takes some megabytes for as long as it is kept, and each browser test leaves one behind. */
const KEPT = { time: 3 * HOUR, count: 100 }
export function forgetUnused() {
  const unused = [...hosts.values()].filter(({ listeners }) => !listeners.size).sort((a, b) => b.usedAt - a.usedAt)
  for (const [at, { name, usedAt }] of unused.entries())
    if (at >= KEPT.count || Date.now() - usedAt > KEPT.time) hosts.delete(name)
}
/** The demo company. */
export const getWorld = (name: string) => getHost(name).worlds[0]!

/** Declares what an area keeps for each company: `const desks = kept('desks', () => new Map())`, then `desks(world)`. */
export const kept =
  <T>(name: string, start: (world: World) => T) =>
  (world: World): T => {
    if (!world.kept.has(name)) world.kept.set(name, start(world))
    return world.kept.get(name) as T
  }

/** The same for what belongs to no single company. */
export function keptByHost<T>(name: string, start: () => T) {
  const own = kept(name, start)
  return ({ host }: World) => own(host.worlds[0]!)
}

/** Declares a list of records, with samples for the demo company: `const labels = records('labels', () => [...])`. */
export const records = <T>(name: string, samples: (world: World) => T[] = () => []) =>
  kept(name, (world) => (world.hasSamples ? samples(world) : []))

const counters = kept('counters', () => new Map<string, number>())
/** The next number of a kind, after `last` at first. It never comes again, whatever is deleted. */
export function nextNumber(world: World, kind: string, last = 0) {
  const number = (counters(world).get(kind) ?? last) + 1
  counters(world).set(kind, number)
  return number
}

/** Calls a method of the live connections of these people, or of everybody in the company. */
export function tell(
  { host, people }: World,
  target: 'updatebusinessdata' | 'sendtasknotice',
  argument: object,
  userIds = people.map(({ id }) => id),
) {
  for (const listener of host.listeners)
    if (userIds.includes(listener.userId)) listener.send({ type: 1, target, arguments: [argument] })
}
