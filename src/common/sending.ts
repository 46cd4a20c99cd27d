import { type MaybeRefOrGetter, onMounted, onUnmounted, ref, toValue } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit, useEvent } from '@/platform/events'
import type { PagePath } from '@/platform/pages/options'
import { usePage } from '@/platform/pages/page'
import { type Page, replacePage, stack, topPage } from '@/platform/pages/stack'
import { answerOf, type Envelope } from '@/service/request'
import type { FormDraft } from './formDraft'
import { useGrant } from './grant'
import { askToGoAhead } from './leaving'
import { askToRepeat, useSubmit } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has refused what a form sent: what it is about may have changed since the pages beneath it loaded. */
    formRefused: undefined
    /** The answer to a form whose user had left it. He may have opened it again meanwhile. */
    leftFormAnswered: { form: string; isAccepted: boolean }
  }
}

/** Where the user finds what a form has made, if not on the page beneath; null where no page shows it. */
export type FoundAt = { page: PagePath; query?: Record<string, string> } | null
const isAt = (beneath: Page | undefined, { page, query = {} }: NonNullable<FoundAt>) =>
  beneath?.path === page && Object.entries(query).every(([key, value]) => beneath.query[key] === value)

interface Options {
  accepted?: number[]
  offline: string
  /** What covers the page. */
  text: string
  /** What was typed, where it outlives the page. */
  kept: () => FormDraft
  /** Tells the user why not; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
  /** Sent twice, it does the same as once. */
  isEdit?: MaybeRefOrGetter<boolean>
  /** Asks whether the step can still be taken: before it is sent again, and once it was refused. */
  check?: () => Promise<Envelope<unknown>>
  foundAt?: FoundAt
}

/**
 * Sends what a page holds. The user may leave before the answer is there, and learns of it wherever he is by then. Where
 * no answer came, nothing but an edit is sent again before he has read that it may be done twice.
 */
export function useSending({
  accepted,
  offline,
  text,
  kept,
  refused = (why) => toast(why),
  isEdit,
  check,
  foundAt,
}: Options) {
  const page = usePage()
  const checkGrant = useGrant()
  let gone = false
  onUnmounted(() => {
    gone = true
  })
  /** Of the page, for whoever has left it. */
  let title = ''

  /** It was sent, and nobody knows whether it has arrived. */
  const unheard = ref(false)
  /** Whoever leaves now goes to look, and finds his text again. From an earlier opening he may know already. */
  let isLost = false
  onMounted(() => {
    unheard.value = kept().isSent()
  })
  function settle(isAccepted: boolean) {
    unheard.value = false
    isLost = false
    kept().mark(false)
    if (gone) emit('leftFormAnswered', { form: kept().form, isAccepted })
  }
  useEvent('leftFormAnswered', ({ form, isAccepted }) => {
    if (form !== kept().form) return
    unheard.value = false
    if (isAccepted) kept().takeBack()
  })

  const { submitting, submit } = useSubmit({
    accepted,
    offline,
    async refused(reason, answer) {
      const isAnswered = answer.statusCode >= 100
      const why = isAnswered && unheard.value ? `上次提交可能已经成功。${reason}` : reason
      if (answer.isUnheard) unheard.value = isLost = true
      else if (isAnswered || !unheard.value) settle(false) // a sign-in that has ended says nothing of the time before
      if (answer.statusCode) emit('formRefused')
      if (gone) {
        const content = kept().isThere() ? `${why}\n您填写的内容已保留，重新打开即可继续。` : why
        return showModal({ title, content, showCancel: false })
      }
      const isOver = answer.statusCode > 100 && (await cover(canBeTaken(), text)).statusCode > 100
      return isOver && !gone ? leadBack(why) : refused(why, answer)
    },
  })

  async function canBeTaken() {
    for (const ask of [checkGrant, check]) {
      const asked = ask?.()
      const answer = asked && (await answerOf(asked))
      if (answer && answer.statusCode !== 100) return answer
    }
    return { statusCode: 100, msg: '' }
  }
  /** To where the user sees how it stands. His text is there again once the step can be taken. */
  async function look() {
    isLost = true
    if (!foundAt || isAt(stack.at(-2), foundAt)) await page.close()
    else await replacePage(foundAt.page, foundAt.query)
  }
  /** The step is over: nothing can be sent any more. */
  async function leadBack(content: string) {
    await showModal({ content, confirmText: '去查看', showCancel: false })
    await look()
  }
  /** Whether what may have arrived is to be sent once more. */
  async function isWantedAgain() {
    const { statusCode, msg } = await cover(canBeTaken(), '正在核实...')
    if (statusCode < 100) toast(msg)
    else if (statusCode > 100) {
      settle(false)
      emit('formRefused')
      await leadBack(`已有新进展，上次提交可能已经成功。\n${msg}`.trim())
    } else if (foundAt === null) return askToRepeat('暂不提交', '\n这里查不到提交的记录，请先向客户或同事核实。')
    else if (await askToRepeat()) return true
    else await look()
    return false
  }

  let posted: Promise<unknown> | undefined
  return {
    submitting,
    unheard,
    leadBack,
    /** Until the service has answered, or for good where it never does. */
    isSending: () => !!posted || isLost,
    async send<T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) {
      if (unheard.value && !toValue(isEdit) && !(await isWantedAgain())) return false
      return submit(
        () => {
          title = topPage()?.bar.title ?? ''
          const answer = answerOf(post()).finally(() => {
            posted = undefined
          })
          posted = answer
          if (!toValue(isEdit)) kept().mark(true)
          return cover(answer, text)
        },
        (answer) => {
          settle(true)
          toast(gone ? `${title}：${answer.msg || '已提交'}` : answer.msg)
          return after?.(answer)
        },
      )
    },
    /** The user wants back while it is under way. Promises whether he leaves. */
    async askToLeave() {
      const awaited = posted
      if (!awaited) return true
      const leaves = await askToGoAhead(awaited)
      if (!leaves && awaited === posted) cover(awaited, text)
      return leaves
    },
  }
}
