// When the sign-in's token is due: once as much time has passed since an answer as that gives it, whatever clock and zone
// the phone is set to.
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
/** The same by a clock that nobody can set. It rests while the phone sleeps, and begins anew with the app. */
let heard = Number.POSITIVE_INFINITY

export function keepSchedule({ refreshBeforeAt, expireAt, serverTime }: Schedule) {
  heard = performance.now()
  const meta: Meta = { token: useSession().token, refreshBeforeAt, expireAt, serverTime, heardAt: Date.now() }
  readValues(meta)
  setStorage(META, meta)
}
export const forgetSchedule = () => removeStorage(META)

/** A text that names no zone is in the company's time. */
function readTime(text: string) {
  if (/(Z|[+-]\d\d:?\d\d)$/i.test(text)) return Date.parse(text)
  const [year = Number.NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (text.match(/\d+/g) ?? []).map(
    Number,
  )
  return Date.UTC(year, month - 1, day, hour, minute, second) - ZONE
}

/** The milliseconds until the present token is due, or nothing where the service has yet to say when. */
export function timeLeft(): number | undefined {
  const { token, refreshBeforeAt = '', serverTime, heardAt = 0 } = getStorage<Meta>(META) ?? {}
  if (token !== useSession().token) return
  if (!heardAt || Date.now() < heardAt) return 0 // the clock was set back: nobody knows how long ago that was
  const given = readTime(refreshBeforeAt) - (serverTime ? readTime(serverTime) : heardAt)
  const left = given - Math.max(Date.now() - heardAt, performance.now() - heard)
  return Number.isNaN(left) ? Number.POSITIVE_INFINITY : left
}
