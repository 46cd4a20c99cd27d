import { computed, onUnmounted, ref, shallowReactive, shallowRef, watch } from 'vue'
import { toast } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow, onPullDownRefresh, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'
import { store } from '@/store'
import { MISSING } from './answer'
import { type BusinessUpdate, onBusinessUpdate, publishLocalBusinessUpdate, type UpdateFilter } from './businessUpdate'
import { differences } from './differences'
import type { Change, Edit, Question } from './fields'
import { isMe } from './isMe'
import { merge } from './merge'
import { onNews } from './onNews'
import { buttonsOf, type Operated, type OperationButton, type Operations } from './operations'
import { type Once, sendOnce } from './submit'
import { PRIORITIES } from './task/priorities'
import { askWhose } from './whose'

type Sent = Omit<Change<unknown>, 'shows' | 'loadingText' | 'offline' | 'once'>

export interface DetailCalls<T> {
  load: (loadingText?: string) => Promise<Envelope<T>>
  /** Saves one field, where there are fields to edit. */
  post?: (edit: Sent, loadingText?: string) => Promise<Envelope>
  /**
   * How the service calls this record when it tells of a change. Without it the page hears of none, and loads again
   * whenever the user returns to it or has news.
   */
  updates?: UpdateFilter
  /** Whether the record shows something of another one of its kind, whose changes then concern it too. */
  mentions?: (record: T, id: string) => boolean
  /** Changes that the page sees to by itself. */
  ignores?: (change: BusinessUpdate) => boolean
  /** With which codes a refusal ends the page: by default with any. Else the record stays, or can be asked for again. */
  closesOn?: number[]
  /** What the user is told without network. */
  failed?: string
  /** The same where a changed field couldn't be sent. */
  unsaved?: string
  /** Loads what comes beside the record. */
  onLoad?: () => unknown
  /** Tells other pages that the user has changed something. */
  onChange?: () => unknown
}

const TOO_OLD = 5 * 60000
/** The record is there no longer. */
export const GONE = 101

/** What the user reads in place of the codes that he chooses from. */
function optionsOf(asked?: Question) {
  if (asked?.kind === 'priority') return PRIORITIES.map(({ name: label, value }) => ({ label, value }))
  return asked?.kind === 'choice' ? asked.choices.map(({ text: label, value }) => ({ label, value })) : undefined
}

/** What still reads the same stays the same object, so that whatever shows it is left alone. */
function keepEqual<T extends object>(old: T | undefined, now: T): T {
  const before = new Map<string, unknown>(Object.entries(old ?? {}))
  const entries = Object.entries(now).map(([key, value]) => {
    const known = before.get(key)
    return [key, JSON.stringify(known) === JSON.stringify(value) ? known : value]
  })
  return Object.fromEntries(entries)
}

/**
 * The record of a page that shows all of it and lets the user change it. It stays current while the page is open;
 * what others change waits while the user is answering a question.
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
  /** What the user has changed and the service has yet to accept. */
  const changes = shallowReactive(new Set<Partial<T>>())
  const record = computed<T | undefined>(() => loaded.value && Object.assign({}, loaded.value, ...changes))
  /** Why there is no record. */
  const failure = ref('')
  const question = shallowRef<Question>()
  const ask = (asked: Question) => {
    question.value = asked
  }

  let newest: Promise<void> | undefined
  /** Something may have changed: loads again soon, once for many reasons, but not while the user answers a question. */
  const due = ref(false)
  const renew = () => {
    due.value = true
  }
  /** Ends when the newest answer is shown, also when a later call has asked for that. */
  function reload(loadingText?: string) {
    due.value = false
    failure.value = ''
    const mine: Promise<void> = answerOf(load(loadingText)).then((answer) => (newest === mine ? take(answer) : newest))
    newest = mine
    return mine
  }
  // Whoever has deleted the record needn't hear that it is gone.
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
    // Who is on another page by now hears of that one.
    if (page.isShown()) toast(failure.value)
    // The reason can be read meanwhile. Without network the user may try again, or go on reading.
    const isOver = statusCode === MISSING || (statusCode > 100 && (closesOn?.includes(statusCode) ?? true))
    if (isOver) setTimeout(page.close, 1000)
  }

  /** Takes over what has been saved already. */
  function show(changed: Partial<T>) {
    if (loaded.value) loaded.value = { ...loaded.value, ...changed }
  }

  function tellOthers() {
    if (updates) publishLocalBusinessUpdate({ ...updates, operatorId: store.userInfo?.userId })
    onChange?.()
  }

  /** Shows a change at once, and no longer when it was refused. Promises whether it was accepted. */
  async function change(shows: Partial<T>, send: () => Promise<Envelope>, offline = '修改失败，请重试', once?: Once) {
    changes.add(shows)
    try {
      const answer = await (once ? sendOnce(once, send, offline) : outcomeOf(send(), offline))
      if (typeof answer === 'string') return answer === 'done'
      const { statusCode, msg } = answer
      toast(statusCode === 100 ? msg : msg || offline)
      if (statusCode > 100) renew()
      if (statusCode !== 100) return false
      show(shows)
    } finally {
      changes.delete(shows)
    }
    tellOthers()
    await reload()
    return true
  }

  const save = ({ shows = {}, loadingText, offline = unsaved, once, ...sent }: Change<T>) =>
    change(shows, () => post(sent, loadingText), offline, once)

  /** As colleagues have left it. Where the service doesn't tell of their changes, it is asked. */
  async function latest() {
    if (due.value || !updates) await reload()
    return record.value
  }
  /** Where a colleague has changed the same since the edit began, the user says whose stays. */
  async function saveOver(read: T, edited: Change<T>, asked?: Question, label = asked?.title) {
    const { shows } = edited
    const { clashes } = merge<object>({ read }, { ...read, ...shows }, (await latest()) ?? read)
    const names = clashes.map(({ path }) => {
      const key = String(path.at(-1))
      return { key, label: /id$/i.test(key) ? '' : label, options: optionsOf(asked) } // the name of what has an id is told
    })
    const choice = clashes.length ? await askWhose(differences(clashes, {}, names)) : 0
    return choice ? choice > 0 : save(edited)
  }

  /** Starts an edit as the table of fields describes it. `label` is what the user calls the field. */
  function edit(how?: Edit<T>, label?: string) {
    const read = record.value
    if (!read) return
    let asked: Question | undefined
    how?.(read, {
      save: (edited) => saveOver(read, edited, asked, label),
      latest: async () => (await latest()) ?? read,
      ask(one) {
        asked = one
        ask(one)
      },
      show: (changed) => {
        show(changed)
        reload()
      },
    })
  }

  /** What the user does now. The service may tell of it before it answers. */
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
  /** What the service lets the user do with the record. Afterwards, refused or not, the page loads again, or closes. */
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
  else onNews(renew)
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

  return { record, failure, question, reload, latest, show, change, save, edit, useButtons }
}
