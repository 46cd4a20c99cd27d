import { computed, type MaybeRefOrGetter, type Ref, ref } from 'vue'
import { cover, toast } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { MISSING } from './answer'
import { catchUp } from './catchUp'
import type { Naming } from './form'
import { changedIn, type Texts, textsOf, useFormDraft } from './formDraft'
import { useFormFiles } from './formFiles'
import { askToDrop } from './leaving'
import { type FoundAt, useSending } from './sending'
import { wait } from './submit'

interface FormOptions<Start> {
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
  isShared?: boolean
  /** The user comes and goes while he fills it in: what is typed stands there again, and he isn't asked. */
  outlivesPage?: boolean
  /** What the fields of rows in its lists are called, for when the user is asked about them. */
  rowNames?: Naming[]
  /** An edit, or a step that the service takes only once: after a lost answer it is sent again without a question. */
  isEdit?: MaybeRefOrGetter<boolean>
  /**
   * Refused where the step is over. It is asked after each refusal, and after a lost answer; by default `start` is,
   * which must then change nothing.
   */
  check?: () => Promise<Envelope<unknown>>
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
    rowNames = [],
    isEdit,
    check = start,
    foundAt,
  }: FormOptions<Start> = {},
) {
  const { close, isClosed } = usePage()
  const { isPending, isComplete } = useFormFiles()
  const { submitting, unheard, isSending, send, askToLeave, leadBack } = useSending({
    accepted,
    offline,
    text: sending,
    refused,
    isEdit,
    check,
    foundAt,
    kept: () => kept,
  })
  const state = ref<'loading' | 'failed' | 'ready'>('ready')
  const locked = computed(() => submitting.value || state.value === 'loading')

  const blank = textsOf(draft)
  /** What stands there without the user, or has been stored. */
  let base = blank
  /** What was sent last, while no answer has come. */
  let lost: Texts | undefined
  let done = false
  const kept = useFormDraft(draft, {
    base: () => (state.value === 'ready' && !done ? base : undefined),
    isSending,
    record,
    outlivesPage,
    rowNames,
  })

  async function load() {
    if (!start) return kept.restore(base, true)
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(start())
    if (statusCode && statusCode !== 100 && (!staysOpen || statusCode === MISSING)) {
      toast(msg || '加载失败')
      await wait(1000)
      return close()
    }
    let taken = false
    try {
      if (statusCode !== 100) return toast((statusCode && msg) || unloaded)
      const before = textsOf(draft)
      await take?.(data)
      const now = textsOf(draft)
      // Where it is loaded once more, what the user has typed beside it remains his own.
      const untouched = Object.entries(base).filter(([key]) => now[key] === before[key])
      base = { ...now, ...Object.fromEntries(untouched) }
      if (!isClosed()) await kept.restore(now)
      taken = true
    } finally {
      state.value = taken ? 'ready' : 'failed' // also when the answer lacks what `take` needs
    }
  }
  load()

  /** Whether leaving would lose something of the user's. */
  const isTyped = () => !done && (isPending() || changedIn(textsOf(draft), base).length > 0)
  onUserBack(async () => {
    hideKeyboard() // a field that is left tells its whole text
    if (isSending()) return !(await askToLeave())
    const isLost = outlivesPage ? isPending() : isTyped()
    return isLost && !(await askToDrop())
  })

  /** Takes over what colleagues have stored since the form was read. Promises whether it can be sent. */
  async function isCurrent() {
    if (!isShared || !start) return true
    const { statusCode, msg, data } = await cover(answerOf(start()), sending)
    if (isClosed()) return false
    if (statusCode > 100) await leadBack(msg || offline)
    else if (statusCode < 100) toast((statusCode && msg) || offline)
    if (statusCode !== 100) return false
    const stored = await catchUp(draft, { read: base, blank, rowNames, lost }, () => take?.(data))
    if (!stored) return false
    base = stored
    lost = undefined
    return true
  }

  /** Stores the form, or the `fields` of one step. The page stays, and can be left without a question until more is typed. */
  async function save<T>(
    post: () => Promise<Envelope<T>>,
    after?: (answer: Envelope<T>) => unknown,
    fields = Object.keys(draft) as (keyof Draft & string)[],
  ) {
    if (!isComplete() || !(await isCurrent())) return false
    const sent = textsOf(draft)
    const isAccepted = await send(post, (answer) => {
      base = { ...base, ...Object.fromEntries(fields.map((key) => [key, sent[key]])) }
      kept.keep()
      return after?.(answer)
    })
    if (!isAccepted && unheard.value) lost = sent
    return isAccepted
  }

  return {
    state,
    locked,
    unheard,
    load,
    isComplete,
    isTyped,
    /** Sends anything. The page stays as it is, locked until `after` has ended; the user reads the service's answer. */
    step: send,
    save,
    /** Stores the form and closes the page, once `after` has ended. */
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      save(post, async (answer) => {
        done = true
        await after?.(answer)
        await wait(stay)
        await close()
      }),
  }
}

export type FormFrame = Pick<ReturnType<typeof useFormPage>, 'state' | 'locked' | 'load'> & {
  unheard?: Ref<boolean>
}
