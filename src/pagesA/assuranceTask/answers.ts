import { watch } from 'vue'
import type { AssuranceText } from '@/api/assuranceText'
import { telling, useAnswer } from '@/common/answer'
import { onReturn } from '@/common/onReturn'
import { cover, toast } from '@/platform/dialogs'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'
import { clientConfig, text } from './texts'

/** What a duty page shows of one question, brought up to date whenever the user returns. `<answer-part>` draws it. */
export function useDutyAnswer<T, Row, Shown>(
  ask: () => Promise<Envelope<T, Row>>,
  read: (answer: Envelope<T, Row>) => Shown,
  /** Says that there was no answer. */
  lost: AssuranceText,
) {
  const answer = useAnswer(() => answerOf(ask(), text(lost)), read)
  answer.load()
  onReturn(answer.load)
  /** For another question: what is shown doesn't answer it. */
  function restart() {
    answer.shown.value = undefined
    return answer.load()
  }
  // Where the texts were missing as well, one tap brings both.
  watch(clientConfig, () => answer.shown.value === null && restart())
  return { ...answer, restart }
}

/** A record that the service refuses isn't there: the page says so, and stays. */
export async function orNone<T>(asked: Promise<Envelope<T>>): Promise<Envelope<T | null>> {
  const answer = await asked
  if (answer.statusCode <= 100) return answer
  toast(answer.msg)
  return { ...answer, statusCode: 100, data: null }
}

/** Takes a step and tells the outcome, where the service has no words for it in these. Promises whether it was taken. */
export async function takeStep(asked: Promise<Envelope>, done: string, lost: string, during?: string) {
  const { statusCode, msg } = await cover(telling(outcomeOf(asked, lost), done, lost), during)
  toast(msg)
  return statusCode === 100
}
