// What an area of the service is: its answers, and what it adds to pages that show something of every area.
import type { PendingWork, UserRecord } from '../src/api/user'
import type { ConfirmWork } from '../src/api/workbench'
import type { Person } from './company'
import type { MessageKind, Sent } from './message'
import type { World } from './world'

export interface Call {
  /** The company that the user works in now. */
  world: World
  /** Who asks. Before signing in there is nobody: only what is open may be asked then. */
  me: Person
  token: string
  files: File[]
  /** The address that the call has come to, such as http://localhost:5173. */
  origin: string
}

export type Handler = (data: never, call: Call) => unknown
export interface Area {
  handlers: Record<string, Handler>
  shares: Shares
}

export interface Waiting {
  work: PendingWork
  time: number
  /** Somebody else's work, which this person has to judge. */
  isReview: boolean
}

/** What can't go on without this person. */
export interface Unfinished {
  /** The record, as the message to whoever takes it over names and opens it. */
  about: MessageKind
  id: string
  title: string
  /** What else the message must say, so that the app knows which page to open. */
  operator?: number
  /** Makes it the work of this colleague. */
  give: (userId: string) => void
  /** Who can't take it over: nobody judges his own work. */
  except?: string[]
  /** What becomes of it where nobody is left who could decide. */
  pass?: () => void
  /** Goes to one of those whom the leaver names, in place of his superior. */
  kind?: 'toDo' | 'toCheck' | 'note'
  /** How the leaver's own lists show it. */
  priority?: number
  type?: number
}

export interface Shares {
  /** What waits for this person: in the pending work, its counts, the tiles and the badges. */
  pending?: (world: World, me: Person) => Waiting[]
  /** What this person still holds. It goes to colleagues when the person leaves, and whatever comes later too. */
  unfinished?: (world: World, person: Person) => Unfinished[]
  /** Ends what only concerned this person, who has left. */
  ends?: (world: World, person: Person) => void
  /** What the workbench asks this person to acknowledge. */
  questions?: (world: World, me: Person) => (ConfirmWork & { time: number })[]
  /** What people have been told of the sample records. From then on, `notify` tells them. */
  messages?: (world: World) => Sent[]
  /** The numbers on the workbench's tiles, by the tile's name. */
  counts?: (world: World, me: Person) => Record<string, number>
  /** Called every few seconds while somebody looks on, and before each answer: what is due happens. */
  tick?: (world: World) => void
  /** What the user record says of a person. */
  profile?: (world: World, person: Person) => Partial<UserRecord>
}
