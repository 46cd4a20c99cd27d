import { computed, onUnmounted, ref, shallowReactive, shallowRef, watch } from 'vue'
import { toast, toastFailedLoad } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow, onPullDownRefresh, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'
import { store } from '@/store'
import { MISSING } from './answer'
import { type BusinessUpdate, onBusinessUpdate, publishLocalBusinessUpdate, type UpdateFilter } from './businessUpdate'
import type { Change, Edit, Question } from './fields'
import { isMe } from './isMe'
import { buttonsOf, type Operated, type OperationButton, type Operations } from './operations'

type Sent = Omit<Change<unknown>, 'shows' | 'loadingText' | 'offline'>

export interface DetailCalls<T> {
  load: (loadingText?: string) => Promise<Envelope<T>>
  /** Saves one field. Not needed if the record has no fields to edit. */
  post?: (edit: Sent, loadingText?: string) => Promise<Envelope>
  /**
   * Describes this record in the service's reports of changes. Without `updates`, the page loads again whenever the
   * user returns to it.
   */
  updates?: UpdateFilter
  /** Whether the record shows something of the record `id`, so that the page must follow that one, too. */
  mentions?: (record: T, id: string) => boolean
  /** Tells which changes the page handles by itself. */
  ignores?: (change: BusinessUpdate) => boolean
  /**
   * After a refusal with one of these codes the page closes; by default after any. Otherwise the user can load again.
   */
  closesOn?: number[]
  /** Shown if the record can't be loaded, and the service gives no reason. */
  failed?: string
  /** Shown if a changed field can't be sent. */
  unsaved?: string
  /** Called whenever the record has been loaded, to load what the page shows beside it. */
  onLoad?: () => unknown
  /** Tells other pages that the user has changed something. */
  onChange?: () => unknown
}

const TOO_OLD = 5 * 60000
/** The service's status code for a record that no longer exists. */
export const GONE = 101

/** Returns `now`, but takes unchanged values from `old`, so that what shows them isn't drawn again. */
function keepEqual<T extends object>(old: T | undefined, now: T): T {
  const before = new Map<string, unknown>(Object.entries(old ?? {}))
  const entries = Object.entries(now).map(([key, value]) => {
    const known = before.get(key)
    return [key, JSON.stringify(known) === JSON.stringify(value) ? known : value]
  })
  return Object.fromEntries(entries)
}

/**
 * Loads the record that a page shows and lets the user change. The page follows the changes of others, but not while
 * the user is answering a question.
 */
export function useDetail<T extends Operated>({
  load,
  post = () => Promise.reject(new Error('this record has no fields to edit')),
  updates,
  mentions,
  ignores,
  closesOn,
  failed = '加载失败，请重试',
  unsaved,
  onLoad,
  onChange,
}: DetailCalls<T>) {
  const page = usePage()
  const loaded = shallowRef<T>()
  /** The user's changes that the service hasn't accepted yet. */
  const changes = shallowReactive(new Set<Partial<T>>())
  const record = computed<T | undefined>(() => loaded.value && Object.assign({}, loaded.value, ...changes))
  /** Why the last load failed; empty if it went well. */
  const failure = ref('')
  const question = shallowRef<Question>()
  const ask = (asked: Question) => {
    question.value = asked
  }

  let newest: Promise<void> | undefined
  /** The record may have changed. It is loaded again once, as soon as the user isn't answering a question. */
  const due = ref(false)
  const renew = () => {
    due.value = true
  }
  /** Loads the record. Resolves when the newest answer is shown, even if a later call has requested it. */
  function reload(loadingText?: string) {
    due.value = false
    failure.value = ''
    const mine: Promise<void> = answerOf(load(loadingText)).then((answer) => (newest === mine ? take(answer) : newest))
    newest = mine
    return mine
  }
  // Drops an answer that is still to come: a user who has deleted the record needn't read that it is gone.
  const forget = () => {
    newest = undefined
  }
  onUnmounted(forget)
  function leave() {
    forget()
    return page.close()
  }
  useEvent('recordGone', ({ id }) => {
    if (id === record.value?.id) leave()
  })
  function take({ statusCode, msg, data }: Envelope<T>) {
    if (statusCode === 100 && data) {
      loaded.value = keepEqual(loaded.value, data)
      onLoad?.()
      return
    }
    const isRefused = !!statusCode && statusCode !== 100
    failure.value = (isRefused && msg) || failed
    // A user who is on another page by now isn't told.
    if (page.isShown()) (isRefused ? toast : toastFailedLoad)(failure.value)
    // The page closes once the user has had time to read the reason. Without network it stays open: he may try again,
    // or go on reading.
    const isOver = statusCode === MISSING || (statusCode > 100 && (closesOn?.includes(statusCode) ?? true))
    if (isOver) setTimeout(page.close, 1000)
  }

  /** Shows a change that has already been saved. */
  function show(changed: Partial<T>) {
    if (loaded.value) loaded.value = { ...loaded.value, ...changed }
  }

  function tellOthers() {
    if (updates) publishLocalBusinessUpdate({ ...updates, operatorId: store.userInfo?.userId })
    onChange?.()
  }

  /**
   * Sends a change, and shows it at once. If it is refused, the old values return. Resolves to whether it was accepted.
   */
  async function change(shows: Partial<T>, send: () => Promise<Envelope>, offline = '修改失败，请重试') {
    changes.add(shows)
    try {
      const { statusCode, msg, isUnheard } = await outcomeOf(send(), offline)
      toast(statusCode === 100 ? msg : msg || offline)
      if (statusCode > 100 || isUnheard) renew()
      if (statusCode !== 100) return false
      show(shows)
    } finally {
      changes.delete(shows)
    }
    tellOthers()
    await reload()
    return true
  }

  const save = ({ shows = {}, loadingText, offline = unsaved, ...sent }: Change<T>) =>
    change(shows, () => post(sent, loadingText), offline)

  async function latest() {
    await reload()
    return failure.value ? undefined : record.value
  }
  /** Starts the edit of a field. */
  function edit(how?: Edit<T>) {
    if (!record.value) return
    how?.(record.value, {
      save,
      latest,
      ask,
      show: (changed) => {
        show(changed)
        reload()
      },
    })
  }

  /** How many operations are under way. The service may report their changes before it answers them. */
  const acting = ref(0)
  const acts = (button: OperationButton): OperationButton => ({
    ...button,
    async func() {
      acting.value += 1
      try {
        await button.func()
      } finally {
        acting.value -= 1
      }
    },
  })
  /**
   * The buttons that the service allows the user. After an operation, refused or not, the page loads again or closes.
   */
  const useButtons = (operations: Operations<T>) =>
    computed(() => (record.value ? buttonsOf(record.value, operations, { ask, done: finish }).map(acts) : []))
  function finish(gone: boolean, refused?: boolean) {
    if (refused) return renew()
    tellOthers()
    return gone ? page.close() : reload()
  }

  const isAnswering = () => !!question.value || acting.value > 0
  if (updates)
    onBusinessUpdate(
      mentions ? { ...updates, businessId: undefined } : updates,
      (change) => {
        const { source, module, operatorId, businessId = '' } = change
        if (ignores?.(change)) return
        const isOwn = businessId === updates.businessId
        if (isOwn && module === 'delete' && isMe(operatorId)) return leave()
        if (isOwn ? source === 'local' : !record.value || !mentions?.(record.value, businessId)) return
        renew()
      },
      renew,
    )
  watch([question, acting, due], () => {
    if (!isAnswering() && due.value) reload()
  })
  useEvent('formRefused', renew)
  useEvent('outdated', renew)
  let left = Number.POSITIVE_INFINITY
  onPageHide(() => {
    left = Date.now()
  })
  onPageShow(() => {
    const away = Date.now() - left
    if (away > TOO_OLD) reload('正在加载...')
    else if (away >= 0 && !updates) renew()
  })
  onPullDownRefresh(() => reload())
  reload()

  return { record, failure, question, reload, show, change, save, edit, useButtons }
}
