import { defineStore } from 'pinia'
import { ref, toRefs } from 'vue'
import * as commApi from '@/api/comm'
import { showModal } from '@/platform/dialogs'
import { quitApp } from '@/platform/lifecycle'
import { useSession } from '@/service/session'

/** The session, which the calls below share, and the server's configuration. */
export const useConfig = defineStore('config', () => {
  const { $state, setToken, setUserKey, setDeviceId, getDeviceId, getVersion } = useSession()
  const appConfig = ref<commApi.AppConfig>({
    appName: 'Quorvel',
    enableApp: false,
    enableQQShare: false,
    enableWechatShare: false,
  })
  const appConfigLoaded = ref(false)

  /** Without network the configuration stays as it is; refused by the service, the app can only be quit. */
  async function getAppConfig() {
    const { statusCode, msg, data } = await commApi.getAppConfig()
    if (statusCode === 100) {
      appConfig.value = data
      appConfigLoaded.value = true
      return
    }
    await showModal({ title: '提示', content: msg || '服务暂时无法使用，请稍后再试', showCancel: false })
    quitApp()
  }

  const session = { ...toRefs($state), setToken, setUserKey, setDeviceId, getDeviceId, getVersion }
  return { ...session, appConfig, appConfigLoaded, getAppConfig }
})
