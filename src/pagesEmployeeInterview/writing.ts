// An interview and what is written down in it: a text is saved when its field is left, a choice at once.
import { computed, ref, shallowRef } from 'vue'
import { getTaskDetail, type Interview, taskSaveContent, taskSubmit } from '@/api/employeeInterview'
import { missing } from '@/common/answer'
import { useDetail } from '@/common/detail'
import { toast } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'
import { type Answer, buildTaskContentJson, type Content, isAnswered, isSame, readContent } from './answers'
import { leads, RECORDER, submitterRole } from './interview'
import { parseRecord, readParts, titleOf } from './questions'
import { useTurns } from './turns'

export function useWriting(id: string) {
  const content = shallowRef<Content>([])
  /** The answers as the service has them. After a lost reply it may also have those that were sent. */
  const stored = shallowRef<Content[]>([])
  const isChanged = (at: number) => stored.value.some((one) => !isSame(one[at]!, content.value[at]!))
  const isUnsaved = computed(() => content.value.some((_, at) => isChanged(at)))
  const { inTurn } = useTurns(() => isUnsaved.value)

  const load = () => (id ? getTaskDetail({ id }) : missing<Interview>('任务ID不存在'))
  const detail = useDetail<Interview>({
    load: () => inTurn(load),
    closesOn: [],
    failed: '详情加载失败',
    onLoad: () => take(),
  })
  const { record, show } = detail
  const snapshot = computed(() => record.value?.outlineSnapshotJson)
  const parts = computed(() => readParts(parseRecord(snapshot.value)))
  const questions = computed(() => parts.value.flatMap((part) => part.questions))
  const role = computed(() => record.value && submitterRole(record.value))

  /** Shows what others have written, but for what the user has changed. */
  function take(keepsNote = false) {
    const now = readContent(questions.value, record.value?.contentJson)
    const isOwn = (at: number) => isChanged(at) || (keepsNote && at === questions.value.length)
    content.value = now.map((answer, at) => {
      const own = content.value[at] ?? answer
      return isOwn(at) || isSame(own, answer) ? own : answer // a line that has just been begun stays, too
    })
    stored.value = [now]
  }

  /** All answers are sent at once. So those of others are loaded first. */
  async function catchUp() {
    const answer = await answerOf(load(), '')
    if (answer.statusCode !== 100) return { ...answer, isUnheard: false }
    show(answer.data)
    take(leads(answer.data)) // the note is the interviewer's alone, whatever a recorder has sent along with it
    return answer
  }
  async function send(post: typeof taskSubmit): Promise<Envelope<unknown>> {
    const sent = content.value
    const contentJson = buildTaskContentJson(questions.value, sent)
    const answer = await answerOf(post({ taskId: id, contentJson, submitterRoleType: role.value ?? RECORDER }), '')
    if (answer.statusCode === 100) stored.value = [sent]
    else if (answer.isUnheard) stored.value = [...stored.value, sent]
    return answer
  }

  const saveFailure = ref('')
  async function saveNow() {
    const latest = await catchUp()
    const { statusCode, msg } = latest.statusCode === 100 && isUnsaved.value ? await send(taskSaveContent) : latest
    saveFailure.value = statusCode === 100 ? '' : msg || '自动保存失败'
    if (saveFailure.value) toast(saveFailure.value)
  }
  const isSaving = ref(false)
  let next: Promise<void> | undefined
  /** However often it is called while a request is under way, a single save follows. */
  function save() {
    if (!isUnsaved.value) return
    isSaving.value = true
    next ??= inTurn(async () => {
      next = undefined
      if (isUnsaved.value) await saveNow()
      isSaving.value = !!next
    })
  }

  /** The place of the question that must be answered first. */
  const open = ref<number>()
  const submit = () =>
    inTurn(async () => {
      open.value = undefined
      const latest = await catchUp()
      if (latest.statusCode !== 100) return latest
      const at = questions.value.findIndex((one, place) => one.isRequired && !isAnswered(content.value[place]!))
      if (at < 0) return send(taskSubmit)
      open.value = at
      return { ...latest, statusCode: 0, msg: `必填问题未完成：${titleOf(questions.value[at]!)}` }
    })

  return {
    ...detail,
    parts,
    questions,
    content,
    role,
    /** What can't be saved any more stays in its field. */
    mayWrite: computed(() => isUnsaved.value || (!!role.value && [3, 4].includes(Number(record.value?.status)))),
    change(at: number, answer: Answer) {
      content.value = content.value.map((one, place) => (place === at ? answer : one))
    },
    save,
    isSaving,
    saveFailure: computed(() => isUnsaved.value && saveFailure.value),
    submit,
    open,
  }
}
