// Targets, as far as tasks know them.
import type { KeyResult as Shown } from '../src/api/target'
import type { TaskRecord } from '../src/api/task'
import { idOf } from './company'
import type { Task } from './tasks/task'
import { records, type World } from './world'

export interface KeyResult {
  id: string
  name: string
  /** How much is reached, of how much. */
  completeNum: number
  targetNum: number
  unit: string
}
export interface Target {
  id: string
  name: string
  /** Whose it is. */
  typeStr: string
  leaderIds: string[]
  keyResults: KeyResult[]
}

/**
 * The leaders stand in one text, parted by single spaces; each key result's name maps to the value
 * reached so far.
 */
type Sample = [name: string, typeStr: string, leaders: string, keyResults: Record<string, number>]
const SAMPLES: Sample[] = [
  [
    '年度合同收入同比增长百分之三十',
    '公司目标',
    '陈志远 董明哲 邓超',
    {
      '新签 30 家年度合同客户': 60,
      '老客户续约率达到 92%': 87.5,
      把重点客户从提出需求到首次上门的平均时间缩短到两个工作日以内: 0,
    },
  ],
  ['提升移动端的使用体验', '部门目标>研发中心', '王建国', { '主要页面 1 秒内打开': 33.33 }],
  ['客户满意度提升到 95%', '部门目标>客户服务部', '卢俊 蒋欣妍', {}],
]
export const targets = records('targets', () =>
  SAMPLES.map(([name, typeStr, leaders, keyResults], at): Target => {
    // Ids come from the place in SAMPLES, so moving or inserting a sample gives the later ones,
    // and their key results, other ids. The second key result of the first sample is
    // target-1-key-2.
    const id = `target-${at + 1}`
    return {
      id,
      name,
      typeStr,
      leaderIds: leaders.split(' ').map(idOf),
      keyResults: Object.entries(keyResults).map(([name, completeNum], index) => {
        return { id: `${id}-key-${index + 1}`, name, completeNum, targetNum: 100, unit: '%' }
      }),
    }
  }),
)

/**
 * A share that isn't limited to 1: 87.5 of 100 gives 0.875. It divides by targetNum, which is 100
 * for every sample.
 */
const progressOf = ({ completeNum, targetNum }: KeyResult) => completeNum / targetNum
/**
 * An unknown target gives an empty list. Progress is added to copies, so the stored key results
 * stay without it.
 */
export const keyResultsOf = (world: World, targetId: string): (KeyResult & Shown)[] =>
  (targets(world).find(({ id }) => id === targetId)?.keyResults ?? []).map((one) => {
    return { ...one, progress: progressOf(one) }
  })

/** The target that a task belongs to, with those key results that it serves. */
export function targetOf(world: World, { targetId, keyResultIds }: Pick<Task, 'targetId' | 'keyResultIds'>) {
  const target = targets(world).find(({ id }) => id === targetId)
  if (!target) return null
  // The mean runs over all key results, not only those that the task serves: 0.6, 0.875 and 0 give
  // about 0.492. With none, dividing by 1 gives 0 instead of NaN.
  const all = keyResultsOf(world, targetId)
  return {
    id: targetId,
    name: target.name,
    keyResultProgress: all.reduce((sum, one) => sum + one.progress, 0) / (all.length || 1),
    hasKeyResult: all.length > 0,
    keyResultList: all.filter((one) => keyResultIds.includes(one.id)),
  } satisfies TaskRecord['target']
}
