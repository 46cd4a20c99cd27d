// For tests: a company of their own, whose people ask the service and read what they are told.
import { formEncode } from '../src/service/form'
import { answerTo } from './areas'
import { readForm } from './form'
import { messagesOf } from './messages'
import { getWorld } from './world'

interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: { id: string }[]
  total: number
}
export function company() {
  const world = getWorld(crypto.randomUUID())
  const personOf = (name: string) => world.people.find((one) => one.name === name)!
  return {
    world,
    ask: <T = null>(name: string, path: string, data: object = {}) => {
      const call = { world, me: personOf(name), token: '', files: [], origin: '' }
      return answerTo(path, readForm(formEncode(data)), call) as Answer<T>
    },
    /** Latest first, without the sender's name. */
    told: (name: string) =>
      messagesOf(world, personOf(name)).map(({ contents }) => contents.replace(/^<b>.*?<\/b> /, '')),
  }
}
