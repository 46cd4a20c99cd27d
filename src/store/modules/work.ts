import { defineStore } from 'pinia'
import type { ConfirmWork } from '@/api/workbench'

/** What the user still has to acknowledge; the workbench shows the first item. */
export const useWork = defineStore('work', {
  state: () => ({ confirmWork: [] as ConfirmWork[] }),
  actions: {
    setConfirmWork(confirmWork: ConfirmWork[]) {
      this.confirmWork = confirmWork
    },
  },
})
