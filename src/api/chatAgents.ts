// The texts under which the assistant answers, and what it can do.
import { request } from '@/service/request'

/** Each has one text: the company's and the user's own, for everything and for single modules. */
export const AGENT_SCOPES = {
  'enterprise-agent': 'enterpriseAgent',
  'enterprise-module-agent': 'enterpriseModuleAgent',
  'user-agent': 'userAgent',
  'user-module-agent': 'userModuleAgent',
} as const
export type AgentScope = keyof typeof AGENT_SCOPES

interface Version {
  versionNo?: string | number | null
  updateTime?: string | null
  enabled?: boolean | null
}
export interface AgentConfig extends Version {
  draft?: (Version & { content?: string | null; remark?: string | null }) | null
  published?: (Version & { content?: string | null }) | null
}
export interface AgentPreview {
  content?: string | null
  enabled?: boolean | null
}

const ask = <T>(scope: AgentScope, operation: string, data: object = {}) =>
  request<T>(`/chatAI/${AGENT_SCOPES[scope]}${operation}`, { data })

/** The code 403 says that the user may not see this scope, here and of its preview. */
export const getAgentConfig = (scope: AgentScope) => ask<AgentConfig | null>(scope, 'Config')
/** The text as the assistant reads it now. */
export const getAgentPreview = (scope: AgentScope) => ask<AgentPreview | null>(scope, 'Preview')
export const changeAgentStatus = (scope: AgentScope, enabled: boolean) => ask(scope, 'ChangeStatus', { enabled })
export const saveAgentDraft = (scope: AgentScope, data: { content: string; remark: string; enabled: boolean }) =>
  ask(scope, 'DraftSave', { ...data, content: encodeURIComponent(data.content) })
/** Puts the saved draft in force. */
export const publishAgent = (scope: AgentScope, data: { remark: string; enabled: boolean }) =>
  ask(scope, 'Publish', data)

export interface AgentTemplate {
  templateScope?: string | null
  /** A template without one can't be applied. */
  versionId?: string | null
  versionNo?: string | null
  title?: string | null
  isCurrentPublished?: boolean
  sourceText?: string | null
  enabled?: boolean
  publishTime?: string | null
  remark?: string | null
  content?: string | null
}
export const agentTemplateMarket = () =>
  request<{ items: AgentTemplate[] }>('/chatAI/agentTemplateMarket', { empty: { items: [] } })
/** Fills the draft of a scope. */
export const applyAgentTemplate = ({ templateScope, versionId, versionNo }: AgentTemplate, targetScope: AgentScope) =>
  request('/chatAI/applyAgentTemplate', {
    data: { templateScope, versionId, targetScope, remark: `移动端应用模板 ${versionNo ?? ''}` },
  })

export interface CapabilitySummary {
  enabled: boolean
  /** To how many of a hundred users they are released. */
  grayPercent: number
  totalCount: number
  releasedCount: number
}
export interface Capability {
  name: string
  displayName?: string | null
  description?: string | null
  inputSchemaSummary?: string | null
  readOnly?: boolean
  releasedToCurrentUser?: boolean
  riskLevel?: string | null
  timeoutSeconds?: number | null
}
const NOTHING = { enabled: false, grayPercent: 0, totalCount: 0, releasedCount: 0 }
export const capabilityMarket = () =>
  request<{
    skillSummary: CapabilitySummary
    mcpSummary: CapabilitySummary
    skills: Capability[]
    mcps: Capability[]
  }>('/chatAI/capabilityMarket', { empty: { skillSummary: NOTHING, mcpSummary: NOTHING, skills: [], mcps: [] } })
