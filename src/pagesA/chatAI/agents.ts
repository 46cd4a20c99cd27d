// The four texts under which the assistant answers, as the pages about them speak of them.
import type { AgentConfig, AgentScope } from '@/api/chatAgents'
import { store } from '@/store'

interface Scope {
  key: AgentScope
  title: string
  /** On the button that fills it from a template. */
  apply: string
}
export const SCOPES: Scope[] = [
  { key: 'enterprise-agent', title: '企业总 AGENTS', apply: '应用到企业总' },
  { key: 'enterprise-module-agent', title: '企业模块 AGENTS', apply: '应用到企业模块' },
  { key: 'user-agent', title: '个人总 AGENTS', apply: '应用到个人总' },
  { key: 'user-module-agent', title: '个人模块 AGENTS', apply: '应用到个人模块' },
]
export const isOfCompany = (scope: AgentScope) => scope.startsWith('enterprise-')
/** The company's are its managers' business. */
export const mayManage = (scope: AgentScope) => !isOfCompany(scope) || !!store.userInfo?.isManager

const first = <T>(...values: (T | null | undefined)[]) => values.find((one) => one != null && one !== '')
const isSwitch = (value: unknown) => typeof value === 'boolean'

/** Whether the assistant reads it. */
export const isOn = (config?: AgentConfig | null, preview?: { enabled?: boolean | null } | null) =>
  !!config && [config.published?.enabled, config.enabled, preview?.enabled].find(isSwitch) === true
export const versionOf = (config?: AgentConfig | null) =>
  first(config?.published?.versionNo, config?.draft?.versionNo, config?.versionNo)
export const changedAt = (config?: AgentConfig | null) =>
  first(config?.published?.updateTime, config?.draft?.updateTime, config?.updateTime)
