import { defineStore } from 'pinia'
import type { InspectionConfig } from '@/api/equipmentInspection'
import { useAccount } from './account'

/** What the user may do with inspections in this team. */
export const useEquipmentInspection = defineStore('equipmentInspection', {
  state: () => ({ config: undefined as InspectionConfig | undefined, owner: '' }),
  actions: {
    /** Asks the service once for each user in each team. */
    async getConfig() {
      const { userInfo } = useAccount()
      const owner = `${userInfo?.userId}/${userInfo?.enterpriseId}`
      if (this.config && this.owner === owner) return this.config
      this.config = undefined
      const { getConfig } = await import('@/api/equipmentInspection') // the start needs none of its calls
      const { statusCode, data } = await getConfig()
      if (statusCode !== 100) throw data
      Object.assign(this, { config: data, owner })
      return data
    },
  },
})
