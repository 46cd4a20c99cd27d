// The way that a review takes, as its page shows it.
import type { Assessment, ProcessNode, Template } from '@/api/performance'
import { stepsOf } from './roles'

/**
 * One row of the path that stepItems builds; fromNodes and fromTemplate both yield this shape, so
 * the page need not know which of them ran.
 */
export interface Step {
  id: string
  name: string
  state: 'waiting' | 'current' | 'completed'
  /** A tick, or its place in the order. */
  icon: string
  /** Who. */
  text: string
  time?: string
}
const NAMES: Record<string, string> = {
  start: '考核发起',
  self: '员工自评',
  supervisor: '上级评价',
  calibration: '绩效校准',
  result: '结果确认',
  cancel: '考核取消',
}
const EXECUTORS: Record<string, string> = {
  employee: '员工本人',
  directSupervisor: '直属上级',
  departmentLeader: '部门负责人',
  designated: '指定人员',
  examiner: '考核官',
}
/**
 * The service may write a dash for something absent, so null, an empty text and '-' all come out
 * as an empty text.
 */
const known = (text?: string | null) => (text && text !== '-' ? text : '')
/**
 * A name that was given wins over the one for the type; a type that NAMES lacks ends up as the
 * general word for a step.
 */
const nameOf = ({ type, name }: { type?: string | null; name?: string | null }) =>
  name || NAMES[type ?? ''] || '流程节点'

/**
 * Users without a name are dropped before joining, so two named users and a nameless one give two
 * names. If none is left, the kind of executor is named, and last of all a dash, which known turns
 * into nothing.
 */
export function executorOf({ executorUsers, executorType }: ProcessNode) {
  const names = executorUsers.flatMap(({ name }) => name || [])
  return names.join('、') || EXECUTORS[executorType ?? ''] || '-'
}

/**
 * The start is completed by definition, since a review exists once it was started. The record
 * whose text mentions 发起 tells who and when; the examiner and the planned start stand in for it.
 */
function startOf({ operateRecords, examinerName, planStartTime }: Assessment): Step {
  const record = operateRecords.find(({ text }) => text?.includes('发起'))
  const [text, time] = [known(record?.operateUserName || examinerName), known(record?.time || planStartTime)]
  return { id: 'start', name: NAMES.start!, state: 'completed', icon: '✓', text, time }
}

const STATES = ['waiting', 'current', 'completed'] as const
function fromNodes(nodes: ProcessNode[]): Step[] {
  // A state that STATES doesn't list counts as waiting.
  const states = nodes.map(({ state }) => STATES.find((one) => one === state) ?? 'waiting')
  // The first waiting step names whom it waits for, and later waiting ones show no one. It is -1
  // when none waits, which matches no index.
  const next = states.indexOf('waiting')
  return nodes.map((node, at) => {
    const state = states[at]!
    const executor = executorOf(node)
    return {
      id: node.type || node.name || String(at),
      name: nameOf(node),
      state,
      icon: state === 'completed' ? '✓' : '',
      text: at === next ? `待操作：${executor}` : state === 'waiting' ? '' : known(executor),
      time: state === 'completed' ? known(node.submittedTime) : '',
    }
  })
}

const USUAL = [{ type: 'self' }, { type: 'supervisor' }, { type: 'result' }]
/** Where the service tells of no steps, those of the template tell how far the review has come. */
function fromTemplate(review: Assessment, template?: Template): Step[] {
  const hasSteps = review.process?.stepList ?? template?.process.stepList.length
  const steps = hasSteps ? stepsOf(review, template) : USUAL
  const times: Record<string, unknown> = { self: review.selfSubmitTime, supervisor: review.supervisorSubmitTime }
  // Self and supervisor steps have a submit time of their own; other steps count as done once the
  // whole review is completed.
  const isDone = steps.map(({ type }) => !!(type && type in times ? times[type] : review.completedTime))
  const current = isDone.indexOf(false)
  // The start takes place 1, so these begin at 2. With only the self evaluation submitted, the
  // three usual steps show ✓, 3 and 4, and the second is current.
  return steps.map((step, at) => ({
    id: step.type || nameOf(step),
    name: nameOf(step),
    state: isDone[at] ? 'completed' : at === current ? 'current' : 'waiting',
    icon: isDone[at] ? '✓' : String(at + 2),
    text: '',
  }))
}

export const stepItems = (review: Assessment, template?: Template) => [
  startOf(review),
  ...(review.processNodes.length ? fromNodes(review.processNodes) : fromTemplate(review, template)),
]
