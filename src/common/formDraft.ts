import { computed, nextTick, onUnmounted, shallowRef, watch } from 'vue'
import { askUser, toast } from '@/platform/dialogs'
import { emit, useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { getStorage, setStorage } from '@/platform/storage'
import { answerOf, type Envelope } from '@/service/request'
import { store } from '@/store'
import { differences } from './differences'
import type { Naming } from './form'
import {
  answered,
  changedIn,
  type FormKnown,
  isUnfinished,
  loaded,
  mayHaveArrived,
  opened,
  posted,
  type Values,
  valuesOf,
} from './known'
import { isRecord, isSame, soundsSame } from './merge'
import { ownKey } from './ownKey'

declare module '@/platform/events' {
  interface AppEvents {
    /** The service has answered a form after the user had left it. He may have opened the form again meanwhile. */
    leftFormAnswered: { form: string; isAccepted: boolean }
  }
}

interface Kept {
  form: string
  /** The fields that the user has changed. */
  typed: Values
  known: FormKnown
  /** The user has left the form, and may want to fill it in differently now. */
  hasLeft?: boolean
}
/** So many forms are kept; the oldest are dropped. */
const MOST = 20
/**
 * A form may be sent without any typing, such as a claim for goods. After a day, opening it again means another claim.
 */
const DAY = 24 * 3600000
/** These fields are never kept on the phone, at any depth of a form. */
const SECRET = ['password', 'again', 'smsCode', 'idCard', 'authIdNum']
const withoutSecrets = <T>(value: T): T =>
  JSON.parse(JSON.stringify(value, (key, part) => (SECRET.includes(key) ? '' : part)))

/**
 * Changes the draft's objects in place, as the page may hold one of them. Records that the user has chosen (they have
 * an `id`) are replaced instead: they belong to the list that they were chosen from.
 */
function put(draft: Values, values: Values) {
  for (const [key, value] of Object.entries(values)) {
    const present = draft[key]
    if (!isRecord(present) || !isRecord(value) || 'id' in present) draft[key] = value
    else {
      for (const gone of Object.keys(present)) if (!(gone in value)) delete present[gone]
      put(present, value)
    }
  }
}

/** Sets the form's values, twice: some pages clear a field when another one changes. */
export async function fill(draft: object, values: Values) {
  put(draft as Values, valuesOf(values))
  await nextTick()
  put(draft as Values, valuesOf(values))
}

function endOf({ statusCode, isUnheard, isUnsent }: Envelope<unknown, unknown>, accepted: number[]) {
  if (accepted.includes(statusCode)) return 'accepted'
  if (isUnheard) return 'unheard'
  return statusCode < 100 || isUnsent ? 'unsent' : 'refused'
}

interface Options {
  /** The id of what the form is about, where addresses that say more lead to the same form. */
  record?: string
  /** Fields that aren't restored, such as a decision. */
  unkept?: readonly PropertyKey[]
  /** The text stays when the user leaves the page. */
  outlivesPage?: boolean
  /** Colleagues may change the record meanwhile. Where both have changed the same, the user says whose value stays. */
  isShared?: boolean
  rowNames?: Naming[]
}

/**
 * Keeps on the phone what the user has typed into a form, from `begin` on: he finds it when he opens the same form
 * again in the same company, also after another sign-in or a restart. It is deleted once the form is sent, and when the
 * user leaves a form that he has never tried to send.
 */
export function useFormDraft(draft: object, { record, unkept = [], outlivesPage, isShared, rowNames }: Options = {}) {
  const { path, query, given, isClosed, close } = usePage()
  const user = store.userInfo?.userId
  const place = ownKey('formDrafts')
  /** Without a record in the address, the values handed to the page tell one form from another. */
  const namesRecord = Object.keys(query).some((key) => /id$/i.test(key))
  const formOf = (id = record) => JSON.stringify([path, id ?? query, namesRecord ? null : given, Object.keys(draft)])
  let form = formOf()
  /** Undefined before `begin` and after `finish`. */
  const known = shallowRef<FormKnown>()

  const all = () => (user && getStorage<Kept[]>(place)) || []
  const hasWords = ({ typed }: Kept) => Object.keys(typed).length > 0
  const isWorthIt = (kept: Kept) =>
    hasWords(kept) || (mayHaveArrived(kept.known) && Date.now() - (kept.known.sentAt ?? 0) < DAY)
  const mine = () => all().find((one) => one.form === form && isWorthIt(one))
  function write(kept?: Kept) {
    const before = all()
    const others = before.filter((one) => one.form !== form)
    const own = kept && isWorthIt(kept) ? [kept] : []
    if (user && (own.length || others.length < before.length)) setStorage(place, [...own, ...others].slice(0, MOST))
  }
  function keep(now = valuesOf(draft)) {
    if (!known.value) return
    const { read, safe, sent, ...rest } = known.value
    const own = [now, ...sent.slice(-1)].map(withoutSecrets)
    const changed = [...new Set(own.flatMap((values) => changedIn(values, withoutSecrets(safe))))].filter(
      (key) => !unkept.includes(key),
    )
    const only = (values: Values) => withoutSecrets(Object.fromEntries(changed.map((key) => [key, values[key]])))
    const about = { ...rest, read: only(read), safe: only(safe), sent: sent.map(only) }
    write({ form, typed: only(now), known: about, hasLeft })
  }
  // `JSON.parse` is much quicker than another walk through the reactive draft.
  watch(
    () => JSON.stringify(draft),
    (text) => keep(JSON.parse(text)),
  )

  let gone = false
  let hasLeft = false
  onUnmounted(() => {
    gone = true
    hasLeft = !outlivesPage && (hasLeft || isClosed())
    if (known.value && hasLeft && !isUnfinished(known.value)) write()
    else keep()
  })

  /** The values that `restore` has filled in. */
  let restored: Values = {}
  useEvent('leftFormAnswered', ({ form: which, isAccepted }) => {
    if (which !== form || !known.value) return
    if (isAccepted) {
      // The form has arrived after all. Restored values are taken out again, unless the user has changed them since.
      const { safe } = known.value
      const untouched = Object.keys(restored).filter((key) => !changedIn(restored, valuesOf(draft)).includes(key))
      put(draft as Values, valuesOf(Object.fromEntries(untouched.map((key) => [key, safe[key]]))))
    }
    known.value = isAccepted ? opened(known.value.safe) : answered(known.value, 'refused')
    keep()
  })

  /** Fills in the kept text; after a back the user is asked first. Resolves to false if he leaves the page instead. */
  async function restore() {
    const kept = mine()
    const begun = known.value
    if (!kept || !begun) return true
    const isLost = mayHaveArrived(kept.known)
    const { isOnItsWay, ...rest } = kept.known
    const state: FormKnown = isOnItsWay ? { ...rest, end: 'unheard', isAgreed: false } : rest
    const now = begun.read
    const all = (values: Values) => ({ ...now, ...values })
    const before = { ...state, read: all(state.read), safe: all(state.safe), sent: state.sent.map(all) }
    const typed = all(kept.typed)
    const news = isShared ? loaded(before, typed, now) : { known: { ...state, ...begun }, draft: typed, clashes: [] }
    // A stored row may lack keys that it was sent with, such as the size of a new file.
    const last = before.sent.at(-1) ?? before.safe
    const since = changedIn(typed, last)
    const arrived = changedIn(now, before.read).filter(
      (key) => !since.includes(key) && isSame(last[key], now[key], soundsSame),
    )
    const changed = changedIn(withoutSecrets(news.draft), withoutSecrets(now)).filter((key) => !arrived.includes(key))
    if (!changed.length) {
      // There is nothing to restore: the record has the text by now, or the form was sent as it had opened.
      const { sentAt, isAgreed } = state
      if (isLost && !(isShared && hasWords(kept))) known.value = { ...begun, end: 'unheard', sentAt, isAgreed }
      keep()
      return true
    }
    const told = news.clashes.length ? differences(news.clashes, draft, rowNames) : []
    if (kept.hasLeft || news.clashes.length) {
      const what = isLost ? '您上次提交的内容没有收到回复，可能已经成功' : '您上次填写的内容还没有提交'
      const but = news.clashes.length ? '，但原来的内容已有变化' : ''
      const content = [`${what}${but}。恢复您填写的内容？`, ...told].join('\n')
      known.value = undefined // nothing is written while the question stands
      const isWanted = await askUser({ content, confirmText: '恢复', cancelText: '不恢复' })
      if (gone) return false
      if (isWanted === undefined) {
        await close()
        return false
      }
      known.value = begun
      if (!isWanted || !mine()) {
        write()
        return true
      }
    } else toast(isLost ? '已恢复您上次填写的内容' : '已恢复您上次未提交的内容')
    known.value = { ...news.known, isAgreed: isLost && (kept.hasLeft || state.isAgreed) }
    restored = Object.fromEntries(changed.map((key) => [key, news.draft[key]]))
    await fill(draft, restored)
    restored = valuesOf(restored)
    keep()
    return true
  }

  function end(how: ReturnType<typeof endOf>) {
    if (!known.value) return
    known.value = answered(known.value, how)
    keep()
    if (gone && how !== 'unheard') emit('leftFormAnswered', { form, isAccepted: how === 'accepted' })
  }

  const isTyped = () => !!known.value && changedIn(valuesOf(draft), known.value.safe).length > 0

  return {
    known,
    /** The user leaves the form to look whether it has arrived. */
    leave() {
      hasLeft = true
    },
    /** The last send got no answer, and may have arrived. */
    unheard: computed(() => known.value?.end === 'unheard'),
    keep,
    restore,
    /** The form begins with these values; changes from here on are the user's. */
    begin(values = valuesOf(draft)) {
      known.value = { ...known.value, ...opened(values) }
    },
    /** A new record has got its id, and the form goes on as that record's. */
    belongsTo(id: string) {
      write()
      form = formOf(id)
      keep()
    },
    /** The form is over: deletes what was kept. */
    finish() {
      known.value = undefined
      write()
    },
    isTyped,
    /** Whether leaving would lose typed text. After a send that failed, the text is kept. */
    loses: () => isTyped() && !isUnfinished(known.value!),
    isThere: () => !!mine() && hasWords(mine()!),
    /**
     * Sends the form, or the `fields` of one step, and keeps how that ended, even if the user has left the page or the
     * app was closed meanwhile.
     */
    async send<E extends Envelope<unknown, unknown>>(post: () => Promise<E>, accepted = [100], fields?: string[]) {
      if (known.value) known.value = posted(known.value, valuesOf(draft), Date.now(), fields)
      keep()
      const answer = await answerOf(post())
      end(endOf(answer, accepted))
      return answer
    },
  }
}

export type FormDraft = ReturnType<typeof useFormDraft>
