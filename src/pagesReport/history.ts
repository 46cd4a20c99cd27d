/*
 * Holds the words and conditions by which past reports are searched and turns them into the
 * service's filters. The filter starts empty, and `load` reads it and the keyword at the time of
 * each call, so a change takes effect with the next load. The grades to choose from arrive later
 * from the configuration.
 */
import { computed, ref, shallowRef } from 'vue'
import * as reportApi from '@/api/report'
import { type Filter, type FilterFields, noFilter } from '@/components/comm/filterFields'
import { answerOf, type PageWanted } from '@/service/request'

/**
 * The value 0 is falsy, so `filtersOf` drops it and no condition is sent.
 */
const ALL = { value: 0, label: '全部' }
const FIELDS = {
  sender: { kind: 'people', title: '提交人' },
  checker: { kind: 'people', title: '评定人' },
  sendTime: { kind: 'range', title: '提交时间', placeholder: '开始时间 至 结束时间' },
  judgeTime: { kind: 'range', title: '评定时间', placeholder: '开始时间 至 结束时间' },
  achieveType: {
    kind: 'choice',
    title: '类别',
    options: [ALL, { value: 1, label: '我收到的' }, { value: 2, label: '抄送给我的' }],
  },
  judgeLevel: { kind: 'choice', title: '评定结果', options: [ALL] },
} satisfies FilterFields

/** The conditions as the service takes them. */
function filtersOf(filter: Filter<typeof FIELDS>): reportApi.ReportFilter[] {
  // Sends the first and last day as JSON; a single day stands as both, and no days give an empty
  // text, which is dropped below.
  const period = (days: string[]) => (days.length ? JSON.stringify([days[0], days.at(-1)]) : '')
  const values = {
    sender: filter.sender[0]?.id,
    checker: filter.checker[0]?.id,
    sendTime: period(filter.sendTime),
    judgeTime: period(filter.judgeTime),
    achieveType: filter.achieveType,
    judgeLevel: filter.judgeLevel,
  }
  const names = Object.keys(values) as (keyof typeof values)[]
  // Conditions without a value are left out. Of the people chosen, the first one's id counts.
  return names.flatMap((name) => {
    const value = values[name]
    return value ? { name, compare: 1, value } : []
  })
}

/** What the history is asked for. */
export function useHistory() {
  const keyword = ref('')
  const filter = ref(noFilter(FIELDS))
  const grades = shallowRef([ALL])
  answerOf(reportApi.getConfig()).then(({ statusCode, data }) => {
    // On failure the list keeps 全部 alone, and the rest of the search still works.
    if (statusCode !== 100) return
    grades.value = [ALL, ...data.judgeLevelLabels.map(({ id, name }) => ({ value: id, label: name }))]
  })
  return {
    keyword,
    filter,
    fields: computed(() => ({ ...FIELDS, judgeLevel: { ...FIELDS.judgeLevel, options: grades.value } })),
    load: (wanted: PageWanted) =>
      reportApi.getHistoryReport({ ...wanted, keyWord: keyword.value, filters: filtersOf(filter.value) }),
  }
}
