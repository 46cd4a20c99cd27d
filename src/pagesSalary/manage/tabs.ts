// The parts of the payroll, each with its right, its list and what that can be asked for.
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import * as salaryApi from '@/api/salary'
import { type ListTab, useListTabs } from '@/common/listTabs'
import type { Card } from '@/components/comm/card'
import { type FilterFields, noFilter } from '@/components/comm/filterFields'
import type { PagePath } from '@/platform/pages/options'
import { answerOf, type PageWanted } from '@/service/request'
import { appealCard, batchCard, schemeCard, slipCard } from '../cards'
import { periodFields } from '../periods'

export type SalaryRow = salaryApi.SchemeRow | salaryApi.BatchRow | salaryApi.Appeal | salaryApi.Payslip
type Name = 'scheme' | 'batch' | 'appeal' | 'slip'
interface Part extends ListTab<SalaryRow> {
  name: Name
  right: salaryApi.SalaryRight
}

/**
 * `never` lets functions for four kinds of row share one record. Whoever calls one has to make
 * sure that the row belongs to the name.
 */
export const CARDS: Record<Name, (row: never) => Card> = {
  scheme: schemeCard,
  batch: batchCard,
  appeal: appealCard,
  slip: slipCard,
}
export const EMPTY: Record<string, string> = {
  scheme: '暂无方案数据',
  batch: '暂无批次数据',
  appeal: '暂无申诉数据',
  slip: '暂无工资条',
}
/** What the round button adds. */
export const ADDS: Record<string, [label: string, page: PagePath]> = {
  scheme: ['新建工资方案', '/pagesSalary/scheme/edit'],
  batch: ['新建工资批次', '/pagesSalary/batch/create'],
}

const ALL = { label: '全部', value: '' }
const SCHEMES = { keyword: { kind: 'text', title: '方案名称', placeholder: '搜索方案名称' } } satisfies FilterFields
/**
 * `satisfies` checks the fields but keeps their exact type, from which the filter's type is
 * derived below.
 */
const APPEALS = {
  keyword: { kind: 'text', title: '姓名', placeholder: '搜索员工姓名' },
  ...periodFields(),
} satisfies FilterFields

/** Every part of the payroll that the user may see, once that is known. */
export function useSalaryTabs(wanted: string) {
  // A shallow ref notices only a new array, so the list is replaced as a whole. Until schemes are
  // known it offers just the choice of all.
  const schemes = shallowRef([ALL])
  async function loadSchemes() {
    const { statusCode, rows } = await answerOf(salaryApi.getSchemeList({ offset: 0, limit: 500 }))
    // Without an answer those known before still hold.
    if (statusCode === 100)
      schemes.value = [ALL, ...rows.map(({ id, name }) => ({ label: name || '未命名方案', value: id }))]
  }
  // Computed, so that the choices for batches follow `schemes` when these are loaded.
  const fields = computed(() => ({
    scheme: SCHEMES,
    batch: { ...periodFields(), schemeId: { kind: 'choice' as const, title: '方案', options: schemes.value } },
    appeal: APPEALS,
  }))
  // Built once, so newly loaded schemes change what is on offer but not what was chosen. The
  // `status` of appeals isn't among the fields, as its choices come with the list.
  const filters = reactive({
    scheme: noFilter(fields.value.scheme),
    batch: noFilter(fields.value.batch),
    appeal: noFilter(fields.value.appeal) as ReturnType<typeof noFilter<typeof APPEALS>> & { status?: string | number },
  })

  const statuses = shallowRef<salaryApi.StatusOption[]>([])
  async function loadAppeals(page: PageWanted) {
    const answer = await salaryApi.getAppealList({ ...page, ...filters.appeal })
    const { statusOptions } = answer as { statusOptions?: salaryApi.StatusOption[] }
    // The options come from the answer itself or else from its first row. Those without a name or
    // value are dropped, though a value of 0 stays. If none are left, as with an empty list, the
    // known ones still hold.
    const given = (statusOptions ?? answer.rows[0]?.statusOptions ?? []).filter(
      ({ name, value }) => name && value !== null && value !== undefined,
    )
    if (given.length) statuses.value = given
    // Clears a chosen status that isn't offered any more. Replacing the object sets off the
    // watcher below, which restarts the list; by then `status` is empty, so this doesn't repeat
    // itself.
    const { status } = filters.appeal
    if (given.length && status && !given.some(({ value }) => value === status))
      filters.appeal = { ...filters.appeal, status: '' }
    return answer
  }

  // Each `load` with filters reads them when it is called, so a restarted list is asked for with
  // the current ones.
  const PARTS: Part[] = [
    {
      name: 'scheme',
      title: '方案管理',
      icon: 'worktime-setting',
      right: 'canViewScheme',
      load: (page) => salaryApi.getSchemeList({ ...page, ...filters.scheme }),
    },
    {
      name: 'batch',
      title: '工资批次',
      icon: 'file-excel',
      right: 'canViewBatch',
      load(page) {
        // Only the first page brings the schemes anew, not each further one, and the batches don't
        // wait for them.
        if (!page.offset) loadSchemes()
        return salaryApi.getBatchList({ ...page, ...filters.batch })
      },
    },
    { name: 'appeal', title: '申诉处理', icon: 'customer-pending', right: 'canViewAppeal', load: loadAppeals },
    {
      name: 'slip',
      title: '我的工资条',
      icon: 'contribute-base',
      right: 'canViewSlip',
      load: salaryApi.getSlipList,
    },
  ]

  const config = shallowRef<salaryApi.SalaryConfig>()
  const failure = ref('')
  // Looks for `canViewBatch` and then `CanViewBatch`. A given `false` counts as an answer, and
  // before the config is there nothing is allowed.
  const may = (right: salaryApi.SalaryRight) =>
    config.value?.[right] ?? config.value?.[`C${right.slice(1)}` as Capitalize<typeof right>] ?? false
  const tabs = useListTabs<SalaryRow>(() => PARTS.filter(({ right }) => may(right)), wanted)
  // The object itself is watched, not its contents: a filter has to be replaced to restart its
  // list, as a changed property would go unnoticed.
  for (const name of ['scheme', 'batch', 'appeal'] as const)
    watch(
      () => filters[name],
      () => tabs.restart([name]),
    )

  async function load() {
    failure.value = ''
    const { statusCode, msg, data } = await answerOf(salaryApi.getSalaryConfig())
    if (statusCode !== 100) {
      failure.value = msg || '工资权限加载失败'
      return
    }
    // An empty object means known but without rights, while `undefined` means not known yet.
    config.value = data ?? {}
    // Has to follow the config, from which the tabs result. If the current tab isn't among those
    // allowed, the first allowed one takes its place, or an empty name if there is none.
    const names = tabs.tabs.value.map(({ name }) => name)
    if (!names.includes(tabs.current.value)) tabs.current.value = names[0] ?? ''
  }
  load()

  return { tabs, fields, filters, statuses, config, failure, load }
}
