import { computed, ref } from 'vue'
import { recoveryExecute } from '@/api/taskOperate'
import { dateOf } from '@/common/date'
import { editTurn } from '@/common/edits'
import type { Operations } from '@/common/operations'
import { Field } from '@/common/task/codes'
import { normalizeTaskClosingTime } from '@/common/task/format'
import { getOperateAction } from '@/common/task/operations'
import { agreeToChange } from '@/common/task/operationTable'
import { editProject } from '@/common/task/place'
import { getTaskEditMode } from '@/common/task/rights'
import { editClosingTime, hours, postTasks, preTasks } from './fields'
import type { OpenTask } from './task'

const WITHDRAWN_BY = [
  'exeCancelEdit',
  'cancelHang',
  'cancelHangFiringApply',
  'cancelToIng',
  'creCancelTaskToIng',
  'exeCancelTaskToIng',
]
const isOwn = (name: string) => name.startsWith('EditReason_') || WITHDRAWN_BY.includes(name)

/** What the user may do with the task, and with the request that waits on it. */
export function useOperations({ record: task, save, edit, change }: OpenTask, chooseTarget: () => unknown) {
  /** Asks what to do about a deadline that has passed before the work goes on. */
  const overdue = ref(false)
  async function resume() {
    const id = task.value!.id
    if (await change({}, () => recoveryExecute({ id }), '操作失败，请重试')) overdue.value = false
  }
  async function recover() {
    const canChange = getTaskEditMode(task.value, 'closingTime') !== 'none'
    const deadline = dateOf(normalizeTaskClosingTime(task.value?.closingTime))
    if (canChange && !deadline.isAfter(Date.now())) overdue.value = true
    else await resume()
  }
  function changeDeadline() {
    overdue.value = false
    edit(editClosingTime)
  }

  /** What only this page can do. */
  const OWN: Operations<object> = {
    recoveryExecute: { question: '您确定要恢复执行该任务吗？', run: recover, isStep: true },
    exeEditPass: () => agreeToChange(task.value!),
    auditSettings: () => {
      const completeAttachment = !task.value?.completeAttachment
      const change = { type: Field.completeAttachment, content: String(completeAttachment) }
      return {
        question: completeAttachment
          ? '您确定要设置任务完成必须上传附件或文字?'
          : '您确定要取消任务完成必须上传附件或文字？',
        run: () => save({ ...change, shows: { completeAttachment } }),
      }
    },
    setLandmark: () => ({
      text: task.value?.isLandmark ? '取消里程碑' : '设置里程碑',
      run: () => edit(editTurn(Field.landmark, 'isLandmark')),
    }),
    relationTarget: { run: chooseTarget },
    relationProject: { run: () => edit(editProject) },
    workingHours: { run: () => edit(hours.edit) },
    'pre-task': { run: () => edit(preTasks.edit) },
    'post-task': { run: () => edit(postTasks.edit) },
  }

  const all = computed(() => (task.value ? getOperateAction(task.value, undefined, OWN) : []))
  const canDecompose = computed(() => all.value.some(({ name }) => name === 'decompose'))

  /** The request that waits on the task, and its buttons. */
  const request = computed(() => task.value?.operateAlert)
  const answers = computed(() => {
    const { operateAlert, ...rest } = task.value ?? { id: '' }
    return getOperateAction({ ...rest, operateAlert, operateBtns: operateAlert?.operateBtns ?? [] }, undefined, OWN)
  })
  /** Whoever has made the request goes on with the work, and finds there what takes the request back or words it anew. */
  const ownAnswers = computed(() => answers.value.filter(({ name }) => isOwn(name)))
  /** Whoever is to answer finds that first. */
  const buttons = computed(() => [
    ...answers.value.filter(({ name }) => !isOwn(name)),
    ...all.value.filter(({ name }) => {
      // A task with check items is decomposed item by item.
      const isOnItems = name === 'decompose' && task.value?.checkItems?.length
      return !isOnItems && !answers.value.some((one) => one.name === name)
    }),
  ])

  return { buttons, canDecompose, request, ownAnswers, overdue, resume, changeDeadline }
}
