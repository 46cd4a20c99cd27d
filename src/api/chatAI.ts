import { request } from '@/service/request'

/** How the AI assistant may change records for the user. */
export interface ToolPolicy {
  /** "confirm": each change waits for the user. "auto": tools that the user has cleared run by themselves. */
  defaultWritePolicy: 'confirm' | 'auto'
  autoPolicyEnabled: boolean
  /** A change of more records than this counts as a batch. */
  batchThresholdCount: number
}

export const getToolPolicy = () => request<{ toolPolicy?: Partial<ToolPolicy> | null } | null>('/chatAI/profile/get')
export const saveToolPolicy = (data: ToolPolicy) => request('/chatAI/profile/update', { data })
