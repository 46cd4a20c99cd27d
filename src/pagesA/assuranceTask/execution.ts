import { computed, reactive, shallowRef } from 'vue'
import {
  acknowledgeTaskNoStartNotice,
  type DutyTaskDetail,
  getMyTaskDetail,
  startMyTask,
  submitMyTask,
} from '@/api/assuranceTask'
import { telling } from '@/common/answer'
import { useFormPage } from '@/common/formPage'
import { showModal, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf } from '@/service/request'
import { orNone, takeStep } from './answers'
import { scanObject } from './scan'
import { draftOf, faultOf, submissionOf } from './submission'
import { text } from './texts'

const stepOf = (task?: DutyTaskDetail | null) => task?.btnList.find(({ name }) => name === 'start' || name === 'submit')
const mayBeDone = (task?: DutyTaskDetail | null) => stepOf(task)?.name === 'submit'

/** A task from its start to its end. What the user fills in stays whatever else happens to the task. */
export function useExecution() {
  const { query, isClosed } = usePage()
  const { taskId: id = '', scanContent = '', autoStart } = query
  /** Null when the service has no such task. */
  const task = shallowRef<DutyTaskDetail | null>()
  const draft = reactive(draftOf())

  const load = () => orNone(getMyTaskDetail({ id }))
  /** Whoever has just scanned the task's code need not ask for its start. */
  let isScanned = autoStart === '1'
  async function open() {
    const answer = await load()
    if (!isScanned || stepOf(answer.data)?.name !== 'start') return answer
    isScanned = false
    const started = await answerOf(startMyTask({ id, scanContent }), text('taskStartError'))
    if (started.statusCode !== 100) toast(started.msg || text('taskStartError'))
    return load()
  }
  const form = useFormPage(draft, {
    start: open,
    take(given: DutyTaskDetail | null) {
      task.value = given
      Object.assign(draft, draftOf(given))
    },
    offline: text('taskSubmitError'),
    lasting: { record: id, asks: (given) => (mayBeDone(given) ? given?.checkItems.map((item) => item.id) : undefined) },
  })

  const step = computed(() => stepOf(task.value))
  const canSubmit = computed(() => mayBeDone(task.value))
  const notice = computed(() => task.value?.btnList.find(({ name }) => name === 'acknowledgeNoStartNotice'))

  /** His other phone, say, was quicker: what was typed here can still be read. */
  const unsent = computed(() => {
    const { completeTime, submitRemark = '' } = task.value ?? {}
    return completeTime && draft.remark !== submitRemark ? draft.remark : ''
  })

  /** What was filled in stays, unless the service has it by now. */
  async function follow() {
    const { statusCode, data } = await answerOf(getMyTaskDetail({ id }))
    if (statusCode !== 100) return
    const isNew = !canSubmit.value && mayBeDone(data)
    task.value = data
    if (isNew || (data.completeTime && !unsent.value)) await form.load()
  }

  async function start() {
    if (!task.value) return
    const { needScan, objectId } = task.value
    const question = {
      title: text('taskScanConfirmTitle'),
      content: text('taskScanConfirmContent'),
      confirmText: text('taskScanConfirmButton'),
      cancelText: text('taskScanCancelButton'),
    }
    if (needScan && !(await showModal(question))) return
    const code = needScan ? await scanObject(objectId) : scanContent
    if (code === undefined || isClosed()) return
    const started = startMyTask({ id, scanContent: code })
    const isStarted = await takeStep(started, text('taskStartSuccess'), text('taskStartError'))
    await (isStarted ? form.load() : follow())
  }

  async function acknowledge() {
    await takeStep(acknowledgeTaskNoStartNotice({ id }), notice.value?.title ?? '', '处理提醒失败')
    await follow()
  }

  /** Answers the place of the item that is still to be done, if there is one. */
  async function submit(): Promise<number | undefined> {
    const given = task.value
    if (!given || !form.isComplete()) return
    const fault = faultOf(given, draft)
    if (fault) {
      toast(fault.why)
      return fault.at
    }
    const submission = submissionOf(given, draft)
    const isDone = await form.send(() =>
      telling(submitMyTask(submission), text('taskSubmitSuccess'), text('taskSubmitError')),
    )
    if (!isDone) await follow()
  }

  return { task, draft, form, step, canSubmit, unsent, notice, start, acknowledge, submit }
}
