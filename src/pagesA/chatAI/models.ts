// The models to choose from, the user's points, and what else the service says of the assistant.
import { computed, ref, shallowRef } from 'vue'
import { type ChatConfig, type ChatModel, getConfig } from '@/api/chatAI'
import { ownKey } from '@/common/ownKey'
import { toast } from '@/platform/dialogs'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { answerOf } from '@/service/request'
import { store } from '@/store'

const choiceKey = () => ownKey('chatAI_mobile_selectedProviderId')
const configKey = () => ownKey('chatAI_config')
/**
 * The empty ID means that no model is chosen, so nothing is stored for it.
 */
const AUTO: ChatModel = { providerId: '', vendorName: 'Auto' }
export const NOT_READY = '当前模型未完成配置，请改选其他模型'

/**
 * Without a vendor name, only what stands before the first slash is shown: `a/b` gives `a`, while
 * `/b` stays whole.
 */
export const getModelDisplayName = ({ vendorName, text, providerKey, providerId }: ChatModel) => {
  const name = vendorName?.trim() || String(text || providerKey || providerId || 'Auto').trim()
  return vendorName?.trim() ? name : name.split('/')[0]!.trim() || name
}
/**
 * A model that doesn't say whether it is configured counts as ready.
 */
export const isReady = ({ configured }: ChatModel) => configured !== false
export const appName = () => store.appConfig.appName?.trim() || 'Quorvel'

/**
 * Each call makes its own refs. Two callers share only the storage, so one doesn't notice a choice
 * made later in the other.
 */
export function useModels() {
  /** As the service last told this phone: the page begins as it is going to be. */
  const config = shallowRef(getStorage<ChatConfig>(configKey()))
  const providerId = ref(getStorage<string>(choiceKey()) ?? '')

  const models = computed(() => {
    // An entry without an ID would be mistaken for AUTO. The others get text IDs, since the stored
    // choice is text and the comparison below is strict: 7 would never equal '7'.
    const known = (config.value?.modelList ?? []).filter((one) => one.providerId)
    return [AUTO, ...known.map((one) => ({ ...one, providerId: String(one.providerId) }))]
  })
  // An ID that isn't in the list shows as AUTO, while `providerId` keeps it until `load` has an
  // answer to judge it by.
  const selected = computed(() => models.value.find((one) => one.providerId === providerId.value) ?? AUTO)
  const summary = computed(() => {
    const head = `${appName()}AI智能体${(config.value?.version || 'V4.0').replace(/^v/i, '')}`
    // A missing or unreadable price becomes 0, and the summary then names the model instead.
    const price = Number(selected.value.price) || 0
    return price > 0
      ? `${head}，每千字 ${price} 算力点。`
      : `${head}，当前使用 ${getModelDisplayName(selected.value)}。`
  })
  // 12 reads `12` and 12.5 reads `12.50`; the dash stands until a configuration is known.
  const points = computed(() =>
    config.value ? (Number(config.value.surplusPoints) || 0).toFixed(2).replace(/\.00$/, '') : '-',
  )

  // Returns false and leaves the earlier choice as it was when the model isn't ready.
  function choose(model: ChatModel) {
    if (!isReady(model)) {
      toast(model.configHint || NOT_READY)
      return false
    }
    providerId.value = model.providerId
    if (model.providerId) setStorage(choiceKey(), model.providerId)
    else removeStorage(choiceKey())
    return true
  }
  async function load() {
    const { statusCode, data } = await answerOf(getConfig())
    // Any other status leaves the known configuration and the choice alone.
    if (statusCode !== 100) return
    // Must come before the check of the choice below, because `selected` is computed from it.
    config.value = data
    setStorage(configKey(), data)
    // Of no use any more: the service chooses.
    if (providerId.value && (!selected.value.providerId || !isReady(selected.value))) choose(AUTO)
  }
  return {
    models,
    selected,
    providerId,
    showReasoningTrace: computed(() => config.value?.showReasoningTrace !== false),
    summary,
    points,
    choose,
    load,
  }
}
