/*
 * Puts together the state behind a task's page: the record with its loading, saving and rights,
 * and two lists beside it, files and checks. The lists are fetched only once the record has
 * loaded, as the record decides whether there are checks to ask for. Ordinary edits go through
 * `post`, while calls of another shape are wrapped in `change`.
 */
import type { CheckItemRequest } from '@/api/checkItem'
import { RecordsOf } from '@/api/operationRecord'
import * as taskApi from '@/api/task'
import { exeSingleEdit } from '@/api/taskOperate'
import { useBeside } from '@/common/beside'
import { BusinessType } from '@/common/businessUpdate'
import { GONE } from '@/common/detail'
import { CheckerType, Status } from '@/common/task/codes'
import { canEditTask, canEditTaskField } from '@/common/task/rights'
import { type Part, useTaskDetail } from '@/components/task/taskDetail'
import { emit } from '@/platform/events'
import { guid } from '@/service/ids'
import type { Task } from './rights'

/**
 * The record type demands a rule for each part, so a new `Part` won't compile without one. Files
 * are the exception among the rules: they follow the status alone and stay open until the task is
 * finished.
 */
const RIGHTS: Record<Part, (task: Task) => boolean> = {
  general: canEditTask,
  customFields: (task) => canEditTaskField(task, 'customFields'),
  checkItems: (task) => canEditTaskField(task, 'checkItems'),
  files: ({ status }) => status !== Status.finished,
}

/** A task on its own page. */
export function useTask(id: string) {
  const files = useBeside(
    () => taskApi.getAttachs({ id }),
    ({ data }) => data?.attachsGroup,
  )
  const checks = useBeside(
    () => taskApi.getCheckOperateList({ id, userId: guid }),
    ({ rows }) => rows,
  )
  const detail = useTaskDetail<Task>({
    id,
    load: (loadingText) => taskApi.getDetail({ id }, loadingText),
    post: (edit, loadingText) => taskApi.taskSingleEdit({ id, ...edit }, loadingText),
    updates: { businessType: BusinessType.task, module: 'task', businessId: id },
    // News about a parent, a sub-task or a linked task concerns this page too, since it names
    // them. Absent lists count as empty.
    mentions: ({ parentTask, subTaskList, preTasks, postTasks }, other) =>
      [parentTask, ...(subTaskList ?? []), ...(preTasks ?? []), ...(postTasks ?? [])].some((one) => one?.id === other),
    closesOn: [GONE],
    failed: '任务详情加载失败，请重试',
    onLoad() {
      files.load()
      if (detail.record.value?.checkerType === CheckerType.process) checks.load()
    },
    onChange: () => emit('taskListRefresh'),
    can: (task, part) => RIGHTS[part](task),
    content: 'task_detail_content',
    checkItems: 1,
    resultsApart: true,
    comments: 0,
    records: () => taskApi.getOperateList({ id, type: RecordsOf.task }),
    attach: ({ url }) => taskApi.addAttachment({ id, url }, '正在上传....'),
  })

  const { record, failure, reload, change } = detail
  const FAILED = '操作失败，请重试'
  /** The executor asks for other check items, and ticks them. */
  const checkItems = {
    executorEdit: (request: CheckItemRequest) => change({}, () => exeSingleEdit(request), FAILED),
    async tick(item: string, ticked: boolean) {
      await reload() // the call turns the tick round, whatever it is by now
      // Without a fresh record the present state of the tick is unknown, and turning it round
      // could undo what was asked for.
      if (failure.value) return false
      const now = record.value?.checkItems?.find((one) => one.id === item)
      // If `true` is wanted and someone else has ticked the item by now, this holds and no call is
      // made. The check on `now` matters for `false`: a missing item would otherwise pass for an
      // unticked one.
      const isThere = !!now && !!now.isFinish === ticked
      return isThere || change({}, () => taskApi.changeCheckItem({ id: item, taskId: id }, '正在保存...'), FAILED)
    },
  }
  return { ...detail, files: files.list, checks: checks.list, checkItems }
}

export type OpenTask = ReturnType<typeof useTask>
