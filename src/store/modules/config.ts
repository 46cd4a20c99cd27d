import { defineStore } from 'pinia'
import { ref, toRefs } from 'vue'
import * as commApi from '@/api/comm'
import { showModal } from '@/platform/dialogs'
import { endsItself, quitApp } from '@/platform/lifecycle'
import { useSession } from '@/service/session'

const OWN_NAME = 'Quorvel'

/** The session's values and functions, and the configuration that the service sends. */
export const useConfig = defineStore('config', () => {
  const { $state, setToken, setUserKey, setDeviceId, getDeviceId, getVersion } = useSession()
  const appConfig = ref<commApi.AppConfig>({
    appName: OWN_NAME,
    enableApp: false,
    enableQQShare: false,
    enableWechatShare: false,
  })
  const appConfigLoaded = ref(false)

  /** Loads the configuration. If the service refuses, the user can only quit the app or, on iPhones, try again. */
  async function getAppConfig(): Promise<void> {
    const { statusCode, msg, data } = await commApi.getAppConfig()
    if (statusCode === 100) {
      appConfig.value = { ...data, appName: data.appName?.trim() || OWN_NAME }
      appConfigLoaded.value = true
      return
    }
    const content = msg || '服务暂时无法使用，请稍后再试'
    const confirmText = endsItself() ? '退出' : '重试'
    await showModal({ title: '提示', content, confirmText, showCancel: false, holdsBack: true })
    if (endsItself()) quitApp()
    else await getAppConfig()
  }

  const session = { ...toRefs($state), setToken, setUserKey, setDeviceId, getDeviceId, getVersion }
  return { ...session, appConfig, appConfigLoaded, getAppConfig }
})
