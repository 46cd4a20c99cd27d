// An interview's answers on their way between the page, the phone and the service.
import { computed, shallowRef } from 'vue'
import { getTaskDetail, type Interview, type taskSubmit } from '@/api/employeeInterview'
import { telling } from '@/common/answer'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { store } from '@/store'
import { type Answer, buildTaskContentJson, type Content, isAnswered, isSame, isWritten, readContent } from './answers'
import { submitterRole } from './interview'
import { type Part, parseRecord, readParts } from './questions'
import { type Kept, newSheet } from './sheet'

export function useContent(id: string) {
  const interview = shallowRef<Interview>()
  const parts = shallowRef<Part[]>([])
  const questions = computed(() => parts.value.flatMap((part) => part.questions))
  const role = computed(() => interview.value && submitterRole(interview.value))
  const mayWrite = computed(() => !!role.value && [3, 4].includes(Number(interview.value?.status)))

  let sheet = newSheet(() => true)
  const content = shallowRef<Content>([])
  const stored = shallowRef<Content>([])
  const unsaved = shallowRef<[at: number, kept: Kept][]>([])
  const place = `interview_${store.userInfo?.userId}_${id}`
  /** Positions may change with the outline. */
  const nameOf = (at: number) => questions.value[at]?.id || questions.value[at]?.title || ''
  function draw() {
    content.value = sheet.mine()
    stored.value = sheet.stored()
    const kept = sheet.kept()
    unsaved.value = kept.filter(([, { was, now }]) => !isSame(was, now))
    if (kept.length) setStorage(place, Object.fromEntries(kept.map(([at, one]) => [nameOf(at), one])))
    else removeStorage(place)
  }

  let snapshot: unknown
  /** An answer may come without either text: then what is known stays. */
  function take({ outlineSnapshotJson, contentJson }: Interview) {
    const isNew = snapshot === undefined || (!!outlineSnapshotJson && outlineSnapshotJson !== snapshot)
    if (isNew) {
      snapshot = outlineSnapshotJson ?? ''
      parts.value = readParts(parseRecord(outlineSnapshotJson))
      sheet = newSheet((at) => isWritten(questions.value, at))
    }
    if (isNew || contentJson) sheet.take(readContent(questions.value, contentJson))
    const kept = isNew && getStorage<Record<string, Kept>>(place)
    if (kept) sheet.restore(sheet.mine().flatMap((_, at) => (kept[nameOf(at)] ? [[at, kept[nameOf(at)]!]] : [])))
    draw()
  }

  let asked = 0
  let taken = 0
  /** Odd while something is on its way to the service: what is loaded then may be older or newer. */
  let writes = 0
  async function load() {
    const [turn, before] = [++asked, writes]
    const answer = await telling(getTaskDetail({ id }), '', '详情加载失败')
    if (answer.statusCode !== 100 || turn < taken) return answer
    taken = turn
    interview.value = answer.data
    if (before === writes && writes % 2 === 0) take(answer.data)
    return answer
  }

  /** Sends all of it, in which way ever. */
  async function send(post: typeof taskSubmit) {
    const sent = sheet.send()
    draw() // the phone keeps what is on its way
    const contentJson = buildTaskContentJson(questions.value, sent)
    writes += 1
    const answer = await telling(post({ taskId: id, contentJson, submitterRoleType: role.value ?? 3 }), '')
    writes += 1
    if (answer.statusCode === 100) sheet.settle(sent)
    draw()
    return answer
  }

  /** The question without which it couldn't be submitted. */
  const open = shallowRef<{ at: number }>()
  return {
    load,
    send,
    parts,
    questions,
    /** As the user has it. */
    content,
    /** As the service has it. */
    stored,
    /** What the service doesn't have. While the user may write, it still will. */
    unsaved,
    role,
    mayWrite,
    open,
    findOpen() {
      const at = questions.value.findIndex((one, index) => one.isRequired && !isAnswered(sheet.mine()[index]!))
      open.value = { at }
      return questions.value[at]
    },
    change(at: number, answer: Answer) {
      sheet.type(at, answer)
      draw()
    },
    hasUnsaved: () => mayWrite.value && sheet.hasChanges(),
    isSettling: () => sheet.isSettling(),
    /** Gives up what couldn't be stored. */
    forget() {
      removeStorage(place)
      snapshot = undefined
      if (interview.value) take(interview.value)
    },
  }
}
