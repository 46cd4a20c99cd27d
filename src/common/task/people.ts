// The rows for the people of a task, a note, a project task, an automated or a reward task.
import type { Person } from '@/api/member'
import { showModal } from '@/platform/dialogs'
import { guid } from '@/service/ids'
import { askChecker } from '../askChecker'
import { editPeople, refused } from '../edits'
import type { Change, Edit, Field } from '../fields'
import { CheckerType, Field as Type } from './codes'
import type { TaskLike } from './edits'

interface Rights<T> {
  can: (record: T) => boolean
  /** Whether the user may remove people. By default he may if he may choose them. */
  canRemove?: (record: T) => boolean
  /** Tells `askMembers` among whom the user may choose. */
  among?: (record: T) => { bizType?: number; bizId?: string; mode?: string }
}
const forTask = { mode: 'task' }

export const isSet = (id?: string | null): id is string => !!id && id !== guid
export const itemOf = ({ id, name, headImg }: Person) => ({ id, name, headImg })

export const initiator = <T extends TaskLike>(): Field<T> => ({
  label: '发起人',
  icon: 'initiator',
  items: ({ creUser }) => (creUser && isSet(creUser.id) ? [itemOf(creUser)] : []),
})

export const executor = <T extends TaskLike>({ can, among }: Rights<T>): Field<T> => ({
  label: '负责人',
  icon: 'task-execute',
  hint: '请设置负责人',
  items: ({ exeUser }) => (exeUser && isSet(exeUser.id) ? [itemOf(exeUser)] : []),
  can,
  edit: editPeople<T>(
    ({ exeUser }) => (exeUser && isSet(exeUser.id) ? [exeUser] : []),
    ([exeUser]) =>
      exeUser && { type: Type.executor, content: exeUser.id, shows: { exeUser, executeId: exeUser.id } as Partial<T> },
    (record) => ({ ...forTask, ...among?.(record) }),
  ),
})

/** A row for several people. The service takes them as one list. */
const several =
  (key: 'exeUsers' | 'ccUsers', type: Type, look: Pick<Field<unknown>, 'label' | 'icon' | 'hint'>) =>
  <T extends TaskLike>({ can, canRemove = can, among }: Rights<T>): Field<T> => {
    const peopleOf = (record: T) => record[key]?.filter(({ id }) => isSet(id)) ?? []
    const change = (people: Person[]): Change<T> => {
      return { type, content: JSON.stringify(people.map(({ id }) => id)), shows: { [key]: people } as Partial<T> }
    }
    return {
      ...look,
      when: (record) => can(record) || peopleOf(record).length,
      items: (record) =>
        peopleOf(record).map((one) => {
          const others = peopleOf(record).filter(({ id }) => id !== one.id)
          return { ...itemOf(one), removal: canRemove(record) ? change(others) : undefined }
        }),
      can,
      edit: editPeople(peopleOf, change, (record) => ({ multiple: true, ...forTask, ...among?.(record) })),
    }
  }
export const executors = several('exeUsers', Type.executor, {
  label: '负责人',
  icon: 'task-execute',
  hint: '请设置负责人',
})
export const participants = several('ccUsers', Type.participants, {
  label: '参与人',
  icon: 'users',
  hint: '请设置参与人',
})

const NOBODY = { id: guid, name: '', headImg: '' }
export const checkerOf = ({ setChecker }: TaskLike) => (setChecker && isSet(setChecker.id) ? [setChecker] : [])

interface Checking {
  /** Asks before a chosen checker is saved. */
  asks?: boolean
  /** Whether the service stores points for the checker. */
  earns?: boolean
}
/** If the task has a process check, the user sets its type and the checker's points together with the person. */
export const editChecker = <T extends TaskLike>(
  among: Rights<T>['among'] = () => ({}),
  presentOf: (record: T) => Person[] = checkerOf,
  { asks = true, earns = true }: Checking = {},
): Edit<T> => {
  const choose = editPeople<T>(
    presentOf,
    async ([checker]) => {
      if (!checker) return
      const agreed = !asks || (await showModal({ title: '提示', content: `您确定要修改审核人为${checker.name}` }))
      return agreed
        ? { type: Type.checker, content: checker.id, shows: { setChecker: checker } as Partial<T> }
        : undefined
    },
    (record) => ({ ...forTask, ...among(record) }),
  )
  return async (record, editor) => {
    const { id, checkerType: type, setChecker } = record
    if (type !== CheckerType.process) return choose(record, editor)
    const auditScore = String(setChecker?.auditScore ?? '')
    const [present = NOBODY] = presentOf(record)
    const query = { id, type, ...among(record), ...(!earns && { unpaid: 1 }) }
    const chosen = await askChecker({ ...present, auditScore }, query)
    if (!chosen) return
    if (!chosen.checker.id) return refused('请设置审核人')
    const isSame = chosen.checker.id === present.id && chosen.type === type && chosen.score === auditScore
    if (isSame) return // sending the same checker would end a delegation
    const { img: headImg, ...checker } = chosen.checker
    const shows = { setChecker: { ...checker, headImg, auditScore: chosen.score } } as Partial<T>
    const change = { type: Type.checker, content: checker.id, checkerType: chosen.type, auditScore: chosen.score }
    await editor.save({ ...change, shows })
  }
}

export const checker = <T extends TaskLike>({
  can,
  canRemove = can,
  among,
  question = '您确定要删除该考核人？',
  ...checking
}: Rights<T> & Checking & { /** Asked before the checker is removed. */ question?: string }): Field<T> => ({
  label: '审核人',
  icon: 'supervisor',
  hint: '请设置审核人',
  when: (record) => can(record) || checkerOf(record).length,
  items: (record) => {
    const shows = { setChecker: NOBODY } as Partial<T>
    const removal = { type: Type.checker, content: guid, shows, question }
    return checkerOf(record).map((one) => ({ ...itemOf(one), removal: canRemove(record) ? removal : undefined }))
  },
  can,
  edit: editChecker(among, checkerOf, checking),
})
