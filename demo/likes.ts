// Who likes what, by the record that a message tells of.
import { chance } from './chance'
import { people } from './company'
import { messages } from './messages'
import { kept, type World } from './world'

const numberOf = (text: string) => [...text].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 99991, 2)
/** The samples are liked already, each by another share of those who were there, and by whoever is said to like it. */
const likes = kept('likes', (world) => {
  const all = new Map<string, Set<string>>()
  const samples = messages(world).filter(({ id }) => id.startsWith('message-1-'))
  for (const { businessId, category, senderName } of samples) {
    const seed = numberOf(businessId)
    const likesIt = (name: string, at: number) =>
      (category === 9 && name === senderName) || chance(seed, at) < 0.5 * chance(seed)
    const fans = people.filter(({ name }, at) => likesIt(name, at)).map(({ id }) => id)
    all.set(businessId, new Set([...(all.get(businessId) ?? []), ...fans]))
  }
  return all
})

export function fansOf(world: World, recordId: string) {
  const found = likes(world).get(recordId) ?? new Set<string>()
  likes(world).set(recordId, found)
  return found
}
