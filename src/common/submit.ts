import { ref } from 'vue'
import { askUser, cover, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/** For a call that makes something new, and would make it twice if it were sent twice. */
export interface Once {
  /** Tells what it makes, such as a comment with its text: only the same is asked about. */
  makes: string
  /**
   * Asks the record whether it has arrived, in place of the user; nothing where that can't be known. After a lost answer
   * the one given with that send is asked.
   */
  isDone?: () => Promise<boolean | undefined>
  /** Leads to where it would be, for a user who looks first. By default that is in sight. */
  look?: () => unknown
}
/** What was sent, and never answered. */
const unheard = new Map<string, Once>()

/** The same may have arrived already: only a user who knows that sends it again. Nothing where he went back. */
export const askToRepeat = (cancelText = '先去查看', hint = '') =>
  askUser({
    content: `上次提交没有收到回复，可能已经成功。再次提交可能会重复。${hint}`,
    confirmText: '仍要提交',
    cancelText,
  })

/**
 * Makes a call of which nobody wants two. Where the last answer was lost, the user may decide against it, and gets no
 * answer then; or it has arrived, which is all that he wanted.
 */
export async function sendOnce<Answer extends Envelope<unknown, unknown>>(
  once: Once,
  post: () => Promise<Answer>,
  offline?: string,
): Promise<Answer | 'unwanted' | 'done'> {
  const { makes, look } = once
  const lost = unheard.get(makes)
  const isDone = lost?.isDone && (await cover(lost.isDone(), '正在核实...'))
  if (isDone) {
    unheard.delete(makes)
    toast('上次提交已经成功')
    emit('outdated')
    return 'done'
  }
  const isWanted = !lost || isDone === false || (await askToRepeat())
  if (!isWanted) {
    if (isWanted === false) look?.()
    return 'unwanted'
  }
  const answer = await outcomeOf(post(), offline)
  if (answer.isUnheard) unheard.set(makes, lost ?? once)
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
      if (typeof answer === 'string') return answer === 'done'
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
