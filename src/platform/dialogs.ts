// Toasts, questions, lists of actions and covers. <Dialogs> draws them over the page, once for the whole app.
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
  /** The user's back doesn't close the question. */
  holdsBack?: boolean
  /** When this promise has ended, the question closes by itself, as if the user had declined. */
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

/** Shows a short text for `duration` milliseconds. A newer one takes its place. */
export function toast(text: string, icon: ToastIcon = 'none', duration = 2000) {
  clearTimeout(toastTimer)
  Object.assign(shownToast, { text, icon })
  toastTimer = setTimeout(() => {
    shownToast.text = ''
  }, duration)
}
/** Tells that a load has failed, unless a toast is shown: that may say what has become of the user's last step. */
export function toastFailedLoad(why: string) {
  if (!shownToast.text) toast(why)
}

declare module './events' {
  interface AppEvents {
    /** An action has ended after the user left its page, or without an answer. Open pages may show older values. */
    outdated: undefined
  }
}

const noFocus = () => {}
const covers = shallowReactive<{ text: string; page: ReturnType<typeof topPage> }[]>([])
/** The latest cover of the page in front. */
export const overlay = computed(() => covers.findLast(({ page }) => !page || page === topPage()))

/**
 * Covers the page in front until `awaited` has ended. The user's back removes the cover and closes the page. With
 * `holdsBack` both stay, for a call that must not be interrupted.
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

/** Resolves to whether the user has agreed, or to undefined if he has gone back. Several questions come one by one. */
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
/** Like `askUser`, but going back means no. */
export const showModal = async (question: Question) => !!(await askUser(question))

/** Shows a list of actions at the bottom. Resolves to the index of the chosen one, or to -1. */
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
