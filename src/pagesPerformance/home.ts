// The lists of the performance home, each with what it can be asked for.
import { nextTick, reactive, ref, shallowRef, watch } from 'vue'
import {
  type AssessmentRow,
  getAssessmentList,
  getIndicatorCategoryList,
  getIndicatorList,
  getPerformanceConfig,
  getTemplateList,
  type Indicator,
  type PerformanceConfig,
  type PerformanceRight,
  type TemplateRow,
} from '@/api/performance'
import { telling } from '@/common/answer'
import type { MemberPick } from '@/common/ask'
import type { Option } from '@/common/form'
import { type ListTab, useListTabs } from '@/common/listTabs'
import { toast } from '@/platform/dialogs'
import { onPageShow } from '@/platform/pages/page'
import { answerOf, type PageWanted } from '@/service/request'

export type HomeRow = AssessmentRow | TemplateRow | Indicator
export interface ReviewFilter {
  keyword: string
  employee?: MemberPick
  examiner?: MemberPick
}
export interface LibraryFilter {
  keyword: string
  /** Without one, reviews of any. */
  status?: 0 | 1 | ''
  categoryId?: string
}

/** A key that is there holds over the one with a capital, whatever it says. */
export function mayDo(config: PerformanceConfig | null | undefined, right: PerformanceRight) {
  // 'canManagePerformance' becomes 'CanManagePerformance'. With the first false and the second
  // true the result is false; without a config it is false too.
  const capital = `C${right.slice(1)}` as Capitalize<PerformanceRight>
  return !!(config && (right in config ? config[right] : config[capital]))
}

const LIMIT = 20
const ALL: Option = { label: '全部分类', value: '' }

/**
 * Holds together the filters, the tabs and the rights of the home. The lists open to everybody are
 * there from the start; those that need a right join once loadConfig has its answer. The loaders
 * read their filter at each request, so a new filter counts from the next page asked for.
 */
export function useHome(wanted = '') {
  const filters = reactive({
    assessmentExecuting: { keyword: '' } as ReviewFilter,
    assessmentCompleted: { keyword: '' } as ReviewFilter,
    template: { keyword: '' } as LibraryFilter,
    indicator: { keyword: '' } as LibraryFilter,
  })
  const categories = shallowRef([ALL])

  // The first call fixes the status and the filter's name, the second runs for each page.
  const reviewsOf = (status: 1 | 2, name: 'assessmentExecuting' | 'assessmentCompleted') => (page: PageWanted) => {
    const { keyword, employee, examiner } = filters[name]
    const people = { employeeId: employee?.id, examinerId: examiner?.id }
    const { offset, limit } = page
    return telling(
      getAssessmentList({ offset, limit, status, keyword, mineOnly: true, ...people }),
      '',
      '考核列表加载失败',
    )
  }

  /** A category that is gone can't be asked for any more. Without an answer the former ones stay. */
  async function loadCategories() {
    const { statusCode, data } = await answerOf(getIndicatorCategoryList())
    if (statusCode !== 100) return
    categories.value = [
      ALL,
      ...data.map(({ id, name, indicatorCount }) => {
        return { label: `${name || '未命名分类'}（${indicatorCount ?? 0}）`, value: id ?? '' }
      }),
    ]
    const { indicator } = filters
    // A categoryId that was never set matches no option either and becomes '', the value of 全部分类.
    if (!categories.value.some(({ value }) => value === indicator.categoryId)) indicator.categoryId = ''
  }

  interface Part extends ListTab<HomeRow> {
    right?: PerformanceRight
  }
  // The first part is the fallback for the opening tab, so it must be one that needs no right.
  const PARTS: Part[] = [
    { name: 'assessmentExecuting', title: '执行中考核', load: reviewsOf(1, 'assessmentExecuting') },
    { name: 'assessmentCompleted', title: '已完成考核', load: reviewsOf(2, 'assessmentCompleted') },
    {
      name: 'template',
      title: '绩效表管理',
      right: 'canManagePerformance',
      load({ offset, limit }) {
        const { keyword, status = '' } = filters.template
        return telling(getTemplateList({ offset, limit, keyword, status }), '', '模板列表加载失败')
      },
    },
    {
      name: 'indicator',
      title: '指标管理',
      right: 'canManagePerformance',
      async load({ offset, limit }) {
        // Only the first page renews the categories, and it waits for them: a category that is
        // gone has to be cleared before the filter is read below.
        if (!offset) await loadCategories()
        const { keyword, status = '', categoryId } = filters.indicator
        // An empty categoryId stands for all categories and is left undefined in the request.
        const asked = { offset, limit, keyword, status, categoryId: categoryId || undefined }
        return telling(getIndicatorList(asked), '', '指标列表加载失败')
      },
    },
  ]

  // Undefined means that there has been no answer yet; null counts as an answer and isn't asked
  // for again.
  const config = shallowRef<PerformanceConfig | null>()
  const may = (right: PerformanceRight) => mayDo(config.value, right)
  // A wanted list without a right opens at once. For 'indicator' this is false, so the home starts
  // with the first part and loadConfig changes over later.
  const isFree = PARTS.some(({ name, right }) => name === wanted && !right)
  const tabs = useListTabs<HomeRow>(
    () => PARTS.filter(({ right }) => !right || may(right)).map((part) => ({ ...part, limit: LIMIT })),
    isFree ? wanted : PARTS[0]!.name,
  )
  // The watch isn't deep and its getter returns the filter object itself, so a list restarts only
  // when its filter is replaced as a whole. Setting a single field, as loadCategories does while
  // the list is loading, restarts nothing.
  for (const name of Object.keys(filters) as (keyof typeof filters)[])
    watch(
      () => filters[name],
      () => tabs.restart([name]),
    )

  const isAsking = ref(false)
  /** What the user may do; asked again at the next return where there was no answer. */
  async function loadConfig() {
    // The page can be shown again while a request is still running, and that must not start a
    // second one.
    if (config.value !== undefined || isAsking.value) return
    isAsking.value = true
    const { statusCode, msg, data } = await telling(getPerformanceConfig(), '', '权限配置加载失败')
    // Released before the status is looked at, so that a failed request doesn't block the next
    // attempt.
    isAsking.value = false
    if (statusCode !== 100) return toast(msg)
    config.value = data
    await nextTick() // a tab can be chosen once it is drawn
    // The name is looked up among the tabs that are there now. An unknown one, or one whose right
    // the user lacks, leaves the current tab as it is.
    if (tabs.tabs.value.some(({ name }) => name === wanted)) tabs.current.value = wanted
  }
  onPageShow(loadConfig)

  return { tabs, filters, categories, may }
}
