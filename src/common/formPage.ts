import { computed, ref } from 'vue'
import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { askBeforeLeaving } from './leaving'
import { useSubmit, wait } from './submit'

/**
 * A page that is one form: it takes what the service proposes, is sent once, and closes. `draft` holds everything that
 * the user fills in; it is given up only on request. `<FormPage>` shows it.
 */
export function useFormPage<Start>(
  draft: object,
  {
    start,
    take,
    accepted,
    offline = '提交失败，请重试',
    sending = '正在提交...',
    stay = 1000,
  }: {
    /** Asks for what the form begins with; nothing can be sent until it is there. */
    start?: () => Promise<Envelope<Start>>
    take?: (given: Start) => unknown
    accepted?: number[]
    /** What the user is told without network. */
    offline?: string
    /** What covers the page while it is sent. */
    sending?: string
    /** For how long the page can be seen after the success. */
    stay?: number
  } = {},
) {
  const { close } = usePage()
  const { submitting, submit } = useSubmit({ accepted, offline })
  const state = ref<'loading' | 'failed' | 'ready'>('ready')
  const locked = computed(() => submitting.value || state.value === 'loading')
  let untouched = JSON.stringify(draft)
  let uploading = 0
  let done = false

  async function load() {
    if (!start) return
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(start())
    if (statusCode === 100) {
      take?.(data)
      untouched = JSON.stringify(draft)
      state.value = 'ready'
    } else if (statusCode === 0) {
      toast('加载失败，请重试')
      state.value = 'failed'
    } else {
      toast(msg)
      await wait(1000)
      await close()
    }
  }
  load()

  askBeforeLeaving(() => !done && (uploading > 0 || JSON.stringify(draft) !== untouched))

  /** Whether all files are there. If not, the user is told. */
  function isComplete() {
    if (uploading) toast('附件正在上传，请稍候')
    return !uploading
  }

  async function covered<T>(asked: () => Promise<T>) {
    showLoading(sending)
    try {
      return await asked()
    } finally {
      hideLoading()
    }
  }

  return {
    state,
    locked,
    load,
    isComplete,
    /** For each list of attachments: `v-bind="uploads"`. */
    uploads: { onStartUpload: () => uploading++, onEndUpload: () => uploading-- },
    async send<T>(post: () => Promise<Envelope<T>>, after: (answer: Envelope<T>) => unknown) {
      if (!isComplete()) return
      await submit(
        () => covered(post),
        async (answer) => {
          done = true
          after(answer)
          await wait(stay)
          await close()
        },
      )
    },
  }
}

export type FormFrame = Pick<ReturnType<typeof useFormPage>, 'state' | 'locked' | 'load'>
