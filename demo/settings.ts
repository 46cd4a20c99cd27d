// What people prefer, and what their departments want of tasks.
import type { DepartmentApproval, UserSettings } from '../src/api/user'
import { idOf, type Person } from './company'
import { atWork, departmentOf, departmentsUnder, superiorOf } from './people'
import { kept, type World } from './world'

type Settings = Required<Omit<UserSettings, 'depParameterList'>> & { isLoginMultiDevice: boolean }

const start = ({ id }: Person): Settings => ({
  newTaskAutoConfirm: true,
  scoreArr: [5, 10, 20],
  sendTime: [
    { type: 0, time: '14:00', name: '午后' },
    { type: 1, time: '08:30', name: '明早' },
    { type: 3, hour: 2, name: '稍后' },
  ],
  closingTime: [
    { type: 0, time: '18:00', name: '下班前' },
    { type: 2, time: '12:00', name: '后天中午' },
    { type: 3, hour: 4, name: '半天' },
  ],
  exeCloseReminder: {
    isOpen: true,
    settingsList: [
      { minute: 30, values: [2] },
      { minute: 120, values: [2, 3] },
    ],
  },
  sendCloseReminder: { isOpen: false, settingsList: [{ minute: 60, values: [1, 2] }] },
  needOperateNotice: { isOpen: true, minute: 60, count: 3 },
  noticeDuration: id === idOf('陈志远') ? [8, 20] : [0, 24],
  isLoginMultiDevice: true,
})

const settings = kept('settings', () => new Map<string, Settings>())
export function settingsOf(world: World, me: Person) {
  const own = settings(world).get(me.id) ?? start(me)
  settings(world).set(me.id, own)
  return own
}

/** Which tasks of a department may go out without its manager's approval. */
const known = kept('approvals', () => new Map<number, DepartmentApproval>())
const approvals = (world: World) =>
  world.departments.map(({ id, name }) => {
    const task = { isApprovalEnabled: name === '研发中心', maxNoApprovalScore: 20 }
    const own = known(world).get(id) ?? { depId: id, depName: name, task }
    known(world).set(id, own)
    return own
  })
/** Those that a person decides on. The company as a whole has none. */
export function approvalsOf(world: World, { id }: Person) {
  const own = world.departments
    .filter(({ managerId }) => managerId === id)
    .flatMap((one) => departmentsUnder(world, one.id))
  return approvals(world).filter(({ depId }) => own.some((one) => one.parentId && one.id === depId))
}
/** Who must approve a task of so many points before this person gets it. */
export function approverOf(world: World, executor: Person | undefined, score: number) {
  const asking = approvals(world).find(
    ({ depId, task }) =>
      executor?.departmentIds.includes(depId) && task.isApprovalEnabled && score > task.maxNoApprovalScore,
  )
  if (!executor || !asking) return
  const managerId = departmentOf(world, asking.depId)?.managerId
  const isPresent = managerId !== executor.id && atWork(world).some(({ id }) => id === managerId)
  return isPresent ? managerId : superiorOf(world, executor.id) // nobody approves his own points
}
/** So many points, with those of standards, may somebody give himself where nobody else is to judge. */
export const ownScoreOf = (world: World, userId: string) => {
  const own = world.people.find(({ id }) => id === userId)?.departmentIds ?? []
  const limits = approvals(world).filter(({ depId }) => own.includes(depId))
  return limits.length ? Math.min(...limits.map(({ task }) => task.maxNoApprovalScore)) : 0
}
