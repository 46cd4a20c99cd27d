import { ref } from 'vue'
import { toast } from '@/platform/dialogs'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/**
 * The one way to send a form. A second tap does nothing while the first is under way, `after` included; a refusal is
 * told to the user, and whatever happens, what was typed stays and can be sent again. So it does where nobody knows
 * whether it has arrived: `why` says so.
 */
export function useSubmit({
  accepted = [100],
  offline = '网络错误',
  /** Nothing comes of it but the answer, as of a sign-in: without one it has failed. */
  changesNothing = false,
  /** Tells the user why not; by default in one line. */
  refused = (why: string, _: Envelope<unknown, unknown>): unknown => toast(why),
} = {}) {
  const submitting = ref(false)

  async function submit<Answer extends Envelope<unknown, unknown>>(
    send: () => Promise<Answer>,
    after?: (answer: Answer) => unknown,
  ): Promise<boolean> {
    if (submitting.value) return false
    submitting.value = true
    try {
      const answer = await (changesNothing ? answerOf : outcomeOf)(send(), offline)
      if (!accepted.includes(answer.statusCode)) {
        refused(answer.msg || '操作失败，请重试', answer)
        return false
      }
      await after?.(answer)
      return true
    } finally {
      submitting.value = false
    }
  }

  return { submitting, submit }
}

export const wait = (milliseconds: number) => new Promise<void>((done) => setTimeout(done, milliseconds))
