import { nextTick, onUnmounted, watch } from 'vue'
import { showModal, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { getStorage, setStorage } from '@/platform/storage'
import { store } from '@/store'
import { differences } from './differences'
import type { Naming } from './form'
import { isRecord, merge } from './merge'
import { ownKey } from './ownKey'

type Values = Record<string, unknown>
/** Each field as text, so that it can be compared and stored. */
export type Texts = Record<string, string | undefined>
interface Kept {
  form: string
  /** The fields that the user has changed: as they were, and as they are. */
  was: Texts
  typed: Texts
  /** When it was sent, where nobody knows whether it has arrived. */
  sentAt?: number
}
/** Of forms that nobody opens again, the oldest go. */
const MOST = 20
/** After so long, a form that is sent as it opens is about something new, such as the next claim of the same goods. */
const DAY = 24 * 3600000
/** Fields that never stay on the phone, wherever in a form they stand: they come back empty. */
const SECRET = ['password', 'again', 'smsCode', 'idCard', 'authIdNum']
const hidden = (key: string, value: unknown) => (SECRET.includes(key) ? '' : value)

export const textsOf = (draft: object): Texts =>
  Object.fromEntries(Object.entries(draft).map(([key, value]) => [key, JSON.stringify(value)]))
/** The fields that differ from `base`, which is there without the user. */
export const changedIn = (texts: Texts, base: Texts) => Object.keys(texts).filter((key) => texts[key] !== base[key])

const withoutSecrets = (texts: Texts): Texts =>
  Object.fromEntries(
    Object.entries(texts).flatMap(([key, text]) => {
      if (SECRET.includes(key)) return []
      const hasSome = SECRET.some((name) => text?.includes(`"${name}":`))
      return [[key, hasSome ? JSON.stringify(JSON.parse(text ?? ''), hidden) : text]]
    }),
  )

/** The fields themselves. */
export const valuesIn = (texts: Texts): Values =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, text && JSON.parse(text)]))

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
  const copy = () => JSON.parse(JSON.stringify(values))
  put(draft as Values, copy())
  await nextTick()
  put(draft as Values, copy())
}

interface Options {
  /** What stands there without the user; nothing while there is nothing to keep. */
  base: () => Texts | undefined
  /** Whether it was sent, and the outcome isn't known. */
  isSending: () => boolean
  /** The id of what the form is about, where addresses that say more lead to the same form. */
  record?: string
  unkept?: readonly PropertyKey[]
  /** Whoever leaves the page gives nothing up. */
  outlivesPage?: boolean
  rowNames?: Naming[]
}

/**
 * What the user has typed into a form, kept on the phone for when he opens the same form again in the same company: it
 * outlives the sign-in and the app. It goes once it is sent, and with a page that was closed. `unkept` never gets there.
 * That a form was sent without an answer is remembered also where nothing was typed.
 */
export function useFormDraft(draft: object, { base, isSending, record, unkept = [], outlivesPage, rowNames }: Options) {
  const { path, query, given, isClosed } = usePage()
  const user = store.userInfo?.userId
  const place = ownKey('forms')
  /** What was handed over tells forms apart where the address names no record. */
  const namesRecord = Object.keys(query).some((key) => /id$/i.test(key))
  const form = JSON.stringify([path, record ?? query, namesRecord ? null : given, Object.keys(draft)])

  const all = () => (user && getStorage<Kept[]>(place)) || []
  const nothing: Kept = { form, was: {}, typed: {} }
  const isTyped = ({ typed }: Kept) => Object.keys(typed).length > 0
  const isWorthIt = (kept: Kept) => isTyped(kept) || Date.now() - (kept.sentAt ?? 0) < DAY
  const mine = () => all().find((one) => one.form === form && isWorthIt(one)) ?? nothing
  function write(kept: Kept) {
    const before = all()
    const others = before.filter((one) => one.form !== form)
    const own = [kept].filter(isWorthIt)
    if (user && (own.length || others.length < before.length)) setStorage(place, [...own, ...others].slice(0, MOST))
  }

  const isThere = () => isTyped(mine())
  const drop = () => write(nothing)
  function keep() {
    const now = base()
    if (!now) return
    const [present, typed] = [now, textsOf(draft)].map(withoutSecrets) as [Texts, Texts]
    const changed = changedIn(typed, present).filter((key) => !unkept.includes(key))
    const only = (texts: Texts) => Object.fromEntries(changed.map((key) => [key, texts[key]]))
    write({ ...mine(), was: only(present), typed: only(typed) })
  }
  watch(() => JSON.stringify(draft), keep)
  onUnmounted(() => {
    const isGivenUp = isClosed() && !outlivesPage && !isSending() && base()
    if (!isGivenUp) keep()
    else if (isThere()) drop()
  })

  /** What `restore` has filled in. */
  let restored: Texts = {}

  return {
    form,
    isThere,
    drop,
    keep,
    isSent: () => !!mine().sentAt,
    mark: (isSent: boolean) => write({ ...mine(), sentAt: isSent ? Date.now() : undefined }),
    /** It has arrived after all: what was put back goes, but for what the user has changed since. */
    takeBack() {
      const now = textsOf(draft)
      const own = Object.entries(base() ?? {}).filter(([key]) => key in restored && restored[key] === now[key])
      put(draft as Values, valuesIn(Object.fromEntries(own)))
    },
    /**
     * Puts back what the user had changed, into what stands there by now. Where that has changed as well, he decides;
     * what only the page proposes, as in a form for something new, gives way.
     */
    async restore(present: Texts, isProposed = false) {
      const { was, typed, sentAt } = mine()
      const changed = changedIn(typed, withoutSecrets(present))
      if (!changed.length) return
      const now = valuesIn(present)
      const read = isProposed ? now : { ...now, ...valuesIn(was) }
      const { merged, clashes } = merge(read, { ...now, ...valuesIn(typed) }, now)
      const content = [
        '您上次填写的内容还没有提交，但原来的内容已有变化。恢复您填写的内容？',
        ...differences(clashes, draft, rowNames),
      ].join('\n')
      if (clashes.length && !(await showModal({ content, confirmText: '恢复', cancelText: '不恢复' }))) return
      const filled = Object.fromEntries(changed.map((key) => [key, merged[key]]))
      await fill(draft, filled)
      restored = textsOf(filled)
      if (!clashes.length) toast(sentAt ? '已恢复您上次填写的内容' : '已恢复您上次未提交的内容')
    },
  }
}

export type FormDraft = ReturnType<typeof useFormDraft>
