// Sums up, in four sections, the events that the service records while the AI works for a page.

export interface TraceEvent {
  /** Dotted, such as "request.started". */
  eventName?: string
  /**
   * Orders the events. Text is compared as a number, so "10" comes after "9"; a missing value
   * counts as 0 and comes first.
   */
  seq?: number | string
  eventStage?: string
  summary?: string
  /** An object, or its JSON. */
  detailJson?: string | Details | null
  /**
   * Compared without regard to case, as is `settlementStatus`.
   */
  lifecycleStatus?: string
  settlementStatus?: string
  /**
   * Any text here makes the event an error, whatever its name or statuses say.
   */
  errorMessage?: string
  /** Milliseconds. */
  costMs?: number
}
/**
 * Parsed JSON is taken as this type without a check of its fields, so code that reads them must
 * cope with missing ones.
 */
interface Details {
  moduleKey?: string
  agentKey?: string
  summaryAgentKey?: string
  orchestrationPhase?: string
  agentSteps?: { agentKey?: string }[]
  capabilityNames?: string[]
  /**
   * Told even when it is 0, as "0.00", and left out when null or missing. `deductedPoints` and
   * `uncoveredPoints` are told above 0 only.
   */
  tokenSettlementPoints?: number | null
  deductedPoints?: number
  uncoveredPoints?: number
  skillCallCount?: number
  mcpCallCount?: number
}

const STATUS_LABELS = { running: '执行中', success: '已完成', error: '失败', stopped: '已停止', pending: '待处理' }
export type TraceStatus = keyof typeof STATUS_LABELS
export const getBusinessTraceStatusLabel = (status?: string) =>
  (STATUS_LABELS as Record<string, string>)[status ?? ''] ?? STATUS_LABELS.pending

/**
 * The names must match exactly, including case. An event without an entry here shows its raw name.
 */
const LABELS: Record<string, string> = {
  'request.created': '请求已创建',
  'request.started': '请求已开始',
  'request.running': '请求处理中',
  'request.success': '请求成功',
  'request.completed': '请求已完成',
  'request.failed': '请求失败',
  'request.stop': '请求已停止',
  'request.settled': '请求已结算',
  'request.reconciled': '请求已对账',
  'route.intent.started': '意图识别开始',
  'route.intent.completed': '意图识别完成',
  'route.intent_classified': '意图识别已完成',
  'route.intent_capability.prepared': '识别期能力已装配',
  'route.intent_capability.followup': '识别期能力已回灌',
  'agent.plan.created': '执行计划已生成',
  'agent.plan.updated': '执行计划已更新',
  'orchestration.dispatch.started': '编排调度已开始',
  'agent.execution.started': '业务智能体开始执行',
  'agent.execution.completed': '业务智能体已完成',
  'execution.loop.selected': '单执行循环已选择',
  'execution.loop.started': '单执行循环开始',
  'execution.loop.completed': '单执行循环已完成',
  'agent.step.started': '智能体步骤开始执行',
  'agent.step.completed': '智能体步骤已完成',
  'agent.summary.started': '汇总智能体开始执行',
  'agent.summary.completed': '汇总智能体已完成',
  'orchestration.failed': '编排执行失败',
  'confirmation.required': '等待用户确认执行',
}
/**
 * The two capability prefixes are tested first, so one label covers whatever follows them. An
 * empty name gives the general label at the end.
 */
function labelOf(name = '') {
  if (name.startsWith('capability.skill.')) return 'Skill 调用事件'
  if (name.startsWith('capability.mcp.')) return 'MCP 调用事件'
  return (Object.hasOwn(LABELS, name) && LABELS[name]) || name || '过程事件'
}

/**
 * Used twice: it brings these events into the route section, although their names don't begin with
 * "route.", and it makes `factsOf` list their steps.
 */
const PLANS = ['agent.plan.created', 'agent.plan.updated', 'orchestration.dispatch.started']
/** Each section shows the events whose names match `holds`, and those listed in `also`. */
const SECTIONS = [
  { key: 'route', title: '路由与计划', holds: /^route\./, also: PLANS },
  {
    key: 'runtime',
    title: 'Agent 执行',
    holds: /^(agent\.(execution|step|summary)|execution\.loop)\./,
    also: ['orchestration.failed'],
  },
  { key: 'capability', title: '能力调用', holds: /^capability\./, also: ['confirmation.required'] },
  { key: 'lifecycle', title: '请求状态', holds: /^request\./, also: [] },
] as const

/**
 * The status of an event is that of the first row that fits its name, its `lifecycleStatus` or its `settlementStatus`.
 */
const STATUSES: [status: TraceStatus, name: RegExp, lifecycle?: string[], settlement?: string[]][] = [
  ['error', /^request\.failed$/, ['failed'], ['failed']],
  ['stopped', /^request\.stop$/, ['stopped']],
  ['running', /^request\.running$/, ['running'], ['running', 'pending']],
  ['success', /^request\.(success|settled|reconciled)$/, ['succeeded', 'success'], ['settled', 'reconciled']],
  ['running', /^confirmation\.required$/],
  ['success', /\.completed$/],
  ['error', /\.failed$/],
  ['running', /\.(started|running|progress)$/],
]
const small = (text?: string) => String(text ?? '').toLowerCase()
/**
 * The order of the rows decides, since a row fits by name or by either status.
 * `agent.step.completed` with the lifecycle status "running" is running, because that row stands
 * before the one for `.completed`. Missing statuses become empty text, which is in none of the
 * lists.
 */
function statusOf({ eventName, lifecycleStatus, settlementStatus, errorMessage }: TraceEvent): TraceStatus {
  if (errorMessage) return 'error'
  const fits = STATUSES.find(
    ([, name, lifecycle = [], settlement = []]) =>
      name.test(small(eventName)) ||
      lifecycle.includes(small(lifecycleStatus)) ||
      settlement.includes(small(settlementStatus)),
  )
  return fits?.[0] ?? 'pending'
}

/**
 * Counts statuses over a whole section, for example "1 进行中 · 1 已完成". Stopped events are counted
 * with the failed ones. Pending events have no count of their own; if nothing else is there, the
 * number of events is told instead.
 */
function summaryOf(events: TraceEvent[]) {
  const statuses = events.map(statusOf)
  const count = (...wanted: TraceStatus[]) => statuses.filter((one) => wanted.includes(one)).length
  const counts = { 进行中: count('running'), 已完成: count('success'), 异常: count('error', 'stopped') }
  const told = Object.entries(counts).filter(([, number]) => number)
  return told.map(([name, number]) => `${number} ${name}`).join(' · ') || `${events.length} 条进度`
}

/**
 * The keys must be lower case, because `contextOf` lowers the module's key before it looks here:
 * "Report" finds 汇报. An unknown module is shown by its lowered key.
 */
const MODULES: Record<string, string> = { task: '任务', report: '汇报', target: '目标', project: '项目' }
const PHASES: Record<string, string> = {
  'intent-classification': '意图识别',
  'agent-runtime': '执行与汇总',
  'business-execution': '业务执行',
  'final-summary': '最终汇总',
}

/**
 * Gives undefined for broken JSON, for null and for plain values such as a number, so one bad
 * event can't stop the whole summary from being built.
 */
function detailsIn({ detailJson }: TraceEvent): Details | undefined {
  try {
    const details: unknown = typeof detailJson === 'string' ? JSON.parse(detailJson) : detailJson
    return details && typeof details === 'object' ? details : undefined
  } catch {
    return undefined
  }
}
/**
 * Empty pieces are dropped before joining, so callers may write `condition && text` and no
 * separator is left without text beside it.
 */
const join = (pieces: (string | false | null | undefined)[], by: string) => pieces.filter(Boolean).join(by)

/**
 * Tells where in the work the event belongs. The result is empty if the event has neither a stage
 * nor any of these details, and `detailOf` relies on that to choose its text.
 */
function contextOf({ eventStage }: TraceEvent, details: Details = {}) {
  const { moduleKey, agentKey, summaryAgentKey, orchestrationPhase: phase } = details
  const module = small(moduleKey)
  const pieces = [
    eventStage && `阶段：${eventStage}`,
    module && `模块：${MODULES[module] ?? module}`,
    agentKey && `Agent：${agentKey}`,
    summaryAgentKey && `汇总：${summaryAgentKey}`,
    phase && `环节：${PHASES[phase] ?? phase}`,
  ]
  return join(pieces, ' · ')
}

const points = (value: unknown) => Number(value).toFixed(2)
/** Puts an event's details into words. For most events there is nothing to tell: the text is empty. */
function factsOf(name: string, details: Details) {
  const { agentSteps, capabilityNames, tokenSettlementPoints: tokens, skillCallCount, mcpCallCount } = details
  const { deductedPoints: deducted, uncoveredPoints: uncovered } = details
  if (PLANS.includes(name)) {
    // Steps without an agent are removed before the first three are taken: a, none, b gives "a ->
    // b".
    const steps = (agentSteps ?? []).map(({ agentKey }) => agentKey).filter(Boolean)
    return steps.length ? `步骤：${steps.slice(0, 3).join(' -> ')}` : ''
  }
  if (name.startsWith('route.intent_capability.'))
    return capabilityNames?.length ? `能力：${capabilityNames.join('、')}` : ''
  if (name !== 'request.settled' && name !== 'request.reconciled') return ''
  // With 1.5 token points and 0 deducted points, the text is "模型扣点：1.50" alone.
  const pieces = [
    tokens != null && `模型扣点：${points(tokens)}`,
    Number(deducted) > 0 && `实扣：${points(deducted)}`,
    Number(uncovered) > 0 && `未覆盖：${points(uncovered)}`,
    !!skillCallCount && `Skill：${skillCallCount}次`,
    !!mcpCallCount && `MCP：${mcpCallCount}次`,
  ]
  return join(pieces, '，')
}

/**
 * The label comes first, then either the context or the told facts, never both. An event with
 * stage "done" and summary "x" shows the stage and not the summary; a plan event that has nothing
 * but steps has no context, so its steps are shown.
 */
function detailOf(event: TraceEvent) {
  const { eventName = '', summary, costMs, errorMessage } = event
  const details = detailsIn(event)
  const told = [
    summary,
    Number(costMs) > 0 && `耗时：${costMs}ms`,
    details && factsOf(eventName, details),
    errorMessage && `异常：${errorMessage}`,
  ]
  return join([labelOf(eventName), contextOf(event, details) || join(told, ' · ')], ' · ')
}

/** Sums up the events. Sections without events are left out. */
export function buildBusinessProcessSections(events?: TraceEvent[] | null) {
  // `filter` makes a new array, so sorting leaves the caller's events in their order. Events with
  // equal `seq` keep the order in which they were given.
  const told = (events ?? [])
    .filter(({ eventName }) => eventName && eventName !== 'route.selected')
    .sort((one, other) => Number(one.seq ?? 0) - Number(other.seq ?? 0))
  return SECTIONS.flatMap(({ key, title, holds, also }) => {
    // The patterns and the `also` lists don't overlap, so an event stands in one section at most.
    // One that fits none is left out.
    const own = told.filter(({ eventName = '' }) => holds.test(eventName) || also.some((name) => name === eventName))
    // The status and the detail are those of the event with the highest `seq`, while the summary
    // counts the whole section. A section can therefore read 已完成 and still count a running event.
    const last = own.at(-1)
    if (!last) return []
    const status = statusOf(last)
    const statusText = getBusinessTraceStatusLabel(status)
    return { key, title, tone: key, status, statusText, summary: summaryOf(own), detail: detailOf(last) }
  })
}
