import { type MaybeRefOrGetter, onUnmounted, toValue } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import type { PagePath } from '@/platform/pages/options'
import { usePage } from '@/platform/pages/page'
import { type Page, replacePage, stack, switchTab, topPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import type { FormDraft } from './formDraft'
import { askToGoAhead } from './leaving'
import { askToRepeat, useSubmit } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has refused what a form sent: what it is about may have changed since the pages beneath it loaded. */
    formRefused: undefined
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
  kept: FormDraft
  accepted?: number[]
  offline: string
  /** What covers the page. */
  text: string
  /** Tells the user why not; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
  /** An edit, or a step that the service takes only once: after a lost answer it is simply sent again. */
  isEdit?: MaybeRefOrGetter<boolean>
  foundAt?: FoundAt
}

/**
 * Sends what a page holds. The user may leave before the answer is there, and learns of it wherever he is by then. Where
 * no answer came, he reads that there may be two before he sends something new once more.
 */
export function useSending({ kept, accepted, offline, text, refused = (why) => toast(why), isEdit, foundAt }: Options) {
  const page = usePage()
  let gone = false
  onUnmounted(() => {
    gone = true
  })
  /** The page's title, to tell the user what has been answered once he has left it. */
  let title = ''
  /** The send before this one may have arrived. */
  let wasUnheard = false

  const { submitting, submit } = useSubmit({
    accepted,
    offline,
    refused(reason, answer) {
      const { statusCode } = answer
      const why = wasUnheard && statusCode > 100 ? `上次提交可能已经成功。${reason}` : reason
      if (statusCode) emit('formRefused')
      if (!gone) return refused(why, answer)
      const content = kept.isThere() ? `${why}\n您填写的内容已保留，重新打开即可继续。` : why
      return showModal({ title, content, showCancel: false })
    },
  })

  /** To where the user sees whether it has arrived. What he has typed waits for him. */
  async function look() {
    kept.leave()
    const found = toValue(foundAt)
    if (!found || isAt(stack.at(-2), found)) await page.close()
    else if (found.isTab) await switchTab(found.page)
    else await replacePage(found.page, found.query)
  }
  async function isWantedAgain() {
    const isNowhere = toValue(foundAt) === null
    const isWanted = isNowhere
      ? await askToRepeat('暂不提交', '\n这里查不到提交的记录，请先向客户或同事核实。')
      : await askToRepeat()
    if (isWanted === false && !isNowhere) await look()
    return !!isWanted
  }

  let posted: Promise<unknown> | undefined
  return {
    submitting,
    isSending: () => !!posted,
    /** Promises whether it was accepted. `fields` are those that the call stores, where it isn't all. */
    async send<T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown, fields?: string[]) {
      wasUnheard = kept.unheard.value
      const mustAsk = wasUnheard && !toValue(isEdit) && !kept.known.value?.isAgreed
      if (mustAsk && !(await isWantedAgain())) return false
      return submit(
        () => {
          title = topPage()?.bar.title ?? ''
          const answer = kept.send(post, accepted, fields).finally(() => {
            posted = undefined
          })
          posted = answer
          return cover(answer, text)
        },
        (answer) => {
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
