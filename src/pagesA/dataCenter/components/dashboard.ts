import { type InjectionKey, inject, onUnmounted, ref, shallowReactive, watch } from 'vue'
import { getTemplateDetail, type ScreenHeader } from '@/api/dataCenter'
import { toast } from '@/platform/dialogs'
import { onPageHide, onPageShow } from '@/platform/pages/page'
import { answerOf } from '@/service/request'
import { renewed } from './figures'
import type { Template } from './templates'

const EVERY = 90_000
const NO_ANSWER = '获取看板数据失败'

/** The room that a dashboard has. */
export interface Box {
  width: number
  height: number
  isLandscape: boolean
  /** So large that all of it is in sight at once. */
  isWall: boolean
}

/** What is known of a dashboard. */
export interface Known {
  header?: ScreenHeader
  figures?: Record<string, unknown>
  /** Why there is nothing, or nothing newer. */
  failure: string
  askedAt: number
  answeredAt: number
  /** The service won't tell: only a tap asks again. */
  isRefused: boolean
  turn: number
}
/** By their ids. Whoever shows several in turn provides it, and each comes round again with its last figures. */
export const KNOWN: InjectionKey<Map<string, Known>> = Symbol('known')

/** Asks for a dashboard's figures again and again while its page is seen. The newest answer counts. */
export function useDashboard(id: string, { ask, keeps = [], needsHeader, refused, tells }: Template) {
  const all = inject(KNOWN, new Map<string, Known>())
  const known =
    all.get(id) ?? shallowReactive<Known>({ failure: '', askedAt: 0, answeredAt: 0, isRefused: false, turn: 0 })
  all.set(id, known)

  let timer: ReturnType<typeof setTimeout> | undefined
  const isSeen = ref(false)
  function follow() {
    clearTimeout(timer)
    const left = known.askedAt + EVERY - Date.now() // more than that after the phone's clock was set back
    if (isSeen.value && !known.isRefused) timer = setTimeout(load, Math.min(EVERY, Math.max(0, left)))
  }

  function fail(msg: string) {
    known.failure = msg || NO_ANSWER
    if (tells && known.figures) toast(known.failure)
  }
  async function load() {
    const mine = ++known.turn
    known.askedAt = Date.now()
    known.isRefused = false
    follow()
    // Each time, as figures are read by the range that somebody may have changed since.
    const header = await answerOf(getTemplateDetail({ id }), NO_ANSWER)
    if (mine !== known.turn) return
    if (header.statusCode === 100) known.header = header.data
    else if (!known.header) {
      if (!header.statusCode) return fail(header.msg)
      if (needsHeader) {
        known.isRefused = true
        follow()
        return fail(header.msg || refused || '')
      }
    }
    const { statusCode, msg, data } = await answerOf(ask({ templateId: id }), NO_ANSWER)
    if (mine !== known.turn) return
    if (statusCode !== 100) return fail(msg)
    known.figures = renewed(data, known.figures, keeps)
    known.failure = ''
    known.answeredAt = Date.now()
  }

  onPageShow(() => {
    isSeen.value = true
  })
  onPageHide(() => {
    isSeen.value = false
  })
  watch(isSeen, follow)
  onUnmounted(() => clearTimeout(timer))
  return { known, load }
}
