import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { idKey } from '@/service/ids'

/** A change of a record, told to the pages that are open. */
export interface BusinessUpdate {
  /** 1 task family, 2 notes, 4 project, 5 target, 6 report */
  businessType: number | string
  module?: string
  businessId?: string
  eventId: string
  source: 'local' | 'signalr'
  version?: number
  operatorId?: string
  changeScopes?: string[]
  patch?: Record<string, unknown> & { version?: number; changeScopes?: string[]; requiresBaseDetail?: boolean }
  /** The hub's echo of a change that was made on this phone. */
  isLocalAck?: true
}

const keyOf = (event: BusinessUpdate) => `${event.businessType || ''}:${event.module || ''}:${event.businessId || ''}`

export const useBusinessUpdate = defineStore('businessUpdate', {
  state: () => ({
    events: [] as BusinessUpdate[],
    latestVersions: {} as Record<string, number>,
    localEvents: {} as Record<string, { at: number; operatorId?: string }>,
    resumeVersion: 0,
    visible: true,
  }),
  getters: {
    lastEvent: (state) => state.events.at(-1),
  },
  actions: {
    /** Keeps an event, unless it is a repeat or older than the known version. Returns whether it was kept. */
    receive(event: BusinessUpdate) {
      if (this.events.some((one) => one.eventId === event.eventId)) return false
      const key = keyOf(event)
      const { operatorId } = event
      const own = this.localEvents[key]
      const isOthers = operatorId && own?.operatorId && idKey(operatorId) !== idKey(own.operatorId)
      if (event.source === 'local') this.localEvents[key] = { at: Date.now(), operatorId }
      else if (own && Date.now() - own.at < 5000 && !isOthers) {
        event.isLocalAck = true
        delete this.localEvents[key]
      }
      const version = Number(event.version ?? event.patch?.version ?? 0)
      const latest = this.latestVersions[key] ?? 0
      if (version > 0 && latest > 0 && version < latest) return false
      if (version > 0) this.latestVersions[key] = version
      this.events = [...this.events, markRaw(event)].slice(-200)
      return true
    },
    markForeground() {
      this.visible = true
      this.resumeVersion += 1
    },
    markBackground() {
      this.visible = false
    },
    clear() {
      Object.assign(this, { events: [], latestVersions: {}, localEvents: {}, resumeVersion: 0 })
    },
  },
})
