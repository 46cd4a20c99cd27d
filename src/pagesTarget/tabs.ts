import { computed, ref } from 'vue'
import * as keyResultApi from '@/api/keyResult'
import * as targetApi from '@/api/target'
import * as reviewApi from '@/api/targetReview'
import { getExecuteList } from '@/api/targetWork'
import { useAnswer } from '@/common/answer'
import { useBeside } from '@/common/beside'
import { answerOf } from '@/service/request'
import type { WorkGroup } from './work'

/** 120 reads (99+), and nothing has no number. */
export const counted = (name: string, count = 0) => (count > 0 ? `${name}(${count > 99 ? '99+' : count})` : name)

/** What stands on the tabs of a target's page. All of it is loaded anew with the target, so that it agrees with it. */
export function useTabs(id: string) {
  /** Whose reports are shown: the key result's id, else all. At first nobody has chosen. */
  const reported = ref('-')
  const keyResults = useBeside(
    () => keyResultApi.getList({ id }),
    ({ data }) => data,
  )
  const lists = {
    execute: useBeside(
      () => getExecuteList({ id }),
      ({ data }): WorkGroup[] => [
        { kind: 'project', title: '项目', right: 'addProject', rows: data.projectList },
        { kind: 'task', title: '任务', right: 'addTask', rows: data.taskList },
      ],
    ),
    keyResults,
    children: useBeside(
      () => targetApi.getChildTargetList({ id, page: 1, limit: 10000 }),
      ({ rows }) => rows,
    ),
    reviews: useBeside(
      () => reviewApi.getList({ id }),
      ({ data }) => data,
    ),
    // Says when it fails: the reports of another key result may have been asked for.
    progress: useAnswer(
      () => {
        const one = keyResults.list.value?.find((keyResult) => keyResult.id === reported.value)
        return answerOf(targetApi.getProgress({ id, keyResultId: one?.id ?? '' }), '加载进度记录失败')
      },
      ({ data }) => data,
    ),
  }

  const tabs = computed(() => {
    const { execute, children, reviews } = lists
    const links = execute.list.value?.flatMap(({ rows }) => rows)
    return [
      { name: 'execute' as const, title: '执行', count: links?.length },
      { name: 'keyResults' as const, title: '关键结果', count: keyResults.list.value?.length },
      { name: 'children' as const, title: '子目标', count: children.list.value?.length },
      { name: 'reviews' as const, title: '复盘', count: reviews.list.value?.length },
      { name: 'survey' as const, title: '概况' },
      { name: 'progress' as const, title: '进度' },
    ]
  })
  function load() {
    for (const one of Object.values(lists)) one.load()
  }
  return { lists, reported, tabs, load }
}
