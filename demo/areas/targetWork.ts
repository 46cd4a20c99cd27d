// Projects, tasks and automated tasks that serve a target.
import type { LinkRequest } from '../../src/api/targetWork'
import { area, type Call, ok, refuse } from '../answer'
import type { Person } from '../company'
import { projects } from '../projects/store'
import { autoTasks, concerned, issue } from '../recurring/autoTasks'
import { idsIn } from '../targets/form'
import { projectsFor, tasksFor } from '../targets/progress'
import { mustHave } from '../targets/rights'
import { saved } from '../targets/save'
import { findTarget } from '../targets/store'
import { isIssuedBy, projectRow, taskRow } from '../targets/work'
import { concerns } from '../tasks/parts'
import { findTask, tasks } from '../tasks/store'
import type { World } from '../world'

/**
 * Shows, links and unlinks the projects, tasks and automated tasks of a target. The link lives on
 * the linked item, in targetId and keyResultIds, so linking and unlinking write those two fields
 * and then call `saved` for the target. KINDS says for each type which items "all" covers, and
 * items that already belong to another target are refused.
 */
type Id = { id: string }
type Linked = { id: string; targetId?: string; keyResultIds?: string[] }
/** Nothing is taken away from another target, whose page lets it go. */
const isElsewhere = (id: string) => (one: Linked) => !!one.targetId && one.targetId !== id

/** By the number of the kind: what can be linked, and what "all" means there. */
const KINDS: Record<string, { name: string; all: (world: World, me: Person, allType: number) => Linked[] }> = {
  2: {
    name: '项目',
    // Who chooses projects for a target calls those to be started 1.
    all: (world, _, allType) => projects(world).filter(({ status }) => status === (allType === 1 ? 0 : allType)),
  },
  4: {
    name: '任务',
    // With allType 1 these are the tasks the caller executes, with other values those the caller
    // created. Notes are left out either way.
    all: (world, { id }, allType) =>
      tasks(world).filter(
        (one) => concerns(one, id) && !one.isNote && (allType === 1 ? one.executorId : one.creatorId) === id,
      ),
  },
  5: { name: '自动化任务', all: (world, { id }) => autoTasks(world).filter((one) => concerned(one).includes(id)) },
}

/**
 * The form's values arrive as text, which is why isAll is compared with 'true' and allType goes
 * through Number.
 */
type Sent = { [key in keyof LinkRequest]?: string } & Id
function link({ id, type = '', ids, autoTaskList, isAll, allType }: Sent, call: Call) {
  const { world, me } = call
  const target = findTarget(world, id)
  mustHave(call, target, type === '2' ? 'addProject' : 'addTask')
  const kind = KINDS[type]
  if (!kind) return refuse('不支持的关联类型')
  // `ids` wins when both are sent. autoTaskList is a JSON array of objects, of which only the id
  // is used; with neither, nothing is wanted and the request is refused below.
  const wanted = ids ? idsIn(ids) : (JSON.parse(autoTaskList || '[]') as Id[]).map((one) => one.id)
  const all = kind.all(world, me, Number(allType)).filter((one) => !one.targetId)
  const any = type === '4' ? tasks(world) : type === '2' ? projects(world) : autoTasks(world)
  // "All" skips whatever has a target already, but items named one by one are looked up in the
  // full list, so that the check for other targets can refuse them.
  const chosen = isAll === 'true' ? all : any.filter((one) => wanted.includes(one.id))
  if (!chosen.length) return refuse(`没有可关联的${kind.name}`)
  // One such item refuses the whole request: if A is free and B serves another target, A isn't
  // linked either.
  if (chosen.some(isElsewhere(id))) return refuse(`所选${kind.name}已关联其他目标，请先在该目标中移除`)
  // Tasks are fetched through findTask for the write, as `unlink` does; projects and automated
  // tasks are changed in the object from their list.
  for (const one of chosen)
    Object.assign(type === '4' ? findTask(world, one.id)! : one, { targetId: id, keyResultIds: [] })
  // What an automated task issues serves the target too, beginning with the task of this cycle.
  if (type === '5') for (const one of autoTasks(world).filter((auto) => chosen.includes(auto))) issue(world, one)
  saved(call, target, { action: '关联', title: `关联了${chosen.length}个${kind.name}` })
  return ok(null, '关联成功')
}

function unlink({ id, projectIds, taskIds }: Id & { projectIds?: string; taskIds?: string }, call: Call) {
  const { world } = call
  const target = findTarget(world, id)
  // Only items linked to this target can match, so ids that belong elsewhere are passed over.
  const gone = projectsFor(world, id).filter((one) => idsIn(projectIds).includes(one.id))
  const goneTasks = tasksFor(world, id).filter((one) => idsIn(taskIds).includes(one.id))
  // Each right is needed only when something of its kind is really being removed.
  if (gone.length) mustHave(call, target, 'addProject')
  if (goneTasks.length) mustHave(call, target, 'addTask')
  const nothing = { targetId: '', keyResultIds: [] }
  for (const one of gone) Object.assign(one, nothing)
  for (const { id: taskId } of goneTasks) Object.assign(findTask(world, taskId)!, nothing)
  // An automated task goes together with a task it issued; if it kept the target, the tasks it
  // issues later would serve the target again.
  for (const auto of autoTasks(world))
    if (auto.targetId === id && goneTasks.some((task) => isIssuedBy(auto, task))) Object.assign(auto, nothing)
  saved(call, target, { action: '取消关联', title: `移除了${gone.length + goneTasks.length}个项目或任务` })
  return ok(null, '已删除')
}

export default area({
  '/objective/executeList': ({ id }: Id, { world, me }) =>
    ok({
      projectList: projectsFor(world, id).map((one) => projectRow(world, one)),
      taskList: tasksFor(world, id).map((one) => taskRow(world, one, me)),
    }),
  '/objective/addProject': link,
  '/objective/removeProject': unlink,
})
