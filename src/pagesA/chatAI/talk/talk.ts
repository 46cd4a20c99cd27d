// The open conversation: what is shown of it, and how that is kept.
import { reactive, ref, shallowRef } from 'vue'
import * as chatApi from '@/api/chatAI'
import { MessageStatus } from '@/api/chatAI'
import { answerOf } from '@/service/request'
import { type Exchange, fold, isFinal, isRunning } from './exchange'
import { idOf, joinPage } from './history'
import { buildSessionName, getSessionById, isNameless, listSessions, removeSession, upsertSession } from './sessions'

const PAGE = 20
const UNSENT = '这个问题没有发出，请重新发送'
/** What the phone should know of an answer at once, beside its text. */
const KEPT = ['requestId', 'status', 'isSettled', 'feedbackType'] as const
type Fold = Parameters<typeof fold>

/** Without an id it is the latest one, or with `begins` one that the first question creates. */
export function useTalk(wanted?: string, begins = false) {
  const latest = () => (begins ? undefined : listSessions()[0])
  const stored = wanted ? getSessionById(wanted) : latest()
  const sessionId = ref(wanted || stored?.sessionId || '')
  const name = ref(isNameless(stored?.name) ? '' : (stored?.name ?? ''))
  const exchanges = shallowRef<Exchange[]>((stored?.recentMessages ?? []).map((one) => ({ ...one, isLive: false })))
  /** What is typed. */
  const question = ref('')
  const history = reactive({ isKnown: begins, loading: false, hasMore: false, before: '', failure: '' })

  let saving: ReturnType<typeof setTimeout> | undefined
  const find = (key: string) => exchanges.value.find((one) => one.key === key)
  function save() {
    clearTimeout(saving)
    const last = exchanges.value.at(-1)
    if (!sessionId.value || !last) return
    upsertSession({
      sessionId: sessionId.value,
      name: name.value || buildSessionName(exchanges.value[0]!.question),
      lastQuestion: last.question,
      lastContent: last.answer || last.question,
      updateTime: last.questionTime,
      recentMessages: exchanges.value,
    })
  }
  /** Once the screen shows what has changed: writing a long conversation takes longer than a frame. */
  function saveSoon() {
    clearTimeout(saving)
    saving = setTimeout(save, 200)
  }
  /** Changes an exchange. The newest question can be sent again if it comes to nothing, unless something else is typed. */
  function change(key: string, edit: (one: Exchange) => Exchange) {
    const before = find(key)
    const now = before && edit(before)
    if (!now || now === before) return
    // The history may have brought the same question before its own stream has named it.
    const isTwin = ({ requestId }: Exchange) => requestId !== before.requestId && requestId === now.requestId
    exchanges.value = exchanges.value.filter((one) => !isTwin(one)).map((one) => (one === before ? now : one))
    if (isRunning(before) && now.status < 0 && now === exchanges.value.at(-1)) question.value ||= now.question
    if (KEPT.some((name) => now[name] !== before[name])) saveSoon()
  }

  /** For who comes without a conversation, the latest. False without network: then it is asked again. */
  async function findLatest() {
    const { statusCode, data } = await answerOf(chatApi.sessionList({ pageIndex: 1, pageSize: 1 }))
    // Who has asked meanwhile has begun another.
    if (statusCode === 100 && !exchanges.value.length) sessionId.value ||= data.items[0]?.sessionId ?? ''
    return statusCode !== 0
  }
  /** Answers why it hasn't come. */
  async function loadPage(isNewest: boolean, put = (set: () => void): unknown => set()): Promise<string | undefined> {
    if (history.loading) return
    history.loading = true
    const isAsked = !!sessionId.value || history.isKnown || (await findLatest())
    const id = sessionId.value
    const before = isNewest ? '' : history.before
    const answer = id
      ? await answerOf(chatApi.sessionDetail({ sessionId: id, beforeRequestId: before, take: PAGE }))
      : null
    history.loading = false
    if (id !== sessionId.value) return
    if (!answer) {
      history.isKnown = isAsked
      return
    }
    const { statusCode, msg, data } = answer
    if (statusCode === 100) history.failure = ''
    else if (!history.isKnown || history.failure) history.failure = msg || '加载失败'
    history.isKnown ||= statusCode !== 0
    if (statusCode !== 100) return msg || '加载失败'
    // Who has read further back already goes on from there.
    const isJoined = data.records.some((one) => exchanges.value.some(({ requestId }) => requestId === idOf(one)))
    if (!isNewest || !history.before || !isJoined)
      Object.assign(history, { hasMore: data.hasMore === true, before: data.nextBeforeRequestId ?? '' })
    const known = [name.value, ...exchanges.value]
    if (!isNameless(data.name)) name.value = data.name!
    await put(() => {
      exchanges.value = joinPage(exchanges.value, data.records, isNewest)
    })
    const unsent = exchanges.value.filter((one) => !one.requestId && !one.isLive && !isFinal(one.status))
    for (const { key } of isNewest ? unsent : [])
      change(key, (one) => ({ ...one, status: MessageStatus.failed, isSettled: true, errorMessage: UNSENT }))
    // Writing a long conversation takes longer than a frame.
    const now = [name.value, ...exchanges.value]
    if (now.length !== known.length || now.some((one, at) => one !== known[at])) save()
  }

  return {
    /** Nobody has asked anything in it yet, as far as this phone knows. */
    isNew: !sessionId.value || (!!stored && !stored.lastQuestion),
    sessionId,
    name,
    exchanges,
    question,
    history,
    find,
    change,
    save,
    take: <From extends Fold[1]>(key: string, from: From, news: Parameters<typeof fold<From>>[2]) =>
      change(key, (one) => fold(one, from, news)),
    add(one: Exchange) {
      exchanges.value = [...exchanges.value, one]
      save()
    },
    loadNewest: () => loadPage(true),
    /** `keepPlace` puts them above what is read. */
    loadOlder: async (keepPlace: (set: () => void) => unknown) =>
      history.hasMore ? loadPage(false, keepPlace) : undefined,
    /** The service doesn't know the conversation any more: whatever is asked next begins another. */
    startAnew() {
      removeSession(sessionId.value)
      sessionId.value = ''
      name.value = ''
      exchanges.value = []
      Object.assign(history, { isKnown: true, hasMore: false, before: '', failure: '' })
    },
  }
}
export type Talk = ReturnType<typeof useTalk>
