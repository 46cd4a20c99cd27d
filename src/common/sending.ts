import { onUnmounted } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { topPage } from '@/platform/pages/stack'
import { answerOf, type Envelope } from '@/service/request'
import { useSubmit } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has refused what a form sent: what it is about may have changed since the pages beneath it loaded. */
    formRefused: undefined
  }
}

interface Options {
  accepted?: number[]
  offline: string
  /** What covers the page. */
  text: string
  /** Whether what was typed is found again after the page has gone. */
  isKept: () => boolean
  /** Tells the user why not; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
}

/** Sends what a page holds. The user may leave before the answer is there, and learns of it wherever he is by then. */
export function useSending({ accepted, offline, text, isKept, refused = (why) => toast(why) }: Options) {
  let gone = false
  onUnmounted(() => {
    gone = true
  })
  /** Of the page, for whoever has left it. */
  let title = ''
  const { submitting, submit } = useSubmit({
    accepted,
    offline,
    refused(why, answer) {
      if (answer.statusCode) emit('formRefused')
      if (!gone) return refused(why, answer)
      const content = isKept() ? `${why}\n您填写的内容已保留，重新打开即可继续。` : why
      return showModal({ title, content, showCancel: false })
    },
  })

  let posted: Promise<unknown> | undefined
  return {
    submitting,
    /** Until the service has answered. */
    isSending: () => !!posted,
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      submit(
        () => {
          title = topPage()?.bar.title ?? ''
          const answer = answerOf(post()).finally(() => {
            posted = undefined
          })
          posted = answer
          return cover(answer, text)
        },
        (answer) => {
          toast(gone ? `${title}：${answer.msg || '已提交'}` : answer.msg)
          return after?.(answer)
        },
      ),
    /** The user wants back while it is under way. Promises whether he leaves. */
    async askToLeave() {
      const awaited = posted
      const content = '正在提交，内容可能已经送达。现在离开，稍后会告诉您结果。'
      const leaves = await showModal({ content, confirmText: '离开', cancelText: '继续等待', until: awaited })
      if (!leaves && awaited && awaited === posted) cover(awaited, text)
      return leaves
    },
  }
}
