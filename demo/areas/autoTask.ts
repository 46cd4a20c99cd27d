// Tasks that the service issues again and again, as lists and their own page read them.
import type { AutoTaskRecord, AutoTaskRow } from '../../src/api/autoTask'
import { area, type Call, find, ok, type PageAsked, page } from '../answer'
import type { Person } from '../company'
import { departmentOf, personOf } from '../people'
import { autoTasks, concerned } from '../recurring/autoTasks'
import { addAutoTask, type Form } from '../recurring/form'
import type { AutoTask } from '../recurring/record'
import { wordingOf } from '../recurring/rule'
import { recordOf } from '../recurring/source'
import { textOf } from '../time'
import type { World } from '../world'
import { buttonsFor } from './autoTaskStep'
import { labelsOf } from './label'

const common = (one: AutoTask, me: Person) => ({
  status: one.status,
  type: one.terms ? 1 : 0,
  cycleType: one.rule.cycleType,
  showTimeStr: wordingOf(one.rule),
  nextSendTimeStr: one.nextAt ? textOf(one.nextAt) : '',
  operateBtns: buttonsFor(one, me),
})

export const rowOf = (world: World, one: AutoTask, me: Person): AutoTaskRow => ({
  ...common(one, me),
  id: one.id,
  taskTitle: one.title,
  priority: one.priority,
  score: one.score,
  isFloat: one.isFloat,
  executor: personOf(world, one.executorIds[0]),
  executeDep: null,
  creator: personOf(world, one.creatorId),
})

function detailOf(world: World, one: AutoTask, me: Person): AutoTaskRecord {
  const { terms, rule, status, approverId } = one
  const waits = status === 0
  const departments = terms?.departmentIds.map((id) => departmentOf(world, id)?.name) ?? []
  return {
    ...recordOf(world, one, me),
    ...rule,
    ...common(one, me),
    canEdit: one.creatorId === me.id,
    checkItems: one.checkItems,
    labels: labelsOf(world, one.id, me),
    executorList: one.executorIds.flatMap((id) => {
      const executor = personOf(world, id)
      const approver = personOf(world, approverId)
      return executor
        ? { executor, auditStatus: waits ? 0 : 1, waitAuditorList: waits && approver ? [approver] : [] }
        : []
    }),
    rewardDepName: departments.filter(Boolean).join('、'),
    peopleNumber: terms?.peopleNumber,
    count: terms?.count,
    cancelTime: one.cancelHours,
    createTime: textOf(one.createdAt),
  }
}

const isAny = (value?: string) => !value || value === '-100'
type Wanted = PageAsked & {
  [key in 'keyword' | 'status' | 'priority' | 'cycleType' | 'taskType' | 'ignoreValue']?: string
}
/** Latest first. Those that serve a target already aren't offered for one. */
const listOf = ({ world, me }: Call, { keyword = '', ignoreValue, taskType, ...asked }: Wanted) =>
  autoTasks(world).filter((one) => {
    const same = (value: number, wanted?: string) => isAny(wanted) || String(value) === wanted
    return (
      concerned(one).includes(me.id) &&
      one.title.toLowerCase().includes(keyword.trim().toLowerCase()) &&
      same(one.status, asked.status) &&
      same(one.priority, asked.priority) &&
      same(one.rule.cycleType, asked.cycleType) &&
      same(one.terms ? 4 : 2, taskType) &&
      !(ignoreValue && one.targetId)
    )
  })

export default area({
  '/task/autoTask/list': (asked: Wanted, call) =>
    page(listOf(call, asked), asked, (one) => rowOf(call.world, one, call.me)),
  '/task/autoTask/detail': ({ id }: { id: string }, { world, me }) =>
    ok(detailOf(world, find(autoTasks(world), id, '该自动化任务已被删除'), me), ''),
  '/task/autoTask/add': (form: Form, call) => addAutoTask(form, call),
})
