import { ref } from 'vue'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/**
 * Sends a form that stays on its page. A second tap does nothing until the first send and its `after` have ended. After
 * a refusal or a lost answer the user reads why, and can send again.
 */
export function useSubmit({
  accepted = [100],
  offline = '网络错误',
  /** The call only asks for something, like a sign-in: without an answer it has simply failed. */
  changesNothing = false,
  /** Tells the user why the call has failed; by default in one line. */
  refused = (why: string, _: Envelope<unknown, unknown>): unknown => toast(why),
} = {}) {
  const submitting = ref(false)

  /** Resolves to whether the call was accepted. */
  async function submit<Answer extends Envelope<unknown, unknown>>(
    send: () => Promise<Answer>,
    after?: (answer: Answer) => unknown,
  ): Promise<boolean> {
    if (submitting.value) return false
    submitting.value = true
    try {
      const answer = await (changesNothing ? answerOf : outcomeOf)(send(), offline)
      if (!accepted.includes(answer.statusCode)) {
        if (answer.isUnheard && !changesNothing) emit('outdated')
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
