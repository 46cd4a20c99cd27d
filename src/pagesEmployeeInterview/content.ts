// An interview's answers on their way between the page, the phone and the service.
import { computed, shallowRef } from 'vue'
import { getTaskDetail, type Interview, type taskSubmit } from '@/api/employeeInterview'
import { telling } from '@/common/answer'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { store } from '@/store'
import { type Answer, buildTaskContentJson, type Content, grows, isAnswered, readContent } from './answers'
import { submitterRole } from './interview'
import { type Part, parseRecord, readParts } from './questions'
import { isInDoubt, isUnsaved, loaded, revived, sent, type Written } from './sheet'

/** Which page writes down an interview now. One that was left before may still have something to send. */
const writers = new Map<string, object>()

export function useContent(id: string) {
  const interview = shallowRef<Interview>()
  const parts = shallowRef<Part[]>([])
  const questions = computed(() => parts.value.flatMap((part) => part.questions))
  const role = computed(() => interview.value && submitterRole(interview.value))
  const mayWrite = computed(() => !!role.value && [3, 4].includes(Number(interview.value?.status)))

  const sheet = shallowRef<Written[]>([])
  /** As the user has it. */
  const content = computed<Content>(() => sheet.value.map(({ mine }) => mine))
  const place = `interview_${store.userInfo?.userId}_${id}`
  const me = {}
  writers.set(place, me)
  const isCurrent = () => writers.get(place) === me
  /** Positions may change with the outline. */
  const nameOf = (at: number) => questions.value[at]?.id || questions.value[at]?.title || ''
  function set(next: (one: Written, at: number) => Written) {
    sheet.value = sheet.value.map(next)
    if (!isCurrent()) return
    const kept = sheet.value.flatMap((one, at) => (isUnsaved(one) || isInDoubt(one) ? [[nameOf(at), one]] : []))
    if (kept.length) setStorage(place, Object.fromEntries(kept))
    else removeStorage(place)
  }

  let snapshot: unknown
  /** An answer may come without either text: then what is known stays. */
  function take({ outlineSnapshotJson, contentJson }: Interview) {
    const isNew = snapshot === undefined || (!!outlineSnapshotJson && outlineSnapshotJson !== snapshot)
    if (!isNew && !contentJson) return
    if (isNew) {
      snapshot = outlineSnapshotJson ?? ''
      parts.value = readParts(parseRecord(outlineSnapshotJson))
    }
    const given = readContent(questions.value, contentJson)
    if (isNew) {
      const kept = getStorage<Record<string, Parameters<typeof revived>[0]>>(place)
      // What is kept may be on its way by now.
      sheet.value = given.map((answer, at) => {
        const one = kept?.[nameOf(at)]
        return one ? sent(revived(one)) : { read: answer, mine: answer, own: [] }
      })
    }
    set((one, at) => loaded(one, given[at]!, grows(questions.value, at)))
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
    const given = content.value
    set((one) => sent(one))
    const contentJson = buildTaskContentJson(questions.value, given)
    writes += 1
    const answer = await telling(post({ taskId: id, contentJson, submitterRoleType: role.value ?? 3 }), '')
    writes += 1
    if (answer.statusCode !== 100) return answer
    set((one, at) => ({ ...one, read: given[at]! }))
    return answer
  }

  /** The question without which it couldn't be submitted. */
  const open = shallowRef<{ at: number }>()
  return {
    load,
    send,
    parts,
    questions,
    content,
    /** As the service has it. */
    stored: computed<Content>(() => sheet.value.map(({ read }) => read)),
    /** What the service doesn't have, by its place. While the user may write, it still will. */
    unsaved: computed(() => sheet.value.flatMap((one, at): [number, Written][] => (isUnsaved(one) ? [[at, one]] : []))),
    role,
    mayWrite,
    open,
    findOpen() {
      const at = questions.value.findIndex((one, index) => one.isRequired && !isAnswered(content.value[index]!))
      open.value = { at }
      return questions.value[at]
    },
    change(at: number, mine: Answer) {
      set((one, index) => (index === at ? { ...one, mine } : one))
    },
    hasUnsaved: () => isCurrent() && mayWrite.value && sheet.value.some(isUnsaved),
    isSettling: () => isCurrent() && sheet.value.some(isInDoubt),
    /** Gives up what couldn't be stored. */
    forget() {
      removeStorage(place)
      snapshot = undefined
      if (interview.value) take(interview.value)
    },
  }
}
