// Who has to do with a task.
import type { Person } from '@/api/task'
import { askChecker } from '@/common/askChecker'
import { type Edit, editPeople } from '@/common/fields'
import { CheckerType, Role, Status, TaskType, Field as Type } from '@/common/task/codes'
import { canEditTaskField } from '@/common/task/rights'
import { showModal } from '@/platform/dialogs'
import { guid } from '@/service/ids'
import { isSet, may, type Row, type Task } from './rights'

const itemOf = ({ id, name, headImg }: Person) => ({ id, name, headImg })
const leads = ({ role }: Task) => role === Role.initiator || role === Role.checker
const asMember = ({ type, planId }: Task) =>
  type === TaskType.project && isSet(planId) ? { bizType: 4, bizId: planId } : {}

function setParticipants(ccUsers: Person[]) {
  return { type: Type.participants, content: JSON.stringify(ccUsers.map(({ id }) => id)), shows: { ccUsers } }
}

const NOBODY = { id: guid, name: '', headImg: '' }
const checkerOf = ({ setChecker }: Task) => (setChecker && isSet(setChecker.id) ? [setChecker] : [])
const isDelegated = ({ delegateChecker }: Task) => (delegateChecker?.delegateType ?? 0) >= 2
const waiting = ({ nextChecker }: Task) => nextChecker && `等待${nextChecker}确认`

const chooseChecker = editPeople<Task>(
  (task) => (isDelegated(task) && task.delegateChecker ? [task.delegateChecker] : checkerOf(task)),
  async ([checker]) => {
    if (!checker) return
    const agreed = await showModal({ title: '提示', content: `您确定要修改审核人为${checker.name}` })
    return agreed ? { type: Type.checker, content: checker.id, shows: { setChecker: checker } } : undefined
  },
  asMember,
)
/** With a process check, its kind and its points are set along with the person. */
const editChecker: Edit<Task> = async (task, editor) => {
  if (task.checkerType !== CheckerType.process) return chooseChecker(task, editor)
  const chosen = await askChecker(task.setChecker, { id: task.id, type: task.checkerType, ...asMember(task) })
  if (!chosen?.checker.id) return
  const { id, name, img: headImg } = chosen.checker
  const shows = { setChecker: { id, name, headImg } }
  await editor.save({ type: Type.checker, content: id, checkerType: chosen.type, auditScore: chosen.score, shows })
}

export const people: Row[] = [
  { label: '发起人', icon: 'initiator', items: ({ creUser }) => (creUser ? [itemOf(creUser)] : []) },
  {
    label: '负责人',
    icon: 'task-execute',
    items: ({ exeUser, executeDepName }) =>
      exeUser ? [itemOf(exeUser)] : executeDepName ? [{ id: '', name: executeDepName }] : [],
    note: ({ status, relayUserName }) => status === Status.relayed && relayUserName && `转发给${relayUserName}`,
    can: may('executor'),
    edit: editPeople(
      ({ exeUser }) => (exeUser ? [exeUser] : []),
      ([exeUser]) => exeUser && { type: Type.executor, content: exeUser.id, shows: { exeUser, executeId: exeUser.id } },
      asMember,
    ),
  },
  {
    label: '参与人',
    icon: 'users',
    hint: '请设置参与人',
    items: (task) => {
      const all = task.ccUsers ?? []
      const removable = leads(task) && canEditTaskField(task, 'ccUsers')
      return all.map((one) => ({
        ...itemOf(one),
        removal: removable ? setParticipants(all.filter(({ id }) => id !== one.id)) : undefined,
      }))
    },
    can: may('ccUsers'),
    edit: editPeople<Task>(
      ({ ccUsers }) => ccUsers ?? [],
      setParticipants,
      (task) => ({ multiple: true, ...asMember(task) }),
    ),
  },
  {
    label: '审核人',
    icon: 'supervisor',
    hint: '请设置审核人',
    when: (task) => canEditTaskField(task, 'checker') || checkerOf(task).length,
    items: (task) => {
      const removable =
        leads(task) &&
        canEditTaskField(task, 'checker') &&
        [Status.inReview, Status.toStart, Status.paused].includes(task.status)
      const removal = removable
        ? { type: Type.checker, content: guid, shows: { setChecker: NOBODY }, question: '您确定要删除该考核人？' }
        : undefined
      return checkerOf(task).map((one) => ({ ...itemOf(one), removal }))
    },
    note: (task) => !isDelegated(task) && waiting(task),
    can: (task) => canEditTaskField(task, 'checker') && !isDelegated(task),
    edit: editChecker,
  },
  {
    label: '委托审核：',
    icon: 'transfer',
    when: isDelegated,
    items: (task) => {
      const checker = task.delegateChecker!
      const change = checker.delegateType === 2 ? { type: Type.checker, content: guid } : { type: Type.delegateChecker }
      const removal = canEditTaskField(task, 'checker') ? { ...change, shows: { delegateChecker: null } } : undefined
      return [{ ...itemOf(checker), removal }]
    },
    note: waiting,
    can: may('checker'),
    edit: editChecker,
  },
]
