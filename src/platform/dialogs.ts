// Everything that asks or tells the user something over the page. <Dialogs> draws it, once for the whole app.
import { computed, reactive, shallowReactive } from 'vue'
import { emit } from './events'
import { isFirst, stopBack, topPage, userBack } from './pages/stack'

export type ToastIcon = 'none' | 'success' | 'fail' | 'loading'
export interface Question {
  title?: string
  content: string
  confirmText?: string
  cancelText?: string
  /** False: the user can only agree. */
  showCancel?: boolean
  /** The user's back is no answer. */
  holdsBack?: boolean
  /** Once this has ended, there is nothing left to ask: the answer is no. */
  until?: Promise<unknown>
}
export interface Action {
  name: string
  color?: string
  disabled?: boolean
}

export const shownToast = reactive({ text: '', icon: 'none' as ToastIcon })
export const questions = shallowReactive<(Question & { answer: (yes?: boolean) => void })[]>([])
export const sheets = shallowReactive<{ actions: Action[]; title?: string; answer: (index: number) => void }[]>([])

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** One line to the user, gone by itself. A newer one takes its place. */
export function toast(text: string, icon: ToastIcon = 'none', duration = 2000) {
  clearTimeout(toastTimer)
  Object.assign(shownToast, { text, icon })
  toastTimer = setTimeout(() => {
    shownToast.text = ''
  }, duration)
}

declare module './events' {
  interface AppEvents {
    /** What the user did has ended after he left its page, or without an answer: what he sees may be older than that. */
    outdated: undefined
  }
}

const noFocus = () => {}
const covers = shallowReactive<{ text: string; page: ReturnType<typeof topPage> }[]>([])
/** What covers the page in front. */
export const overlay = computed(() => covers.findLast(({ page }) => !page || page === topPage()))

/**
 * Covers the page in front until what is awaited has ended. The user's back takes the cover away, and the page with it;
 * where that must not be interrupted, `holdsBack` keeps both.
 */
export async function cover<T>(awaited: Promise<T>, text = '', { holdsBack = false } = {}): Promise<T> {
  const entry = { text, page: topPage() }
  const release = stopBack(() => {
    if (holdsBack && entry === overlay.value) return toast('请稍候，尚未完成')
    uncover()
    if (!isFirst()) userBack()
  }, noFocus)
  function uncover() {
    release()
    if (covers.includes(entry)) covers.splice(covers.indexOf(entry), 1)
  }
  covers.push(entry)
  return awaited.finally(() => {
    uncover()
    if (entry.page?.closed) emit('outdated')
  })
}

/**
 * Asks and promises whether the user agreed, or nothing where he went back. Questions asked together come one after the
 * other.
 */
export const askUser = (question: Question) =>
  new Promise<boolean | undefined>((done) => {
    const entry = { ...question, answer }
    const release = stopBack(() => question.holdsBack || answer())
    function answer(yes?: boolean) {
      if (!questions.includes(entry)) return
      questions.splice(questions.indexOf(entry), 1)
      release()
      done(yes)
    }
    questions.push(entry)
    question.until?.catch(() => {}).then(() => answer(false))
  })
/** The same where a back is a no. */
export const showModal = async (question: Question) => !!(await askUser(question))

/** Offers a list from the bottom and promises the index of the choice, or -1. */
export const showActionSheet = (actions: (Action | string)[], title?: string) =>
  new Promise<number>((done) => {
    const entry = { actions: actions.map((one) => (typeof one === 'string' ? { name: one } : one)), title, answer }
    const release = stopBack(() => answer(-1))
    function answer(index: number) {
      if (!sheets.includes(entry)) return
      sheets.splice(sheets.indexOf(entry), 1)
      release()
      done(index)
    }
    sheets.push(entry)
  })
