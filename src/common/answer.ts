import { ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'
import { answerTo } from './ahead'

/** Gives an answer the app's own words where the service has none. */
export async function telling<T, Row = never>(asked: Promise<Envelope<T, Row>>, done: string, failed = '操作失败') {
  const answer = await answerOf(asked)
  return { ...answer, msg: answer.msg || (answer.statusCode === 100 ? done : failed) }
}
/** Above all codes of the service: the app itself has found that there is nothing to show, and the page closes. */
export const MISSING = 1e6
/** In place of a record that the page was opened without. */
export const missing = async <T>(msg: string) =>
  ({ statusCode: MISSING, msg, data: null, rows: [] }) as unknown as Envelope<T>

/**
 * What a page shows of one question to the service: undefined until it has come, and null where it couldn't be had: offer
 * to load again. What is shown stays until there is something newer. The latest question counts. `<answer-part>` draws it.
 */
export function useAnswer<T, Row, Shown>(
  ask: () => Promise<Envelope<T, Row>>,
  read: (answer: Envelope<T, Row>) => Shown,
  /** Says that a load has failed; by default where the page goes on showing what it had. */
  tell = ({ msg }: Envelope<T, Row>, isShown: boolean) => {
    if (isShown) toast(msg || '加载失败')
  },
) {
  const shown = shallowRef<Shown | null>()
  /** Why there is nothing, or nothing newer. */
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
