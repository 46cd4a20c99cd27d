// Who has to do with a task.
import { Role, Status, TaskType, Field as Type } from '@/common/task/codes'
import { checker, checkerOf, editChecker, executor, initiator, isSet, itemOf, participants } from '@/common/task/people'
import { canEditTaskField } from '@/common/task/rights'
import { guid } from '@/service/ids'
import { may, type Row, type Task } from './rights'

const leads = ({ role }: Task) => role === Role.initiator || role === Role.checker
/**
 * Only a project task with a set `planId` passes that plan on to the pickers; any other task adds
 * nothing to their question.
 */
const among = ({ type, planId }: Task) =>
  type === TaskType.project && isSet(planId) ? { bizType: 4, bizId: planId } : {}

/**
 * A missing `delegateType` counts as 0, so a delegate with an id but no type doesn't count: 0 >= 2
 * is false.
 */
const isDelegated = ({ delegateChecker }: Task) =>
  isSet(delegateChecker?.id) && (delegateChecker?.delegateType ?? 0) >= 2
const waiting = ({ nextChecker }: Task) => nextChecker && `等待${nextChecker}确认`
/**
 * Removing asks for more than changing: the right to the field, a leading role, and one of three
 * statuses.
 */
const canRemoveChecker = (task: Task) =>
  leads(task) &&
  canEditTaskField(task, 'checker') &&
  [Status.inReview, Status.toStart, Status.paused].includes(task.status)

export const people: Row[] = [
  initiator(),
  {
    ...executor({ can: may('executor'), among }),
    hint: undefined,
    // A person with a set id goes first, then the department's name; with neither, the list is
    // empty.
    items: ({ exeUser, executeDepName }) =>
      exeUser && isSet(exeUser.id) ? [itemOf(exeUser)] : executeDepName ? [{ id: '', name: executeDepName }] : [],
    note: ({ status, relayUserName }) => status === Status.relayed && relayUserName && `转发给${relayUserName}`,
  },
  participants({
    can: may('ccUsers'),
    canRemove: (task) => leads(task) && canEditTaskField(task, 'ccUsers'),
    among,
  }),
  {
    ...checker({ can: may('checker'), canRemove: canRemoveChecker, among }),
    when: (task) => canEditTaskField(task, 'checker') || checkerOf(task).length,
    // While the check is delegated, the row below carries this note and the editing, so that
    // neither appears twice.
    note: (task) => !isDelegated(task) && waiting(task),
    can: (task) => canEditTaskField(task, 'checker') && !isDelegated(task),
  },
  {
    label: '委托审核：',
    icon: 'transfer',
    when: isDelegated,
    items: (task) => {
      const delegate = task.delegateChecker!
      // Type 2 is taken back by naming `guid` as checker, a higher type by sending
      // `delegateChecker` without content. Either way `delegateChecker` is shown as null, which
      // makes `isDelegated` false.
      const change =
        delegate.delegateType === 2 ? { type: Type.checker, content: guid } : { type: Type.delegateChecker }
      const removal = canEditTaskField(task, 'checker') ? { ...change, shows: { delegateChecker: null } } : undefined
      return [{ ...itemOf(delegate), removal }]
    },
    note: waiting,
    can: may('checker'),
    edit: editChecker(among, ({ delegateChecker }) => (delegateChecker ? [delegateChecker] : [])),
  },
]
