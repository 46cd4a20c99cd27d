import { ref, shallowRef } from 'vue'
import { toastFailedLoad } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'
import { answerTo } from './ahead'

/** Fills in `msg` if the service gives none: `done` after a success, otherwise `failed`. */
export async function telling<T, Row = never>(asked: Promise<Envelope<T, Row>>, done: string, failed = '操作失败') {
  const answer = await answerOf(asked)
  return { ...answer, msg: answer.msg || (answer.statusCode === 100 ? done : failed) }
}
/** The status code of `missing`: there is nothing to show, and the page closes. No code of the service is that high. */
export const MISSING = 1e6
/** Stands in for the service's answer if a record can't even be asked for, or has gone. */
export const missing = async <T>(msg: string) =>
  ({ statusCode: MISSING, msg, data: null, rows: [] }) as unknown as Envelope<T>

/**
 * Loads what a part of a page shows, for `<answer-part>`. `shown` is undefined until the first answer has come, and
 * null if there is none: the user can then load again. If a later load fails, `shown` stays. An older load is ignored.
 */
export function useAnswer<T, Row, Shown>(
  ask: () => Promise<Envelope<T, Row>>,
  read: (answer: Envelope<T, Row>) => Shown,
  /** Tells the user that a load has failed. By default only while an older answer is shown. */
  tell = ({ msg }: Envelope<T, Row>, isShown: boolean) => {
    if (isShown) toastFailedLoad(msg || '加载失败')
  },
) {
  const shown = shallowRef<Shown | null>()
  /** Why the last load failed; empty if it went well. */
  const failure = ref('')
  let turn = 0

  async function load() {
    const mine = ++turn
    if (shown.value === null) shown.value = undefined
    const coming = answerTo(ask)
    const answer = coming instanceof Promise ? await coming : coming
    if (mine !== turn) return
    failure.value = answer.statusCode === 100 ? '' : answer.msg || '加载失败'
    if (!failure.value) shown.value = read(answer)
    else {
      tell(answer, !!shown.value)
      shown.value ??= null
    }
  }
  return { shown, failure, load }
}
