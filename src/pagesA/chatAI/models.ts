// The models to choose from, the user's points, and what else the service says of the assistant.
import { computed, ref, shallowRef } from 'vue'
import { type ChatModel, getConfig } from '@/api/chatAI'
import { toast } from '@/platform/dialogs'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { answerOf } from '@/service/request'
import { store } from '@/store'

const CHOICE = 'chatAI_mobile_selectedProviderId'
const AUTO: ChatModel = { providerId: '', vendorName: 'Auto' }
const NOT_READY = '当前模型未完成配置，请改选其他模型'

export const getModelDisplayName = ({ vendorName, text, providerKey, providerId }: ChatModel) => {
  const name = vendorName?.trim() || String(text || providerKey || providerId || 'Auto').trim()
  return vendorName?.trim() ? name : name.split('/')[0]!.trim() || name
}
export const isReady = ({ configured }: ChatModel) => configured !== false
export const appName = () => store.appConfig.appName?.trim() || 'Quorvel'

export function useModels() {
  const models = shallowRef<ChatModel[]>([AUTO])
  const providerId = ref(getStorage<string>(CHOICE) ?? '')
  const showReasoningTrace = ref(true)
  const version = ref('V4.0')
  const surplusPoints = ref(0)

  const selected = computed(() => models.value.find((one) => one.providerId === providerId.value) ?? AUTO)
  const summary = computed(() => {
    const head = `${appName()}AI智能体${version.value.replace(/^v/i, '')}`
    const price = Number(selected.value.price) || 0
    return price > 0
      ? `${head}，每千字 ${price} 算力点。`
      : `${head}，当前使用 ${getModelDisplayName(selected.value)}。`
  })
  const points = computed(() => surplusPoints.value.toFixed(2).replace(/\.00$/, ''))

  function choose(model: ChatModel) {
    if (!isReady(model)) {
      toast(model.configHint || NOT_READY)
      return false
    }
    providerId.value = model.providerId
    if (model.providerId) setStorage(CHOICE, model.providerId)
    else removeStorage(CHOICE)
    return true
  }
  async function load() {
    const { statusCode, data } = await answerOf(getConfig())
    if (statusCode !== 100) return
    const known = data.modelList.filter((one) => one.providerId)
    models.value = [AUTO, ...known.map((one) => ({ ...one, providerId: String(one.providerId) }))]
    showReasoningTrace.value = data.showReasoningTrace !== false
    version.value = data.version || 'V4.0'
    surplusPoints.value = Number(data.surplusPoints) || 0
    // Of no use any more: the service chooses.
    if (providerId.value && (!selected.value.providerId || !isReady(selected.value))) choose(AUTO)
  }
  return { models, selected, providerId, showReasoningTrace, summary, points, choose, load }
}
