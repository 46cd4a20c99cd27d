import { type Ref, watch } from 'vue'
import { stopBack } from '@/platform/pages/stack'

/** While a pop-up is open, the user's back closes it. */
export function closeOnBack(shown: Ref<boolean>) {
  watch(
    shown,
    (open, _, onCleanup) => {
      if (open) onCleanup(stopBack(() => (shown.value = false)))
    },
    { immediate: true },
  )
}
