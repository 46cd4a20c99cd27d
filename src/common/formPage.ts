import { computed, type MaybeRefOrGetter, type Ref, ref, toRaw, toValue } from 'vue'
import { cover, toast } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { MISSING } from './answer'
import { differences } from './differences'
import type { Naming } from './form'
import { fill, useFormDraft } from './formDraft'
import { useFormFiles } from './formFiles'
import { loaded, valuesOf } from './known'
import { askToDrop } from './leaving'
import { type FoundAt, useSending } from './sending'
import { wait } from './submit'
import { askWhose } from './whose'

interface FormOptions<Start, Draft> {
  /** Asks for what the form begins with; nothing can be sent until it is there. */
  start?: () => Promise<Envelope<Start>>
  /**
   * Fills the draft. It runs again whenever something newer has come: the same row of a list must then have the same
   * `id` or `key` (`madeId`).
   */
  take?: (given: Start) => unknown
  accepted?: number[]
  /** What the user is told without network, at the start and when the form is sent. */
  unloaded?: string
  offline?: string
  /** What covers the page while it is sent. */
  sending?: string
  /** For how long the page can be seen after the success. */
  stay?: number
  /** Tells the user why the service refuses; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
  /** A start that is refused can be asked for again; by default the page closes. */
  staysOpen?: boolean
  /** The id of what the form is about, where addresses that say more lead to the same form. */
  record?: string
  /**
   * Colleagues may change the same record meanwhile, and it is stored whole: it first loads again, and theirs stays.
   * Only where both have changed the same the user chooses. What is sent must therefore read the draft when it is called.
   */
  isShared?: MaybeRefOrGetter<boolean>
  /** The user comes and goes while he fills it in: what is typed stands there again, and he isn't asked. */
  outlivesPage?: boolean
  /** What he decides, such as 通过 or 驳回: it is never filled in for him from an earlier time. */
  decides?: readonly (keyof Draft)[]
  /** What the fields of rows in its lists are called, for when the user is asked about them. */
  rowNames?: Naming[]
  /** An edit, or a step that the service takes only once: after a lost answer it is sent again without a question. */
  isEdit?: MaybeRefOrGetter<boolean>
  /** The page that lists what the form has made, if that isn't the one beneath; null where none does. */
  foundAt?: FoundAt
}

/**
 * A page that is one form: it takes what the service proposes, is sent once, and closes. `draft` holds everything that
 * the user fills in, and what a row needs in order to be shown; it is given up only on request, and outlives the sign-in.
 * `<form-page>` shows it, with `<form-rows>`.
 */
export function useFormPage<Start, Draft extends object = object>(
  draft: Draft,
  {
    start,
    take,
    accepted,
    unloaded = '加载失败，请重试',
    offline = '提交失败，请重试',
    sending = '正在提交...',
    stay = 1000,
    refused,
    staysOpen,
    record,
    isShared,
    outlivesPage,
    decides,
    rowNames = [],
    isEdit,
    foundAt,
  }: FormOptions<Start, NoInfer<Draft>> = {},
) {
  const { close, isClosed } = usePage()
  const { isPending, isComplete } = useFormFiles()
  const kept = useFormDraft(draft, { record, unkept: decides, outlivesPage, isShared: !!toValue(isShared), rowNames })
  const { submitting, isSending, send, askToLeave } = useSending({
    kept,
    accepted,
    offline,
    text: sending,
    refused,
    isEdit,
    foundAt,
  })
  const state = ref<'loading' | 'failed' | 'ready'>('ready')
  const locked = computed(() => submitting.value || state.value === 'loading')
  /** Before the service had given anything. */
  const blank = valuesOf(draft)

  /** How the form reads what the service gives by now. The draft stays as it is. */
  async function read(given: Start) {
    const own = { ...toRaw(draft) }
    Object.assign(draft, valuesOf(blank))
    try {
      await take?.(given)
      return valuesOf(draft)
    } finally {
      Object.assign(draft, own) // also when the answer lacks what `take` needs
    }
  }
  /** Takes over what colleagues have changed. Promises whether the user wants it so, and not to look again. */
  async function catchUp(given: Start) {
    const now = await read(given)
    const known = kept.known.value
    if (!known) return false
    const typed = valuesOf(draft)
    let news = loaded(known, typed, now)
    const told = toValue(isShared) ? differences(news.clashes, draft, rowNames) : []
    const choice = told.length ? await askWhose(told) : 0
    if (choice < 0) return false
    if (choice) news = loaded(known, typed, now, 'now')
    kept.known.value = news.known
    await fill(draft, news.draft)
    return true
  }

  async function load() {
    if (!start) {
      kept.begin()
      return kept.restore()
    }
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(start())
    if (statusCode && statusCode !== 100 && (!staysOpen || statusCode === MISSING)) {
      toast(msg || '加载失败')
      await wait(1000)
      return close()
    }
    let isTaken = false
    try {
      if (statusCode !== 100) return toast((statusCode && msg) || unloaded)
      if (kept.known.value) await catchUp(data)
      else {
        await take?.(data)
        kept.begin()
        if (!isClosed()) await kept.restore()
      }
      isTaken = true
    } finally {
      state.value = isTaken ? 'ready' : 'failed' // also when the answer lacks what `take` needs
    }
  }
  load()

  /** Whether leaving would lose something of the user's. */
  const loses = () => isPending() || kept.loses()
  onUserBack(async () => {
    hideKeyboard() // a field that is left tells its whole text
    if (isSending()) return !(await askToLeave())
    const isLost = outlivesPage ? isPending() : loses()
    return isLost && !(await askToDrop())
  })

  /** Takes over what colleagues have stored since the form was read. Promises whether it can be sent. */
  async function isCurrent() {
    if (!toValue(isShared) || !start) return true
    const { statusCode, msg, data } = await cover(answerOf(start()), sending)
    if (isClosed()) return false
    if (statusCode > 100) return true // the service decides
    if (statusCode === 100) return catchUp(data)
    toast((statusCode && msg) || offline)
    return false
  }

  /** Stores the form, or the `fields` of one step. The page stays, and can be left without a question until more is typed. */
  async function save<T>(
    post: () => Promise<Envelope<T>>,
    after?: (answer: Envelope<T>) => unknown,
    fields?: (keyof Draft & string)[],
  ) {
    return isComplete() && (await isCurrent()) && send(post, after, fields)
  }

  return {
    state,
    locked,
    unheard: kept.unheard,
    load,
    /** What was kept for the form doesn't come back: it has arrived. */
    forget: kept.finish,
    isComplete,
    isTyped: kept.isTyped,
    loses,
    /** Sends anything. The page stays as it is, locked until `after` has ended; the user reads the service's answer. */
    step: send,
    save,
    /** Stores the form and closes the page, once `after` has ended. */
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      save(post, async (answer) => {
        kept.finish()
        await after?.(answer)
        await wait(stay)
        await close()
      }),
  }
}

export type FormFrame = Pick<ReturnType<typeof useFormPage>, 'state' | 'locked' | 'load'> & {
  unheard?: Ref<boolean>
}
