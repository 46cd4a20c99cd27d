import { onErrorCaptured, onUnmounted, ref, shallowRef, watch } from 'vue'
import type { ConfirmWork } from '@/api/workbench'
import { onPageHide, onPageShow } from '@/platform/pages/page'
import { store } from '@/store'

/** Whether a pop-up is open. Several pages have a `<quor-notice>`, and share this list: only one shows a pop-up. */
const busy = ref(false)
/**
 * The promotions that were closed since the app started. If the service fails to mark one as read, it would otherwise
 * open again after each refresh.
 */
export const closed = new Set<string>()
const isOpen = ({ type, id }: ConfirmWork) => type >= 1 && type <= 4 && !closed.has(id)

/** Returns the item that the user must acknowledge now, and `operateSuccess`, which goes on to the next one. */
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

  /** Removes the item from the list. It is found by its id, as the list may have loaded again. */
  function operateSuccess() {
    if (!item.value) return
    const { type, id } = item.value
    item.value = undefined
    store.work.setConfirmWork(store.confirmWork.filter((one) => one.type !== type || one.id !== id))
    busy.value = false
  }

  onErrorCaptured(operateSuccess) // if a pop-up can't be drawn, the next one comes
  onUnmounted(() => {
    if (item.value) busy.value = false
  })
  return { item, operateSuccess }
}
