// The assistant's texts, the templates for them, and what it can do.
import type { AgentConfig, AgentTemplate, Capability, CapabilitySummary } from '../../src/api/chatAgents'
import { area, type Call, find, type Handler, ok, refuse } from '../answer'
import { agentOf, isOfCompany, mustManage, PREFIXES, saveDraft, TEXTS } from '../assistant/agents'
import { lately, textOf } from '../time'

/**
 * The one answer that both reading operations give to people from outside for a scope of the
 * company's.
 */
const HIDDEN = refuse('您没有查看该 AGENTS 的权限', 403)
/** People from outside see nothing of the company's. */
const sees = ({ me }: Call, scope: string) => !me.isExternal || !isOfCompany(scope)

/**
 * The keys become the ends of the paths, so renaming one moves its address. The two that read
 * check sees, ChangeStatus and Publish call mustManage first, and DraftSave passes the call on to
 * saveDraft.
 */
const OPERATIONS: Record<string, (scope: string, sent: Record<string, string>, call: Call) => unknown> = {
  Config(scope, _, call) {
    if (!sees(call, scope)) return HIDDEN
    const { enabled, draft, published } = agentOf(call, scope)
    // enabled is kept beside the published text rather than in it, so a new publication can
    // replace the text without touching the switch. It is merged in just for the answer.
    return ok({ draft: draft ?? null, published: published ? { ...published, enabled } : null } satisfies AgentConfig)
  },
  Preview(scope, _, call) {
    if (!sees(call, scope)) return HIDDEN
    const { enabled, published } = agentOf(call, scope)
    // The content is empty both when nothing is published and when the published text is switched
    // off.
    return ok({ enabled, content: enabled && published ? published.content : '' })
  },
  ChangeStatus(scope, { enabled }, call) {
    mustManage(call, scope)
    const agent = agentOf(call, scope)
    if (!agent.published) return refuse('请先发布内容，再启用')
    agent.enabled = enabled === 'true'
    return ok()
  },
  DraftSave(scope, { content = '', remark = '' }, call) {
    // The content has to arrive percent-encoded. A bare % without two hex digits behind it, as in
    // '100%', makes decodeURIComponent throw.
    saveDraft(call, scope, decodeURIComponent(content), remark)
    return ok()
  },
  Publish(scope, _, call) {
    mustManage(call, scope)
    const agent = agentOf(call, scope)
    if (!agent.draft) return refuse('请先保存草稿')
    // The first publication switches the text on. This must come before published is assigned, or
    // no publication would look like the first. Later ones leave a text that was switched off as
    // it is.
    if (!agent.published) agent.enabled = true
    // A copy with its own time, so that replacing fields of the draft later doesn't alter what is
    // published. The draft itself stays.
    agent.published = { ...agent.draft, updateTime: textOf(Date.now()) }
    return ok()
  },
}
/**
 * Pairs each scope with each of the five operations: a prefix P yields /chatAI/PConfig,
 * /chatAI/PPreview and so on. The scope is bound here and doesn't come from the request.
 */
const twenty = Object.entries(PREFIXES).flatMap(([scope, prefix]) =>
  Object.entries(OPERATIONS).map(([name, run]): [string, Handler] => [
    `/chatAI/${prefix}${name}`,
    (sent: Record<string, string>, call: Call) => run(scope, sent, call),
  ]),
)

/**
 * given is spread last, so an entry can override the defaults, as the older template does with
 * enabled.
 */
const template = (given: Partial<AgentTemplate> & { versionId: string }, days: number) => ({
  templateScope: 'platform-agent',
  sourceText: '平台总 AGENTS',
  enabled: true,
  isCurrentPublished: true,
  publishTime: textOf(lately(days)),
  ...given,
})
/**
 * A function rather than a constant, so the publishing times are worked out anew for each request.
 */
const templates = () => [
  template(
    {
      versionId: 'template-3',
      versionNo: '3',
      title: '通用办公助手',
      remark: '补充了数据引用规则',
      content: TEXTS.company,
    },
    3,
  ),
  template(
    {
      versionId: 'template-modules',
      versionNo: '5',
      title: '任务与汇报规范',
      templateScope: 'platform-module-agent',
      sourceText: '平台模块 AGENTS',
      remark: '汇报重点改为表格',
      content: TEXTS.modules,
    },
    8,
  ),
  template(
    {
      versionId: 'template-2',
      versionNo: '2',
      title: '通用办公助手',
      isCurrentPublished: false,
      enabled: false,
      content: '用简体中文简洁地回答。',
    },
    40,
  ),
]

const capability = (name: string, displayName: string, description: string, more: Partial<Capability> = {}) => ({
  name,
  displayName,
  description,
  inputSchemaSummary: 'keyword：关键词（可选）\nlimit：最多条数，默认 20',
  readOnly: true,
  releasedToCurrentUser: true,
  riskLevel: 'low',
  timeoutSeconds: 30,
  ...more,
})
/**
 * Spread over the defaults of capability for whatever changes data.
 */
const WRITES: Partial<Capability> = {
  readOnly: false,
  riskLevel: 'medium',
  inputSchemaSummary: 'name：任务名称\nassignee：负责人\ndueAt：截止时间',
}
const SKILLS: Capability[] = [
  capability('contribution_analysis', '贡献分析', '按日汇总本人的贡献点，并画成图表。'),
  capability('standard_plan', '行为标准方案', '根据描述拟定一组行为标准，确认后创建。', WRITES),
  capability('meeting_minutes', '会议纪要', '把录音整理成纪要与待办。', { releasedToCurrentUser: false }),
]
const MCPS: Capability[] = [
  capability('task_list', '查询任务', '查询本人可见的任务。'),
  capability('task_create', '创建任务', '创建任务并派发给同事，执行前由本人确认。', WRITES),
]
/**
 * For SKILLS this gives 3 in total and 2 released, as meeting_minutes is withheld from the user.
 */
const summaryOf = (all: Capability[]): CapabilitySummary => ({
  enabled: true,
  grayPercent: 100,
  totalCount: all.length,
  releasedCount: all.filter(({ releasedToCurrentUser }) => releasedToCurrentUser).length,
})

export default area({
  ...Object.fromEntries(twenty),
  '/chatAI/agentTemplateMarket': () => ok({ items: templates() }),
  '/chatAI/applyAgentTemplate': (
    { versionId, targetScope, remark = '' }: Record<'versionId' | 'targetScope' | 'remark', string>,
    call,
  ) => {
    // find looks for an id, and templates carry only versionId, so each copy gets its versionId as
    // id too.
    const wanted = templates().map((one) => ({ ...one, id: one.versionId }))
    const { content } = find(wanted, versionId, '该模板已下架')
    // Template text is plain and goes in as it is, without the decoding that DraftSave needs.
    saveDraft(call, targetScope, content ?? '', remark)
    return ok()
  },
  '/chatAI/capabilityMarket': () =>
    ok({ skillSummary: summaryOf(SKILLS), mcpSummary: summaryOf(MCPS), skills: SKILLS, mcps: MCPS }),
})
