import { computed, nextTick, ref } from 'vue'
import * as groupApi from '@/api/projectGroup'
import { useBeside } from '@/common/beside'
import { onBusinessUpdate } from '@/common/businessUpdate'
import { askBeforeLeaving } from '@/common/leaving'
import { soundsSame } from '@/common/merge'
import { useSubmit } from '@/common/submit'
import { isSet } from '@/common/task/people'
import { askWhoseValue } from '@/common/whose'
import { cover, showModal, toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { tellProject, updatesOf } from './project'

type Group = groupApi.ProjectGroup

/** The groups of a project. One name at a time is being written; without an id it is that of a new group. */
export function useGroupNames(projectId: string) {
  const { list, failure, load } = useBeside(
    () => groupApi.getList({ projectId }),
    ({ data }) => data,
  )
  load()
  const fixed = computed(() => list.value?.find(({ id }) => !isSet(id)))
  const others = computed(() => (list.value ?? []).filter(({ id }) => isSet(id)))
  const changed = (msg: string) => {
    toast(msg)
    tellProject(projectId)
  }

  const draft = ref<Group>()
  /** What colleagues change waits while a name is being written. */
  const follow = () => !draft.value && load()
  onBusinessUpdate(updatesOf(projectId), follow, follow)
  /** Each time a name is to be written, its field begins anew, with the keyboard. */
  const written = ref(0)
  const nameOf = (id: string) => list.value?.find((one) => one.id === id)?.name ?? ''
  const hasName = (name: string, id = '') =>
    !!list.value?.some((one) => soundsSame(one.name, name) && (!id || one.id === id))
  async function isThere(name: string) {
    await load()
    return failure.value ? undefined : hasName(name)
  }
  /** What the service has just refused is sent again on request, and not each time the field is left. */
  let refused = ''
  const { submitting, submit } = useSubmit({
    async refused(why, { statusCode, isUnheard }) {
      toast(statusCode || isUnheard ? why : `${draft.value?.id ? '编辑' : '新增'}分组失败，请重试`)
      const edited = draft.value
      if (!edited || (!statusCode && !isUnheard)) return
      await load()
      const { id, name } = edited
      if (isUnheard && hasName(name, id)) draft.value = undefined
      // A colleague has deleted the group: a new one can still have the name.
      else if (id && list.value?.every((one) => one.id !== id)) edited.id = ''
    },
  })

  /** Colleagues may have renamed the group meanwhile: 0 if the user's own name is to be sent, 1 if theirs stays. */
  async function askWhoseName(id: string, typed: string) {
    const read = nameOf(id)
    await load()
    return askWhoseValue('分组名称', { read, typed, now: nameOf(id) || read })
  }

  async function save(asked: boolean) {
    const edited = draft.value
    if (!edited || submitting.value) return
    const { id } = edited
    const name = edited.name.trim()
    edited.name = name
    if (id && !name) {
      await nextTick() // the field hears of the old name only after it was another one
      edited.name = nameOf(id)
      return toast('请输入分组名称！')
    }
    if (name === nameOf(id)) {
      draft.value = undefined
      return load() // what has waited
    }
    if (!asked && name === refused) return
    refused = name
    const choice = id ? await cover(askWhoseName(id, name)) : 0
    if (choice > 0) draft.value = undefined
    if (choice) return
    const isSaved = await submit(
      () => (id ? groupApi.editGroup({ id, planId: projectId, name }) : groupApi.addGroup({ planId: projectId, name })),
      ({ msg }) => {
        changed(msg)
        return load()
      },
      id ? undefined : { makes: `group ${projectId} ${name}`, isDone: () => isThere(name) },
    )
    if (!isSaved) return
    refused = ''
    if (draft.value === edited) draft.value = undefined
  }
  askBeforeLeaving(() => !submitting.value && !!draft.value && draft.value.name.trim() !== nameOf(draft.value.id))

  function write(group?: Group) {
    if (submitting.value) return
    const refusedNew = draft.value?.id === '' ? draft.value : undefined
    draft.value = { ...(group ?? refusedNew ?? { id: '', name: '' }) }
    written.value += 1
  }

  async function remove({ id }: Group) {
    if (!(await showModal({ title: '提示', content: '您确定要删除该分组吗?' }))) return
    const { statusCode, msg } = await cover(outcomeOf(groupApi.deleteGroup({ id, planId: projectId })), '正在删除...')
    if (statusCode !== 100) return toast(msg)
    list.value = (list.value ?? []).filter((one) => one.id !== id)
    changed(msg)
  }

  /** The new order shows while it is being saved. */
  async function sort(sorted: Group[]) {
    const before = list.value
    if (sorted.length < 2) return
    list.value = [...(fixed.value ? [fixed.value] : []), ...sorted]
    const ids = sorted.map(({ id }) => id)
    const { statusCode, msg } = await cover(outcomeOf(groupApi.move({ projectId, ids })), '正在调整排序...')
    if (statusCode === 100) return changed(msg)
    list.value = before
    toast(msg)
  }

  return { list, failure, load, fixed, others, draft, written, write, save, remove, sort }
}
