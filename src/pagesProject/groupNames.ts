import { computed, nextTick, ref } from 'vue'
import * as groupApi from '@/api/projectGroup'
import { useBeside } from '@/common/beside'
import { askBeforeLeaving } from '@/common/leaving'
import { onReturn } from '@/common/onReturn'
import { operate } from '@/common/operations'
import { useSubmit } from '@/common/submit'
import { isSet } from '@/common/task/people'
import { cover, toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { tellProject } from './project'

type Group = groupApi.ProjectGroup

/** The groups of a project. One name at a time is being written. */
export function useGroupNames(projectId: string) {
  const { list, failure, load } = useBeside(
    () => groupApi.getList({ projectId }),
    ({ data }) => data,
  )
  load()
  onReturn(load)
  const fixed = computed(() => list.value?.find(({ id }) => !isSet(id)))
  const others = computed(() => (list.value ?? []).filter(({ id }) => isSet(id)))

  const draft = ref<Group>()
  /** The group that is being renamed. Without one, the name is that of a new group. */
  const renamed = computed(() => others.value.find(({ id }) => id === draft.value?.id))
  /** Each time a name is to be written, its field begins anew, with the keyboard. */
  const written = ref(0)
  /** What the service hasn't taken. Leaving the field doesn't send it again: a lost answer may have made the group. */
  let failed: { name: string; isUnheard?: boolean } | undefined

  const { submitting, submit } = useSubmit({
    refused(why, { statusCode, isUnheard }) {
      failed = { name: draft.value?.name ?? '', isUnheard }
      toast(statusCode || isUnheard ? why : `${renamed.value ? '编辑' : '新增'}分组失败，请重试`)
      if (statusCode) load()
    },
  })
  async function save(byEnter: boolean) {
    const edited = draft.value
    if (!edited || submitting.value) return
    const name = edited.name.trim()
    const before = renamed.value?.name ?? ''
    edited.name = name
    if (renamed.value && !name) {
      await nextTick() // the field hears of the old name only after it was another one
      edited.name = before
      return toast('请输入分组名称！')
    }
    // If an answer was lost, the old name must go out to undo the new one.
    const undoes = failed?.isUnheard && name !== failed.name
    if (!name || (name === before && !undoes)) {
      draft.value = undefined
      return
    }
    if (name === failed?.name && !byEnter) return
    const given = { planId: projectId, name }
    await submit(
      () => (renamed.value ? groupApi.editGroup({ ...given, id: edited.id }) : groupApi.addGroup(given)),
      ({ msg }) => {
        draft.value = undefined
        toast(msg)
        tellProject(projectId)
        return load()
      },
    )
  }
  askBeforeLeaving(() => !submitting.value && !!draft.value && draft.value.name.trim() !== (renamed.value?.name ?? ''))

  function write(group?: Group) {
    if (submitting.value) return
    const isOpen = !group && draft.value && !renamed.value
    if (!isOpen) {
      draft.value = { id: '', name: '', ...group }
      failed = undefined
    }
    written.value += 1
  }

  const remove = ({ id }: Group) =>
    operate(
      id,
      {
        question: '您确定要删除该分组吗?',
        post: () => groupApi.deleteGroup({ id, planId: projectId }),
        doing: '正在删除...',
      },
      {
        done(_, refused) {
          if (refused) return load()
          list.value = list.value?.filter((one) => one.id !== id)
          tellProject(projectId)
        },
      },
    )

  /** The new order shows while it is being saved. */
  async function sort(sorted: Group[]) {
    const before = list.value
    if (sorted.length < 2) return
    list.value = [...(fixed.value ? [fixed.value] : []), ...sorted]
    const ids = sorted.map(({ id }) => id)
    const { statusCode, msg } = await cover(outcomeOf(groupApi.move({ projectId, ids })), '正在调整排序...')
    toast(msg)
    if (statusCode === 100) return tellProject(projectId)
    list.value = before
    load()
  }

  return { list, failure, load, fixed, others, draft, renamed, written, submitting, write, save, remove, sort }
}
