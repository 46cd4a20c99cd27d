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
import { isRecord } from './merge'
import { ownKey } from './ownKey'

declare module '@/platform/events' {
  interface AppEvents {
    /** The answer to a form whose user had left it. He may have opened it again meanwhile. */
    leftFormAnswered: { form: string; isAccepted: boolean }
  }
}

interface Kept {
  form: string
  /** The fields that the user has changed, and what is known of them. */
  typed: Values
  known: FormKnown
  /** He has gone back, and may want something else by now. */
  hasLeft?: boolean
}
/** Of forms that nobody opens again, the oldest go. */
const MOST = 20
/** After so long, a form that is sent as it opens is about something new, such as the next claim of the same goods. */
const DAY = 24 * 3600000
/** Fields that never stay on the phone, wherever in a form they stand: they come back empty. */
const SECRET = ['password', 'again', 'smsCode', 'idCard', 'authIdNum']
const withoutSecrets = <T>(value: T): T =>
  JSON.parse(JSON.stringify(value, (key, part) => (SECRET.includes(key) ? '' : part)))

/** In place, as others may hold a part of the draft. A record that was chosen is none: it belongs to its list. */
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

/** Gives a form other values. Some pages begin a field anew when another one changes: they find theirs all the same. */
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
  /** Fields that never come back: a decision, which is made anew each time, or what the page gives itself. */
  unkept?: readonly PropertyKey[]
  /** Whoever leaves the page gives nothing up. */
  outlivesPage?: boolean
  /** Colleagues may have changed the same since it was typed: then the user says whose stays. */
  isShared?: boolean
  rowNames?: Naming[]
}

/**
 * What the user has typed into a form, kept on the phone for when he opens the same form again in the same company: it
 * outlives the sign-in and the app. It goes once it is sent, and with a page that was closed before it was ever sent. It
 * starts with `begin`.
 */
export function useFormDraft(draft: object, { record, unkept = [], outlivesPage, isShared, rowNames }: Options = {}) {
  const { path, query, given, isClosed, close } = usePage()
  const user = store.userInfo?.userId
  const place = ownKey('formDrafts')
  /** What was handed over tells forms apart where the address names no record. */
  const namesRecord = Object.keys(query).some((key) => /id$/i.test(key))
  const form = JSON.stringify([path, record ?? query, namesRecord ? null : given, Object.keys(draft)])
  /** Nothing before the form begins, and once it is over. */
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
  function keep() {
    if (!known.value) return
    const { read, safe, sent, ...rest } = known.value
    const now = valuesOf(draft)
    const own = [now, ...sent.slice(-1)].map(withoutSecrets)
    const changed = [...new Set(own.flatMap((values) => changedIn(values, withoutSecrets(safe))))].filter(
      (key) => !unkept.includes(key),
    )
    const only = (values: Values) => withoutSecrets(Object.fromEntries(changed.map((key) => [key, values[key]])))
    const about = { ...rest, read: only(read), safe: only(safe), sent: sent.map(only) }
    write({ form, typed: only(now), known: about, hasLeft })
  }
  watch(() => JSON.stringify(draft), keep)

  let gone = false
  let hasLeft = false
  onUnmounted(() => {
    gone = true
    hasLeft = !outlivesPage && (hasLeft || isClosed())
    if (known.value && hasLeft && !isUnfinished(known.value)) write()
    else keep()
  })

  /** What `restore` has filled in. */
  let restored: Values = {}
  useEvent('leftFormAnswered', ({ form: which, isAccepted }) => {
    if (which !== form || !known.value) return
    if (isAccepted) {
      // It has arrived after all: what was put back goes, but for what the user has changed since.
      const { safe } = known.value
      const untouched = Object.keys(restored).filter((key) => !changedIn(restored, valuesOf(draft)).includes(key))
      put(draft as Values, valuesOf(Object.fromEntries(untouched.map((key) => [key, safe[key]]))))
    }
    known.value = isAccepted ? opened(known.value.safe) : answered(known.value, 'refused')
    keep()
  })

  /** Puts back what the user had changed, if he wants it. Promises whether he stays. */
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
    const changed = changedIn(withoutSecrets(news.draft), withoutSecrets(now))
    if (!changed.length) {
      // The record has it by now, or it was sent as it had opened.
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
      known.value = undefined // until he has answered, it stays as it is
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
    /** The user goes to look elsewhere. */
    leave() {
      hasLeft = true
    },
    /** The last send may have arrived. */
    unheard: computed(() => known.value?.end === 'unheard'),
    keep,
    restore,
    /** So much stands there without the user. */
    begin(values = valuesOf(draft)) {
      known.value = { ...known.value, ...opened(values) }
    },
    /** Nothing is left to keep. */
    finish() {
      known.value = undefined
      write()
    },
    isTyped,
    /** Whether leaving would lose something that the user has typed. What he has tried to send waits for him. */
    loses: () => isTyped() && !isUnfinished(known.value!),
    isThere: () => !!mine() && hasWords(mine()!),
    /**
     * Sends it, or the `fields` of one step, and remembers how that ended: also when the user has left, or the app has
     * ended meanwhile.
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
