// What the service is doing for a question, in words.
const TEXTS: Record<string, string> = {
  'intent.started': '正在分析问题意图...',
  'intent.completed': '意图识别完成',
  'agent.execution.started': '正在准备 AGENT 执行计划...',
  'agent.execution.completed': 'AGENT 执行完成',
  'execution.loop.selected': '已选择单执行循环',
  'execution.loop.started': '正在执行...',
  'execution.loop.completed': '执行完成',
  'agent.step.started': '智能体步骤开始执行',
  'agent.step.completed': '智能体步骤已完成',
  'summary.started': '正在组织回复...',
  'summary.completed': '回复组织完成',
  'capability.execution.pending': '正在注入 Skill/MCP 能力调用...',
  'request.stopped': '已停止',
  'request.failed': '执行失败',
  'loop.iteration': '正在执行',
}
/** By how a name begins or what it says. */
const PATTERNS: [name: RegExp, text: string][] = [
  [/^capability\.skill\./, '正在执行 Skill 能力调用...'],
  [/^capability\.mcp\./, '正在执行 MCP 能力调用...'],
  [/\.failed/, '执行失败'],
  [/\.stopped/, '已停止'],
  [/\.(completed|success)/, '已完成'],
  [/\.(started|running)/, '执行中'],
]
/** They come with the text, or say nothing of the work. */
const SILENT = /^(part\.|message\.|usage\.|billing\.|approval\.|stream\.|error\.|heartbeat)/

/** Nothing for an event that tells of no work. */
export function progressText(eventName: string, summary = '') {
  const name = eventName.trim().toLowerCase()
  if (!name || SILENT.test(name)) return ''
  return summary.trim() || TEXTS[name] || (PATTERNS.find(([one]) => one.test(name))?.[1] ?? '')
}
