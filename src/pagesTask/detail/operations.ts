import { computed, ref } from 'vue'
import { recoveryExecute } from '@/api/taskOperate'
import { dateOf } from '@/common/date'
import { Field } from '@/common/task/codes'
import { normalizeTaskClosingTime } from '@/common/task/format'
import { getOperateAction } from '@/common/task/operations'
import { showModal } from '@/platform/dialogs'
import { editProject, editTime, editWorkingHours } from './fields'
import { postTasks, preTasks } from './links'
import type { TaskDetail } from './task'

/** What the user may do with the task, and with the request that waits on it. */
export function useOperations({ task, save, edit, change }: TaskDetail, chooseTarget: () => unknown) {
  /** Asks what to do about a deadline that has passed before the work goes on. */
  const overdue = ref(false)
  async function resume() {
    const id = task.value!.id
    if (await change({}, () => recoveryExecute({ id }), '操作失败，请重试')) overdue.value = false
  }
  async function recover() {
    if (!(await showModal({ title: '提示', content: '您确定要恢复执行该任务吗？' }))) return
    const deadline = dateOf(normalizeTaskClosingTime(task.value?.closingTime))
    if (deadline.isAfter(Date.now())) await resume()
    else overdue.value = true
  }
  function changeDeadline() {
    overdue.value = false
    edit(editTime)
  }

  async function demandResult() {
    const completeAttachment = !task.value?.completeAttachment
    const content = completeAttachment
      ? '您确定要设置任务完成必须上传附件或文字?'
      : '您确定要取消任务完成必须上传附件或文字？'
    if (!(await showModal({ title: '提示', content }))) return
    await save({ type: Field.completeAttachment, content: String(completeAttachment), shows: { completeAttachment } })
  }

  /** What only this page can do. */
  const OWN: Record<string, () => unknown> = {
    setLandmark: () => save({ type: Field.landmark, shows: { isLandmark: !task.value?.isLandmark } }),
    auditSettings: demandResult,
    recoveryExecute: recover,
    relationTarget: chooseTarget,
    relationProject: () => edit(editProject),
    workingHours: () => edit(editWorkingHours),
    'pre-task': () => edit(preTasks.edit),
    'post-task': () => edit(postTasks.edit),
  }

  const all = computed(() =>
    task.value ? getOperateAction(task.value).map((one) => ({ ...one, func: OWN[one.name] ?? one.func })) : [],
  )
  const canDecompose = computed(() => all.value.some(({ name }) => name === 'decompose'))
  /** A task with check items is decomposed item by item. */
  const buttons = computed(() =>
    task.value?.checkItems?.length ? all.value.filter(({ name }) => name !== 'decompose') : all.value,
  )
  const request = computed(() => {
    const { id = '', operateAlert, exeEditType, exeEditNew } = task.value ?? {}
    if (!operateAlert) return
    const { operateBtns } = operateAlert
    return { ...operateAlert, operateBtns: getOperateAction({ id, exeEditType, exeEditNew, operateBtns }) }
  })

  return { buttons, canDecompose, request, overdue, resume, changeDeadline }
}
