import { useTimeoutFn } from '@vueuse/core'
import type { TaskRow } from '@/api/task'
import { emit, useEvent } from '@/platform/events'
import { onPageHide, onPageShow } from '@/platform/pages/page'
import { guid } from '@/service/ids'
import { BusinessType, type BusinessUpdate, onBusinessUpdate } from '../businessUpdate'
import { type PagedRows, usePagedList } from '../pagedList'
import './events'

/**
 * A paged list of tasks. After the user has changed a task, here or on another page, the list is refreshed in place.
 */
export function useTaskList(load: Parameters<typeof usePagedList<TaskRow>>[0]) {
  const list = usePagedList(load)
  useEvent('taskListRefresh', list.refresh)
  list.reload()
  return list
}

const PATCHED: (keyof TaskRow)[] = [
  'title',
  'content',
  'typeStr',
  'priority',
  'statusStr',
  'progress',
  'score',
  'score1',
  'closingTime',
  'sendTime',
  'completeTime',
  'difficulty',
  'isFloat',
  'noPassCount',
  'lastProgressTime',
  'completeAttachment',
  'isLandmark',
]
const idOf = (value: unknown) =>
  String(value ?? '')
    .trim()
    .toLowerCase()
    .replace(guid, '')

/** The executor of a task in a list: a person, or a department. */
export const executorOf = ({ executor, executeDep }: Pick<TaskRow, 'executor' | 'executeDep'>) =>
  idOf(executor?.id) ? executor : executeDep

/** Applies a reported change to a task. Returns undefined if only the service knows all that has changed. */
export function patchTask(task: TaskRow, patch: BusinessUpdate['patch']): TaskRow | undefined {
  if (!patch || patch.requiresBaseDetail || patch.changeScopes?.includes('fullDetail')) return
  if ('status' in patch && Number(patch.status) !== task.status) return
  const moves = (['executeId', 'creatorId'] as const).some(
    (key) => key in patch && idOf(patch[key]) !== idOf(task[key]),
  )
  const endsDelay = 'closingTime' in patch && task.overTime
  const changes = PATCHED.filter((key) => key in patch)
  if (moves || endsDelay || !changes.length) return
  return { ...task, ...Object.fromEntries(changes.map((key) => [key, patch[key]])) }
}

/** Lists with more rows take seconds to load again. */
const MANY = 100

/** Follows the changes that others make to the tasks of a list: at once, or every ten seconds if the list is long. */
export function followTasks({ rows, status, refresh }: PagedRows<TaskRow>) {
  const { isPending: isDue, start: refreshSoon, stop } = useTimeoutFn(refresh, 10_000, { immediate: false })
  onPageHide(stop) // the list is refreshed when the user returns

  function follow({ businessId, source, patch }: BusinessUpdate) {
    if (source === 'local' && !patch) return
    const task = rows.value.find(({ id }) => id === businessId)
    const patched = task && status.value !== 'loading' && patchTask(task, patch)
    if (patched) {
      rows.value = rows.value.map((one) => (one === task ? patched : one))
      emit('updateBadge')
    } else if (source === 'local' || rows.value.length <= MANY) refresh()
    else if (!isDue.value) refreshSoon()
  }
  onBusinessUpdate({ businessType: BusinessType.task, module: 'task' }, follow, refresh)
  onPageShow(() => emit('updateBadge'))
}
