// Actions that only need a reason. An area that keeps the records themselves takes its lines over from here.
import { area, type Call, ok, refuse, rows } from '../answer'
import { records } from '../world'
import { attach } from './res'

/** What was done to which record and why, latest last. */
export const reasons = records('reasons', () => [] as { path: string; id: string; reason: string; files: string[] }[])

interface Sent {
  id: string
  reason?: string
  content?: string
  attachs?: string[] | string
  attas?: string[]
  atta?: string[]
}

/**
 * Builds the handler for one path, with read deciding how the text is decoded. A reason of nothing
 * but spaces is refused before any file is attached or anything is written down.
 */
const take =
  (path: string, read: (text: string) => string) =>
  ({ id, reason, content, attachs, attas, atta }: Sent, { world }: Call) => {
    const text = read(reason ?? content ?? '')
    if (!text.trim()) return refuse('原因不能为空')
    // The files come under one of three names, and the first one present counts. They are either a
    // list or the same list as JSON text, such as '["a","b"]'.
    const sent = attachs ?? attas ?? atta ?? []
    const files: string[] = typeof sent === 'string' ? JSON.parse(sent) : sent
    attach(world, id, files)
    reasons(world).push({ path, id, reason: text, files })
    return ok()
  }

/**
 * A path belongs here if its text arrives plain. Decoding plain text would throw on a lone percent
 * sign, as in '100%'.
 */
const AS_TYPED = ['/task/planTask/noPass', '/task/autoTask/overrule', '/score/apply/editTip']
const ENCODED = [
  '/report/appeal',
  '/report/rejectWork',
  '/report/editTip',
  '/score/apply/rebut',
  '/score/apply/complain',
  '/score/apply/force',
  '/score/apply/repeat',
  '/score/score/BaseTypeAuthRebut',
  '/user/nonWorking/overrule',
]

export default area({
  ...Object.fromEntries(AS_TYPED.map((path) => [path, take(path, String)])),
  ...Object.fromEntries(ENCODED.map((path) => [path, take(path, decodeURIComponent)])),
  '/task/taskInfo/confirmReject': () => ok(),
  '/demo/reasons': (_, { world }) => rows(reasons(world)),
})
