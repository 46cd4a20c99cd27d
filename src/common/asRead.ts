import { showModal } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'
import { compared, wordsOf } from './differences'
import { isSameText, textOf } from './sameText'

/**
 * What the user agrees to, by its label: a field of the record, or a function that gives its text. An empty value isn't
 * compared; if "none" matters, give it words: `({ reason }) => reason || '无'`.
 */
export type Agreed<T> = Record<string, keyof T | ((record: Partial<T>) => unknown)>

/** Answers may leave out a field: that is no difference. */
const isLeftOut = (value: unknown) => value === undefined || value === null || value === ''

/** Compares only the fields that were read. The order of rows doesn't count. */
function isStill(read: unknown, now: unknown): boolean {
  if (isLeftOut(read) || isLeftOut(now)) return true
  if (typeof read !== 'object' || read === null) return typeof now !== 'object' && isSameText(read, now)
  if (!Array.isArray(read)) {
    const record = new Map(Object.entries(now ?? {}))
    return Object.entries(read).every(([key, value]) => isStill(value, record.get(key)))
  }
  const rows: unknown[] = Array.isArray(now) ? [...now] : []
  return (
    rows.length === read.length &&
    read.every((row) => {
      const at = rows.findIndex((one) => isStill(row, one))
      return at >= 0 && rows.splice(at, 1)
    })
  )
}

/**
 * Wraps a call that grants money, points or rights, for `post` in a table of operations or for a form's `send`. The
 * service's calls carry no version, so the record is loaded once more. If the agreed values have changed, the user is
 * asked, with both values. If he declines, nothing is sent, and the page loads again; a form may `show` the new values.
 * If the load is refused, the call is made all the same, and the service decides.
 */
export const asRead =
  <T extends object, Answer = null>(
    read: T,
    agreed: Agreed<T>,
    load: () => Promise<Envelope<Partial<T>>>,
    post: () => Promise<Envelope<Answer>>,
    show?: () => unknown,
  ) =>
  async (): Promise<Envelope<Answer>> => {
    const answer = await answerOf(load())
    const refusal = { ...answer, isUnheard: false, isUnsent: true, data: null as Answer, rows: [] }
    if (answer.statusCode < 100) return refusal
    if (answer.statusCode > 100) return post()
    const news = Object.entries(agreed).flatMap(([label, what]) => {
      const [before, now] = [read, answer.data ?? {}].map((one: Partial<T>) =>
        typeof what === 'function' ? what(one) : one[what],
      )
      if (isStill(before, now)) return []
      const [old, present] = [before, now].map((value) => textOf(wordsOf(value, { label }))) as [string, string]
      const values: [string, string][] = [
        ['您看到的', old],
        ['现在', present],
      ]
      return old === present ? '' : compared(label, values)
    })
    // A change that has no short text must be read on the page.
    const isTold = news.every(Boolean)
    const question = { content: ['内容刚刚有变动，仍要继续吗？', ...news].join('\n') }
    if (!news.length || (isTold && (await showModal(question)))) return post()
    await show?.()
    return { ...refusal, statusCode: 101, msg: '内容刚刚有变动，请核对后再操作' }
  }
