/*
 * Sends a title, its check items and the present content to the AI service and holds the reply in
 * `ai` for a preview. `generate` checks the input and switches the state, while `write` makes the
 * request and turns a failed or empty answer into a toast and undefined. The content is only read
 * here.
 */
import { onUnmounted, reactive } from 'vue'
import { type BusinessAnswer, submitBusinessRequestSync } from '@/api/richText'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

interface Subject {
  bizType?: 1 | 4
  title: string
  checkItems: string[]
}

/**
 * The first non-empty string wins: an empty `answer` with 'abc' in `bizResult` gives 'abc'.
 * Objects are passed over.
 */
const textIn = ({ answer, bizResult, result }: BusinessAnswer) =>
  [answer, bizResult, result].find((one) => one && typeof one === 'string') ?? ''

/** Lets the AI write the content. What it wrote is shown first, and taken over only when the user wants it. */
export function useAiContent({ bizType, title, checkItems }: Subject, content: () => string) {
  const ai = reactive({ loading: false, shown: false, html: '' })
  let left = false
  onUnmounted(() => {
    left = true
  })

  async function write(bizType: number): Promise<string | undefined> {
    const bizData = JSON.stringify({ title, content: encodeURIComponent(content()), checkItems })
    const { statusCode, msg, data } = await answerOf(
      submitBusinessRequestSync({ bizType, bizAction: 'addContent', returnMessageRecord: true, bizData }),
    )
    // Once the page is gone, not even a toast may follow.
    if (left) return
    if (statusCode === 0) toast('网络错误，请稍后重试')
    else if (statusCode !== 100 || !data) toast(msg || '生成失败，请稍后重试')
    else if (!textIn(data).trim()) toast('模型未生成可预览的内容，请稍后重试')
    else return textIn(data).trim()
  }

  async function generate() {
    if (ai.loading || !bizType) return
    if (bizType === 1 && !title && !checkItems.length) return toast('请输入任务标题或任务检查项！')
    if (bizType === 4 && !title) return toast('请输入项目标题！')
    Object.assign(ai, { loading: true, shown: true, html: '' })
    try {
      ai.html = (await write(bizType)) ?? ''
    } finally {
      // Runs after an exception too, so a new try is possible. Without text the preview closes
      // again.
      Object.assign(ai, { loading: false, shown: ai.html !== '' })
    }
  }

  return { ai, generate }
}
