import { ref } from 'vue'
import type { Achievement } from '@/api/achievement'
import type { Category, Condition } from '@/api/medal'
import type { Envelope } from '@/service/request'
import { useBeside } from './beside'
import { useListTabs } from './listTabs'

/** The conditions for a medal or a level, one on each line. Several conditions are numbered. */
export const conditionLines = (conditions: Condition[]) =>
  conditions.map(({ remark }, at) => (conditions.length > 1 ? `${at + 1}、${remark}` : remark))

/** The progress in percent, without zeros at the end. */
export const percentDone = ({ progress }: Pick<Achievement, 'progress'>, decimals: number) =>
  Number((100 * progress).toFixed(decimals))

/** Loads all medals or achievements of the company, by category. `<award-wall>` draws them. */
export function useAwardWall<Row>(
  getCategories: () => Promise<Envelope<Category[]>>,
  getList: (categoryId: string, isFirst: boolean) => Promise<Envelope<Row[]>>,
) {
  const { list: categories, failure, load } = useBeside(getCategories, ({ data }) => data)
  load()
  const tabs = useListTabs<Row>(() =>
    (categories.value ?? []).map(({ id, name }, at) => ({
      name: id,
      title: name,
      limit: Number.POSITIVE_INFINITY,
      load: () => getList(id, !at),
    })),
  )
  return {
    categories,
    failure,
    load,
    tabs,
    /** The id of the medal or achievement that is shown over the page. */
    opened: ref(''),
    /** Shows the first category, and loads its list again. Call it after the user has received an award. */
    startOver() {
      tabs.current.value = categories.value?.[0]?.id ?? ''
      tabs.renew()
    },
  }
}
export type AwardWall<Row> = ReturnType<typeof useAwardWall<Row>>
