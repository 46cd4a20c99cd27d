// The projects and targets that tasks belong to.
import type { TaskRecord } from '../../src/api/task'
import { keyResultsOf } from '../areas/targetAlign'
import { idOf, type Task } from './task'

interface Project {
  title: string
  groups: string[]
  /** 0 to be started, 2 under way, 3 to be judged, 4 ended. */
  status: number
  /** Of one under way: 1 at risk, 2 out of control, 3 paused. */
  trouble?: number
  priority: number
  days: number
  /**
   * Names parted by single spaces, as isMember splits them there; a name can't contain one.
   */
  leaders: string
  /** Of a private project: who else belongs to it. */
  members?: string
}
/**
 * The keys are the plan ids by which the functions below look a project up.
 */
export const PROJECTS: Record<string, Project> = {
  'project-1': {
    title: '智慧园区二期',
    groups: ['需求', '实施', '验收'],
    status: 2,
    priority: 4,
    days: 40,
    leaders: '王建国 谢雨欣 沈悦 卢俊',
  },
  'project-2': {
    title: '移动端 2.0',
    groups: ['设计', '开发', '测试'],
    status: 2,
    priority: 5,
    days: 15,
    leaders: '李思涵',
    members: '陈志远 王建国 张伟 刘洋 宋佳 高翔',
  },
  'project-3': {
    title: '华东、华南与华北三个大区的渠道伙伴招募、培训与认证',
    groups: ['招募', '培训'],
    status: 2,
    trouble: 1,
    priority: 3,
    days: 60,
    leaders: '邓超 许晴',
  },
  'project-4': { title: '新办公区搬迁', groups: ['装修', '搬运'], status: 0, priority: 2, days: 90, leaders: '潘悦' },
  'project-5': { title: '质量体系年度认证', groups: ['准备'], status: 3, priority: 3, days: -2, leaders: '赵敏' },
}
export const titleOf = (planId: string) => PROJECTS[planId]?.title ?? ''
/**
 * Ids come from the place, from 1: '开发' in project-2 is 'project-2-group-2'. Reordering the groups
 * moves their ids to other names. An unknown project has none.
 */
export const groupsOf = (planId: string) =>
  (PROJECTS[planId]?.groups ?? []).map((text, index) => ({ value: `${planId}-group-${index + 1}`, text }))
/** Whether somebody may be given a task of the project. */
export function isMember(planId: string, userId: string) {
  // An unknown project gives no members and so counts as open to everybody.
  const { leaders = '', members } = PROJECTS[planId] ?? {}
  // Leaders belong to a private project without being listed again under members.
  return !members || `${leaders} ${members}`.split(' ').map(idOf).includes(userId)
}

interface Target {
  name: string
  type: string
  leaders: string
}
export const TARGETS: Record<string, Target> = {
  'target-1': { name: '年度合同收入同比增长百分之三十', type: '公司目标', leaders: '陈志远 董明哲 邓超' },
  'target-2': { name: '提升移动端的使用体验', type: '部门目标>研发中心', leaders: '王建国' },
  'target-3': { name: '客户满意度提升到 95%', type: '部门目标>客户服务部', leaders: '卢俊 蒋欣妍' },
}

export function targetOf({ targetId, keyResultIds }: Pick<Task, 'targetId' | 'keyResultIds'>): TaskRecord['target'] {
  if (!targetId) return null
  const all = keyResultsOf(targetId)
  // The average over all key results of the target, not just the task's own: 40 and 60 give 50.
  // Without any, dividing by 1 gives 0 instead of NaN.
  const progress = all.reduce((sum, one) => sum + one.progress, 0) / (all.length || 1)
  // An id missing from TARGETS still gives a target, under the general name. The list holds only
  // the key results that the task names.
  return {
    id: targetId,
    name: TARGETS[targetId]?.name ?? '目标',
    keyResultProgress: progress,
    hasKeyResult: all.length > 0,
    keyResultList: all.filter((one) => keyResultIds.includes(one.id)),
  }
}
