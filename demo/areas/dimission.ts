// A member who leaves names who takes over what. The company's administrators decide.
import type { HandOver } from '../../src/api/user'
import { area, ok, refuse, remove } from '../answer'
import { idOf, type Person } from '../company'
import { atWork } from '../people'
import { partsOf } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { records, type World } from '../world'

export interface Dimission {
  id: string
  userId: string
  reason: string
  /** Who takes over the running tasks, the tasks to check and the notes. */
  receiverIds: string[]
}
const SAMPLES: [name: string, reason: string, receivers: string][] = [
  ['谢雨欣', '设计规范写在便签里，遗留问题已逐条登记。感谢大家的照顾。', '宋佳 唐诗韵 宋佳'],
  ['孙立军', '接口文档已更新到最新版本，资料在网盘的交接目录里。', '马超群 胡文博 马超群'],
]
export const dimissions = records<Dimission>('dimissions', () =>
  SAMPLES.map(([name, reason, receivers], at) => {
    return { id: `dimission-${at + 1}`, userId: idOf(name), reason, receiverIds: receivers.split(' ').map(idOf) }
  }),
)
const ownOf = (world: World, { id }: Person) => dimissions(world).find((one) => one.userId === id)

export function held(world: World, { id }: Pick<Person, 'id'>) {
  const listed = (wanted: (task: Task) => unknown) =>
    tasks(world)
      .filter(wanted)
      .map(({ id, title, priority, type }) => ({ id, title, priority, type }))
  return {
    exeTaskList: listed((task) => !task.isNote && task.status === 1 && task.executorId === id),
    creTaskList: listed((task) => !task.isNote && task.status === 2 && partsOf(task, id).includes('checker')),
    noteList: listed((task) => task.isNote && task.creatorId === id),
  }
}

export default area({
  '/task/taskInfo/getDimissionData': (_, { world, me }) =>
    ok({ ...held(world, me), remark: ownOf(world, me)?.reason ?? '' } satisfies HandOver),
  '/user/userManage/dimissionApply': ({ reason, workData }: Record<string, string>, { world, me }) => {
    if (ownOf(world, me)) return refuse('您已提交离职申请，请等待处理')
    if (!reason) return refuse('请输入工作心得')
    const receiverIds = (JSON.parse(workData!) as { userId: string }[]).map(({ userId }) => userId)
    const { exeTaskList, creTaskList, noteList } = held(world, me)
    const colleagues = atWork(world)
      .map(({ id }) => id)
      .filter((id) => id !== me.id)
    const given = [exeTaskList, creTaskList, noteList].every(
      (list, at) => !list.length || colleagues.includes(receiverIds[at]!),
    )
    if (!given) return refuse('请选择移交人')
    dimissions(world).push({ id: crypto.randomUUID(), userId: me.id, reason, receiverIds })
    return ok()
  },
  '/user/userManage/cancel': (_, { world, me }) => {
    const own = ownOf(world, me)
    if (!own) return refuse('没有待处理的离职申请')
    remove(dimissions(world), own)
    return ok()
  },
})
