import { onErrorCaptured, onUnmounted, ref, shallowRef, watch } from 'vue'
import type { ConfirmWork } from '@/api/workbench'
import { onPageHide, onPageShow } from '@/platform/pages/page'
import { store } from '@/store'

/** Several pages have a host, and all work through the same list: one pop-up at a time for them all. */
const busy = ref(false)
/** Promotions closed in this run. One that the service failed to mark as seen would come back with each refresh. */
export const closed = new Set<string>()
const isOpen = ({ type, id }: ConfirmWork) => type >= 1 && type <= 4 && !closed.has(id)

/** What this host asks the user to acknowledge now, and how to go on to the next. */
export function useConfirmWork() {
  const item = shallowRef<ConfirmWork>()

  const inFront = ref(true)
  onPageShow(() => {
    inFront.value = true
  })
  onPageHide(() => {
    inFront.value = false
  })

  watch([() => store.confirmWork, inFront, busy], () => {
    if (busy.value || !inFront.value) return
    item.value = store.confirmWork.find(isOpen)
    busy.value = !!item.value
  })

  /** Takes the item from the list, which may have come anew by now. */
  function operateSuccess() {
    if (!item.value) return
    const { type, id } = item.value
    item.value = undefined
    store.work.setConfirmWork(store.confirmWork.filter((one) => one.type !== type || one.id !== id))
    busy.value = false
  }

  onErrorCaptured(operateSuccess) // a pop-up that can't be shown makes way for the next
  onUnmounted(() => {
    if (item.value) busy.value = false
  })
  return { item, operateSuccess }
}
