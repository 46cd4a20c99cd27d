// What the assistant proposes to do. It happens only when its user agrees, and by the area's own rules.
import type { CallResult } from '../../src/api/chatParts'
import type { Call } from '../answer'
import { create } from '../areas/taskCreate'
import { leads } from '../people'
import { standards, standardTypes } from '../standards'
import { DAY, inDays } from '../time'
import { kept } from '../world'
import { executorIn, taskIn } from './asked'
import type { Proposal, Script } from './script'
import { end, type Job, log, setPart, type Talk } from './talk'

interface Pending extends Proposal {
  talk: Talk
  job: Job
  expiresAt: number
}
const TIME = DAY / 48
/** What waits for its user, by the card's token. */
export const pending = kept('assistantProposals', () => new Map<string, Pending>())

interface Result {
  statusCode: number
  msg: string
}
const outcome = (title: string, { statusCode, msg }: Result, done: string): CallResult[] => [
  {
    title,
    callIndex: 0,
    status: statusCode === 100 ? 'success' : 'failed_final',
    detail: statusCode === 100 ? done : msg,
  },
]

export function proposeTask(asker: Call, question: string): Script {
  const executor = executorIn(asker, question)
  const name = taskIn(question)
  if (!executor) return { text: '公司里没有您说的这位在职同事，任务没有拟定。请核对姓名后再试。' }
  if (!name) return { text: '请同时说明任务的内容，例如：给张伟派一个任务：核对合同' }
  const dueAt = inDays(3)
  const args = { name, dueAt, score: 5, assigneeVirtualIds: ['employee_1'], remark: `由${executor.name}负责` }
  return {
    reasoning: '用户要新建任务。名称与负责人已经说明，截止时间按三天后拟定，执行前需要本人确认。',
    text: `我拟好了任务「${name}」，由 **${executor.name}** 负责。请核对后确认：`,
    proposal: {
      card: {
        type: 'approval_card',
        title: 'mcp_task_create',
        items: [
          { key: 'operation_1', value: 'task_create' },
          { key: 'arguments_1', value: JSON.stringify(args) },
        ],
      },
      run(call) {
        const form = { title: name, priority: '3', score: '5', exeIds: [executor.id], closingTime: dueAt }
        return outcome('task_create', create(form, call) as Result, `「${name}」已派发给${executor.name}`)
      },
    },
  }
}

const PLAN = [
  { name: '跨部门会议后当天发出纪要', points: 3, type: '知识分享' },
  { name: '主动为新同事安排带教', points: 5, type: '跨部门支持' },
]
export function proposeStandards({ world }: Call): Script {
  const known = standards(world).map(({ active }) => active)
  const clashes = PLAN.filter(({ name }) => known.includes(name))
  return {
    text: `我拟定了 ${PLAN.length} 条协作方面的行为标准，确认后即可在贡献标准中使用：`,
    proposal: {
      card: {
        type: 'plan_card',
        title: '协作行为标准',
        entityType: 'standard',
        entityLabel: '行为标准',
        precheck: { conflictCount: clashes.length, invalidCount: 0 },
        items: PLAN.map((one, at) => ({
          itemKey: `standard_${at + 1}`,
          name: one.name,
          status: clashes.includes(one) ? 'conflict' : 'ok',
          message: clashes.includes(one) ? '已有同名标准' : '',
          fields: [
            { key: 'points', label: '贡献点', value: String(one.points) },
            { key: 'type', label: '分类', value: one.type },
          ],
        })),
      },
      run: (call) => PLAN.flatMap((one, at) => createStandard(call, one, at)),
    },
  }
}
function createStandard({ world, me }: Call, { name, points, type }: (typeof PLAN)[0], callIndex: number): CallResult {
  const all = standards(world)
  const result = (status: string, detail = '') => ({ title: name, callIndex, status, detail })
  if (!leads(world, me)) return result('failed_final', '您没有新增行为标准的权限')
  if (all.some(({ active }) => active === name)) return result('skipped_invalid', '已有同名标准')
  const parts = standardTypes(world).flatMap(({ children }) => children ?? [])
  all.push({
    id: crypto.randomUUID(),
    code: `XW${String(all.length + 1).padStart(4, '0')}`,
    remark: '由 AI 助手拟定',
    typeId: parts.find((one) => one.name === type)?.id ?? '',
    typeNameStr: type,
    active: name,
    isFixed: true,
    score: points,
    minScore: points,
    maxScore: points,
    isTop: false,
  })
  return result('success')
}

/** Shows the card. Another one that still waits in the conversation gives way to it. */
export function propose({ world }: Call, talk: Talk, job: Job, { card, run }: Proposal) {
  for (const [token, one] of pending(world)) if (one.talk === talk) settle(world, token, 'superseded')
  const token = crypto.randomUUID()
  const expiresAt = Date.now() + TIME
  pending(world).set(token, { card, run, talk, job, expiresAt })
  const expireTime = new Date(expiresAt).toISOString()
  setPart(talk, job, { ...card, partId: `approval_${token}`, token, status: 'pending', expireTime })
}

function mark({ talk, job }: Pending, token: string, status: string, results?: CallResult[]) {
  job.parts = job.parts.map((part) => (part.token === token ? { ...part, status } : part))
  if (results)
    job.parts = [...job.parts, { partId: `result_${token}`, type: 'operation_result', token, status, results }]
  log(talk, job, results ? 'approval.resolved' : 'approval.status', { token, status, results })
}
/** The service carries it out on its own time. */
export function accept(call: Call, token: string, one: Pending) {
  mark(one, token, 'confirmed')
  setTimeout(() => {
    if (pending(call.world).get(token) !== one) return
    const results = one.run(call)
    const isDone = results.some(({ status }) => status === 'success')
    settle(call.world, token, one.card.type !== 'plan_card' ? 'confirmed' : isDone ? 'created' : 'failed', results)
  }, 500)
}
/** Says what has become of a card, and lets its answer end. */
export function settle(world: Call['world'], token: string, status: string, results?: CallResult[]) {
  const one = pending(world).get(token)
  if (!one) return
  pending(world).delete(token)
  mark(one, token, status, results)
  if (one.job.status === 3) end(one.talk, one.job, 2)
}
