import { ref } from 'vue'
import type { Change } from '@/common/fields'

/** Saves what `<align-target-and-key-result>` lets the user choose for a record on its own page. */
export function useAlignment<T>({ save }: { save: (change: Change<T>) => Promise<boolean> }) {
  /** The row shows a choice before it is saved. With another key it begins anew, as the record has it. */
  const refusals = ref(0)
  async function align(type: number, content: string) {
    if (!(await save({ type, content }))) refusals.value += 1
  }
  return { refusals, align }
}
