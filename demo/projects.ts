// Projects, as far as tasks know them.
import { idOf } from './company'
import { inDays } from './time'
import { records, type World } from './world'

export interface Project {
  id: string
  name: string
  groups: { value: string; text: string }[]
  /** 0 to be started, 2 under way, 3 to be judged, 4 ended. */
  status: number
  /** Of one under way: 1 at risk, 2 out of control, 3 paused. */
  trouble: number
  priority: number
  closingTime: string
  leaderIds: string[]
  /** Of a private project: who else belongs to it. */
  memberIds?: string[]
}

type Sample = [name: string, groups: string, status: number, priority: number, days: number, leaders: string]
const SAMPLES: [...Sample, more?: { trouble?: number; members?: string }][] = [
  ['智慧园区二期', '需求 实施 验收', 2, 4, 40, '王建国 谢雨欣 沈悦 卢俊'],
  ['移动端 2.0', '设计 开发 测试', 2, 5, 15, '李思涵', { members: '陈志远 王建国 张伟 刘洋 宋佳 高翔' }],
  ['华东、华南与华北三个大区的渠道伙伴招募、培训与认证', '招募 培训', 2, 3, 60, '邓超 许晴', { trouble: 1 }],
  ['新办公区搬迁', '装修 搬运', 0, 2, 90, '潘悦'],
  ['质量体系年度认证', '准备', 3, 3, -2, '赵敏'],
]
const ids = (names: string) => names.split(' ').map(idOf)
export const projects = records('projects', () =>
  SAMPLES.map(([name, groups, status, priority, days, leaders, { trouble = 0, members } = {}], at): Project => {
    const id = `project-${at + 1}`
    return {
      id,
      name,
      groups: groups.split(' ').map((text, index) => ({ value: `${id}-group-${index + 1}`, text })),
      status,
      trouble,
      priority,
      closingTime: inDays(days),
      leaderIds: ids(leaders),
      memberIds: members ? ids(members) : undefined,
    }
  }),
)

export const projectOf = (world: World, id: string) => projects(world).find((one) => one.id === id)
/** Whether somebody may be given a task of the project. */
export function isMember(world: World, id: string, userId: string) {
  const { leaderIds = [], memberIds } = projectOf(world, id) ?? {}
  return !memberIds || [...leaderIds, ...memberIds].includes(userId)
}
