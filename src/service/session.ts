import { createPinia, defineStore, setActivePinia } from 'pinia'
import { getVersion } from '@/platform/device'
import { getPushClientId } from '@/platform/push'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { madeId } from './ids'
import { settings } from './settings'

export const pinia = createPinia()
setActivePinia(pinia)

const { appId, baseUrl, baseUrlConsole, baseUrlIM, appDomain } = settings

/** What every call to the service needs: the deployment, the phone and the sign-in. Pages read it from `store`. */
export const useSession = defineStore('session', {
  state: () => ({
    appId,
    baseUrl,
    baseUrlConsole,
    baseUrlIM,
    appDomain,
    version: '',
    token: getStorage<string>('app_token') ?? '',
    /** The tokens that this sign-in had before its renewals. */
    formerTokens: [] as string[],
    userKey: getStorage<string>('app_userkey') ?? '',
    deviceId: getStorage<string>('app_deviceId') ?? '',
    /** Whether the privacy policy is ticked on the sign-in page. */
    agreed: false,
  }),
  getters: {
    /** Whether the service may learn which phone this is. A user who is signed in has accepted the privacy policy. */
    mayNamePhone: ({ agreed, token }) => agreed || !!token,
  },
  actions: {
    /** Starts another sign-in; with an empty token, none. */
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
    /**
     * Sets `deviceId`, unless there is one: to the id that the push service has given or, without that, to a new one.
     * Does nothing before the user has accepted the privacy policy.
     */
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
