// Tasks that the service issues again and again, as lists and their own page ask for them.
import { area, type Call, find, ok, type PageAsked, page } from '../answer'
import { autoTasks, concerned } from '../recurring/autoTasks'
import { addAutoTask, type Form } from '../recurring/form'
import { detailOf, rowOf } from '../recurring/views'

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
