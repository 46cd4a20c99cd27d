import { useDebounceFn } from '@vueuse/core'
import { computed, type Ref, ref, watch } from 'vue'
import { getPlanTask, type ProjectTaskGroup } from '@/api/projectTask'
import { useBeside } from '@/common/beside'
import { isSet } from '@/common/task/people'
import type { View } from './views'

/** A group as it is shown; the view in which it came stays with it. */
export interface Group extends ProjectTaskGroup {
  key: string
  /** Its name, whatever it stands for. */
  title: string
  isFirst: boolean
  view: View
}
const read =
  (view: View) =>
  (group: ProjectTaskGroup, at: number): Group => {
    const title = (view.type === 1 ? group.depName : group.name) ?? ''
    // Departments are known by their place alone: several may have one name.
    const key = [view.type, [group.userId, group.groupId].find(isSet) ?? at].join()
    return { ...group, key, title, isFirst: !at, view }
  }

/** A project's tasks, in the groups of a view. */
export function useGroups(id: string, view: Ref<View>) {
  const keyword = ref('')
  const loading = ref(0)
  const question = () => `${view.value.type} ${keyword.value.trim()}`
  /** What the groups that are shown have answered. */
  let answered = ''
  const {
    list: groups,
    failure,
    load: ask,
  } = useBeside(
    async () => {
      const asked = view.value
      const now = question()
      loading.value += 1
      try {
        const answer = await getPlanTask({ id, type: asked.type, key: keyword.value.trim(), status: -100 })
        if (answer.statusCode === 100) answered = now
        return { ...answer, data: answer.data?.map(read(asked)) }
      } finally {
        loading.value -= 1
      }
    },
    ({ data }) => data,
  )
  async function load() {
    await ask()
    // Nobody takes what stood there for the hits of his search.
    if (failure.value && answered !== question()) groups.value = null
  }
  /** Several reasons to load, one after the other, are one. */
  const reload = useDebounceFn(load, 300)
  watch([view, keyword], () => reload())

  /** The group that is looked at, as long as there is one like it; at first one with tasks. */
  const chosen = ref('')
  const current = computed(() => {
    const all = groups.value ?? []
    return all.find(({ key }) => key === chosen.value) ?? all.find(({ taskList }) => taskList.length) ?? all[0]
  })

  return { groups, current, chosen, keyword, loading, load, reload }
}
