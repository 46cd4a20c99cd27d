// The buttons of automated tasks, and what else happens to these.
import { area, type Call, find, ok, refuse } from '../answer'
import type { Unfinished } from '../area'
import { otherWork } from '../pending'
import { replaced } from '../people'
import { autoTasks, issueDue, planned, saved } from '../recurring/autoTasks'
import { mayTake, STEPS } from '../recurring/steps'
import { sampleMessages } from '../samples'
import { partsIn } from '../tasks/unfinished'

/**
 * Builds the handler for one entry of STEPS. The checks go from mayTake through the reason to the
 * step's own bar, and all of them come before run, so a refused request reaches neither run nor
 * saved.
 */
const take =
  (name: string) =>
  ({ id, reason = '' }: { id: string; reason?: string }, call: Call) => {
    const step = STEPS[name]!
    const one = find(autoTasks(call.world), id)
    if (!mayTake(step, one, call.me)) return refuse('任务状态已变化，请刷新后重试')
    if (name === 'overrule' && !reason.trim()) return refuse('原因不能为空')
    const bar = step.bar?.(one)
    if (bar) return refuse(bar)
    const done = step.run(one, call, reason)
    // planned is called after run, so it sees the task as the step has left it.
    saved(call, planned(one))
    return ok(null, done)
  }

export default area(
  {
    '/task/autoTask/pass': take('auditComplete'),
    '/task/autoTask/overrule': take('overrule'),
    '/task/autoTask/executeTask': take('execute'),
    '/task/autoTask/enableTask': take('start'),
    '/task/autoTask/disableTask': take('pause'),
    '/task/autoTask/repeat': take('repeat'),
    '/task/autoTask/delete': take('delete'),
  },
  {
    tick: issueDue,
    unfinished: (world, { id }) => [
      ...partsIn(autoTasks(world), id, { about: 'autoTask', inApproval: 0 }),
      ...autoTasks(world)
        .filter(({ executorIds }) => executorIds.includes(id))
        .map((one): Unfinished => {
          const { title, priority } = one
          // Handing the work over assigns a new list to the stored task itself, so the change
          // lasts beyond this answer.
          const give = (to: string) => (one.executorIds = replaced(one.executorIds, id, to))
          return { about: 'autoTask', id: one.id, title, priority, type: 1, kind: 'toDo', give }
        }),
    ],
    messages: sampleMessages([1.9, 'autoTask', 'auto-task-1', '提交的自动化任务「每周数据备份检查」等待审批', '汪洋']),
    // Uses the same test that take applies to 'auditComplete', so an approval is listed just for
    // somebody whose request to pass it would get through that check.
    pending: (world, me) =>
      autoTasks(world)
        .filter((one) => mayTake(STEPS.auditComplete!, one, me))
        .map(({ id, title, creatorId, changedAt }) =>
          otherWork(world, {
            ...{ type: 5, typeStr: '自动化任务', operateId: id, fromId: creatorId, time: changedAt },
            ...{ remark: title, action: '审批', isReview: true },
          }),
        ),
  },
)
