// The interview is written down: what anybody types is on the service seconds later, whatever the network does.
import { useDebounceFn } from '@vueuse/core'
import { computed, onUnmounted, ref } from 'vue'
import { type Interview, taskSaveContent, taskSubmit } from '@/api/employeeInterview'
import { wait } from '@/common/submit'
import { cover, showModal, toast } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onNetwork } from '@/platform/lifecycle'
import { onPageHide, onUserBack, usePage } from '@/platform/pages/page'
import type { Envelope } from '@/service/request'
import { store } from '@/store'
import type { Answer } from './answers'
import { useContent } from './content'
import { mergeText } from './mergeText'
import { titleOf } from './questions'

/** What was typed is saved once nobody has typed for so long, in ms. */
const PAUSE = 800
/** Who types without such a pause is saved after so long all the same. */
const LONGEST = 4000
/** After a failed save the next one waits for so long: each time the next of these, then always the last. */
const RETRIES = [2000, 5000, 10000, 30000]
/** A colleague's older save may take the place of the last one: it is looked for after so long, then after twice that. */
const SETTLE = 4000

/** `show` hears of what the interview has become meanwhile. */
export function useWriting(id: string, show: (interview: Interview) => unknown) {
  const page = usePage()
  const { userInfo } = store
  const written = useContent(id)
  const { load, send, hasUnsaved } = written

  let running: Promise<unknown> = Promise.resolve()
  /** Loads, saves and submissions wait for each other. */
  function inTurn<T>(act: () => Promise<T>): Promise<T> {
    const done = running.then(act)
    running = done.catch(() => {})
    return done
  }

  const failure = ref('')
  let failures = 0
  /** Loads since the last save, which look whether it has lasted. */
  let looks = 0
  let isClosed = false
  let timer: ReturnType<typeof setTimeout> | undefined
  function saveIn(time: number) {
    clearTimeout(timer)
    timer = setTimeout(() => store.userInfo?.userId === userInfo?.userId && save(), time)
  }
  function fail({ statusCode, msg }: Pick<Envelope, 'statusCode' | 'msg'>) {
    const isNews = !failure.value
    failure.value = (statusCode && msg) || '自动保存失败'
    if (isNews && page.isShown()) toast(failure.value)
    if (!isClosed) saveIn(RETRIES[Math.min(failures++, RETRIES.length - 1)]!)
    return false
  }
  async function saveNow() {
    clearTimeout(timer)
    const loaded = await load()
    const isLoaded = loaded.statusCode === 100
    if (!isLoaded && hasUnsaved()) return fail(loaded)
    if (isLoaded) show(loaded.data)
    if (hasUnsaved()) {
      const answer = await send(taskSaveContent)
      if (answer.statusCode !== 100) return fail(answer)
      looks = 0
    }
    failure.value = ''
    failures = 0
    if (hasUnsaved()) saveIn(PAUSE)
    else if (written.isSettling()) saveIn(SETTLE * 2 ** (isLoaded ? looks++ : 0))
    return true
  }
  let next: Promise<boolean> | undefined
  /** Promises whether everything typed so far is stored. */
  function save() {
    next ??= inTurn(() => {
      next = undefined
      return saveNow()
    })
    return next
  }
  const saveSoon = useDebounceFn(save, PAUSE, { maxWait: LONGEST })

  const submit = () =>
    inTurn(async (): Promise<Envelope> => {
      const loaded = await load()
      const open = loaded.statusCode === 100 && written.findOpen()
      if (open) return { ...loaded, statusCode: 101, msg: `必填问题未完成：${titleOf(open)}` }
      return loaded.statusCode === 100 ? send(taskSubmit) : { ...loaded, isUnheard: false } // nothing was sent
    })

  const saveAny = () => {
    if (hasUnsaved()) save()
  }
  onPageHide(saveAny)
  const stop = onNetwork(saveAny)
  onUserBack(async () => {
    hideKeyboard()
    if (!hasUnsaved()) return false
    await cover(Promise.race([save(), wait(5000)]), '正在保存...')
    if (!hasUnsaved()) return false
    const question = '还有内容没有保存成功。离开后会留在本机，下次打开时继续保存。'
    return !(await showModal({ content: question, confirmText: '离开', cancelText: '继续填写' }))
  })
  onUnmounted(() => {
    isClosed = true
    stop()
  })

  return {
    ...written,
    async load() {
      const answer = await load()
      // The phone has kept something from another time, or a colleague's save has overtaken the last one.
      if (hasUnsaved() || written.isSettling()) saveSoon()
      return answer
    },
    failure,
    status: computed(() => failure.value || (written.unsaved.value.length ? '自动保存中...' : '已自动保存')),
    choose(at: number, answer: Answer) {
      written.change(at, answer)
      save() // of two choices the later one counts
    },
    /** `before` stood in the field when the user began to change it, and may be older than what is here by now. */
    type(at: number, before: string, text: string) {
      written.change(at, mergeText(before, text, String(written.content.value[at] ?? '')))
      saveSoon()
    },
    submit,
  }
}
