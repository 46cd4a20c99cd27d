import { type MaybeRefOrGetter, onUnmounted, toValue } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import type { PagePath } from '@/platform/pages/options'
import { usePage } from '@/platform/pages/page'
import { closePage, type Page, replacePage, stack, switchTab, topPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import type { FormDraft } from './formDraft'
import { askToGoAhead } from './leaving'
import { askToRepeat, useSubmit } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has refused a form: its record may have changed since the pages beneath were loaded. */
    formRefused: undefined
  }
}

export type Place = { page: PagePath; query?: Record<string, string>; isTab?: true }
/**
 * The page that lists what the form has made, if the page beneath doesn't; null if no page does. A function if that
 * depends on what was sent.
 */
export type FoundAt = Place | null | (() => Place | undefined)
const isAt = (beneath: Page | undefined, { page, query = {} }: Place) =>
  beneath?.path === page && Object.entries(query).every(([key, value]) => beneath.query[key] === value)
/** It need not have the right tab in front. */
const isLike = (beneath: Page | undefined, { page, query = {} }: Place) =>
  isAt(beneath, { page, query: Object.fromEntries(Object.entries(query).filter(([key]) => !/tab$/i.test(key))) })

interface Options {
  kept: FormDraft
  accepted?: number[]
  offline: string
  /** Covers the page while the form is sent. */
  text: string
  /** Tells the user why the form was refused; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
  /** The form edits something, or is a step that the service takes only once: it is sent again without a question. */
  isEdit?: MaybeRefOrGetter<boolean>
  foundAt?: FoundAt
}

/**
 * Sends a form. If the user leaves before the answer has come, he reads it on the page where he is by then. After a
 * lost answer he is asked before something new is sent a second time.
 */
export function useSending({ kept, accepted, offline, text, refused = (why) => toast(why), isEdit, foundAt }: Options) {
  const page = usePage()
  let gone = false
  onUnmounted(() => {
    gone = true
  })
  /** The page's title, for a user who has left the page when the answer comes. */
  let title = ''
  /** The previous send got no answer, and may have arrived. */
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

  /** Leads to the page that shows whether the form has arrived. The typed text is kept. */
  async function look() {
    kept.leave()
    const found = toValue(foundAt)
    if (!found || isAt(stack.at(-2), found)) await page.close()
    else if (found.isTab) await switchTab(found.page)
    else if ((await replacePage(found.page, found.query)) && isLike(stack.at(-2), found)) await closePage(stack.at(-2))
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
    /**
     * Resolves to whether the form was accepted. `fields` names the fields that the call stores, if it doesn't store
     * all.
     */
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
    /** The user wants back while the form is being sent. Resolves to whether he leaves. */
    async askToLeave() {
      const awaited = posted
      if (!awaited) return true
      const leaves = await askToGoAhead(awaited)
      if (!leaves && awaited === posted) cover(awaited, text)
      return leaves
    },
  }
}
