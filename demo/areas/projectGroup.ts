// The groups into which a project sorts its tasks. The one for all others is always there, and stays as it is.
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { note, plain } from '../changes'
import { ofProject } from '../projects/access'
import type { Project } from '../projects/project'
import { findUnsent, tasksIn } from '../projects/store'
import { tellProject } from '../projects/tell'
import { findTask } from '../tasks/store'
import { NOBODY } from '../tasks/task'

/**
 * Not kept in `project.groups`, but put in front wherever groups are listed or names compared.
 * Looking up its id among the stored groups finds nothing, so it can be neither renamed nor
 * deleted.
 */
export const REST = { id: NOBODY, name: '未分组' }

interface Sent {
  id: string
  planId: string
  name: string
}
/**
 * Gives the trimmed name, or stops when it is blank or taken. The group with the sent id is left
 * out of the comparison, so that saving a group under its present name isn't taken for a
 * duplicate. The name of `REST` counts as taken too.
 */
const nameOf = ({ groups }: Project, { id, name = '' }: Sent) => {
  const wanted = name.trim() || stop('请输入分组名称')
  const known = [REST, ...groups].find((one) => one.name === wanted && one.id !== id)
  return known ? stop('分组名称已存在') : wanted
}
const changed = (project: Project, call: Call, title: string) => {
  note(call, project.id, { action: '分组', title })
  tellProject(call, project.id)
  return ok()
}
/** Whoever may edit a project also changes its groups. */
const ofGroups = (answer: (project: Project, sent: Sent, call: Call) => unknown) => (sent: Sent, call: Call) =>
  ofProject((project) => answer(project, sent, call), 'edit')({ id: sent.planId }, call)

export default area({
  '/project/group/list': ({ projectId }: { projectId: string }, call) =>
    ofProject(({ groups }) => ok([REST, ...groups]))({ id: projectId }, call),
  '/project/group/add': ofGroups((project, sent, call) => {
    // Checked before the push, so a refused name leaves the list as it was. The new group goes to
    // the end of the order.
    const name = nameOf(project, sent)
    project.groups.push({ id: crypto.randomUUID(), name })
    return changed(project, call, `新增了分组：${plain(name)}`)
  }),
  '/project/group/edit': ofGroups((project, sent, call) => {
    const group = find(project.groups, sent.id, '分组不存在或已被删除')
    group.name = nameOf(project, sent)
    return changed(project, call, `修改了分组名称：${plain(group.name)}`)
  }),
  '/project/group/delete': ofGroups((project, { id }, call) => {
    const group = find(project.groups, id, '分组不存在或已被删除')
    remove(project.groups, group)
    // Tasks point to their group by id, so those of the deleted one are emptied and fall back to
    // the rest. A project's tasks lie in two stores; each is looked up among the unsent first,
    // then among the sent.
    for (const { id: taskId, groupId } of tasksIn(call.world, project.id))
      if (groupId === id)
        Object.assign(findUnsent(call.world, taskId) ?? findTask(call.world, taskId)!, { groupId: '' })
    return changed(project, call, `删除了分组：${plain(group.name)}`)
  }),
  '/project/group/move': ({ projectId, ids = [] }: { projectId: string; ids?: string[] }, call) =>
    ofProject((project) => {
      const { groups } = project
      // The sent order must name each stored group. With A, B and C stored, [C, A] is refused,
      // since B would get index -1 and jump to the front; [C, A, B] passes. `REST` doesn't belong
      // in the list.
      if (ids.length !== groups.length || groups.some(({ id }) => !ids.includes(id)))
        return refuse('分组已变化，请刷新后重试')
      // Sorts in place, so the project itself takes on the new order.
      groups.sort((one, other) => ids.indexOf(one.id) - ids.indexOf(other.id))
      return changed(project, call, '调整了分组的顺序')
    }, 'edit')({ id: projectId }, call),
})
