import { type Ref, ref } from 'vue'
import type { Change } from '@/common/fields'
import { askWhoseValue } from '@/common/whose'

interface Detail<T> {
  record: Readonly<Ref<T | undefined>>
  latest: () => Promise<T | undefined>
  save: (change: Change<T>) => Promise<boolean>
}

/** Saves what `<align-target-and-key-result>` lets the user choose for a record on its own page. */
export function useAlignment<T extends { target?: { name?: string } | null }>({ record, latest, save }: Detail<T>) {
  /** The row shows a choice before it is saved. With another key it begins anew, as the record has it. */
  const refusals = ref(0)
  async function align(type: number, content: string) {
    if (!(await save({ type, content }))) refusals.value += 1
  }
  /** Where a colleague has chosen another target meanwhile, the user says whose stays. */
  async function alignTarget(type: number, id: string, chosen?: { name?: string }) {
    const read = record.value?.target?.name ?? ''
    const now = (await latest())?.target?.name ?? ''
    if (await askWhoseValue('所属目标', { read, typed: chosen?.name ?? '', now })) refusals.value += 1
    else await align(type, id)
  }
  return { refusals, align, alignTarget }
}
