import { computed, ref } from 'vue'
import { cover, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { useFormFiles } from './formFiles'
import { askBeforeLeaving } from './leaving'
import { useSubmit, wait } from './submit'

/**
 * A page that is one form: it takes what the service proposes, is sent once, and closes. `draft` holds everything that
 * the user fills in; it is given up only on request. `<form-page>` shows it, with `<form-rows>`.
 */
export function useFormPage<Start>(
  draft: object,
  {
    start,
    take,
    accepted,
    unloaded = '加载失败，请重试',
    offline = '提交失败，请重试',
    sending = '正在提交...',
    stay = 1000,
  }: {
    /** Asks for what the form begins with; nothing can be sent until it is there. */
    start?: () => Promise<Envelope<Start>>
    take?: (given: Start) => unknown
    accepted?: number[]
    /** What the user is told without network, at the start and when the form is sent. */
    unloaded?: string
    offline?: string
    /** What covers the page while it is sent. */
    sending?: string
    /** For how long the page can be seen after the success. */
    stay?: number
  } = {},
) {
  const { close } = usePage()
  const { submitting, submit } = useSubmit({ accepted, offline })
  const { isPending, isComplete } = useFormFiles()
  const state = ref<'loading' | 'failed' | 'ready'>('ready')
  const locked = computed(() => submitting.value || state.value === 'loading')
  const now = () => JSON.stringify(draft)
  let kept = now()
  let done = false

  async function load() {
    if (!start) return
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(start())
    if (statusCode && statusCode !== 100) {
      toast(msg)
      await wait(1000)
      return close()
    }
    let taken = false
    try {
      if (!statusCode) return toast(unloaded)
      await take?.(data)
      kept = now()
      taken = true
    } finally {
      state.value = taken ? 'ready' : 'failed' // also when the answer lacks what `take` needs
    }
  }
  load()

  askBeforeLeaving(() => !done && (isPending() || now() !== kept))

  /** Sends anything. The page stays as it is, locked until `after` has ended; the user reads the service's answer. */
  const step = <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
    submit(
      () => cover(post(), sending, { holdsBack: true }),
      (answer) => {
        toast(answer.msg)
        return after?.(answer)
      },
    )

  /** Stores the form. The page stays, and may be left without a question. */
  async function save<T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) {
    if (!isComplete()) return false
    const sent = now()
    return step(post, (answer) => {
      kept = sent
      return after?.(answer)
    })
  }

  return {
    state,
    locked,
    load,
    isComplete,
    step,
    save,
    /** Stores the form and closes the page, once `after` has ended. */
    send: <T>(post: () => Promise<Envelope<T>>, after?: (answer: Envelope<T>) => unknown) =>
      save(post, async (answer) => {
        done = true
        await after?.(answer)
        await wait(stay)
        await close()
      }),
  }
}

export type FormFrame = Pick<ReturnType<typeof useFormPage>, 'state' | 'locked' | 'load'>
