// A task that waits in its project, on its own page. Once it is sent, the page of ordinary tasks takes over.

import { RecordsOf } from '@/api/operationRecord'
import * as taskApi from '@/api/projectTask'
import { getOperateList } from '@/api/task'
import { askProjectTasks } from '@/common/askProjectTasks'
import { BusinessType } from '@/common/businessUpdate'
import { editTurn } from '@/common/edits'
import type { Field } from '@/common/fields'
import type { Operations } from '@/common/operations'
import { Field as Type } from '@/common/task/codes'
import { checker, executor, initiator, isSet, participants } from '@/common/task/people'
import { links, project } from '@/common/task/place'
import { closingTime, difficulty, hours, labels, points, priority } from '@/common/task/rows'
import { useTaskDetail } from '@/components/task/taskDetail'
import { onPageShow, usePage } from '@/platform/pages/page'
import { replacePage } from '@/platform/pages/stack'
import { mayEdit as can, useEndOf } from './project'
import { STEPS } from './steps'

/** As the pages of all tasks call its parts. */
const read = ({ labels, createUser, checker, cusers, ...task }: taskApi.ProjectTaskRecord) => ({
  ...task,
  userLabels: labels,
  creUser: createUser,
  setChecker: checker,
  ccUsers: cusers,
})
type Task = ReturnType<typeof read>

/**
 * Ties the record to the page's life: a task found to be sent gives way to the other page, and the
 * end of its project closes this one.
 */
export function useProjectTask(id: string) {
  const { isShown } = usePage()
  // Reads `detail`, which is declared further down, so it must not be called before
  // `useTaskDetail` has returned.
  const leaveOnceSent = () =>
    detail.record.value?.isSend && isShown() && replacePage('/pagesTask/detail/detail', { id })
  // A record that loads as sent while the page is hidden is left alone by `onLoad`; this catches
  // up once the page is shown again.
  onPageShow(leaveOnceSent)
  const detail = useTaskDetail<Task>({
    id,
    async load(loadingText) {
      const answer = await taskApi.getDetail({ id }, loadingText)
      // An answer without data passes as it is, since `read` would fail to destructure null.
      return { ...answer, data: answer.data && read(answer.data) }
    },
    post: ({ type, content = '' }, loadingText) => taskApi.singleEdit({ id, type, content }, loadingText),
    updates: { businessType: BusinessType.task, module: 'projectTask', businessId: id },
    // True if the other task is among those before or after this one; either list may be missing.
    mentions: ({ preTasks, postTasks }, other) =>
      [...(preTasks ?? []), ...(postTasks ?? [])].some((one) => one.id === other),
    failed: '加载出错请重试!',
    onLoad: leaveOnceSent,
    can,
    content: 'project_task_content',
    checkItems: 6,
    comments: 2,
    records: () => getOperateList({ id, type: RecordsOf.task }),
    attach: ({ url }) => taskApi.addAttachment({ id, url }),
  })
  // The project is known once the record has loaded. Until then `idOf` gives undefined, which
  // matches no message, so nothing closes too early.
  useEndOf(() => detail.record.value?.planId, '所属项目已被删除')
  return detail
}

/**
 * Without a project the choice of people gets no such limits: the spread of `{}` adds nothing.
 */
const among = ({ planId }: Task) => (isSet(planId) ? { bizType: 4, bizId: planId } : {})
const link = (which: 'preTask' | 'postTask') =>
  links<Task>(which, can, ({ planId }, present) => askProjectTasks(planId ?? '', present))
const preTasks = link('preTask')
const postTasks = link('postTask')

/** Whoever can fill in a row sees it empty. */
const orEmpty = (has: Field<Task>['when'], row?: Field<Task>): Field<Task>[] =>
  row ? [{ ...row, when: (task) => can(task) || has?.(task) }] : []
const [ofProject, ofGroup] = project<Task>(can, () => false)
/**
 * The project's row stands for everyone. The group's stands where a group is set, or for those who
 * may edit, who can then choose one.
 */
export const place = [...orEmpty(() => true, ofProject), ...orEmpty(({ groupId }) => isSet(groupId), ofGroup)]
/**
 * Each inner list is a block of rows in the order shown. The two rows of linked tasks keep their
 * own `when`, which `orEmpty` widens to whoever may edit, and get a hint for the empty state.
 */
export const rows: Field<Task>[][] = [
  [
    { ...points<Task>(can), label: '贡献' },
    closingTime<Task>(can),
    hours<Task>(Type.workingHours, can),
    difficulty<Task>(can),
    ...[preTasks, postTasks].flatMap((row) => orEmpty(row.when, { ...row, hint: '点击添加' })),
  ],
  [priority<Task>(can), labels<Task>(4)],
  [
    initiator<Task>(),
    executor<Task>({ can, among }),
    participants<Task>({ can, among }),
    checker<Task>({ can, among, asks: false, question: '您确定要删除该审核人？' }),
  ],
]

/** What the service's buttons do on the page. */
export const operationsOf = ({ edit }: ReturnType<typeof useProjectTask>): Operations<Task> => ({
  ...STEPS,
  // A function of the task, so that the text follows its present state: a landmark offers the
  // withdrawal, another task the setting.
  setLandmark: ({ isLandmark }) => ({
    text: isLandmark ? '取消里程碑设置' : '设置为里程碑任务',
    run: () => edit(editTurn(Type.landmark, 'isLandmark')),
  }),
  'pre-task': { run: () => edit(preTasks.edit) },
  'post-task': { run: () => edit(postTasks.edit) },
})
