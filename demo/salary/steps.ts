// What can be done with a batch, by its state and by whom.
import { type Call, find, ok, refuse } from '../answer'
import { batches, type State, type StoredBatch } from './batches'
import { approves, needKeeper } from './rights'

export const STATES: Record<State, string> = {
  draft: '草稿',
  review: '审核中',
  approved: '已审核',
  paid: '已发放',
  archived: '已归档',
}

/**
 * The first word of each pair is the title, which step also uses in its refusals. The keys make up
 * the Step type, so a new step starts here.
 */
export const BUTTONS = {
  submit: ['提交审核', 'send'],
  generate: ['生成工资', 'sync'],
  import: ['导入工资', 'import'],
  approve: ['审核', 'review'],
  pay: ['发放工资', 'salary'],
  archive: ['归档', 'file-archive'],
  resendNotice: ['重发通知', 'bell'],
  export: ['导出', 'export'],
  delete: ['删除', 'delete'],
}
export type Step = keyof typeof BUTTONS
/**
 * The lists for all states are built on each call and one is picked. A draft without records can
 * be neither submitted nor exported.
 */
export function stepsFor({ state, records, submitterId }: StoredBatch, { world, me }: Call): Step[] {
  const mayApprove = approves(world, me, submitterId)
  const steps: Record<State, Step[]> = {
    draft: records.length ? ['submit', 'generate', 'import', 'export', 'delete'] : ['generate', 'import', 'delete'],
    review: mayApprove ? ['approve', 'export'] : ['export'],
    approved: ['pay', 'export'],
    paid: ['archive', 'resendNotice', 'export'],
    archived: [],
  }
  return steps[state]
}

export const GONE = '批次不存在或已被删除'
export interface Asked {
  batchId: string
}
/** A step of the batch, where the service offers it to this user. */
export const step =
  <Given extends Asked>(name: Step, done: string, act: (batch: StoredBatch, call: Call, given: Given) => unknown) =>
  (given: Given, call: Call) => {
    // The result is dropped, so only a throw can stop the user here. It comes first, before
    // anything is told about the batch.
    needKeeper(call)
    const batch = find(batches(call.world), given.batchId, GONE)
    // The same list that offers the steps also decides on them: asking to pay a draft is refused
    // even if the request names the step directly.
    if (!stepsFor(batch, call).includes(name)) return refuse(`该批次${STATES[batch.state]}，不能${BUTTONS[name][0]}`)
    // An act that returns null or undefined has succeeded and gets the standard answer; anything
    // else it returns, a refusal included, goes out as it is.
    return act(batch, call, given) ?? ok(null, done)
  }
