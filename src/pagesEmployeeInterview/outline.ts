// An outline is saved as it is edited: its basics when a field is left, its content step by step.
import { computed, nextTick, reactive, shallowRef } from 'vue'
import { getOutlineDetail, type Outline, saveOutlineBasic } from '@/api/employeeInterview'
import { telling } from '@/common/answer'
import { isSame, upToDate, valuesOf } from '@/common/draft'
import { pageInitError } from '@/common/mapp/messages'
import { onReturn } from '@/common/onReturn'
import { cover, toast, toastFailedLoad } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'
import { readParts } from './questions'
import { useTurns } from './turns'

interface Named {
  id: string
  name: string
}

/** Each department once, with the name that belongs to it. */
function departmentsOf({ scopeDepartmentIds, scopeDepartmentNames }: Outline): Named[] {
  const names = new Map(
    (scopeDepartmentIds ?? []).map((id, at) => [String(id).trim(), scopeDepartmentNames?.[at] ?? '']),
  )
  return [...names].flatMap(([id, name]) => (id ? [{ id, name: name.trim() }] : []))
}
const basicsOf = (outline: Outline) => ({
  name: outline.name ?? '',
  remark: outline.remark ?? '',
  isOn: outline.status === 1,
  departments: departmentsOf(outline),
})

/** `wantedId` is empty for a new outline. */
export function useOutline(wantedId: string) {
  const page = usePage()
  const outline = shallowRef<Outline>()
  const draft = reactive(basicsOf({ id: '' }))
  /** The basics as the service has them. After a lost answer it may also have those that were sent. */
  let stored = [valuesOf(draft)]
  const isChanged = () => stored.some((one) => !isSame(one, valuesOf(draft)))
  const { inTurn, mayLeave } = useTurns(isChanged)

  /** Shows what is stored, but for what the user has changed. */
  function take(saved: Outline) {
    const basics = valuesOf(basicsOf(saved))
    Object.assign(draft, upToDate(valuesOf(draft), stored, basics))
    stored = [basics]
    const id = saved.id || outline.value?.id || wantedId // without one, the next save would make another outline
    outline.value = { ...saved, id }
  }
  async function load(failed = '详情加载失败', tell = toastFailedLoad) {
    const id = outline.value?.id || wantedId
    const { statusCode, msg, data } = await telling(answerOf(getOutlineDetail({ id }), ''), '', failed)
    if (statusCode === 100) take(data)
    else if (outline.value) tell(msg)
    else pageInitError(page, msg)
    return statusCode === 100
  }
  if (wantedId) load()
  onReturn(() => outline.value && inTurn(() => load()))

  function post() {
    const { id = '', reflectionEnabled, reflectionTemplate } = outline.value ?? {}
    return saveOutlineBasic({
      id,
      name: draft.name.trim(),
      remark: draft.remark,
      scopeDepartmentIds: draft.departments.map((one) => one.id),
      status: draft.isOn ? 1 : 0,
      reflectionEnabled: !!reflectionEnabled,
      reflectionTemplate: reflectionTemplate ?? '',
    })
  }
  /** Promises whether the basics are stored. `isAsked`: the user wants them to be sent, changed or not. */
  async function saveBasics(isAsked = false) {
    if (!draft.name.trim()) {
      if (outline.value || isAsked) toast('请输入大纲名称')
      await nextTick() // the field has only just told that it is empty
      draft.name = outline.value?.name ?? ''
      return false
    }
    const known = isAsked ? stored.length : 1
    return inTurn(async () => {
      // A new outline whose save got no answer goes out again only if the user knows that when he taps.
      const mayExist = !outline.value && stored.length > known
      if (mayExist || (!isAsked && !isChanged())) return !!outline.value
      if (outline.value && !(await load('基础信息保存失败', toast))) return false
      const sent = valuesOf(draft)
      const { statusCode, msg, data, isUnheard } = await outcomeOf(telling(post(), '保存成功', '基础信息保存失败'))
      toast(msg)
      if (isUnheard) stored.push(sent)
      if (statusCode !== 100) return false
      stored = [sent]
      take(data)
      return true
    })
  }

  return {
    outline,
    draft,
    isReady: computed(() => !wantedId || !!outline.value),
    parts: computed(() => readParts(outline.value ?? {})),
    load,
    take,
    saveBasics,
    mayLeave,
    /** Content belongs to an outline that is stored. */
    async isStored() {
      const isStored = !!outline.value || (await cover(saveBasics()))
      if (!isStored) toastFailedLoad('请先填写并保存大纲基础信息') // unless the service has just told why
      return isStored
    },
    /** A change of the content. */
    change: (call: (outlineId: string) => Promise<Envelope<Outline>>, failed: string) =>
      cover(
        inTurn(async () => {
          const asked = telling(call(outline.value!.id), '保存成功', failed)
          const { statusCode, msg, data } = await outcomeOf(asked)
          toast(msg)
          if (statusCode === 100) take(data)
          else await load()
          return statusCode === 100
        }),
      ),
  }
}
