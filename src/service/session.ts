import { createPinia, defineStore, setActivePinia } from 'pinia'
import { getVersion } from '@/platform/device'
import { getPushClientId } from '@/platform/push'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { settings } from './settings'

export const pinia = createPinia()
setActivePinia(pinia)

const { appId, baseUrl, baseUrlConsole, baseUrlIM, appDomain } = settings

/** A random id; crypto.randomUUID is missing on a page that came without HTTPS. */
const madeId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** What every call needs to know: the deployment, the phone and the sign-in. The app reads it from `store`. */
export const useSession = defineStore('session', {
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
  },
})
