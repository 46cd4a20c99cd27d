// The form on its page, for real, and the user who answers what he is asked.
import { setImmediate } from 'node:timers'
import { vi } from 'vitest'
import { createApp, reactive, toRaw, watch } from 'vue'
import { type FormRow, formTable } from '@/common/form'
import { useFormPage } from '@/common/formPage'
import { questions, sheets, shownToast } from '@/platform/dialogs'
import { PAGE } from '@/platform/pages/page'
import { openAddress, stack, userBack } from '@/platform/pages/stack'
import { freshApp } from '../service'
import type { Draft, Kind } from './record'
import type { Service } from './service'

/** In the first place that fits. */
const QUESTIONS = [
  ['repeat', /再次提交/],
  ['restore', /恢复/],
  ['whose', /有人修改/],
  ['drop', /放弃/],
  ['look', /去查看/],
] as const
export type Answer = 'yes' | 'no' | 'back'
export interface Asked {
  what: (typeof QUESTIONS)[number][0] | 'unknown'
  text: string
}
/** What the user has been told in one line. */
export const heard: string[] = []
watch(
  () => shownToast.text,
  (text) => text && heard.push(text),
  { flush: 'sync' },
)

const quiet = () => new Promise<void>((done) => setImmediate(done))

/** Lets time pass until what the user has begun is over. Answers what he was asked meanwhile, always with the same. */
export async function until(begun: Promise<unknown>, answer: Answer) {
  const asked: Asked[] = []
  let isDone = false
  let last: unknown
  const ended = begun.finally(() => {
    isDone = true
  })
  for (let still = 0, rounds = 0; still < 5; rounds++) {
    if (rounds > 100) throw new Error('it never ends')
    await quiet()
    const [question] = questions
    const [sheet] = sheets
    if (question || sheet) {
      const text = question ? [question.content, question.confirmText, question.cancelText].join(' ') : sheet?.title
      const what = QUESTIONS.find(([, words]) => words.test(text ?? ''))?.[0] ?? 'unknown'
      if (last !== (question ?? sheet)) asked.push({ what, text: question?.content ?? text ?? '' })
      last = question ?? sheet
      if (answer === 'back') userBack()
      else if (question) question.answer(answer === 'yes')
      else sheet?.answer(answer === 'yes' ? 0 : 1)
      still = 0
    } else if (isDone) still++
    vi.advanceTimersByTime(500)
  }
  await ended
  return asked
}

const ROWS: FormRow<Required<Draft>>[] = [
  { kind: 'text', key: 'title', label: '名称' },
  { kind: 'number', key: 'price', label: '金额' },
  { kind: 'long', key: 'remark', label: '说明' },
  { kind: 'switch', key: 'isTight', label: '无泄漏' },
]
const OPTIONS = [
  { label: '通过', value: 1 },
  { label: '驳回', value: 0 },
]
const DECISION: FormRow<Required<Draft>> = { kind: 'chips', key: 'pass', label: '审核结果', options: OPTIONS }

export type Screen = Awaited<ReturnType<typeof openForm>>
/** Opens the form on a page of its own, always about the same record. */
export async function openForm({ blank, options }: Kind, service: Service) {
  const page = (await openAddress('/form?id=record-1'))!
  const draft = reactive(blank())
  let form!: ReturnType<typeof useFormPage>
  const app = createApp({
    setup() {
      formTable(draft as Required<Draft>, () => ('pass' in draft ? [...ROWS, DECISION] : ROWS))
      form = useFormPage<Partial<Draft>, Draft>(draft, {
        ...options,
        start: service.start,
        take: (given) => Object.assign(draft, given),
        rowNames: [{ key: 'count', label: '数量' }],
      })
    },
    render: () => null,
  }).provide(PAGE, page)
  app.mount(document.createElement('div'))
  const isOpen = () => stack.includes(page)
  watch(isOpen, () => app.unmount(), { flush: 'post', once: true })
  const post = () => service.post(toRaw(draft))
  return {
    draft,
    isOpen,
    /** The page closes once it is accepted, or stays. */
    send: (closes: boolean) => (closes ? form.send(post) : form.save(post)),
  }
}

/**
 * Ends the app without a word to its pages, and starts it. Only what lies on the phone is there again. `giveUp` ends what
 * is still under way.
 */
export async function startAnew(giveUp = () => {}) {
  const kept = { ...localStorage }
  await freshApp()
  giveUp()
  await quiet()
  for (const { answer } of [...questions]) answer(false)
  for (const { answer } of [...sheets]) answer(-1)
  await quiet()
  localStorage.clear()
  for (const [key, text] of Object.entries(kept)) localStorage.setItem(key, text)
}
