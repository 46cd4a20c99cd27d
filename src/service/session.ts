import { createPinia, defineStore, setActivePinia } from 'pinia'
import { getVersion } from '@/platform/device'
import { getPushClientId } from '@/platform/push'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { madeId } from './ids'
import { settings } from './settings'

export const pinia = createPinia()
setActivePinia(pinia)

const { appId, baseUrl, baseUrlConsole, baseUrlIM, appDomain } = settings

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
    /** What it was before it was renewed, in this sign-in. */
    formerTokens: [] as string[],
    userKey: getStorage<string>('app_userkey') ?? '',
    deviceId: getStorage<string>('app_deviceId') ?? '',
    /** What the sign-in page says about the privacy policy. */
    agreed: false,
  }),
  getters: {
    /** Whether the service may learn which phone this is. Who is signed in has agreed to the privacy policy. */
    mayNamePhone: ({ agreed, token }) => agreed || !!token,
  },
  actions: {
    /** Another sign-in, or none. */
    setToken(token: string) {
      this.formerTokens = []
      this.token = token
      token ? setStorage('app_token', token) : removeStorage('app_token')
    },
    renewToken(token: string) {
      const formerTokens = [...this.formerTokens, this.token]
      this.setToken(token)
      this.formerTokens = formerTokens
    },
    setUserKey(userKey: string) {
      this.userKey = userKey
      setStorage('app_userkey', userKey)
    },
    setDeviceId(deviceId: string) {
      this.deviceId = deviceId
      setStorage('app_deviceId', deviceId)
    },
    /** Never fails: a phone without a push service gets an id made here. There is none before the user has agreed. */
    async getDeviceId() {
      if (this.deviceId || !this.mayNamePhone) return
      const id = (await getPushClientId().catch(() => '')) || madeId()
      if (!this.deviceId) this.setDeviceId(id)
    },
    async getVersion() {
      this.version = await getVersion().catch(() => '')
    },
  },
})
