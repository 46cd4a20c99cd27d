import { defineStore } from 'pinia'
import * as userApi from '@/api/user'
import { guid, idKey } from '@/service/ids'
import { useAccount } from './account'

/** Which users of the current company are AI employees. */
export const useAiEmployee = defineStore('aiEmployee', {
  state: () => ({ ids: [] as string[], enterpriseId: '', triedAt: 0, loading: false }),
  getters: {
    isAiEmployeeUser: (state) => (id: unknown) => !!id && state.ids.includes(idKey(id)),
  },
  actions: {
    /** Asks the service at most every five minutes for each company, and never twice at once. */
    async loadIfNeeded({ force = false } = {}) {
      const { userInfo } = useAccount()
      const enterpriseId = userInfo?.enterpriseId?.toLowerCase()
      if (!enterpriseId || enterpriseId === guid || this.loading) return false
      const fresh = this.enterpriseId === enterpriseId && Date.now() - this.triedAt < 300000
      if (fresh && !force) return false
      if (this.enterpriseId !== enterpriseId) this.ids = []
      Object.assign(this, { enterpriseId, triedAt: Date.now(), loading: true })
      try {
        const { statusCode, data } = await userApi.getAiEmployeeIds()
        if (statusCode === 100) this.ids = (data ?? []).map(idKey)
        return true
      } catch {
        return false
      } finally {
        this.loading = false
      }
    },
  },
})
