import { defineStore } from 'pinia'

export interface ConfirmWork {
  id: string
  /** 1 report, 2 medal, 3 title change, 4 achievement */
  type: number
  businessId: string
}

/** What the user still has to acknowledge; the workbench shows the first item. */
export const useWork = defineStore('work', {
  state: () => ({ confirmWork: [] as ConfirmWork[] }),
  actions: {
    setConfirmWork(confirmWork: ConfirmWork[]) {
      this.confirmWork = confirmWork
    },
  },
})
