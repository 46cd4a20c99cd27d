import { type MaybeRefOrGetter, onMounted, onUnmounted, ref, toValue } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit, useEvent } from '@/platform/events'
import type { PagePath } from '@/platform/pages/options'
import { usePage } from '@/platform/pages/page'
import { type Page, replacePage, stack, switchTab, topPage } from '@/platform/pages/stack'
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

export type Place = { page: PagePath; query?: Record<string, string>; isTab?: true }
/**
 * Where the user finds what a form has made, if not on the page beneath; null where no page shows it. A function where
 * that depends on what was sent.
 */
export type FoundAt = Place | null | (() => Place | undefined)
const isAt = (beneath: Page | undefined, { page, query = {} }: Place) =>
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
  /** An edit, or a step that the service takes only once. */
  isEdit?: MaybeRefOrGetter<boolean>
  /** Asks whether the step can still be taken: before it is sent again, and once it was refused. */
  check?: () => Promise<Envelope<unknown>>
  foundAt?: FoundAt
}

/**
 * Sends what a page holds. The user may leave before the answer is there, and learns of it wherever he is by then. Where
 * no answer came, he reads that it may be done twice before anything but an edit is sent again. Once the step is over, he
 * is led to where he sees how it stands.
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
  /** The page's title, to tell the user what has been answered once he has left it. */
  let title = ''

  /** It was sent, perhaps when the form was open before, and nobody knows whether it has arrived. */
  const unheard = ref(false)
  /** The user leaves only to see how it stands: what he has typed stays. */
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

  const reasonFor = (msg: string) => (unheard.value ? `上次提交可能已经成功。${msg}` : msg)
  const { submitting, submit } = useSubmit({
    accepted,
    offline,
    async refused(reason, answer) {
      const { statusCode, isUnheard, isUnsent } = answer
      const isRefused = statusCode > 100
      const why = isRefused ? reasonFor(reason) : reason
      if (isUnheard) unheard.value = isLost = true
      else if ((isRefused && !isUnsent) || !unheard.value) settle(false) // what wasn't sent says nothing of the time before
      const hasLeft = gone
      const isOver = !hasLeft && isRefused && (await cover(canBeTaken(), text)).statusCode > 100
      if (isOver && !gone) return leadBack(why)
      if (statusCode) emit('formRefused')
      if (hasLeft) {
        const content = kept().isThere() ? `${why}\n您填写的内容已保留，重新打开即可继续。` : why
        return showModal({ title, content, showCancel: false })
      }
      return refused(why, answer)
    },
  })

  /** Asks the record whose button has opened the form, then the form itself. */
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
    const found = toValue(foundAt)
    if (!found || isAt(stack.at(-2), found)) await page.close()
    else if (found.isTab) await switchTab(found.page)
    else await replacePage(found.page, found.query)
  }
  /** The step is over: nothing can be sent any more. */
  async function leadBack(content: string) {
    settle(false)
    emit('formRefused')
    await showModal({ content, confirmText: '去查看', showCancel: false })
    await look()
  }
  /** Whether what may have arrived is to be sent once more. */
  async function isWantedAgain() {
    const { statusCode, msg } = await cover(canBeTaken(), '正在核实...')
    if (gone) return false
    if (statusCode < 100) toast(msg)
    else if (statusCode > 100) await leadBack(`已有新进展，上次提交可能已经成功。\n${msg}`.trim())
    else if (toValue(foundAt) === null) return askToRepeat('暂不提交', '\n这里查不到提交的记录，请先向客户或同事核实。')
    else if (await askToRepeat()) return true
    else await look()
    return false
  }

  let posted: Promise<unknown> | undefined
  return {
    submitting,
    unheard,
    /** For a form that was refused before it was sent. */
    leadBack: (msg: string) => leadBack(reasonFor(msg)),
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
