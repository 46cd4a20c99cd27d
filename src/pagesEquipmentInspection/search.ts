// What the lists of inspections and plans can be asked for: a word, and a filter from a table of fields.
import { computed, type Ref, ref, shallowRef, watch } from 'vue'
import { equipmentApi, type IssueLevel, placeApi, type TaskFilter, type ThingOption } from '@/api/equipmentInspection'
import type { MemberPick } from '@/common/ask'
import type { Option } from '@/common/form'
import { onReturn } from '@/common/onReturn'
import { type Filter, type FilterFields, noFilter } from '@/components/comm/filterFields'
import { answerOf } from '@/service/request'
import { store } from '@/store'
import { PlanStatus } from './status'

export const ALL = -100
const ANY: Option = { label: '全部', value: '' }

/** What there is to choose from. It is asked for when a list is first seen, and again when the user returns. */
export function useOffered() {
  const equipment = shallowRef([ANY])
  const places = shallowRef([ANY])
  const levels = shallowRef<IssueLevel[]>([])
  let isWanted = false

  async function fill(into: Ref<Option[]>, { getSelectList }: { getSelectList: typeof placeApi.getSelectList }) {
    const { statusCode, data } = await answerOf(getSelectList())
    const optionOf = ({ text: label, value }: ThingOption) => ({ label, value })
    if (statusCode === 100) into.value = [ANY, ...data.map(optionOf)]
  }
  async function load() {
    isWanted = true
    fill(equipment, equipmentApi)
    fill(places, placeApi)
    const config = await store.equipmentInspection.getConfig().catch(() => undefined)
    if (config) levels.value = config.issueLevels
  }
  onReturn(() => isWanted && load())
  return { equipment, places, levels, load }
}
type Offered = ReturnType<typeof useOffered>

const person = (title: string) => ({ kind: 'people', title }) as const
const choice = (title: string, options: Option[]) => ({ kind: 'choice', title, options }) as const
const thingsOf = ({ equipment, places }: Offered) => ({
  equipment: choice('巡检设备', equipment.value),
  place: choice('巡检地点', places.value),
})
const issuesOf = ({ levels }: Offered) => {
  const options = levels.value.map(({ id: value, name: label }) => ({ label, value }))
  return { issue: choice('问题等级', [{ label: '全部', value: 0 }, ...options]) }
}
const statusOf = (options: Option[]) => ({ status: choice('任务状态', [{ label: '全部', value: ALL }, ...options]) })
const staff = { executor: person('巡检人'), superintendent: person('责任人') }

/** A filter's own numbers: they stand for one or several states. */
export const TASK_STATES: Option[] = [
  { label: '执行中', value: 1 },
  { label: '待审核', value: 2 },
  { label: '待确认', value: 3 },
  { label: '申诉中', value: 4 },
]
export const PLAN_STATES: Option[] = [
  { label: '执行中', value: PlanStatus.running },
  { label: '已暂停', value: PlanStatus.stopped },
]
/** The states as the label beside the search field offers them. */
export const labelled = (states: Option[]) =>
  [{ label: '全部任务', value: ALL }, ...states].map(({ label: text, value }) => ({ text, value }))

export const FIELDS = {
  tasks: (offered: Offered) => ({ ...statusOf(TASK_STATES), ...staff, ...thingsOf(offered), ...issuesOf(offered) }),
  records: (offered: Offered) => ({ ...staff, ...thingsOf(offered), ...issuesOf(offered) }),
  plans: (offered: Offered) => ({
    ...statusOf(PLAN_STATES),
    creator: person('发起人'),
    ...staff,
    ...thingsOf(offered),
  }),
} satisfies Record<string, (offered: Offered) => FilterFields>

/** What the fields above hold, as far as a list has them. */
interface Chosen {
  status?: number
  issue?: number
  equipment?: string
  place?: string
  creator?: MemberPick[]
  executor?: MemberPick[]
  superintendent?: MemberPick[]
}

/** Only "重置" takes the typed word away. The state is one value, wherever it is chosen. */
export function useSearch(
  offered: Offered,
  of: keyof typeof FIELDS,
  { restart, reload }: { restart: () => unknown; reload: () => unknown },
) {
  const fields = computed<FilterFields>(() => FIELDS[of](offered))
  const key = ref('')
  const filter = shallowRef<Filter<FilterFields>>(noFilter(fields.value))
  const chosen = () => filter.value as Chosen
  watch(filter, restart)
  watch(key, reload)
  return {
    fields,
    key,
    filter,
    status: computed({
      get: () => chosen().status ?? ALL,
      set: (status) => {
        filter.value = { ...filter.value, status }
      },
    }),
    reset() {
      key.value = ''
    },
    asked(): TaskFilter {
      const { status = ALL, issue = 0, equipment = '', place = '', creator, executor, superintendent } = chosen()
      return {
        key: key.value,
        status,
        issue,
        equipmentId: equipment,
        placeId: place,
        creatorId: creator?.[0]?.id ?? '',
        executorId: executor?.[0]?.id ?? '',
        superintendentId: superintendent?.[0]?.id ?? '',
      }
    },
  }
}
export type Search = ReturnType<typeof useSearch>
