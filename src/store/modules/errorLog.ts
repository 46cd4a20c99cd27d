/*
 * Holds errors in memory and drops the oldest once there are more than 100.
 */
import { defineStore } from 'pinia'
import { markRaw } from 'vue'

export interface ErrorLog {
  err: unknown
  info: string
  route: string
}

/** The last errors of this run, oldest first. */
export const useErrorLog = defineStore('errorLog', {
  state: () => ({ logs: [] as ErrorLog[] }),
  actions: {
    addErrorLog(entry: ErrorLog) {
      // `markRaw` keeps Vue from wrapping the entry, and so its `err`, in a reactive proxy.
      this.logs = [...this.logs, markRaw(entry)].slice(-100)
    },
    clearErrorLog() {
      this.logs = []
    },
  },
})
