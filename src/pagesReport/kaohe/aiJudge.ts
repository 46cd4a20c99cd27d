import { computed, type Ref, ref, shallowRef } from 'vue'
import { type BusinessQuestion, submitBusinessRequestSync } from '@/api/richText'
import { createDefaultBusinessRuntimeState } from '@/common/business/state'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

type About = Pick<BusinessQuestion, 'bizId' | 'bizData'>

/** Lets the AI write a report's judgement. Words of the user's own stay: beside them the AI's are only offered. */
export function useAiJudge(judgement: Ref<string>, about: () => About) {
  const state = shallowRef(createDefaultBusinessRuntimeState())
  const shown = ref(false)
  /** The judgement stands as it will be read, until the user edits it. */
  const isPreview = ref(false)
  let written = ''

  function apply() {
    written = state.value.result
    judgement.value = written
    isPreview.value = true
    shown.value = false
  }

  async function ask() {
    shown.value = true
    if (state.value.loading) return
    state.value = { ...createDefaultBusinessRuntimeState(), loading: true }
    const question = { bizType: 6, bizAction: 'judge', returnMessageRecord: true, ...about() } as const
    const { statusCode, msg, data } = await answerOf(submitBusinessRequestSync(question))
    const result = (statusCode === 100 && (data?.answer || data?.result)) || ''
    state.value = { ...createDefaultBusinessRuntimeState(), statusCode, result }
    if (result && judgement.value.trim() && judgement.value !== written) {
      shown.value = true
      return
    }
    shown.value = false
    if (result) apply()
    else if (statusCode === 0) toast('网络错误！')
    else if (statusCode > 100) toast(msg || 'AI生成失败，请稍后重试')
  }

  return { state, shown, isPreview, isOffered: computed(() => !!state.value.result), ask, apply }
}
