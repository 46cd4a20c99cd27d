// Inspection plans: what is inspected, when and by whom.
import { area, find, ok, page, refuse, remove } from '../answer'
import { note } from '../changes'
import { resume } from '../inspection/clock'
import { isWanted, type Wanted } from '../inspection/filter'
import { LEVELS } from '../inspection/levels'
import { createPlan } from '../inspection/newPlan'
import { editPlan, planToEdit } from '../inspection/planEdits'
import { planDetail, planRow, planStatistic } from '../inspection/planViews'
import type { Plan } from '../inspection/record'
import { deletedPlans, mayKeep, plans } from '../inspection/store'

interface ById {
  id: string
}
/**
 * Shared by the paths that only read a plan. Those that change one go through `planToEdit`
 * instead.
 */
const GONE = '该巡检计划不存在或已被删除'

export default area({
  '/equipmentInspection/plan/config': (_, { world, me }) =>
    ok({ enable: true, create: mayKeep(world, me), issueLevels: LEVELS }),
  '/equipmentInspection/plan/list': (asked: Wanted, { world }) => {
    const isRunning = asked.status === '1'
    // '1' finds running plans and '2' stopped ones. Any other state, or none, skips the test, so
    // `isRunning` being false then does not matter.
    const fits = (plan: Plan) => !['1', '2'].includes(asked.status ?? '') || plan.isRunning === isRunning
    return page(
      plans(world).filter((plan) => fits(plan) && isWanted(plan, asked)),
      asked,
      (plan) => planRow(world, plan),
    )
  },
  '/equipmentInspection/plan/detail': ({ id }: ById, call) => ok(planDetail(call, find(plans(call.world), id, GONE))),
  '/equipmentInspection/plan/statistic': ({ id }: ById, { world }) =>
    ok(planStatistic(world, find(plans(world), id, GONE))),
  '/equipmentInspection/plan/create': createPlan,
  '/equipmentInspection/plan/edit': editPlan,
  '/equipmentInspection/plan/setStatus': ({ id, status }: ById & { status: string }, call) => {
    const plan = planToEdit(id, call)
    // Refuses a switch to the state the plan already has. If a colleague has stopped it meanwhile,
    // `isRunning` is false and so is the comparison with '1', and nothing is changed or noted a
    // second time.
    if (plan.isRunning === (status === '1')) return refuse('计划状态已变更，请刷新后重试')
    // Starting again goes through the clock's `resume`, whereas stopping only clears the flag.
    if (status === '1') resume(plan)
    else plan.isRunning = false
    // Read after the change, so the wording of the note and the answer follows the plan's new
    // state and depends on `resume` having set the flag.
    const title = plan.isRunning ? '启用' : '停用'
    note(call, id, { action: title, title: `${title}了巡检计划` })
    return ok(null, `已${title}`)
  },
  '/equipmentInspection/plan/delete': ({ id }: ById, call) => {
    const plan = planToEdit(id, call)
    remove(plans(call.world), plan)
    // The same object moves to the list of deleted plans, so its data is kept although the plan
    // can no longer be found among the current ones.
    deletedPlans(call.world).push(plan)
    return ok(null, '已删除')
  },
})
