// The projects and targets that tasks belong to.
import type { TaskRecord } from '../../src/api/task'
import { keyResultsOf } from '../areas/targetAlign'
import type { Task } from './task'

const PROJECTS: Record<string, { title: string; groups: string[] }> = {
  'project-1': { title: '智慧园区二期', groups: ['需求', '实施', '验收'] },
  'project-2': { title: '移动端 2.0', groups: ['设计', '开发', '测试'] },
}
export const titleOf = (planId: string) => PROJECTS[planId]?.title ?? ''
export const groupsOf = (planId: string) =>
  (PROJECTS[planId]?.groups ?? []).map((text, index) => ({ value: `${planId}-group-${index + 1}`, text }))

const TARGETS: Record<string, string> = {
  'target-1': '年度合同收入同比增长百分之三十',
  'target-2': '提升移动端的使用体验',
  'target-3': '客户满意度提升到 95%',
}

export function targetOf({ targetId, keyResultIds }: Task): TaskRecord['target'] {
  if (!targetId) return null
  const all = keyResultsOf(targetId)
  const progress = all.reduce((sum, one) => sum + one.progress, 0) / (all.length || 1)
  return {
    id: targetId,
    name: TARGETS[targetId] ?? '目标',
    keyResultProgress: progress,
    hasKeyResult: all.length > 0,
    keyResultList: all.filter((one) => keyResultIds.includes(one.id)),
  }
}
