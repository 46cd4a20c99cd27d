import { defineStore } from 'pinia'
import { request } from '@/service/request'

/** The inspection area's configuration, loaded once. */
export const useEquipmentInspection = defineStore('equipmentInspection', {
  state: () => ({ config: undefined as Record<string, unknown> | undefined }),
  actions: {
    async getConfig() {
      if (this.config) return this.config
      const { statusCode, data } = await request<Record<string, unknown>>('/equipmentInspection/plan/config')
      if (statusCode !== 100) throw data
      this.config = data
      return data
    },
  },
})
