import { computed, type MaybeRefOrGetter, type Ref, ref, toRaw, toValue } from 'vue'
import { cover, toast } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { MISSING } from './answer'
import { differences } from './differences'
import { type Naming, rowsFor } from './form'
import { fill, useFormDraft } from './formDraft'
import { useFormFiles } from './formFiles'
import { held, loaded, valuesOf } from './known'
import { askToDrop } from './leaving'
import { type FoundAt, useSending } from './sending'
import { wait } from './submit'
import { askWhose } from './whose'

interface FormOptions<Start, Draft> {
  /** Loads what the form begins with. Until then the form can't be sent. */
  start?: () => Promise<Envelope<Start>>
  /**
   * Fills the draft from the loaded record. It runs again with each newer record, and must then give each row of a list
   * the same `id` or `key` (`madeId`) as before.
   */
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
  /** The id of the form's record, if the address has more in it that doesn't tell forms apart. */
  record?: string
  /**
   * The form stores a whole record, which colleagues may change meanwhile. So the record is loaded once more before the
   * form is sent, and their changes stay. Where both have changed the same value, the user chooses. The function given
   * to `send` must therefore read the draft only when it is called.
   */
  isShared?: MaybeRefOrGetter<boolean>
  /** The user comes and goes while he fills the form in: his text stays without a question. */
  outlivesPage?: boolean
  /** Fields that hold a decision, such as 通过 or 驳回: they aren't restored. */
  decides?: readonly (keyof Draft)[]
  /** Names the fields of rows in lists, for questions to the user. */
  rowNames?: Naming[]
  /** The form edits something, or is a step that the service takes only once: it is sent again without a question. */
  isEdit?: MaybeRefOrGetter<boolean>
  /** The page that lists what the form has made, if the page beneath doesn't; null if no page does. */
  foundAt?: FoundAt
}

/**
 * A page that is one form: it loads the record, is sent once, and closes. `draft` holds everything that the user fills
 * in, and all that its rows need. It is kept on the phone until the form is sent or the user gives it up. `<form-page>`
 * draws the page, with `<form-rows>` in it.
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
  /** The draft before the record was loaded. */
  const blank = valuesOf(draft)

  /** The form's values for a newer record. The draft itself isn't changed. */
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
  /** Takes over what colleagues have changed. Resolves to false if the user first wants to look at a conflict. */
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

  /** What was typed stands there again. What is decided on it is decided anew, and not by a default. */
  async function restore() {
    await kept.restore()
    if (!kept.isTyped()) return
    for (const { kind, key } of rowsFor(draft))
      if (kind === 'chips' && decides?.some((one) => one === key)) Object.assign(draft, { [key!]: undefined })
  }

  async function load() {
    if (!start) {
      kept.begin()
      return restore()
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
        if (!isClosed()) await restore()
      }
      isTaken = true
    } finally {
      state.value = isTaken ? 'ready' : 'failed' // also when the answer lacks what `take` needs
    }
  }
  load()

  /** Whether leaving would lose typed text or files. */
  const loses = () => isPending() || kept.loses()
  /** Counts how often the user has wanted back. */
  let backs = 0
  onUserBack(async () => {
    backs++
    hideKeyboard() // a field that is left tells its whole text
    if (isSending()) return !(await askToLeave())
    const isLost = outlivesPage ? isPending() : loses()
    return isLost && !(await askToDrop())
  })

  /** Loads a shared record once more before the form is sent. Resolves to whether it can be sent. */
  async function isCurrent() {
    if (!toValue(isShared) || !start) return true
    const before = backs
    const { statusCode, msg, data } = await cover(answerOf(start()), sending)
    if (isClosed() || backs > before) return false // nothing is sent behind the question whether to leave
    if (statusCode > 100) return true // the service decides
    if (statusCode === 100) return catchUp(data)
    kept.known.value &&= held(kept.known.value)
    toast((statusCode && msg) || offline)
    return false
  }

  /** Stores the form, or the `fields` of one step. The page stays open. */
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
    /** Deletes what was kept of the form, as it has arrived. */
    forget: kept.finish,
    isComplete,
    isTyped: kept.isTyped,
    loses,
    /** Sends something else. The page stays open, and is locked until `after` has ended. */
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
