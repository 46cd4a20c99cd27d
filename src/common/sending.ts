import { onUnmounted } from 'vue'
import { cover, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { hideKeyboard } from '@/platform/keyboard'
import { topPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { askToDrop, askToGoAhead } from './leaving'
import { useSubmit } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has refused a form: its record may have changed since the pages beneath were loaded. */
    formRefused: undefined
  }
}

interface Options {
  accepted?: number[]
  offline: string
  /** Covers the page while the form is sent. */
  text: string
  /** Tells the user why the form was refused; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
}

/** Sends a form. If the user leaves before the answer has come, he reads it on the page where he is by then. */
export function useSending({ accepted, offline, text, refused = (why) => toast(why) }: Options) {
  let gone = false
  onUnmounted(() => {
    gone = true
  })
  /** The page's title, for a user who has left the page when the answer comes. */
  let title = ''

  const { submitting, submit } = useSubmit({
    accepted,
    offline,
    refused(why, answer) {
      if (answer.statusCode) emit('formRefused')
      if (gone) return showModal({ title, content: why, showCancel: false })
      if (answer.isUnheard) return showModal({ content: why, showCancel: false })
      return refused(why, answer)
    },
  })

  let posted: Promise<unknown> | undefined
  return {
    submitting,
    isSending: () => !!posted,
    /** Resolves to whether the form was accepted. */
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      submit(
        () => {
          title = topPage()?.bar.title ?? ''
          const answer = post().finally(() => {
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
    /** The user wants back. Resolves to whether he leaves, also while the form is being sent, or if that `loses` words. */
    async mayLeave(loses = () => false) {
      hideKeyboard() // a field that is left tells its whole text
      const awaited = posted
      if (!awaited) return !loses() || askToDrop()
      const leaves = await askToGoAhead(awaited)
      if (!leaves && awaited === posted) cover(awaited, text)
      return leaves
    },
  }
}
