// The ways in which a project's tasks are looked at.
import { ref } from 'vue'
import type { ProjectTaskGroup } from '@/api/projectTask'
import { isSet } from '@/common/task/people'
import { upOperation } from '@/common/usage'
import { getStorage, setStorage } from '@/platform/storage'

export interface View {
  type: number
  text: string
  about: string
  /** What a new task takes over from the group that it is made in. */
  passes?: (group: ProjectTaskGroup) => object
}

const personAs =
  (role: 'checker' | 'executor') =>
  ({ userId, name, headImg }: ProjectTaskGroup) => ({
    [`${role}Id`]: userId,
    [`${role}Name`]: name,
    [`${role}Img`]: headImg,
  })
export const VIEWS: View[] = [
  { type: 2, text: '责任人模式', about: '显示所有项目责任人执行的项目任务列表', passes: personAs('checker') },
  { type: 1, text: '部门模式', about: '显示所有参与执行项目任务部门列表' },
  { type: 3, text: '负责人模式', about: '显示所有参与执行项目任务的公司成员', passes: personAs('executor') },
  {
    type: 4,
    text: '分组模式',
    about: '按照自由设置的分组显示列表',
    passes: ({ groupId, name: groupName }) => (isSet(groupId) ? { groupId, groupName } : {}),
  },
]
export const BY_GROUP = 4

const KEPT = 'project_detail_viewType'
const kept = () => VIEWS.find(({ type }) => type === getStorage<{ type: number }>(KEPT)?.type) ?? VIEWS[0]!

/** The view that the user has chosen last, on whichever project. */
export function useView() {
  const view = ref(kept())
  function choose(chosen: View) {
    if (chosen.type === view.value.type) return
    setStorage(KEPT, { type: chosen.type, text: chosen.text })
    view.value = chosen
    upOperation(9, 86, { type: chosen.type })
  }
  return { view, choose }
}
