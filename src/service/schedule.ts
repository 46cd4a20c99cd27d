// Reckons when the sign-in's token must be renewed. An answer of the service says how much time is left, and that time
// counts from the answer on. So the phone's clock and zone may be wrong.
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { useSession } from './session'
import { readValues, ZONE } from './values'

const META = 'quor_app_token_refresh_meta'

/** Moments by the service's clock. */
export interface Schedule {
  refreshBeforeAt?: string
  expireAt?: string
  serverTime?: string
}
interface Meta extends Schedule {
  token: string
  /** When the answer came, by the phone's clock. */
  heardAt: number
}
/**
 * When the answer came, by `performance.now()`. Nobody can set that clock, but it stops while the phone sleeps and is
 * set back to 0 when the app starts.
 */
let heard = Number.POSITIVE_INFINITY

export function keepSchedule({ refreshBeforeAt, expireAt, serverTime }: Schedule) {
  heard = performance.now()
  const meta: Meta = { token: useSession().token, refreshBeforeAt, expireAt, serverTime, heardAt: Date.now() }
  readValues(meta)
  setStorage(META, meta)
}
export const forgetSchedule = () => removeStorage(META)

/** Reads a moment. Without a zone it is in the company's time. */
function readTime(text: string) {
  if (/(Z|[+-]\d\d:?\d\d)$/i.test(text)) return Date.parse(text)
  const [year = Number.NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (text.match(/\d+/g) ?? []).map(
    Number,
  )
  return Date.UTC(year, month - 1, day, hour, minute, second) - ZONE
}

/** Returns the milliseconds until the token must be renewed, or undefined if the service hasn't said yet. */
export function timeLeft(): number | undefined {
  const { token, refreshBeforeAt = '', serverTime, heardAt = 0 } = getStorage<Meta>(META) ?? {}
  if (token !== useSession().token) return
  if (!heardAt || Date.now() < heardAt) return 0 // the phone's clock was set back: nobody knows how old the answer is
  const given = readTime(refreshBeforeAt) - (serverTime ? readTime(serverTime) : heardAt)
  const left = given - Math.max(Date.now() - heardAt, performance.now() - heard)
  return Number.isNaN(left) ? Number.POSITIVE_INFINITY : left
}
