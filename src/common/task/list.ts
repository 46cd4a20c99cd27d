import { useTimeoutFn } from '@vueuse/core'
import type { TaskRow } from '@/api/task'
import { emit, useEvent } from '@/platform/events'
import { onPageHide, onPageShow } from '@/platform/pages/page'
import { guid } from '@/service/ids'
import { BusinessType, type BusinessUpdate, onBusinessUpdate } from '../businessUpdate'
import { type PagedRows, usePagedList } from '../pagedList'
import './events'

/** Tasks by the page. What the user does with one, here or on another page, is seen without losing the place. */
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

/** Who carries out a listed task: a person, or a department. */
export const executorOf = ({ executor, executeDep }: Pick<TaskRow, 'executor' | 'executeDep'>) =>
  idOf(executor?.id) ? executor : executeDep

/** The task after a change made elsewhere; nothing where only the service knows what has become of it. */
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

/** More rows than this take seconds to load again. */
const MANY = 100

/** Shows what others do with these tasks: at once, or every ten seconds in a list that was scrolled far. */
export function followTasks({ rows, status, refresh }: PagedRows<TaskRow>) {
  const { isPending: isDue, start: refreshSoon, stop } = useTimeoutFn(refresh, 10_000, { immediate: false })
  onPageHide(stop) // on the return everything is brought up to date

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
