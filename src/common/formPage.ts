import { computed, type MaybeRefOrGetter, ref, toRaw, toValue } from 'vue'
import { toast } from '@/platform/dialogs'
import { onUserBack, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { MISSING } from './answer'
import { fill, isSame, upToDate, type Values, valuesOf } from './draft'
import { useFormFiles } from './formFiles'
import { useLastingDraft } from './lastingDraft'
import { useSending } from './sending'
import { wait } from './submit'

interface FormOptions<Start, Draft> {
  /** Loads what the form begins with. Until then the form can't be sent. */
  start?: () => Promise<Envelope<Start>>
  /** Fills the draft from the loaded record. It runs again where the form `isShared`. */
  take?: (given: Start) => unknown
  accepted?: number[]
  /** Told without network: while the form loads, and when it is sent. */
  unloaded?: string
  offline?: string
  /** Covers the page while the form is sent. */
  sending?: string
  /** How long the page stays after a success, in milliseconds. */
  stay?: number
  /** Tells the user why the form was refused; by default in one line. */
  refused?: (why: string, answer: Envelope<unknown, unknown>) => unknown
  /** If `start` is refused, the user can load again. By default the page closes. */
  staysOpen?: boolean
  /**
   * The form stores a whole record, which colleagues may have changed meanwhile. So the record is loaded first, and what
   * the user hasn't touched goes out as it is by now. The function given to `send` must therefore read the draft only
   * when it is called.
   */
  isShared?: MaybeRefOrGetter<boolean>
  /** What a shared form only proposes to the user: it goes out as he has seen it. */
  proposes?: readonly (keyof Draft & string)[]
  /** A long form outlives the app, until it is sent or can't be sent any more. */
  lasting?: {
    /** Names what the form is about. */
    record: string
    /**
     * What the form asks for, such as its check items: the answers to others are of no use. Undefined if the form can't
     * be sent any more.
     */
    asks: (given: Start) => unknown
    /** Whether the form has come to its last step. */
    isLast?: () => boolean
  }
}

/**
 * A page that is one form: it loads the record, is sent once, and closes. `draft` holds everything that the user fills
 * in, and all that its rows need. `<form-page>` draws the page, with `<form-rows>` in it.
 */
export function useFormPage<Start, Draft extends object = object>(
  draft: Draft,
  {
    start,
    take,
    accepted = [100],
    unloaded = '加载失败，请重试',
    offline = '提交失败，请重试',
    sending = '正在提交...',
    stay = 1000,
    refused,
    staysOpen,
    isShared,
    proposes = [],
    lasting,
  }: FormOptions<Start, NoInfer<Draft>> = {},
) {
  const { close } = usePage()
  const { isPending, isComplete } = useFormFiles()
  const { submitting, send, mayLeave } = useSending({ accepted, offline, text: sending, refused })
  const kept = lasting && useLastingDraft(draft, lasting.record)
  const state = ref<'loading' | 'failed' | 'ready'>('ready')
  const locked = computed(() => submitting.value || state.value === 'loading')
  /** The form's values as the service has them. After a lost answer it may also have those that were sent. */
  let stored: Values[] = []

  async function begin(given?: Start) {
    stored = [valuesOf(draft)]
    const asks = given ? lasting?.asks(given) : undefined
    if (asks === undefined) kept?.end()
    else await kept?.begin(asks)
  }
  async function load() {
    if (!start) return begin()
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(start())
    if (statusCode && statusCode !== 100 && (!staysOpen || statusCode === MISSING)) {
      if (statusCode === MISSING) kept?.end() // any other refusal may be over the next time
      toast(msg || '加载失败')
      await wait(1000)
      return close()
    }
    let isTaken = false
    try {
      if (statusCode !== 100) return toast((statusCode && msg) || unloaded)
      await take?.(data)
      await begin(data)
      isTaken = true
    } finally {
      state.value = isTaken ? 'ready' : 'failed' // also when the answer lacks what `take` needs
    }
  }
  load()

  const isTyped = () => stored.some((values) => !isSame(valuesOf(draft), values))
  /** Whether leaving would lose typed text or files. */
  const loses = () => isPending() || (!kept?.isKeeping() && isTyped())
  onUserBack(async () => !(await mayLeave(loses)))

  /** The form's values for a newer record. The draft itself isn't changed. */
  async function read(given: Start) {
    const own = { ...toRaw(draft) }
    Object.assign(draft, valuesOf(stored[0]!)) // what the record doesn't have stays as it is
    try {
      const taken = take?.(given)
      if (taken instanceof Promise) await taken // any other wait would draw these values
      return valuesOf(draft)
    } finally {
      Object.assign(draft, own) // also when the answer lacks what `take` needs
    }
  }
  async function catchUp(given: Start) {
    const typed = valuesOf(draft)
    const now = await read(given)
    const news = upToDate(typed, stored, now) as Values
    for (const key of proposes) news[key] = typed[key]
    stored = [now]
    await fill(draft, news)
  }

  async function sendDraft<T>(post: () => Promise<Envelope<T>>): Promise<Envelope<T>> {
    if (start && toValue(isShared)) {
      const answer = await answerOf(start())
      if (answer.statusCode !== 100) return { ...answer, isUnheard: false, data: null as T }
      await catchUp(answer.data)
    }
    const sent = valuesOf(draft)
    const isLast = lasting?.isLast?.() ?? true
    const answer = await answerOf(post())
    const isAccepted = accepted.includes(answer.statusCode)
    if (isAccepted) stored = [sent]
    else if (answer.isUnheard) stored.push(sent)
    if (isLast && (isAccepted || answer.isUnheard)) kept?.end()
    return answer
  }
  /** Stores the form, or one step of it. The page stays open. */
  const save = async <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
    isComplete() && send(() => sendDraft(post), after)

  return {
    state,
    locked,
    load,
    isComplete,
    isTyped,
    loses,
    /** Sends something else. The page stays open, and is locked until `after` has ended. */
    step: send,
    save,
    /** Stores the form and closes the page, once `after` has ended. */
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      save(post, async (answer) => {
        await after?.(answer)
        await wait(stay)
        await close()
      }),
  }
}

export type FormFrame = Pick<ReturnType<typeof useFormPage>, 'state' | 'locked' | 'load'>
