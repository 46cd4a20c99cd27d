// What people think of a standard, of either kind, and say about it.
import { chance } from './chance'
import { idOf, people } from './company'
import { lately } from './time'
import { kept, type World } from './world'

interface Opinion {
  fans: string[]
  foes: string[]
  /** For whom it is pinned, or no longer, unlike for everybody else. */
  turned: string[]
  views: number
  /** Earliest first. */
  comments: { userId: string; text: string; time: number }[]
}

const COMMENTS: [from: string, when: number, text: string][] = [
  ['李思涵', 3.1, '节假日远程处理线上故障算不算？'],
  ['潘悦', 3.0, '算的，请在申请里写明处理的时间段，并附上值班记录。'],
]

const opinions = kept('opinions', () => new Map<string, Opinion>())
/** The samples begin with some opinions; the first user has none yet. */
function sample(id: string): Opinion {
  const number = Number(id.replace(/\D+/g, ''))
  const some = (share: number, turn: number) =>
    people.filter((_, at) => at && chance(number, at, turn) < share).map((one) => one.id)
  const fans = some(0.15, 0)
  const comments = COMMENTS.map(([from, when, text]) => ({ userId: idOf(from), time: lately(when), text }))
  return {
    fans,
    foes: some(0.04, 1).filter((one) => !fans.includes(one)),
    turned: [],
    views: 20 + Math.floor(300 * chance(number)),
    comments: id === 'standard-1' ? comments : [],
  }
}

export function opinionOf(world: World, id: string) {
  const none = { fans: [], foes: [], turned: [], views: 0, comments: [] }
  const found = opinions(world).get(id) ?? (world.hasSamples ? sample(id) : none)
  opinions(world).set(id, found)
  return found
}
