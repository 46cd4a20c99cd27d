// An outline is stored as it is edited: its basics when a field is left, its content step by step.
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getOutlineDetail, type Outline, saveOutlineBasic } from '@/api/employeeInterview'
import { telling } from '@/common/answer'
import { useFormDraft } from '@/common/formDraft'
import { changedIn, held, type Values, valuesOf } from '@/common/known'
import { askBeforeLeaving } from '@/common/leaving'
import { pageInitError } from '@/common/mapp/messages'
import { askToRepeat, sendOnce } from '@/common/submit'
import { cover, toast } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { onPageShow, usePage } from '@/platform/pages/page'
import { replacePage, stack } from '@/platform/pages/stack'
import { type Envelope, outcomeOf } from '@/service/request'
import { readParts } from './questions'

interface Named {
  id: string
  name: string
}
const EMPTY = { name: '', remark: '', isOn: false, departments: [] as Named[] }

/** Each department once, with the name that belongs to it. */
function departmentsOf({ scopeDepartmentIds, scopeDepartmentNames }: Outline): Named[] {
  const names = new Map(
    (scopeDepartmentIds ?? []).map((id, at) => [String(id).trim(), scopeDepartmentNames?.[at] ?? '']),
  )
  return [...names].flatMap(([id, name]) => (id ? [{ id, name: name.trim() }] : []))
}
const basicsOf = (outline: Outline): typeof EMPTY => ({
  name: outline.name ?? '',
  remark: outline.remark ?? '',
  isOn: outline.status === 1,
  departments: departmentsOf(outline),
})

const LIST = '/pagesEmployeeInterview/outline'

export function useOutline(wantedId: string) {
  const page = usePage()
  const outline = shallowRef<Outline>()
  const draft = reactive({ ...EMPTY })
  /** What the service has. */
  let base = valuesOf(draft)
  const isReady = ref(false)
  const changes = () => changedIn(valuesOf(draft), base)
  const kept = useFormDraft(draft, { record: wantedId })

  /** Takes over what is stored, but for what the user has changed since it was `sent`. */
  function take(saved: Outline, sent: Values = base) {
    const stored = basicsOf(saved)
    const touched = changedIn(valuesOf(draft), sent)
    const news = Object.entries(stored).filter(([key]) => !touched.includes(key))
    base = valuesOf(stored)
    const id = saved.id || outline.value?.id || wantedId // without one, the next save would make another outline
    outline.value = { ...saved, id }
    Object.assign(draft, Object.fromEntries(news))
    if (!isReady.value) return
    kept.finish() // whatever became of the last save, this is how it stands
    kept.begin(base)
    kept.belongsTo(id)
  }

  /** Shows what the service has now. */
  async function load() {
    const id = outline.value?.id || wantedId
    const answer = await telling(getOutlineDetail({ id }), '', '详情加载失败')
    if (answer.statusCode === 100) take(answer.data)
    else if (outline.value) toast(answer.msg)
    else pageInitError(page, answer.msg)
    return answer
  }
  async function start() {
    if (wantedId) await load()
    if (wantedId && !outline.value) return
    kept.begin(base)
    await kept.restore()
    isReady.value = true
  }
  start()

  /** To the list, also where the editor was opened without it. */
  async function close() {
    kept.leave()
    await (stack.some(({ path }) => path === LIST) ? page.close() : replacePage(LIST))
  }

  let last: Promise<unknown> = Promise.resolve()
  /** One after the other: a new outline has its id by then, and what is stored needn't be sent again. */
  function inTurn<T>(act: () => Promise<T>): Promise<T> {
    const done = last.then(act)
    last = done.catch(() => {})
    return done
  }
  /** The last answer got lost: a new outline may be there already, under an id that nobody has told. */
  const isLost = () => !outline.value && kept.unheard.value
  /** It isn't made twice unasked. */
  async function mayRepeat() {
    const isWanted = kept.known.value?.isAgreed || (await askToRepeat())
    if (isWanted === false) await close()
    return !!isWanted
  }
  /** Some of what stands here may be older than what the service has. */
  let isOld = false
  const renew = () =>
    inTurn(async () => {
      if (isOld && outline.value && page.isShown()) isOld = (await load()).statusCode !== 100
    })
  useEvent('outdated', () => {
    isOld = true
    renew()
  })
  onPageShow(renew)

  /** Tells whether it was accepted. */
  function hear({ statusCode, msg, data }: Envelope<Outline>, sent?: Values) {
    toast(msg)
    if (statusCode === 100) take(data, sent)
    return statusCode === 100
  }

  /** Promises whether the basics are stored. What hasn't changed is sent only when the user asks for it. */
  const saveBasics = (isAsked = false) =>
    inTurn(async () => {
      const isNamed = !!draft.name.trim()
      if (!isNamed && !outline.value) return false
      if (!isNamed) {
        toast('请输入大纲名称')
        draft.name = outline.value?.name ?? ''
      }
      if (!isAsked && outline.value && !changes().length) return isNamed
      // All basics are sent: those that a colleague has changed meanwhile must be his. Only without an answer is nothing
      // sent.
      if (outline.value && !(await load()).statusCode) {
        kept.known.value &&= held(kept.known.value)
        return false
      }
      const wasLost = isLost()
      if (wasLost && !(isAsked && (await mayRepeat()))) return false
      const save = () =>
        saveOutlineBasic({
          id: outline.value?.id ?? '',
          name: draft.name.trim(),
          remark: draft.remark,
          scopeDepartmentIds: draft.departments.map(({ id }) => id),
          status: draft.isOn ? 1 : 0,
          reflectionEnabled: !!outline.value?.reflectionEnabled,
          reflectionTemplate: outline.value?.reflectionTemplate ?? '',
        })
      const sent = valuesOf(draft)
      const answer = await outcomeOf(kept.send(() => telling(save(), '保存成功', '基础信息保存失败')))
      const isRefused = answer.statusCode > 100
      const msg = wasLost && isRefused ? `上次提交可能已经成功。${answer.msg}` : answer.msg
      return hear({ ...answer, msg }, sent) && isNamed
    })
  watch([() => draft.isOn, () => draft.departments], () => {
    if (isReady.value && changes().some((key) => ['isOn', 'departments'].includes(key))) saveBasics()
  })
  async function isUnsaved() {
    if (changes().length) await cover(saveBasics())
    return kept.loses()
  }
  askBeforeLeaving(isUnsaved)

  return {
    outline,
    draft,
    isReady,
    close,
    parts: computed(() => readParts(outline.value ?? {})),
    load,
    take,
    saveBasics,
    /** Whether leaving would lose something. What was refused or got no answer waits on the phone. */
    isUnsaved,
    /** Content belongs to an outline that is stored. */
    async isStored() {
      await last
      if (outline.value || (await saveBasics(true))) return true
      if (!draft.name.trim()) toast('请先填写并保存大纲基础信息')
      return false
    },
    /** A change of the content. */
    change: (call: (outlineId: string) => Promise<Envelope<Outline>>, failed: string, makes?: string) =>
      cover(
        inTurn(async () => {
          const ask = () => telling(call(outline.value!.id), '保存成功', failed)
          const answer = await (makes ? sendOnce({ makes }, ask) : outcomeOf(ask()))
          return typeof answer !== 'string' && hear(answer)
        }),
      ),
  }
}
