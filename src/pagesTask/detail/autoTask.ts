/*
 * Loads an automated task, brings it into the shape that the shared detail code works with, and
 * posts its single edits. What load fetches goes through read, so the rows and mayEdit only meet
 * that one shape.
 */
import * as autoTaskApi from '@/api/autoTask'
import { BusinessType } from '@/common/businessUpdate'
import { GONE } from '@/common/detail'
import { useTaskDetail } from '@/components/task/taskDetail'
import { emit } from '@/platform/events'

/** As the pages of all tasks call its parts. An executor may have left the company. */
function read({ contents, labels, checker, executorList, ...task }: autoTaskApi.AutoTaskRecord) {
  // Entries without an executor are dropped, so later code can read executor.id unchecked. A
  // missing list becomes an empty one.
  const present = (executorList ?? []).flatMap(({ executor, ...one }) => (executor ? { ...one, executor } : []))
  const exeUsers = present.map(({ executor }) => executor)
  return { ...task, content: contents, userLabels: labels, setChecker: checker, executorList: present, exeUsers }
}
export type AutoTask = ReturnType<typeof read>

export const mayEdit = ({ canEdit }: AutoTask) => canEdit === true

/** An automated task on its own page. */
export const useAutoTask = (id: string) =>
  useTaskDetail<AutoTask>({
    id,
    async load(loadingText) {
      const answer = await autoTaskApi.getAutoTaskDetail({ id }, loadingText)
      // An answer without data is passed on as it is, since read would fail on it.
      return { ...answer, data: answer.data && read(answer.data) }
    },
    // The shared edits may carry an auditScore; it is taken out before the rest is posted.
    post: ({ auditScore: _, ...edit }, loadingText) => autoTaskApi.autoTaskSingleEdit({ id, ...edit }, loadingText),
    updates: { businessType: BusinessType.task, module: 'autoTask', businessId: id },
    closesOn: [GONE],
    failed: '自动化任务详情加载失败，请重试',
    onChange: () => emit('taskListRefresh'),
    // Files stay closed even to those who may edit everything else.
    can: (task, part) => part !== 'files' && mayEdit(task),
    content: 'autotask_detail_content',
    checkItems: 2,
    customFields: 46,
  })
