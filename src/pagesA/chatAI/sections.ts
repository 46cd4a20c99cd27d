/*
 * Keeps the state behind the agent cards, one entry for each scope in `SCOPES`. A refresh reads
 * configuration and preview together and writes what both say into the same reactive entry.
 * Switching asks for the opposite of the present state and then refreshes, so that the card ends
 * on what the service answers.
 */
import { reactive } from 'vue'
import {
  type AgentConfig,
  type AgentPreview,
  changeAgentStatus,
  getAgentConfig,
  getAgentPreview,
} from '@/api/chatAgents'
import { telling } from '@/common/answer'
import { toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { isOn, mayManage, SCOPES } from './agents'

const HIDDEN = 403

const newSection = (scope: (typeof SCOPES)[0]) => ({
  ...scope,
  loading: false,
  toggling: false,
  visible: true,
  canToggle: false,
  /** Why it can't be switched. */
  permissionTip: '',
  errorMessage: '',
  /** Null where nobody has written one yet, nothing until it has been read. */
  config: undefined as AgentConfig | null | undefined,
  preview: null as AgentPreview | null,
})
export type AgentSection = ReturnType<typeof newSection>

async function refreshSection(section: AgentSection) {
  const { key } = section
  section.loading = true
  const [config, preview] = await Promise.all([
    telling(getAgentConfig(key), '', '配置加载失败'),
    telling(getAgentPreview(key), '', '预览加载失败'),
  ])
  section.loading = false
  const isGood = config.statusCode === 100
  // The configuration comes first, so its message is the one shown when both fail. In the branch
  // below a code is falsy, hence not 100, so `failed` is set there.
  const failed = [config, preview].find(({ statusCode }) => statusCode !== 100)
  // Without network, what is known stays.
  if (!config.statusCode || !preview.statusCode) {
    section.errorMessage = failed!.msg
    return
  }
  // With a 403 for the configuration alone, the section is hidden, can't be switched and has
  // `config` undefined, yet its preview is still taken.
  Object.assign(section, {
    visible: config.statusCode !== HIDDEN && preview.statusCode !== HIDDEN,
    canToggle: isGood && mayManage(key),
    permissionTip: !isGood
      ? 'AGENTS 配置加载失败，已禁用启停操作。'
      : mayManage(key)
        ? ''
        : '企业层 AGENTS 启停仅企业主管可操作。',
    errorMessage: failed?.msg ?? '',
    config: isGood ? (config.data ?? null) : undefined,
    preview: preview.statusCode === 100 ? preview.data : null,
  })
}

export function useSections() {
  const sections = reactive(SCOPES.map(newSection))
  return {
    sections,
    refreshSection,
    refreshAll: () => Promise.all(sections.map(refreshSection)),
    async toggleSection(section: AgentSection) {
      const enabled = !isOn(section.config, section.preview)
      section.toggling = true
      const { statusCode, msg } = await outcomeOf(changeAgentStatus(section.key, enabled))
      toast(statusCode === 100 ? (enabled ? '已启用' : '已停用') : msg || '状态切换失败')
      // Done after a refusal too; `toggling` stays on until the fresh state is in.
      await refreshSection(section)
      section.toggling = false
    },
  }
}
