import { ref } from 'vue'
import type { Achievement } from '@/api/achievement'
import type { Category, Condition } from '@/api/medal'
import type { Envelope } from '@/service/request'
import { useBeside } from './beside'
import { useListTabs } from './listTabs'

/** What a medal or a level asks for, numbered where it is more than one thing. */
export const conditionLines = (conditions: Condition[]) =>
  conditions.map(({ remark }, at) => (conditions.length > 1 ? `${at + 1}、${remark}` : remark))

/** In percent, without needless zeros. */
export const percentDone = ({ progress }: Pick<Achievement, 'progress'>, decimals: number) =>
  Number((100 * progress).toFixed(decimals))

/** Everything that the company has to win, by category. `<award-wall>` draws it. */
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
    /** The id of what is shown over the page. */
    opened: ref(''),
    /** After something was received: everything may have changed, and the first category is shown. */
    startOver() {
      tabs.current.value = categories.value?.[0]?.id ?? ''
      tabs.renew()
    },
  }
}
export type AwardWall<Row> = ReturnType<typeof useAwardWall<Row>>
