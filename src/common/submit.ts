import { ref } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/** For a call that would do it twice if it were sent twice. */
export interface Once {
  /** Tells what it makes, such as a comment with its text: only the same is asked about. */
  makes: string
  /** Asks the record of a step whether that is still open, in place of the user. */
  isOpen?: () => Promise<Envelope<unknown>>
  /** Leads to where it would be, for a user who looks first. By default that is in sight. */
  look?: () => unknown
}
/** What was sent, and never answered. */
const unheard = new Set<string>()

/** The same may have arrived already: only a user who knows that sends it again. */
export const askToRepeat = (cancelText = '先去查看', hint = '') =>
  showModal({
    content: `上次提交没有收到回复，可能已经成功。再次提交可能会重复。${hint}`,
    confirmText: '仍要提交',
    cancelText,
  })

/**
 * Makes a call of which nobody wants two. Where the last answer was lost, the user may decide against it, and gets no
 * answer then; or the step is over by now, which is all that he wanted.
 */
export async function sendOnce<Answer extends Envelope<unknown, unknown>>(
  { makes, isOpen, look }: Once,
  post: () => Promise<Answer>,
  offline?: string,
): Promise<Answer | 'unwanted' | 'over'> {
  if (unheard.has(makes) && isOpen) {
    const { statusCode, msg } = await cover(answerOf(isOpen()), '正在核实...')
    if (statusCode > 100) {
      unheard.delete(makes)
      toast('已有新进展，上次提交可能已经成功')
      emit('outdated')
      return 'over'
    }
    if (statusCode < 100) {
      toast(msg)
      return 'unwanted'
    }
  } else if (unheard.has(makes) && !(await askToRepeat())) {
    look?.()
    return 'unwanted'
  }
  const answer = await outcomeOf(post(), offline)
  if (answer.isUnheard) unheard.add(makes)
  else if (answer.statusCode >= 100 && !answer.isUnsent) unheard.delete(makes)
  return answer
}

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

  /** Promises whether it was accepted. Whatever makes something new is sent `once`. */
  async function submit<Answer extends Envelope<unknown, unknown>>(
    send: () => Promise<Answer>,
    after?: (answer: Answer) => unknown,
    once?: Once,
  ): Promise<boolean> {
    if (submitting.value) return false
    submitting.value = true
    try {
      const ask = changesNothing ? answerOf : outcomeOf
      const answer = await (once ? sendOnce(once, send, offline) : ask(send(), offline))
      if (typeof answer === 'string') return answer === 'over'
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
