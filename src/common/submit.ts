import { ref } from 'vue'
import { askUser, cover, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/** Describes a call that makes something new, so that it isn't made twice. */
export interface Once {
  /** Names what the call makes, such as a comment and its text. */
  makes: string
  /**
   * After a lost answer, asks the service whether the call has arrived, so that the user needn't be asked. Undefined
   * means that nobody can tell. The function given with the lost call is used.
   */
  isDone?: () => Promise<boolean | undefined>
  /** Opens the page that would show it, for a user who wants to look first. Not needed where this page shows it. */
  look?: () => unknown
}
/** The calls that got no answer. */
const unheard = new Map<string, Once>()

/** Asks before something is sent that may have arrived already. Undefined if the user goes back. */
export const askToRepeat = (cancelText = '先去查看', hint = '') =>
  askUser({
    content: `上次提交没有收到回复，可能已经成功。再次提交可能会重复。${hint}`,
    confirmText: '仍要提交',
    cancelText,
  })

/**
 * Makes a call that must not be carried out twice. If its last answer was lost, the user is asked first: 'unwanted' if
 * he decides against it, 'done' if the first call turns out to have arrived.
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

  /** Resolves to whether the call was accepted. `once` is for a call that makes something new. */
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
