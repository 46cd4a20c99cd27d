// The texts under which the assistant answers: a draft and what is published, for each scope.
import type { AgentScope } from '../../src/api/chatAgents'
import { type Call, stop } from '../answer'
import { leads } from '../people'
import { lately, textOf } from '../time'
import { kept, type World } from '../world'

/** Under which names each scope is asked for. */
export const PREFIXES: Record<AgentScope, string> = {
  'enterprise-agent': 'enterpriseAgent',
  'enterprise-module-agent': 'enterpriseModuleAgent',
  'user-agent': 'userAgent',
  'user-module-agent': 'userModuleAgent',
}

/**
 * The versionNo is a whole number kept as text, and saveDraft counts on from it.
 */
interface Version {
  content: string
  remark: string
  versionNo: string
  updateTime: string
}
/**
 * Draft and published stand side by side, and either can be missing: saving a draft leaves what is
 * published as it was.
 */
export interface Agent {
  draft?: Version
  published?: Version
  enabled: boolean
}

export const TEXTS = {
  company: `# 回答要求

- 用**简体中文**回答，先给结论，再给依据
- 涉及任务、目标与贡献点时，只引用系统里的真实数据
- 金额保留两位小数，日期写成 YYYY-MM-DD

> 任何修改都要先由本人确认。`,
  modules: `## 任务

1. 创建任务时必须写明负责人与截止时间
2. 标题不超过 30 个字

## 汇报

| 类型 | 重点 |
| --- | --- |
| 日报 | 结果与阻碍 |
| 周报 | 数据与下周计划 |`,
  own: '我负责产品与客户沟通，回答时请把**下一步行动**放在最前面。',
}
/**
 * Just scopes of the company, whose names serve as keys without a person's id.
 */
const SAMPLES: Record<string, string> = { 'enterprise-agent': TEXTS.company, 'enterprise-module-agent': TEXTS.modules }

const agents = kept('assistantAgents', (world: World) => {
  const sample = ([scope, content]: [string, string]): [string, Agent] => {
    // Only the draft is spread into a new object, so the two versions don't share one.
    const published = { content, remark: '首次发布', versionNo: '1', updateTime: textOf(lately(12)) }
    return [scope, { published, draft: { ...published }, enabled: true }]
  }
  return new Map<string, Agent>(world.hasSamples ? Object.entries(SAMPLES).map(sample) : [])
})

/**
 * Covers both the company's scope and that of its modules by their common beginning.
 */
export const isOfCompany = (scope: string) => scope.startsWith('enterprise-')

/**
 * The company's scopes have one record for everybody, the others one for each person, under the
 * scope, a space and the id. A record that is missing is created and stored at once, so that what
 * a caller changes on it is kept.
 */
export function agentOf({ world, me }: Pick<Call, 'world' | 'me'>, scope: string): Agent {
  const key = isOfCompany(scope) ? scope : `${scope} ${me.id}`
  const agent = agents(world).get(key) ?? { enabled: false }
  agents(world).set(key, agent)
  return agent
}

/** The company's are its managers' business. */
export function mustManage({ world, me }: Call, scope: string) {
  // Looks at own keys only, so an inherited name such as toString isn't taken for a scope. Both
  // checks rely on stop not returning.
  if (!Object.hasOwn(PREFIXES, scope)) stop('未知的 AGENTS 类型')
  if (isOfCompany(scope) && !leads(world, me)) stop('企业层 AGENTS 仅企业主管可修改')
}

/**
 * Checks everything before agentOf, which would otherwise store an empty record for a call that is
 * refused.
 */
export function saveDraft(call: Call, scope: string, content: string, remark: string) {
  mustManage(call, scope)
  if (!content.trim()) stop('请输入 AGENTS 提示词内容')
  const agent = agentOf(call, scope)
  // Counts from the last draft and not from what is published: without a draft it gives 1, after 1
  // it gives 2.
  const versionNo = String(Number(agent.draft?.versionNo ?? 0) + 1)
  agent.draft = { content, remark, versionNo, updateTime: textOf(Date.now()) }
}
