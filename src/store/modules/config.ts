import { defineStore } from 'pinia'
import * as commApi from '@/api/comm'
import { settings } from '@/common/settings'
import { getVersion } from '@/platform/device'
import { showModal } from '@/platform/dialogs'
import { quitApp } from '@/platform/lifecycle'
import { getPushClientId } from '@/platform/push'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'

const { appId, baseUrl, baseUrlConsole, baseUrlIM, appDomain } = settings

/** A random id; crypto.randomUUID is missing on a page that came without HTTPS. */
const madeId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** The deployment's settings, the sign-in values (which are also stored on the phone) and the server's configuration. */
export const useConfig = defineStore('config', {
  state: () => ({
    appId,
    baseUrl,
    baseUrlConsole,
    baseUrlIM,
    appDomain,
    version: '',
    token: getStorage<string>('app_token') ?? '',
    userKey: getStorage<string>('app_userkey') ?? '',
    deviceId: getStorage<string>('app_deviceId') ?? '',
    appConfig: {
      appName: 'Quorvel',
      enableApp: false,
      enableQQShare: false,
      enableWechatShare: false,
    } as commApi.AppConfig,
    appConfigLoaded: false,
  }),
  actions: {
    setToken(token: string) {
      this.token = token
      token ? setStorage('app_token', token) : removeStorage('app_token')
    },
    setUserKey(userKey: string) {
      this.userKey = userKey
      setStorage('app_userkey', userKey)
    },
    setDeviceId(deviceId: string) {
      this.deviceId = deviceId
      setStorage('app_deviceId', deviceId)
    },
    /** Never fails: a phone without a push service gets an id made here. */
    async getDeviceId() {
      this.setDeviceId((await getPushClientId().catch(() => '')) || madeId())
    },
    async getVersion() {
      this.version = await getVersion().catch(() => '')
    },
    /** Without network the configuration stays as it is; refused by the service, the app can only be quit. */
    async getAppConfig() {
      const { statusCode, msg, data } = await commApi.getAppConfig()
      if (statusCode === 100) {
        this.appConfig = data
        this.appConfigLoaded = true
        return
      }
      await showModal({ title: '提示', content: msg, showCancel: false })
      quitApp()
    },
  },
})
